import type { Refund } from '@/common/api/refunds'
import { cancelRefund, getRefundDetail } from '@/common/api/refunds'
import { useSubmit } from '@/common/hooks/use-submit'
import { refundStates } from '@/common/orders'
import { changeRecord } from '@/common/orders/changes'
import { isCode } from '@/common/utils/code'

/** Takes a request for a refund back, and has it shown as it is then. */
export function useWithdrawal(reload: () => Promise<unknown>) {
  const [withdraw] = useSubmit(async (id: Refund['refundId']) => {
    if (await changeRecord(() => getRefundDetail(id), () => cancelRefund(id), ({ refundSts }) => isCode(refundSts, refundStates.withdrawn)))
      await reload()
  }, { stays: true })
  return withdraw
}
