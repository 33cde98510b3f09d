import type { PlaceKind } from '../../../model/money/place'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { refuseUnseen } from '../../kernel/refusal'
import { kind, type Rec } from '../../kernel/store/kind'

export interface Place {
  kind: PlaceKind
  name: string
  bank: string
  branch: string
  last4: string
  currency: string
  /** whose own account it is, as a colleague and as a contact */
  holder: string
  party: string
  /** the holder lets others store its statements */
  consent?: boolean
  /** and a model read what the bank wrote of its lines */
  letsRead?: boolean
  closedOn: string
}

export const Places = kind<Place>('acc_place', {
  area: 'money',
  history: true,
  columns: ['closedOn', 'holder'],
  indexes: [['holder'], ['closedOn']],
})

/** Asked for each of thousands of bank lines. */
export const placeOf = (call: ReadCall, id: string): Readonly<Rec<Place>> =>
  byId(call).get(id) ?? refuseUnseen()

const byId = keptWhile(
  [Places],
  call =>
    new Map(
      call
        .records(Places)
        .find()
        .map(place => [place.id, place]),
    ),
)

/** What somebody says a place held at the end of a day, in its own currency. */
export interface BalanceCheck {
  place: string
  asOf: string
  balance: number
  source: 'statement' | 'counted' | 'holder'
  by: string
  at: string
}

export const BalanceChecks = kind<BalanceCheck>('acc_balance_check', {
  area: 'money',
  columns: ['place', 'asOf'],
  indexes: [['place', 'asOf']],
})
