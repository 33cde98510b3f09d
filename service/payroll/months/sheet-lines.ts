import { digitsOnly } from '../../../model/bangla-digits'
import { sumOf } from '../../../model/numbers'
import { GRADED_HEADS } from '../../../model/payroll/graded-pay'
import { grossPay, isMasked, typedTaka } from '../../../model/payroll/salary-line'
import type { SheetLine, SheetLineDraft } from '../../../model/payroll/salary-month'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { sealedTin, wholeNumbers } from '../profiles/numbers'
import { nameOnPay } from '../profiles/paid-as'
import { Profiles, type StoredProfile } from '../profiles/profile-records'
import {
  addProfile,
  amountOf,
  amountsOf,
  amountText,
  checkMayTypeTin,
  digitsOf,
  sealedNumber,
} from '../profiles/save-profiles'
import { groupIn } from '../profiles/tax-free'
import { heldAnew } from './held-before'
import { withIncentive } from './incentive-pay'
import { Lines, type StoredLine, type StoredRun } from './month-records'
import { stillKept } from './overpaid'
import type { SeenLine, Settling } from './seen-lines'
import { stillCut } from './settled-days'
import { isTaxSuggested, suggestedTax, taxedAnew } from './suggested-tax'
import { workedOutAt } from './unsettled-days'

/** Adds people to a sheet. Who was typed in gets a profile, and is known by their TIN from then on. */
export function lineAdder(call: ChangeCall, run: SheetRun & Pick<StoredRun, 'filledAt'>) {
  const profiles = call.records(Profiles)
  let byTin: Map<string, string> | undefined
  let taxOf: ReturnType<typeof suggestedTax> | undefined

  function profileOf(draft: SheetLineDraft) {
    byTin ??= new Map(profiles.find().map(profile => [wholeNumbers(call, profile).tin, profile.id]))
    const tin = digitsOnly(draft.tin)
    const known = tin && byTin.get(tin)
    if (known) return known
    // a bonus is of this month alone: as usual pay it would be paid every month
    const amounts = { ...draft.amounts, bonus: 0 }
    const { name, comment, threshold, invested, start, employeePf, loan } = draft
    const taxGroup = threshold ? groupIn(call, threshold, run.month, call.now.toISOString()) : 'general'
    const { id } = addProfile(call, {
      ...{ id: '', person: '', name, tin: draft.tin, amounts, comment, invested, start },
      ...(taxGroup ? { taxGroup, threshold: '' } : { threshold }),
      ...{ employeePf, loan, etds: false, status: 'Active', email: '', designation: '', staffId: '' },
      ...{ bank: '', account: '' },
    })
    byTin.set(tin, id)
    return id
  }

  const at = workedOutAt(call, run.month)
  return (draft: SheetLineDraft, filled?: SeenLine) => {
    // each line that is added would have the whole year read anew
    taxOf ??= suggestedTax(call, run.month)
    return call.records(Lines).add({
      ...newLine(call, run, profiles.need(draft.id || profileOf(draft)), draft, taxOf, filled),
      ...(at > run.filledAt && { addedAt: at }),
      savedAt: call.now.toISOString(),
    })
  }
}

/** The line of somebody whom a sheet lacked. */
export function newLine(
  call: ReadCall,
  { id: run, month, status, takenOff }: SheetRun,
  profile: Rec<StoredProfile>,
  draft: SheetLineDraft,
  taxOf: ReturnType<typeof suggestedTax>,
  { line: filled, shown }: Partial<SeenLine> = {},
): StoredLine {
  const asTyped = storedPart(call, draft, profile)
  const typed = filled && shown ? typedOn(filled, shown, asTyped) : asTyped
  const untold = {
    ...(filled && broughtBy(filled)),
    ...(filled && stillSettled(filled, typed)),
    ...{ run, month, profile: profile.id, isVoid: false },
    ...((status === 'reopened' || takenOff) && {
      before: heldAnew(takenOff?.findLast(one => one.profile === profile.id)),
    }),
    ...typed,
  }
  const line = { ...untold, isTaxSuggested: isTaxSuggested(taxOf, untold) }
  const { incentive = 0, paidApart } = filled ?? {}
  // a page that was open before Incentives paid somebody, or chose this month, doesn't know of it
  const sent = Math.min(incentive, typed.bonusSplit.comm ?? 0)
  if (sent === incentive && !paidApart) return incentive ? { ...line, incentive } : line
  const paid = incentive ? withIncentive({ ...line, incentive: sent }, incentive) : line
  return taxedAnew(taxOf, line, { ...paid, ...(paidApart && { paidApart }) })
}

type SheetRun = Pick<Rec<StoredRun>, 'id' | 'month' | 'status' | 'takenOff'>

/** What the month did to their pay. */
const broughtBy = ({ part, raised, festival, loanBefore }: SheetLine) => ({
  ...(part && { part }),
  ...(raised && { raised }),
  ...(festival && { festival }),
  ...(loanBefore && { loanBefore }),
})

