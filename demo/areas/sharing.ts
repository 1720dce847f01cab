import type { Routes } from '../routes'
import { shopperOf } from '../account/shopper'
import { guest, isShopper } from '../routes'

/** Links to a page of the app, for posters and chats. */
export const routes: Routes = {
  'GET customer/api/share/url': guest((request) => {
    const { data: { url, scene }, headers, world } = request
    const target = [url, scene].filter(Boolean).join('?')
    const inviter = isShopper(request) ? `&salt=${shopperOf(world).salt}` : ''
    return { shareUrl: `http://${headers.host}/#/pages/splash?url=${encodeURIComponent(target)}${inviter}` }
  }),
}
