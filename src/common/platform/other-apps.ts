import { $t } from '@/common/messages'
import { $toastApp } from '@/common/utils/feedback'

interface MiniProgram { appId: string, path?: string }

/** Opens a WeChat mini program, and says whether there was a WeChat to do it. Without one the user is told, in these words. */
export function openWechatMiniProgram({ appId, path }: MiniProgram, missing = $t('permission.installWechat')): Promise<boolean> {
  return new Promise((resolve) => {
    // #ifdef APP-PLUS
    const fail = (reason: string) => {
      $toastApp(reason)
      resolve(false)
    }
    plus.share.getServices((services) => {
      const wechat = services.find(service => service.id as unknown === 'weixin')
      if (!wechat)
        return fail(missing)
      wechat.launchMiniProgram({ id: appId, path, type: 0 })
      resolve(true)
    }, error => fail(`获取微信服务列表失败:${JSON.stringify(error)}`))
    // #endif
    // #ifndef APP-PLUS
    resolve(false)
    // #endif
  })
}

/** Starts another installed app. A browser cannot. */
export function launchApp({ packageName, urlScheme }: { packageName: string, urlScheme: string }) {
  // #ifdef APP-PLUS
  const fail = ({ message }: { message?: string }) => void (import.meta.env.DEV && console.log(`唤醒app失败: ${message}`))
  if (plus.os.name === 'Android')
    plus.runtime.launchApplication({ pname: packageName }, fail)
  else if (plus.os.name === 'iOS')
    plus.runtime.launchApplication({ action: urlScheme }, fail)
  // #endif
}

/** Opens a web URL outside the app. Any other kind could start other apps, or run as a script. */
export function openUrl(url: string) {
  if (!/^https?:\/\//i.test(url)) {
    console.error('Not a web URL', url)
    return
  }
  // #ifdef APP-PLUS
  plus.runtime.openURL(url, error => console.error(error))
  // #endif
  // #ifdef H5
  globalThis.open(url, '_blank', 'noopener')
  // #endif
}

/** WeChat's own confirmation exists only in its mini programs. On 401 an order is confirmed the ordinary way. */
export function confirmReceiptWechat(_transactionId: string): Promise<{ status: 'success' | 'fail' | 'cancel' }> {
  const notOffered = { code: 401 }
  return Promise.reject(notOffered)
}
