import type { PeopleMethods } from '../../model/people/methods'
import type { MethodsOf } from '../kernel/method'
import { accessMethods } from './access/access-methods'
import { joiningMethods } from './joining/joining-methods'
import { leavingMethods } from './leaving-methods'
import { profileMethods } from './profile-methods'

export const methods: MethodsOf<PeopleMethods> = {
  ...profileMethods,
  ...joiningMethods,
  ...leavingMethods,
  ...accessMethods,
}
