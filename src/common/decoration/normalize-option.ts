/*
 * Brings the stored options of a page block into the form its component reads.
 * `normalizeComponentOption` copies the options, runs the repair registered under the block's
 * name, if there is one, and then renames the corner fields for the blocks listed in
 * `cardCorners`. A block in both tables, such as `fixedButton`, gets both treatments.
 */
import type { LayoutItem } from '@/common/api/layout'

type Option = Record<string, any>

/** Blocks whose corners the page editor stores under the names of a goods card's. */
const cardCorners = [
  'account',
  'boutiqueRecommend',
  'businessList',
  'collage',
  'fixedButton',
  'goodsBanner',
  'magicCube',
  'porcelain',
  'seckill',
  'userInfo',
  'video',
]

/**
 * Overwrites what `to` held, but only with a truthy value: a 0 or "" stays under its old name.
 */
function move(option: Option, from: string, to: string) {
  if (option[from]) {
    option[to] = option[from]
    delete option[from]
  }
}

const grey = 'rgba(102, 102, 102, 1)'

const repairs = new Map(Object.entries<(option: Option) => void>({
  businessList(option) {
    move(option, 'storeNameColor', 'goodsNameColor')
    move(option, 'goodsMargin', 'storeMargin')
  },
  fixedButton(option) {
    const buttons: Option[] = Array.isArray(option.list) ? option.list.filter(Boolean) : []
    // `isDefault` wins over `type` even when it is 0: { isDefault: 0, type: 2 } gives type 0.
    // Fields not named here are dropped.
    option.list = buttons.map(({ url, link, type, isDefault }) => ({ url, link, type: isDefault || isDefault === 0 ? isDefault : type }))
  },
  orderIcon(option) {
    option.titleList ||= []
  },
  commonlyIcon(option) {
    option.titleShow = option.titleShow !== false
    // Any value but the number 5 becomes 4.
    option.rowNumber = option.rowNumber === 5 ? 5 : 4
  },
  purchase(option) {
    option.layoutType ||= 1
    option.backgroundColor ||= 'rgba(255, 255, 255, 1)'
    for (const colour of ['homeTextColor', 'contactTextColor', 'collectTextColor'])
      option[colour] ||= grey
    for (const part of ['showHomeIcon', 'showContactIcon', 'showCollectIcon', 'showCartButton', 'showBuyButton'])
      option[part] = option[part] !== false
    // A radius of 0 is a valid choice and is kept, which `||=` would turn into 20.
    for (const radius of ['cartButtonRadius', 'buyButtonRadius'])
      option[radius] = option[radius] || option[radius] === 0 ? option[radius] : 20
  },
}))

/** The options of a block as its component reads them: older pages of the editor spell some of them differently. */
export function normalizeComponentOption(componentsName: string, item: LayoutItem): LayoutItem {
  // The repairs write to and delete from `option`, so they work on a copy. It is shallow: nested
  // objects are still shared with `item`, and a repair must replace them, not change them.
  const option = { ...item }
  repairs.get(componentsName)?.(option)
  if (cardCorners.includes(componentsName)) {
    move(option, 'goodsRadiusTop', 'radiusTop')
    move(option, 'goodsRadiusBottom', 'radiusBottom')
  }
  return option
}
