import { addDays, dayOfMoment, earlierOf, monthEnd, monthLater } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { formatTaka } from '../../../model/money-text'
import { clamp, sumOf } from '../../../model/numbers'
import { DAYS_A_MONTH } from '../../../model/payroll/days-a-month'
import type { DaysOff, SettledDay } from '../../../model/payroll/salary-month'
import { remembered } from '../../../model/remembered'
import { plural } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { companyCalendar, type DayOff, daysOffIn, latesPerDay } from '../../time'
import { paidAt } from '../profiles/paid-at'
import type { StoredProfile } from '../profiles/profile-records'
import { usualPay } from '../profiles/usual-pay'
import { countedLines } from './runs'
import {
  backFor,
  keyOf,
  MEANT,
  monthsOf,
  readKey,
  type SettlingLine,
  settledDays,
  takenOffBasic,
  toHundredths,
} from './settled-days'
import { type Unsettled, unsettledDays, workedOutAt } from './unsettled-days'

/**
 * What days on which somebody wasn't there cost them is owed once, however late it's known: a month's sheet takes off what all
 * days until it is made cost, less what others took for them, and gives back what was too much. A day that was settled is
 * looked at again only where it changed since. `ofEarlier` asks for what is left of the months before alone.
 */
export function daysOffOwed(
  call: ReadCall,
  month: string,
  profiles: Rec<StoredProfile>[],
  { at = workedOutAt(call, month), ofEarlier = false } = {},
) {
  const ownFirst = `${month}-01`
  const last = earlierOf(ofEarlier ? addDays(ownFirst, -1) : monthEnd(ownFirst), dayOfMoment(at))
  const { byId } = everyone(call)
  const { on, inMonth, stays } = usualPay(call)
  const counted = countedLines(call)
  const { weekStart } = companyCalendar(call)
  const latesOf = latesPerDay(call)
  const unsettled = unsettledDays(call, month, profiles, { at, last, stays })
  const whoseFrom = groupBy(profiles, ({ id }) => unsettled.get(id)?.from)
  const daysFrom = remembered((from: string) => {
    const people = (whoseFrom.get(from) ?? []).map(({ person }) => person)
    return daysOffIn(call, from, last, people)
  })

  /** What days come to by now beside what was settled, the earliest first. */
  function changesFor(profile: Rec<StoredProfile>, { lines, months, changed, from }: Unsettled) {
    const person = byId.get(profile.person)
    const found = person ? daysFrom(from)(person) : []
    const hasChanged = ({ day, of }: Pick<Change, 'day' | 'of'>) =>
      of === 'week' ? [...changed].some(one => weekStart(one) === weekStart(day)) : changed.has(day)
    const isOfMonths = ({ day }: Pick<Change, 'day'>) => {
      const { closed = day, end = last } = months.get(day.slice(0, 7)) ?? {}
      return day > closed && day <= end && day <= last
    }
    const isOpen = (one: Pick<Change, 'day' | 'of'>) =>
      isOfMonths(one) && (one.day > (months.get(one.day.slice(0, 7))?.to ?? '') || hasChanged(one))
    const now = new Map(found.filter(isOpen).map(one => [keyOf(one.day, one.of), one]))
    const settled = settledDays(lines, key => (isOpen(readKey(key)) ? (now.get(key)?.days ?? 0) : undefined))
    /** Given back by a sheet, and put back by hand on the one before since. */
    const isPaidTwice = (key: string) => charged(settled.get(key)) < -LEAST
    const then = [...settled.keys()].filter(key => {
      const one = readKey(key)
      // what was taken for days before somebody began goes with the pay for them
      if (one.of === 'often' || !(isOpen(one) || (isPaidTwice(key) && isOfMonths(one)))) return false
      return now.has(key) || stays.daysPaid(profile, [one.day]).length
    })
    const changes = [...new Set([...then, ...now.keys()])].flatMap((key): Change[] => {
      const one = now.get(key)
      const { days, free } = settled.get(key) ?? NOTHING
      const more = costsMore(readKey(key).of, one?.days, settled.get(key))
      if (Math.abs(more) >= LEAST) return [{ key, ...readKey(key), more, ...(one && { one }) }]
      return free && days !== (one?.days ?? 0) ? [{ key, ...readKey(key), more: 0 }] : []
    })
    const all = [...changes, ...oftenLate(months, settled, changes)]
    return { settled, changes: all.sort((one, other) => one.day.localeCompare(other.day)) }
  }

  /** Who is late so often in a month loses a day's pay, however many sheets it takes to count. */
  function oftenLate(months: Unsettled['months'], settled: Settled, changes: Change[]) {
    const marks = [...settled].map(([key, { days }]) => ({ ...readKey(key), more: days }))
    const ofMonths = groupBy(
      [...marks, ...changes].filter(
        ({ day, of }) => (of === 'late' || of === 'often') && months.has(day.slice(0, 7)),
      ),
      ({ day }) => day.slice(0, 7),
    )
    return [...ofMonths].flatMap(([ofMonth, all]): Change[] => {
      const [lates, taken] = ['late', 'often'].map(of => sumOf(all, one => (one.of === of ? one.more : 0)))
      const perDay = latesOf(ofMonth)
      const more = perDay && Math.floor((lates ?? 0) / perDay) - (taken ?? 0)
      const day = monthEnd(`${ofMonth}-01`)
      return more ? [{ key: keyOf(day, 'often'), day, of: 'often', more }] : []
    })
  }

  /** What a month that has its line still pays of basic, with what later ones bring for it, and less what they took off for its days. */
  function basicLeft(profile: Rec<StoredProfile>, ofMonth: string, lines: SettlingLine[]) {
    const line = counted.first({ profile: profile.id, month: ofMonth })
    if (!line) return Number.POSITIVE_INFINITY
    const madeAt = lines.find(one => one.month === ofMonth)?.at
    const [now, then] = [undefined, madeAt].map(at => inMonth(profile, ofMonth, at).amounts.basic)
    const taken = sumOf([...settledDays(lines)], ([key, { cut }]) => (key.startsWith(ofMonth) ? cut : 0))
    return line.amounts.basic + takenOffBasic(line) + Math.max(0, (now ?? 0) - (then ?? 0)) - taken
  }

  return (profile: Rec<StoredProfile>, basic: number): DaysOff | undefined => {
    const theirs = unsettled.get(profile.id)
    if (!theirs) return undefined
    const { settled, changes } = changesFor(profile, theirs)
    if (!changes.length) return undefined

    const priceOn = (day: string) => {
      const line = theirs.lines.find(one => one.month === day.slice(0, 7))
      return on(line ? paidAt(call, profile, line.at) : profile, day).basic / DAYS_A_MONTH
    }
    const each: Record<string, SettledDay> = {}
    for (const { key, of, more } of changes)
      if (of === 'late') each[key] = { days: more, cut: 0, free: more }
      else if (more < 0) each[key] = givenBack(of, settled.get(key), more)
      else if (!more) each[key] = MEANT
    const { back } = backFor(each)

    const toTake = changes.filter(({ of, more }) => more > 0 && of !== 'late')
    const taken: Change[] = []
    // no month costs more than it pays
    const left = new Map([[month, basic]])
    let cut = 0
    for (const change of toTake) {
      const { key, day, more } = change
      const ofMonth = day.slice(0, 7)
      const most = left.get(ofMonth) ?? basicLeft(profile, ofMonth, theirs.lines)
      const price = priceOn(day) * more
      const cost = clamp(price, 0, Math.max(0, most))
      if (Math.round(cut + cost) > basic + (back?.amount ?? 0)) break
      each[key] = { days: more, cut: cost, ...(cost < price && { free: more * (1 - cost / price) }) }
      taken.push(change)
      cut += cost
      left.set(ofMonth, most - cost)
    }
    const later = toTake[taken.length]
    const before = taken.filter(({ day }) => day < ownFirst)
    const some = before.length < taken.length ? `${daysIn(before)} of them ` : ''
    const ofEach = (what: 'absent' | 'unpaid' | 'half') => sumOf(taken, ({ one }) => one?.[what] ?? 0)
    return {
      ...{ days: daysIn(taken), cut: Math.round(cut), absent: ofEach('absent'), unpaid: ofEach('unpaid') },
      ...{ half: ofEach('half'), late: changes.filter(({ of, more }) => of === 'late' && more > 0).length },
      ...(before.length && { earlier: `${some}in ${monthsOf(before)}` }),
      ...(back && { back }),
      each,
      ...(later && { upTo: addDays(later.day, -1) }),
    }
  }
}

