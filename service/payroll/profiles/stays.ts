import { addDays, daysOf, earlierOf, isDay, monthEnd, monthStart } from '../../../model/dates'
import { hasStarted, hasWorkedHere, type Person } from '../../../model/people/person'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import type { Rec } from '../../kernel/store/kind'
import { everyone, People } from '../../people'
import type { StoredProfile } from './profile-records'

/** By how much people are let in, or their first day is put right, after their pay began. */
export const MONTHS_LATE = 2

type Someone = Readonly<Rec<Person>>
type Known = Pick<Person, 'startDate' | 'lastDay' | 'status' | 'formerStays'>
type Stay = Person['formerStays'][number]
type Paid = Pick<StoredProfile, 'person' | 'start' | 'sameAs' | 'staysBefore'>

/**
 * From when until when people are paid: since their first day, once they were let in or taken back. All of it is asked as
 * it is known today, or was at a moment, as when a sheet was made.
 */
export function paidStays(call: ReadCall) {
  const { byId } = everyone(call)
  const { incorporated = '' } = companyDetails(call).papers ?? {}
  // a founder rarely says since when, and nobody was paid before there was a company
  const founded = isDay(incorporated) ? incorporated : ''

  /** Their stays so far, the latest once they were let in. */
  const staysIn = (person: Known): Stay[] => [
    ...person.formerStays,
    ...(hasStarted(person) ? [{ from: person.startDate || founded, to: person.lastDay || ENDLESS }] : []),
  ]

  /** The same as they were known at a moment. What was paid for days after their last one is settled with them as they leave. */
  function staysKnown(person: Someone, month: string, at: string) {
    const now = staysIn(person)
    if (!at || !isDatedLately(person, month)) return now
    return staysIn(asKnown(person.id, at) ?? person)
      .slice(0, now.length)
      .map(({ from, to }, place) => ({ from, to: earlierOf(to, now[place]?.to ?? to) }))
  }

  const asKnown = (id: string, moment: string) => changesOf(id).find(({ since }) => since <= moment)

  /** What told of their stay since each change, the newest first. */
  const changesOf = remembered((id: string) => {
    const { startDate, lastDay, status, formerStays } = call.records(People).need(id)
    let known = { startDate, lastDay, status, formerStays }
    const changes = call
      .records(People)
      .past(id)
      .toReversed()
      .map(({ at, changes }) => {
        const since = { ...known, since: at }
        known = {
          startDate: changes.startDate?.[0] ?? known.startDate,
          lastDay: changes.lastDay?.[0] ?? known.lastDay,
          status: changes.status?.[0] ?? known.status,
          formerStays: changes.formerStays?.[0] ?? known.formerStays,
        }
        return since
      })
    return [...changes, { ...known, since: '' }]
  })

  /** The days among these for which somebody is paid: who was typed in, until they are as a colleague. */
  function daysPaid({ person: id, start, sameAs, staysBefore = 0 }: Paid, days: string[], at = '') {
    const person = byId.get(id)
    if (!person) {
      const colleague = sameAs && byId.get(sameAs)
      const began = colleague && staysIn(colleague)[staysBefore]
      const until = sameAs ? (began ? began.from : '') : ENDLESS
      return days.filter(day => day.slice(0, 7) >= start && day < until)
    }
    if (!hasWorkedHere(person)) return []
    const stays = staysKnown(person, (days[0] ?? '').slice(0, 7), at)
    return days.filter(day => stays.some(({ from, to }) => from <= day && day <= to))
  }

  /**
   * The day from which they are paid otherwise than whoever made a month's sheet at a moment knew, as they began on another
   * one, or stayed after all.
   */
  function movedFrom(id: string, month: string, madeAt: string) {
    const person = byId.get(id)
    if (!person || !isDatedLately(person, month)) return ''
    const known = staysKnown(person, month, madeAt)
    const moved = staysIn(person).flatMap((now, place) => {
      const then = known[place]
      if (!then) return now.from
      const isDated = place < person.formerStays.length || person.startDate
      if (isDated && then.from !== now.from && !isFarBefore(then.from, now.from))
        return earlierOf(then.from, now.from)
      return then.to < now.to ? addDays(then.to, 1) : []
    })
    return moved.sort()[0] ?? ''
  }

  /** The days of a month that are paid by now, and weren't by what was known at a moment: they began earlier, or stayed longer. */
  function paidSince(id: string, month: string, madeAt: string) {
    const person = byId.get(id)
    if (!person || !isDatedLately(person, month)) return { earlier: [], longer: [] }
    const days = daysOf(`${month}-01`, monthEnd(`${month}-01`))
    const known = staysKnown(person, month, madeAt)
    const found = staysIn(person).map(({ from, to }, place) => {
      const then = known[place]
      const paid = days.filter(day => from <= day && day <= to)
      return {
        earlier: paid.filter(day => !then || day < then.from),
        longer: paid.filter(day => then && day > then.to),
      }
    })
    return { earlier: found.flatMap(one => one.earlier), longer: found.flatMap(one => one.longer) }
  }

  /**
   * Whether they were paid long before what is their first day by now: that was for other work, and isn't taken back. Nor is
   * a later day put right that was known at one of the moments when people did so by hand.
   */
  function isPutOff(id: string, month: string, madeAt: string, byHandAt: string[]) {
    const person = byId.get(id)
    if (!person) return false
    const [stays, known] = [staysIn(person), staysKnown(person, month, madeAt)]
    const last = monthEnd(`${month}-01`)
    const place = stays.findLastIndex(({ from }, at) => earlierOf(from, known[at]?.from ?? from) <= last)
    const [now, then] = [stays[place], known[place]]
    if (!now || !then) return false
    const end = then.from === now.from ? 'to' : 'from'
    const isKnown = (at: string) => at > madeAt && staysKnown(person, month, at)[place]?.[end] === now[end]
    return isFarBefore(then.from, now.from) || (then[end] < now[end] && byHandAt.some(isKnown))
  }

  return { founded, daysPaid, movedFrom, paidSince, isPutOff }
}

/** Of all others, nobody reads what their record was like: it takes longer than the rest of their pay. */
function isDatedLately({ startDate, lastDay, joining, keptOn = '' }: Person, month: string) {
  const since = monthsBefore(`${month}-01`)
  return [startDate, lastDay, joining.approvedAt ?? '', keptOn].some(day => day >= since)
}

const isFarBefore = (then: string, now: string) => then < now && then < monthsBefore(now)

const monthsBefore = remembered((day: string) => monthStart(day, -MONTHS_LATE))

const ENDLESS = '9'
