/*
 * Writes the message to a lead, for WhatsApp and for email, from the company's templates, and
 * proposes which template suits the lead now. Composing gathers the values for one lead and
 * sender, then settles the bracketed passages and fills the names in braces, for subject, body and
 * sign-off alike. The purpose also decides how the time in question is worded. Times are judged
 * against `nowBd`.
 */
import { addDays, clockText, dayLabel, isoDate, parseBdDateTime } from '../../../model/dates'
import { isInterested, type Lead, stageNumber, triesMade } from '../../../model/leads/lead'
import type { LeadsMe } from '../../../model/leads/methods'
import { firstName } from '../../../model/names'
import { nowBd } from '../../core/bd-clock'
import type { LeadJourney } from '../words/lead-journey'
import { enquiryOf } from '../words/where-it-stands'

export interface ComposedMessage {
  /** for WhatsApp, with its sign-off */
  wa: string
  /** of an email, and its text with the sign-off */
  subject: string
  body: string
}

type Sender = Pick<LeadsMe, 'name' | 'role' | 'email'>

/** Fills the company's wording in for one lead and whoever writes; `when` is a time that they chose just now. */
export function composeLeadMessage(
  journey: LeadJourney,
  lead: Lead,
  purpose: string,
  sender: Sender,
  { when }: { when?: Date | undefined } = {},
): ComposedMessage {
  const { sales } = journey
  // An unknown purpose falls back to the intro, and without that to empty texts, which leaves just
  // the sign-off once trimmed.
  const { subject, body } = sales.templates[purpose] ?? sales.templates.intro ?? { subject: '', body: '' }
  const values = valuesOf(journey, lead, sender, whenWords(lead, purpose, when))
  const fill = (text: string) => applyFillIns(text, values).trim()
  const signed = (sign: string) => `${fill(body)}\n\n${fill(sign)}`.trim()
  return { wa: signed(sales.signWa), subject: fill(subject), body: signed(sales.signMail) }
}

function valuesOf({ sales, w }: LeadJourney, lead: Lead, { name, role, email }: Sender, when: string) {
  // Signers are looked up by the first word of the name: "Sam Lee" is found under "Sam". Whoever
  // isn't there signs with their own name and role.
  const [signer, title] = sales.signers[name.trim().split(/\s+/)[0] ?? ''] ?? [name, role]
  const { company } = sales
  return {
    'first name': firstName(lead.name),
    'my name': signer,
    'my title': title,
    'my email': email.toLowerCase(),
    company: company.name,
    about: company.about,
    website: company.website,
    'meeting word': w,
    'booking link': company.bookingLink,
    when,
    'their enquiry': enquiryOf({ sales } as LeadJourney, lead),
  } satisfies Record<FillIn, string>
}

/** What can stand in braces, and what it tells, as the setup explains it. */
export const FILL_INS = {
  'first name': 'The lead’s first name',
  'my name': 'Your name',
  'my title': 'Your job title',
  'my email': 'Your email',
  company: 'Your company’s name',
  about: 'What you do, in one line',
  website: 'Your website',
  'meeting word': 'Your word for the meeting',
  'booking link': 'Your booking page',
  when: 'The time in question',
  'their enquiry': 'How they reached you',
} as const
type FillIn = keyof typeof FILL_INS

const isFillIn = (name: string): name is FillIn => Object.hasOwn(FILL_INS, name)
const NAMED = /\{([a-z ]+)\}/gi

/** A passage in square brackets stands only when all that it names is known, else what follows its "|". */
function applyFillIns(text: string, values: Record<FillIn, string>) {
  const worth = (name: string) => values[name.toLowerCase() as FillIn]
  // `[Book at {booking link}|Just reply]` gives "Just reply" when the link is empty. Brackets that
  // name no known fill-in stay as typed, and of nested ones only the innermost pair is matched.
  const chosen = text.replace(/\[([^[\]]*)\]/g, (typed, inside: string) => {
    const at = inside.indexOf('|')
    const [main, other] = at < 0 ? [inside, ''] : [inside.slice(0, at), inside.slice(at + 1)]
    const named = [...main.matchAll(NAMED)].flatMap(([, name = '']) =>
      isFillIn(name.toLowerCase()) ? name : [],
    )
    if (!named.length) return typed
    return named.every(worth) ? main : other
  })
  // Done last, so brackets or braces inside a filled-in value are left alone; a replacer function
  // also keeps a `$` in it literal.
  return chosen.replace(NAMED, (typed, name: string) => (isFillIn(name.toLowerCase()) ? worth(name) : typed))
}

/**
 * For a meeting the booked time counts and a chosen one is ignored; elsewhere the chosen one goes
 * first. A time that can't be parsed gives '', so `||` moves on to a vague phrase. The default may
 * stay empty, which lets a bracketed passage with {when} drop out.
 */
function whenWords({ demoAt, followUp }: Lead, purpose: string, chosen?: Date) {
  const phrase = (moment: string) => {
    const time = parseBdDateTime(moment)
    return time ? messageWhen(time) : ''
  }
  const given = chosen ? messageWhen(chosen) : ''
  switch (purpose) {
    case 'reminder':
    case 'noshow':
    case 'cancelled':
    case 'moved':
      return phrase(demoAt) || 'at the time you booked'
    case 'callback':
    case 'info':
      return given || phrase(followUp) || 'at the time you asked'
    case 'after':
      return given || 'tomorrow'
    case 'later':
      return given || phrase(followUp) || 'in a few weeks'
    default:
      return given
  }
}

/** "today at 3:05 pm", "on Sun 3 Mar at 3:05 pm" */
export function messageWhen(time: Date) {
  const today = isoDate(nowBd())
  // Only the days next to today have a name: on 24 December the 25th is "tomorrow", while the 26th
  // gets "on" and its label.
  const near = { [today]: 'today', [addDays(today, 1)]: 'tomorrow', [addDays(today, -1)]: 'yesterday' }
  return `${near[isoDate(time)] ?? `on ${dayLabel(time)}`} at ${clockText(time)}`
}

/** What to write to a lead as things stand; the first message where the company has no wording for it. */
export function suggestPurpose({ sales, meets }: LeadJourney, lead: Lead) {
  const wanted = wantedPurpose(meets, lead)
  return sales.purposes.some(({ id }) => id === wanted) ? wanted : 'intro'
}

/**
 * The order decides. A cancelled meeting counts only below stage 5; from there on it is 'after'.
 * At stage 4 a recorded no-show or reschedule goes before the clock; without either, a meeting
 * already past gives 'noshow', and one ahead or unreadable 'reminder'. Where the journey has no
 * meetings these steps are skipped.
 */
function wantedPurpose(meets: boolean, lead: Lead) {
  const { demoStatus, demoAt, lastOutcome, followUp } = lead
  const stage = stageNumber(lead)
  if (meets && demoStatus === 'Cancelled' && stage < 5) return 'cancelled'
  if (meets && stage >= 5) return 'after'
  if (meets && stage === 4) {
    if (demoStatus.includes('No-show')) return 'noshow'
    if (demoStatus.includes('Rescheduled')) return 'moved'
    const meeting = parseBdDateTime(demoAt)
    return meeting && meeting < nowBd() ? 'noshow' : 'reminder'
  }
  if (lastOutcome.includes('call back') && followUp) return 'callback'
  if (isInterested(lastOutcome)) return meets ? 'book' : 'info'
  // No tries give 'intro', one gives 'missed', two or more 'last'.
  const tries = triesMade(lead)
  if (tries > 1) return 'last'
  return tries === 1 ? 'missed' : 'intro'
}
