import type { LayoutLink } from '../../src/common/api/layout'
import type { Routes } from '../routes'
import { guest } from '../routes'
import { block, gap } from './editor'
import { lineIcon } from './line-icons'
import { toPreview } from './links'
import { page } from './page'

/** The groups of the page, from top to bottom. */
const groups = {
  shopping: '购物与订单',
  offers: '优惠活动',
  wallet: '钱包与权益',
  local: '本地生活',
  beer: '酒窖与设备',
  invite: '邀请与推广',
  content: '资讯与社区',
  business: '商家与合作',
  account: '账号与帮助',
}

/** An entry of the page of all services. An area lists its own in `export const services`. */
export interface Service {
  group: keyof typeof groups
  text: string
  /** Name of a mingcute icon: `wallet-4-line`. */
  icon: string
  link: LayoutLink
}

const pageId = 13

export const toServices = toPreview(pageId)

function servicesLayout(services: Service[]) {
  const cards = Object.entries(groups).flatMap(([name, titleText]) => {
    const list = services.filter(({ group }) => group === name)
      .map(({ text, icon, link }) => ({ text, url: lineIcon(icon, '#fe5c15'), link }))
    return [block('commonlyIcon', { titleText, list }), gap()]
  })
  return [block('page'), gap(), ...cards]
}

export function serviceRoutes(services: Service[]): Routes {
  // Drawn at start, so that the icons can be fetched by a page that was open before a restart
  const data = page(pageId, '全部服务', 4, servicesLayout(services))
  return { [`GET system/api/page/detail/${pageId}`]: guest(() => ({ data })) }
}
