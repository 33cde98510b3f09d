/*
 * Merges the method tables of the people area into the one object that the module registers; the
 * keys must differ between tables, since a later spread replaces an equal key without an error.
 */
import type { PeopleMethods } from '../../model/people/methods'
import type { MethodsOf } from '../kernel/method'
import { accessMethods } from './access/access-methods'
import { departmentMethods } from './access/department-methods'
import { deletionMethods } from './deletion/deletion-methods'
import { joiningMethods } from './joining/joining-methods'
import { leavingMethods } from './leaving/leaving-methods'
import { payoutMethods } from './payouts/payout-methods'
import { profileMethods } from './profile/profile-methods'

export const methods: MethodsOf<PeopleMethods> = {
  ...profileMethods,
  ...payoutMethods,
  ...joiningMethods,
  ...leavingMethods,
  ...accessMethods,
  ...departmentMethods,
  ...deletionMethods,
}
