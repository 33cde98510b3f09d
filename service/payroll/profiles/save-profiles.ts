import { digitsOnly, latinDigits } from '../../../model/bangla-digits'
import { todayBd } from '../../../model/dates'
import { isSameName } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { GRADED_HEADS, gradedHeads, usualSum } from '../../../model/payroll/graded-pay'
import type { CostChoice, PayProfileDraft } from '../../../model/payroll/pay-profile'
import { isMasked, ofEachHead, type PayHead, parseAmount } from '../../../model/payroll/salary-line'
import { taxFreeOf } from '../../../model/payroll/tax-free'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import { masked } from '../../../model/people/payout'
import { hasStarted, type Person } from '../../../model/people/person'
import { withdrawRaisesToCome } from '../../grades'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { checkNamesake, departmentNames, everyone, lockedFile, People } from '../../people'
import { isOwner } from '../rights'
import { editedYears } from '../tax-rules/tax-rules'
import { loanZeros } from './loan-zeros'
import { shownNumbers, wholeNumbers } from './numbers'
import { nameOnPay } from './paid-as'
import { PAY_PARTS, Profiles, type StoredProfile } from './profile-records'
import { groupTypedAt } from './tax-free'
import { usualPay } from './usual-pay'

/** Saves what somebody changed of these; new people get their payroll number. */
export function saveProfiles(call: ChangeCall, drafts: PayProfileDraft[]) {
  const profiles = call.records(Profiles)
  for (const draft of drafts) {
    if (draft.id) {
      const before = profiles.need(draft.id)
      if (draft.rev !== undefined && draft.rev !== before.rev)
        refuse(
          `Somebody else changed ${before.name || 'this profile'} meanwhile. Open it again to see how it is now.`,
        )
      const next = { ...before, ...changed(call, draft, before) }
      if (!next.person && !isSameName(next.name, before.name)) checkIsNobodyElse(call, next.name)
      profiles.save(next)
      if (next.person && next.paySince !== before.paySince)
        withdrawRaisesToCome(call, next.person, usualSum(next.amounts))
    } else addProfile(call, draft)
  }
}

/** Somebody new to pay. A colleague begins with what the company knows of them. */
export function addProfile(call: ChangeCall, draft: PayProfileDraft) {
  const { person, name } = draft
  if (!name.trim()) refuse('Add the name.')
  if (person) {
    call.records(People).need(person)
    if (call.records(Profiles).first({ person })) refuse(`${name} has a pay profile already.`)
  }
  const known = changed(call, draft, NEW)
  if (!person) checkIsNobodyElse(call, name)
  return call.records(Profiles).add({
    ...NEW,
    ...known,
    start: draft.start || everyone(call).byId.get(person)?.startDate.slice(0, 7) || '',
    id: nextNumber(call),
  })
}

/** Whoever approves pay reads by the name where it goes, and a certificate says whom it is about. */
const checkIsNobodyElse = (call: ReadCall, name: string) =>
  checkNamesake(call, name, { isMeant: isOwner(call) })

const NEW: StoredProfile = {
  ...{
    person: '',
    name: '',
    tin: null,
    tinShown: '',
    amounts: ofEachHead(() => 0),
    paySince: '',
    comment: 'Paid',
    taxGroup: 'general',
    threshold: '',
    invested: '',
  },
  ...{ start: '', etds: false, status: 'Active', psr: [], email: '', designation: '', staffId: '' },
  ...{ bank: '', account: null, accountShown: '', employeePf: 0, loan: 0, cost: { dept: '' } },
}

/** Everybody who works here is paid, so they have a profile from their first day on, also once they are taken on again. */
export function addColleague(call: ChangeCall, { id, name, status, role, startDate }: Readonly<Rec<Person>>) {
  const isPaid = hasStarted({ status }) && status !== 'Left' && role !== 'guest'
  if (!isPaid) return
  const known = call.records(Profiles).first({ person: id })
  if (known?.status === 'Left') call.records(Profiles).change(known.id, { status: 'Active' })
  if (known) return
  call.records(Profiles).add({ ...NEW, person: id, name, start: startDate.slice(0, 7), id: nextNumber(call) })
}

const nextNumber = (call: ChangeCall) => `EMP-${String(call.next('payroll')).padStart(4, '0')}`

