/**
 * Holds, for each inbound hook, the fields to list and an example body for the command HowToSend
 * builds. The keys must equal the hooks' names, since the chosen name is looked up here. In
 * lead-emails only "emails" is at the top level of the body; the fields after it belong to each
 * email in that list.
 */
interface Sample {
  /** each field with what it's for */
  fields: [name: string, what: string][]
  /**
   * JSON text, put between single quotes in the curl command. An apostrophe in a sample would end
   * that quote early, as JSON.stringify doesn't escape it.
   */
  body: string
}

/** What tools send to each hook. */
export const INBOUND_SAMPLES: Record<string, Sample> = {
  'people-add': {
    fields: [
      ['name', 'Their name (required)'],
      ['email', 'Personal email; their invite goes there (required)'],
      ['function', "What they'll do: Sales, Operations, Engineering… (required)"],
      ['job_title', 'Job title'],
      ['phone', 'Phone'],
      ['start_date', '2026-11-01 or 01/11/2026'],
      ['reports_to', 'Name or email of their manager (you, if empty)'],
    ],
    body: JSON.stringify({
      ...{ name: 'Rahima Khatun', email: 'rahima@example.com', function: 'Sales' },
      ...{ job_title: 'Sales executive', phone: '01711000000', start_date: '2026-11-01' },
    }),
  },
  'lead-emails': {
    fields: [
      ['emails', 'A list of up to 100, empty when there is nothing new'],
      ['id', "The email's own id; each counts once (required)"],
      ['from', 'Who sent it: Shop <info@shop.com>'],
      ['replyTo', 'Whom an answer goes to: Rahim <rahim@example.com>'],
      ['isOwn', 'true for what your own mailbox sent, such as an answer'],
      ['subject', 'Subject'],
      ['text', 'The whole text: name, phone and email are read from it'],
      ['at', 'When it arrived, like 2026-11-01T10:00:00Z (required)'],
    ],
    body: JSON.stringify({
      emails: [
        {
          ...{ id: 'mail-1', replyTo: 'Rahim <rahim@example.com>', subject: 'Enquiry' },
          ...{ text: 'Phone: 01711000000', at: '2026-11-01T10:00:00Z' },
        },
      ],
    }),
  },
}
