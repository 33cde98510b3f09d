import { latinDigits } from '../../../model/bangla-digits'
import { bdPhoneDigits } from '../../../model/phone'

/** As the forwarder sends it. */
export interface LeadEmail {
  /** the mailbox's own, by which it is known again */
  id: string
  /** who sent it, where the forwarder tells: a form's own mailbox, though answers go to somebody else */
  from: string
  /** whom an answer goes to: "Rahim Uddin <rahim@example.com>" */
  replyTo: string
  subject: string
  text: string
  at: string
}

/** How websites name what somebody filled in. */
const LABELS = {
  name: /^(your |full |first |customer |contact )?name$|^(আপনার )?নাম$/i,
  phone: /phone|mobile|whatsapp|^cell|^tel|contact (no|number)|ফোন|মোবাইল/i,
  email: /e-?mail|ইমেইল/i,
  message: /^(your )?(message|comments?)( body)?$|^(আপনার )?(বার্তা|মেসেজ)$/i,
  biz: /^(company|business|organi[sz]ation)( name)?$|প্রতিষ্ঠান/i,
}
/** Addresses that only programs write from. */
const PROGRAM = /^(no-?reply|do-?not-?reply|wordpress|mailer|notifications?|postmaster)\b/i
const ADDRESS = /[^\s<>"'(),;:]+@[^\s<>"'(),;:]+\.[^\s<>"'(),;:]+/
const MOBILE = /(?<!\d)(?:\+?88[\s-]?)?01[3-9](?:[\s-]?\d){8}(?!\d)/g

/**
 * Who asks, as far as the e-mail tells; without a way to reach them it is no lead. What a website's form sends comes from a
 * mailbox of the company, and says in its text who filled it in. `isOurs` knows addresses and numbers of the company,
 * `isLeads` the addresses of those who asked before: what they sign with their name and number is no form.
 */
export function readEmail(
  { from, replyTo, text }: Pick<LeadEmail, 'from' | 'replyTo' | 'text'>,
  { isOurs, isLeads }: { isOurs(contact: string): boolean; isLeads(address: string): boolean },
) {
  const written = withoutAnswered(text)
  const filledIn = labelled(written)
  const isForm = Boolean(filledIn.name || filledIn.message)
  const sender = addressIn(replyTo)
  // its own people write about leads as well
  if (isOurs(sender) && !isForm) return undefined

  const phone =
    [filledIn.phone, ...(latinDigits(written).match(MOBILE) ?? [])]
      .map(latinDigits)
      .find(number => bdPhoneDigits(number).length === 10 && !isOurs(number)) ?? ''
  const isSigned = !filledIn.message && isLeads(sender)
  const isFormsOwn = isForm && phone && sender === addressIn(from || replyTo) && !isSigned
  const isTheirs = !PROGRAM.test(sender) && !isOurs(sender) && !isFormsOwn
  const email = [addressIn(filledIn.email), isTheirs ? sender : ''].find(one => one && !isOurs(one)) ?? ''
  const called = filledIn.name || (email === sender && replyTo.replace(/["']|<.*/g, '').trim())
  return phone || email ? { phone, email, biz: filledIn.biz, name: called || phone || email } : undefined
}

const addressIn = (text: string) => ADDRESS.exec(text)?.[0].toLowerCase() ?? ''

/** What somebody answers to stands below, with our own number in it. */
const withoutAnswered = (text: string) =>
  (text.split(/^[ *]*(?:-+ ?Original Message|From:.*\r?\n[ *]*Sent:)/im)[0] ?? '').replaceAll(/^>.*$/gm, '')

/** "Phone: 01711…", or the label above what was filled in. */
function labelled(text: string) {
  const lines = text.split(/\r?\n/).map(line => line.replaceAll('*', '').trim())
  const found = { name: '', phone: '', email: '', message: '', biz: '' }
  for (const [place, line] of lines.entries()) {
    const [, label = '', value = ''] = /^([^:：]{2,40})[:：]\s*(.*)$/.exec(line) ?? []
    for (const key of Object.keys(LABELS) as (keyof typeof LABELS)[])
      if (!found[key] && LABELS[key].test(label.trim()))
        found[key] = (value || lines.slice(place + 1).find(Boolean) || '').slice(0, 120)
  }
  return found
}
