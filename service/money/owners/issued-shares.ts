import { totalOf } from '../../../model/poisha'
import type { IssuedShares } from '../../../model/secretarial/events'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import type { Journal } from '../ledger/ledger-records'

export type Issued = Omit<IssuedShares, 'holding'>

/** What the company book told of each holding; the books may begin later than that, and cover it all the same. */
export const Issued = kind<Issued>('acc_issued_shares', {
  area: null,
  personal: ['holder'],
})

/** The nominal value of all shares that the company book has on a day. */
export const issuedCapital = (call: ReadCall, day: string) =>
  totalOf(
    call
      .records(Issued)
      .find()
      .filter(({ date }) => date <= day),
    ({ capital }) => capital,
  )

/** Begins the source of an entry by which shares became capital. */
export const SHARES = 'shares:'

export const isOfShares = ({ source }: Pick<Journal, 'source'>) => source.startsWith(SHARES)
