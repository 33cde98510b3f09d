/*
 * Turns the arrival of leads without an owner into one delayed mail. Asking for the mail queues a
 * job unless one is waiting; when the job runs, it counts the open leads that nobody owns and
 * writes to the addresses from the setup, or to the managers if there are none. The test mail
 * skips both the queue and the count and goes to whoever asks for it.
 */
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { mail, mailWithin } from '../../kernel/mail'
import { pageAddress } from '../../notify'
import { Leads } from '../leads'
import { salesSetup } from '../setup/sales-setup'
import { salesLevel, salesTeam } from '../sight'

/** Enquiries that come together are one mail. */
const TOGETHER_MS = 60_000

export function tellOfNewLeads(call: ChangeCall) {
  // The minute runs from the first lead: one that comes 40 seconds later finds the job waiting and
  // doesn't push it back.
  if (!call.awaits(mailNewLeads))
    call.later(
      mailNewLeads,
      { since: call.now.toISOString() },
      { at: new Date(call.now.getTime() + TOGETHER_MS), key: 'new' },
    )
}

/** To the addresses of the setup, else to everybody who manages leads. */
function alertAddresses(call: ReadCall) {
  const given = salesSetup
    .get(call)
    .newLeadTo.split(',')
    .map(address => address.trim())
  // Splitting an empty setting still gives one empty text. Unless it is dropped here, the managers
  // below would never be reached.
  const written = given.filter(Boolean)
  return written.length ? written : managersOfLeads(call).map(({ email }) => email)
}

export const managersOfLeads = (call: ReadCall) =>
  salesTeam(call).filter(({ id }) => salesLevel(call, id) === 'Manager')

export const mailNewLeads = job<{ since: string }>('leads.mailNew', {
  run(call) {
    // Counted when the job runs, so a lead that was given away within the minute is left out, and
    // older ones still waiting are included.
    const waiting = call.records(Leads).count({ owner: '', closed: false })
    if (!waiting) return
    for (const to of alertAddresses(call))
      mailWithin(call, 'new leads', {
        to,
        subject: `${plural(waiting, 'lead')} ${waiting === 1 ? 'waits' : 'wait'} for an owner`,
        lines: ['New enquiries came in. Whoever calls first usually wins them: give them to somebody now.'],
        button: {
          label: 'Assign them',
          url: pageAddress(call, 'leads.list?tab=assign'),
        },
      })
  },
})

export function sendTestAlert(call: ChangeCall) {
  mail(call, {
    to: call.me.email,
    subject: 'Test: a new lead is yours',
    lines: ['This is how you hear of new leads. If your phone made a sound just now, all is set.'],
    button: { label: 'Open Leads', url: pageAddress(call, 'leads.today') },
  })
}