/** What somebody whose last sheet is made is still to lose or get for days until then: no other one settles it. */
export function daysOffLeft(call: ReadCall, profile: Rec<StoredProfile>, lastDay: string) {
  const ofTheirs = countedLines(call).first({ profile: profile.id }, { by: 'month', down: true })
  if (!ofTheirs || ofTheirs.month < lastDay.slice(0, 7)) return undefined
  const next = monthLater(ofTheirs.month, 1)
  const left = daysOffOwed(call, next, [profile], { at: call.now.toISOString(), ofEarlier: true })
  return left(profile, Number.POSITIVE_INFINITY)
}

export const daysLeftInWords = ({ cut, days, earlier, back }: DaysOff) => [
  ...(cut ? [`${formatTaka(cut)} too much on salary sheets, for ${plural(days, 'day')} off ${earlier}`] : []),
  ...(back ? [`${back.text}, on no salary sheet yet`] : []),
]

type Settled = ReturnType<typeof settledDays>

interface Change {
  key: string
  day: string
  of: ReturnType<typeof readKey>['of']
  /** in days' pay */
  more: number
  /** what the day comes to by now */
  one?: DayOff
}

const LEAST = 0.005
const daysIn = (changes: Change[]) => toHundredths(sumOf(changes, ({ more }) => more))

/** As many days' pay as sheets kept for a day. */
const charged = ({ days, free }: Required<SettledDay> = NOTHING) => days - free
const NOTHING: Required<SettledDay> = { days: 0, cut: 0, free: 0 }

/** By how much a day costs more now than sheets kept for it: what was left to somebody, or kept from them by hand, stays so. */
function costsMore(of: Change['of'], now = 0, settled = NOTHING) {
  if (of === 'late') return now - settled.days
  const { free } = settled
  return (free < 0 ? Math.max(now, -free) : Math.max(0, now - free)) - charged(settled)
}

/** As much of what was taken for a day as it costs less now. */
function givenBack(of: Change['of'], settled = NOTHING, more: number): SettledDay {
  // of being late, it's counted how often it cost a day, whoever put that back
  const isCounted = of === 'often'
  const whole = isCounted ? settled.days : charged(settled)
  const share = whole && more / whole
  return { days: more, cut: settled.cut * share, ...(isCounted && { free: settled.free * share }) }
}
