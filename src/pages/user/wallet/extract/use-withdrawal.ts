/*
 * Holds the state of a withdrawal form and sends it. The settings and the cash modes are loaded
 * separately, and the first mode that arrives becomes the chosen one. The checks and the fields go
 * to useMoneyForm as functions, so both read the form as it stands when they are called. The
 * chosen card is compared with the server's list whenever the page shows and again after a
 * refusal.
 */
import type { Withdrawal } from './withdrawal-rules'
import type { BankCard } from '@/common/api/withdrawal'
import { onShow } from '@dcloudio/uni-app'
import { computed, reactive, watch } from 'vue'
import { applyWithdraw, getBankCards, getCashModeConfig, getWithdrawSettings } from '@/common/api/withdrawal'
import { useRecord } from '@/common/hooks/use-load'
import { $t } from '@/common/messages'
import { $goRedirectTo, $goTo } from '@/common/navigation'
import { useMoneyForm } from '@/common/payment/use-money-form'
import { useUserStore } from '@/common/stores'
import { isCode } from '@/common/utils/code'
import { $showModal } from '@/common/utils/feedback'
import { recordsOf } from '@/common/utils/records'
import { withdrawalChecks, withdrawalFields } from './withdrawal-rules'

/** Takes money out of an account, to a bank card or a payment account. */
export function useWithdrawal(strategy: () => string | undefined) {
  const user = useUserStore()
  // A verification may be approved while the user is away
  onShow(() => void user.getUserInfo().catch(() => {}))

  const { record: settings, page: settingsLoad } = useRecord(getWithdrawSettings)
  const { record: modeList, page: modesLoad } = useRecord(getCashModeConfig)
  const modes = computed(() => recordsOf(modeList.value))

  const form = reactive<Withdrawal>({ amount: '', account: '' })
  // Runs whenever the list changes, so a reload puts the choice back on the first mode. An empty
  // list leaves the mode undefined, which the checks then report.
  watch(modes, ([first]) => form.mode = first)

  /** The card may have been deleted since it was chosen. */
  async function checkCard() {
    const { card } = form
    const response = card && await getBankCards().catch(() => undefined)
    // Another card may have been picked during the request, so only the card that was asked about
    // is replaced. A failed request keeps it, while a list without its id clears it.
    if (response && form.card === card)
      form.card = recordsOf(response.data?.rows).find(({ id }) => id === card.id)
  }
  onShow(() => void checkCard())

  const chooseCard = () => $goTo('/pages/user/bankCard/index', { type: 1 }, { SelectBankCard: (card: BankCard) => form.card = card })

  /** Only a verified user may withdraw; any other is offered the verification. */
  function checkIdentity() {
    if (isCode(user.userInfo.isAuth, 2))
      return true
    $showModal({ title: $t('user.提现需实名'), confirmText: $t('user.去实名'), cancelColor: '#333333' })
      .then(agrees => agrees && $goTo('/pages/public/realName/index'))
    // Doesn't wait for the modal: its answer only opens the verification, so the caller has to ask
    // again afterwards.
    return false
  }

  const withdrawal = useMoneyForm({
    list: '/pages/user/wallet/history',
    account: strategy,
    checks: () => withdrawalChecks(form, settings.value),
    fields: () => ({ ...withdrawalFields(form), strategy: strategy() }),
    request: (fields, payword) => applyWithdraw({ ...fields, payword }),
    onDone: () => $goRedirectTo('/pages/user/wallet/success', { type: 0 }),
    onRefused: checkCard,
  })

  const terms = computed(() => [settingsLoad.value, modesLoad.value])
  return { form, terms, settings, modes, chooseCard, checkIdentity, withdrawal }
}
