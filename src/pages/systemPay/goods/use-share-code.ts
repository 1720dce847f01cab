import type { Pricing, Share } from './use-pricing'
import { computed, ref, watch } from 'vue'
import { checkCouponShareCode, getShareCoupon } from '@/common/api/checkout'
import { useDebounce } from '@/common/hooks/use-debounce'
import { isLost } from '@/common/request'
import { skipToast } from '@/common/request/interceptors'
import { stored } from '@/common/storage'
import { latestOnly } from '@/common/utils/latest-only'

const codeLength = 16
const typingPauseMs = 500

/** Forgets the code that the shopper came with. */
export const forgetShareCode = () => stored.couponShare.remove()

/** The code of a friend: typed, or brought along through their link. A complete one is checked, and its coupon joins the others. */
export function useShareCode(pricing: Pricing) {
  const code = ref<string>(stored.couponShare.get()?.couponShareCode ?? '')
  /** A code that is pasted, or part of a link, may have blanks around it. */
  const bareCode = () => code.value.replace(/\s/g, '')
  const checking = ref<'no' | 'running' | 'lost'>('no')
  const nextRequest = latestOnly()

  /** The coupon of a code; nothing when the server knows no such code, or when nobody can say. */
  async function ask(text: string): Promise<Share | undefined> {
    const isLatest = nextRequest()
    checking.value = 'running'
    try {
      await checkCouponShareCode(text)
      const couponId = await getShareCoupon({ couponShareCode: text }).then(({ data }) => data, (reason): undefined => {
        if (isLost(reason))
          throw reason
        skipToast(reason) // nobody receives a coupon twice, but the code is still good
      })
      if (!isLatest())
        return
      checking.value = 'no'
      return { code: text, couponId }
    }
    catch (reason) {
      if (!isLatest())
        return
      checking.value = isLost(reason) ? 'lost' : 'no'
      if (!isLost(reason)) {
        forgetShareCode()
        code.value = ''
      }
    }
  }

  async function apply() {
    const share = await ask(bareCode())
    if (share)
      pricing.chooseShare(share)
  }

  const typing = useDebounce(apply, typingPauseMs)

  watch(code, () => {
    typing.cancel()
    nextRequest() // a response that is on its way is outdated
    checking.value = bareCode().length === codeLength ? 'running' : 'no' // from the last letter on, so that nobody orders without their coupon
    if (checking.value === 'running')
      typing.start()
    else if (pricing.priced.value?.share)
      pricing.chooseShare()
  })

  return {
    code,
    state: computed(() => code.value && pricing.priced.value?.share?.code === bareCode() ? 'applied' : checking.value),
    apply,
    /** The code that the shopper came with, before the first price. */
    bring: async () => bareCode().length === codeLength ? ask(bareCode()) : undefined,
  }
}
