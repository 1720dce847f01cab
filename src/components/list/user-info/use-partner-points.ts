import type { UserInfoOption } from './option'
import { computed } from 'vue'
import { $goTo } from '@/common/navigation'
import { settings } from '@/common/settings'
import { stored } from '@/common/storage'
import { useUserStore } from '@/common/stores'
import { withQuery } from '@/common/utils/query'

/** The shopper's points at the shop's partner, which knows them by their phone number. */
export function usePartnerPoints(option: () => UserInfoOption) {
  const user = useUserStore()
  const accountOf = (strategy?: string) => strategy ? user.accountList.find(account => account.strategy === strategy) : undefined

  /** Without the partner's key nobody gets in there. */
  function open() {
    const { zebHomeUrl, zebLoginUrl, zebfire, zebAccount, extractAccount, zebFireAccount } = option()
    const { cellPhone, agreeCode, phone } = user.userInfo
    const authorizeKey = settings.partnerKey
    if (!authorizeKey)
      return
    stored.zebHref.set(cellPhone
      ? withQuery(zebHomeUrl ?? '', { agreeCode, authorizeKey })
      : withQuery(zebLoginUrl ?? '', { userKey: phone, authorizeKey }))
    stored.zebfire.set(zebfire)
    $goTo('/pages/fire/zeb', { strategy: zebAccount?.strategy, extract: extractAccount?.strategy, fireStrategy: zebFireAccount?.strategy })
  }

  return {
    points: computed(() => accountOf(option().zebAccount?.strategy)),
    extractable: computed(() => accountOf(option().extractAccount?.strategy)),
    open,
  }
}
