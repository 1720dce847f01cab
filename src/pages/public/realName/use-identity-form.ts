import type { RealNameStatus } from '@/common/api/real-name'
import { reactive } from 'vue'
import { getOcrSwitch, submitRealName } from '@/common/api/real-name'
import { recognizeIdCard } from '@/common/api/recognition'
import { useRecord } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { passes } from '@/common/utils/checks'
import { latestOnly } from '@/common/utils/latest-only'

export const fields = [
  { name: 'realName', label: 'public.姓名', prompt: 'public.请输入姓名', keyboard: 'text' },
  { name: 'linkPhone', label: 'public.手机号', prompt: 'public.请输入本人实名认证的手机号', keyboard: 'tel' },
  { name: 'idcard', label: 'public.身份证号码', prompt: 'public.请输入本人身份证号', keyboard: 'text' },
] as const

/** What a verification is asked for with. None of it is kept on the device. */
export function useIdentityForm(known: RealNameStatus, askConsent: () => Promise<boolean>, onSent: () => Promise<void>) {
  const form = reactive({ realName: known.realName ?? '', linkPhone: known.linkPhone ?? '', idcard: known.idcard ?? '', front: '', back: '' })
  const uploading = reactive({ front: false, back: false })
  const { record: recognition } = useRecord(getOcrSwitch)
  const nextRequest = latestOnly()

  async function takeFront({ url, link }: { url: string, link: string }) {
    form.front = url
    if (recognition.value?.data !== '1')
      return
    const isLatest = nextRequest()
    const read = await recognizeIdCard({ imgFile: link, side: 'face' }).then(({ data }) => data, () => undefined)
    if (!isLatest())
      return
    form.realName = read?.name || form.realName
    form.idcard = read?.num || form.idcard
  }

  const isComplete = () => passes([
    ...fields.map(({ name, prompt }) => [form[name], prompt] as const),
    [!uploading.front && !uploading.back, 'app.uploading'],
    [form.front && form.back, 'public.上传身份证正反面'],
  ])

  const [submit, submitting] = useSubmit(async () => {
    if (!isComplete() || !await askConsent())
      return false
    await submitRealName({ ...form, realName: form.realName.trim(), linkPhone: form.linkPhone.trim(), idcard: form.idcard.trim() })
    await onSent()
  })

  return { form, uploading, takeFront, submit, submitting }
}
