import { $t } from '@/common/messages'

interface HeadFigure { part: 'money' | 'frozenMoney', label: string, /** Which records a tap opens. */ frozen: boolean }

/** Points are all pending: their records are the frozen ones. */
export const hasFrozenRecords = (strategy: string) => strategy === 'jifen'

/** The amounts at the head of an account's page. */
export function headFigures({ strategy = '', name = '' }: { strategy?: string, name?: string } = {}): HeadFigure[] {
  if (hasFrozenRecords(strategy))
    return [{ part: 'frozenMoney', label: name, frozen: true }]
  if (strategy === 'huomiao' || strategy === 'tiquzhanghu')
    return [{ part: 'money', label: name, frozen: true }]
  return [
    { part: 'money', label: `${name ?? ''} ${$t('user.余额')}`, frozen: false },
    { part: 'frozenMoney', label: `${$t('user.冻结')} ${name ?? ''}`, frozen: true },
  ]
}
