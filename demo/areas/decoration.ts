/*
 * Answers the pages that are built from blocks: arranged pages by id, and home pages that
 * `storeHomePage` makes from a store. Each page route looks up its subject first and refuses when
 * there is none, so the code that shapes the answer can count on having one.
 */
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { storeById } from '../catalogue/stores'
import { ownHost, toPage, toPreview } from '../decoration/links'
import { pageById } from '../decoration/pages'
import { storeHomePage } from '../decoration/store-home'
import { guest, Refusal } from '../routes'

/** Pages that the shop's owner arranged, by their ids, and what their blocks ask for. */
export const routes: Routes = {
  'GET system/api/page/detail/:id': guest(({ params, headers }) => {
    const page = pageById(params.id)
    if (!page)
      throw new Refusal('页面不存在')
    // Replacing in the JSON text reaches links at any depth of the page, and parsing it again
    // yields a copy, so the stored page keeps `ownHost` for requests that come through another
    // host.
    return { data: JSON.parse(JSON.stringify(page).replaceAll(ownHost, `http://${headers.host}`)) }
  }),
  'GET merchant/customer/page/home/:storeId': guest(({ params }) => {
    const store = storeById(params.storeId)
    if (!store)
      throw new Refusal('店铺不存在')
    return { data: storeHomePage(store) }
  }),
  'GET merchant/customer/page/detail/:id': guest(({ params }) => {
    // 'store-3' leads to store '3'. The prefix is required here.
    const store = storeById(/^store-(.+)/.exec(params.id)?.[1])
    if (!store)
      throw new Refusal('页面不存在')
    return { data: { ...storeHomePage(store), storeId: store.id } }
  }),
  'GET customer/cash/register/foreign/getCode': () => ({ data: `28${String(Date.now()).padStart(16, '0')}` }),
  'GET customer/api/activity/profit/money': guest(() => ({ data: 8.8 })),
}

export const services: Service[] = [
  { group: 'business', text: '装修素材馆', icon: 'palette-line', link: toPreview('11') },
  { group: 'business', text: '店铺装修预览', icon: 'eye-2-line', link: toPage('/pages/store/preview?id=store-3') },
]
