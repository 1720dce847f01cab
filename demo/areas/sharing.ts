import type { Routes } from '../routes'
import { guest, isShopper } from '../routes'
import { shopperOf } from './account'

/** Links to a page of the app, for posters and chats. */
export const sharing: Routes = {
  'GET customer/api/share/url': guest((request) => {
    const { data: { url, scene }, headers, world } = request
    const target = [url, scene].filter(Boolean).join('?')
    const inviter = isShopper(request) ? `&salt=${shopperOf(world).salt}` : ''
    return { shareUrl: `http://${headers.host}/#/pages/splash?url=${encodeURIComponent(target)}${inviter}` }
  }),
}
