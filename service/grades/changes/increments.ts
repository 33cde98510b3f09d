import { addDays, shortDate } from '../../../model/dates'
import type {
  IncrementPlan,
  IncrementRow,
  IncrementsAnswer,
  IncrementsSent,
} from '../../../model/grades/increments'
import { incrementOf } from '../../../model/grades/levels'
import { GRADE_REASONS } from '../../../model/grades/person-grade'
import { inShares } from '../../../model/in-shares'
import { hasStarted, isOnStaff } from '../../../model/people/person'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job } from '../../kernel/job'
import { Outdated, refuse } from '../../kernel/refusal'
import { writeAhead } from '../../kernel/write-ahead'
import { everyone } from '../../people'
import { entriesOf, GradeEntries } from '../history/entries'
import { gradeRightsOver, isGradeAdmin } from '../rights'
import { orderLetters } from './change-letters'
import { giveAtOnce } from './decide'
import { type Change, GradeChanges } from './grade-changes'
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

/** Works them out, and gives them where nobody is asked: person by person, as thousands take seconds. */
export async function prepareIncrements(call: ReadCall, { rows, ...asked }: IncrementsSent) {
  const { nameOf } = everyone(call)
  const planned = new Map(incrementsFor(call, asked).map(change => [change.before.person.id, change]))
  const skipped: IncrementsAnswer['skipped'] = []
  const raises: Raise[] = []
  const seen = new Map(rows.map(row => [row.personId, row.seen]))
  for (const [personId, entry] of seen) {
    const change = planned.get(personId)
    if (!change) return refuse("Somebody on this list isn't yours to raise any more. Open it again.", 'stale')
    const hasChanged = entry && entry !== change.before.entry
    const why = change.why || (hasChanged && CHANGED)
    if (why) skipped.push({ name: nameOf(personId), why })
    else
      raises.push({
        id: randomText(),
        from: change.before.entry,
        change: changeOf(call, change, {
          ...{ kind: 'increment', effective: asked.effective, reason: 'Yearly increment' },
        }),
      })
  }
  if (!isGradeAdmin(call)) return { proposed: raises.map(({ change }) => change), skipped }
  let approved = 0
  const orders = inShares(raises, LETTERS_AT_ONCE).map(share => ({
    by: call.me.id,
    raises: share.map(({ id }) => id),
  }))
  const orderAt = (at: Date) =>
    writeAhead(call, SUBMIT, orders, (writing, order) =>
      writing.later(incrementLetters, order, { key: order.raises[0] ?? '', at }),
    )
  // should the service stop on the way, whoever was raised by then gets a letter all the same
  await orderAt(new Date(call.now.getTime() + LONGEST))
  const areas = await writeAhead(call, SUBMIT, raises, (writing, { id, from, change }) => {
    const { personId } = change
    // somebody else raised them meanwhile, or the same was sent twice
    if (entriesOf(writing, personId).at(-1)?.id !== from)
      return skipped.push({ name: nameOf(personId), why: CHANGED })
    giveAtOnce(writing, change, id)
    approved++
  })
  // not before: with the letters beside it, others would wait for both
  await orderAt(call.now)
  return { approved, areas, skipped }
}

const SUBMIT = 'grades.increments.submit'
/** Others' saves wait while so many are numbered and their orders written. */
const LETTERS_AT_ONCE = 40
/** Milliseconds: to give ten thousand takes seconds, on a busy machine minutes. */
const LONGEST = 3_600_000

/** Orders the letters of those raises that were given. */
export const incrementLetters = job<{ by: string; raises: string[] }>('grades.increments.letters', {
  run(call, { by, raises }) {
    const giver = call.member(by)
    if (!giver) return
    const given = raises.flatMap(id => {
      const change = call.records(GradeChanges).get(id)
      return change && call.records(GradeEntries).get(id) ? { change, entry: id } : []
    })
    orderLetters(call.inNameOf(giver), given)
  },
})

interface Raise {
  /** that its change and its entry will have */
  id: string
  /** the entry on top of which it comes */
  from: string
  change: Change
}

const CHANGED = 'Their grade or pay has changed since you opened this list'

/** Tells everybody of those that were given, or proposes them together; says who was left out, and why. */
export function giveIncrements(
  call: ChangeCall,
  { proposed = [], approved = 0, areas = [], skipped }: Awaited<ReturnType<typeof prepareIncrements>>,
): IncrementsAnswer {
  // somebody else proposed the same meanwhile
  if (proposed.some(({ personId }) => call.records(GradeChanges).first({ personId, status: 'pending' })))
    throw new Outdated()
  if (proposed.length) sendForApproval(call, proposed)
  for (const area of areas) call.touch(area)
  return { approved, pending: proposed.length, skipped }
}

function incrementsFor(call: ReadCall, { effective, pct }: Asked) {
  const increment = changesFrom(call, effective)
  const rightsOver = gradeRightsOver(call)
  return everyone(call)
    .list.filter(person => isOnStaff(person) && hasStarted(person) && rightsOver(person.id).promote)
    .flatMap(({ id }) => increment(id, { kind: 'increment', pct }) ?? [])
}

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
  if (since > addDays(effective, -365)) return `Here since ${shortDate(since)}, for less than a year`
  const isRaise = state.reason === 'promotion' || state.reason === 'increment'
  if (!isRaise || state.effective <= addDays(effective, -HALF_A_YEAR)) return ''
  return `${GRADE_REASONS[state.reason]} from ${shortDate(state.effective)} already`
}

const HALF_A_YEAR = 182
