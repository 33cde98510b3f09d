import { intentOf } from '../../../model/money/intents'
import type { ReadCall } from '../../kernel/call'
import { namesOf } from '../contacts/parties'
import { Journals } from '../ledger/ledger-records'
import { owesVat } from './usual-vat'

const LOOKED_BACK = 50

/** The VAT that was claimed on the last bill of a supplier, in hundredths of a percent: as much is in what they pay back. */
export function claimedVat(call: ReadCall, party: string) {
  const bill = call
    .records(Journals)
    .find({ party: { in: namesOf(call, party) } }, { by: 'posted', down: true, limit: LOOKED_BACK })
    .find(
      ({ dir, intent, reversedBy }) => dir === 'out' && !reversedBy && intentOf(intent)?.asks.includes('vat'),
    )
  const { vat_p: vat = 0, tds_p = 0, vds_p = 0, deducted } = bill?.card ?? {}
  if (!bill || !vat || !owesVat(call, bill.date)) return 0
  const value = bill.amount + (deducted === false ? 0 : tds_p + vds_p) - vat
  // to a tenth of a percent, as bills round their amounts
  return value > 0 ? Math.round((vat * 1000) / value) * 10 : 0
}
