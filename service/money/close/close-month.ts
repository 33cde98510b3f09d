import { monthEnd, monthYear } from '../../../model/dates'
import type { AckKind, CloseRunResult } from '../../../model/money/close'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Outdated, refuse } from '../../kernel/refusal'
import { needBooks } from '../books'
import { askSecondPerson } from '../ledger/ask-second-person'
import { fingerprintOf } from '../ledger/balances'
import { bookIncentives } from '../ledger/book-incentives'
import { bookSalaries } from '../ledger/book-salaries'
import { Requests } from '../ledger/requests'
import { makeFolder } from '../reports/folders/make-folder'
import { hasNobodyToAsk } from '../rights'
import { booksChecks } from './books-checks'
import { closeTodo, spanOf } from './close-todo'
import { type Month, MonthAcks, MonthEvents, Months, noteEvent, statusOf } from './month-records'
import { earlierThan, isRunning, needMonth } from './seen-months'

/** A reopened month is open for so many days. */
const DAYS_OPEN = 7

/** Holds a month against all that it needs: nobody who saves waits for that. */
export async function prepareClose(call: ReadCall, id: string, mode: 'full' | 'soft') {
  checkMayClose(call, id)
  return mode === 'full' ? { books: booksVersion(call), found: inTheWay(call, id) } : undefined
}

/** Locks a month for those without Finance, or closes it when everything is done and every check passes. */
export function runClose(
  call: ChangeCall,
  id: string,
  mode: 'full' | 'soft',
  prepared?: Awaited<ReturnType<typeof prepareClose>>,
): CloseRunResult {
  checkMayClose(call, id)
  const status = statusOf(call, id)
  if (mode === 'soft') {
    if (status === 'soft_closed') refuse(`${monthYear(id)} is locked already.`, 'stale')
    setMonth(call, id, { status: 'soft_closed' })
    noteEvent(call, id, 'soft_closed')
    return { ok: true, problems: [] }
  }
  if (prepared?.books !== booksVersion(call)) throw new Outdated()
  return closeFully(call, id, 'closed', prepared.found)
}

/** Another one whenever anything of the books or the salaries changed. */
function booksVersion({ company }: ReadCall) {
  const { money = 0, payroll = 0 } = company.areaVersions()
  return `${money}.${payroll}`
}

function checkMayClose(call: ReadCall, id: string) {
  needMonth(call, id)
  if (needBooks(call).state === 'setup') refuse('Finish setup first: until then no month can close.')
  if (statusOf(call, id) === 'closed') refuse(`${monthYear(id)} is closed already.`, 'stale')
  if (isRunning(call, id)) refuse(`${monthYear(id)} is still running.`)
  const earlier = earlierThan(call, id)
  if (earlier) refuse(`Close ${earlier.label} first. Months close in order.`)
}

/** A refusal says everything that is in the way, and stays in the month's history. */
export function closeFully(
  call: ChangeCall,
  id: string,
  kind: 'closed' | 'reclosed',
  { problems, fingerprint } = inTheWay(call, id),
): CloseRunResult {
  if (problems.length) {
    noteRefusal(
      call,
      id,
      problems.flatMap(({ problems }) => problems),
    )
    return { ok: false, problems }
  }
  setMonth(call, id, { status: 'closed', fingerprint, closesAgain: '' })
  noteEvent(call, id, kind)
  makeFolder(call, 'close', monthEnd(`${id}-01`))
  return { ok: true, problems: [] }
}

/** What keeps a month open, and what was posted in it. */
function inTheWay(call: ReadCall, id: string) {
  const todo = closeTodo(call, id).filter(({ blocks }) => blocks)
  const problems = [
    ...(todo.length ? [{ monitor: 'todo' as const, problems: todo.map(({ text }) => text) }] : []),
    ...booksChecks(call, spanOf(id)).flatMap(({ monitor, ok, problems }) =>
      ok ? [] : { monitor, problems },
    ),
  ]
  return { problems, fingerprint: fingerprintOf(call, id) }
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
  if (!hasNobodyToAsk(call)) refuse('Ask for it: somebody else with Finance approves.', 'forbidden')
  reopenMonth(call, id, reason)
}

export function askToReopen(call: ChangeCall, id: string, reason: string) {
  checkIsClosed(call, id)
  if (call.records(Requests).first({ month: id, state: 'waiting', kind: 'reopen' }))
    refuse('Somebody asked for this already. It waits for approval.')
  askSecondPerson(
    call,
    { kind: 'reopen', month: id, undoes: '', reason, by: call.me.id },
    `Opening ${monthYear(id)} again waits for your approval: ${reason}`,
  )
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
  call.later(bookIncentives, { month: id }, { key: id })
}

/** Something stays as it is for this close, and the report says why. */
export function acknowledge(call: ChangeCall, id: string, kind: AckKind, reason: string) {
  if (statusOf(call, id) === 'closed') refuse(`${monthYear(id)} is closed already.`, 'stale')
  const isAsked = closeTodo(call, id).some(({ ack }) => ack === kind)
  if (!isAsked) refuse('There is nothing of this left to do.', 'stale')
  call.records(MonthAcks).add({ month: id, kind, reason, by: call.me.id, at: call.now.toISOString() })
}

function setMonth(call: ChangeCall, id: string, fields: Partial<Month>) {
  const first: Month = { status: 'open', fingerprint: '', closesAgain: '' }
  call.records(Months).put({ ...(call.records(Months).get(id) ?? first), ...fields, id })
}
