/*
 * Works out what the company still owes each director for costs they paid out of their own pocket,
 * and turns that sum into part of their loan. The list on the screen and the conversion both go
 * through `openPockets`, so the total shown and the total converted are worked out alike. Balances
 * are grouped by place into pockets, and each pocket holds its unpaid costs and the line that
 * settles it. Conversion posts those lines against the loan, then adds a tranche that names the
 * new entry and the costs behind it.
 */
import { todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import type { PaidCost, PendingTranche, Tranches as SeenTranches } from '../../../model/money/founder'
import { exchanged, type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { namesOf, needParty, partyNames, standingFor } from '../contacts/parties'
import { moneyLine } from '../entries/money-line'
import { balancesWith, contactBalances, netOf } from '../ledger/balances'
import { Journals, type Line, Lines } from '../ledger/ledger-records'
import { type LineDraft, post } from '../ledger/post'
import { type Place, Places } from '../places/place-records'
import { rateOn } from '../rates/rates'
import { openLoan } from './founder-money'
import { Tranches } from './tranche-records'

const [LOAN, PAID_FOR_COMPANY, OWN_ACCOUNT, RATE_DIFFERENCES] = ['2030', '2031', '1170', '7030'] as const
const SHOWN = 24

/** What directors paid for the company themselves, and what of it became part of their loans. */
export function tranches(call: ReadCall): SeenTranches {
  const standing = standingFor(call)
  const owed = contactBalances(call, { accounts: [PAID_FOR_COMPANY, OWN_ACCOUNT] }).filter(
    ({ party }) => party,
  )
  // Rows may carry different ids of one director, so each id is mapped to the standing one and the
  // set lists that director once.
  return {
    pending: [...new Set(owed.map(({ party }) => standing(party)))]
      .map(party => seenPending(call, party))
      .filter(({ total_p }) => total_p > 0),
    converted: converted(call),
  }
}

function seenPending(call: ReadCall, party: string): PendingTranche {
  const pockets = openPockets(call, party)
  const entries = costsOf(pockets)
  return {
    ...{ party_id: party, name: partyNames(call)(party), entries },
    total_p: totalOf(entries, ({ amount_p }) => amount_p),
    rates: pockets.flatMap(({ rate }) => rate ?? []),
    obstacle: obstacleTo(call, party, pockets) ?? '',
  }
}

function converted(call: ReadCall): SeenTranches['converted'] {
  const { nameOf } = everyone(call)
  const partyName = partyNames(call)
  return call
    .records(Tranches)
    .find({}, { by: 'day', down: true, limit: SHOWN })
    .flatMap(({ party, entry, day, costs }) => {
      const { id, no, amount, by, reversedBy } = call.records(Journals).need(entry)
      // Undone conversions fall out after the limit was applied, so fewer than 24 may come back.
      if (reversedBy) return []
      return {
        ...{ id, no, name: partyName(party), total_p: amount, approved_on: day },
        ...{ costs: costs.length, by_name: nameOf(by) },
      }
    })
}

/** Makes what the company owes a director for its costs a part of their loan to it; `seen` is the total on the screen. */
export function convertToLoan(call: ChangeCall, party: string, seen: Poisha) {
  const { id, name } = needParty(call, standingFor(call)(party))
  const pockets = openPockets(call, id)
  const obstacle = obstacleTo(call, id, pockets)
  // Checked before the total, so a missing rate is reported as such and not as a stale screen.
  if (obstacle) refuse(obstacle)
  const costs = costsOf(pockets)
  const total = totalOf(costs, ({ amount_p }) => amount_p)
  // The costs are worked out afresh, and a new cost, a repayment or another rate changes the
  // total. Zero is refused as well, even if the screen showed zero, since there is nothing to
  // convert.
  if (total !== seen || !total)
    refuse('This has changed since you saw it. Look at it again, then convert it.', 'stale')
  const settled = pockets.map(({ settles }) => settles)
  const day = todayBd(call.now)
  // The lines must add up to zero. If the settling lines come to 10,000 and today's rate makes the
  // costs worth 10,500, the loan gets -10,500 and the rate differences get 500.
  const entry = post(
    call,
    {
      ...{ date: day, shape: 'loan', dir: 'move', party: id, amount: total, source: openLoan(call, id).id },
      what: `Paid personally, now a loan · ${name}`,
    },
    [
      ...settled,
      { account: LOAN, party: id, net: poisha(-total) },
      { account: RATE_DIFFERENCES, net: poisha(total - totalOf(settled, ({ net }) => net)) },
    ],
  )
  // Two lines of one journal can both be open costs; the set names that journal once, which is
  // also how `converted` counts costs.
  const journals = [...new Set(costs.map(({ journal_id }) => journal_id))]
  call.records(Tranches).add({ party: id, entry: entry.id, day, costs: journals })
  return entry
}

function obstacleTo(call: ReadCall, party: string, pockets: Pocket[]) {
  // A foreign pocket without a rate still has amounts, taken from its own lines, so they can be
  // shown; this is what keeps them from being converted.
  const lacking = pockets.find(({ currency, rate }) => currency !== 'BDT' && !rate)
  if (lacking) return `No rate is known for ${lacking.currency} today. Add one in Money settings first.`
  const isOwn = needParty(call, party).person === call.me.id
  if (isOwn && call.me.role !== 'owner')
    return 'Nobody decides this for themselves: an owner or somebody else with Finance converts it.'
  return undefined
}

/** One of their own accounts, or what they paid in other ways. */
interface Pocket {
  currency: string
  /**
   * Set for foreign currencies with a known rate only; taka pockets go without.
   */
  rate?: PendingTranche['rates'][number] | undefined
  costs: PaidCost[]
  /** the side of an entry after which nothing is owed for it */
  settles: LineDraft
}

function openPockets(call: ReadCall, party: string): Pocket[] {
  const names = namesOf(call, party)
  const rows = balancesWith(call, names).filter(
    ({ account }) => account === PAID_FOR_COMPANY || account === OWN_ACCOUNT,
  )
  // Rows without a place form one pocket of their own, in taka; each of the director's own
  // accounts forms another.
  return [...groupBy(rows, ({ place }) => place)].flatMap(([id, own]) => {
    const place = id ? call.records(Places).need(id) : undefined
    const pocket = openPocket(call, {
      names,
      place,
      net: netOf(own),
      fc: -own.reduce((sum, { fc }) => sum + fc, 0),
    })
    // A pocket with nothing owed has no costs and is dropped, so it adds no settling line to the
    // conversion either.
    return pocket.costs.length ? pocket : []
  })
}

function openPocket(
  call: ReadCall,
  { names, place, net, fc }: { names: string[]; place: Rec<Place> | undefined; net: Poisha; fc: number },
): Pocket {
  const currency = place?.currency ?? 'BDT'
  const isForeign = currency !== 'BDT'
  const found = isForeign ? rateOn(call, currency, todayBd(call.now)) : undefined
  // What the company owes stands as a negative net in the books; turned round, a positive figure
  // is what is still owed.
  const taka = poisha(-net)
  // Without a rate of today, a part is valued at the rate its own line was booked at: 50 of a line
  // with fc -100 and net -1,200,000 is worth 600,000, as the two minus signs cancel out.
  const worth = (part: number, line: Line) => {
    if (!isForeign) return poisha(part)
    return found ? exchanged(part, found.rate) : poisha(Math.round((part * line.net) / line.fc))
  }
  const lines = newestLines(call, place?.id, { in: names })
  // Foreign accounts are matched in their own currency, because taka amounts booked at different
  // rates would not add up to what is owed now.
  const open = openCosts(call, lines, isForeign ? fc : taka, line => -(isForeign ? line.fc : line.net))
  return {
    currency,
    ...(found && { rate: { cur: currency, ...found } }),
    costs: open.map(({ line, part }) => costOf(call, line, worth(part, line))),
    settles: place
      ? moneyLine(place, { taka, fc: isForeign ? fc : 0, rate: found?.rate ?? '' })
      : { account: PAID_FOR_COMPANY, party: names[0] ?? '', net: taka },
  }
}

/** What was paid back or became a loan settled what was in the books by then, so the newest costs are what is owed. */
function openCosts(
  call: ReadCall,
  lines: Iterable<Rec<Line>>,
  owed: number,
  paidWith: (line: Line) => number,
) {
  const costs: { line: Line; part: number }[] = []
  let left = owed
  // With 700 owed and lines of 500, 300 and 400 from the newest on, this takes 500, then 200 of
  // the 300, and never reaches the 400.
  for (const line of lines) {
    if (left <= 0) break
    const part = Math.min(left, paidWith(line))
    const { reverses, reversedBy } = call.records(Journals).need(line.journal)
    // Repayments give a negative part. An undone entry and the one that undoes it cancel out in
    // the balance, so neither may use up what is left.
    if (part <= 0 || reverses || reversedBy) continue
    costs.push({ line, part })
    left -= part
  }
  return costs
}

/** As they came into the books, the last one first. */
function* newestLines(call: ReadCall, place: string | undefined, party: { in: string[] }) {
  const lines = call.records(Lines)
  if (!place) {
    const own = lines.find({ party, account: PAID_FOR_COMPANY })
    return yield* own.sort((one, other) => other.posted - one.posted)
  }
  // Pages are fetched as the caller asks for lines. `openCosts` stops once the debt is covered, so
  // older pages of a long account are not read.
  let after: string | undefined
  do {
    const page = lines.page({ where: { place }, by: 'posted', down: true, ...(after && { after }) })
    yield* page.items
    after = page.next
  } while (after)
}

function costOf(call: ReadCall, { journal }: Line, amount_p: Poisha): PaidCost {
  const { id, date, no, text, what } = call.records(Journals).need(journal)
  return { journal_id: id, entry_date: date, no, memo: text || what, amount_p }
}

const costsOf = (pockets: Pocket[]) =>
  pockets.flatMap(({ costs }) => costs).sort((one, other) => other.entry_date.localeCompare(one.entry_date))
