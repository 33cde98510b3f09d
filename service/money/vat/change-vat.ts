/*
 * Writes what people change by hand around VAT: the details of a register record, purchases that
 * aren't in the books, and the company's VAT profile. A record's id is either that of an added
 * purchase, which holds its details itself, or that of a journal, whose details lie in a separate
 * record under the same id. Added purchases count in the month of their invoice date. Changes to
 * the profile keep what held before, so that registers of earlier months can still be drawn up by
 * it.
 */
import { addDays, monthLater, todayBd } from '../../../model/dates'
import type {
  NewVatPurchase,
  VatDetails,
  VatExemption,
  VatProfile,
  VatProfileChange,
} from '../../../model/money/vat'
import { formatMoney } from '../../../model/money-text'
import { changeVatStanding } from '../../compliance'
import type { ChangeCall } from '../../kernel/call'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import { booksOf } from '../books'
import { standingFor } from '../contacts/parties'
import { Parties } from '../contacts/party-records'
import { Journals } from '../ledger/ledger-records'
import { vatBook } from './vat-book'
import { EntryVatDetails, storedProfile, VatPurchases, vatProfile } from './vat-records'
import { fitsBooks } from './weigh-record'

/** Kept beside the entry, which itself never changes. */
export function saveDetails(call: ChangeCall, id: string, details: VatDetails, seen?: number) {
  // The id alone doesn't tell which kind of record it is, so the added purchases are asked first,
  // and what isn't found there is taken for a journal.
  const added = call.records(VatPurchases).get(id)
  if (added?.voided) refuse('This record was voided meanwhile.', 'stale')
  const { rev } = added ?? call.records(EntryVatDetails).get(id) ?? { rev: 0 }
  // Details that nobody filled in yet have revision 0, the same number that the book hands out for
  // them. A caller that sends no revision skips this check.
  if (seen !== undefined && seen !== rev)
    refuse('Somebody else filled this in meanwhile. Close it and open it again to go on from there.', 'stale')
  if (added) {
    // A new invoice date can move the purchase into another month's registers, so the month is
    // worked out again with each save.
    call.records(VatPurchases).change(id, { ...details, month: monthOfPurchase(call, details) })
    return
  }
  const journal = call.records(Journals).need(id)
  // The amounts are taken from the register rather than the journal, as a credit note has its sign
  // turned there. An entry that isn't in that month's registers, such as one without VAT, is
  // refused.
  const record = vatBook(call, journal.date.slice(0, 7)).docs.find(one => one.id === id)
  if (!record) return refuseUnseen()
  const { value_p, vat_p } = record
  if (!fitsBooks({ ...details, value_p, vat_p }))
    refuse(
      `The books have ${formatMoney(value_p)} and VAT ${formatMoney(vat_p)}. Let the lines come to the same.`,
    )
  // The address and numbers also go to the contact below, from where other entries without details
  // of their own are filled in.
  call.records(EntryVatDetails).put({ id, ...details })
  const party = standingFor(call)(journal.party)
  if (party)
    call.records(Parties).change(party, {
      forVat: { address: details.cp_address, bin: details.cp_bin, nid: details.cp_nid },
    })
}

export function addPurchase(call: ChangeCall, { side: _side, kind: _kind, ...details }: NewVatPurchase) {
  call.records(VatPurchases).add({ ...details, month: monthOfPurchase(call, details), voided: null })
}

/**
 * Days are ISO text, so comparing them as strings orders them by time, and the first seven
 * characters are the month.
 */
function monthOfPurchase(call: ChangeCall, { issued_on }: VatDetails) {
  if (!issued_on) return refuse('Pick the date of the invoice: it says in which month the purchase counts.')
  if (issued_on > todayBd(call.now)) refuse('Pick today or an earlier day.')
  return issued_on.slice(0, 7)
}

/**
 * The purchase stays on record with who voided it, when and why; the registers pass over it.
 */
export function voidPurchase(call: ChangeCall, id: string, why: string) {
  const purchase = call.records(VatPurchases).get(id)
  if (!purchase) return refuse('This record is from the books. Undo its entry in Money.')
  if (purchase.voided) refuse('This record was voided already.', 'stale')
  const voided = { by: call.me.id, at: call.now.toISOString(), why }
  call.records(VatPurchases).change(id, { voided }, why)
}

export function saveProfile(call: ChangeCall, { exemption, status, kind }: VatProfileChange) {
  if (exemption?.to && exemption.to < exemption.from) refuse('The exemption ends before it begins.')
  storedProfile.save(call, {
    ...{ kind, earlier: kindsBefore(call, kind) },
    ...(exemption !== undefined && exempted(call, exemption)),
  })
  changeVatStanding(call, status)
}

/** Days that are over keep the exemption of their time, unless this only puts right what was said of it. */
function exempted(call: ChangeCall, next: VatExemption | null) {
  // Replaced on 10 August, an earlier exemption is kept as it was, since the one that began last
  // decides. Ended on that day without a successor, it is kept with 9 August as its last day at
  // the latest.
  const { exemption: now, exemptBefore = [], exemptSince = '' } = storedProfile.get(call)
  const today = todayBd(call.now)
  if (now && next && isSameExemption(now, next)) return { exemption: next }
  // An exemption that was itself entered today has no day behind it, so it is replaced without
  // being kept.
  const before = [...exemptBefore, ...(now && exemptSince !== today ? [now] : [])]
  return next
    ? { exemption: next, exemptBefore: before, exemptSince: today }
    : { exemption: null, exemptBefore: before.flatMap(one => endedBefore(one, today)) }
}

/** A renewal under the same SRO begins after the end. */
const isSameExemption = (now: VatExemption, next: VatExemption) =>
  now.sro === next.sro && (!now.to || next.from <= now.to)

/**
 * One that would begin on `day` or later has nothing left before it and drops out. An end that was
 * already earlier stays.
 */
function endedBefore(exemption: VatExemption, day: string) {
  const last = addDays(day, -1)
  const to = exemption.to && exemption.to < last ? exemption.to : last
  return exemption.from <= to ? [{ ...exemption, to }] : []
}

/** Months that are over keep their registers, unless the books only began since. */
function kindsBefore(call: ChangeCall, next: VatProfile['kind']) {
  const { earlier = [] } = storedProfile.get(call)
  const { kind } = vatProfile(call)
  const { switchedOn } = booksOf.get(call)
  // A change in August 2026 notes the old kind as lasting to 2026-07. A second change in August
  // adds nothing, as that month is already the last one noted.
  const to = monthLater(todayBd(call.now), -1)
  const isNew = kind !== next && switchedOn && switchedOn.slice(0, 7) <= to && earlier.at(-1)?.to !== to
  return isNew ? [...earlier, { kind, to }] : earlier
}
