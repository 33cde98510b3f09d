/*
 * Picks start items by the caller's role and rights and works out each tick from the people
 * records on the spot, so no progress is saved here.
 */
import type { StartItem } from '../../model/shell/methods'
import type { ReadCall } from '../kernel/call'
import { actsAs } from '../kernel/rights'
import { everyone } from './everyone'
import { People } from './people'

/** What somebody does here in their first days, ticked by what the records hold. */
export const firstSteps = (call: ReadCall): StartItem[] => [
  ...(actsAs(call.me, 'admin', 'people') ? [inviteTeam(call)] : []),
  ...(call.me.role === 'owner' ? [importTeam(call)] : []),
  ...(actsAs(call.me, 'member', 'people') ? [completeProfile(call)] : []),
]

const inviteTeam = (call: ReadCall): StartItem => ({
  id: 'invite',
  label: 'Invite your team',
  hint: 'They fill in their own details, and you approve them.',
  done: hasTeam(call),
  page: 'people.joining',
})

const importTeam = (call: ReadCall): StartItem => ({
  id: 'import',
  label: 'Import your team',
  hint: 'Everyone in a spreadsheet? Invite them all at once.',
  done: hasTeam(call),
  page: 'settings.connectors',
  params: { open: 'csv' },
})

/**
 * One person on the list isn't a team yet: 1 gives false, 2 gives true. The list leaves out only
 * those removed, so somebody merely invited counts already.
 */
const hasTeam = (call: ReadCall) => everyone(call).list.length > 1

function completeProfile(call: ReadCall): StartItem {
  const { phone, emergency } = call.records(People).need(call.me.id)
  // Both halves are needed: a phone number with an empty emergency list leaves the step open.
  return {
    id: 'profile',
    label: 'Complete your profile',
    hint: 'Add your mobile number, and whom to call in an emergency.',
    done: Boolean(phone) && emergency.length > 0,
    page: 'people.me',
  }
}
