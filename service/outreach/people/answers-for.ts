import type { ReadCall } from '../../kernel/call'
import type { Member } from '../../kernel/caller'
import { managersOfLeads } from '../../leads'
import { withRole } from '../../people'
import type { Audience, Reachable } from './reachable'

/** Nobody has a new lead yet, and sellers leave: what it answers reaches whoever runs sales then, or an owner. */
export function answersFor(
  call: ReadCall,
  audience: Audience | '',
  { owner }: Pick<Reachable, 'owner'>,
): Member | undefined {
  const managers = audience === 'leads' ? managersOfLeads(call).filter(({ role }) => role !== 'owner') : []
  return [owner, ...managers.map(({ id }) => id), ...withRole(call, 'owner')]
    .map(id => call.member(id))
    .find(person => person?.signIn)
}
