import { z } from 'zod'
import { FUNCTIONS } from '../../../model/people/choices'
import { datesIn } from '../../../model/read-dates'
import { as } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { INVITATION, listInvited, sendInvitation } from '../../people'
import type { Hook } from './hook'
import { inboundKey } from './inbound-records'

const AN_HOUR = 3_600_000
const MOST_AN_HOUR = 30

const text = z.coerce.string().trim().max(200).default('')
/** Tools send numbers and empty fields as they please. */
const FIELDS = z.object({
  ...{ name: text, email: text, function: text, job_title: text },
  ...{ phone: text, start_date: text, reports_to: text },
})

export const invitePerson: Hook = {
  label: 'Invite a person',
  run(call, sent) {
    const now = call.now.getTime()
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

/** As the form for it would send it. */
function invitationOf(call: ChangeCall, sent: z.infer<typeof FIELDS>) {
  const fn = FUNCTIONS.find(one => one.toLowerCase() === sent.function.toLowerCase())
  if (!fn) refuse(`“function” has to be one of ${FUNCTIONS.join(', ')}.`)
  const start = datesIn(sent.start_date)[0]?.day ?? ''
  if (sent.start_date && !start) refuse('Write “start_date” like 2026-11-01 or 01/11/2026.')
  const { members } = call.modules
  const manager = sent.reports_to.includes('@')
    ? (members.byEmail(call, sent.reports_to)?.id ??
      refuse(`Nobody here has the address ${sent.reports_to}.`))
    : sent.reports_to || call.me.id
  const { name, email, phone, job_title: title } = sent
  return as('person', INVITATION).check({ name, email, phone, title, fn, start, reportsTo: manager })
}
