/*
 * Gathers what a pay slip or certificate says from the profile, the saved salary lines, the
 * challans, the tax rules and the letterhead, and hands it to payDocPages, which writes the paper
 * or names a problem. payDocument first refuses what the caller may not issue, then settles month
 * and payment date, and inputFor collects the tax year around that month. The slip of an approved
 * month takes name, payment and company details as they stood then, while other papers take
 * today's.
 */
import { dayOfMoment, monthEnd, monthLater, monthStart } from '../../../model/dates'
import type { LetterCompany } from '../../../model/letters/letter'
import { NO_CHALLAN } from '../../../model/payroll/documents/challans'
import { payDocPages } from '../../../model/payroll/documents/pay-doc'
import type { PayDocInput } from '../../../model/payroll/documents/pay-doc-input'
import type { PayDoc, PayDocOrder } from '../../../model/payroll/pay-documents'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { advanceIn, apartIn } from '../../../model/payroll/salary-line'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import type { ReadCall } from '../../kernel/call'
import { companyDetailsOn } from '../../kernel/company-details'
import { refuse } from '../../kernel/refusal'
import { companyOnPaper, shownLetterhead } from '../../letters'
import { everyone } from '../../people'
import { Runs, type StoredLine } from '../months/month-records'
import { countedLines } from '../months/runs'
import { wholeNumbers } from '../profiles/numbers'
import { shownPaidAs } from '../profiles/paid-as'
import { paidUnder } from '../profiles/paid-under'
import { Profiles } from '../profiles/profile-records'
import { seenProfile } from '../profiles/seen-profiles'
import { editedYears } from '../tax-rules/tax-rules'
import { signedWith } from './brand'
import { challansOf } from './challans'
import { whyOthersSign } from './others-sign'
import { sentDocuments } from './withdraw-document'

/** A document as it would go out; numbers stay hidden until somebody issues it. */
export function payDocument(
  call: ReadCall,
  asked: PayDocOrder,
  numbers: 'hidden' | 'whole' = 'hidden',
): PayDoc {
  const stored = call.records(Profiles).need(asked.id)
  // their tax is credited to them once
  if (asked.kind === 'cert' && stored.sameAs)
    refuse(`${everyone(call).nameOf(stored.sameAs)} is on the team: their certificate counts this too.`)
  // Slips are exempt. For certificates this runs before anything is gathered, with hidden numbers
  // as well as whole ones; an empty answer means that the caller may sign.
  const keptBack = asked.kind !== 'slip' && whyOthersSign(call, stored)
  if (keptBack) refuse(keptBack, 'forbidden')
  // With neither month nor payment date in the order, a newest saved month of 2026-10 gives a
  // payment date of 2026-11-01. The code below uses order instead of asked, as only order has both
  // filled in.
  const per = asked.per || lastSaved(call, asked.id)
  // people are paid on the first of the next month, unless somebody says otherwise
  const order = { ...asked, per, paid: asked.paid || monthStart(`${per}-01`, 1) }
  const input = inputFor(call, order, numbers)
  const written = payDocPages(input)
  // The problem comes back as a value, and returning here narrows written to the finished paper.
  if ('problem' in written) return refuse(written.problem)
  // The rows of a slip still cover the year, but its deposits are those of its own month.
  const shown = order.kind === 'slip' ? input.rows.filter(({ m }) => m === order.per) : input.rows
  return {
    ...written,
    to: payEmailOf(call, order.id),
    per: order.per,
    sent: sentDocuments(call, order),
    deposits: shown.map(({ m, tax }) => ({ m, tax, ...(input.challans[m] ?? NO_CHALLAN) })),
  }
}

