/*
 * Shows what a merge would bring before anybody makes it, and holds the rule for when it may not
 * happen. The preview puts both contacts side by side with their balances and number of lines,
 * then the two as one, and changes nothing. The real merge asks for the same obstacle. Balances
 * are gathered by the contact that each id counts under today, so earlier merges are included.
 */
import { groupBy } from '../../../model/group-by'
import { accountLabel } from '../../../model/money/chart'
import type { MergePreview, PartyBalance } from '../../../model/money/party'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { balancesWith, netOf } from '../ledger/balances'
import { allParties, needParty, seenParty, standingFor } from './parties'

export function mergePreview(call: ReadCall, from: string, into: string): MergePreview {
  const [going, staying] = [needParty(call, from), needParty(call, into)].map(seenParty) as [
    ReturnType<typeof seenParty>,
    ReturnType<typeof seenParty>,
  ]
  // With both ids the accounts are netted together: 500 owed one way and 500 the other on the same
  // account cancel out and drop from the combined list.
  const side = (...ids: string[]) => ({ balances: partyBalances(call, ids), lines: linesOf(call, ids) })
  const blocked = mergeObstacle(call, from, into)
  return {
    from: { ...going, ...side(from) },
    into: { ...staying, ...side(into) },
    combined: {
      name: staying.name,
      roles: [...new Set([...staying.roles, ...going.roles])],
      related: staying.related || going.related,
      ...side(from, into),
    },
    ...(blocked && { blocked }),
  }
}

export function mergeObstacle(call: ReadCall, from: string, into: string) {
  const [going, staying] = [needParty(call, from), needParty(call, into)]
  if (from === into) return 'Pick another contact.'
  if (going.merged || staying.merged) return 'One of them was merged already.'
  // Firms have an empty `person`, so they pass. Two contacts of the same colleague may become one.
  if (going.person && staying.person && going.person !== staying.person)
    return 'They are two different colleagues.'
  // A firm can go into a colleague but not the other way round, so the link to the person stays on
  // a contact that isn't merged.
  if (going.person && !staying.person)
    return `${going.name} is a colleague: merge ${staying.name} into them instead.`
  if (staying.person === call.me.id && call.me.role !== 'owner')
    return `What the company owes them would be yours: an owner or somebody else with Finance merges ${going.name} into you.`
  return undefined
}

/** Their accounts, with those who were merged into them. */
export function partyBalances(call: ReadCall, ids: string[]): PartyBalance[] {
  return [...groupBy(balancesOf(call, ids), ({ account }) => account)]
    .map(([code, rows]) => ({ code, label: accountLabel(code), net_p: netOf(rows) }))
    .filter(({ net_p }) => net_p)
    .sort((one, other) => one.code.localeCompare(other.code))
}

const linesOf = (call: ReadCall, ids: string[]) => sumOf(balancesOf(call, ids), ({ lines }) => lines)

function balancesOf(call: ReadCall, ids: string[]) {
  const standing = standingFor(call)
  // Expects ids that stand on their own. With A merged into B, asking for B takes in both, while
  // asking for A matches no contact.
  return balancesWith(
    call,
    [...allParties(call).keys()].filter(id => ids.includes(standing(id))),
  )
}

export const mergedInto = (call: ReadCall, id: string) =>
  [...allParties(call).values()].filter(({ merged }) => merged?.into === id)
