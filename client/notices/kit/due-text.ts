import type { LucideIcon } from 'lucide-react'
import { todayBd } from '../../../model/dates'
import type { ReadNotice } from '../../../model/notices/notice'
import { daysAgoText, ownDateTime, ownDay } from '../../core/device-dates'
import { KIND_LOOKS } from './notice-kinds'

/** What a notice wants of its reader, or when what it tells of happens. */
export function noticeDueText({ status, open, ackBy, kind, eventAt, holidayDay, startsAt }: ReadNotice) {
  if (status === 'to_sign') return ackBy ? `Sign by ${ownDay(ackBy)}` : 'Asks for your signature'
  if (status === 'overdue') return `Was due ${ownDay(ackBy)}`
  if (open) return ackBy ? `Acknowledge by ${ownDay(ackBy)}` : 'Asks you to acknowledge'
  if (kind === 'event' && eventAt) return ownDateTime(eventAt)
  if (kind === 'holiday' && holidayDay) return `Off on ${ownDay(holidayDay)}`
  return `Posted ${daysAgoText(startsAt)}`
}

interface DueFact {
  icon: LucideIcon
  text: string
  isLate: boolean
}

/** The same beside a status that says already what is wanted. */
export function noticeDueFact(notice: ReadNotice): DueFact | undefined {
  const { status, open, ackBy, kind, eventAt, eventPlace, holidayDay } = notice
  const fact = (of: keyof typeof KIND_LOOKS, text: string, isLate = false) => ({
    icon: KIND_LOOKS[of].icon,
    text,
    isLate,
  })
  if (open && ackBy)
    return isOverdue(notice)
      ? fact('reminder', `Was due ${ownDay(ackBy)}`, true)
      : fact('reminder', `By ${ownDay(ackBy)}`, status === 'due_soon')
  if (kind === 'event' && eventAt)
    return fact('event', [ownDateTime(eventAt), eventPlace].filter(Boolean).join(' · '))
  if (kind === 'holiday' && holidayDay) return fact('holiday', `Off on ${ownDay(holidayDay)}`)
  return undefined
}

/** Also what waits for a signature is late after its day. */
export const isOverdue = ({ status, ackBy }: Pick<ReadNotice, 'status' | 'ackBy'>) =>
  status === 'overdue' || (status === 'to_sign' && ackBy !== '' && ackBy < todayBd())
