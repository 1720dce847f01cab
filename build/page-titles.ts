import type { PageContext } from '@uni-helper/vite-plugin-uni-pages'
import type { Plugin } from 'vite'
import { readFileSync } from 'node:fs'
import { titleIn } from '../src/common/messages/table'

const chineseTexts = () => JSON.parse(readFileSync(new URL('../src/common/messages/zh_CN.json', import.meta.url), 'utf8'))

const keys: Record<string, string> = {}

/**
 * A page names its title by key: `navigationBarTitleText: '%order.title%'`. The page table takes the Chinese text, for
 * the first moment; the app gets the keys, to show them in the shopper's language. Pages without one have an empty key.
 */
export function takeTitleKeys({ pageMetaData }: PageContext) {
  const texts = chineseTexts()
  for (const { path, style } of pageMetaData) {
    const key = /^%(.+)%$/.exec(style?.navigationBarTitleText ?? '')?.[1]
    keys[path] = key ?? keys[path] ?? '' // a page is visited again, with the text in place of its key
    if (key)
      style!.navigationBarTitleText = titleIn(texts, key) ?? ''
  }
}

const id = 'virtual:page-titles'

export function pageTitles(): Plugin {
  return {
    name: 'page-titles',
    resolveId: source => source === id ? `\0${id}` : undefined,
    load: source => source === `\0${id}` ? `export default ${JSON.stringify(keys)}` : undefined,
  }
}
