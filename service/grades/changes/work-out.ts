import { addDays, shortDate, todayBd } from '../../../model/dates'
import type { ChangeKind } from '../../../model/grades/grade-change'
import { groupBy } from '../../../model/group-by'
import { hasStarted, type Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import {
  type Framework,
  ladders,
  needCurrentFramework,
  needLevel,
  type Standing,
} from '../frameworks/frameworks'
import { GradeEntries, type GradeState, gradesNow } from '../history/entries'
import { paidOn } from '../history/paid-on'
import { isInBand, type Pay, payChecks, payOn } from '../history/pay'
import { GradeChanges } from './grade-changes'
import { raisedPay } from './raised-pay'

interface Asked {
  kind: ChangeKind
  /** by its code; without one, the next one up for a promotion */
  level?: string | undefined
  /** as somebody typed it */
  gross?: number | null | undefined
  /** in place of the level's own rate */
  pct?: number | null | undefined
}

/** Somebody's grade on the day from which a change is to count. */
interface Before {
  person: Readonly<Rec<Person>>
  state: GradeState
  /** id of the entry that says so */
  entry: string
  /** that they have by then */
  jobTitle: string
  from: Standing
  pay: Pay | null
  /** other pay was set in Salary since their grade last changed it */
  isReplaced: boolean
  /** why nothing can be changed from that day, whatever it is; empty where something can */
  obstacle: string
}

export interface WorkedOut {
  before: Before
  to: (Standing & { id: string }) | undefined
  pay: Pay | null
  /** how the pay came about, without an amount */
  rule: string
  /** in per cent, where it came about by one */
  rate?: number | undefined
  title: string
  inBand: boolean
  /**
   * The same by the level's own rate, for whoever sees no pay: with a percentage of their choice, they would find the one
   * at which the band ends, and with it what somebody earns.
   */
  inBandByRate: boolean
  /** what keeps it from being made, without a full stop; empty where nothing does */
  why: string
}

/**
 * Works out changes that count from one day, for one person or for many. They go on top of a history: nothing is pushed
 * in under what was decided for a later day.
 */
export function changesFrom(call: ReadCall, day: string, among: { only?: string; deciding?: string } = {}) {
  const framework = needCurrentFramework(call)
  const gradeOn = gradesFrom(call, day, among)
  const given = new Set(
    call
      .records(GradeEntries)
      .find({ effective: day })
      .filter(({ reason, removed }) => reason === 'increment' && !removed)
      .map(({ personId }) => personId),
  )
  return (personId: string, asked: Asked): WorkedOut | undefined => {
    const before = gradeOn(personId)
    if (!before) return undefined
    const change = worksOut(call, framework, before, asked)
    const isGiven = asked.kind === 'increment' && given.has(personId) && !before.isReplaced
    const why = before.obstacle || (isGiven ? 'Has an increment from this day already' : change.why)
    return { ...change, why }
  }
}

function gradesFrom(call: ReadCall, day: string, { only, deciding }: { only?: string; deciding?: string }) {
  const current = needCurrentFramework(call)
  const { frameworks, levels } = ladders(call)
  const { byId } = everyone(call)
  const now = gradesNow(call)
  const paid = paidOn(call)
  const about = only ? { personId: only } : {}
  const toCome = groupBy(
    call
      .records(GradeEntries)
      .find({ ...about, effective: { from: addDays(todayBd(call.now), 1) } }, { by: 'effective' })
      .filter(({ removed }) => !removed),
    ({ personId }) => personId,
  )
  const waiting = new Map(
    call
      .records(GradeChanges)
      .find({ ...about, status: 'pending' })
      .filter(({ id }) => id !== deciding)
      .map(({ personId, kind }) => [personId, kind]),
  )

  return (personId: string): Before | undefined => {
    const person = byId.get(personId)
    const later = toCome.get(personId) ?? []
    const until = later.filter(({ effective }) => effective <= day)
    const [decided, current] = [until.at(-1), now.get(personId)]
    const state = decided ?? current
    const entry = decided?.id ?? current?.entry ?? ''
    const from = state && levels.get(state.level)
    if (!person || !from) return undefined
    const jobTitle = until.findLast(({ newTitle }) => newTitle)?.newTitle || person.jobTitle || state.title
    const last = later.at(-1)?.effective ?? ''
    const { pay, isReplaced } = paid(personId, day)
    return {
      person,
      state,
      entry,
      jobTitle,
      from,
      pay,
      isReplaced,
      obstacle: obstacle(person, state, last),
    }
  }

  function obstacle(person: Readonly<Rec<Person>>, { framework, effective }: GradeState, last: string) {
    if (!hasStarted(person)) return "Hasn't started yet"
    if (framework !== current.id)
      return `Still on ${frameworks.get(framework)?.name}: move people across in People › Grades first`
    const kind = waiting.get(person.id)
    if (kind) return `${kind === 'promotion' ? 'A promotion' : 'An increment'} waits for approval already`
    const changed = last > day ? last : effective > day ? effective : ''
    if (changed) return `Their grade changes on ${shortDate(changed)}: choose that day or a later one`
    return person.lastDay && person.lastDay < day ? `Their last day is ${shortDate(person.lastDay)}` : ''
  }
}

function worksOut(call: ReadCall, framework: Rec<Framework>, before: Before, asked: Asked): WorkedOut {
  const { state, jobTitle: title, from } = before
  if (asked.kind === 'increment') return newPay(before, { ...from, id: state.level }, title, asked)

  const code = asked.level || from.above?.code
  if (!code || (!asked.level && from.framework.id !== framework.id))
    return {
      before,
      to: undefined,
      pay: before.pay,
      rule: '',
      title,
      ...{ inBand: true, inBandByRate: true },
      why: 'No level is above theirs: pick another one, or give an increment',
    }
  const to = needLevel(call, framework, code)
  const change = newPay(before, to, to.level.titles[0] || title, asked)
  const isHigher = to.track.key !== from.track.key || to.rank > from.rank
  return isHigher
    ? change
    : { ...change, why: `${to.level.code} isn't above their level: record this on their profile instead` }
}

function newPay(
  before: Before,
  to: Standing & { id: string },
  title: string,
  { kind, gross, pct }: Asked,
): WorkedOut {
  const isIncrement = kind === 'increment'
  const raised = gross
    ? { ...payOn(to, gross, 'gross'), rule: 'As typed' }
    : before.pay && raisedPay(before.pay, to, pct)
  if (!raised) {
    const why = isIncrement ? 'No pay is recorded for them yet' : ''
    return { before, to, pay: null, rule: '', title, inBand: true, inBandByRate: true, why }
  }
  const { rule, rate, ...pay } = raised
  const inBand = isInBand(to, pay)
  const chosenOn = pct != null && !gross && before.pay
  const illegal = payChecks(to, pay).find(({ level }) => level === 'block')
  return {
    before,
    to,
    pay,
    rule,
    rate,
    title,
    inBand,
    inBandByRate: chosenOn ? isInBand(to, raisedPay(chosenOn, to)) : inBand,
    why: illegal?.text.replace(/\.$/, '') ?? (before.pay ? whyNoRaise(kind, before.pay, pay, rule) : ''),
  }
}

/** Also what a screen worked out before somebody else raised them. */
function whyNoRaise(kind: ChangeKind, before: Pay, after: Pay, rule: string) {
  if (kind === 'increment') return after.gross > before.gross ? '' : `${rule}: that is no raise`
  return after.gross < before.gross ? 'They earn more than that already' : ''
}
