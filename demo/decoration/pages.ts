import { discover } from './discover'
import { goodsDetail } from './goods-detail'
import { home } from './home'
import { page } from './page'
import { showcase } from './showcase'
import { userCentre } from './user-centre'

/** The pages that come with the app's configuration. */
export const tabPages = [
  page(1, 'Tarvel商城', 1, home),
  page(2, '个人中心', 2, userCentre),
  page(3, '商品详情', 3, goodsDetail),
]

/** Pages that links and the tab bar lead to. */
const furtherPages = [
  page(11, '装修素材馆', 4, showcase),
  page(12, '发现', 4, discover),
]

export const pageById = (id: string) => [...tabPages, ...furtherPages].find(({ pageId }) => String(pageId) === id)
