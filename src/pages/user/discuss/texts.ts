import { $t } from '@/common/messages'
import { formatDate, parseDate } from '@/common/utils/date'
import { $accDiv } from '@/common/utils/money'

/** 12000 → "1.2w" */
export const formatCount = (count: number) => count > 10_000 ? `${$accDiv(count, 10_000)}w` : String(count)

/** How long ago a comment was written; after a month, its day. */
export function timeFrom(time: string | undefined, now: number) {
  if (!time)
    return ''
  const minutes = Math.floor((now - parseDate(time).getTime()) / 60_000)
  const [hours, days] = [Math.floor(minutes / 60), Math.floor(minutes / 1440)]
  if (days > 30)
    return formatDate(time, 'yyyy-mm-dd')
  if (days > 0)
    return days + $t('discuss.天前')
  if (hours > 0)
    return hours + $t('discuss.小时前')
  return minutes > 0 ? minutes + $t('discuss.分钟前') : $t('discuss.刚刚')
}

/** An emptied editor still holds a paragraph. */
export const hasContent = ({ html = '', text = '' }) => !!text.trim() || /<img\b/i.test(html)
