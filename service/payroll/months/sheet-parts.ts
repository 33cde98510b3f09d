import { monthEnd, todayBd } from '../../../model/dates'
import { compareNames } from '../../../model/names'
import { departmentsText } from '../../../model/payroll/departments-text'
import type { SheetLine, SheetPart } from '../../../model/payroll/salary-month'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { taxFreeOf } from '../../../model/payroll/tax-free'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { isImporting } from '../../time'
import { restOf } from '../parts'
import { allProfiles } from '../profiles/all-profiles'
import { costAllocation } from '../profiles/cost-allocation'
import { shownNumbers } from '../profiles/numbers'
import { nameOnPay } from '../profiles/paid-as'
import type { StoredProfile } from '../profiles/profile-records'
import { profilesByName } from '../profiles/profiles-by-name'
import { startOf } from '../profiles/seen-profiles'
import { usualPay } from '../profiles/usual-pay'
import { editedYears } from '../tax-rules/tax-rules'
import { commissionApart } from './commission-apart'
import { festivalNote } from './festival-note'
import { calledAs, filledMonth, isGone } from './fill-month'
import { gapBefore } from './gap-before'
import { incentivesOf } from './incentive-pay'
import { leavingDues } from './leaving-dues'
import { loanDue } from './loan-due'
import { maternityPay } from './maternity-pay'
import type { StoredLine, StoredRun } from './month-records'
import { paidTooLong } from './paid-too-long'
import { currentRun, isOpenRun, linesOf } from './runs'
import { settlingSealed } from './seen-lines'
import { yearSoFar } from './year-so-far'

/** So many people are told of at once: more would take longer than a page may wait for its first rows. */
export const AT_ONCE = 2000

/** A month's people from this place on: first its lines, then who could be paid besides. */
export function sheetPart(call: ReadCall, month: string, from = 0, most = AT_ONCE): SheetPart {
  const run = currentRun(call, month)
  const { lines, missing, length } = run
    ? savedPart(call, run, from, from + most)
    : filledPart(call, month, from, from + most)
  const gap = gapBefore(call, month, lines)
  const rest = from ? [] : restOf(length, most)
  return {
    lines,
    ...(missing && { missing }),
    hist: paidSoFar(call, month, [...lines, ...(missing ?? [])]),
    ...(gap && { gap }),
    ...(rest.length && { rest }),
  }
}

interface Found extends Pick<SheetPart, 'lines' | 'missing'> {
  /** of all parts together */
  length: number
}

function savedPart(call: ReadCall, run: Rec<StoredRun>, from: number, to: number): Found {
  const stored = linesOf(call, run.id)
  const lines = stored.slice(from, to).map(lineView(call, run))
  if (!isOpenRun(run)) return { lines, length: stored.length }
  const others = notOn(call, stored)
  const [first, last] = [from, to].map(place => Math.max(0, place - stored.length))
  return {
    lines,
    missing: asPaid(call, run.month, others.slice(first, last)).all.map(settlingSealed(call, run.month)),
    length: stored.length + others.length,
  }
}

/** A month that nobody has saved yet. */
function filledPart(call: ReadCall, month: string, from: number, to: number): Found {
  if (isImporting(call))
    refuse('Attendance is being imported, and pay counts its days. Try again once it is all there.')
  const incentives = incentivesOf(call, month)
  const apart = commissionApart(call, month)
  const { byId } = everyone(call)
  const all = profilesByName(call).filter(({ person }) => {
    const { status, lastDay } = byId.get(person) ?? {}
    // after ten years, most have left long ago
    return (
      status !== 'Left' || !lastDay || lastDay >= `${month}-01` || incentives.has(person) || apart.has(person)
    )
  })
  const { paid, unpaid } = asPaid(call, month, all.slice(from, to))
  return { lines: paid.map(settlingSealed(call, month)), missing: unpaid, length: all.length }
}

/** Who works here and isn't among these. */
export function notOn(call: ReadCall, lines: StoredLine[]) {
  const there = new Set(lines.map(({ profile }) => profile))
  return profilesByName(call).filter(profile => !there.has(profile.id) && isWorking(call, profile))
}

/** Of a colleague, People tells it: whoever was marked as left in Salary alone isn't paid, and is still named. */
const isWorking = (call: ReadCall, { person, status }: StoredProfile) =>
  (everyone(call).byId.get(person)?.status ?? status) !== 'Left'

/** How a month would pay these people; whoever it brings nothing stands with their usual pay among the unpaid. */
export function asPaid(call: ReadCall, month: string, profiles: Rec<StoredProfile>[]) {
  const { byId } = everyone(call)
  const personOf = new Map(profiles.map(({ id, person }) => [id, byId.get(person)]))
  const filled = profiles.length ? filledMonth(call, month, new Set(personOf.keys())) : []
  const there = new Set(filled.map(({ id }) => id))
  // what is still owed to them may be settled with their leaving checklist
  const isByHand = ({ id, incentive, paidApart }: SheetLine) =>
    isGone(personOf.get(id), month) && !incentive && !paidApart
  const paid = filled.filter(line => !isByHand(line))
  const usual = profiles
    .filter(
      profile =>
        !there.has(profile.id) &&
        isWorking(call, profile) &&
        startOf(profile, byId.get(profile.person)) <= month,
    )
    .map(usualLine(call, month))
  const unpaid = [...filled.filter(isByHand), ...usual]
  const all = [...paid, ...unpaid].sort((one, other) => compareNames(one.name, other.name))
  return { paid, unpaid, all }
}

