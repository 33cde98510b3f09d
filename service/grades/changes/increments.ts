/*
 * Plans a year's increments and carries them out in one go. The list somebody opens and the one
 * they send are worked out by the same function, so both follow the same rules; the id of the
 * grade entry travels with each row and tells on sending whether something changed in between.
 * Sending takes two steps: raises are worked out first, and given at once where the caller is a
 * grade admin; that result then goes to the step that proposes them or closes the round.
 */
import { addDays, shortDate } from '../../../model/dates'
import type {
  IncrementPlan,
  IncrementRow,
  IncrementsAnswer,
  IncrementsSent,
} from '../../../model/grades/increments'
import { incrementOf } from '../../../model/grades/levels'
import { GRADE_REASONS } from '../../../model/grades/person-grade'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Outdated, refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { gradeRightsOver, isGradeAdmin } from '../rights'
import { closeRound, giveRaises, type Raise } from './give-raises'
import { GradeChanges } from './grade-changes'
import { changeOf, sendForApproval } from './propose'
import { percentUp } from './raised-pay'
import { changesFrom, type WorkedOut } from './work-out'

type Asked = Pick<IncrementsSent, 'effective' | 'pct'>

/** A year's increments for everybody whom the caller may raise. */
export function planIncrements(call: ReadCall, asked: Asked): IncrementPlan {
  const approves = isGradeAdmin(call)
  const rows = incrementsFor(call, asked).map(change => rowOf(call, change, asked, approves))
  return { rows, can: { approve: approves } }
}

/** Works them out, and gives them where nobody is asked. */
export async function prepareIncrements(call: ReadCall, sent: IncrementsSent) {
  // of one moment: what is kept of everybody is asked for thousands of times
  const { raises, skipped } = call.company.db.snapshot(() => workOut(call, sent))
  // For anybody but a grade admin, nothing is given here: the changes go on to be proposed. With
  // no raises left that list is empty, so no round is given or closed.
  if (!raises.length || !isGradeAdmin(call)) return { proposed: raises.map(({ change }) => change), skipped }
  const { overtaken, ...given } = await giveRaises(call, raises)
  const { nameOf } = everyone(call)
  // Whoever was overtaken counts as skipped, not as approved: 10 raises with 2 overtaken make 8
  // approved.
  const late = overtaken.map(personId => ({ name: nameOf(personId), why: CHANGED }))
  return { given, approved: raises.length - late.length, skipped: [...skipped, ...late] }
}

/**
 * Takes from the sent rows only who it is and which entry was seen; the pay is worked out anew.
 * Somebody who isn't among those the caller may raise stops the whole sending, while an obstacle
 * or a changed entry leaves out just that person.
 */
function workOut(call: ReadCall, { rows, ...asked }: IncrementsSent) {
  const { nameOf } = everyone(call)
  const planned = new Map(incrementsFor(call, asked).map(change => [change.before.person.id, change]))
  const skipped: IncrementsAnswer['skipped'] = []
  const raises: Raise[] = []
  // A person sent twice is raised once: the map keeps one entry for each id, from the last row.
  const seen = new Map(rows.map(row => [row.personId, row.seen]))
  for (const [personId, entry] of seen) {
    const change = planned.get(personId)
    if (!change) return refuse("Somebody on this list isn't yours to raise any more. Open it again.", 'stale')
    const hasChanged = entry && entry !== change.before.entry
    const why = change.why || (hasChanged && CHANGED)
    if (why) skipped.push({ name: nameOf(personId), why })
    else
      raises.push({
        from: change.before.entry,
        change: changeOf(call, change, {
          ...{ kind: 'increment', effective: asked.effective, reason: 'Yearly increment' },
        }),
      })
  }
  return { raises, skipped }
}

const CHANGED = 'Their grade or pay has changed since you opened this list'

/** Tells everybody of those that were given, or proposes them together; says who was left out, and why. */
export function giveIncrements(
  call: ChangeCall,
  { proposed = [], given, approved = 0, skipped }: Awaited<ReturnType<typeof prepareIncrements>>,
): IncrementsAnswer {
  // somebody else proposed the same meanwhile
  if (proposed.some(({ personId }) => call.records(GradeChanges).first({ personId, status: 'pending' })))
    throw new Outdated()
  if (proposed.length) sendForApproval(call, proposed)
  if (given) closeRound(call, given.round)
  for (const area of given?.areas ?? []) call.touch(area)
  return { approved, pending: proposed.length, skipped }
}

/**
 * Whoever has no grade to start from drops out here. Those who can't be raised stay, with the
 * reason in `why`, so that the list can show them.
 */
function incrementsFor(call: ReadCall, { effective, pct }: Asked) {
  const increment = changesFrom(call, effective)
  const rightsOver = gradeRightsOver(call)
  return everyone(call)
    .list.filter(person => isOnStaff(person) && hasStarted(person) && rightsOver(person.id).promote)
    .flatMap(({ id }) => increment(id, { kind: 'increment', pct }) ?? [])
}

/**
 * Without amounts the plain rate stands in for the real rise, as a lift to the bottom of a level
 * would tell what somebody earns.
 */
function rowOf(
  call: ReadCall,
  { before, to, pay, why, inBand, inBandByRate, title }: WorkedOut,
  { effective, pct }: Asked,
  seesAmounts: boolean,
): IncrementRow {
  const { person, from } = before
  const delta = pay && before.pay ? pay.gross - before.pay.gross : 0
  const note = why ? '' : reasonToWait(before, effective)
  const rate = pct ?? (to ? incrementOf(to.framework.data, to.level) : null)
  return {
    id: person.id,
    name: everyone(call).nameOf(person.id),
    level: from.level.code,
    title,
    rate,
    note,
    skip: why,
    selected: !why && !note,
    from: { gross: seesAmounts ? (before.pay?.gross ?? null) : null },
    to: { gross: seesAmounts ? (pay?.gross ?? null) : null },
    inBand: seesAmounts ? inBand : inBandByRate,
    pctUp: seesAmounts ? percentUp(before.pay, pay) : (rate ?? 0),
    delta: seesAmounts ? delta : null,
    seen: before.entry,
  }
}

/** Who isn't ticked at first: the new, and whoever has had a raise for this year. */
function reasonToWait({ person, state }: WorkedOut['before'], effective: string) {
  // a founder's profile may not say when they began
  const since = person.startDate || (state.reason === 'hire' ? state.effective : '')
  // Dates compare as text, and an empty one is never later. For increments from 2027-02-01 the
  // limit is 2026-02-01: starting that day gives no note, starting a day later does.
  if (since > addDays(effective, -365)) return `Here since ${shortDate(since)}, for less than a year`
  const isRaise = state.reason === 'promotion' || state.reason === 'increment'
  // For the same day, a raise from 2026-08-03 or earlier no longer counts; one from 2026-08-04
  // does.
  if (!isRaise || state.effective <= addDays(effective, -HALF_A_YEAR)) return ''
  return `${GRADE_REASONS[state.reason]} from ${shortDate(state.effective)} already`
}

const HALF_A_YEAR = 182
