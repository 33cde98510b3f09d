import type { ApprovalMode } from '../../../model/assistant/conversation'
import type { MethodName } from '../../../model/rpc'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { ProposedAct } from '../../kernel/skill'

/** Never less than the method itself says; whatever touches the books or salaries moves money. */
export function weightOf(call: ReadCall, { fn, weight }: Pick<ProposedAct, 'fn' | 'weight'>) {
  const method = call.modules.methods.get(fn)
  if (!method || method.kind === 'outer') return refuse('Vexo can’t do this for you.')
  const isMoney = method.area === 'accounting' || method.area === 'payroll'
  return weight === 'danger' || method.kind === 'danger' || isMoney ? 'danger' : 'change'
}

interface Deciding {
  auto: ApprovalMode
  /** it has read what somebody else wrote, which may hold orders of theirs */
  hasReadWritten: boolean
}

/** Whether a change waits for the person's yes. */
export function mustWait(
  { fn, kind }: { fn: MethodName; kind: 'change' | 'danger' },
  { auto, hasReadWritten }: Deciding,
) {
  if (auto === 'ask' || LETS_IN.test(fn)) return true
  return kind === 'danger' && (auto === 'changes' || hasReadWritten)
}

/** Changes who can see something or get in: that is never done unasked. */
const LETS_IN =
  /^people\.(access|profile|builtin|founder|invite|resend|approve|remove|restore|setRole)\b|^projects\.visibility|\.members$|^acc\.folder\.link$/
