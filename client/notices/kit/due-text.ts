import { todayBd } from '../../../model/dates'
import type { ReadNotice } from '../../../model/notices/notice'
import { daysAgoText, ownDateTime, ownDay } from '../../core/device-dates'

/** What a notice wants of its reader, or when what it tells of happens. */
export function noticeDueText({ status, open, ackBy, kind, eventAt, holidayDay, startsAt }: ReadNotice) {
  if (status === 'to_sign') return ackBy ? `Sign by ${ownDay(ackBy)}` : 'Asks for your signature'
  if (status === 'overdue') return `Was due ${ownDay(ackBy)}`
  if (open) return ackBy ? `Acknowledge by ${ownDay(ackBy)}` : 'Asks you to acknowledge'
  if (kind === 'event' && eventAt) return ownDateTime(eventAt)
  if (kind === 'holiday' && holidayDay) return `Off on ${ownDay(holidayDay)}`
  return `Posted ${daysAgoText(startsAt)}`
}

/** The same beside a status that says already what is wanted. */
export function noticeDueFact(notice: ReadNotice): { text: string; isLate: boolean } | undefined {
  const { status, open, ackBy, kind, eventAt, eventPlace, holidayDay } = notice
  if (open && ackBy)
    return isOverdue(notice)
      ? { text: `Was due ${ownDay(ackBy)}`, isLate: true }
      : { text: `By ${ownDay(ackBy)}`, isLate: status === 'due_soon' }
  if (kind === 'event' && eventAt)
    return { text: [ownDateTime(eventAt), eventPlace].filter(Boolean).join(' · '), isLate: false }
  if (kind === 'holiday' && holidayDay) return { text: `Off on ${ownDay(holidayDay)}`, isLate: false }
  return undefined
}

/** Also what waits for a signature is late after its day. */
export const isOverdue = ({ status, ackBy }: Pick<ReadNotice, 'status' | 'ackBy'>) =>
  status === 'overdue' || (status === 'to_sign' && ackBy !== '' && ackBy < todayBd())
