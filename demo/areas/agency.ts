/*
 * Lets a shopper read the agency agreement, apply to be the agent of a region and see their
 * applications. An application names a level from 1 to 4 and a region; the region's id is resolved
 * to its path of names, which must reach at least as deep as the level. Accepted applications join
 * the list kept for the shopper's world, with state 0.
 */
import type { AgencyApplication, AgentConfig } from '../../src/common/api/agency'
import type { Plain } from '../../src/common/utils/code'
import type { Region } from '../addresses/regions'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { provincesOf, regionsIn } from '../addresses/regions'
import { hoursFromNow } from '../catalogue/time'
import { toPage } from '../decoration/links'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'

const agreementContent = Object.entries({
  '一、代理资格': '申请人应为具有完全民事行为能力的自然人，或依法设立的企业。申请经平台审核通过后，申请人取得所选区域、所选等级的代理资格。',
  '二、代理职责': '代理负责在代理区域内拓展商家、服务会员，并协助平台处理区域内的咨询与投诉。代理不得以平台名义向商家或会员收取任何未经公示的费用。',
  '三、代理收益': '代理区域内的商家产生真实交易后，平台按公示的比例向代理结算服务收益。发生退款的订单不计入收益。平台不对收益作任何承诺。',
  '四、期限与终止': '代理期限为一年，自审核通过之日起计算。代理有虚假交易、虚假宣传等行为的，平台有权提前终止其代理资格。',
  '五、其他': '本协议未尽事宜，由双方友好协商解决。',
}).map(([title, text]) => `<h3>${title}</h3><p style="margin:8px 0 20px;">${text}</p>`).join('')

/** The newest first. The year of the approved one has run out, so the shopper is no agent now. */
const applicationsOf = defineState<Plain<AgencyApplication>[]>(world => isNewcomer(world)
  ? []
  : [
      { id: 3, agentLevel: 3, agentAddress: '上海市 上海市 徐汇区', createTime: hoursFromNow(-29.4), state: 0, reason: '' },
      { id: 2, agentLevel: 2, agentAddress: '江苏省 苏州市', createTime: hoursFromNow(-24 * 41.2), state: 2, reason: '该城市已有代理，建议申请区/县或街道代理。' },
      { id: 1, agentLevel: 4, agentAddress: '上海市 上海市 徐汇区 田林街道', createTime: hoursFromNow(-24 * 391.7), state: 1, reason: '' },
    ])

/** The names from the province down to a region; none for a region that there is not. */
function pathTo(id: number, regions: Region[] = provincesOf()): string[] {
  // The search goes depth first: everything below one region is tried before its next sibling. A
  // match returns its own name, and each caller on the way back puts its region's name in front.
  for (const region of regions) {
    const below = region.id === id ? [] : pathTo(id, regionsIn(region.id))
    if (region.id === id || below.length)
      return [region.name, ...below]
  }
  // An empty path tells the caller to try the next sibling; at the top it means that no region has
  // this id.
  return []
}

export const routes: Routes = {
  'GET customer/api/agent/config': () => ({ data: {
    provinceState: 1,
    cityState: 1,
    areaState: 1,
    townState: 1,
    background: '',
    agreementContent,
  } satisfies Plain<AgentConfig> }),
  'GET customer/api/agent/apply/list': ({ world }) => ({ data: applicationsOf(world) }),
  'POST customer/api/agent/apply': ({ world, data }) => {
    const agentLevel = Number(data.agentLevel)
    // A missing or malformed area becomes NaN, which equals no id, so the path is empty and the
    // depth check below refuses it.
    const path = pathTo(Number(data.agentArea))
    if (![1, 2, 3, 4].includes(agentLevel))
      throw new Refusal('该代理等级未开放申请')
    if (path.length < agentLevel)
      throw new Refusal('所选地区与代理等级不符')
    // This is the stored array itself, so the unshift below is what saves the application.
    const applications = applicationsOf(world)
    // A path deeper than the level is cut: four names at level 3 keep the first three. The id
    // counts on from the list's length, 4 after three applications, which stays unique as long as
    // entries are never removed.
    applications.unshift({ id: applications.length + 1, agentLevel, agentAddress: path.slice(0, agentLevel).join(' '), createTime: hoursFromNow(0), state: 0, reason: '' })
    return { msg: '申请已提交' }
  },
}

export const services: Service[] = [{ group: 'business', text: '区域代理', icon: 'map-line', link: toPage('/pages/tools/agency/index') }]
