/*
 * Builds what the page for closing months shows: the list of months, and for one month its status,
 * open tasks, checks, requests, notes and history. It only reads. The months come from the start
 * of the books up to today, not from stored records, and a month without a record counts as open.
 * Other code can use the same rules through the exported checks for a known month, a running month
 * and an earlier month that isn't closed yet.
 */
import { monthEnd, monthStart, monthYear, todayBd } from '../../../model/dates'
import type { CloseMonth, CloseMonthList } from '../../../model/money/close'
import { FINANCE } from '../../../model/money/rights'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import { everyone } from '../../people'
import { booksOf } from '../books'
import { releasesIn } from '../invoices/release-revenue'
import { Requests } from '../ledger/requests'
import { Places } from '../places/place-records'
import { hasNobodyToAsk } from '../rights'
import { booksChecks } from './books-checks'
import { closeTodo, spanOf } from './close-todo'
import { MonthAcks, MonthEvents, Months, monthOf, openDayFor, statusOf } from './month-records'
import { evidenceIn, PlaceMonths } from './place-months'

/**
 * Only the list is cut, not the counts: of 15 tasks 12 are shown, `more` is 3, and blockers are
 * counted over all 15.
 */
const MOST_TODO = 12

export function closeMonths(call: ReadCall): CloseMonthList {
  const months = bookMonths(call).map(id => ({ id, label: monthYear(id), status: statusOf(call, id) }))
  // Searches from the oldest month on, so it has to come before `reverse`, which turns the same
  // array around in place. With all months closed it falls back to the newest, and with the books
  // off to an empty id.
  const next = months.find(({ status }) => status !== 'closed') ?? months.at(-1)
  return { months: months.reverse(), next: next?.id ?? '' }
}

/** From the month in which the books start to this one. */
function bookMonths(call: ReadCall) {
  const { books_from, state } = booksOf.get(call)
  if (state === 'off') return []
  const months: string[] = []
  const today = todayBd(call.now)
  // The running month is included: books from 2026-09-15 give 2026-09, 2026-10 and 2026-11 on 3
  // November.
  for (let day = monthStart(books_from); day <= today; day = monthStart(day, 1)) months.push(monthOf(day))
  return months
}

/** One month: where it stands, what is in its way, and what happened to it. */
export function closeMonth(call: ReadCall, id: string): CloseMonth {
  // Comes first, so that a month outside the books is refused instead of being shown as open for
  // want of a record.
  needMonth(call, id)
  const { status, fingerprint = '', closesAgain = '' } = call.records(Months).get(id) ?? { status: 'open' }
  const { from: starts_on, to: ends_on } = spanOf(id)
  const { nameOf } = everyone(call)
  const isClosed = status === 'closed'
  const items = isClosed ? [] : closeTodo(call, id)
  const blockers = items.filter(({ blocks }) => blocks).length
  const hasFinance = hasRight(call, FINANCE)
  return {
    period: {
      ...{ id, label: monthYear(id), status, starts_on, ends_on },
      ...{ tb_hash: isClosed ? fingerprint : '', closes_again: closesAgain },
    },
    readiness: readinessOf(call, id, blockers),
    ...{ blockers, items: items.slice(0, MOST_TODO), more: Math.max(0, items.length - MOST_TODO) },
    checks: booksChecks(call, { from: starts_on, to: ends_on }),
    releases: releasesIn(call, id),
    in_setup: booksOf.get(call).state === 'setup',
    earlier: earlierThan(call, id),
    can: {
      close: hasFinance,
      reopen_alone: hasFinance && hasNobodyToAsk(call),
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
  // Requests to reopen are left out, as they don't bring an entry into another month; they are
  // listed under `pending_reopen`.
  const count = call.records(Requests).count({ month, state: 'waiting', kind: { not: 'reopen' } })
  return count ? { count, into: monthYear(openDayFor(call, spanOf(month).to)) } : null
}

export function needMonth(call: ReadCall, id: string) {
  // With the books off the list is empty, so any month is refused.
  if (!bookMonths(call).includes(id)) refuse('The books have no such month.')
}

/**
 * The first reason that holds is the one shown: a running month says so even if it has blockers
 * too, and setup matters only once nothing else is in the way.
 */
function readinessOf(call: ReadCall, id: string, blockers: number): CloseMonth['readiness'] {
  if (statusOf(call, id) === 'closed') return 'closed'
  if (isRunning(call, id)) return 'month_running'
  if (blockers) return 'not_ready'
  return booksOf.get(call).state === 'setup' ? 'ready_in_setup' : 'ready'
}

/**
 * The last day still counts as running: November can be ready from 1 December on. Dates are
 * compared as text, which works because they are written year first with fixed widths.
 */
export const isRunning = (call: ReadCall, id: string) => monthEnd(`${id}-01`) >= todayBd(call.now)

/** Months close in order. */
export function earlierThan(call: ReadCall, id: string) {
  // The list runs from old to new, so this finds the earliest one. A soft closed month still
  // stands in the way.
  const earlier = bookMonths(call).find(month => month < id && statusOf(call, month) !== 'closed')
  return earlier ? { label: monthYear(earlier) } : null
}

/** Payments whose papers are missing for good, and why. */
function notesOf(call: ReadCall, month: string) {
  const { nameOf } = everyone(call)
  // The state is worked out anew, so an explanation given for 3 payments drops out of the notes
  // once a fourth lacks evidence.
  const squareOf = evidenceIn(call, [month])
  return call
    .records(PlaceMonths)
    .find({ month: { in: [month] } })
    .filter(({ place }) => squareOf(place, month).s === 'explained')
    .map(({ place, explained, by }) => {
      const { name } = call.records(Places).need(place)
      return `${name}: payments without evidence. ${nameOf(by)}: ${explained}`
    })
}
