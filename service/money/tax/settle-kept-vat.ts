/*
 * Splits a payment of VAT between the last return that has ended and the VAT kept from suppliers.
 * Both parts together come to what was paid.
 */
import { addDays } from '../../../model/dates'
import { DEPOSITS } from '../../../model/money/intents'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { balances, netOf } from '../ledger/balances'
import { depositedSince } from '../ledger/deposited-since'
import type { Line } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'
import { claimedInVain } from '../vat/unclaimable'
import { lastReturned } from './tax-periods'

/**
 * Who is registered pays the VAT kept from suppliers with the return: what a payment of VAT brings beyond the rest of the
 * last return settles it.
 */
export function settleKeptVat(
  call: ReadCall,
  side: Pick<LineDraft, 'account' | 'net'>,
  { date, replaced }: { date: string; replaced: Line[] },
) {
  const ended = side.account === DEPOSITS.vat.account && side.net > 0 && lastReturned(call, date)
  if (!ended) return [side]
  // What is still owed, as a positive figure. A payment that is being booked anew is already in
  // the ledger, so its old lines are added back, or it would count against itself.
  const openOn = (account: string, ...less: string[]) =>
    -netOf(balances(call, { accounts: [account, ...less], to: ended.slice(0, 7) })) -
    depositedSince(call, account, addDays(ended, 1)) +
    netOf(replaced.filter(line => line.account === account))
  const kept = DEPOSITS.supplier_vds.account
  const beyond = side.net - openOn(side.account, '1310', '2150') - claimedInVain(call, ended)
  // Paying 100 with 70 open on the return and 50 kept: 30 is beyond, so 30 settles kept VAT and 70
  // stays.
  const settled = Math.max(0, Math.min(side.net, openOn(kept), beyond))
  return [
    { ...side, net: poisha(side.net - settled) },
    { account: kept, net: poisha(settled) },
  ]
}
