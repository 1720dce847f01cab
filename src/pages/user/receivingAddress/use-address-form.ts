import type { AddressFields } from './address-rules'
import type { PickedPlace } from './use-region'
import { computed, reactive, watch } from 'vue'
import { addAddress, getAddress, updateAddress } from '@/common/api/address'
import { useRecord } from '@/common/hooks/use-load'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { useSubmit } from '@/common/hooks/use-submit'
import { $back } from '@/common/navigation'
import { isCode } from '@/common/utils/code'
import { $toastApp } from '@/common/utils/feedback'
import { findPoint } from '@/common/utils/map/find-point'
import { wait } from '@/common/utils/wait'
import { problemsOf } from './address-rules'
import { useRegion } from './use-region'

/** A new address, or one to change. */
export function useAddressForm(id: string | undefined, hasRegions: () => boolean) {
  const form = reactive({ name: '', phone: '', address: '', labelName: '', isDefaul: 0 })
  const place = useRegion(hasRegions)
  const { country, region, regionIds, regionText, loadCountry } = place
  let countryKnown: Promise<void> | undefined

  const { record: saved, page } = useRecord(() => getAddress(id!), { when: id ? 'now' : 'asked' })
  watch(saved, (data) => {
    if (!data)
      return
    const { name, phone, address, labelName, isDefaul } = data
    Object.assign(form, { name: name ?? '', phone: phone ?? '', address: address ?? '', labelName: labelName ?? '', isDefaul: isCode(isDefaul, 1) ? 1 : 0 })
    const ids = [data.proId, data.cityId, data.areaId, data.townId].filter(id => Number(id))
    Object.assign(region, { ids, text: data.nameExt ?? '' })
    countryKnown = loadCountry(data.countryArea && String(data.countryArea))
  })
  if (!id)
    countryKnown = loadCountry()

  const fields = computed<AddressFields>(() => ({ name: form.name, phone: form.phone, nameExt: regionText.value, address: form.address }))
  const isComplete = computed(() => Object.values(fields.value).every(Boolean))
  const problems = computed(() => problemsOf(fields.value))

  /** The fields that the shopper is through with: what is wrong there shows at once, the rest when they save. */
  const left = reactive(new Set<string>())
  const shownProblems = computed(() => Object.fromEntries(Object.entries(problems.value).filter(([field]) => left.has(field))) as typeof problems.value)

  const isShown = usePageShown()

  const [send, saving] = useSubmit(async () => {
    if (!country.value)
      await countryKnown
    const [proId, cityId, areaId, townId = '0'] = regionIds.value
    const entry = { ...form, id, nameExt: regionText.value, proId, cityId, areaId, townId, countryArea: country.value, ...region.point }
    if (proId || !hasRegions())
      Object.assign(entry, await findPoint(regionText.value + form.address))
    const { msg } = await (id ? updateAddress : addAddress)(entry)
    if (msg)
      $toastApp(msg)
    await wait(500)
    if (isShown.value)
      $back()
  })

  function save() {
    Object.keys(fields.value).forEach(field => left.add(field))
    if (!Object.keys(problems.value).length)
      send()
  }

  async function takePlace(picked: PickedPlace) {
    const address = await place.takePlace(picked)
    if (address !== undefined)
      form.address = address
  }

  return { page: id ? page : {}, form, ...place, takePlace, isComplete, problems: shownProblems, leave: (field: string) => left.add(field), save, saving }
}
