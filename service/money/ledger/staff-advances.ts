import { groupBy } from '../../../model/group-by'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { allParties, standingFor } from '../contacts/parties'
import { Parties } from '../contacts/party-records'
import { salaryEntries } from './booked-salaries'
import { Lines } from './ledger-records'

/** The contacts by which the books know each colleague, merged ones too. */
export const staffContacts = keptWhile([Parties], call => {
  const parties = allParties(call)
  const standing = standingFor(call)
  return groupBy([...parties.keys()], id => parties.get(standing(id))?.person ?? '')
})

/** What somebody was given as an advance, or gave back, in taka and by day, other than with their salary. */
export function advancesBesidePay(call: ReadCall) {
  const withPay = new Set(salaryEntries(call))
  return (person: string) => {
    const theirs = (person && staffContacts(call).get(person)) || []
    if (!theirs.length) return []
    return call
      .records(Lines)
      .find({ party: { in: theirs }, account: '1230', posted: { from: 1 } })
      .filter(({ journal }) => !withPay.has(journal))
      .map(({ date, net }) => ({ date, amount: Math.round(net / 100) }))
  }
}
