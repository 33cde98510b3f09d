import { monthEnd, monthStart, monthYear, todayBd } from '../../../model/dates'
import type { ACKS, CloseMonth, CloseMonthList, CloseRunResult, CloseTodo } from '../../../model/money/close'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { booksOf, needBooks } from '../books'
import { bookSalaries } from '../ledger/book-salaries'
import { Requests } from '../ledger/requests'
import { Places } from '../places/place-records'
import { hasMoney, withFinance } from '../rights'
import { booksChecks, fingerprintOf } from './books-checks'
import { closeTodo, spanOf } from './close-todo'
import { MonthAcks, MonthEvents, Months, monthOf, noteEvent, openDayFor, statusOf } from './month-records'
import { PlaceMonths } from './place-months'

const MOST_TODO = 12
/** A reopened month is open for so many days. */
const DAYS_OPEN = 7

export function closeMonths(call: ReadCall): CloseMonthList {
  const months = bookMonths(call).map(id => ({ id, label: monthYear(id), status: statusOf(call, id) }))
  const next = months.find(({ status }) => status !== 'closed') ?? months.at(-1)
  return { months: months.reverse(), next: next?.id ?? '' }
}

/** From the month in which the books start to this one. */
function bookMonths(call: ReadCall) {
  const { books_from, state } = booksOf.get(call)
  if (state === 'off') return []
  const months: string[] = []
  const today = todayBd(call.now)
  for (let day = monthStart(books_from); day <= today; day = monthStart(day, 1)) months.push(monthOf(day))
  return months
}

export function closeMonth(call: ReadCall, id: string): CloseMonth {
  needMonth(call, id)
  const { status, fingerprint = '', closesAgain = '' } = call.records(Months).get(id) ?? { status: 'open' }
  const { from: starts_on, to: ends_on } = spanOf(id)
  const { nameOf } = everyone(call)
  const isClosed = status === 'closed'
  const items = isClosed ? [] : closeTodo(call, id)
  const blockers = items.filter(({ blocks }) => blocks).length
  const hasFinance = hasMoney(call, 'admin')
  const isAlone = withFinance(call).length < 2
  return {
    period: {
      ...{ id, label: monthYear(id), status, starts_on, ends_on },
      ...{ tb_hash: isClosed ? fingerprint : '', closes_again: closesAgain },
    },
    readiness: readinessOf(call, id, blockers),
    ...{ blockers, items: items.slice(0, MOST_TODO), more: Math.max(0, items.length - MOST_TODO) },
    checks: booksChecks(call, { from: starts_on, to: ends_on }),
    in_setup: booksOf.get(call).state === 'setup',
    earlier: earlierThan(call, id),
    can: {
      close: hasFinance,
      reopen_alone: hasFinance && isAlone,
      approve_reopen: hasFinance,
    },
    late: isClosed ? lateEntries(call, id) : null,
    pending_reopen: call
      .records(Requests)
      .find({ month: id, state: 'waiting', kind: 'reopen' })
      .map(({ id, by, reason }) => ({ id, reason, by_name: nameOf(by), own: by === call.me.id })),
    notes: notesOf(call, id),
    acks: call
      .records(MonthAcks)
      .find({ month: id })
      .map(({ kind, by, reason }) => ({ kind, reason, by_name: nameOf(by) })),
    history: call
      .records(MonthEvents)
      .find({ month: id })
      .map(({ kind, by, at, reason, problems }) => ({
        ...{ kind, at, reason, problems },
        by_name: by ? nameOf(by) : 'VexoKX',
      })),
  }
}

function lateEntries(call: ReadCall, month: string) {
  const count = call.records(Requests).count({ month, state: 'waiting', kind: { not: 'reopen' } })
  return count ? { count, into: monthYear(openDayFor(call, spanOf(month).to)) } : null
}

function needMonth(call: ReadCall, id: string) {
  if (!bookMonths(call).includes(id)) refuse('The books have no such month.')
}

function readinessOf(call: ReadCall, id: string, blockers: number): CloseMonth['readiness'] {
  if (statusOf(call, id) === 'closed') return 'closed'
  if (isRunning(call, id)) return 'month_running'
  if (blockers) return 'not_ready'
  return booksOf.get(call).state === 'setup' ? 'ready_in_setup' : 'ready'
}

const isRunning = (call: ReadCall, id: string) => monthEnd(`${id}-01`) >= todayBd(call.now)

/** Months close in order. */
function earlierThan(call: ReadCall, id: string) {
  const earlier = bookMonths(call).find(month => month < id && statusOf(call, month) !== 'closed')
  return earlier ? { label: monthYear(earlier) } : null
}

/** Payments whose papers are missing for good, and why. */
function notesOf(call: ReadCall, month: string) {
  const { nameOf } = everyone(call)
  return call
    .records(PlaceMonths)
    .find({ month: { in: [month] } })
    .filter(({ explained, statement }) => explained && !statement)
    .map(({ place, explained, by }) => {
      const { name } = call.records(Places).need(place)
      return `${name}: payments without evidence. ${nameOf(by)}: ${explained}`
    })
}