/** What somebody earns in a month like any other. */
function usualLine(call: ReadCall, month: string) {
  const { on } = usualPay(call)
  const loanOf = loanDue(call, month)
  const numbersOf = shownNumbers(call)
  const { byId } = everyone(call)
  const { thresholds } = taxRulesFor(month, editedYears(call))
  return (profile: Rec<StoredProfile>): SheetLine => {
    const start = startOf(profile, byId.get(profile.person))
    return {
      id: profile.id,
      name: nameOnPay(call, profile),
      tin: numbersOf(profile).tin,
      amounts: on(profile, todayBd(call.now)),
      tax: 0,
      comment: 'Paid',
      threshold: taxFreeOf(profile, thresholds),
      invested: profile.invested,
      start: start >= fyStartMonth(month) ? start : '',
      employeePf: profile.employeePf,
      loan: Math.max(0, loanOf(profile).due),
      bonusSplit: {},
      etds: profile.etds,
      dept: '',
      rev: 0,
      ...calledAs(profile),
    }
  }
}

export function paidSoFar(call: ReadCall, month: string, lines: SheetLine[]) {
  const soFar = yearSoFar(call, month)
  return Object.fromEntries(lines.map(({ id, start }) => [id, soFar(id, start)]))
}

export function lineView(call: ReadCall, run: StoredRun) {
  const isOpen = isOpenRun(run)
  const profiles = allProfiles(call)
  const numbersOf = shownNumbers(call)
  const last = monthEnd(`${run.month}-01`)
  const onMaternity = maternityPay(call, run.month)
  // who leaves before the festival gets no bonus, also where their line was saved before anybody knew
  const festivalOf = isOpen ? festivalNote(call, run.month) : undefined
  const leaverOf = isOpen ? leavingDues(call, run.month) : undefined
  const tooLong = isOpen
    ? paidTooLong(call, run.month)
    : (): ReturnType<ReturnType<typeof paidTooLong>> => ({})
  return (line: Rec<StoredLine>): SheetLine => {
    const profile = profiles.get(line.profile)
    // an approval that was refused at last leaves what it fixed
    const { net, alloc }: Partial<StoredLine> = isOpen ? {} : line
    // whoever approves it reads who is paid, as they are called by now
    const name =
      (net === undefined && !line.opened && !line.before && profile && nameOnPay(call, profile)) || line.name
    // as its approval would fix it: somebody may have moved since
    const depts = alloc ?? (profile && costAllocation(call, profile, last).alloc) ?? []
    const {
      bonusSplit,
      fundSplit,
      attendance,
      arrears,
      recovery,
      overpaid,
      loanBack,
      loanBefore,
      paidApart,
      festival,
      part,
      raised,
      incentive,
    } = line
    const { left, began } = tooLong(line)
    const view: SheetLine = {
      id: line.profile,
      name,
      tin: line.tinShown || (profile ? numbersOf(profile).tin : ''),
      amounts: line.amounts,
      tax: line.tax,
      comment: line.comment,
      threshold: line.threshold,
      invested: line.invested,
      start: line.start,
      employeePf: line.employeePf,
      loan: line.loan,
      bonusSplit,
      rev: line.rev,
      etds: profile?.etds ?? false,
      dept: departmentsText(depts),
    }
    // few lines have any of these: to lay them all into each of thousands takes ten times as long
    if (fundSplit) view.fundSplit = fundSplit
    if (attendance) view.attendance = attendance
    if (arrears) view.arrears = arrears
    if (recovery) view.recovery = recovery
    if (overpaid) view.overpaid = overpaid
    if (loanBack && (line.bonusSplit.adv ?? 0) >= loanBack.amount) view.loanBack = loanBack
    if (loanBefore && !line.loan) view.loanBefore = loanBefore
    const festivalDue =
      festival && !bonusSplit.fest && (festivalOf && profile ? festivalOf(profile) : festival)
    if (festivalDue) view.festival = festivalDue
    if (part) view.part = part
    if (raised) view.raised = raised
    if (incentive) view.incentive = incentive
    if (paidApart) view.paidApart = paidApart
    if (net !== undefined) view.net = net
    const maternity = profile && onMaternity(profile)
    if (maternity) view.maternity = maternity
    const leaver = profile && leaverOf?.(profile)
    if (leaver) view.leaver = leaver
    if (left) view.left = left
    if (began) view.began = began
    return profile ? Object.assign(view, calledAs(profile)) : view
  }
}
