import { monthEnd, monthYear } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { formatTaka } from '../../../model/money-text'
import type { FundKind, PayChange, PayHistoryEntry, RunAnswer } from '../../../model/payroll/payroll-run'
import { type BonusKind, checkSalaryLine } from '../../../model/payroll/salary-line'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Outdated, refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { writeAhead } from '../../kernel/write-ahead'
import { notify } from '../../notify'
import { checkDecision, everyone } from '../../people'
import { Profiles } from '../profiles/profile-records'
import { likelyColleagues } from '../profiles/same-person'
import { setCostDepartment } from '../profiles/save-profiles'
import { payrollSettings } from '../settings'
import { fixedLine, openedLine } from './approved-line'
import { approversOf, hadHandIn } from './approvers'
import { forgetTakenBack } from './commission-apart'
import { stillHeld } from './held-before'
import { checkHoldsIncentive } from './incentive-pay'
import { changeOf } from './line-changes'
import { History, Lines, Runs, type StoredHistory, type StoredLine, type StoredRun } from './month-records'
import { paidTwice, payAsColleagues } from './one-person'
import { isTakenToBePaid, provesPaid } from './paid-out'
import { settledInVain } from './pay-owed'
import { blockersOf, runRights } from './run-view'
import {
  checkMonthIsAsSeen,
  isOpenRun,
  linesOf,
  linesOfThese,
  needRun,
  note,
  runsOf,
  withHandOf,
} from './runs'
import { stillSettled } from './sheet-lines'
import { suggestedTax, taxedAnew } from './suggested-tax'

export function askForApproval(call: ChangeCall, month: string) {
  const run = needRun(call, month)
  const asked = approversOf(call, run).filter(id => id !== call.me.id)
  if (!isOpenRun(run)) refuse('This month is approved already.')
  if (!asked.length) refuse('Nobody else can approve it, so you do that yourself.')
  notify(call, {
    to: asked,
    kind: 'review',
    event: 'payroll.asked',
    text: `${call.me.name} asks you to approve the salaries of ${monthYear(month)}`,
    link: `compliance.salary?view=month&m=${month}`,
  })
  call.records(Runs).change(run.id, { asked: { by: call.me.id, at: call.now.toISOString() } })
  note(call, run, 'request')
  return { asked: asked.map(everyone(call).nameOf) }
}

/** Says who people are, what bonuses were made of, into which fund the company pays, and who bears somebody's pay. */
export function classifyMonth(
  call: ChangeCall,
  month: string,
  { answers, fund, seq }: { answers: RunAnswer[]; fund: FundKind | ''; seq: number },
) {
  const run = needRun(call, month)
  if (!isOpenRun(run)) refuse('This month is approved and locked.')
  checkMonthIsAsSeen(run, seq)
  if (fund) payrollSettings.save(call, { fund })
  const open = sayWhoTheyAre(call, answers)
  const lines = new Map(linesOfThese(call, run, open).map(line => [line.profile, line]))
  const own = call.records(Profiles).first({ person: call.me.id })?.id
  const taxOf = suggestedTax(call, month)
  const answered = open.flatMap(({ id, bonusSplit, fundSplit, dept }) => {
    const before = lines.get(id)
    if (!before) return []
    if (dept) setCostDepartment(call, id, { dept })
    const parts = Object.values(bonusSplit ?? {}).reduce((sum, part) => sum + (part ?? 0), 0)
    if (parts > before.amounts.bonus) refuse(`${before.name}: the parts are more than the bonus.`)
    if (fundSplit && fundSplit.gf > before.amounts.pf)
      refuse(`${before.name}: the part is more than the contribution.`)
    checkHoldsIncentive({ ...before, ...(bonusSplit && { bonusSplit }) })
    // what turns out to be an advance is taxed with the pay that it is kept back from
    const { arrears, ...line } = taxedAnew(taxOf, before, {
      ...before,
      ...(bonusSplit && { bonusSplit }),
      ...(fundSplit && { fundSplit }),
    })
    const isPaid = Boolean(stillSettled(before, line).arrears)
    const after = call.records(Lines).save({ ...line, ...(arrears && isPaid && { arrears }) })
    const change = changeOf(before, after)
    return change ? { change, isForOthers: id === own || isSaidAnew(before, after) } : []
  })
  note(call, run, 'classify', { changes: answered.map(({ change }) => change) })
  // whoever approves answers what is open; what they make of their own pay, or of what others said, others approve
  const hasHand = call.me.role !== 'owner' && answered.some(({ isForOthers }) => isForOthers)
  const hand = hasHand ? withHandOf(call, run) : {}
  return { seq: call.records(Runs).change(run.id, { ...hand, changedIn: call.seq() }).changedIn }
}

