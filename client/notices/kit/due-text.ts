import { todayBd } from '../../../model/dates'
import type { ReadNotice } from '../../../model/notices/notice'
import { daysAgoText, noticeDateTime, noticeDay } from '../../core/device-dates'

/** What a notice wants of its reader, or when what it tells of happens. */
export function noticeDueText({ status, open, ackBy, kind, eventAt, holidayDay, startsAt }: ReadNotice) {
  if (status === 'to_sign') return ackBy ? `Sign by ${noticeDay(ackBy)}` : 'Asks for your signature'
  if (status === 'overdue') return `Was due ${noticeDay(ackBy)}`
  if (open) return ackBy ? `Acknowledge by ${noticeDay(ackBy)}` : 'Asks you to acknowledge'
  if (kind === 'event' && eventAt) return noticeDateTime(eventAt)
  if (kind === 'holiday' && holidayDay) return `Off on ${noticeDay(holidayDay)}`
  return `Posted ${daysAgoText(startsAt)}`
}

/** The same beside a status that says already what is wanted. */
export function noticeDueFact(notice: ReadNotice): { text: string; isLate: boolean } | undefined {
  const { status, open, ackBy, kind, eventAt, eventPlace, holidayDay } = notice
  if (open && ackBy)
    return isOverdue(notice)
      ? { text: `Was due ${noticeDay(ackBy)}`, isLate: true }
      : { text: `By ${noticeDay(ackBy)}`, isLate: status === 'due_soon' }
  if (kind === 'event' && eventAt)
    return { text: [noticeDateTime(eventAt), eventPlace].filter(Boolean).join(' · '), isLate: false }
  if (kind === 'holiday' && holidayDay) return { text: `Off on ${noticeDay(holidayDay)}`, isLate: false }
  return undefined
}

/** Also what waits for a signature is late after its day. */
export const isOverdue = ({ status, ackBy }: Pick<ReadNotice, 'status' | 'ackBy'>) =>
  status === 'overdue' || (status === 'to_sign' && ackBy !== '' && ackBy < todayBd())
