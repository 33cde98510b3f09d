import { monthEnd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { compareNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { departmentsText } from '../../../model/payroll/departments-text'
import { netPay } from '../../../model/payroll/salary-line'
import type { SheetLine } from '../../../model/payroll/salary-month'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { taxFreeOf } from '../../../model/payroll/tax-free'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import type { Person } from '../../../model/people/person'
import type { ReadCall } from '../../kernel/call'
import { everyone } from '../../people'
import { allProfiles } from '../profiles/all-profiles'
import { costAllocation } from '../profiles/cost-allocation'
import { nameOnPay } from '../profiles/paid-as'
import type { StoredProfile } from '../profiles/profile-records'
import { startOf } from '../profiles/seen-profiles'
import { usualPay } from '../profiles/usual-pay'
import { editedYears } from '../tax-rules/tax-rules'
import { commissionApart } from './commission-apart'
import { daysOffOwed } from './days-off'
import { festivalNote } from './festival-note'
import { bonusesHad } from './held-before'
import { incentivesOf } from './incentive-pay'
import { leavingDues } from './leaving-dues'
import { loanDue } from './loan-due'
import { maternityPay } from './maternity-pay'
import { stillOverpaid } from './overpaid'
import { payOwed } from './pay-owed'
import { suggestedTax } from './suggested-tax'

/**
 * A month that nobody has saved yet: everybody's usual pay, less and more what the month brought. `only` these people for
 * one that lacks them.
 */
export function filledMonth(
  call: ReadCall,
  month: string,
  only?: ReadonlySet<string>,
  at?: string,
): SheetLine[] {
  const last = monthEnd(`${month}-01`)
  const { inMonth, stays } = usualPay(call)
  const incentives = incentivesOf(call, month)
  const apart = commissionApart(call, month)
  const { byId } = everyone(call)
  // who is marked as left in Salary is paid until their last day, once People knows it
  const profiles = [...allProfiles(call).values()].filter(
    ({ id, status, person, sameAs }) =>
      (status === 'Active' ||
        sameAs ||
        byId.get(person)?.lastDay ||
        incentives.has(person) ||
        apart.has(person)) &&
      (!only || only.has(id)),
  )
  const daysOff = daysOffOwed(call, month, profiles, { at })
  const owed = payOwed(call, month)
  const loanOf = loanDue(call, month)
  const overpaidTo = stillOverpaid(call, month)
  const festival = festivalNote(call, month)
  const hadAs = bonusesHad(call, month)
  const onMaternity = maternityPay(call, month)
  const leaverOf = leavingDues(call, month)
  const taxOf = suggestedTax(call, month)
  const yearStart = fyStartMonth(month)
  const rules = taxRulesFor(month, editedYears(call))
  return profiles
    .flatMap((profile): SheetLine[] => {
      const person = byId.get(profile.person)
      const joined = startOf(profile, person) || stays.founded.slice(0, 7)
      const paid = inMonth(profile, month)
      const { amounts, there, days, raised } = paid
      // who has no pay yet, or takes none, is added by hand; and so is whoever left and may still be owed some
      const incentive = incentives.get(profile.person) ?? 0
      const paidApart = apart.noteOf(profile)
      const had = hadAs(profile.id)
      const hadInAll = sumOf(Object.values(had))
      const isPaid = sumOf(Object.values(amounts)) || incentive || paidApart || hadInAll
      if (!isPaid && !isGone(person, month)) return []
      const attendance = daysOff(profile, amounts.basic)
      amounts.basic += (attendance?.back?.amount ?? 0) - (attendance?.cut ?? 0)
      const { arrears, recovery, paidFrom = joined } = owed(profile, amounts.basic)
      amounts.basic -= recovery?.amount ?? 0
      amounts.bonus = Math.max(amounts.bonus, hadInAll) + (arrears?.amount ?? 0) + incentive
      const start = paidFrom >= yearStart ? paidFrom : ''
      const bonusSplit: SheetLine['bonusSplit'] = {
        ...had,
        ...(arrears && { other: arrears.amount + (had.other ?? 0) }),
        ...(incentive && { comm: incentive + (had.comm ?? 0) }),
      }
      const threshold = taxFreeOf(profile, rules.thresholds)
      const { invested } = profile
      const tax = taxOf(profile.id, { amounts, bonusSplit, paidApart, threshold, invested, start })
      const line: SheetLine = {
        id: profile.id,
        name: nameOnPay(call, profile),
        tin: profile.tinShown,
        amounts,
        tax,
        comment: profile.comment,
        threshold,
        invested,
        start,
        // as much of it as of the company's own contribution
        employeePf: Math.round((profile.employeePf * there) / days),
        loan: 0,
        bonusSplit,
        etds: profile.etds,
        dept: departmentsText(costAllocation(call, profile, last).alloc),
        rev: 0,
        ...calledAs(profile),
      }
      if (attendance) line.attendance = attendance
      // who is a colleague by now gives it back of that pay
      const owes = !profile.sameAs
      const { due: loan, unasked } = owes ? loanOf(profile) : { due: 0 }
      line.loan = Math.max(0, Math.min(loan, netPay(line)))
      if (unasked) line.loanBefore = unasked
      if (loan < 0) {
        // in the books, it is what they were lent too little; an advance that has gone out has given it back already
        const { adv = 0 } = had
        bonusSplit.adv = Math.max(adv, -loan)
        amounts.bonus += bonusSplit.adv - adv
        line.loanBack = { amount: -loan, text: `${formatTaka(-loan)} kept back beyond their loan` }
      }
      const overpaid = owes && overpaidTo(profile.id, Math.min(amounts.basic, netPay(line)))
      if (overpaid) {
        line.loan += overpaid.amount
        line.overpaid = overpaid
      }
      if (arrears) line.arrears = arrears
      if (recovery) line.recovery = recovery
      const due = festival(profile)
      if (due) line.festival = due
      if (there < days) line.part = `${there} of ${days} days`
      if (raised) line.raised = raised
      const maternity = onMaternity(profile)
      if (maternity) line.maternity = maternity
      const leaver = leaverOf(profile)
      if (leaver) line.leaver = leaver
      if (incentive) line.incentive = incentive
      if (paidApart) line.paidApart = paidApart
      return [line]
    })
    .sort((one, other) => compareNames(one.name, other.name))
}

/** Their leaving checklist isn't finished, and their last day was before the month. */
export const isGone = (person: Pick<Person, 'status' | 'lastDay'> | undefined, month: string) =>
  person?.status === 'Leaving' && person.lastDay < `${month}-01`

/** What tells somebody from their namesakes, and why they bear this name. */
export const calledAs = ({ staffId, person }: StoredProfile): Pick<SheetLine, 'staffId' | 'isOutsider'> => ({
  ...(staffId && { staffId }),
  ...(!person && { isOutsider: true }),
})
