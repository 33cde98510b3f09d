import { addDays, daysBetween } from '../../dates'
import type { NumberedKind } from '../book'
import type { IssueDraft } from './draft'

/** Days between the notice and the meeting: BSS-1 for the board, section 85 of the Act for the members. */
export const noticeNeeded = (kind: NumberedKind) => (kind === 'board' ? 7 : 21)

interface KnownDays {
  today: string
  /** of the company's incorporation, or empty */
  founded: string
}

/** The day that a notice or a circulation carries, and whether it's early enough. */
export function noticeOf(
  { kind, stage, date, meeting }: Omit<IssueDraft, 'items'>,
  { today, founded }: KnownDays,
) {
  const inTime = addDays(date, -noticeNeeded(kind))
  // a company that meets in its first week had nobody to call before it
  const earliest = founded <= date && founded > inTime ? founded : inTime
  const usual = stage === 'call' ? today : earliest
  const automatic = kind === 'circular' ? date : usual
  const day = meeting.noticeDate || automatic
  const gap = daysBetween(day, date)
  return { automatic, day, gap, isShort: kind !== 'circular' && gap < noticeNeeded(kind) }
}

export function noticeFault(draft: Omit<IssueDraft, 'items'>, days: KnownDays) {
  const { kind, stage, date } = draft
  if (kind === 'circular' || stage === 'record') return ''
  const { day } = noticeOf(draft, days)
  if (day > date) return "The notice date can't be after the meeting date."
  if (stage === 'call' && day < days.today) return "A notice going out now can't be dated before today."
  return ''
}