/** What was typed into a line that other sheets have changed since: these sums settle what they do by now. */
function typedOn(now: SheetLine, shown: Settling, typed: ReturnType<typeof storedPart>) {
  const { arrears, overpaid } = stillSettled(shown, typed)
  const bonus = arrears ? (now.arrears?.amount ?? 0) - arrears.amount : 0
  const isSameLoan = typed.loan === typedTaka(shown.loan)
  const loan = isSameLoan
    ? typedTaka(now.loan)
    : typed.loan + (now.overpaid?.amount ?? 0) - (overpaid?.amount ?? 0)
  const amounts = {
    ...typed.amounts,
    basic: Math.max(0, typed.amounts.basic + typedTaka(now.amounts.basic) - typedTaka(shown.amounts.basic)),
    bonus: typed.amounts.bonus + bonus,
  }
  const { other = 0, ...split } = typed.bonusSplit
  const bonusSplit = other + bonus > 0 ? { ...split, other: other + bonus } : split
  const tax = typed.tax === typedTaka(shown.tax ?? 0) ? typedTaka(now.tax) : typed.tax
  return { ...typed, amounts, bonusSplit, loan, tax, total: grossPay({ amounts }) }
}

/** What is owed for earlier months, unless somebody took it off the line: then it goes with a later one. */
export const stillSettled = (
  {
    arrears,
    recovery,
    amounts,
    attendance,
    loanBack,
    ...before
  }: Pick<SheetLine, 'arrears' | 'recovery' | 'attendance' | 'overpaid' | 'loanBack' | 'amounts' | 'loan'>,
  line: Pick<StoredLine, 'amounts' | 'bonusSplit' | 'loan'>,
) => {
  const more = line.amounts.basic - typedTaka(amounts.basic)
  const isRecovered = recovery && more < recovery.amount
  const isOtherwiseSame = GRADED_HEADS.every(
    head => head === 'basic' || line.amounts[head] === typedTaka(amounts[head]),
  )
  return {
    ...{ overpaid: stillKept(before, line.loan) },
    ...(arrears && mayBeArrears(line) >= arrears.amount && { arrears }),
    ...(isRecovered && { recovery }),
    ...(loanBack && { loanBack }),
    ...(attendance && {
      attendance: isOtherwiseSame
        ? stillCut(attendance, more - (isRecovered ? 0 : (recovery?.amount ?? 0)))
        : attendance,
    }),
  }
}

/** What of a bonus is arrears, or was said to be nothing else yet. */
const mayBeArrears = ({ amounts, bonusSplit }: Pick<StoredLine, 'amounts' | 'bonusSplit'>) =>
  amounts.bonus - sumOf(Object.values({ ...bonusSplit, other: 0 }))

/** Typed once on a sheet, it is known for the months to come. */
export function keepTin(call: ChangeCall, line: Numbered) {
  if (hasNewTin(call, line))
    call.records(Profiles).change(line.profile, { tin: line.tin, tinShown: line.tinShown })
}

/** Whether somebody typed another one than is on file. */
export function hasNewTin(
  call: ReadCall,
  { profile, tin }: Numbered,
  known = call.records(Profiles).need(profile),
) {
  const onFile = sealedTin(call, known).tin
  return Boolean(tin) && tin?.sealed !== onFile?.sealed
}

export type Numbered = Pick<StoredLine, 'profile' | 'tin' | 'tinShown'>

export function storedPart(
  call: ReadCall,
  draft: SheetLineDraft,
  profile: StoredProfile,
  before?: StoredLine,
) {
  const name = nameOnPay(call, profile)
  const amounts = amountsOf(draft.amounts, name)
  const bonusSplit = Object.fromEntries(
    Object.entries(draft.bonusSplit).flatMap(([kind, part]) =>
      typedTaka(part ?? 0) ? [[kind, typedTaka(part ?? 0)]] : [],
    ),
  )
  const gf = draft.fundSplit?.gf
  return {
    ...{
      name,
      ...tinFor(call, { ...draft, name }, profile, before),
      amounts,
      comment: draft.comment.trim() || 'Paid',
      start: draft.start,
    },
    threshold: amountText(draft.threshold, name),
    invested: amountText(draft.invested, name),
    tax: amountOf(draft.tax, name),
    employeePf: amountOf(draft.employeePf, name),
    loan: amountOf(draft.loan, name),
    // kinds that come to more than the bonus can't be right
    bonusSplit: sumOf(Object.values(bonusSplit), Number) <= amounts.bonus ? bonusSplit : {},
    ...(gf !== undefined && gf >= 0 && gf <= amounts.pf && { fundSplit: { gf } }),
    total: grossPay({ amounts }),
  }
}

/** As it was on the line, as it is on file, or typed. */
function tinFor(
  call: ReadCall,
  { tin: typed, name }: SheetLineDraft,
  profile: StoredProfile,
  before?: StoredLine,
): Pick<StoredLine, 'tin' | 'tinShown'> {
  const isAsTyped = ({ tin, tinShown }: Pick<StoredLine, 'tin' | 'tinShown'>) =>
    typed.trim() === tinShown || (tin && call.unseal(tin) === digitsOnly(typed))
  if (before?.tin && isAsTyped(before)) return { tin: before.tin, tinShown: before.tinShown }
  const onFile = sealedTin(call, profile)
  if (!typed.trim() || isMasked(typed) || isAsTyped(onFile)) return onFile
  checkMayTypeTin(call, { ...profile, name })
  return sealedNumber(call, 'tin', digitsOf(typed, name))
}
