import { accountOf } from '../../../model/money/chart'
import type { DrillPart } from '../../../model/money/reports'
import type { ReadCall } from '../../kernel/call'
import { partyNames, standingFor } from '../contacts/parties'
import type { Balance } from '../ledger/ledger-records'

export const TO_US = ['1210', '1220', '1230']
/** to people together: approved, or earned, and not paid yet */
export const TO_STAFF = ['2020', '2025', '2026', '2027', '2028']
export const WE_OWE = ['2010', '2015', ...TO_STAFF, '2040', '2210']

/** Who owes, or is owed: a contact, or everybody who is paid together, under the name of the account. */
export function sideOf(call: ReadCall) {
  const standing = standingFor(call)
  const nameOf = partyNames(call)
  return {
    keyOf: ({ account, party }: Pick<Balance, 'account' | 'party'>) =>
      party ? standing(party) : TO_STAFF.includes(account) ? account : '',
    /** the entries behind their figure among all of these accounts */
    drillOf: (key: string, accounts: string[]): DrillPart =>
      accountOf(key)
        ? { accounts: [key], party: '' }
        : { party: key, accounts: accounts.filter(account => key || !TO_STAFF.includes(account)) },
    labelOf: (key: string) => accountOf(key)?.label ?? (nameOf(key) || 'Nobody named'),
  }
}
