import type { ChangeCall } from '../kernel/call'
import { isKnownCompany } from '../kernel/known-company'
import { refuse } from '../kernel/refusal'

/** What a company mails to strangers comes in our name. */
export function checkMayMailOutside(call: ChangeCall, people = 1) {
  const isKnown = isKnownCompany(call)
  const joined = call.modules.members.joined(call)
  // A new one asks a few to join, and ten more for each who did. Later a large one may mail slips to all who don't sign in.
  const most = isKnown ? 2000 + 10 * joined : 30 + 10 * joined
  const { accounts } = call.office
  const key = `invitations ${call.company.number}`
  const counted = Array.from({ length: people }, () =>
    accounts.allows(key, most, { minutes: 1440 }, call.now),
  )
  if (counted.every(Boolean)) return
  // none of them is mailed, so fewer still may be
  for (const _one of counted) accounts.discount(key)
  refuse(
    `That's more than ${most} emails to people outside within a day, which is as many as we send for a company. Go on tomorrow${isKnown ? '' : ', or when more people have joined'}.`,
    'wait',
  )
}
