/*
 * Works out what saving an entry would do, without writing anything. previewEntry has buildEntry
 * turn the card into lines, then derives effects, warnings, visible lines and suggested amounts
 * from that one result. When an entry is being edited, the lines it already has in the books are
 * loaded once and handed to each step that reads balances, so the old version is not counted next
 * to the new one. The warnings are only texts for the user to weigh.
 */
import { shortDate } from '../../../model/dates'
import { accountLabel, KEPT_THINGS } from '../../../model/money/chart'
import type { EntryCard, EntryPreview, PreviewLine } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import { isExport } from '../../../model/money/vat'
import { formatMoney } from '../../../model/money-text'
import { partOf, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { monthWarning } from '../close/month-warning'
import { Parties } from '../contacts/party-records'
import { paidBackWarning, toGetBack } from '../invoices/free-ahead'
import { openInvoicesOf } from '../invoices/open-invoices'
import { balances, netOf } from '../ledger/balances'
import { Journals, type Line } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'
import { heldWithout, replacedLines } from '../ledger/replaced-lines'
import { Places } from '../places/place-records'
import { rateOn } from '../rates/rates'
import { claimObstacle } from '../vat/unclaimable'
import { owesVat } from '../vat/usual-vat'
import { type BuiltEntry, buildEntry } from './build-entry'
import { effectsOf } from './effects'
import { suggestKept } from './suggest-kept'

/**
 * Counted out of 10,000, like the `vat_bp` that suggestKept hands to partOf, so 1500 is 15%.
 */
const VAT_ON_SERVICES = 1500

/** What an entry would do to the books, worked out as its save does it. */
export function previewEntry(
  call: ReadCall,
  intent: IntentId,
  card: EntryCard,
  date: string,
  replaces = '',
): EntryPreview {
  const replaced = replacedLines(call, replaces)
  const built = buildEntry(call, intent, card, date, person => knownParty(call, person), replaced)
  // Lines that net to zero, such as settleFounderMoney can return, are hidden here but still reach
  // the effects and warnings. suggestKept gets the built amount in place of the one on the card.
  return {
    effects: effectsOf(call, built.lines, replaced),
    warnings: [
      ...warningsOf(call, built, { date, replaces, replaced, stood_p: card.stood_p }),
      ...vatWarning(call, built, card, date),
    ],
    lines: built.lines.filter(({ net }) => net).map(line => shownLine(call, line)),
    suggest: {
      ...suggestions(call, card, built, date),
      ...suggestKept(call, built.intent, { ...card, amount_p: built.amount }, date),
    },
  }
}

/**
 * Only looks the person up, as a preview must not write. Somebody without a party record gives an
 * empty id instead of a refusal.
 */
const knownParty = (call: ReadCall, person: string) => call.records(Parties).first({ person })?.id ?? ''

/** A side by its account; where money lies, by the place itself. */
export const shownLine = (
  call: ReadCall,
  { account, place, net, cur = 'BDT', fc = 0, rate = '' }: LineDraft,
): PreviewLine => ({
  ...{ code: account, cur, rate },
  label: (place && call.records(Places).get(place)?.name) || accountLabel(account),
  dc: net > 0 ? 'D' : 'C',
  amount_p: poisha(Math.abs(net)),
  cur_amount_p: Math.abs(fc),
})

function suggestions(call: ReadCall, card: EntryCard, built: BuiltEntry, date: string) {
  // A card whose place is not found counts as taka, so it gets neither a rate nor the note that
  // one is missing.
  const currency = call.records(Places).get(card.place_id)?.currency ?? 'BDT'
  const rate = currency === 'BDT' ? undefined : rateOn(call, currency, date)
  // Asked even when no VAT was typed, while vatWarning speaks up only once the card has some.
  const vat_why = unclaimable(call, built, date)
  return {
    ...(vat_why && { vat_why }),
    ...(rate && { rate }),
    ...(currency !== 'BDT' && !rate && { rate_why: 'No rate is known for this day' }),
    rc_vat_p: partOf(built.amount, VAT_ON_SERVICES),
  }
}

function warningsOf(
  call: ReadCall,
  { place, lines, intent, amount, party }: BuiltEntry,
  {
    date,
    replaces,
    replaced,
    stood_p,
  }: { date: string; replaces: string; replaced: Line[] } & Pick<EntryCard, 'stood_p'>,
) {
  // What the place would hold afterwards: its balance without the replaced lines, plus the new
  // line. If it holds 10,000 after an old payment of 3,000 that now becomes 15,000, this is 13,000
  // - 15,000 = -2,000, and isShort warns.
  const left =
    heldWithout(call, place.id, replaced).net + (lines.find(line => line.place === place.id)?.net ?? 0)
  // Without these ids, an entry being edited would be reported as a duplicate of itself.
  const gone = new Set([replaces, ...replaced.map(({ journal }) => journal)])
  // Personal accounts may stand below zero, and money coming in brings no such warning even if the
  // place stays negative.
  const isShort = place.kind !== 'personal' && intent.dir !== 'in' && left < 0
  // Neither the party nor the intent is compared, so equal payments to two people on one day also
  // raise the question. Entries that were reversed, and the reversals themselves, do not count.
  const same = call
    .records(Journals)
    .find({ date, amount })
    .find(
      entry =>
        entry.place === place.id &&
        entry.dir === intent.dir &&
        !gone.has(entry.id) &&
        !entry.reversedBy &&
        !entry.reverses,
    )
  // Stays empty for outgoing money and for an unknown party, which silences every warning about
  // open invoices below.
  const open = intent.dir === 'in' && party ? openInvoicesOf(call, party) : []
  const hasOpenInvoices = open.length > 0
  const isAhead = lines.some(({ account }) => account === '2210')
  // A negative net is a credit, as in shownLine; a debit on a sales account, which takes a sale
  // back, does not count.
  const isSale = lines.some(({ account, net }) => SOLD_ACCOUNTS.includes(account) && net < 0)
  const beyond =
    intent.dir === 'out' && isAhead && party && paidBackWarning(amount, toGetBack(call, party, replaced))
  return [
    ...monthWarning(call, date),
    ...(hasOpenInvoices && intent.id === 'customer_paid'
      ? [
          'This pays their open invoices, the oldest first. To pay a certain one, record the payment on that invoice.',
        ]
      : []),
    ...(hasOpenInvoices && place.kind === 'personal' && isAhead
      ? ['This pays their open invoices, the oldest first.']
      : []),
    ...(place.kind !== 'personal' && isAhead && open.some(({ issuedOn }) => issuedOn >= date)
      ? [`This pays their open invoices of ${shortDate(date)} and later, the oldest first.`]
      : []),
    ...(beyond ? [beyond] : []),
    ...(hasOpenInvoices && isSale
      ? [`This customer has open invoices. A payment of one is no new sale: ${howToPay(place)}`]
      : []),
    ...(same ? [`${same.no} has the same amount on this day: ${same.what}. Is this another one?`] : []),
    ...(isShort ? [`${place.name} would stand at ${formatMoney(poisha(left))}.`] : []),
    ...lines.flatMap(line => tookTooMuch(call, line, replaced)),
    ...(isExport(place.currency) && owesVat(call, date) && isSale
      ? [`A sale paid in ${place.currency} counts as an export, which is zero-rated.`]
      : []),
    ...(intent.id === 'other_in' &&
    stood_p === undefined &&
    lines.some(({ account }) => KEPT_THINGS.includes(account))
      ? [SOLD_FOR_OTHER]
      : []),
    ...(intent.id === 'director_took'
      ? ['Company law limits what a director may owe the company: ask your accountant.']
      : []),
    ...(intent.id === 'personal_account'
      ? ['A cost paid from a personal account may not be tax-deductible.']
      : []),
  ]
}

/** Nobody sells more of their machines than they have. */
function tookTooMuch(call: ReadCall, { account, net }: LineDraft, replaced: Line[]) {
  // Only a credit can take too much off, and only on the accounts in KEPT_THINGS.
  if (net >= 0 || !KEPT_THINGS.includes(account)) return []
  // The old lines come off the balance before the new one goes on. With 50,000 in the books after
  // an old credit of 20,000, a new credit of 80,000 leaves 50,000 + 20,000 - 80,000 = -10,000.
  const gone = netOf(replaced.filter(line => line.account === account))
  const left = netOf(balances(call, { accounts: [account] })) - gone + net
  return left < 0
    ? [
        `${accountLabel(account)} would stand at ${formatMoney(poisha(left))}: this takes off more than the books have for it.`,
      ]
    : []
}

/**
 * Shown only while `stood_p` is undefined; a zero is an answer too, and ends the question.
 */
const SOLD_FOR_OTHER =
  'All of it comes off what the books have for such things. Say at what they still had this one, and the rest is a gain or a loss.'

const howToPay = ({ kind }: BuiltEntry['place']) =>
  kind === 'personal'
    ? 'pick “Paid ahead by customers”, which pays their open invoices first.'
    : 'record it as “A customer paid what they owed”.'

function vatWarning(call: ReadCall, built: BuiltEntry, card: EntryCard, date: string) {
  // An `rc_vat_p` counts only while the card says reverse charge, so an amount left in that field
  // does not warn by itself.
  const hasVat = card.vat_p || (card.foreign === 'reverse_charge' && card.rc_vat_p)
  const why = hasVat && unclaimable(call, built, date)
  return why ? [why] : []
}

function unclaimable(call: ReadCall, { intent: { dir, asks } }: BuiltEntry, date: string) {
  // Matters only for money going out under an intent that asks for VAT; otherwise claimObstacle is
  // not even called.
  const obstacle = dir === 'out' && asks.includes('vat') && claimObstacle(call, date)
  return obstacle ? `${obstacle}, so nobody gives this VAT back: it is part of the cost.` : undefined
}
