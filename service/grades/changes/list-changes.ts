import type { ChangesAsked } from '../../../model/grades/methods'
import type { ReadCall } from '../../kernel/call'
import type { Where } from '../../kernel/store/where'
import { reachOf } from '../../people'
import { type Change, GradeChanges, shownChange } from './grade-changes'

/** Every proposal for the People team; for others those about whom they lead, and their own. */
export function listChanges(call: ReadCall, { status = 'all', ...page }: ChangesAsked = {}) {
  const changes = call.records(GradeChanges)
  const where = { ...inReach(call), ...(status !== 'all' && { status }) }
  const { items, next } = changes.page({ where, by: 'at', down: true, ...page })
  return { items: items.map(change => shownChange(call, change)), next }
}

/** Nobody but an owner reads what is proposed about themselves. */
function inReach(call: ReadCall): Where<Change> {
  const { id, role } = call.me
  const led = reachOf(call)
  if (!led) return role === 'owner' ? {} : { personId: { not: id } }
  return { any: [{ personId: { in: led.in.filter(one => one !== id) } }, { by: id }] }
}
