import type { Routes } from '../routes'
import { shopperOf } from '../account/shopper'
import { guest, isShopper } from '../routes'

/** Links to a page of the app, for posters and chats. */
export const routes: Routes = {
  'GET customer/api/share/url': guest((request) => {
    const { data: { url, scene }, headers, world } = request
    const fields = [scene, isShopper(request) && `salt=${shopperOf(world).salt}`].filter(Boolean).join('&')
    return { shareUrl: `http://${headers.host}/#/pages/splash?url=${encodeURIComponent(url)}&scene=${encodeURIComponent(fields)}` }
  }),
}
