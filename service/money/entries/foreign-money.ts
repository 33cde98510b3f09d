import { type Poisha, poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { CASH_ACCOUNTS, type Line } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'
import { heldWithout } from '../ledger/replaced-lines'
import type { Place } from '../places/place-records'
import { type Moved, moneyLine } from './money-line'

/**
 * What goes back out of an account in another currency, or settles what it is owed, moves at the rate at which the books
 * carry it: an account without a dollar left has no taka either. What the rate of the day differs by is a gain or a cost.
 */
export function placeLines(
  call: ReadCall,
  place: Rec<Place>,
  moved: Moved,
  replaced: Line[] = [],
): LineDraft[] {
  const { taka, fc } = moved
  if (!fc) return [moneyLine(place, moved)]
  const held = heldWithout(call, place.id, replaced)
  if (held.fc * fc >= 0 || held.net * held.fc <= 0) return [moneyLine(place, moved)]
  const settled = Math.sign(fc) * Math.min(Math.abs(fc), Math.abs(held.fc))
  const carried: Poisha = poisha(
    Math.round((held.net * settled) / held.fc) + Math.round((taka * (fc - settled)) / fc),
  )
  const money = moneyLine(place, { taka: carried, fc, rate: (carried / fc).toFixed(4) })
  const difference = poisha(taka - carried)
  if (CASH_ACCOUNTS.includes(money.account)) return [money, { account: RATE_DIFFERENCES, net: difference }]
  // all the cash that went to somebody's own account is theirs, whatever the books carry that at
  const theirs = { account: money.account, party: place.party, net: poisha(0) }
  return [
    money,
    { ...theirs, unmoved: poisha(-difference) },
    { account: RATE_DIFFERENCES, net: difference, unmoved: difference },
  ]
}

const RATE_DIFFERENCES = '7030'
