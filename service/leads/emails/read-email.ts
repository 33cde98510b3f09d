import { latinDigits } from '../../../model/bangla-digits'
import { bdPhoneDigits } from '../../../model/phone'
import { areCalledAlike } from '../../kernel/called-alike'

/** As the forwarder sends it. */
export interface LeadEmail {
  /** the mailbox's own, by which it is known again */
  id: string
  /** who sent it, where the forwarder tells: a form's own mailbox, though answers go to somebody else */
  from: string
  /** whom an answer goes to: "Rahim Uddin <rahim@example.com>" */
  replyTo: string
  /** whether the mailbox that forwards sent it itself; older forwarders don't tell */
  isOwn?: boolean | undefined
  subject: string
  text: string
  at: string
}

interface Known {
  /** addresses and numbers of the company */
  isOurs(contact: string): boolean
  /** what somebody who asked before wrote at first; nothing from an address that is no lead's */
  firstWords(address: string): string | undefined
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
const PROGRAM =
  /^(.*[-.])?(no-?reply|do-?not-?reply)\b|^(wordpress|mailer|notifications?|postmaster|forms?|submissions?)\b/i
/** Where shops send from what customers ordered. */
const SHOP = /^(orders?|checkout)@/
/** No longer than addresses get: strangers write these texts, and ten thousand “@” would be searched for minutes. */
const ADDRESS = /[^\s@<>"'(),;:]{1,64}@[^\s@<>"'(),;:]{1,190}\.[^\s@<>"'(),;:]{1,63}/
const MOBILE = /(?<!\d)(?:\+?88[\s-]?)?01[3-9](?:[\s-]?\d){8}(?!\d)/g

/**
 * Who asks, as far as the e-mail tells; without a way to reach them it is no lead. What a website's form sends comes from a
 * mailbox of its own, and says in its text who filled it in.
 */
export function readEmail(email: Pick<LeadEmail, 'from' | 'replyTo' | 'text' | 'isOwn'>, known: Known) {
  const { from, replyTo, text } = email
  const { isOurs } = known
  const written = withoutAnswered(text)
  const filledIn = labelled(written)
  // forms answer nobody: the name below an answer is a signature
  const isForm = Boolean(filledIn.message || (filledIn.name && written === text))
  const sender = addressIn(replyTo)
  const isSenders = sender === addressIn(from || replyTo)
  const isCompanys = isOurs(sender) || (isSenders && (email.isOwn ?? answersLead(text, sender, known)))
  // its own people write about leads as well
  if (isCompanys && !isForm) return undefined

  const phone =
    [filledIn.phone, ...(latinDigits(written).match(MOBILE) ?? [])]
      .map(latinDigits)
      .find(number => bdPhoneDigits(number).length === 10 && !isOurs(number)) ?? ''
  const writer = replyTo.replace(/["']|<.*/g, '').trim()
  const isForOthers =
    filledIn.message || !isNameOf(writer, filledIn.name) || wroteForOthers(sender, filledIn.name, known)
  const isFormsOwn = phone && isSenders && ((isForm && isForOthers) || SHOP.test(sender))
  const isTheirs = !PROGRAM.test(sender) && !isCompanys && !isFormsOwn
  const address = [addressIn(filledIn.email), isTheirs ? sender : ''].find(one => one && !isOurs(one)) ?? ''
  const called = filledIn.name || (address === sender && writer)
  return phone || address
    ? { phone, email: address, biz: filledIn.biz, name: called || phone || address }
    : undefined
}

/** A shop that sends its orders is called otherwise than its customers. */
const isNameOf = (writer: string, name: string) =>
  !name || !writer || writer.includes('@') || areCalledAlike(writer, name)

/** Whoever answers a lead, or the form that one filled in, writes for the company. */
function answersLead(text: string, sender: string, { firstWords }: Known) {
  const [, writer = ''] =
    /<([^<>\s@]{1,64}@[^<>\s@]{1,255})>[^<>]{0,30}:\s*$/m.exec(withoutAnswered(text)) ?? []
  const form = labelled((text.match(/^>.*$/gm) ?? []).join('\n').replaceAll(/^[> ]+/gm, ''))
  return [writer, form.email]
    .map(addressIn)
    .some(address => address && address !== sender && firstWords(address) !== undefined)
}

/** People sign with one name; a form's mailbox brings another one each time. */
function wroteForOthers(sender: string, name: string, { firstWords }: Known) {
  const before = labelled(firstWords(sender) ?? '').name
  return before !== '' && before.toLowerCase() !== name.toLowerCase()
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
