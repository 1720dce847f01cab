import type { Check } from '@/common/utils/checks'
import { reactive } from 'vue'
import { getOcrSwitch, getRealNameInfo } from '@/common/api/real-name'
import { bindBankCard } from '@/common/api/withdrawal'
import { useAskOrBack } from '@/common/hooks/use-ask-or-back'
import { useLoad } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $back, $goRedirectTo, $toastAndBack } from '@/common/navigation'
import { passes } from '@/common/utils/checks'
import { isCode } from '@/common/utils/code'
import { $toastApp } from '@/common/utils/feedback'
import { useCardSigning } from './use-card-signing'

/** What each field asks for while it is empty, in the order of the checks. */
export const prompts = {
  realname: 'user.请输入持卡人姓名',
  bankcode: 'user.请输入银行卡卡号',
  phone: 'user.请输入银行预留手机号码',
  idcard: 'user.请输入身份证号码',
  typeid: 'user.请选择开户行',
  cardType: 'user.请选择银行卡类型',
}

type Field = keyof typeof prompts

/** A new bank card. `isAwaited`: another page waits for it. */
export function useCardForm(isAwaited: boolean) {
  const form = reactive({ realname: '', idcard: '', typeid: undefined as number | undefined, bankcode: '', phone: '', cardType: '', validCode: '' })

  const askOrBack = useAskOrBack()

  /** The provider signs for verified users only. */
  async function demandIdentity() {
    const { data } = await getRealNameInfo()
    if (!isCode(data?.status, 2) && await askOrBack({ content: $t('public.realNameTips') }))
      $goRedirectTo('/pages/public/realName/index')
  }

  const { data: needsSigning, page } = useLoad(async () => {
    const isOn = (await getOcrSwitch()).data?.data === '1'
    if (isOn)
      demandIdentity().catch(() => {})
    return isOn
  })
  const signing = useCardSigning(() => ({ realname: form.realname, bankcode: form.bankcode, phone: form.phone, idcard: form.idcard }))

  const check = (...fields: Field[]) => passes(fields.map((field): Check => [form[field] === 0 || form[field], prompts[field]]))
  const sendCode = () => check('realname', 'bankcode', 'phone', 'idcard') && signing.sendCode()

  const [bind, isBinding] = useSubmit(async () => {
    if (!check(...Object.keys(prompts) as Field[]))
      return false
    if (needsSigning.value && !passes([[form.validCode, 'public.请输入验证码'], [signing.hasCode(), 'payment.codeFirst']]))
      return false
    const signed = { ...form }
    const linkId = needsSigning.value ? await signing.confirm(signed.validCode) : ''
    const { msg } = await bindBankCard({ ...signed, linkId })
    const text = msg || $t('payment.bound')
    if (!isAwaited)
      return $toastAndBack(text)
    $toastApp(text)
    $back()
  })

  return { form, page, needsSigning, codeSubject: signing.subject, check, sendCode, bind, isBinding }
}
