import { monthStart } from '../../../model/dates'
import type { AckKind, MonthEventKind, MonthStatus } from '../../../model/money/close'
import { SEES_MONEY } from '../../../model/money/rights'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'
import { callerOf } from '../rights'

/** A month of the books by its name, `2026-11`; one without a record is open. */
export interface Month {
  status: MonthStatus
  /** of what was posted in it, as it closed */
  fingerprint: string
  /** a reopened one closes again then */
  closesAgain: string
}

export const Months = kind<Month>('acc_month', {
  area: 'money',
  history: true,
  columns: ['status'],
  indexes: [['status']],
})

/** What happened to a month. */
interface MonthEvent {
  month: string
  kind: MonthEventKind
  by: string
  at: string
  reason: string
  problems: string[]
}

export const MonthEvents = kind<MonthEvent>('acc_month_event', {
  area: null,
  personal: ['reason'],
  columns: ['month', 'kind'],
  indexes: [['month']],
})

/** Something that stays as it is for the close of one month, and why. */
interface MonthAck {
  month: string
  kind: AckKind
  reason: string
  by: string
  at: string
}

export const MonthAcks = kind<MonthAck>('acc_month_ack', {
  area: 'money',
  columns: ['month'],
  indexes: [['month']],
})

export const monthOf = (day: string) => day.slice(0, 7)

export const statusOf = (call: ReadCall, month: string): MonthStatus =>
  call.records(Months).get(month)?.status ?? 'open'

export const isClosed = (call: ReadCall, day: string) => statusOf(call, monthOf(day)) === 'closed'

/** When a month closed last; nothing while it is open. */
export function closedAt(call: ReadCall, month: string) {
  if (statusOf(call, month) !== 'closed') return undefined
  const closings = call.records(MonthEvents).find({ month, kind: { in: ['closed', 'reclosed'] } })
  return closings.reduce((last, { at }) => (at > last ? at : last), '')
}

/** How many months of a year are closed, for whoever may look into the books. */
export function closedInYear(call: ReadCall, { from, to }: { from: string; to: string }) {
  if (!hasRight(call, SEES_MONEY)) return {}
  const closed = call.records(Months).find({ status: 'closed' })
  return { company: { months: closed.filter(({ id }) => monthOf(from) <= id && id <= monthOf(to)).length } }
}

/** Where an entry goes whose own month is closed: the first day of the next open one. */
export function openDayFor(call: ReadCall, day: string) {
  let open = day
  while (isClosed(call, open)) open = monthStart(open, 1)
  return open
}

export function noteEvent(
  call: ChangeCall,
  month: string,
  kind: MonthEventKind,
  more: Partial<Pick<MonthEvent, 'reason' | 'problems'>> = {},
) {
  const [by, at] = [callerOf(call), call.now.toISOString()]
  call.records(MonthEvents).add({ month, kind, by, at, reason: '', problems: [], ...more })
}
