import { groupBy } from '../../../model/group-by'
import { remembered } from '../../../model/remembered'
import { ChangeCall, type ReadCall } from '../../kernel/call'
import { type Earlier, keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { GradeEntries, type GradeEntry, type GradeState } from './entries'

/** What a grade paid a month from a day on. */
export interface GradePay extends Pick<GradeState, 'basic' | 'lines' | 'effective'> {
  gross: number
  /** who put it down, and when */
  by: string
  at: string
}

interface Step extends GradePay {
  id: string
  /** sorts behind every moment while it counts */
  removedAt: string
  /** also when it was removed, until something else is put down */
  stillPays: boolean
}

/**
 * What grades paid on any day, as it was known at a moment: pay is changed for days long past, and what was paid until
 * then was right.
 */
export function gradePay(call: ReadCall) {
  const stepsFor = stepsFinder(call)

  /** With `since`, only of what was decided after that moment. */
  function on(person: string, day: string, { knownAt = ALWAYS, since = '' } = {}): GradePay | undefined {
    const known = stepsFor(person).filter(
      ({ effective, at, removedAt, stillPays }) =>
        effective <= day && since < at && at <= knownAt && (stillPays || removedAt > knownAt),
    )
    return known.findLast(({ removedAt }) => !known.some(({ at }) => at > removedAt))
  }

  return {
    on,
    /** Whether another grade or pay may begin after `from` and until `to`. */
    changesWithin: (person: string, from: string, to: string) =>
      stepsFor(person).some(({ effective }) => from < effective && effective <= to),
    /** What was decided after a moment for days after another one: of each such day, what holds from it on. */
    toCome: (person: string, after: string, since: string) => [
      ...new Map(
        stepsFor(person).flatMap(({ effective, at, gross, removedAt }) =>
          effective > after && at > since && removedAt === NEVER ? [[effective, gross] as const] : [],
        ),
      ),
    ],
    /** Who decided on this pay, and when: another level with the same pay leaves that as it was. */
    decidedBy(person: string, day: string, since: string) {
      let pay = on(person, day, { since })
      while (pay) {
        const { by, at, gross, effective } = pay
        const before = on(person, effective, { since, knownAt: new Date(Date.parse(at) - 1).toISOString() })
        if (before?.gross !== gross) return { by, at }
        pay = before
      }
      return undefined
    },
    /** the moments since one at which something was put down or removed */
    decidedSince: (person: string, since: string) =>
      stepsFor(person)
        .flatMap(({ at, removedAt }) => [at, removedAt])
        .filter(moment => since < moment && moment < ALWAYS),
    /** the first day for which something else is known by now; empty when there is none, or only what was removed */
    changedFrom: (person: string, since: string) =>
      stepsFor(person).find(
        ({ at, removedAt, stillPays }) =>
          !stillPays && (at > since || (removedAt > since && removedAt < ALWAYS)),
      )?.effective ?? '',
  }
}

/** Sorts behind every moment. */
const ALWAYS = '9'
/** What was never removed. */
const NEVER = '99'

/** Whoever saves reads of those whom it concerns: others would wait for a second until everybody's are read. */
function stepsFinder(call: ReadCall) {
  if (call instanceof ChangeCall)
    return remembered((personId: string) => stepsOf(call.records(GradeEntries).find({ personId })))
  const steps = stepsByPerson(call)
  return (person: string) => steps.get(person) ?? []
}

/** Ten years of thousands of people: only what pay asks for is kept, and only what was written since is read again. */
const stepsByPerson = keptWhile([GradeEntries], (call, earlier?: Earlier<Map<string, Step[]>>) => {
  const entries = call.records(GradeEntries)
  const news = earlier && entries.since(earlier.seq)
  const known = news?.removed.length ? undefined : news
  const people = new Map(known && earlier?.found)
  const written = groupBy(known?.written ?? entries.findMany({}), ({ personId }) => personId)
  for (const [person, entries] of written) {
    const others = (people.get(person) ?? []).filter(step => !entries.some(({ id }) => id === step.id))
    people.set(person, [...others, ...stepsOf(entries)].sort(byDay))
  }
  return people
})

/** An entry without an amount leaves their pay as it was. */
const stepsOf = (entries: Rec<GradeEntry>[]): Step[] =>
  entries
    .flatMap(({ id, effective, by, at, gross, basic, lines, removed, stillPays = false }) =>
      gross === null
        ? []
        : { id, effective, by, at, gross, basic, lines, removedAt: removed?.at ?? NEVER, stillPays },
    )
    .sort(byDay)

/** Of one day, what was put down later holds. */
const byDay = (one: Step, other: Step) =>
  one.effective.localeCompare(other.effective) || one.at.localeCompare(other.at)
