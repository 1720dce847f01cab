import type { AppointmentStaff } from '@/common/api/reservations'
import { minuteOfDay, minutesOf } from '@/common/utils/clock'
import { daysAfter, formatDate } from '@/common/utils/date'
import { recordsOf } from '@/common/utils/records'

const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

/** Today and the next four days. `text` names a text of the table `cart`. */
export function bookingDays(now: Date) {
  return Array.from({ length: 5 }, (_, ahead) => {
    const day = daysAfter(now, ahead)
    return { text: ahead ? weekdays[day.getDay()] : '今天', day: formatDate(day, 'mm-dd'), date: formatDate(day, 'yyyy-mm-dd') }
  })
}

/** When a staff member can be booked on a day. A class that has begun counts until it ends. */
export function bookableClasses(staff: AppointmentStaff | undefined, date: string, now: Date) {
  const classes = recordsOf(recordsOf(staff?.params?.data).find(({ day }) => day === date)?.classList)
  return date === formatDate(now, 'yyyy-mm-dd') ? classes.filter(({ endTime }) => minutesOf(endTime) > minuteOfDay(now)) : classes
}
