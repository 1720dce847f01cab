import type { LayoutLink } from '@/common/api/layout'
import { tabbarPagePath } from '@/common/constants'
import { $t } from '@/common/messages'
import { sendToHost } from '@/common/platform/host-app'
import { openWechatMiniProgram } from '@/common/platform/other-apps'
import { scanCode } from '@/common/platform/scan'
import { settings } from '@/common/settings'
import { stored } from '@/common/storage'
import { useInitStore, useLayoutStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { $toastApp } from '@/common/utils/feedback'
import { $goLogin, $goTo, $goToForeignLink, $goToLink, $switchTab } from '.'

/** Pages that a scanned URL can mean; the URL's query goes with it. */
const scanCodePageMap = [
  { url: 'pages/nearby/pay', page: '/pages/systemPay/nearby/pay' },
  { url: 'pages/systemPay/nearby/pay', page: '/pages/systemPay/nearby/pay' },
  { url: 'pages/systemPay/device/orderPay', page: '/pages/systemPay/device/orderPay' },
] as const

/** What a link of the shop says where its site wants to know who the user is. */
const tokenBlank = '?token=unknown'

/** A login goes over https alone and, once the shop has listed them, to its partners' hosts alone. */
function mayHaveToken(url: string) {
  const [, host] = /^https:\/\/([\w.-]+(?::\d+)?)[/?#]/i.exec(url) ?? []
  return !!host && (!settings.tokenHosts.length || settings.tokenHosts.includes(host.toLowerCase()))
}

/** Follows a link of server-described content. One that is `foreign` was made by a merchant, not by the shop. */
export function $layoutGoTo(link?: LayoutLink | null, pageTitle?: string, { foreign = false } = {}) {
  if (!link)
    return
  const goToPage = foreign ? $goToForeignLink : $goToLink
  if (isCode(link.pageType, 2))
    return openTab(link.pageUrl ?? '')
  if (link.isLayoutForm)
    return $goTo('/pages/systemPay/layoutForm/index', { id: link.linkUrl })
  if (link.isOther)
    return link.linkUrl?.startsWith('/pages/') ? goToPage(link.linkUrl) : openLinkedSite(link.linkUrl ?? '', foreign)
  if (link.isMp)
    return openMiniProgram(link)
  if (link.isAppSystemApi)
    return isCode(link.appSystemApiType, 1) ? scan() : undefined
  if (link.linkUrl) // one that names a title itself is left as it is: the newcomers' page finds its zone there
    goToPage(link.linkUrl, /[?&]pageTitle=/.test(link.linkUrl) ? {} : { pageTitle })
}

function openTab(pageUrl: string) {
  const page = tabbarPagePath[pageUrl]
  if (!page)
    return $toastApp($t('common.没有对应页面'))
  const init = useInitStore()
  const index = init.hasTabbarPage(pageUrl)
  if (index >= 0)
    init.setTabbarPageIndex(index)
  $switchTab(page)
}

function openLinkedSite(url: string, foreign: boolean) {
  if (foreign || !url.includes(tokenBlank) || !mayHaveToken(url))
    return openSite(url)
  const token = stored.token.get()
  return token ? $goToForeignLink('/pages/web', { url: url.replace(tokenBlank, () => `?token=${token}`) }) : $goLogin()
}

/** The page takes the whole URL from the store, so that nothing of its query is lost on the way. */
function openSite(url: string) {
  useLayoutStore().setOtherUrl(url)
  $goToForeignLink('/pages/web', { url: url.split('?')[0] })
}

function openMiniProgram({ mpType, originalId, appId = '', path = '', appid, corpId = '', corpUrl = '' }: LayoutLink) {
  if (isCode(mpType, 1))
    openWechatMiniProgram({ appId: originalId || appId, path })
  else if (isCode(mpType, 2))
    sendToHost('navigateToMiniProgram', { appid, applicationParams: path })
  else if (isCode(mpType, 3))
    openWechatMiniProgram({ appId: corpId, path: corpUrl })
}

async function scan() {
  const text = await scanCode()
  if (text !== undefined)
    followScan(text)
}

/** Only a web URL is followed, and only from where it begins. */
export function followScan(text: string) {
  const link = /https?:\/\/[\w.].*/.exec(text)?.[0]
  if (!link)
    return $toastApp('error')
  const target = scanCodePageMap.find(({ url }) => link.includes(url))
  if (!target)
    return openSite(link)
  const query = link.split('?')[1]
  $goToForeignLink(query ? `${target.page}?${query}` : target.page)
}
