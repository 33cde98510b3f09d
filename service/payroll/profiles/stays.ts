import { dayOfMoment, isDay, monthStart } from '../../../model/dates'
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

/**
 * From when until when people are paid: since their first day, once they were let in or taken back. All of it is asked as
 * it is known today, or was at a moment, as when a sheet was made.
 */
export function paidStays(call: ReadCall) {
  const { byId } = everyone(call)
  const { incorporated = '' } = companyDetails(call).papers ?? {}
  // a founder rarely says since when, and nobody was paid before there was a company
  const founded = isDay(incorporated) ? incorporated : ''

  /** The day on which the stay began that somebody is in today; none while nobody knew of it. */
  function firstDay(person: Someone, knownAt = '') {
    const then = knownAt && beganLately(person, knownAt) ? asKnown(person.id, knownAt) : person
    const isSameStay = then?.formerStays.length === person.formerStays.length
    return then && isSameStay && hasStarted(then) ? then.startDate || founded : undefined
  }

  const asKnown = (id: string, moment: string) => beginningsOf(id).find(({ since }) => since <= moment)

  /** How the beginning of their stay read since each change of it, the newest first. */
  const beginningsOf = remembered((id: string) => {
    const { startDate, status, formerStays } = call.records(People).need(id)
    let known = { startDate, status, formerStays }
    const beginnings = call
      .records(People)
      .past(id)
      .toReversed()
      .map(({ at, changes }) => {
        const since = { ...known, since: at }
        known = {
          startDate: changes.startDate?.[0] ?? known.startDate,
          status: changes.status?.[0] ?? known.status,
          formerStays: changes.formerStays?.[0] ?? known.formerStays,
        }
        return since
      })
    return [...beginnings, { ...known, since: '' }]
  })

  /** The days among these for which somebody is paid. */
  function daysPaid({ person: id, start }: Pick<StoredProfile, 'person' | 'start'>, days: string[], at = '') {
    const person = byId.get(id)
    if (!person) return days.filter(day => day.slice(0, 7) >= start)
    if (!hasWorkedHere(person)) return []
    const from = firstDay(person, at)
    const latest = from === undefined ? [] : [{ from, to: person.lastDay || ENDLESS }]
    const stays = [...latest, ...person.formerStays]
    return days.filter(day => stays.some(({ from, to }) => from <= day && day <= to))
  }

  /** The day from which they are paid otherwise than whoever made a sheet at a moment knew, as they began on another one. */
  function movedFrom(id: string, madeAt: string) {
    const person = byId.get(id)
    const now = person?.startDate && firstDay(person)
    if (!now) return ''
    const then = firstDay(person, madeAt) ?? ENDLESS
    if (then === now || isFarBefore(then, now)) return ''
    return then < now ? then : now
  }

  /** Whether they were paid long before what is their first day by now: that was for other work, and isn't taken back. */
  function isPutOff(id: string, madeAt: string) {
    const person = byId.get(id)
    return Boolean(person && isFarBefore(firstDay(person, madeAt) ?? ENDLESS, firstDay(person) ?? ''))
  }

  return { founded, daysPaid, movedFrom, isPutOff }
}

/** Of all others, nobody reads what their record was like: it takes longer than the rest of their pay. */
function beganLately({ startDate, joining }: Person, knownAt: string) {
  const since = lately(knownAt)
  return startDate >= since || (joining.approvedAt ?? '') >= since
}

const isFarBefore = (then: string, now: string) => then < now && then < monthsBefore(now)

const lately = remembered((moment: string) => monthsBefore(dayOfMoment(moment)))

const monthsBefore = remembered((day: string) => monthStart(day, -MONTHS_LATE))

const ENDLESS = '9'
