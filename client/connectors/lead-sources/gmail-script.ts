import type { InboundWebhook } from '../../../model/connectors/inbound'
import { SECRET_HEADER, WORKSPACE_HEADER } from '../../../model/kernel/service-message'

/** What an owner lets run in the mailbox that gets the company's lead emails. */
export const gmailScript = ({ url, workspace }: Pick<InboundWebhook, 'url' | 'workspace'>) => `\
const KEY = 'YOUR_KEY'
// What your lead emails have in common, as you would search for them in Gmail
const LEADS = 'subject:(enquiry OR inquiry OR "contact form" OR "new lead" OR "new submission")'

// Run this once. From then on it runs every 5 minutes.
function start() {
  ScriptApp.getProjectTriggers().forEach(trigger => ScriptApp.deleteTrigger(trigger))
  forward()
  ScriptApp.newTrigger('forward').timeBased().everyMinutes(5).create()
}

function forward() {
  const memory = PropertiesService.getScriptProperties()
  const began = Date.now()
  const since = Number(memory.getProperty('since')) || began - 14 * 24 * 3600 * 1000
  const own = [Session.getEffectiveUser().getEmail(), ...GmailApp.getAliases()].map(address => address.toLowerCase())
  const emails = GmailApp.search(LEADS + ' after:' + Math.floor(since / 1000), 0, 500)
    .flatMap(thread => thread.getMessages())
    .filter(message => !message.isDraft() && message.getDate().getTime() >= since)
    .map(message => ({
      id: message.getId(),
      from: message.getFrom(),
      replyTo: message.getReplyTo() || message.getFrom(),
      isOwn: own.includes(message.getFrom().replace(/.*<|>.*/g, '').trim().toLowerCase()),
      subject: message.getSubject(),
      text: message.getPlainBody().slice(0, 5000),
      at: message.getDate().toISOString(),
    }))
  do {
    UrlFetchApp.fetch('${url}lead-emails', {
      method: 'post',
      contentType: 'application/json',
      headers: { '${WORKSPACE_HEADER}': '${workspace}', '${SECRET_HEADER}': KEY },
      payload: JSON.stringify({ emails: emails.splice(0, 50) }),
    })
  } while (emails.length)
  // emails that arrive late are sent again: each counts once
  memory.setProperty('since', String(began - 3600 * 1000))
}
`