/** A number that is still hidden stays as it is; where pay goes, and whose it is, is for owners to change. */
function changed(
  call: ChangeCall,
  draft: PayProfileDraft,
  before: StoredProfile | Rec<StoredProfile>,
): Omit<StoredProfile, 'psr' | 'cost'> {
  const amounts = amountsOf(draft.amounts, draft.name)
  const today = todayBd(call.now)
  const { on, setBy, beforeChange, isGraded } = usualPay(call)
  const now = on(before, today)
  const seen = draft.seen && amountsOf(draft.seen, draft.name)
  // the other heads stand beside what a grade pays. A page from before a raise, or a month from then, doesn't undo it
  const samePay = [now, seen ?? beforeChange(before, today)].some(pay =>
    GRADED_HEADS.every(head => amounts[head] === pay[head]),
  )
  if (seen && !samePay && usualSum(seen) !== usualSum(now))
    refuse(`${before.name}’s pay has changed since you typed this. Discard it to see what they earn now.`)
  const sameSum = samePay || usualSum(amounts) === usualSum(now)
  // their grade goes on paying them, also what was decided for later, and what it owes for earlier months
  const byGrade = sameSum && isGraded(before, today)
  const employeePf = amountOf(draft.employeePf, draft.name)
  const loan = amountOf(draft.loan, draft.name)
  const taxFree = taxFreeChosen(call, draft, before)
  const invested = amountText(draft.invested, draft.name)
  const [was, is] = [
    { ...before, ...now },
    { ...amounts, employeePf, loan, ...taxFree, invested },
  ]
  // a 0 that somebody typed into an empty field says that nothing more is to be kept back
  const isLoanOver = !loan && typeof draft.loan === 'string' && draft.loan.trim() !== ''
  const set = PAY_PARTS.filter(part => is[part] !== was[part] || (part === 'loan' && isLoanOver))
  const setter = { by: call.me.id, at: call.now.toISOString() }
  const owns = isOwner(call)
  const isNew = !('id' in before)
  const person = isNew || (owns && draft.person) ? draft.person : before.person
  const colleague = everyone(call).byId.get(person)
  const name = nameOnPay(call, { person, name: draft.name.trim() })
  const isKept = keptNumbers(call, draft, before)
  if (!owns && !(isKept.bank && isKept.account && draft.email.trim() === before.email))
    refuse('Only an owner can change the bank, account number or email.', 'forbidden')
  if (!owns && !colleague && before.account && name !== before.name)
    refuse(`Only an owner can change the name of ${before.name}, as their account is on file.`, 'forbidden')
  return {
    ...{ person, name },
    ...(isKept.tin ? tinOf(before) : typedTin(call, draft, before, person)),
    amounts: byGrade ? { ...amounts, ...gradedHeads(before.amounts) } : amounts,
    paySince: sameSum ? before.paySince : call.now.toISOString(),
    ...(byGrade && !samePay && { divided: { at: call.now.toISOString(), heads: gradedHeads(amounts) } }),
    firstPayAt: sumOf(Object.values(now)) ? before.firstPayAt : call.now.toISOString(),
    setBy: {
      // what a grade paid until now stands here from now on
      ...(samePay ? before.setBy : setBy(before, today)),
      ...Object.fromEntries(set.map(part => [part, setter])),
    },
    comment: draft.comment.trim() || 'Paid',
    ...{ ...taxFree, invested },
    start: draft.start,
    etds: draft.etds,
    ...(hasLeft(call, before.person) ? { status: before.status } : asSaid(draft.status)),
    email: draft.email.trim().toLowerCase(),
    // left to People, where it follows promotions
    designation: draft.designation.trim() === colleague?.jobTitle ? '' : draft.designation.trim(),
    staffId: draft.staffId.trim(),
    bank: isKept.bank ? before.bank : draft.bank.trim(),
    ...(isKept.account
      ? { account: before.account, accountShown: before.accountShown }
      : sealedNumber(call, 'account', unspaced(draft.account))),
    ...{ employeePf, loan, loanZeros: loanZeros(before) },
  }
}

/** Whoever chose no other group may have typed another amount. */
function taxFreeChosen(
  call: ReadCall,
  { taxGroup, threshold: typed, name }: PayProfileDraft,
  before: StoredProfile,
): Pick<StoredProfile, 'taxGroup' | 'threshold' | 'aboveGeneral'> {
  const threshold = amountText(typed, name)
  const isChosen = taxGroup && taxGroup !== before.taxGroup
  const inGroup = { threshold: '', aboveGeneral: undefined }
  if (isChosen && taxGroup !== 'own') return { ...inGroup, taxGroup }
  if (!threshold) return { ...inGroup, taxGroup: 'general' }
  const { thresholds } = taxRulesFor(todayBd(call.now), editedYears(call))
  if (!isChosen && threshold === taxFreeOf(before, thresholds))
    return { taxGroup: before.taxGroup, threshold: before.threshold, aboveGeneral: before.aboveGeneral }
  const group = taxGroup !== 'own' && groupTypedAt(call, threshold, call.now.toISOString())
  return group
    ? { ...inGroup, taxGroup: group }
    : { taxGroup: 'own', threshold, aboveGeneral: Number(threshold) - thresholds.general }
}

