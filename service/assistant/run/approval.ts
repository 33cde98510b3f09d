import type { ApprovalMode } from '../../../model/assistant/conversation'
import type { MethodName } from '../../../model/rpc'
import type { ReadCall } from '../../kernel/call'
import { areaOf } from '../../kernel/method'
import { refuse } from '../../kernel/refusal'
import type { ProposedAct } from '../../kernel/skill'

/** Never less than the method itself says. */
export function kindOf(call: ReadCall, { fn, weight }: ProposedAct): 'danger' | 'change' {
  const method = call.modules.methods.get(fn)
  if (!method || method.kind === 'outer') return refuse('Vexo can’t do this for you.')
  return weight || method.kind === 'danger' || movesMoney(call, fn) ? 'danger' : 'change'
}

/** Whatever touches the books or salaries does. */
export function movesMoney(call: ReadCall, fn: string) {
  const method = call.modules.methods.get(fn)
  const area = method && method.kind !== 'outer' && areaOf(method)
  return area === 'accounting' || area === 'payroll'
}

interface Allowed {
  auto: ApprovalMode
  /** it has read what somebody else wrote, which may hold orders of theirs, or may have misread what it was asked */
  isUnsure: boolean | undefined
}

/** Whether a change waits for the person's yes. */
export function mustWait(call: ReadCall, act: ProposedAct, { auto, isUnsure }: Allowed) {
  if (auto === 'ask' || act.weight === 'access' || CHANGES_ACCESS.has(act.fn)) return true
  return kindOf(call, act) === 'danger' && (auto === 'changes' || isUnsure)
}

/** Who can see something or get in: that is never changed unasked. */
const CHANGES_ACCESS: ReadonlySet<MethodName> = new Set([
  ...(['people.access.leads', 'people.access.rules', 'people.builtin.rules', 'people.setRole'] as const),
  ...(['people.profile.apply', 'people.profile.delete', 'people.profile.save'] as const),
  ...(['people.invite', 'people.resend', 'people.approve', 'people.restore', 'people.remove'] as const),
  ...(['people.founder.handover', 'people.depts.members', 'people.offboard.finish'] as const),
  ...(['chat.channel.members', 'projects.visibility.deptTeams', 'acc.folder.link'] as const),
])
