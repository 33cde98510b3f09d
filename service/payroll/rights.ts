import { complianceOf } from '../../model/people/access-levels'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { isOpenTo } from '../kernel/rights'
import { everyone, hasCompliance } from '../people'

/** For whoever opens or changes anything about pay. */
export function checkSeesSalaries(call: ReadCall) {
  if (!hasCompliance(call, 'payroll')) refuse('Ask an owner for “Salary” in Roles and access.', 'forbidden')
}

/** Who may look at salaries and no more sees numbers hidden, in files as on the screen. */
export function checkSeesNumbers(call: ReadCall) {
  checkSeesSalaries(call)
  if (!isOpenTo(call.me, 'payroll', 'change'))
    refuse(
      'You can look at salaries, not at whole TINs and account numbers. Ask an owner for that.',
      'forbidden',
    )
}

export const isOwner = (call: ReadCall) => call.me.role === 'owner'

/** Ids of everybody who sees them. */
export const withSalaries = (call: ReadCall) =>
  everyone(call)
    .list.filter(person => person.signIn && complianceOf(person).includes('payroll'))
    .map(({ id }) => id)