function typedTin(call: ChangeCall, { tin, name }: PayProfileDraft, before: StoredProfile, person: string) {
  // a page from before they gave it there
  if (!tin.trim() && lockedFile(call, person).tin) return tinOf(before)
  checkMayTypeTin(call, { ...before, person, name })
  return sealedNumber(call, 'tin', digitsOf(tin, name))
}

/** Typed only where none is on file: with somebody else's, their tax would be credited to that person. */
export function checkMayTypeTin(
  call: ReadCall,
  { person, name, tin }: Pick<StoredProfile, 'person' | 'name' | 'tin'>,
) {
  if (lockedFile(call, person).tin)
    refuse(`${name}: their TIN is on file in People. If it is wrong, correct it there.`)
  if (tin && !isOwner(call))
    refuse(`${name}: another TIN is on file. Only an owner can change it.`, 'forbidden')
}

const tinOf = ({ tin, tinShown }: StoredProfile) => ({ tin, tinShown })

/** Which of somebody's numbers stay: they come back hidden, in full where somebody had them shown, or not at all with a new profile. */
function keptNumbers(call: ChangeCall, draft: PayProfileDraft, before: StoredProfile | Rec<StoredProfile>) {
  const shown = 'id' in before ? shownNumbers(call)(before) : { tin: '', bank: '', account: '' }
  const isSame = (key: 'tin' | 'account') => {
    const typed = draft[key].trim()
    if (typed === shown[key] || isMasked(typed)) return true
    return isMasked(shown[key]) && unspaced(typed) === unspaced(wholeNumbers(call, before)[key])
  }
  return { tin: isSame('tin'), bank: draft.bank.trim() === shown.bank, account: isSame('account') }
}

const unspaced = (number: string) => latinDigits(number).replaceAll(/[\s-]/g, '')

export const sealedNumber = <Key extends 'tin' | 'account'>(call: ReadCall, key: Key, number: string) =>
  ({ [key]: number ? call.seal(number) : null, [`${key}Shown`]: number && masked(number) }) as Pick<
    StoredProfile,
    Key | `${Key}Shown`
  >

export function digitsOf(tin: string, name: string) {
  const digits = digitsOnly(tin)
  if (digits && digits.length !== 12) refuse(`${name}: TIN has ${digits.length} digits, needs 12.`)
  return digits
}

export function amountOf(typed: string | number, name: string) {
  const amount = Math.round(parseAmount(typed))
  return amount >= 0 && amount < MOST ? amount : refuse(`${name}: “${typed}” is not an amount.`)
}

/** Beyond it, sums would lose their taka, and one slip of the hand the whole month. */
const MOST = 1e12

export const amountText = (typed: string | number, name: string) =>
  String(typed).trim() ? String(amountOf(typed, name)) : ''

export const amountsOf = (typed: Record<PayHead, string | number>, name: string) =>
  ofEachHead(head => amountOf(typed[head], name))

export function setCostDepartment(call: ChangeCall, id: string, { dept, split }: CostChoice) {
  const names = departmentNames(call)
  const chosen = [...(dept ? [dept] : []), ...(split ?? []).map(share => share.dept)]
  if (chosen.some(one => !names.has(one))) refuse('Pick departments of your company.')
  if (split?.length) {
    const total = split.reduce((sum, { bp }) => sum + bp, 0)
    if (total !== 10_000 || split.some(({ bp }) => bp <= 0)) refuse('The shares must add up to 100%.')
    if (new Set(split.map(share => share.dept)).size < split.length)
      refuse('A department stands there twice.')
  }
  call.records(Profiles).change(id, { cost: { dept, ...(split?.length && { split }) } })
}

/** Of a colleague who left, People tells it: taken on again, they are paid again. */
export function setStatus(call: ChangeCall, id: string, left: boolean) {
  const { person, name } = call.records(Profiles).need(id)
  if (!hasLeft(call, person)) call.records(Profiles).change(id, asSaid(left ? 'Left' : 'Active'))
  else if (!left) refuse(`${name} has left the company. Take them on again in People first.`)
}

/** Whoever was said to be a colleague, or none, is asked about anew once they left and are back. */
const asSaid = (status: StoredProfile['status']) =>
  status === 'Left' ? { status, notThese: undefined } : { status, sameAs: undefined }

const hasLeft = (call: ChangeCall, person: string) => everyone(call).byId.get(person)?.status === 'Left'

/** Whether they gave proof of their tax return. */
export function tickPsr(call: ChangeCall, id: string, year: string, on: boolean) {
  const { psr } = call.records(Profiles).need(id)
  const others = psr.filter(one => one !== year)
  call.records(Profiles).change(id, { psr: on ? [...others, year] : others })
}