/** Locks a month for those without Finance, or closes it when everything is done and every check passes. */
export function runClose(call: ChangeCall, id: string, mode: 'full' | 'soft'): CloseRunResult {
  checkMayClose(call, id)
  const status = statusOf(call, id)
  if (mode === 'soft') {
    if (status === 'soft_closed') refuse(`${monthYear(id)} is locked already.`, 'stale')
    setMonth(call, id, { status: 'soft_closed' })
    noteEvent(call, id, 'soft_closed')
    return { ok: true, problems: [] }
  }
  return closeFully(call, id, 'closed')
}

function checkMayClose(call: ReadCall, id: string) {
  needMonth(call, id)
  if (needBooks(call).state === 'setup') refuse('Finish setup first: until then no month can close.')
  if (statusOf(call, id) === 'closed') refuse(`${monthYear(id)} is closed already.`, 'stale')
  if (isRunning(call, id)) refuse(`${monthYear(id)} is still running.`)
  const earlier = earlierThan(call, id)
  if (earlier) refuse(`Close ${earlier.label} first. Months close in order.`)
}

export function closeFully(call: ChangeCall, id: string, kind: 'closed' | 'reclosed'): CloseRunResult {
  const todo = closeTodo(call, id).filter(({ blocks }) => blocks)
  const problems = [
    ...(todo.length ? [{ monitor: 'todo' as const, problems: todo.map(({ text }) => text) }] : []),
    ...booksChecks(call, spanOf(id)).flatMap(({ monitor, ok, problems }) =>
      ok ? [] : { monitor, problems },
    ),
  ]
  if (problems.length) {
    noteRefusal(
      call,
      id,
      problems.flatMap(({ problems }) => problems),
    )
    return { ok: false, problems }
  }
  setMonth(call, id, { status: 'closed', fingerprint: fingerprintOf(call, id), closesAgain: '' })
  noteEvent(call, id, kind)
  return { ok: true, problems: [] }
}

/** Once, however often it's tried for the same reasons. */
function noteRefusal(call: ChangeCall, month: string, problems: string[]) {
  const last = call.records(MonthEvents).find({ month }).at(-1)
  if (last?.kind !== 'close_refused' || last.problems.join() !== problems.join())
    noteEvent(call, month, 'close_refused', { problems })
}

export function unlockMonth(call: ChangeCall, id: string) {
  if (statusOf(call, id) !== 'soft_closed') refuse(`${monthYear(id)} isn’t locked.`, 'stale')
  setMonth(call, id, { status: 'open' })
  noteEvent(call, id, 'unlocked')
}

/** Whoever has somebody to ask doesn't open a month alone. */
export function reopenAlone(call: ChangeCall, id: string, reason: string) {
  checkIsClosed(call, id)
  if (withFinance(call).length > 1) refuse('Ask for it: somebody else with Finance approves.', 'forbidden')
  reopenMonth(call, id, reason)
}

export function askToReopen(call: ChangeCall, id: string, reason: string) {
  checkIsClosed(call, id)
  if (call.records(Requests).first({ month: id, state: 'waiting', kind: 'reopen' }))
    refuse('Somebody asked for this already. It waits for approval.')
  call.records(Requests).add({
    ...{ kind: 'reopen', state: 'waiting', month: id, entries: [], undoes: '' },
    ...{ reason, by: call.me.id, at: call.now.toISOString() },
  })
  noteEvent(call, id, 'reopen_requested', { reason })
}

function checkIsClosed(call: ReadCall, id: string) {
  if (statusOf(call, id) !== 'closed') refuse(`${monthYear(id)} is open.`, 'stale')
}

/** For a few days; what waited for it is booked then. */
export function reopenMonth(call: ChangeCall, id: string, reason: string) {
  checkIsClosed(call, id)
  const closesAgain = new Date(call.now.getTime() + DAYS_OPEN * 86_400_000).toISOString()
  setMonth(call, id, { status: 'open', closesAgain })
  noteEvent(call, id, 'reopened', { reason })
  call.later(bookSalaries, { month: id }, { key: id })
}

/** Something stays as it is for this close, and the report says why. */
export function acknowledge(call: ChangeCall, id: string, kind: keyof typeof ACKS, reason: string) {
  if (statusOf(call, id) === 'closed') refuse(`${monthYear(id)} is closed already.`, 'stale')
  const isAsked = closeTodo(call, id).some(({ ack }: CloseTodo) => ack === kind)
  if (!isAsked) refuse('There is nothing of this left to do.', 'stale')
  call.records(MonthAcks).add({ month: id, kind, reason, by: call.me.id, at: call.now.toISOString() })
}

function setMonth(
  call: ChangeCall,
  id: string,
  fields: Partial<{ status: CloseMonth['period']['status']; fingerprint: string; closesAgain: string }>,
) {
  const before = call.records(Months).get(id) ?? { status: 'open' as const, fingerprint: '', closesAgain: '' }
  call.records(Months).put({ ...before, ...fields, id })
}
