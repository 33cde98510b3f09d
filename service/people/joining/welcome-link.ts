import type { ChangeCall } from '../../kernel/call'
import { makeOutsideLink } from '../../kernel/private-keys'

/** A link that greets somebody hired by name. It only greets: they sign in with their address like everyone. */
export const welcomeLink = (call: ChangeCall, { name, email }: { name: string; email: string }) =>
  makeOutsideLink(call, 'welcome', email, { data: name })
