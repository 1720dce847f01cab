import type { Routes } from '../routes'
import { ownHost } from '../decoration/links'
import { pageById } from '../decoration/pages'
import { guest, Refusal } from '../routes'
import { isNewcomer } from './account'

const statistics: Record<string, object | null> = {
  1: { jifenAll: 3620, lastReward: 86, hadSendAll: 1204 },
  2: { jifenAll: 18450, lastReward: 920, hadSendAll: 15300 },
  3: null,
}

/** Pages that the shop's owner arranged, by their ids, and what their blocks ask for. */
export const decoration: Routes = {
  'GET system/api/page/detail/:id': guest(({ params, headers }) => {
    const page = pageById(params.id)
    if (!page)
      throw new Refusal('页面不存在')
    return { data: JSON.parse(JSON.stringify(page).replaceAll(ownHost, `http://${headers.host}`)) }
  }),
  'GET customer/api/profit/statistic': ({ world, data }) => ({ data: isNewcomer(world) ? null : statistics[data.modelType] }),
  'GET customer/api/account/strategy': () => ({ data: null }),
  'GET customer/api/activity/profit/money': guest(() => ({ data: 8.8 })),
}