/** Who was typed into Salary is a colleague, or somebody else. Answers what was said of all whose lines still count. */
function sayWhoTheyAre(call: ChangeCall, answers: RunAnswer[]) {
  const profiles = call.records(Profiles)
  const asked = answers.flatMap(({ id, person }) => (person ? { profile: id, person } : []))
  const alike = likelyColleagues(
    call,
    asked.map(({ profile }) => profiles.get(profile)),
  )
  const theSame = asked.filter(({ profile, person }) => {
    const ids = (alike.get(profile) ?? []).map(one => one.person.id)
    const { name, notThese = [] } = profiles.need(profile)
    if (call.me.role !== 'owner' && ids.includes(call.me.id))
      refuse(`${name} may be you, so an owner says who that is. Leave it open to save the rest.`, 'forbidden')
    if (person === 'others') profiles.change(profile, { notThese: [...notThese, ...ids] })
    const isSame = ids.includes(person)
    if (isSame && call.me.role !== 'owner')
      refuse(
        `Only an owner can say that ${name} is a colleague, as it changes where pay goes. Leave it open to save the rest.`,
        'forbidden',
      )
    return isSame
  })
  payAsColleagues(call, theSame)
  return answers.filter(({ id }) => !theSame.some(({ profile }) => profile === id))
}

/** Such as an advance, which is to be given back, that becomes a bonus. */
const isSaidAnew = (before: StoredLine, after: StoredLine) =>
  Object.entries(before.bonusSplit).some(
    ([kind, part = 0]) => (after.bonusSplit[kind as BonusKind] ?? 0) < part,
  )

/**
 * Fixes what each person takes home, and who bears it, before the approval locks the month: others save meanwhile. Where
 * the approval is refused at last, it says nothing, and the next one fixes it anew.
 */
export async function prepareApproval(call: ReadCall, month: string, seq: number) {
  // of one moment: what is kept of everybody is asked for thousands of times
  const fixed = call.company.db.snapshot(() => fixedLines(call, month, seq))
  await writeAhead(call, 'payroll.approve', fixed, (writing, line) => writing.records(Lines).save(line))
}

function fixedLines(call: ReadCall, month: string, seq: number) {
  const run = needRun(call, month)
  checkMayApprove(call, run, seq)
  const lines = linesOf(call, run.id)
  const open = blockersOf(call, month, lines)
  if (open.length) refuse(`${plural(open.length, 'question')} to answer first.`)
  const inVain = settledInVain(call, month)
  const payBefore = paidTwice(call, month, lines)
  for (const line of lines) {
    const problem =
      checkSalaryLine({ ...line, tin: line.tinShown }) || whyAnew(inVain(line)) || whyTwice(payBefore(line))
    if (problem) refuse(`${line.name}: ${problem}`)
  }
  const last = monthEnd(`${month}-01`)
  return lines.map(line => fixedLine(call, run, line, last))
}

const whyTwice = (before?: number) =>
  before !== undefined &&
  `they have another line as a colleague. ${before ? `Leave ${formatTaka(before)} here, for the days before that` : 'Take this one off'}.`

const whyAnew = (inVain: number) =>
  inVain &&
  `${formatTaka(inVain)} of earlier months were settled or changed meanwhile. Take them off this month, save it, and add them anew, so that it is worked out again.`

/** Locks a month as it was prepared. */
export function approveMonth(call: ChangeCall, month: string, seq: number) {
  const run = needRun(call, month)
  const { by, at, alone } = checkMayApprove(call, run, seq)
  const { reopened: _reopened, asked: _asked, ...kept } = run
  call
    .records(Runs)
    .save({ ...kept, status: 'approved', version: run.version + 1, approved: { by, at, alone } })
  note(call, run, 'approve', { self: alone })
  call.tell('payroll.decided', { month })
  call.tell('payroll.approved', { month })
  return { self: alone }
}

