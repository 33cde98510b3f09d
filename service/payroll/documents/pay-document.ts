import { monthEnd, monthLater, monthStart } from '../../../model/dates'
import type { LetterCompany } from '../../../model/letters/letter'
import { joinNames } from '../../../model/names'
import { NO_CHALLAN } from '../../../model/payroll/documents/challans'
import { payDocPages } from '../../../model/payroll/documents/pay-doc'
import type { PayDocInput } from '../../../model/payroll/documents/pay-doc-input'
import type { PayDoc, PayDocOrder } from '../../../model/payroll/pay-documents'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { companyOnPaper, shownLetterhead } from '../../letters'
import { everyone, whoMay } from '../../people'
import { isPaySeen } from '../months/approvers'
import { Lines, Runs } from '../months/month-records'
import { wholeNumbers } from '../profiles/numbers'
import { shownPaidAs } from '../profiles/paid-as'
import { Profiles } from '../profiles/profile-records'
import { seenProfile } from '../profiles/seen-profiles'
import { editedYears } from '../tax-rules/tax-rules'
import { signedWith } from './brand'
import { challansOf } from './challans'
import { sentDocuments } from './withdraw-document'

/** A document as it would go out; numbers stay hidden until somebody issues it. */
export function payDocument(
  call: ReadCall,
  asked: PayDocOrder,
  numbers: 'hidden' | 'whole' = 'hidden',
): PayDoc {
  checkMayIssue(call, asked)
  const per = asked.per || lastSaved(call, asked.id)
  // people are paid on the first of the next month, unless somebody says otherwise
  const order = { ...asked, per, paid: asked.paid || monthStart(`${per}-01`, 1) }
  const input = inputFor(call, order, numbers)
  const written = payDocPages(input)
  if ('problem' in written) return refuse(written.problem)
  const shown = order.kind === 'slip' ? input.rows.filter(({ m }) => m === order.per) : input.rows
  return {
    ...written,
    to: addressOf(call, order.id),
    per: order.per,
    sent: sentDocuments(call, order),
    deposits: shown.map(({ m, tax }) => ({ m, tax, ...(input.challans[m] ?? NO_CHALLAN) })),
  }
}

/** Whoever could change the pay on a certificate, print it and change it back, doesn't sign for it. */
function checkMayIssue(call: ReadCall, { kind, id }: PayDocOrder) {
  if (kind === 'slip') return
  const profile = call.records(Profiles).need(id)
  const { person, paySet } = profile
  const isOwn = person === call.me.id
  const hasSetIt = paySet?.by === call.me.id && !isPaySeen(call, profile)
  const others = whoMay(call, 'payroll.doc.pdf').filter(one => one !== call.me.id && one !== person)
  if (!others.length || !(isOwn || hasSetIt)) return
  const names = joinNames(others.slice(0, 3).map(everyone(call).nameOf), 'or')
  refuse(
    isOwn
      ? `Somebody else issues certificates about you: ask ${names}.`
      : `You set this pay, and nobody else has approved a month with it yet. Until then, somebody else issues this certificate: ask ${names}.`,
    'forbidden',
  )
}

function inputFor(call: ReadCall, order: PayDocOrder, numbers: 'hidden' | 'whole'): PayDocInput {
  const stored = call.records(Profiles).need(order.id)
  const july = fyStartMonth(order.per)
  const months = { from: july, to: monthLater(july, 11) }
  const { signers, images } = signedWith(call)
  const challans = challansOf(call, months)
  const profile = seenProfile(call, stored)
  const lines = call.records(Lines).find({ profile: order.id, month: months, isVoid: false }, { by: 'month' })
  const rows = lines.map(line => ({
    ...{ id: order.id, m: line.month, name: line.name, tin: '', total: line.total, tax: line.tax },
    ...{ employeePf: line.employeePf, loan: line.loan, amounts: line.amounts },
    advance: line.bonusSplit.adv ?? 0,
  }))
  const approved = order.kind === 'slip' && lines.find(({ month }) => month === order.per)?.paidAs
  const runs = new Map(
    call
      .records(Runs)
      .find({ month: months })
      .map(run => [run.id, run]),
  )
  return {
    order,
    rows,
    unapproved: lines.flatMap(({ run, month }) => (runs.get(run)?.status === 'approved' ? [] : month)),
    challans,
    profile: {
      ...profile,
      ...(numbers === 'whole' && wholeNumbers(call, stored)),
      ...(approved && shownPaidAs(call, approved, numbers)),
      ...(order.kind === 'slip' && { start: joinedBefore(call, profile, monthEnd(`${order.per}-01`)) }),
    },
    company: withCountry(companyOnPaper(call)),
    rules: taxRulesFor(order.per, editedYears(call)),
    letterhead: shownLetterhead(call),
    signers: signers ?? { a: NOBODY, b: NOBODY },
    images: { ...images, seal: order.seal ? images.seal : '' },
  }
}

/** Banks and embassies abroad read it too. */
const withCountry = (company: LetterCompany): LetterCompany => {
  const { address } = company
  return !address || /bangladesh/i.test(address) ? company : { ...company, address: `${address}, Bangladesh` }
}

/** Whoever left and came back had joined another time before. */
function joinedBefore(call: ReadCall, { person, start }: PayProfile, day: string) {
  const stays = everyone(call).byId.get(person)?.formerStays ?? []
  const isNewer = start > day.slice(0, 7)
  return (isNewer && stays.findLast(({ from }) => from <= day)?.from.slice(0, 7)) || start
}

const NOBODY = { name: '', role: '' }

function lastSaved(call: ReadCall, profile: string) {
  const last = call.records(Lines).first({ profile, isVoid: false }, { by: 'month', down: true })
  return last?.month ?? refuse('No salary is saved for them yet.')
}

/** Their own as a colleague, else the one in their profile. */
export function addressOf(call: ReadCall, id: string) {
  const { person, email } = call.records(Profiles).need(id)
  return everyone(call).byId.get(person)?.email || email
}
