/*
 * Holds one pension place for each world and serves the fixed list of accounts and the rules.
 * Adding works only while there is no place, and updating only when the id matches the stored one.
 * Both then go through `savePlace`, which checks the request before it replaces the record.
 */
import type { PensionAccessAccount, PensionPlace } from '../../src/common/api/pension'
import type { Service } from '../decoration/services'
import type { DemoRequest, Routes } from '../routes'
import { toPage } from '../decoration/links'
import { picture } from '../pictures'
import { Refusal } from '../routes'
import { defineState } from '../world'

const pensionOf = defineState(() => ({ place: null as PensionPlace | null }))

/** The record is replaced whole: what a request leaves out is gone. */
function savePlace({ world, data }: DemoRequest) {
  // Tests the form alone: 17 digits, then a digit or an X in either case.
  if (!/^\d{17}[\dX]$/i.test(data.identityCard))
    throw new Refusal('身份证号不正确')
  // `satisfies` lets the compiler reject a name that is not a field of `PensionPlace`. The test is
  // for truthiness, so an empty field is refused like an absent one.
  if ((['userName', 'userSex', 'userPhone', 'proId', 'nameExt', 'address'] satisfies (keyof PensionPlace)[]).some(field => !data[field]))
    throw new Refusal('归属地信息不完整')
  // The spread comes first so that the fixed id and the converted sex win over what the request
  // sent.
  pensionOf(world).place = { ...data as PensionPlace, id: 1, userSex: Number(data.userSex) }
  return {}
}

const rules = `<h3 style="margin: 16px 0 6px">一、什么是消费积累养老金</h3><p>您在本平台的每一笔消费，都会按比例为您积累一份补充养老金，不需要额外缴费。</p>
<img src="${picture('deciduous-tree', 'mint', 900, 420)}">
<h3 style="margin: 16px 0 6px">二、何时存入</h3><p>下单后金额记为“待存入”。确认收货并完成结算后，于次月存入您的养老金账户。</p>
<h3 style="margin: 16px 0 6px">三、如何提取</h3><p>完成实名认证并完善归属地信息后，达到法定退休年龄即可申请提取。</p>`

/** The pension's place, the accounts that it can go to, and its rules. Its records are those of the account `jileijin`. */
export const routes: Routes = {
  'GET customer/oldagepension/place': ({ world }) => ({ data: pensionOf(world).place }),
  'POST customer/oldagepension/place/add': (request) => {
    if (pensionOf(request.world).place)
      throw new Refusal('归属地信息已存在')
    return savePlace(request)
  },
  'POST customer/oldagepension/place/update': (request) => {
    // Without a stored place the left side is `undefined`, which no result of `Number` equals, not
    // even the NaN of an absent id. The update is therefore refused until a place has been added.
    if (pensionOf(request.world).place?.id !== Number(request.data.id))
      throw new Refusal('归属地信息不存在')
    return savePlace(request)
  },
  'GET customer/oldagepension/strategy/access/list': () => ({
    rows: [
      { id: 1, name: '个人养老金账户', logo: picture('bank', 'sky', 120, 120) },
      { id: 2, name: '商业养老保险', logo: picture('umbrella', 'lilac', 120, 120) },
      { id: 3, name: '养老储蓄账户', logo: picture('money-bag', 'cream', 120, 120) },
    ] satisfies PensionAccessAccount[],
  }),
  'GET system/basics/pension/info': () => ({ data: [{ title: '养老金规则', content: rules }] }),
}

export const services: Service[] = [{ group: 'wallet', text: '养老金', icon: 'pig-money-line', link: toPage('/pages/pension/index') }]
