import { joinNames } from '../../../model/names'
import { leadsAway } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mail } from '../../kernel/mail'
import { refuse } from '../../kernel/refusal'
import { storedFile } from './file-paper'
import { Papers } from './papers'

interface Recipient {
  name: string
  email: string
}

/** Mails it with its PDF; answers whom it went to, in words. */
export function sendPaper(call: ChangeCall, id: string, to: Recipient[], message: string) {
  const paper = call.records(Papers).need(id)
  if (paper.void) refuse('This paper has been withdrawn, so it can’t be sent.', 'stale')
  const recipients = [...new Map(to.map(one => [one.email, one])).values()]
  if (!recipients.length) refuse('Choose who gets it.')
  const file = storedFile(call, id)
  const company = companyDetails(call)
  const issuer = mailed(company.papers?.legalName) || company.name
  const title = mailed(paper.title) || 'A paper'
  for (const { name, email } of recipients)
    mail(call, {
      to: email,
      subject: `${title}, ${issuer}`,
      lines: [
        name ? `Dear ${name},` : 'Dear Sir or Madam,',
        `Please find attached: ${title}${paper.ref && ` (${paper.ref})`}.`,
        ...(message ? [message] : []),
        `${call.me.name}\n${issuer}`,
      ],
      file,
      replyTo: call.me.email,
    })
  const sent = wordsFor(recipients)
  call.records(Papers).change(id, { sentTo: sent })
  return { sent }
}

/** What leads elsewhere stands on the paper alone, as the mail comes in our name. */
const mailed = (text = '') => (leadsAway(text) ? '' : text)

const NAMED = 3

/** "Karim Uddin, Rahima Begum and bank@example.com", "Karim Uddin, Rahima Begum, Salma Khan and 4 others" */
function wordsFor(recipients: Recipient[]) {
  const names = recipients.map(({ name, email }) => name || email)
  if (names.length <= NAMED + 1) return joinNames(names)
  return joinNames([...names.slice(0, NAMED), `${names.length - NAMED} others`])
}
