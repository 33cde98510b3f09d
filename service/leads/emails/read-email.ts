import { latinDigits } from '../../../model/bangla-digits'
import { bdPhoneDigits } from '../../../model/phone'

/** As the forwarder sends it. */
export interface LeadEmail {
  /** the mailbox's own, by which it is known again */
  id: string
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
  biz: /^(company|business|organi[sz]ation)( name)?$|প্রতিষ্ঠান/i,
}
/** Addresses that only programs write from. */
const PROGRAM = /^(no-?reply|do-?not-?reply|wordpress|mailer|notifications?|postmaster)\b/i
const ADDRESS = /[^\s<>"'(),;:]+@[^\s<>"'(),;:]+\.[^\s<>"'(),;:]+/
const MOBILE = /(?<!\d)(?:\+?88[\s-]?)?01[3-9](?:[\s-]?\d){8}(?!\d)/

/** Who wrote, as far as the e-mail tells; without a way to reach them it is no lead. */
export function readEmail({ replyTo, text }: Pick<LeadEmail, 'replyTo' | 'text'>) {
  const filledIn = labelled(text)
  const sender = ADDRESS.exec(replyTo)?.[0] ?? ''
  const phone = latinDigits(filledIn.phone)
  const found = {
    phone: bdPhoneDigits(phone).length === 10 ? phone : (MOBILE.exec(latinDigits(text))?.[0] ?? ''),
    email: (ADDRESS.exec(filledIn.email)?.[0] ?? (PROGRAM.test(sender) ? '' : sender)).toLowerCase(),
    biz: filledIn.biz,
  }
  const called =
    filledIn.name || (found.email === sender.toLowerCase() && replyTo.replace(/["']|<.*/g, '').trim())
  return found.phone || found.email ? { ...found, name: called || found.phone || found.email } : undefined
}

/** "Phone: 01711…", or the label above what was filled in. */
function labelled(text: string) {
  const lines = text.split(/\r?\n/).map(line => line.replaceAll('*', '').trim())
  const found = { name: '', phone: '', email: '', biz: '' }
  for (const [place, line] of lines.entries()) {
    const [, label = '', value = ''] = /^([^:：]{2,40})[:：]\s*(.*)$/.exec(line) ?? []
    for (const key of Object.keys(LABELS) as (keyof typeof LABELS)[])
      if (!found[key] && LABELS[key].test(label.trim()))
        found[key] = (value || lines.slice(place + 1).find(Boolean) || '').slice(0, 120)
  }
  return found
}
