/*
 * Turns a stored question into the one sent out: ids become names, the copied line becomes its
 * title, and an open question older than seven days is marked late.
 */
import type { IncentiveQuestion } from '../../../model/incentives/statement'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { lineTitle } from '../statements/statement-lines'
import type { StoredQuestion } from './question-records'

export function questionView(
  call: ReadCall,
  { rev: _rev, seq: _seq, about, ...question }: Rec<StoredQuestion>,
): IncentiveQuestion {
  const { nameOf } = everyone(call)
  // The spread comes first so that the name in `resolvedBy` replaces the stored id.
  return {
    ...question,
    name: nameOf(question.person),
    line: about ? lineTitle(call, about) : '',
    resolvedBy: nameOf(question.resolvedBy),
    late: question.status === 'Open' && question.raisedAt < lateSince(call),
  }
}

/** Whatever was asked before this moment, and waits still, waits too long. */
export const lateSince = ({ now }: ReadCall) => new Date(now.getTime() - 7 * 86_400_000).toISOString()
