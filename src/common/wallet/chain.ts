import { parseJson } from '@/common/utils/json'
import { recordsOf } from '@/common/utils/records'

// The server hands on what the chain returned, unchecked: any JSON, or none.

const plainText = (value: unknown) => typeof value === 'string' || typeof value === 'number' ? String(value) : ''

interface ChainNodeInfo { data?: { items?: { values?: { ChainNodes?: { ip?: unknown }[] } }[] } }

/** The addresses of the chain's nodes, item after item. */
export function nodesOf(nodeInformation: unknown) {
  return recordsOf(parseJson<ChainNodeInfo>(nodeInformation)?.data?.items)
    .flatMap(({ values }) => recordsOf(values?.ChainNodes).map(({ ip }) => plainText(ip)))
    .filter(Boolean)
}

interface Receipt { blockNumber?: unknown, logs?: Partial<Record<'from' | 'to', { value?: unknown }>>[] }

/** The block of a transaction, and between which addresses it went. */
export function readReceipt(transactionJson: unknown) {
  const receipt = parseJson<Receipt>(transactionJson)
  const [log] = recordsOf(receipt?.logs)
  return {
    blockNumber: plainText(receipt?.blockNumber),
    parties: log ? { from: plainText(log.from?.value), to: plainText(log.to?.value) } : undefined,
  }
}
