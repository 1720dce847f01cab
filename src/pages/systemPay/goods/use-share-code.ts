import type { Pricing } from './use-pricing'
import { computed, onScopeDispose, ref, watch } from 'vue'
import { checkCouponShareCode, getShareCoupon } from '@/common/api/checkout'
import { isLost } from '@/common/request'

const codeLength = 16
const typingPause = 500
const storageKey = 'couponShare'

/** Forgets the code that the shopper came with. */
export const forgetShareCode = () => uni.removeStorageSync(storageKey)

/** The code of a friend: typed, or brought along through his link. A complete one is checked, and its coupon joins the others. */
export function useShareCode(pricing: Pricing) {
  const code = ref<string>(uni.getStorageSync(storageKey)?.couponShareCode ?? '')
  const isChecking = ref(false)
  const isLostCode = ref(false)
  const isApplied = computed(() => !!code.value && pricing.priced.value?.share?.code === code.value)
  let checked = 0
  let timer: ReturnType<typeof setTimeout>

  /** The coupon of a code; nothing when the server knows no such code, or when nobody can say. */
  async function ask(text: string) {
    const number = ++checked
    isLostCode.value = false
    isChecking.value = true
    try {
      await checkCouponShareCode(text)
      const { data: couponId } = await getShareCoupon({ couponShareCode: text })
      return number === checked ? { code: text, couponId } : undefined
    }
    catch (reason) {
      if (number !== checked)
        return
      isLostCode.value = isLost(reason)
      if (!isLostCode.value) {
        forgetShareCode()
        code.value = ''
      }
    }
    finally {
      if (number === checked)
        isChecking.value = false
    }
  }

  async function apply() {
    const share = await ask(code.value)
    if (share)
      pricing.chooseShare(share)
  }

  watch(code, (text) => {
    clearTimeout(timer)
    checked++
    isLostCode.value = false
    isChecking.value = text.length === codeLength // from the last letter on, so that nobody orders without his coupon
    if (isChecking.value)
      timer = setTimeout(apply, typingPause)
    else if (pricing.priced.value?.share)
      pricing.chooseShare()
  })
  onScopeDispose(() => clearTimeout(timer))

  return {
    code,
    isChecking,
    isLostCode,
    isApplied,
    apply,
    /** The code that the shopper came with, before the first price. */
    bring: async () => code.value.length === codeLength ? ask(code.value) : undefined,
  }
}
