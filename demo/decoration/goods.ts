import { productById } from '../catalogue/products'

/** Goods that the owner picked by hand, as the page editor stores them. */
export function picked(...ids: string[]) {
  return ids.map((id) => {
    const { name, price, pictures } = productById(id)!
    return { id, name, price, coverImg: pictures[0] }
  })
}
