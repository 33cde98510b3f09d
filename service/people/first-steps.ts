import type { StartItem } from '../../model/shell/methods'
import type { ReadCall } from '../kernel/call'
import { actsAs } from '../kernel/rights'
import { everyone } from './everyone'
import { People } from './people'

/** What somebody does here in their first days, ticked by what the records hold. */
export const firstSteps = (call: ReadCall): StartItem[] => [
  ...(actsAs(call.me, 'admin', 'people') ? [inviteTeam(call)] : []),
  ...(actsAs(call.me, 'member', 'people') ? [completeProfile(call)] : []),
]

const inviteTeam = (call: ReadCall): StartItem => ({
  id: 'invite',
  label: 'Invite your team',
  hint: 'They fill in their own details, and you approve them.',
  done: everyone(call).list.length > 1,
  page: 'people.joining',
})

function completeProfile(call: ReadCall): StartItem {
  const { phone, emergency } = call.records(People).need(call.me.id)
  return {
    id: 'profile',
    label: 'Complete your profile',
    hint: 'Add your mobile number, and whom to call in an emergency.',
    done: Boolean(phone) && emergency.length > 0,
    page: 'people.me',
  }
}
