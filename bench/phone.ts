// A guest's first start of the phone build, and from its home page to that of some goods. bench/run.ts starts this file.
import type { Browser } from 'playwright-core'
import type { PhoneSubject } from './subjects'
import type { Sample } from './table'
import process from 'node:process'
import { chromium } from 'playwright-core'
import { chromiumPath } from '../tests/chromium'
import { meteredPhone } from './metered-phone'
import { times } from './table'

async function visit(browser: Browser, subject: PhoneSubject) {
  globalThis.gc!() // or this phone's script pays for clearing away the last one
  const phone = await meteredPhone(browser, subject)
  const pages = {
    home: await phone.measure(subject.home, phone.start),
    goods: await phone.measure(subject.goods, () => phone.run(`uni.navigateTo({ url: '${subject.goods.url}' })`)),
  }
  await phone.close()
  return Object.fromEntries(Object.entries(pages).flatMap(([name, { untilContent, untilRest, viewCpuMs }]) => [
    [`${name}: script CPU until content is sent, ms`, untilContent.scriptCpuMs],
    [`${name}: view CPU until at rest, ms`, viewCpuMs],
    [`${name}: messages across the bridge`, untilRest.messages],
    [`${name}: KiB to the views`, untilRest.bytesToViews / 1024],
    [`${name}: round trips until content`, untilContent.roundTrips],
    [`${name}: round trips until at rest`, untilRest.roundTrips],
  ]))
}

async function visitInTurn(subjects: PhoneSubject[]) {
  const browser = await chromium.launch({ executablePath: chromiumPath() })
  const samples: Sample[] = []
  for (let i = 0; i < times; i++) {
    for (const subject of subjects)
      samples.push({ subject: subject.name, numbers: await visit(browser, subject) })
  }
  await browser.close()
  return samples
}

visitInTurn(JSON.parse(process.argv[2])).then(samples => process.send!(samples, () => process.exit()))
