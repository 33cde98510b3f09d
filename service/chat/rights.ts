import { outranks, type Role } from '../../model/access'
import type { Person } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'

/** Whoever signs in here and is no guest. */
export const chats = ({ signIn, role, removed, status }: Person) =>
  signIn && role !== 'guest' && !removed && status !== 'Left'

/** Owners and People admins. */
export const isChatAdmin = ({ me }: ReadCall) => outranks(me.role, 'admin')

/** May start channels and groups, and add people to them. */
export const mayGroup = ({ me }: ReadCall) => outranks(me.role, 'manager')

/** People are added by somebody above them. */
export const isAddable = ({ me }: ReadCall, role: Role) =>
  outranks(me.role, 'manager') && (me.role === 'owner' || !outranks(role, me.role))
