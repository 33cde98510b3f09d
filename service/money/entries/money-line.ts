/*
 * Builds the ledger line for money at a place: the kind of place gives the account, and the place
 * itself gives party and currency.
 */
import { PLACE_KINDS } from '../../../model/money/place'
import type { Poisha } from '../../../model/poisha'
import type { Rec } from '../../kernel/store/kind'
import type { LineDraft } from '../ledger/post'
import type { Place } from '../places/place-records'

export interface Moved {
  taka: Poisha
  fc: number
  rate: string
}

export const moneyLine = (place: Rec<Place>, { taka, fc, rate }: Moved): LineDraft => ({
  ...{ account: PLACE_KINDS[place.kind].account, place: place.id, party: place.party },
  ...{ net: taka, cur: place.currency, fc, rate },
})
