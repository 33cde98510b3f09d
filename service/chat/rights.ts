import { outranks, type Role } from '../../model/access'
import type { Person } from '../../model/people/person'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'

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

/** What people write to each other is shown to nobody in their place. */
export const inChat =
  <Call extends ReadCall | ChangeCall, Args extends unknown[], Answer>(
    run: (call: Call, ...args: Args) => Answer,
  ) =>
  (call: Call, ...args: Args) => {
    checkChats(call)
    return run(call, ...args)
  }

export function checkChats(call: ReadCall) {
  const { caller } = call
  if (caller.way === 'member' && caller.viewer)
    refuse('Messages are shown only to those who wrote or got them.', 'forbidden')
  if (!companyDetails(call).modules.includes('chat'))
    refuse("Chat isn't switched on for your company yet.", 'forbidden')
}
