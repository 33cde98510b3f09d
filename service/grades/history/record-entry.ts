import { addDays, monthsAfter, shortDate, todayBd } from '../../../model/dates'
import type { GradeLevel } from '../../../model/grades/framework'
import type { GradeCheck } from '../../../model/grades/grade-check'
import type { GradeRecording } from '../../../model/grades/person-grade'
import { formatTaka } from '../../../model/money-text'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkIsNotOneself, People } from '../../people'
import { needCurrentFramework, needLevel } from '../frameworks/frameworks'
import { needGradeRights } from '../rights'
import { addEntry, CurrentGrades, entriesOf, GradeEntries, settle } from './entries'
import { withdrawLetterOf, withdrawRaisesFrom } from './outdated-letters'
import { paidOn } from './paid-on'
import { levelOn, NO_PAY, type Pay, payChecks, payOf, payOn } from './pay'
import { personGrade } from './person-grade'

/** Puts down what somebody became on a day, also one long past. Without an amount, their pay stays as it was that day. */
export function recordEntry(call: ChangeCall, personId: string, entry: GradeRecording) {
  const warnings = putDown(call, personId, entry)
  return { ...personGrade(call, personId), warnings: warnings.map(text => ({ text })) }
}

/** What is worth a second look comes back. */
function putDown(call: ChangeCall, personId: string, { gross, note, reason, ...entry }: GradeRecording) {
  checkIsNotOneself(call, personId)
  needGradeRights(call, personId, 'edit')
  const framework = needCurrentFramework(call)
  const { id: level, ...to } = needLevel(call, framework, entry.level)
  const effective = entry.effective || todayBd(call.now)
  const pay = gross === null ? payOf(paidOn(call)(personId, effective).kept) : payOn(to, gross, 'gross')
  const checks = pay ? payChecks(levelOn(to, effective), pay) : []
  const goesOn = pay && !endedBefore(call, personId, effective, framework.effectiveFrom)
  const isForbidden = ({ level }: GradeCheck) => level === 'block'
  const illegal = checks.find(isForbidden)
  if (illegal) refuse(illegal.text)
  const later = goesOn ? payChecks(to, pay).find(isForbidden) : undefined
  if (later)
    refuse(
      `${later.text} That holds from ${shortDate(framework.effectiveFrom)}: first put down what they earn since then.`,
    )
  const isReplaced = pay ? withdrawRaisesFrom(call, personId, effective, pay.gross) : false
  addEntry(call, {
    personId,
    framework: framework.id,
    version: framework.version,
    level,
    title: call.records(People).need(personId).jobTitle || to.level.titles[0] || '',
    reason,
    effective,
    ...(pay ?? NO_PAY),
    note,
  })
  if (reason === 'hire') beginProbation(call, personId, effective, to.level)
  return [
    ...checks.map(({ text }) => text),
    ...lowerPayAhead(call, personId, effective, pay),
    ...(isReplaced ? ['The letter about their increment from this day is withdrawn.'] : []),
  ]
}

/** Whether what somebody earns from a day on was over when today's legal minimums came. */
const endedBefore = (call: ReadCall, personId: string, day: string, minimumsFrom: string) =>
  entriesOf(call, personId).some(({ effective }) => day < effective && effective <= minimumsFrom)

/** All of them or none: each from the day on which they started, unless one is named. */
export function putOnLevel(
  call: ChangeCall,
  level: string,
  people: string[],
  { effective, gross }: Pick<GradeRecording, 'effective' | 'gross'>,
) {
  for (const id of new Set(people)) {
    const { name, startDate } = call.records(People).need(id)
    if (call.records(CurrentGrades).get(id))
      refuse(`${name} has a grade by now. Open this list again.`, 'stale')
    putDown(call, id, { level, reason: 'hire', effective: effective || startDate, gross, note: '' })
  }
}

/** Whoever starts on a level is on the probation that it has, unless somebody set another. */
export function beginProbation(
  call: ChangeCall,
  personId: string,
  day: string,
  { probationMonths }: Pick<GradeLevel, 'probationMonths'>,
) {
  const { startDate, probationEnd } = call.records(People).need(personId)
  if (!probationMonths || probationEnd || day !== startDate) return
  call.records(People).change(personId, { probationEnd: addDays(monthsAfter(day, probationMonths), -1) })
}

/** What was decided for a later day was worked out from the pay before. */
function lowerPayAhead(call: ChangeCall, personId: string, day: string, pay: Pay | null | undefined) {
  const next = entriesOf(call, personId).find(
    ({ effective }) => effective > day && effective > todayBd(call.now),
  )
  if (!pay || !next?.gross || next.gross >= pay.gross) return []
  return [
    `From ${shortDate(next.effective)} their pay falls to ${formatTaka(next.gross)}, as decided before. Remove that entry, then decide it anew.`,
  ]
}

/** Takes a wrong entry out of force. It stays on the history, struck through, and nobody's salary changes by it. */
export function removeEntry(call: ChangeCall, personId: string, id: string, why: string) {
  checkIsNotOneself(call, personId)
  needGradeRights(call, personId, 'edit')
  const entry = call.records(GradeEntries).get(id)
  if (entry?.personId !== personId) return refuse("This entry isn't on their history any more.", 'notfound')
  if (entry.removed) refuse('This entry was removed already.', 'stale')
  const removed = { by: call.me.id, at: call.now.toISOString(), why }
  const isInForce = call.records(CurrentGrades).get(personId)?.entry === id
  const stillPays = entry.effective <= todayBd(call.now)
  call.records(GradeEntries).change(id, { removed, stillPays }, why)
  settle(call, personId)
  withdrawLetterOf(call, entry, 'This change was taken back')
  const { newTitle, formerTitle } = entry
  if (isInForce && formerTitle !== undefined && call.records(People).need(personId).jobTitle === newTitle)
    call.records(People).change(personId, { jobTitle: formerTitle }, why)
  return personGrade(call, personId)
}
