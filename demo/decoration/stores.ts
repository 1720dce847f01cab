import { storeById } from '../catalogue/stores'

const addresses: Record<string, string> = { 1: '果蔬市场 A 区 12 号', 2: '老城南巷 38 号', 3: '梧桐路 7 号 1 层', 4: '湖滨天地 3 楼', 5: '科创园 B 座 102', 6: '童心广场 2 楼', 7: '山脚路 21 号' }

/** Stores that the owner picked, as the page editor stores them. */
export function pickedStores(...ids: string[]) {
  return ids.map((id) => {
    const { name, logo, description } = storeById(id)!
    return { id, name, logo, description, licenseAddrDetail: addresses[id], productCount: 6 + Number(id) % 5 }
  })
}
