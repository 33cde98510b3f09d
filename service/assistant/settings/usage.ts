/*
 * Answers a question about usage for some days, a level and a person. Totals come from the kept
 * sums, while the lists of latest questions and changes come from the single records. To read few
 * sums, the days are cut into whole months and the loose days around them, or the `ever` sums are
 * taken where the question covers all there is. The rows found are then grouped by person and by
 * level, so the totals, the levels and the people all rest on the same rows.
 */
import type { VexoSettingsQuestion, VexoUsage } from '../../../model/assistant/settings'
import { addDays, dayBegins, daysBetween, monthEnd, monthStart, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { Deeds } from '../records'
import { isSummedUp } from './sum-up-ever'
import { SUMMED, type UseSum, UseSums, Uses } from './usage-records'

/**
 * These three cut the lists that are returned; the totals still count everything.
 */
const MOST_PEOPLE = 200
const MOST_RECENT = 50
const MOST_ACTIONS = 300
/** In days; charts of longer stretches go by month. */
export const LONGEST_BY_DAY = 92

/** Who used the assistant, how much, and what it changed, for some days and for some people or all. */
export function vexoUsage(call: ReadCall, { from, to, role, person }: VexoSettingsQuestion): VexoUsage {
  const today = todayBd(call.now)
  const atLevel = role ? { role } : {}
  const who = person ? { ...atLevel, personId: person } : atLevel
  const stretches = stretchesOf(from, to, today)
  // The `ever` sums can't be cut by date, so they serve only if nothing lies outside the question:
  // it reaches today, begins no later than the first use, and the earlier uses are added up.
  const summed = to >= today && from <= firstDay(call) && isSummedUp(call) ? [EVER] : stretches
  const { nameOf } = everyone(call)
  const named = (id: string) => ({ id, name: nameOf(id) || 'Somebody who left' })

  // Read without the person, though one may be chosen: `users` below needs the others, so that
  // they can still be picked.
  const used = summed.flatMap(stretch =>
    call.records(UseSums).sums(['personId', 'role'], [...SUMMED], { ...stretch, ...atLevel }),
  )
  const shown = person ? used.filter(({ personId }) => personId === person) : used
  const byPerson = groupBy(shown, ({ personId }) => personId)
  const people = [...byPerson.values()].map(rows => {
    // Somebody has several rows if they used it in more than one stretch or at more than one
    // level.
    if (rows.length === 1) return rows[0] as Used
    // who was promoted meanwhile stands at the level where they asked most
    const [main] = rows.toSorted((one, other) => other.questions - one.questions) as [Used]
    // The order matters: `main` gives the person and the level, and the totals of all rows then
    // replace its figures.
    return { ...main, ...together(rows) }
  })

  // Single records are found by their moment, so the range has to run on to where the day after
  // `to` begins.
  const between = { at: { from: dayBegins(from), to: dayBegins(addDays(to, 1)) }, ...who }
  const recent = call.records(Uses).page({ where: between, by: 'at', down: true, limit: MOST_RECENT })
  const deeds = call.records(Deeds).page({ where: between, by: 'at', down: true, limit: MOST_ACTIONS })
  // `month` holds the totals of the days asked for, however many. In `days`, a period of a whole
  // month such as 2026-10 is filled up to 2026-10-01, while a day is long enough already and stays
  // as it is.
  return {
    month: { ...together(shown), people: byPerson.size },
    thisMonth: { usd: spentIn(call, today) },
    lastMonth: { usd: spentIn(call, monthStart(today, -1)) },
    days: (daysBetween(from, to) > LONGEST_BY_DAY ? stretches : [daysAlone(from, to)]).flatMap(stretch =>
      call
        .records(UseSums)
        .sums(['period'], ['usd', 'questions'], { ...stretch, ...who })
        .map(({ period, usd, questions }) => ({ day: period.padEnd(10, '-01'), usd, calls: questions })),
    ),
    roles: [...groupBy(shown, ({ role }) => role)]
      .map(([role, rows]) => ({
        ...{ role, ...together(rows) },
        people: new Set(rows.map(({ personId }) => personId)).size,
      }))
      .sort(mostFirst)
      .map(({ role, usd, questions, people }) => ({ role, usd, calls: questions, people })),
    people: people
      .sort(mostFirst)
      .slice(0, MOST_PEOPLE)
      .map(({ personId, role, usd, questions, input, output }) => ({
        ...{ ...named(personId), role, usd },
        ...{ calls: questions, tokens: input + output },
      })),
    users: [...new Set(used.map(({ personId }) => personId))]
      .map(named)
      .sort((one, other) => one.name.localeCompare(other.name)),
    recent: recent.items.map(({ id, at, personId, use, usd, calls, ms }) => ({
      ...{ id, at, name: named(personId).name, kind: use, usd, ms },
      calls: Math.max(1, calls.length),
    })),
    actions: deeds.items.map(({ at, personId, fn, kind, ok, error, confirmed, auto }) => ({
      ...{ at, name: named(personId).name, action: fn, kind, ok, confirmed, auto },
      ...(error && { error }),
    })),
    hasMoreActions: Boolean(deeds.next),
  }
}

type Used = Pick<UseSum, 'personId' | 'role' | (typeof SUMMED)[number]>

/**
 * Goes through `SUMMED`, so a figure added there is totalled here too.
 */
const together = (rows: Used[]) =>
  Object.fromEntries(SUMMED.map(name => [name, sumOf(rows, row => row[name])])) as Omit<
    VexoUsage['month'],
    'people'
  >

/** Most spent first, and where nothing costs anything, most asked. */
const mostFirst = (one: Cost, other: Cost) => other.usd - one.usd || other.questions - one.questions
type Cost = Pick<Used, 'usd' | 'questions'>

const EVER = { span: 'ever' as const }

/** On which anybody used it. */
const firstDay = (call: ReadCall) =>
  call.records(UseSums).first({ span: 'day' }, { by: 'period' })?.period ?? ''

/**
 * For the whole company: the level and the person of the question don't narrow it.
 */
const spentIn = (call: ReadCall, day: string) =>
  call.records(UseSums).sum('usd', { span: 'month', period: day.slice(0, 7) })

/** Days as the whole months among them and what is left on either side: of a month, one sum a person is read. */
export function stretchesOf(from: string, to: string, today: string) {
  // The first month that is whole: `from` 2026-09-01 begins it itself, 2026-09-10 leaves it to
  // October.
  const first = from.endsWith('-01') ? from : monthStart(from, 1)
  // nobody used anything yet on the days to come
  const last = to >= today || to === monthEnd(to) ? monthStart(to) : monthStart(to, -1)
  // No whole month lies between, as from 10 to 20 November, so the days are read singly.
  if (first > last) return [daysAlone(from, to)]
  // From 2026-09-10 to 2026-11-28, with today in December, this gives the days 10 to 30 September,
  // the month 2026-10 and the days 1 to 28 November. The parts must not overlap, or a use would
  // count twice.
  return [
    ...(from < first ? [daysAlone(from, addDays(first, -1))] : []),
    { span: 'month' as const, period: { from: first.slice(0, 7), to: last.slice(0, 7) } },
    ...(to > monthEnd(last) ? [daysAlone(monthStart(last, 1), to)] : []),
  ]
}

/**
 * Both ends belong to it; `span` keeps the month sums of the same people out.
 */
const daysAlone = (from: string, to: string) => ({ span: 'day' as const, period: { from, to } })
