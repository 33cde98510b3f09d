/*
 * Proposes what to do with a bank line, from what the books already know. `suggester` prepares the
 * lookups once and returns a function that is asked line by line. That function first looks for
 * entries that are in the books already, and only without any does it ask the other finders, whose
 * order is their rank. What can't be done with the line or was refused before is dropped, VAT is
 * filled in, and the first proposal left becomes the suggestion with the next ones as
 * alternatives. The function remembers which entries it has offered, so its answers depend on the
 * lines asked before.
 */
import { shortDate } from '../../../model/dates'
import {
  type BankSuggestion,
  categoryIntent,
  proposalText,
  type SortProposal,
} from '../../../model/money/bank-review'
import { CONFIRMED, type NewRule, tellingWords } from '../../../model/money/bank-rule'
import { accountLabel } from '../../../model/money/chart'
import { DEPOSITS } from '../../../model/money/intents'
import { type PaidPart, type PayableItem, spreadPayment } from '../../../model/money/open-items'
import { poisha, totalOf } from '../../../model/poisha'
import { remembered } from '../../../model/remembered'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import type { Rec } from '../../kernel/store/kind'
import { partyNames, standingFor } from '../contacts/parties'
import { expectedArrivals } from '../invoices/arrivals'
import type { StoredInvoice } from '../invoices/invoice-records'
import { latestOpenInvoices, openInvoicesOf } from '../invoices/open-invoices'
import { type Journal, Journals } from '../ledger/ledger-records'
import { placeOf } from '../places/place-records'
import { usualVat } from '../vat/usual-vat'
import { likeEntries, otherSides } from './bank-links'
import { type BankLine, BankLines, dirOf, type Rule } from './bank-records'
import { isNamedIn, namedAmong } from './named-in'
import { expectedPayments, seenItem } from './open-items'
import { salaryFinder } from './paid-salaries'
import { taxFinder } from './paid-tax'
import { paidTogether, together } from './paid-together'
import { senderOf } from './party-keys'
import { invoiceItem, invoiceKey, owedToOthers } from './payable'
import { isRefused } from './refused-proposals'
import { knownRules, rulesFor } from './rules'
import { chosenVat, movedBy, vatAsOthers } from './vat-of'

interface Found extends Pick<BankSuggestion, 'confidence' | 'reason' | 'proposal'> {
  /** so sure that nobody needs to look */
  certain?: { how: 't1' | 't2' | 'rule'; rule: string }
  /** a rule says so, or a model, which may be wrong each time */
  noRule?: true
}

type Suggested = Found & BankSuggestion

export function seenSuggestion(found: Suggested | undefined): BankSuggestion | undefined {
  if (!found) return undefined
  // Takes off the two marks that are no part of a `BankSuggestion`.
  const { certain: _certain, noRule: _noRule, ...suggestion } = found
  return suggestion
}

const MOST = 4

/** What a line most likely is, judged by what is in the books; the surest first. */
export function suggester(call: ReadCall) {
  // These are worked out once and shared by all lines that the returned function gets, so that a
  // long statement doesn't repeat the work for each.
  const items = expectedPayments(call)
  const rules = knownRules(call)
  const arrivals = expectedArrivals(call)
  const named = namedAmong(latestOpenInvoices(call))
  const debts = owedToOthers(call)
  const salaryIn = salaryFinder(call)
  const taxIn = taxFinder(call)
  const togetherFor = paidTogether(call)
  const sortedLike = remembered((like: string) => sortedAlike(call, like))
  // Lives as long as the suggester does and spans all its lines.
  const offered = new Set<string>()
  return (line: Rec<BankLine>): Suggested | undefined => {
    // of two equal payments, each line has its own
    const like = likeEntries(call, line).sort(
      (one, other) => Number(offered.has(one.id)) - Number(offered.has(other.id)),
    )
    // With entries A and B both fitting two equal lines, the first line puts A in front and marks
    // it. For the second line the sort moves A behind B, so B is offered.
    if (like[0]) offered.add(like[0].id)
    // A single entry with the amount is sure. With several, each is only likely, as the amount
    // doesn't tell which one it is.
    const alike = like.map(
      (entry, _at, { length }): Found => ({
        confidence: length === 1 ? 'sure' : 'likely',
        reason: `${entry.no} of ${shortDate(entry.date)} has the same amount.`,
        proposal: { label: `In the books: ${entry.what}`, decision: { kind: 'link', journal_id: entry.id } },
      }),
    )
    // Fetched here because two finders below need it. Nothing sorts the finders' results by
    // confidence afterwards, so moving a finder in the list changes which proposal wins.
    const before = sortedLike(line.like)
    // what is in the books already isn't booked once more
    const found = alike.length
      ? alike
      : [
          ...paysInvoice(call, line, arrivals),
          ...paysNamed(call, line, named),
          ...expectedFor(line, items),
          ...movedBetween(call, line),
          ...paysAllOwed(line, debts),
          ...paysTax(taxIn(line)),
          ...paysSalary(salaryIn(line)),
          ...fromSender(call, line, debts),
          ...owedAsBefore(call, line, { before, debts }),
          ...byRules(call, rules, line),
          ...asBefore(call, line, before),
          ...asRead(line),
          // several can come to an amount by chance
          ...linksTogether(togetherFor(line)),
        ]
    const isOwn = placeOf(call, line.place).kind === 'personal'
    // VAT is filled in before twins are dropped, so proposals are compared in the form in which
    // they are shown.
    const possible = found
      .filter(one => canGo(one, line, isOwn) && !isRefused(call, line.id, one.proposal.decision))
      .map(one => withVat(call, one, line))
    // When nothing is left, `first` is undefined and so is the whole suggestion.
    const [first, ...others] = withoutTwins(possible)
    return (
      first && {
        ...first,
        alternatives: others.slice(0, MOST).map(({ proposal }) => proposal),
        can_repeat:
          first.proposal.decision.kind === 'category' &&
          !first.noRule &&
          tellingWords(line.description).length > 0,
      }
    )
  }
}

