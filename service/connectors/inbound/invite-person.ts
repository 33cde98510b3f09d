/*
 * Turns a posted body into an invitation: it holds to the hourly limit, checks the fields, finds
 * whom the person reports to, then lists and sends the invitation. A refusal on the way ends the
 * run and is caught by takeFromTool.
 */
import { z } from 'zod'
import { as } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { listInvited, readInvitation, sendInvitation } from '../../people'
import type { Hook } from './hook'
import { inboundKey } from './inbound-records'
import { sentText } from './sent-text'

const AN_HOUR = 3_600_000
const MOST_AN_HOUR = 30

const text = sentText.pipe(z.string().max(200))
const FIELDS = z.object({
  ...{ name: text, email: text, function: text, job_title: text },
  ...{ phone: text, start_date: text, reports_to: text },
})

export const invitePerson: Hook = {
  label: 'Invite a person',
  run(call, sent) {
    const now = call.now.getTime()
    // The hour slides: somebody added at 10:00 counts until just before 11:00. Saving the filtered
    // list also keeps it short.
    const added = inboundKey.get(call).added.filter(at => now - Date.parse(at) < AN_HOUR)
    if (added.length >= MOST_AN_HOUR)
      refuse('30 people were added within an hour. Send this one later.', 'wait')
    inboundKey.save(call, { added: [...added, call.now.toISOString()] })
    const invitation = invitationOf(call, as('body', FIELDS).check(sent))
    const id = listInvited(call, invitation)
    sendInvitation(call, id)
    return { id, name: invitation.name, email: invitation.email, status: 'invited' }
  },
}

function invitationOf(call: ChangeCall, sent: z.infer<typeof FIELDS>) {
  const { function: fn, job_title: title, start_date: start, reports_to: typed, ...person } = sent
  const invitation = readInvitation({ ...person, fn, title, start })
  // What contains an @ is looked up as a member's address in small letters, other text goes on as
  // typed, and nothing typed means whoever the hook runs for.
  const reportsTo = typed.includes('@')
    ? (call.modules.members.byEmail(call, typed.toLowerCase())?.id ??
      refuse(`Nobody here has the address ${typed}.`))
    : typed || call.me.id
  return { ...invitation, reportsTo, dept: '' }
}
