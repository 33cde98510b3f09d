/*
 * Collects small money tasks for the week and sends them as a notice. Three sources each give one
 * line or none: places with stale balances, payments without evidence, and entries that wait for
 * approval. Their estimated minutes are added up for the whole list. One function decides whether
 * today is the day for it, and another sends the list that it is given, so whoever calls them has
 * to pass the result of the first to the second.
 */
import { addDays, monthStart, todayBd } from '../../../model/dates'
import type { WeeklyChores } from '../../../model/money/close'
import { FINANCE } from '../../../model/money/rights'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { isOpen } from '../../../model/time/leave'
import { plural, pluralWord } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import { notify } from '../../notify'
import { whoMay } from '../../people'
import { companyCalendar } from '../../time'
import { booksOf } from '../books'
import { Requests } from '../ledger/requests'
import { placesSummary } from '../places/seen-places'
import { callerOf } from '../rights'
import { monthOf } from './month-records'
import { evidenceIn } from './place-months'

/**
 * The minutes of a single chore serve the total only and are taken off before the lines go out.
 */
type Chore = WeeklyChores['lines'][number] & { minutes: number }

/** A few minutes each week, so that little is left when the month ends. */
export function weeklyChores(call: ReadCall): WeeklyChores {
  const chores = [...staleBalances(call), ...missingPapers(call), ...approvals(call)]
  return {
    minutes: sumOf(chores, ({ minutes }) => minutes),
    lines: chores.map(({ minutes: _minutes, ...line }) => line),
  }
}

function staleBalances(call: ReadCall): Chore[] {
  const names = placesSummary(call).stale.map(({ name }) => name)
  if (!names.length) return []
  return [
    {
      ...{ key: 'balances', page: 'money.places', params: {}, minutes: 2 * names.length },
      text: `Add the latest balance of ${joinNames(names)}`,
    },
  ]
}

/**
 * Papers count one minute for each payment up to this cap, so 35 payments are put down as 20
 * minutes.
 */
const MOST_MINUTES = 20

function missingPapers(call: ReadCall): Chore[] {
  const today = todayBd(call.now)
  // The month before is looked at too, as its papers often come in after it ends: in November
  // these are 2026-10 and 2026-11.
  const months = [monthOf(monthStart(today, -1)), monthOf(today)]
  const squareOf = evidenceIn(call, months)
  const { places } = placesSummary(call)
  const missing = sumOf(places, ({ id }) => sumOf(months, month => squareOf(id, month).missing))
  if (!missing) return []
  return [
    {
      ...{ key: 'papers', page: 'money.close', params: { id: monthOf(today) } },
      text: `Add papers: ${plural(missing, 'payment')} ${pluralWord(missing, 'has', 'have')} no evidence`,
      minutes: Math.min(missing, MOST_MINUTES),
    },
  ]
}

function approvals(call: ReadCall): Chore[] {
  // A call without a caller counts the entries as well; a person sees them only with Finance. For
  // the others the count stays 0 and the line is left out.
  const isMine = !callerOf(call) || hasRight(call, FINANCE)
  const waiting = isMine ? call.records(Requests).count({ state: 'waiting', kind: { not: 'reopen' } }) : 0
  if (!waiting) return []
  return [
    {
      ...{ key: 'approvals', page: 'time.approvals', params: {}, minutes: 2 * waiting },
      text: `${plural(waiting, 'entry', 'entries')} ${pluralWord(waiting, 'waits', 'wait')} for approval`,
    },
  ]
}

/** On the first day of the week on which the company works. */
export function choresOfToday(call: ReadCall) {
  const today = todayBd(call.now)
  const calendar = companyCalendar(call)
  // Looks for the first working day from the start of the week, but never past today. If the week
  // starts on Sunday, and Sunday and Monday are off, Tuesday is the day.
  let first = calendar.weekStart(today)
  while (first < today && !isOpen(first, calendar)) first = addDays(first, 1)
  // The second test is needed because the search also stops at today when no day so far was a
  // working one: on that Monday `first` equals today, yet the company is closed.
  const isToday = first === today && isOpen(today, calendar)
  return isToday && booksOf.get(call).state !== 'off' ? weeklyChores(call) : undefined
}

export function remindOfChores(call: ChangeCall, { lines, minutes }: WeeklyChores) {
  // A week with nothing to do sends no notice.
  if (!lines.length) return
  notify(call, {
    ...{ to: whoMay(call, 'acc.weekly.get'), kind: 'general', event: 'money.week', link: 'money.close' },
    text: `This week in Money, about ${plural(minutes, 'minute')}: ${lines.map(({ text }) => text).join('; ')}.`,
  })
}