function linksTogether(entries: Rec<Journal>[]): Found[] {
  // The first entry carries the link and the others are listed beside it. No entries means that no
  // combination was found.
  const [first, ...others] = entries
  if (!first) return []
  const { no, what } = together(entries)
  return [
    {
      confidence: 'likely',
      reason: `${no} of ${shortDate(first.date)} come to this amount.`,
      proposal: {
        label: `In the books: ${what}`,
        decision: { kind: 'link', journal_id: first.id, others: others.map(({ id }) => id) },
      },
    },
  ]
}

function canGo({ proposal: { decision } }: Found, line: BankLine, isOwn: boolean) {
  // A category has to exist for the line's direction. On a personal account, proposals that settle
  // invoices, bills or tax are dropped too, while links and transfers stay.
  if (decision.kind === 'category') return Boolean(categoryIntent(decision.account_id, dirOf(line), isOwn))
  return !isOwn || (decision.kind !== 'match' && decision.kind !== 'tax')
}

/** Says of a sale or a refund how much VAT is in it, so that nobody accepts one without having seen that. */
function withVat(call: ReadCall, found: Found, line: BankLine): Found {
  const { label, decision } = found.proposal
  if (decision.kind !== 'category') return found
  // The rate that came with the proposal is taken off here and put back only if it holds for this
  // line.
  const { vat_bp: _others, ...sorted } = decision
  const vat = vatAsOthers(call, { ...decision, ...movedBy(call, line, dirOf(line)) })
  // A rate above 0 is always kept. A 0 is kept only where VAT is usual on that day, because there
  // it tells something; otherwise the proposal says nothing of VAT.
  const vat_bp = vat || usualVat(call, { day: line.date }) ? vat : undefined
  return {
    ...found,
    proposal: { label, decision: { ...sorted, ...(vat_bp !== undefined && { vat_bp }) } },
  }
}

const withoutTwins = (found: Found[]) => {
  // Two finders may come to the same proposal. The earlier one stays, with its reason and
  // confidence.
  const texts = found.map(({ proposal }) => proposalText(proposal))
  return found.filter((_one, at) => texts.indexOf(texts[at] ?? '') === at)
}

function expectedFor(line: BankLine, items: ReturnType<typeof expectedPayments>): Found[] {
  const dir = dirOf(line)
  // The line's amount is signed and the item's isn't, so the direction is compared separately.
  const fitting = items.filter(item => item.dir === dir && item.amount === Math.abs(line.amount))
  const text = `${line.description} ${line.ref}`
  return fitting
    .map(item => {
      // If two items of 5,000 are expected and the line names one, that one is sure and goes
      // first, but it isn't certain, since the other fits as well. If it names neither, both are
      // guesses.
      const isNamed = isNamedIn(text, item.ref)
      const { key, label } = seenItem(item)
      return {
        confidence: isNamed
          ? ('sure' as const)
          : fitting.length === 1
            ? ('likely' as const)
            : ('guess' as const),
        reason: isNamed
          ? `It names ${item.ref}, and the amount fits.`
          : 'A payment of this amount is expected.',
        proposal: { label: `Pays ${label}`, decision: { kind: 'match' as const, keys: [key] } },
        ...(isNamed && fitting.length === 1 && { certain: { how: 't1' as const, rule: '' } }),
      }
    })
    .sort((one, other) => Number(other.confidence === 'sure') - Number(one.confidence === 'sure'))
}

