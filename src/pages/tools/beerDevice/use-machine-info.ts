/*
 * Loads a machine into an editable form and saves it back with coordinates. The arriving record
 * fills the form; `save` checks it, looks up the address on the map and sends the fields together
 * with the point. A failed check or lookup returns false before anything is sent.
 */
import type { RegionId } from '@/common/api/address'
import { reactive, watch } from 'vue'
import { getBeerDeviceInfo, updateDeviceInfo } from '@/common/api/machines'
import { useRecord } from '@/common/hooks/use-load'
import { usePageShown } from '@/common/hooks/use-page-shown'
import { useSubmit } from '@/common/hooks/use-submit'
import { hourText } from '@/common/machines'
import { $t } from '@/common/messages'
import { $back } from '@/common/navigation'
import { passes } from '@/common/utils/checks'
import { $toastApp } from '@/common/utils/feedback'
import { geocode } from '@/common/utils/map'

/** The hours and the address of one of the user's machines. The address is saved with its point on the map. */
export function useMachineInfo(deviceId?: string) {
  const { record: machine, page } = useRecord(() => getBeerDeviceInfo(deviceId))
  const form = reactive({ beginTime: '', endingTime: '', deviceAddress: '', regionText: '', regionIds: [] as RegionId[] })
  const isShown = usePageShown()

  // Each arriving record overwrites the whole form. Missing region codes are dropped and the rest
  // become numbers: '11', '1101', '110105' and no town give three ids.
  watch(machine, held => held && Object.assign(form, {
    beginTime: hourText(held.beginTime),
    endingTime: hourText(held.endingTime),
    deviceAddress: held.deviceAddress ?? '',
    regionText: held.params?.addressCn ?? '',
    regionIds: [held.licenseAddrProvince, held.licenseAddrCity, held.licenseAddrArea, held.licenseAddrTown].filter(Boolean).map(Number),
  }))

  const [save, saving] = useSubmit(async () => {
    // `regionText` is kept out of `fields`, so it serves the lookup but is not sent.
    const { regionIds, regionText, ...fields } = form
    if (!passes([
      [regionIds.length >= 3, '请完善设备地址'],
      [fields.deviceAddress, '请完善设备详细地址'],
      [fields.beginTime && fields.endingTime, '请完善营业时间'],
    ])) {
      return false
    }
    // A rejected lookup is treated like one that finds nothing.
    const point = await geocode(regionText + fields.deviceAddress).catch(() => undefined)
    if (!point) {
      $toastApp($t('machines.addressNotFound'))
      return false
    }
    const { id, gpsLgt, gpsLat } = machine.value!
    // Three regions are enough, which leaves the town undefined.
    const [licenseAddrProvince, licenseAddrCity, licenseAddrArea, licenseAddrTown] = regionIds
    // A point without a longitude keeps the coordinates the machine already has.
    const place = point.longitude ? { gpsLgt: point.longitude, gpsLat: point.latitude } : { gpsLgt, gpsLat }
    await updateDeviceInfo({ id, ...fields, licenseAddrProvince, licenseAddrCity, licenseAddrArea, licenseAddrTown, ...place })
    // If the user has left meanwhile, going back would close some other page.
    if (isShown.value)
      $back()
  })

  return { page, form, save, saving }
}
