import { addDays, daysBetween, daysOf, monthEnd, shortDate } from '../../../model/dates'
import { FOUNDER_KINDS } from '../../../model/money/founder'
import type { ProofCheck, ProvenRecord, RecordLink } from '../../../model/money/papers'
import { poisha } from '../../../model/poisha'
import { plural } from '../../../model/words'
import { type Document, linkedTo, versionIds } from '../../documents'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { isClosed } from '../close/month-records'
import { partyNames } from '../contacts/parties'
import { proofKinds } from '../entries/proofs'
import { CASH_ACCOUNTS, type Journal, Journals, Lines } from '../ledger/ledger-records'
import { isBill } from '../ledger/payments'
import { Instruments } from '../owners/founder-records'
import { carries, type PaperFacts, paperFacts } from './paper-facts'
import { isRefused } from './refused-links'

/** So sure that nobody needs to look: the number on the paper is that of the record. */
export const CERTAIN = 90

/**
 * What in the books a paper most likely proves, the surest first: an entry, also that of an invoice, or what a founder put
 * in. Left out is what it proves already, and what somebody said it doesn't prove.
 */
export function provenBy(call: ReadCall, document: Rec<Document>): ProvenRecord[] {
  const paper = paperFacts(document)
  if (!PROVING.includes(paper.type)) return []
  const found = [
    ...entriesLike(call, paper).flatMap(entry => weigh(call, paper, entry)),
    ...agreedIn(call, paper),
  ]
  // most papers prove nothing that is here yet
  if (!found.length) return []
  const versions = versionIds(call, document.id)
  const isSettled = (record: RecordLink) =>
    linkedTo(call, record).some(id => versions.includes(id)) ||
    versions.some(id => isRefused(call, record, id))
  return found
    .sort((one, other) => other.confidence - one.confidence)
    .filter(({ record }, at, all) => all.findIndex(one => one.record === record) === at && !isSettled(record))
}

const AGREEMENTS = ['deal', 'resolution', 'share_paper']
/** What other papers say, the books don't hold. */
export const PROVING = ['bill', 'invoice', 'challan', ...AGREEMENTS, 'other']

/** What is paid each month has a bill of the same amount each month. */
const FAR = 20
/** The same number in another year is somebody else's. */
const YEAR = 366

function entriesLike(call: ReadCall, paper: PaperFacts): Rec<Journal>[] {
  const { type, day, amount, foreign, number } = paper
  const journals = call.records(Journals)
  const near = { from: addDays(day, -FAR), to: addDays(day, FAR) }
  const found = [
    ...(number ? journals.find({ ref: { in: [number, number.toUpperCase(), number.toLowerCase()] } }) : []),
    ...(amount ? journals.find({ date: { in: daysOf(near.from, near.to) }, amount }) : []),
    ...(amount ? paidLessTax(call, near).filter(entry => billed(entry) === amount) : []),
    ...(foreign ? paidAbroad(call, near, foreign.fc) : []),
  ]
  return [...new Map(found.map(entry => [entry.id, entry])).values()].filter(
    ({ dir, date, shape, intent, reversedBy }) =>
      !reversedBy &&
      !UNPROVEN.includes(shape) &&
      !HAVE_NO_BILL.includes(intent) &&
      Math.abs(daysBetween(day, date)) < YEAR &&
      (dir === 'out' || !['bill', 'challan'].includes(type)),
  )
}

/** They say what the books knew already. */
const UNPROVEN = ['opening', 'reversal', 'terms', 'loan', 'salary']

/** The sheet of a month or the bank's own statement says what these were. */
export const HAVE_NO_BILL = ['salary', 'bank_charge', 'interest_in']

/** A supplier's bill names all that was due, also where tax was kept and less was paid. */
const billed = ({ amount, card }: Journal) =>
  poisha(amount + (card?.deducted === false ? 0 : (card?.tds_p ?? 0) + (card?.vds_p ?? 0)))

function paidLessTax(call: ReadCall, { from, to }: { from: string; to: string }) {
  const known = taxKeptIn(call)
  return [...new Set(daysOf(from, to).map(day => day.slice(0, 7)))].flatMap(month => {
    const entries = known.get(month) ?? withTaxKept(call, month)
    known.set(month, entries)
    return entries.filter(({ date }) => from <= date && date <= to)
  })
}

/** By month: hundreds of papers ask for the same. */
const taxKeptIn = keptWhile([Journals], () => new Map<string, Rec<Journal>[]>())

