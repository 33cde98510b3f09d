import type { LeaveType } from '../../../model/time/leave'
import type { ChangeCall } from '../../kernel/call'
import { LeaveTypes } from './leave-records'

/** What companies in Bangladesh usually give, as the Labour Act has it. */
export const FIRST_KINDS: Omit<LeaveType, 'id'>[] = [
  kindOf({ name: 'Casual leave', code: 'CL', color: 'sky', rule: 'yearly', amount: 10 }),
  kindOf({ name: 'Sick leave', code: 'SL', color: 'rose', rule: 'yearly', amount: 14 }),
  kindOf({ name: 'Earned leave', code: 'EL', color: 'violet', rule: 'earned', carryMax: 40 }),
  kindOf({
    name: 'Maternity leave',
    code: 'ML',
    color: 'orange',
    rule: 'per_request',
    amount: 120,
    minServiceDays: 180,
    halfDay: false,
  }),
  kindOf({ name: 'Unpaid leave', code: 'UL', color: 'slate', rule: 'none', paid: false }),
]

/** The law gave 112 days of maternity leave when older companies began; a kind that somebody edited stays theirs. */
export function lengthenMaternityLeave(call: ChangeCall) {
  const types = call.records(LeaveTypes)
  for (const { id, code, rule, amount, rev } of types.find())
    if (code === 'ML' && rule === 'per_request' && amount === 112 && rev === 1)
      types.change(id, { amount: 120 })
}

function kindOf(
  type: Pick<LeaveType, 'name' | 'code' | 'color' | 'rule'> & Partial<LeaveType>,
): Omit<LeaveType, 'id'> {
  return {
    amount: 0,
    perDays: 18,
    carryMax: 0,
    minServiceDays: 0,
    paid: true,
    halfDay: true,
    needsDoc: false,
    autoApprove: false,
    active: true,
    ...type,
  }
}