/** A sale that was invoiced is income already: its payment is none once more. */
function paysInvoice(call: ReadCall, line: BankLine, arrivals: ReturnType<typeof expectedArrivals>): Found[] {
  // More than one invoice can fit, and what the customer keeps back for VDS or TDS is already
  // taken into account in `owed`.
  const fitting = arrivals(line)
  return fitting
    .map(({ invoice, number, party, owed, vds, tds }): Found => {
      const key = invoiceKey(invoice)
      const isNamed = isNamedIn(`${line.description} ${line.ref}`, number)
      const fits =
        vds || tds ? 'the amount is what is owed, less what they keep' : 'the amount is what is owed'
      return {
        // without the number, an amount that was worked out fits others by chance
        confidence: isNamed ? 'sure' : fitting.length === 1 && !vds && !tds ? 'likely' : 'guess',
        reason: isNamed ? `It names ${number}, and ${fits}.` : `On ${number}, ${fits}.`,
        proposal: {
          label: `Pays invoice ${number} · ${partyNames(call)(party)}`,
          decision: {
            ...{ kind: 'match', keys: [key] },
            parts: { [key]: { amount_p: owed, vds_p: vds, tds_p: tds } },
          },
        },
        // what a customer kept is worked out, not known: somebody looks at that
        ...(isNamed && fitting.length === 1 && !vds && !tds && { certain: { how: 't1', rule: '' } }),
      }
    })
    .sort((one, other) => Number(other.confidence === 'sure') - Number(one.confidence === 'sure'))
}

/** A part payment fits no amount: the number that it names tells. What goes beyond that pays their others. */
function paysNamed(call: ReadCall, line: BankLine, named: (text: string) => Rec<StoredInvoice>[]): Found[] {
  // Invoices bring money in, so a line that took money out names none that it could pay.
  if (line.amount <= 0) return []
  const invoices = named(`${line.description} ${line.ref}`)
  const [first] = invoices
  // The other open invoices are those of the first named invoice's customer, without the ones that
  // are named already.
  const others = first
    ? openInvoicesOf(call, first.party).filter(({ id }) => !invoices.some(one => one.id === id))
    : []
  // The named invoices are tried alone first. If 5,000 came in and the named one has 3,000 open,
  // they don't suffice, and the customer's other invoices are added for the remaining 2,000.
  const paid = paysOpen(call, line, invoices) ?? paysOpen(call, line, [...invoices, ...others])
  const numbers = invoices.map(({ number }) => number).join(' and ')
  return paid ? [{ confidence: 'likely', reason: `It names ${numbers}.`, proposal: paid }] : []
}

function movedBetween(call: ReadCall, line: Rec<BankLine>): Found[] {
  // One matching line in another account is sure. With several, each is likely, and somebody has
  // to choose.
  const sides = otherSides(call, line)
  return sides.map(({ place, date }) => {
    const { name } = placeOf(call, place)
    return {
      confidence: sides.length === 1 ? 'sure' : 'likely',
      reason: `${name} has the other side of it on ${shortDate(date)}.`,
      proposal: {
        label: line.amount > 0 ? `Moved from ${name}` : `Moved to ${name}`,
        decision: { kind: 'transfer', place_id: place },
      },
    }
  })
}

/**
 * Limits how far the search goes back, both for a party's entries and for lines that read alike,
 * so old habits fade out.
 */
const LOOKED_BACK = 8

/** Money of somebody whose account is known goes where their money went lately. */
function fromSender(call: ReadCall, line: BankLine, debts: PayableItem[]): Found[] {
  const party = senderOf(call, `${line.description} ${line.ref}`)
  if (!party) return []
  const name = partyNames(call)(party)
  const owed = settlesOwed(call, line, { party, debts, why: `It came through ${name}’s account` })
  // An open debt ends the search here. Proposing a category beside it would count the same income
  // or cost twice.
  if (owed) return [owed]
  const dir = dirOf(line)
  const before = call
    .records(Journals)
    .find({ party }, { by: 'posted', down: true, limit: LOOKED_BACK })
    .filter(entry => entry.dir === dir && !entry.reversedBy && entry.card?.account_id)
  // Entries with the same account and VAT fall together. Three entries that went to one account
  // make one way, which is certain; one single entry makes it sure but not certain; two different
  // ways are both only likely.
  const ways = new Map(
    before.map(entry => {
      const way = wayOf(call, entry, dir)
      return [`${way.account_id} ${way.vat_bp}`, way]
    }),
  )
  return [...ways.values()].map(way => ({
    confidence: ways.size === 1 ? 'sure' : 'likely',
    reason: `It came through ${name}’s account, and went there before.`,
    proposal: categoryProposal(way, party, name),
    // once is no habit
    ...(ways.size === 1 && before.length > 1 && { certain: { how: 't2' as const, rule: '' } }),
  }))
}

