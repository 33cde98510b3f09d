/*
 * Pages through the changes that the caller may see, latest first and of one status if asked, each
 * in the form shown to them.
 */
import type { ChangesAsked } from '../../../model/grades/methods'
import type { ReadCall } from '../../kernel/call'
import { GradeChanges, shownChange } from './grade-changes'

export function listChanges(call: ReadCall, { status = 'all', ...page }: ChangesAsked = {}) {
  const where = { status: status === 'all' ? undefined : status }
  const { items, next } = call.seen(GradeChanges).page({ where, by: 'at', down: true, ...page })
  return { items: items.map(change => shownChange(call, change)), next }
}