function checkMayApprove(call: ReadCall, run: Rec<StoredRun>, seq: number) {
  // to find who else could, among thousands, takes longer than others' saves may wait
  const { why, self: alone } = hadHandIn(call, run, call.me.id) ? runRights(call, run) : NO_HAND
  if (why) refuse(why, 'forbidden')
  const decision = checkDecision(call, run, { waits: isOpenRun(run), decidedBy: run.approved?.by })
  checkMonthIsAsSeen(run, seq)
  return { ...decision, alone }
}

const NO_HAND = { why: '', self: false }

/** Notes on each line what was approved, before the month is opened: others save meanwhile. */
export async function prepareReopening(call: ReadCall, month: string) {
  const lines = call.company.db.snapshot(() => {
    const run = needRun(call, month)
    const opening = { day: monthEnd(`${month}-01`), isPaidOut: provesPaid(call, month) }
    return linesOf(call, run.id).map(line => openedLine(call, run, line, opening))
  })
  await writeAhead(call, 'undo.now', lines, (writing, line) => writing.records(Lines).save(line))
}

/** `saysPaid` is what the caller answered to whether its pay has gone out. */
export function reopenMonth(call: ChangeCall, month: string, why: string, saysPaid?: boolean) {
  const run = needRun(call, month)
  if (run.status !== 'approved') refuse('This month isn’t approved.')
  // it was opened and approved once more meanwhile: of thousands of lines, any tells
  const line = call.records(Lines).first({ run: run.id })
  if (line && line.opened?.version !== run.version) throw new Outdated()
  const at = call.now.toISOString()
  const reopened = { by: call.me.id, at, why }
  const isProven = line?.opened?.isPaidOut ?? false
  const yes = isProven || (saysPaid ?? isTakenToBePaid(call, month))
  // what nobody else has seen yet still waits for somebody else
  const isReviewed = !run.approved?.alone
  const open = call.records(Runs).change(run.id, {
    ...{ status: 'reopened', reopened, isReviewed, changedIn: call.seq(), takenOff: stillOff(call, run) },
    wasPaid: { yes, at, isProven },
  })
  note(call, run, 'reopen', { reason: why })
  forgetTakenBack(call, open)
  call.tell('payroll.decided', { month })
}

/** Whoever was taken off an earlier time still has what they had been paid, though the last approval paid them nothing. */
function stillOff(call: ReadCall, run: Rec<StoredRun>) {
  const whose = (run.takenOff ?? []).map(({ profile }) => ({ id: profile }))
  const isBack = new Set(linesOfThese(call, run, whose).map(({ profile }) => profile))
  return stillHeld(run).filter(({ profile }) => !isBack.has(profile))
}

export function monthHistory(call: ReadCall, month: string): { items: PayHistoryEntry[] } {
  const { nameOf } = everyone(call)
  const noted = call.records(History).find({ month }, { by: 'at', down: true })
  const parts = groupBy(noted.filter(({ isPart }) => isPart).reverse(), ({ sheet }) => sheet)
  const changesOf = ({ action, run, sheet, changes }: StoredHistory) =>
    action === 'void'
      ? voidedLines(call, month, run)
      : [...(sheet ? (parts.get(sheet) ?? []) : []).flatMap(part => part.changes), ...changes]
  const items = noted
    .filter(({ isPart }) => !isPart)
    .map(entry => {
      const { month: _month, rev: _rev, seq: _seq, sheet: _sheet, ...shown } = entry
      return { ...shown, by: nameOf(entry.by), changes: changesOf(entry) }
    })
  return { items }
}

/** Nothing changes them any more. */
function voidedLines(call: ReadCall, month: string, number: number): PayChange[] {
  const run = runsOf(call, month).find(one => one.run === number)
  const lines = run ? linesOf(call, run.id) : []
  return lines.map(({ name, amounts }) => ({ name, before: { basic: amounts.basic } }))
}
