import { accountLabel, accountOf } from '../../../model/money/chart'
import type { EntryEffect } from '../../../model/money/entry'
import { poisha } from '../../../model/poisha'
import type { ReadCall } from '../../kernel/call'
import { partyNames } from '../contacts/parties'
import type { Line } from '../ledger/ledger-records'
import type { LineDraft } from '../ledger/post'
import { heldWithout } from '../ledger/replaced-lines'
import { Places } from '../places/place-records'

type Key = EntryEffect['key']

/** What a debit and a credit of these accounts mean to somebody who keeps no books. */
const MEANINGS: Record<string, [debit?: Key, credit?: Key]> = {
  '1170': ['held_by', 'owed_to'],
  '1210': [undefined, 'customer_owes_less'],
  '1310': ['vat_claim'],
  '1320': ['vat_kept_by_customer'],
  '1330': ['tax_kept_by_customer'],
  '2010': ['we_owe_less', 'we_owe_more'],
  '2015': ['we_owe_less', 'owed_to'],
  '2030': ['we_owe_less', 'loan_up'],
  '2031': ['we_owe_less', 'owed_to'],
  '2040': ['we_owe_less', 'loan_up'],
  '2120': [undefined, 'vat_kept'],
  '2130': [undefined, 'tax_kept'],
  '2150': [undefined, 'rc_vat'],
  '6150': ['tax_borne'],
  '7030': ['fx', 'fx'],
}

/** The same on a director's own account that stood the other way. */
const SETTLED: [debit: Key, credit: Key] = ['we_owe_less', 'customer_owes_less']

export function effectsOf(call: ReadCall, lines: LineDraft[], replaced: Line[]): EntryEffect[] {
  const nameOf = partyNames(call)
  const isReceived = lines.some(({ place, net }) => place && net > 0)
  return lines
    .filter(({ net }) => net)
    .map(({ account, net, place = '', party = '', cur, fc = 0 }) => {
      const isDebit = net > 0
      const held = account === '1170' ? heldWithout(call, place, replaced).net : 0
      const settles = held * net < 0 && Math.abs(held) >= Math.abs(net)
      // final tax is a cost, and the customer kept it all the same
      const keptAsCost = account === '7040' && isReceived
      const meaning = (settles ? SETTLED : MEANINGS[keptAsCost ? '1330' : account])?.[isDebit ? 0 : 1]
      const key = meaning ?? (place ? (isDebit ? 'place_in' : 'place_out') : growth(account, isDebit))
      return {
        key,
        label: (place && call.records(Places).get(place)?.name) || accountLabel(account),
        party: nameOf(party),
        amount_p: poisha(Math.abs(net)),
        ...(cur && cur !== 'BDT' && { cur, cur_amount_p: Math.abs(fc) }),
      }
    })
}

/** What a company has and spends grows with a debit, all else with a credit. */
function growth(account: string, isDebit: boolean) {
  const type = accountOf(account)?.type
  return isDebit === (type === 'asset' || type === 'expense') ? 'up' : 'down'
}