/** What is owed between the two is paid first: it was income, or a cost, when it was invoiced. */
function settlesOwed(
  call: ReadCall,
  line: BankLine,
  { party, debts, why }: { party: string; debts: PayableItem[]; why: string },
): Found | undefined {
  // Money in is held against the party's open invoices, money out against what is owed to them. If
  // less is open than was moved, there is no proposal and the caller looks elsewhere.
  const isIn = line.amount > 0
  const proposal = isIn
    ? paysOpen(call, line, openInvoicesOf(call, party))
    : paysDebt(
        line,
        debts.find(({ party_id }) => party_id === party),
      )
  const reason = `${why}, and ${isIn ? 'they owe this' : 'this is owed to them'}.`
  return proposal && { confidence: 'likely', reason, proposal }
}

/**
 * The finder returns the fields that a tax decision needs, so they are spread into it as they are.
 */
const paysTax = (paid: ReturnType<ReturnType<typeof taxFinder>>): Found[] =>
  paid
    ? [
        {
          confidence: 'sure',
          reason: `Challan ${paid.challan} names the amount, and it is what was owed.`,
          proposal: { label: `Paid ${DEPOSITS[paid.what].label}`, decision: { kind: 'tax', ...paid } },
        },
      ]
    : []

const paysSalary = (reason: string | undefined): Found[] =>
  reason ? [{ confidence: 'likely', reason, proposal: categoryProposal({ account_id: '6010' }) }] : []

/** Its amount is what is open with one supplier. */
function paysAllOwed(line: BankLine, debts: PayableItem[]): Found[] {
  // Money out is negative: a line of -5,000 fits a debt of 5,000.
  const fitting = debts.filter(({ remaining_p }) => remaining_p === -line.amount)
  return fitting.flatMap(debt => {
    const proposal = paysDebt(line, debt)
    const confidence = fitting.length === 1 ? 'likely' : 'guess'
    return proposal ? { confidence, reason: 'The amount is what is owed to them.', proposal } : []
  })
}

function paysDebt({ amount }: BankLine, debt: PayableItem | undefined): SortProposal | undefined {
  // Money out of 5,000 can't settle a debt of 3,000. A larger debt is fine, as the line is then a
  // part payment.
  if (!debt || debt.remaining_p < -amount) return undefined
  const { key, label } = debt
  // Nothing is kept back here, so the full amount goes to the debt.
  const part = { amount_p: poisha(-amount), vds_p: poisha(0), tds_p: poisha(0) }
  return { label: `Pays ${label}`, decision: { kind: 'match', keys: [key], parts: { [key]: part } } }
}

/** All that moved is shared among these invoices; nothing where they come to less. */
function paysOpen(
  call: ReadCall,
  { amount }: BankLine,
  invoices: Rec<StoredInvoice>[],
): SortProposal | undefined {
  const open = invoices.map(invoice => invoiceItem(call, invoice))
  // Without any invoice the total is 0, so money that came in gets no proposal.
  if (totalOf(open, ({ remaining_p }) => remaining_p) < amount) return undefined
  const spread = spreadPayment(amount, open, { keeps: false })
  // Invoices that got no share are left out, so the label, the keys and the parts all name the
  // same ones.
  const paid = open.filter(({ key }) => spread[key]?.amount_p)
  const parts = Object.fromEntries(paid.map(({ key }) => [key, spread[key] as PaidPart]))
  return {
    label: `Pays ${paid.map(({ label }) => label).join(' + ')}`,
    decision: { kind: 'match', keys: Object.keys(parts), parts },
  }
}

/** Where an entry went, for others to go there as well. */
function wayOf(call: ReadCall, entry: Journal, dir: 'in' | 'out') {
  // An entry without a card yields an empty account, which is why callers first check that it has
  // one.
  const { account_id = '', vat_bp } = entry.card ?? {}
  // a refund names its VAT by the amount, and the next one has that of its own bill
  if (vat_bp === undefined || entry.intent === 'refund') return { account_id }
  // The VAT is worked out from the entry's own movement, so that the new line repeats the choice
  // made then.
  return { account_id, vat_bp: chosenVat(call, { account_id, vat_bp, ...movedBy(call, entry, dir) }) }
}

