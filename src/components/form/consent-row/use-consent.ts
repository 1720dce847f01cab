import { computed, ref } from 'vue'
import { $t } from '@/common/messages'
import { useBasicsStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { $toastApp } from '@/common/utils/feedback'

export interface ConsentLink {
  /** The agreement that has to be in force for the link to show. */
  when: number
  /** The agreement that it opens. */
  id: number
  label: string
}

const privacy: ConsentLink = { when: 15, id: 15, label: 'public.隐私权政策' }

/** Consent to the shop's agreements. Where none is in force, none is asked for. */
export function useConsent(first: ConsentLink) {
  const basics = useBasicsStore()
  if (!basics.agreement.length)
    basics.getBasicsSetting().catch(() => {})

  const isAgreed = ref(false)
  const links = computed(() => [first, privacy].filter(({ when }) =>
    basics.agreement.some(({ id, status }) => id === when && isCode(status, 1))))

  /** Whether the page may go on; says what is missing if not. */
  function hasConsent() {
    if (!links.value.length || isAgreed.value)
      return true
    $toastApp($t('public.请先阅读并同意用户协议'))
    return false
  }
  return { isAgreed, links, hasConsent }
}
