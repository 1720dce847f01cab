import type { Way } from '@/components/account/way-tabs.vue'
import { computed, reactive, ref } from 'vue'
import { useToken } from '@/common/account/use-token'
import { loginByPassword } from '@/common/api/account'
import { loginPage } from '@/common/constants'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { useUserStore } from '@/common/stores'
import { $toastApp } from '@/common/utils/feedback'
import { useConsent } from '@/components/form/consent-row/use-consent'
import { returnAfterLogin } from './after-login'

export function usePasswordLogin() {
  const user = useUserStore()
  const takeToken = useToken()
  const { isAgreed, links, hasConsent } = useConsent({ when: 14, id: 14, label: 'public.登录协议' })

  const way = ref<Way>('phone')
  const form = reactive({ username: '', password: '' })
  const isTried = ref(false)
  const accountPrompt = computed(() => way.value === 'phone' ? 'public.请输入您的手机号' : 'public.请输入您的邮箱')

  const [send, loggingIn] = useSubmit(async () => {
    const { data } = await loginByPassword({ ...form, areaCode: (await user.getCountryArea())?.countryArea })
    if (await takeToken(data?.access_token))
      returnAfterLogin(loginPage)
  })

  function logIn() {
    if (!hasConsent())
      return
    isTried.value = true
    const missing = !form.username ? accountPrompt.value : !form.password ? 'public.请输入密码' : ''
    missing ? $toastApp($t(missing)) : send()
  }

  return { way, form, accountPrompt, isTried, isAgreed, links, logIn, loggingIn }
}
