import type { BankDecision } from '../../../model/money/bank-review'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'

/** What somebody said a bank line isn't: it is never suggested for it again. */
export const RefusedProposals = kind<{ by: string; at: string }>('acc_proposal_refused', { area: 'money' })

export function refuseProposal(call: ChangeCall, line: string, decision: BankDecision) {
  const [by, at] = [call.me.id, call.now.toISOString()]
  call.records(RefusedProposals).put({ id: refusalOf(line, decision), by, at })
}

export const isRefused = (call: ReadCall, line: string, decision: BankDecision) =>
  Boolean(call.records(RefusedProposals).get(refusalOf(line, decision)))

const refusalOf = (line: string, decision: BankDecision) => `${line} ${decision.kind} ${wayOf(decision)}`

/** Where it would go, whatever else is said of it. */
function wayOf(decision: BankDecision) {
  if (decision.kind === 'category') return `${decision.account_id} ${decision.party_id ?? ''}`
  if (decision.kind === 'match') return decision.keys.join(' ')
  if (decision.kind === 'transfer') return decision.place_id
  return decision.kind === 'link' ? decision.journal_id : ''
}
