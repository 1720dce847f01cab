import type { PageUrl } from '@/common/navigation'
import type { Amount } from '@/common/utils/money'
import { extractFlame, getTokenPrice } from '@/common/api/tokens'
import { useRecord } from '@/common/hooks/use-load'
import { useSubmit } from '@/common/hooks/use-submit'
import { useMoneyForm } from '@/common/payment/use-money-form'
import { $showModal, $toastApp } from '@/common/utils/feedback'
import { decimal, isAmount } from '@/common/utils/money'

/** What the extraction costs in flames, and which share the server will then extract. */
export function extractionTerms(points: Amount, price: Amount, flames: Amount) {
  const cost = decimal(points).times(decimal(price)).times(0.25).toFixed(2)
  const share = decimal(flames).gte(cost) ? '余额充足，可提取75%的ZEB' : '余额不足，仅可提取65%的ZEB'
  return `本次需消耗"小火苗" ${cost}，${share}（不可转回）`
}

interface Extraction {
  points: () => Amount
  flames: () => Amount
  /** The page of the points' records. */
  list: PageUrl
  onDone: () => void
}

/** Makes all ZEB points usable. It cannot be undone, so the user is not asked before its cost is known. */
export function useExtraction({ points, flames, list, onDone }: Extraction) {
  const { record: token, load: loadPrice } = useRecord(getTokenPrice)
  const price = () => token.value?.currentPrice

  const extraction = useMoneyForm({
    list,
    password: false,
    fields: () => ({}),
    request: extractFlame,
    onDone() {
      $toastApp('操作成功')
      onDone()
    },
  })

  const [extract] = useSubmit(async () => {
    if (!decimal(points()).gt(0))
      return $toastApp('余额不足')
    if (!isAmount(price()))
      await loadPrice()
    if (!isAmount(price()))
      return $toastApp('暂时无法获取价格，请稍后再试')
    if (await $showModal({ title: '确认提取至可用吗？', content: extractionTerms(points(), price(), flames()), cancelText: '返回', confirmText: '确认提取' }))
      await extraction.submit()
  }, { stays: true })

  return { extract, isExtracting: () => extraction.isBusy }
}
