// @unocss-include
import { computed } from 'vue'
import { getAccountSwitch } from '@/common/api/wallet'
import { useLoad } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { $goTo } from '@/common/navigation'

/** The buttons that give an account's money away and convert it, as far as the shop allows either. */
export function useAccountMoves(id: string, transferText: string) {
  const { data: switches } = useLoad(() => getAccountSwitch(id))
  return computed(() => [
    { isOpen: switches.value?.turn, text: $t(transferText), icon: 'i-mingcute-send-plane-line', act: () => $goTo('/pages/user/wallet/transfer', { id }) },
    { isOpen: switches.value?.convert, text: $t('user.转换'), icon: 'i-mingcute-transfer-3-line', act: () => $goTo('/pages/user/wallet/transform', { id }) },
  ].filter(({ isOpen }) => isOpen))
}
