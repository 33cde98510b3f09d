import { outranks } from '../../model/access'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { roleIn } from '../kernel/rights'
import { isPeopleAdmin, reachOf, scopeOf } from '../people'
import { staff } from './calendar'

/** Sets up Time and sees everybody's. */
export const isTimeAdmin = (call: ReadCall) => isPeopleAdmin(call, 'time')

/** Answers for the time of the people who report to them. */
export const managesTime = (call: ReadCall) => outranks(roleIn(call.me, 'time'), 'manager')

/** Whether the caller answers for somebody's time, as their manager or an admin. */
export const answersFor = (call: ReadCall, person: string) =>
  person !== call.me.id && ['all', 'manager'].includes(scopeOf(call, person, 'time'))

/** Records of people's time: one's own, and those of whom one answers for. */
export const seenTime = (call: ReadCall) => ({ personId: reachOf(call, 'time') })

/** Their own, or that of somebody they answer for. */
export const seesTimeOf = (call: ReadCall, person: string) =>
  person === call.me.id || answersFor(call, person)

/** False for managers to whom nobody reports. */
export const hasTimeToManage = (call: ReadCall) =>
  isTimeAdmin(call) ||
  (managesTime(call) &&
    staff(call).some(({ managerId, otherManagerIds }) =>
      [managerId, ...otherManagerIds].includes(call.me.id),
    ))

export function checkAnswersFor(call: ReadCall, person: string) {
  if (!answersFor(call, person)) refuse("This person doesn't report to you.", 'forbidden')
}