const categoryProposal = (
  { account_id, vat_bp }: Pick<NewRule, 'account_id' | 'vat_bp'>,
  party_id = '',
  name = '',
): SortProposal => ({
  label: [accountLabel(account_id), name].filter(Boolean).join(' · '),
  decision: { kind: 'category', account_id, vat_bp, ...(party_id && { party_id }) },
})

function byRules(call: ReadCall, rules: Rec<Rule>[], line: BankLine): Found[] {
  const fitting = rulesFor(rules, line)
  const moved = movedBy(call, line, dirOf(line))
  // Rules agree when they lead to the same account and the same VAT for this line, whatever their
  // names. If they don't, each is shown as likely and none is certain.
  const ways = fitting.map(rule => `${rule.account_id} ${vatAsOthers(call, { ...rule, ...moved })}`)
  const isAgreed = new Set(ways).size === 1
  return fitting.map(({ id, name, account_id, vat_bp, confirmations, auto }) => ({
    confidence: isAgreed && confirmations >= CONFIRMED ? 'sure' : 'likely',
    reason: `Rule “${name}” says so.`,
    proposal: categoryProposal({ account_id, vat_bp }),
    ...(auto && isAgreed && { certain: { how: 'rule' as const, rule: id } }),
    noRule: true as const,
  }))
}

interface SortedBefore {
  date: string
  entry: Rec<Journal>
}

/** The latest lines that read like this one. */
function sortedAlike(call: ReadCall, like: string) {
  const known = knownAlike(call)
  // An empty result is kept as well, so words that were never seen are searched for only once.
  const found = known.get(like) ?? latestAlike(call, like)
  known.set(like, found)
  return found
}

/** By how they read: many of a statement's lines do so alike. */
const knownAlike = keptWhile([BankLines, Journals], () => new Map<string, SortedBefore[]>())

function latestAlike(call: ReadCall, like: string): SortedBefore[] {
  // Lines without anything to compare would otherwise all count as alike.
  if (!like) return []
  const earlier = call
    .records(BankLines)
    .find({ like, state: 'sorted' }, { by: 'date', down: true, limit: LOOKED_BACK })
  // All entries are fetched in one search and then found by id, instead of one search per line.
  const entries = new Map(
    call
      .records(Journals)
      .find({ id: { in: earlier.map(({ journal }) => journal) } })
      .map(entry => [entry.id, entry]),
  )
  // Goes by the lines and not by the entries, so the latest stays first. A line whose entry isn't
  // found is left out.
  return earlier.flatMap(({ journal, date, others }) => {
    // what was paid together is no way for all of the next one
    const entry = others ? undefined : entries.get(journal)
    return entry ? [{ date, entry }] : []
  })
}

/** Comes before any rule: one that knows only the category would book a bill twice. */
function owedAsBefore(
  call: ReadCall,
  line: BankLine,
  { before, debts }: { before: SortedBefore[]; debts: PayableItem[] },
): Found[] {
  const standing = standingFor(call)
  // A set, so that a party behind several earlier lines is proposed once.
  const parties = new Set(before.flatMap(({ entry }) => (entry.party ? standing(entry.party) : [])))
  const why = 'A line like this one was theirs'
  // A party with nothing open, or less than was moved, adds no proposal.
  return [...parties].flatMap(party => settlesOwed(call, line, { party, debts, why }) ?? [])
}

/** What reads alike was sorted so before. */
function asBefore(call: ReadCall, line: BankLine, before: SortedBefore[]): Found[] {
  const nameOf = partyNames(call)
  // Entries without an account in their card can't be repeated. One earlier line makes only a
  // guess, more than one makes each of them likely.
  return before.flatMap(({ date, entry }) =>
    entry.card?.account_id
      ? {
          confidence: before.length > 1 ? ('likely' as const) : ('guess' as const),
          reason: `A line like this one was sorted so on ${shortDate(date)}.`,
          proposal: categoryProposal(wayOf(call, entry, dirOf(line)), entry.party, nameOf(entry.party)),
        }
      : [],
  )
}

/** A model knows the words, and nothing of the books. */
const asRead = ({ reading }: BankLine): Found[] =>
  reading
    ? [
        {
          ...{ confidence: 'guess', reason: 'Vexo read it in the bank’s description.', noRule: true },
          proposal: categoryProposal({ account_id: reading }),
        },
      ]
    : []
