import { outranks } from '../../model/access'
import type { ReadCall } from '../kernel/call'
import { refuse, refuseUnseen } from '../kernel/refusal'
import { hasRight, isOpenTo, roleIn } from '../kernel/rights'
import { everyone, isPeopleAdmin, scopes } from '../people'

export const area = 'docs'

/** Sets up letters, and writes to everybody. */
export const isLetterAdmin = (call: ReadCall) => isPeopleAdmin(call, area)

/** Managers write letters as soon as somebody reports to them. */
const writesLetters = (call: ReadCall) =>
  isLetterAdmin(call) ||
  (outranks(roleIn(call.me, area), 'manager') && Boolean(everyone(call).reports.get(call.me.id)?.length))

export function checkWritesLetters(call: ReadCall) {
  if (!writesLetters(call)) refuse('Letters are written by owners, People admins and managers.', 'forbidden')
}

/** Whom the caller may write a letter to, which is no outside helper; nobody but an owner writes their own. */
export function addressees(call: ReadCall) {
  const scopeOf = scopes(call, area)
  return everyone(call).list.filter(
    ({ id, role }) => role !== 'guest' && ['all', 'manager'].includes(scopeOf(id)),
  )
}

export function checkAddressees(call: ReadCall, people: string[]) {
  const reached = new Set(addressees(call).map(({ id }) => id))
  if (!people.every(id => reached.has(id))) refuseUnseen()
}

/** Which private details the caller may put into a letter. */
export function privateRights(call: ReadCall) {
  return {
    // letters say what somebody earns also where the company doesn't pay from here; who may only look issues none
    salary:
      hasRight(call, { area: 'payroll', permission: 'payroll' }) && isOpenTo(call.me, 'payroll', 'change'),
    passport: isPeopleAdmin(call),
  }
}
