import type { GoodsSku, GoodsSkuData } from '@/common/api/goods'

type Id = string | number | null | undefined

/** Ids of the chosen values in group order, as texts. A group without a choice holds an empty one. */
export type SpecChoice = string[]

const textOf = (id: Id) => String(id ?? '')

export const findSku = (skus: GoodsSku[], id: Id) => skus.find(sku => textOf(sku.id) === textOf(id))

function valuesOf({ productSkus }: GoodsSkuData, sku?: GoodsSku): SpecChoice {
  const pieces = textOf(sku?.skuKey).split('/')
  return productSkus.map(({ productSkuValues }, group) =>
    productSkuValues.map(({ id }) => textOf(id)).find(id => id === pieces[group]) ?? '')
}

/** What the choice starts with: the values of the default specification, else the first of every group. */
export function initialChoice(data: GoodsSkuData, defaultSkuId?: Id): SpecChoice {
  const skus = data.productSkuSpecifications
  if (defaultSkuId)
    return valuesOf(data, findSku(skus, defaultSkuId))
  const first = data.productSkus.map(({ productSkuValues: [value] }) => textOf(value?.id))
  // The combination of each group's first value may not exist
  return !skus.length || chosenSku(data, first) ? first : valuesOf(data, skus.find(({ stock }) => Number(stock) > 0) ?? skus[0])
}

/** One value of a group takes the place of another; the other groups keep theirs. */
export function choose(choice: SpecChoice, group: number, valueId: Id): SpecChoice {
  return choice.map((chosen, i) => i === group ? textOf(valueId) : chosen)
}

/** The specification that a complete choice names, if the shop has that combination. */
export function chosenSku({ productSkus, productSkuSpecifications }: GoodsSkuData, choice: SpecChoice): GoodsSku | undefined {
  const isComplete = choice.length === productSkus.length && choice.every(Boolean)
  return isComplete ? productSkuSpecifications.find(sku => textOf(sku.skuKey) === choice.join('/')) : undefined
}

/**
 * What each value of each group leads to beside the other groups' choice: something to buy, something sold out, or,
 * when it is missing here, no combination that the shop has.
 */
export function valueStates({ productSkus, productSkuSpecifications }: GoodsSkuData, choice: SpecChoice) {
  const states = productSkus.map((): Record<string, 'onSale' | 'soldOut'> => ({}))
  for (const { skuKey, stock } of productSkuSpecifications) {
    const pieces = textOf(skuKey).split('/')
    const differing = pieces.flatMap((piece, group) => choice[group] && choice[group] !== piece ? [group] : [])
    if (differing.length > 1)
      continue
    pieces.forEach((piece, group) => {
      if (states[group] && (!differing.length || differing[0] === group) && states[group][piece] !== 'onSale')
        states[group][piece] = Number(stock) > 0 ? 'onSale' : 'soldOut'
    })
  }
  return states
}