function withTaxKept(call: ReadCall, month: string) {
  const date = { from: `${month}-01`, to: monthEnd(`${month}-01`) }
  const kept = call.records(Lines).find({ account: { in: ['2120', '2130'] }, date })
  return call.records(Journals).find({ id: { in: kept.map(({ journal }) => journal) } })
}

/** The bank turned it into taka, and the paper says what it was before. */
function paidAbroad(call: ReadCall, date: { from: string; to: string }, fc: number) {
  const moved = call.records(Lines).find({ account: { in: CASH_ACCOUNTS }, date, fc: { in: [fc, -fc] } })
  return call.records(Journals).find({ id: { in: moved.map(({ journal }) => journal) } })
}

function weigh(call: ReadCall, paper: PaperFacts, entry: Rec<Journal>): ProvenRecord[] {
  const { date, party, amount, ref } = entry
  const name = partyNames(call)(party)
  const fits = {
    number: carries(paper, ref),
    amount: isOfAmount(call, paper, entry),
    name: Boolean(party) && paper.names(name),
  }
  const apart = Math.abs(daysBetween(paper.day, date))
  const confidence = confidenceIn(fits, paper, apart)
  if (!confidence) return []
  const { record, label, isProven } = recordOf(call, entry)
  const when = apart ? `${plural(apart, 'day')} apart` : 'on the same day'
  const same = [fits.number && 'number', fits.amount && 'amount'].filter(Boolean).join(' and ')
  return [
    {
      ...{ record, label, date, amount_p: amount },
      confidence: isProven ? confidence - 20 : confidence,
      reason: `The same ${same}, ${when}`,
      waits: !isProven && !isClosed(call, date),
      checks: [
        check('number', paper.number && ref ? fits.number : null, 'The numbers are the same'),
        check('amount', paper.amount || paper.foreign ? fits.amount : null, 'The amounts are the same'),
        ...(party ? [check('name', fits.name || null, `It names ${name}`)] : []),
        check('waits', !isProven, 'Nothing else proves it yet'),
      ],
    },
  ]
}

function isOfAmount(call: ReadCall, { amount, foreign }: PaperFacts, entry: Rec<Journal>) {
  if (!foreign) return amount !== undefined && [entry.amount, billed(entry)].includes(amount)
  const lines = call.records(Lines).find({ journal: entry.id })
  return lines.some(({ cur, fc }) => cur === foreign.cur && Math.abs(fc) === foreign.fc)
}

const check = (key: string, ok: boolean | null, label: string): ProofCheck => ({ key, ok, label })

/** In percent; 0 where chance explains as much. */
function confidenceIn(
  fits: { number: boolean; amount: boolean; name: boolean },
  { amount, foreign }: PaperFacts,
  apart: number,
) {
  if (fits.number && (fits.amount || (fits.name && !amount && !foreign))) return 95
  if (fits.amount) return (fits.name ? 85 : 70) - Math.min(10, apart)
  // paid in parts, or the amount was read wrongly
  return fits.number && fits.name ? 70 : 0
}

/** What a founder put in is proven by its terms. */
function recordOf(call: ReadCall, { id, shape, source, no, date, what, text }: Rec<Journal>) {
  if (shape === 'founder') return linkedRecord(call, `acc_instrument:${source}`, what)
  return {
    record: `acc_journal:${id}` as const,
    label: shape === 'invoice' ? what : `Entry ${no}, ${shortDate(date)}: ${text || what}`,
    isProven: proofKinds(call, id).some(isBill),
  }
}

const linkedRecord = (call: ReadCall, record: RecordLink, label: string) => ({
  ...{ record, label },
  isProven: linkedTo(call, record, 1).length > 0,
})

/** An agreement names the founder, and seldom what has come in by now. */
function agreedIn(call: ReadCall, { type, names }: PaperFacts): ProvenRecord[] {
  if (!AGREEMENTS.includes(type)) return []
  const nameOf = partyNames(call)
  return call
    .records(Instruments)
    .find()
    .filter(({ removed, party }) => !removed && names(nameOf(party)))
    .map(({ id, kind, party }) => {
      const name = nameOf(party)
      const { isProven, ...record } = linkedRecord(
        call,
        `acc_instrument:${id}`,
        `${FOUNDER_KINDS[kind].label} · ${name}`,
      )
      return {
        ...{ ...record, date: '', waits: !isProven, reason: `It names ${name}` },
        confidence: isProven ? 45 : 65,
        checks: [
          check('name', true, `It names ${name}`),
          check('waits', !isProven, 'Nothing else proves it yet'),
        ],
      }
    })
}
