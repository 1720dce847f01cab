import type { Routes } from '../routes'
import { agreements } from '../account/agreements'
import { appConfig } from '../decoration/app-config'
import { guest } from '../routes'

/** What the app asks for before it shows anything. */
export const routes: Routes = {
  'GET system/api/basics/qiniu': guest(() => ({ siteCurrency: '￥', siteClient: 'zh_CN', host: '' })),
  'GET system/api/basics/customer': guest(() => ({
    data: { agreements, customerInfos: [], registerModel: 'phone,email', registerType: 'salt', rechargeOpen: 'Y' },
  })),
  'GET system/api/config/init': guest(() => appConfig),
}
