import type { AccessRules, Role } from '../access'
import type { Gender } from './face'

/** A person of the company, from invitation to long after leaving. */
export interface Person {
  name: string
  /** signs in with it; lower case */
  email: string
  title: string
  role: Role
  access: AccessRules
  signIn: boolean
  gender: Gender
}
