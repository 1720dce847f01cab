import { $toastApp } from '@/common/utils/feedback'
// #ifdef H5
import { openTab, standInFor } from './stand-in.h5'
// #endif

/** Opens the WeChat mini program that finishes a payment. Resolves with whether there was a WeChat to do it. */
export function launchMiniProgram({ appId, path }: { appId: string, path: string }): Promise<boolean> {
  // #ifdef APP-PLUS
  return new Promise(resolve => plus.share.getServices((services) => {
    const wechat = services.find(service => service.id as unknown === 'weixin')
    if (wechat)
      wechat.launchMiniProgram({ id: appId, path, type: 0 })
    else
      $toastApp('未安装微信,无法打开对应小程序')
    resolve(!!wechat)
  }, (error) => {
    $toastApp(`获取微信服务列表失败:${JSON.stringify(error)}`)
    resolve(false)
  }))
  // #endif
  // #ifndef APP-PLUS
  return openTab(standInFor(`${appId} ${path}`))
  // #endif
}
