import { useUserStore } from '@/common/stores'

/** What the user's accounts hold. A reload that fails leaves what is known. */
export function useBalances() {
  const user = useUserStore()
  return {
    moneyOf: (strategy: string) => user.accountList.find(account => account.strategy === strategy)?.money,
    reloadBalances: () => void user.getAccountList().catch(() => {}),
  }
}
