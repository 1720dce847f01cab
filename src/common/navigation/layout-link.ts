import type { LayoutLink } from '@/common/api/layout'
import { tabbarPagePath } from '@/common/constants'
import { $t } from '@/common/messages'
import { sendToHost } from '@/common/platform/host-app'
import { openWechatMiniProgram } from '@/common/platform/other-apps'
import { scanCode } from '@/common/platform/scan'
import { stored } from '@/common/storage'
import { useInitStore, useLayoutStore } from '@/common/stores'
import { $toastApp } from '@/common/utils/feedback'
import { $goLogin, $goTo, $goToLink, $switchTab } from '.'

/** Pages that a scanned URL can mean; the URL's query goes with it. */
const scanCodePageMap = [
  { url: 'pages/nearby/pay', page: '/pages/systemPay/nearby/pay' },
  { url: 'pages/systemPay/nearby/pay', page: '/pages/systemPay/nearby/pay' },
  { url: 'pages/systemPay/device/orderPay', page: '/pages/systemPay/device/orderPay' },
] as const

const tokenBlank = '?token=unknown'

/** Follows a link of server-described content. */
export function $layoutGoTo(link?: LayoutLink | null, pageTitle?: string) {
  if (!link)
    return
  if (link.pageType === 2)
    return openTab(link.pageUrl ?? '')
  if (link.isLayoutForm)
    return $goTo('/pages/systemPay/layoutForm/index', { id: link.linkUrl })
  if (link.isOther)
    return openAddress(link.linkUrl ?? '')
  if (link.isMp)
    return openMiniProgram(link)
  if (link.isAppSystemApi)
    return link.appSystemApiType === 1 ? scan() : undefined
  if (link.linkUrl)
    $goToLink(link.linkUrl, { pageTitle })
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

function openAddress(address: string) {
  if (address.includes(tokenBlank)) {
    const token = stored.token.get()
    return token ? $goTo('/pages/web', { url: address.replace(tokenBlank, () => `?token=${token}`) }) : $goLogin()
  }
  if (address.startsWith('/pages/'))
    return $goToLink(address)
  openSite(address)
}

/** The page takes the whole URL from the store, so that nothing of its query is lost on the way. */
function openSite(address: string) {
  useLayoutStore().setOtherUrl(address)
  $goTo('/pages/web', { url: address.split('?')[0] })
}

function openMiniProgram({ mpType, originalId, appId = '', path = '', appid, corpId = '', corpUrl = '' }: LayoutLink) {
  if (mpType === 1)
    openWechatMiniProgram({ appId: originalId || appId, path })
  else if (mpType === 2)
    sendToHost('navigateToMiniProgram', { appid, applicationParams: path })
  else if (mpType === 3)
    openWechatMiniProgram({ appId: corpId, path: corpUrl })
}

async function scan() {
  const text = await scanCode()
  if (text !== undefined)
    followScan(text)
}

/** Only a web URL is followed, and only from where it begins. */
export function followScan(text: string) {
  const address = /https?:\/\/[\w.].*/.exec(text)?.[0]
  if (!address)
    return $toastApp('error')
  const target = scanCodePageMap.find(({ url }) => address.includes(url))
  if (!target)
    return openSite(address)
  const query = address.split('?')[1]
  $goTo(query ? `${target.page}?${query}` : target.page)
}
