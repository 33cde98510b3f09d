import { formatBdDateTime, wallTimeOf } from '../../../model/dates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'
import { FormLeads } from '../connectors/forms'
import { takeIn } from '../work/take-in'
import { knownContacts } from './known-contacts'
import { type LeadEmail, readEmail } from './read-email'

/** When the mailbox's forwarder last reported, also when it had nothing. */
export const EmailRuns = kind<{ at: string }>('lead_email_run', {
  area: 'settings',
  seenBy: seenWith('owner'),
})
const run = single(EmailRuns, 'last', { at: '' })

export const lastEmails = (call: ReadCall) => run.get(call).at

const LONGEST_NOTE = 2000

/** Answers how many are new. Each is taken in by itself, the oldest first: nobody who saves waits for a hundred of them. */
export function takeEmails(call: ChangeCall, emails: LeadEmail[]) {
  if (!companyDetails(call).modules.includes('leads')) refuse('Your company doesn’t use Leads.')
  const now = call.now.toISOString()
  run.save(call, { at: now })
  const taken = emails
    .filter(email => !call.records(FormLeads).get(idOf(email)))
    .toSorted((one, other) => (one.at < other.at ? -1 : 1))
  for (const email of taken)
    call.later(takeEmail, { ...email, at: email.at < now ? email.at : now }, { key: email.id })
  return { taken: taken.length, skipped: emails.length - taken.length }
}

export const takeEmail = job<LeadEmail>('leads.email', {
  run(call, email) {
    const person = readEmail(email, knownContacts(call))
    if (!person || call.records(FormLeads).get(idOf(email))) return
    const lead = takeIn(call, {
      ...person,
      cameIn: formatBdDateTime(wallTimeOf(Date.parse(email.at))),
      cameFrom: 'Website email',
      // whose mailbox it came from, where that may be a form's
      notes: [email.subject, person.email ? '' : `From ${email.replyTo}`, email.text]
        .filter(Boolean)
        .join('\n')
        .slice(0, LONGEST_NOTE),
    })
    call.records(FormLeads).add({ id: idOf(email), lead: lead.id })
  },
})

const idOf = ({ id }: LeadEmail) => `mail ${id}`
