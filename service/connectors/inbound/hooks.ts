import { forwardEmails } from './forward-emails'
import type { Hook } from './hook'
import { invitePerson } from './invite-person'

/** By the end of the address to which tools post. */
export const HOOKS: Record<string, Hook> = {
  'people-add': invitePerson,
  'lead-emails': forwardEmails,
}