function inputFor(call: ReadCall, order: PayDocOrder, numbers: 'hidden' | 'whole'): PayDocInput {
  const stored = call.records(Profiles).need(order.id)
  // Any month leads to its whole tax year: 2026-10 and 2027-06 both read 2026-07 to 2027-06.
  const july = fyStartMonth(order.per)
  const months = { from: july, to: monthLater(july, 11) }
  const { signers, images } = signedWith(call)
  const challans = challansOf(call, months)
  const profile = seenProfile(call, stored)
  // The order by month matters, as the cut after the last approved month goes by position. A
  // certificate also reads the lines of the other profiles that paidUnder gives.
  const saved = countedLines(call).find(
    { profile: order.kind === 'cert' ? { in: paidUnder(call)(order.id) } : order.id, month: months },
    { by: 'month' },
  )
  // A line knows only the id of its run. One whose run isn't found here counts as not approved.
  const runs = new Map(
    call
      .records(Runs)
      .find({ month: months })
      .map(run => [run.id, run]),
  )
  const isApproved = ({ run }: StoredLine) => runs.get(run)?.status === 'approved'
  // a certificate ends with the last month that was approved: the next one follows once it is
  const last = order.kind === 'cert' ? saved.findLastIndex(isApproved) : -1
  // With July and September approved and August and October not, last is 2: July to September
  // stay, and August is listed as unapproved. With nothing approved, last is -1 and all saved
  // lines stay.
  const lines = last < 0 ? saved : saved.slice(0, last + 1)
  const rows = lines.map(line => ({
    ...{ id: order.id, m: line.month, name: line.name, tin: '', total: line.total, tax: line.tax },
    ...{ employeePf: line.employeePf, loan: line.loan, amounts: line.amounts },
    ...{ advance: advanceIn(line), apart: apartIn(line) },
  }))
  // For a certificate this is false, and for a slip without a line in that month undefined. Either
  // way approved is undefined, and today's details are used.
  const shown = order.kind === 'slip' && lines.find(({ month }) => month === order.per)
  const approved = shown && isApproved(shown) ? shown : undefined
  return {
    order,
    rows,
    unapproved: lines.flatMap(line => (isApproved(line) ? [] : line.month)),
    challans,
    profile: {
      ...profile,
      ...(numbers === 'whole' && wholeNumbers(call, stored)),
      ...(approved && paidAsThen(call, approved, numbers)),
      ...(order.kind === 'slip' && { start: joinedBefore(call, profile, monthEnd(`${order.per}-01`)) }),
    },
    company: withCountry(
      approved
        ? companyOn(call, approved.fixedOn ?? dayOfMoment(runs.get(approved.run)?.approved?.at ?? ''))
        : companyOnPaper(call),
    ),
    rules: taxRulesFor(order.per, editedYears(call)),
    letterhead: shownLetterhead(call),
    signers: signers ?? { a: NOBODY, b: NOBODY },
    images: { ...images, seal: order.seal ? images.seal : '' },
  }
}

/** A slip that is opened again reads as it did when its month was approved. */
const paidAsThen = (
  call: ReadCall,
  { name, tin, tinShown, paidAs }: StoredLine,
  numbers: 'hidden' | 'whole',
) => ({
  ...(name && { name }),
  ...(tin && { tin: numbers === 'whole' ? call.unseal(tin) : tinShown }),
  ...(paidAs && shownPaidAs(call, paidAs, numbers)),
})

/** The company as it was called and registered then. What nobody had filled in yet was so already. */
function companyOn(call: ReadCall, day: string): LetterCompany {
  // Only tin, reg and address fall back to today's. The name and the rest stay as they were that
  // day, even if empty.
  const now = companyOnPaper(call)
  const then = companyOnPaper(call, companyDetailsOn(call, day))
  return { ...then, tin: then.tin || now.tin, reg: then.reg || now.reg, address: then.address || now.address }
}

/** Banks and embassies abroad read it too. */
const withCountry = (company: LetterCompany): LetterCompany => {
  // 'Road 5, Dhaka' gets the country added; an address that names it in any letter case, or an
  // empty one, is left alone.
  const { address } = company
  return !address || /bangladesh/i.test(address) ? company : { ...company, address: `${address}, Bangladesh` }
}

/** Whoever left and came back had joined another time before. */
function joinedBefore(call: ReadCall, { person, start }: PayProfile, day: string) {
  // With a start of 2026-09 and a slip for 2021-08, former stays from 2019-02-01 and 2021-05-10
  // give 2021-05. If none began by then, start stands. findLast needs the stays in order from
  // oldest to newest.
  const stays = everyone(call).byId.get(person)?.formerStays ?? []
  const isNewer = start > day.slice(0, 7)
  return (isNewer && stays.findLast(({ from }) => from <= day)?.from.slice(0, 7)) || start
}

const NOBODY = { name: '', role: '' }

function lastSaved(call: ReadCall, profile: string) {
  const last = countedLines(call).first({ profile }, { by: 'month', down: true })
  return last?.month ?? refuse('No salary is saved for them yet.')
}

/** Their own as a colleague, else the one in their profile. */
export function payEmailOf(call: ReadCall, id: string) {
  // An empty address of the colleague also falls through to the profile's. The result can still be
  // empty, which documentToSend refuses.
  const { person, email } = call.records(Profiles).need(id)
  return call.member(person)?.email || email
}
