/*
 * Supplies the entry form with its choices and guesses what the money was for. `entryOptions`
 * combines open places and their ledger totals with parties, people and tax defaults, while
 * `suggestIntents` scores recent journals separately, for one direction and place. Both only read,
 * and closed places are not offered.
 */
import { todayBd } from '../../../model/dates'
import type { EntryOptions } from '../../../model/money/entry'
import { type EntryDir, INTENTS, type IntentId } from '../../../model/money/intents'
import { soldAccount } from '../../../model/money/setup'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { departmentNames, everyone } from '../../people'
import { booksOf, RECEIPT_OVER } from '../books'
import { seenParties } from '../contacts/parties'
import { placeTotals } from '../ledger/balances'
import { Journals } from '../ledger/ledger-records'
import { Places } from '../places/place-records'
import { challansOfSalaries } from '../tax/salary-tax-deposits'
import { usualVats } from '../vat/usual-vat'

/** Everything to choose from in the form for an entry. */
export function entryOptions(call: ReadCall): EntryOptions {
  const { list, nameOf } = everyone(call)
  const totals = placeTotals(call)
  // Asking for a non-empty intent passes over journals that carry none, so that they don't decide
  // which place is proposed.
  const last = call
    .records(Journals)
    .first({ by: call.me.id, intent: { not: '' } }, { by: 'posted', down: true })
  const places = call.records(Places).find({ closedOn: '' })
  // Two open places called "City" ending in 1234 and 5678 show as "City ··1234" and "City ··5678";
  // a name used once stays as it is.
  const isOnlyOne = (called: string) => places.filter(({ name }) => name === called).length === 1
  return {
    today: todayBd(call.now),
    last_place_id: last?.place ?? '',
    places: places.map(({ id, kind, name, last4, currency, holder, party }) => {
      // A place without totals counts as zero. The rate is given only where `fc` isn't zero, as it
      // divides by it: a net of 1,220,000 over 10,000 gives "122.0000".
      const { net = 0, fc = 0 } = totals.get(id) ?? {}
      return {
        ...{ id, kind, currency, holder_name: holder && nameOf(holder), holder_party_id: party },
        name: last4 && !isOnlyOne(name) ? `${name} ··${last4}` : name,
        ...(currency !== 'BDT' && fc && { carried_rate: (net / fc).toFixed(4) }),
      }
    }),
    parties: seenParties(call),
    depts: [...departmentNames(call)].map(([id, name]) => ({ id, name })),
    people: list.filter(({ status }) => status === 'Active').map(({ id, name }) => ({ id, name })),
    owner: call.me.role === 'owner',
    usual_vat: usualVats(call),
    sold_account: soldAccount(booksOf.get(call).sells),
    receipt_over_p: poisha(RECEIPT_OVER),
    salary_challan: challansOfSalaries(call).unpaid,
  }
}

/**
 * The limit applies before reversed journals are skipped, so fewer than this may count.
 */
const LOOKED_BACK = 200
const MOST = 3

/** What money through this place was for lately, most often first. */
export function suggestIntents(call: ReadCall, dir: EntryDir, place = ''): IntentId[] {
  const recent = call.records(Journals).find(
    { intent: { in: INTENTS.filter(intent => intent.dir === dir).map(({ id }) => id) } },
    {
      by: 'posted',
      down: true,
      limit: LOOKED_BACK,
    },
  )
  const counts = new Map<IntentId, number>()
  // A use at the same place weighs three: two sales here score 6 and outrank five customer
  // payments elsewhere, which score 5.
  for (const { intent, place: where, reversedBy } of recent)
    if (intent && !reversedBy) counts.set(intent, (counts.get(intent) ?? 0) + (where === place ? 3 : 1))
  const usual: IntentId[] =
    dir === 'in' ? ['sale', 'customer_paid', 'owner_put_in'] : ['cost', 'paid_bill', 'rent']
  const known = [...counts].sort(([, one], [, other]) => other - one).map(([id]) => id)
  // Known intents come first and the usual ones fill up what is left; the set drops a usual one
  // that is known already.
  return [...new Set([...known, ...usual])].slice(0, MOST)
}
