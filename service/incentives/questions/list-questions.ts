import type { IncentiveQuestion } from '../../../model/incentives/statement'
import type { ReadCall } from '../../kernel/call'
import { isOwner } from '../sight'
import { Questions } from './question-records'
import { questionView } from './question-view'

/** Years of answered ones aren't read at once. */
const MOST_SHOWN = 300

/** What waits longest comes first; of what is answered, the newest. */
export function listQuestions(
  call: ReadCall,
  status: 'open' | 'answered' | 'all',
): { canResolve: boolean; questions: IncentiveQuestion[] } {
  const isOpen = status === 'open'
  const where = status === 'all' ? {} : ({ status: isOpen ? 'Open' : 'Answered' } as const)
  const found = call.seen(Questions).find(where, { by: 'raisedAt', down: !isOpen, limit: MOST_SHOWN })
  return { canResolve: isOwner(call), questions: found.map(question => questionView(call, question)) }
}
