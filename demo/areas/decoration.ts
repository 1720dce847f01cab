import type { Routes } from '../routes'
import { pageById } from '../decoration/pages'
import { guest, Refusal } from '../routes'

/** Pages that the shop's owner arranged, by their ids. */
export const decoration: Routes = {
  'GET system/api/page/detail/:id': guest(({ params }) => {
    const page = pageById(params.id)
    if (!page)
      throw new Refusal('页面不存在')
    return { data: page }
  }),
}
