import { complianceOf } from '../../model/people/access-levels'
import type { ReadCall } from '../kernel/call'
import { mayCall } from '../kernel/rights'
import { everyone } from '../people'

export const isOwner = (call: ReadCall) => call.me.role === 'owner'

/** Ids of everybody who does them: who may only look at them neither approves nor issues anything. */
export const withSalaries = (call: ReadCall) =>
  everyone(call)
    .list.filter(person => person.signIn && complianceOf(person).includes('payroll'))
    .flatMap(({ id }) => {
      const member = call.modules.members.get(call, id)
      return member && mayCall(call, member, 'payroll.approve') ? id : []
    })
