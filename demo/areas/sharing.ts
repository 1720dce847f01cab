import type { InviteShareInfo } from '../../src/common/api/sharing'
import type { Plain } from '../../src/common/utils/code'
import type { DemoRequest, Routes } from '../routes'
import { shopperOf } from '../account/shopper'
import { fansOf, inviteBackground, inviteRules } from '../promotions/fans'
import { guest, isShopper } from '../routes'

/** The demo has no web edition: the app's own registration stands in for its page. */
const pageOf = (url: string) => url === '/pages/invite/register' ? '/pages/public/account/register' : url

function linkTo(request: DemoRequest) {
  const { data: { url = '', scene }, headers, world } = request
  const fields = [scene, isShopper(request) && `salt=${shopperOf(world).salt}`].filter(Boolean).join('&')
  return `http://${headers.host}/#/pages/splash?url=${encodeURIComponent(pageOf(url))}&scene=${encodeURIComponent(fields)}`
}

/** Links to a page of the app, for posters and chats. */
export const routes: Routes = {
  'GET customer/api/share/url': guest(request => ({ shareUrl: linkTo(request) })),
  'GET customer/api/share/info': request => ({
    shareUrl: linkTo(request),
    salt: shopperOf(request.world).salt,
    shareCount: fansOf(request.world).length,
    global: { backLogo: inviteBackground, backState: 1, backContent: inviteRules },
  } satisfies Plain<InviteShareInfo>),
}
