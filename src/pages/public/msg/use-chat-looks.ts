import type { Amount } from '@/common/utils/money'
import { computed } from 'vue'
import { useGlobalStore } from '@/common/stores/global'
import { useInitStore } from '@/common/stores/init'
import { formatMoney } from '@/common/utils/money'

/** The skin and the currency for a native view, which knows no style variables. */
export function useChatLooks() {
  const init = useInitStore()
  const site = useGlobalStore()
  const colours = computed(() => ({
    primary: init.skinStyle['--color-primary'],
    onPrimary: init.skinStyle['--color-on-primary'],
    accent: init.skinStyle['--color-accent'],
  }))
  return { colours, priceText: (amount: Amount) => `${site.global.unitEn}${formatMoney(amount)}` }
}
