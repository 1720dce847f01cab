import { ref, watch } from 'vue'
import { useInviteCode } from '@/common/account/use-invite-code'
import { useToken } from '@/common/account/use-token'
import { bindPhone, sendPhoneCode } from '@/common/api/account'
import { getActivityProfitMoney } from '@/common/api/wallet'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { useUserStore } from '@/common/stores'
import { $toastApp } from '@/common/utils/feedback'

/** The reward of an order that was paid outside the app: it goes to the user who binds a phone number. */
export function useReward(orderId: () => string) {
  const user = useUserStore()
  const takeToken = useToken()
  const { invitation, sendInvited } = useInviteCode('', () => false)
  const isOpen = ref(false)
  const amount = ref(0)
  const phone = ref('')
  const code = ref('')

  watch(orderId, async (payCode) => {
    if (!payCode)
      return
    isOpen.value = true
    const { data } = await getActivityProfitMoney({ payCode })
    amount.value = Number(data) || 0
  }, { immediate: true })

  function sendCode() {
    if (phone.value)
      return sendPhoneCode(phone.value)
    $toastApp($t('public.请输入您的手机号'))
    return false
  }

  const [bind, binding] = useSubmit(async () => {
    const { data } = await sendInvited(bindPhone({ phone: phone.value, validCode: code.value, fromType: 'app', salt: invitation.salt }))
    if (data?.access_token)
      await takeToken(data.access_token)
    else
      await user.getUserInfo()
    isOpen.value = false
    $toastApp($t('userCentre.bound'))
  })

  function confirm() {
    if (user.userInfo.phone)
      isOpen.value = false
    else if (!phone.value)
      $toastApp($t('public.请输入您的手机号/邮箱'))
    else if (!code.value)
      $toastApp($t('public.请输入验证码'))
    else
      bind()
  }

  return { isOpen, amount, phone, code, binding, sendCode, confirm }
}
