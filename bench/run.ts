// Compares the app with an empty page of the same runtime: `npm run bench`. Both are measured in turn, on one machine
// and with its processor slowed four times, so the ratios hold where the milliseconds do not.
import process from 'node:process'
import { chromium } from 'playwright-core'
import { chromiumPath } from '../tests/chromium'
import { aims, median, scenarios } from './scenarios'
import { app, emptyPage } from './subjects'

async function bench() {
  const subjects = [await app(), await emptyPage()]
  const browser = await chromium.launch({ executablePath: chromiumPath() })
  const results = new Map<string, number[][]>() // line of the table → numbers of each subject

  for (const [scenario, times] of scenarios) {
    for (let i = 0; i < times * subjects.length; i++) {
      const which = i % subjects.length
      const context = await browser.newContext({ viewport: { width: 390, height: 844 }, isMobile: true })
      const page = await context.newPage()
      const devtools = await context.newCDPSession(page)
      await devtools.send('Performance.enable')
      await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
      for (const [line, number] of Object.entries(await scenario({ page, devtools, subject: subjects[which] }))) {
        if (!results.has(line))
          results.set(line, subjects.map(() => []))
        results.get(line)![which].push(number)
      }
      await context.close()
    }
  }

  console.table(Object.fromEntries([...results].map(([line, numbers]) => {
    const [ofApp, ofEmpty] = numbers.map(median)
    const [aim = '', isMet] = aims[line] ?? []
    return [line, {
      'app': Math.round(ofApp),
      'empty page': ofEmpty && Math.round(ofEmpty),
      'ratio': ofEmpty && Number((ofApp / ofEmpty).toFixed(2)),
      aim,
      'met': isMet ? isMet(ofApp, ofEmpty) ? 'yes' : 'no' : '',
    }]
  })))
  await browser.close()
  process.exit()
}

bench()
