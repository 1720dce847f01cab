import type { CardHolder } from '@/common/api/withdrawal'
import { computed } from 'vue'
import { sendBankBindSms, sendBankCardSms } from '@/common/api/withdrawal'
import { $toastApp } from '@/common/utils/feedback'

/** The settlement provider signs a card by a code to its holder's phone. A request is good only for the details it was opened with. */
export function useCardSigning(holder: () => CardHolder) {
  const subject = computed(() => JSON.stringify(holder()))
  let request: { subject: string, requestNo: string, authSn?: string } | undefined
  const openRequest = () => request?.subject === subject.value ? request : undefined

  async function sendCode() {
    const signed = subject.value
    const open = openRequest()
    const { data } = await (open ? sendBankBindSms({ sendType: '2', authSn: open.authSn, requestNo: open.requestNo }) : sendBankCardSms(holder()))
    const requestNo = open?.requestNo ?? data?.requestNo
    request = requestNo ? { subject: signed, requestNo, authSn: data?.authSn } : undefined
    if (data?.subRespDesc)
      $toastApp(data.subRespDesc)
  }

  /** Gives the provider's name for the signed card. */
  async function confirm(bindSms: string) {
    const { authSn, requestNo } = openRequest() ?? {}
    return (await sendBankBindSms({ sendType: '1', authSn, requestNo, bindSms })).data?.linkId
  }

  return { subject, hasCode: () => !!openRequest(), sendCode, confirm }
}
