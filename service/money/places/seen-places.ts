/*
 * Works out how each place stands: its balance in the books, what was last checked, and whether
 * the two agree. The totals and the newest checks are read once and handed to seenPlace for each
 * place, and the summary then adds up the open ones, company and personal apart. heldOn is the
 * common measure, because a check is compared with the books in the place's own currency and
 * without what was converted. Personal accounts also get a count of missing evidence for recent
 * months that are not closed.
 */
import { daysBetween, monthLater, todayBd } from '../../../model/dates'
import { isCashBox, type MoneyPlace, type PlacesSummary } from '../../../model/money/place'
import { sumOf } from '../../../model/numbers'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { BankLines } from '../bank/bank-records'
import { statusOf } from '../close/month-records'
import { evidenceIn } from '../close/place-months'
import { placeOn, placeTotals } from '../ledger/balances'
import { convertedOn } from '../owners/tranche-records'
import { type BalanceCheck, BalanceChecks, type Place, Places } from './place-records'

/**
 * Exactly seven days still counts as fresh; the eighth makes a place stale.
 */
const STALE_DAYS = 7

export function placesSummary(call: ReadCall): PlacesSummary {
  const places = seenPlaces(call)
  // Closed places stay in the list that is returned but count in no sum, stale name or warning.
  const open = places.filter(({ closed_on }) => !closed_on)
  const company = open.filter(({ kind }) => kind !== 'personal')
  const held = open.filter(({ kind }) => kind === 'personal')
  return {
    places,
    cash_p: totalOf(company, ({ balance_p }) => balance_p),
    stale: company.filter(({ stale }) => stale).map(({ name }) => ({ name })),
    held_by_directors_p: totalOf(held, ({ balance_p }) => balance_p),
    warnings: held
      .filter(({ balance_p }) => balance_p > 0)
      .map(
        ({ name, holder_name }) =>
          `${name} holds company money. ${holder_name} should pass it on to a company account.`,
      ),
  }
}

export function seenPlaces(call: ReadCall): MoneyPlace[] {
  const totals = placeTotals(call)
  // Checks come in order of their day and later ones overwrite earlier ones in the map, which
  // leaves the newest for each place.
  const checks = lastChecks(call)
  const { nameOf } = everyone(call)
  return call
    .records(Places)
    .find()
    .map(place =>
      seenPlace(call, place, { total: totals.get(place.id), check: checks.get(place.id), nameOf }),
    )
}

/**
 * An undefined total means a place without entries, an undefined check one that nobody has checked
 * yet.
 */
interface Around {
  total: { net: Poisha; fc: number; last: string } | undefined
  check: BalanceCheck | undefined
  nameOf(id: string): string
}

export function seenPlace(call: ReadCall, place: Rec<Place>, { total, check, nameOf }: Around): MoneyPlace {
  const { id, kind, name, currency, bank, branch, last4, holder, party, closedOn } = place
  const isForeign = currency !== 'BDT'
  const balance_p = total?.net ?? poisha(0)
  // The check's day comes first, then the day of the last entry. With neither it is empty, and an
  // empty day is never stale.
  const asOf = check?.asOf ?? total?.last ?? ''
  const then = check && placeOn(call, id, check.asOf)
  // A check is kept in the place's own currency, but statement_p is in taka. For a foreign place
  // the books' taka value on that day, less what was converted, stands in for it.
  const said =
    check && poisha(isForeign && then ? then.net - convertedOn(call, id, check.asOf).net : check.balance)
  // A place without a check counts as matching, as there is nothing to differ from. Passing the
  // balance found above saves looking it up again.
  const matches = !check || check.balance === heldOn(call, place, check.asOf, then)
  // The amount since the check is the balance less that day's: 900 now and 700 then gives 200.
  // Waiting bank lines are counted only up to the day of the check, as later ones can't explain a
  // difference on it.
  return {
    ...{ id, kind, name, currency, bank, branch, number_last4: last4, closed_on: closedOn },
    holder_name: holder && nameOf(holder),
    holder_party_id: party,
    balance_p,
    ...(isForeign && { fc_p: total?.fc ?? 0 }),
    since_p: poisha(then ? balance_p - then.net : 0),
    as_of: asOf,
    statement_p: said ?? null,
    as_of_kind: check ? (isCashBox(kind) ? 'counted' : 'statement') : 'book',
    stale: Boolean(asOf) && !closedOn && daysBetween(asOf, todayBd(call.now)) > STALE_DAYS,
    matches,
    to_sort: matches ? 0 : call.records(BankLines).count({ place: id, state: 'waiting', date: { to: asOf } }),
    closed_on: closedOn,
    unproven: kind === 'personal' ? unprovenIn(call, id) : 0,
  }
}

/**
 * The current month is one of the twelve, so in November 2026 the count reaches back to December
 * 2025.
 */
const MONTHS_BACK = 12

/** What closed is settled. */
function unprovenIn(call: ReadCall, place: string) {
  const today = todayBd(call.now)
  const months = Array.from({ length: MONTHS_BACK }, (_, ago) => monthLater(today, -ago)).filter(
    month => statusOf(call, month) !== 'closed',
  )
  // The evidence of all remaining months is prepared in one go, then asked month by month for this
  // place.
  const squareOf = evidenceIn(call, months)
  return sumOf(months, month => squareOf(place, month).missing)
}

/** The newest of each place. */
export const lastChecks = (call: ReadCall) =>
  new Map(
    call
      .records(BalanceChecks)
      .find({}, { by: 'asOf' })
      .map(check => [check.place, check]),
  )

/** What the books say that a place held on a day, in its own currency, as its statement of that day would. */
export function heldOn(
  call: ReadCall,
  { id, currency }: Pick<Rec<Place>, 'id' | 'currency'>,
  day: string,
  held = placeOn(call, id, day),
) {
  // Currency decides which pair is compared. A dollar account with 50,000 in foreign units, of
  // which 20,000 were converted, held 30,000; a BDT place does the same sum with its net.
  const loan = convertedOn(call, id, day)
  return currency === 'BDT' ? poisha(held.net - loan.net) : held.fc - loan.fc
}
