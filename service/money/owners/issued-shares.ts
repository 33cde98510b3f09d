import type { IssuedShares } from '../../../model/secretarial/events'
import { kind } from '../../kernel/store/kind'
import type { Journal } from '../ledger/ledger-records'

export type Issued = Omit<IssuedShares, 'holding'>

/** What the company book told of each holding; the books may begin later than that, and cover it all the same. */
export const Issued = kind<Issued>('acc_issued_shares', {
  area: null,
  personal: ['holder'],
})

/** Begins the source of an entry by which shares became capital. */
export const SHARES = 'shares:'

export const isOfShares = ({ source }: Pick<Journal, 'source'>) => source.startsWith(SHARES)
