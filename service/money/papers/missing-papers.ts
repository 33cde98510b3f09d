/*
 * Finds the papers the books still need, and asks colleagues for them. Statements, receipts and
 * agreements are each found in their own way but end up as the same kind of need, whose key names
 * the record the paper belongs to. Nothing is stored about a need: it is worked out again from its
 * key when one record is looked at or somebody is asked, so it vanishes once the paper is there.
 * Months that are closed ask for nothing more, while agreements don't depend on months.
 */
import { monthYear, shortDay, todayBd } from '../../../model/dates'
import { lacksEvidence } from '../../../model/money/evidence'
import { FOUNDER_KINDS } from '../../../model/money/founder'
import type { DocumentGap, MissingPapers, RecordLink } from '../../../model/money/papers'
import { isCashBox } from '../../../model/money/place'
import { defaultProofKind, PROOF_KIND_LABELS, type ProofKind } from '../../../model/money/proof'
import { RECORDS_MONEY } from '../../../model/money/rights'
import type { Poisha } from '../../../model/poisha'
import { plural, pluralWord } from '../../../model/words'
import { askedFor, linkedTo, requestDocument } from '../../documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { RECEIPT_OVER } from '../books'
import { monthOf, statusOf } from '../close/month-records'
import { evidenceIn, placeMonthId } from '../close/place-months'
import { closeMonths } from '../close/seen-months'
import { allParties, partyNames } from '../contacts/parties'
import { DOCUMENT_TYPES } from '../entries/proofs'
import { type Journal, Journals } from '../ledger/ledger-records'
import { Payments } from '../ledger/payments'
import { founderMoney } from '../owners/founder-money'
import { Instruments } from '../owners/founder-records'
import { Places } from '../places/place-records'
import { HAVE_NO_BILL } from './proven-entry'

/**
 * Only the newest 12 open months are looked at, which also limits how far back receipts are
 * searched.
 */
const MOST_MONTHS = 12
const MOST_RECEIPTS = 50

interface Need {
  key: RecordLink
  title: string
  why: string
  kind: ProofKind
  /** the colleague who most likely has it */
  who: string
  amount_p?: Poisha
  /**
   * Set where the place has a holder who gave no consent: only the holder is asked for the paper,
   * and only they can add it.
   */
  holder_only?: boolean
}

interface ReceiptNeed extends Need {
  date: string
  amount_p: Poisha
}

/** What the months that are still open need: statements, receipts of larger payments, and papers of founder money. */
export function missingPapers(call: ReadCall): MissingPapers {
  const months = openMonths(call)
  const needs = [
    ...missingStatements(call, months),
    ...missingReceipts(call, months),
    ...founderMoney(call).instruments.flatMap(({ id }) => founderNeed(call, id) ?? []),
  ]
  return { items: needs.map(need => shownNeed(call, need)), can: { ask: hasRight(call, RECORDS_MONEY) } }
}

/** The last one first. */
export const openMonths = (call: ReadCall) =>
  closeMonths(call)
    .months.filter(({ status }) => status !== 'closed')
    .slice(0, MOST_MONTHS)
    .map(({ id }) => id)

export function missingFrom(call: ReadCall, record: RecordLink) {
  // No need means the paper has arrived or the record doesn't call for one; both give null.
  const need = needOf(call, record)
  return need ? shownNeed(call, need) : null
}

export function askForPaper(
  call: ChangeCall,
  record: RecordLink,
  { people, note }: { people: string[]; note: string },
) {
  // The need is worked out again, since the paper may have come in after the page was opened.
  const { kind, title, who, holder_only } =
    needOf(call, record) ?? refuse('This isn’t missing any more.', 'stale')
  const { byId, nameOf } = everyone(call)
  if (people.some(id => !byId.get(id)?.signIn)) refuse('Pick colleagues who use the app.')
  // One other name in the list is enough to refuse the whole request, even if the holder is on it
  // too.
  if (holder_only && people.some(id => id !== who))
    refuse(`Only ${nameOf(who)} is asked about their own account.`, 'forbidden')
  const asked = new Set(askedFor(call, record))
  // Whoever was asked before isn't asked twice: with A asked already, a request to A and B goes to
  // B alone. If nobody is left, no request is made and `asked` is false.
  const others = people.filter(id => !asked.has(id))
  if (others.length)
    requestDocument(call, { people: others, type: DOCUMENT_TYPES[kind], title, note, due: '', need: record })
  return { asked: others.length > 0 }
}

function shownNeed(
  call: ReadCall,
  { key, title, why, who, amount_p, holder_only = false }: Need,
): DocumentGap {
  const { nameOf } = everyone(call)
  const isMine = who === call.me.id
  return {
    ...{ key, title, why, amount_p, holder_only },
    can_add: hasRight(call, RECORDS_MONEY) && (!holder_only || isMine),
    asked: askedFor(call, key).map(id => ({ person_name: nameOf(id) })),
    who: who && !isMine ? [{ id: who, name: nameOf(who) }] : [],
  }
}

