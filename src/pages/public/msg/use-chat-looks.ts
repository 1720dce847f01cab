import type { Amount } from '@/common/utils/money'
import { computed } from 'vue'
import { useGlobalStore } from '@/common/stores/global'
import { useInitStore } from '@/common/stores/init'
import { skinVariables } from '@/common/stores/skins'
import { formatMoney } from '@/common/utils/money'

/** The skin and the currency for a native view, which knows no style variables. */
export function useChatLooks() {
  const init = useInitStore()
  const site = useGlobalStore()
  const colours = computed(() => {
    const skin = skinVariables(init.AppSkin)
    return { primary: skin['--color-primary'], onPrimary: skin['--color-on-primary'], accent: skin['--color-accent'] }
  })
  return { colours, priceText: (amount: Amount) => `${site.global.unitEn}${formatMoney(amount)}` }
}
