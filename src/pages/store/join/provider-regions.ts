import type { RegionId } from '@/common/api/address'
import type { RegionSource } from '@/components/form/global-address/region-lists'
import { getProvinceCityList, getRegionList } from '@/common/api/store-join'
import { recordsOf } from '@/common/utils/records'

/** The settlement provider's regions, for `<GlobalAddress>`. Type 1: down to the districts. Type 2: the cities of bank branches. */
export function joinGlobalAddress(type: 1 | 2): RegionSource {
  async function list(query?: { pcode: RegionId }) {
    const { data } = await (type === 1 ? getRegionList : getProvinceCityList)(query)
    return { data: recordsOf(data).map(({ code, name }) => ({ id: code, name })) }
  }
  return { depth: type === 1 ? 3 : 2, provinces: () => list(), regionsIn: pcode => list({ pcode }) }
}
