import type { Way } from '@/components/account/way-tabs.vue'
import { computed, ref } from 'vue'
import { registerWays } from '@/common/account/register-ways'
import { useInviteCode } from '@/common/account/use-invite-code'
import { useToken } from '@/common/account/use-token'
import { loginByPassword, registerCustomer, sendPhoneCode } from '@/common/api/account'
import { oneTapLoginPage } from '@/common/constants'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { $back, $goHome, pageRouteAt } from '@/common/navigation'
import { useBasicsStore, useUserStore } from '@/common/stores'
import { $toastApp } from '@/common/utils/feedback'
import { useNewPassword } from '@/components/account/use-new-password'
import { useConsent } from '@/components/form/consent-row/use-consent'

export function useRegistration(saltOfLink?: string) {
  const basics = useBasicsStore()
  const user = useUserStore()
  const takeToken = useToken()
  const { isAgreed, links, hasConsent } = useConsent({ when: 13, id: 14, label: 'public.登录协议' })

  const ways = computed(() => registerWays(basics.registerModel))
  const chosen = ref<Way>('phone')
  const way = computed({
    get: () => ways.value.includes(chosen.value) ? chosen.value : ways.value[0],
    set: value => chosen.value = value,
  })
  const login = ref('')
  const { password, isTried, askForAll, isSound } = useNewPassword()

  const { invitation, sendInvited } = useInviteCode(saltOfLink)

  async function sendCode() {
    if (login.value)
      return sendPhoneCode(login.value, { countryId: (await user.getCountryArea())?.id })
    const prompt = ways.value.length > 1 ? '请输入您的手机号/邮箱' : way.value === 'phone' ? '请输入您的手机号' : '请输入您的邮箱'
    $toastApp($t(`public.${prompt}`))
    return false
  }

  /** Opened already, though the login that should follow got no response: the next tap only logs in. */
  let opened = ''

  const [send, registering] = useSubmit(async () => {
    const account = { name: login.value, password: password.onePassword }
    if (opened !== account.name) {
      const { msg } = await sendInvited(registerCustomer({
        userName: account.name,
        password: account.password,
        validCode: password.validCode,
        countryId: (await user.getCountryArea())?.id,
        salt: invitation.salt,
      }))
      opened = account.name
      if (msg)
        $toastApp(msg)
    }
    const areaCode = (await user.getCountryArea())?.countryArea
    const { data } = await loginByPassword({ username: account.name, password: account.password, areaCode })
    if (await takeToken(data?.access_token))
      pageRouteAt(3) === oneTapLoginPage ? $goHome() : $back(2) // the login page led here
  })

  function register() {
    if (askForAll() && login.value && hasConsent() && isSound())
      send()
  }

  return { ways, way, login, password, invitation, isTried, isAgreed, links, sendCode, register, registering }
}
