import { RUNS_GRADES } from '../../model/grades/rights'
import type { ReadCall } from '../kernel/call'
import { refuseUnseen } from '../kernel/refusal'
import { hasRight, isOpenTo } from '../kernel/rights'
import { scopes } from '../people'

/** Sets grades up and approves what others propose: that changes what people earn. */
export const isGradeAdmin = (call: ReadCall) =>
  hasRight(call, RUNS_GRADES) && isOpenTo(call.me, RUNS_GRADES.besides, 'change')

/** What the caller may know of somebody's grade, and do about it. */
export const gradeRights = (call: ReadCall, person: string) => gradeRightsOver(call)(person)

/** The same for many people at once. */
export function gradeRightsOver(call: ReadCall) {
  const scopeOf = scopes(call)
  const [isAdmin, seesPay] = [isGradeAdmin(call), hasRight(call, RUNS_GRADES)]
  return (person: string) => {
    const scope = scopeOf(person)
    const edit = scope === 'all' && isAdmin
    return {
      see: scope !== 'directory',
      /** everybody sees their own pay; managers see none */
      pay: (scope === 'all' && seesPay) || scope === 'self',
      edit,
      promote: scope === 'all' || scope === 'manager',
    }
  }
}

export function needGradeRights(call: ReadCall, person: string, right: 'see' | 'edit' | 'promote') {
  const rights = gradeRights(call, person)
  return rights.see && rights[right] ? rights : refuseUnseen()
}