function needOf(call: ReadCall, record: RecordLink) {
  const [kind, id = '', month = ''] = record.split(':')
  // The month is the third part of the key, so this relies on `placeMonthId` joining place and
  // month with a colon. All statements missing in that month are worked out, and the one with the
  // very same key is picked.
  if (kind === 'acc_month') return missingStatements(call, [month]).find(({ key }) => key === record)
  if (kind === 'acc_journal') return receiptNeed(call, call.records(Journals).need(id))
  return kind === 'acc_instrument' ? founderNeed(call, id) : undefined
}

/** Banks send them once a month is over. */
function missingStatements(call: ReadCall, months: string[]): Need[] {
  // The running month is left out: on any day in May, April is the latest month that can lack a
  // statement.
  const past = months.filter(month => month < monthOf(todayBd(call.now)))
  const squareOf = evidenceIn(call, past)
  const places = call
    .records(Places)
    .find()
    .filter(({ kind }) => !isCashBox(kind))
  return past.flatMap(month =>
    places.flatMap(({ id, name, holder, consent }): Need[] => {
      const { s, missing } = squareOf(id, month)
      // The judgement rests on the state of the square; the number of missing payments only goes
      // into the explanation.
      if (!lacksEvidence(s)) return []
      return [
        {
          key: `acc_month:${placeMonthId(id, month)}`,
          title: `Statement of ${monthYear(month)} · ${name}`,
          why: `${plural(missing, 'payment')} ${pluralWord(missing, 'has', 'have')} no evidence`,
          ...{ kind: 'statement', who: holder, holder_only: Boolean(holder) && !consent },
        },
      ]
    }),
  )
}

/** Newest first; those of months that closed are settled. */
function missingReceipts(call: ReadCall, months: string[]) {
  const found: ReceiptNeed[] = []
  // Months come newest first, so the last is the oldest open one. With May and March open, the
  // search starts on 1 March; entries of a closed April are sorted out in `receiptNeed`.
  const from = months.at(-1)
  let after: string | undefined
  do {
    // With no open month there is no start date, and without one the search would run through all
    // the books.
    if (!from) break
    const page = call.records(Journals).page({
      where: { date: { from: `${from}-01` }, amount: { from: RECEIPT_OVER } },
      ...{ by: 'date', down: true, ...(after && { after }) },
    })
    found.push(...page.items.flatMap(journal => receiptNeed(call, journal) ?? []))
    // Many entries of a page may need no receipt, so pages are read until 50 needs are found or
    // the entries run out. The last page can overshoot, hence the cut below.
    after = page.next
  } while (after && found.length < MOST_RECEIPTS)
  return found.slice(0, MOST_RECEIPTS)
}

function receiptNeed(
  call: ReadCall,
  { id, date, amount, dir, intent, what, no, by }: Rec<Journal>,
): ReceiptNeed | undefined {
  // Amount and month are tested here again although the search narrows them already, because
  // `needOf` comes with a single entry that passed no such search. An amount of exactly
  // `RECEIPT_OVER` does need a receipt.
  if (
    amount < RECEIPT_OVER ||
    dir === 'move' ||
    HAVE_NO_BILL.includes(intent) ||
    // its agreement says what it was
    intent === 'owner_put_in' ||
    statusOf(call, monthOf(date)) === 'closed'
  )
    return undefined
  // An entry without a payment record gives undefined here, which also differs from `none`, so it
  // needs no receipt.
  if (call.records(Payments).get(id)?.proven !== 'none') return undefined
  const kind = defaultProofKind(intent, dir)
  return {
    ...{ key: `acc_journal:${id}`, kind, who: by, amount_p: amount, date },
    title: `${PROOF_KIND_LABELS[kind]} · ${what}`,
    why: `${no} of ${shortDay(date)} has no proof`,
  }
}

function founderNeed(call: ReadCall, id: string): Need | undefined {
  const key = `acc_instrument:${id}` as const
  const { kind, party, removed } = call.records(Instruments).need(id)
  // Only entries that weren't undone count. An agreement is asked for once money came in, and no
  // longer when any paper is linked to it.
  const received = call.records(Journals).count({ source: id, reversedBy: '' })
  if (removed || !received || linkedTo(call, key, 1).length) return undefined
  return {
    ...{ key, kind: 'agreement', who: allParties(call).get(party)?.person ?? '' },
    title: `Agreement · ${FOUNDER_KINDS[kind].label} from ${partyNames(call)(party)}`,
    why: 'It says whether the money is paid back, and when',
  }
}
