import type { Ref } from 'vue'
import { ref, watch } from 'vue'
import { checkStoreByPhone } from '@/common/api/store-join'
import { isLost } from '@/common/request'
import { latestOnly } from '@/common/utils/latest-only'

/** Whether the server takes the number that is in the field now. */
export function usePhoneCheck(phone: Ref<string>) {
  const phoneVerified = ref(false)
  const phoneError = ref('')
  const nextRequest = latestOnly()

  function settle(isVerified: boolean, error = '') {
    phoneVerified.value = isVerified
    phoneError.value = error
  }

  let latest: Promise<void> | undefined
  watch(phone, () => {
    nextRequest()
    settle(false)
    latest = undefined
  }, { flush: 'sync' })

  async function check() {
    const isLatest = nextRequest()
    if (!/^1\d{10}$/.test(phone.value))
      return settle(false, '手机号格式有误')
    phoneError.value = ''
    try {
      await checkStoreByPhone(phone.value)
      if (isLatest())
        settle(true)
    }
    catch (reason) {
      const { msg, data } = reason as { msg?: string, data?: { msg?: string } }
      if (isLatest())
        settle(false, isLost(reason) ? 'app.lost' : msg || data?.msg)
    }
  }

  const checkPhone = () => latest = check()

  /** For the submit button: its tap leaves the field too, so the number may still be being checked, or not yet. */
  const phoneChecked = () => latest ?? checkPhone()

  return { phoneVerified, phoneError, checkPhone, phoneChecked }
}
