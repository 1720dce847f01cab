import type { RegionId } from '@/common/api/address'
import type { PensionPlace } from '@/common/api/pension'
import { reactive, ref } from 'vue'
import { addPensionPlace, getPensionPlace, updatePensionPlace } from '@/common/api/pension'
import { useLoad } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $toastAndBack } from '@/common/navigation'
import { passes } from '@/common/utils/checks'
import { findPoint } from '@/common/utils/map/find-point'

/** Whose the pension is and where it belongs: stated for the first time, or changed. */
export function usePlaceForm() {
  const form = reactive<PensionPlace>({ userName: '', userSex: '', identityCard: '', userPhone: '', nameExt: '', address: '' })
  const regionIds = ref<RegionId[]>([])
  const isAgreed = ref(false)

  // The form waits for this: saved without the stored record's id, it would make a second one
  const { page } = useLoad(async () => {
    const { proId, cityId, areaId, townId, longitude: _, latitude: __, ...stored } = (await getPensionPlace()).data || {} as Partial<PensionPlace>
    Object.assign(form, Object.fromEntries(Object.entries(stored).filter(([, value]) => value !== null)))
    regionIds.value = [proId, cityId, areaId, townId].filter((id): id is RegionId => !!id && id !== '0')
    return true
  })

  const isComplete = () => passes([
    [form.userName, 'pension.请输入真实姓名'],
    [form.userSex !== '', 'pension.请选择性别'],
    [form.identityCard, 'pension.请输入身份证号'],
    [form.userPhone, 'pension.请输入联系电话'],
    [form.nameExt, 'pension.请选择省市区'],
    [form.address, 'pension.请填写详细地址'],
  ])

  const [save, isSaving] = useSubmit(async () => {
    if (!isAgreed.value || !isComplete())
      return false
    const [proId, cityId, areaId, townId = 0] = regionIds.value
    const place = { ...form, proId, cityId, areaId, townId, ...proId ? await findPoint(form.nameExt + form.address) : {} }
    await (place.id ? updatePensionPlace(place) : addPensionPlace(place))
    $toastAndBack($t('pension.信息完善成功'))
  })

  return { form, regionIds, isAgreed, page, save, isSaving }
}
