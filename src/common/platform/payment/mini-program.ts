import { openWechatMiniProgram } from '../other-apps'
// #ifdef H5
import { openTab, standInFor } from './stand-in.h5'
// #endif

/** Opens the mini program that finishes a payment, and says whether it did. */
export function launchMiniProgram(program: { appId: string, path: string }): Promise<boolean> {
  // #ifdef APP-PLUS
  return openWechatMiniProgram(program, '未安装微信,无法打开对应小程序')
  // #endif
  // #ifndef APP-PLUS
  return openTab(standInFor(`${program.appId} ${program.path}`))
  // #endif
}
