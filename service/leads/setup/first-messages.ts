/*
 * Holds the built-in wording of the messages and hands it out in the shape that the setup and the
 * sales pages use. The key of an entry is the id under which a company's own version is stored,
 * and the same id links label, subject and body. Placeholders in braces and parts in square
 * brackets are passed on as raw text; nothing is filled in here.
 */
import type { LeadsSales } from '../../../model/leads/setup'

/** The wording with which every company begins: short, polite, and always with a way to answer. */
export const MESSAGES: Record<string, [label: string, subject: string, body: string]> = {
  intro: [
    'First message',
    'Your enquiry with {company}',
    `Assalamu alaikum {first name}, this is {my name}[ from {company}].

Thank you for {their enquiry}.[ {about}]

When is a good time to call you?`,
  ],
  missed: [
    'Missed you',
    'I tried to call you',
    `Assalamu alaikum {first name}, I just tried to call you about {their enquiry}.

When is a good time today? You can also write to me here.`,
  ],
  last: [
    'Last try',
    'Are you still interested?',
    `Assalamu alaikum {first name}, I have called a few times and don't want to disturb you.

If you are still interested, send me a time and I'll call. If not, that's fine too.`,
  ],
  callback: [
    'Call back',
    'I will call you {when}',
    `Thank you for your time, {first name}. I will call you {when}.

If another time suits you better, just write to me.`,
  ],
  book: [
    'Booking link',
    'Choose a time for our {meeting word}',
    `Good to talk to you, {first name}.

[Choose a time for our {meeting word} here: {booking link}|Which day and time suit you for our {meeting word}?]`,
  ],
  info: [
    'Details',
    'What we talked about',
    `Thank you for your time, {first name}.[ {about}][ You find more here: {website}]

I will call you {when}. Write down your questions until then.`,
  ],
  reminder: [
    'Reminder',
    'Our {meeting word} {when}',
    `Assalamu alaikum {first name}, a short reminder: our {meeting word} is {when}.

Does that still suit you?`,
  ],
  noshow: [
    'Missed the meeting',
    'We missed each other',
    `Assalamu alaikum {first name}, we missed each other {when}. I hope all is well.

[Choose a new time here: {booking link}|Which day suits you instead?]`,
  ],
  cancelled: [
    'Cancelled',
    'Shall we find another day?',
    `Thank you for letting me know, {first name}.

[Whenever it suits you, choose a new time here: {booking link}|Which day would suit you better?]`,
  ],
  moved: [
    'Moved',
    'A new time for our {meeting word}',
    `No problem, {first name}.

[Choose a new time here: {booking link}|Send me a day and time that suit you.]`,
  ],
  after: [
    'After the meeting',
    'Next steps',
    `Thank you for the {meeting word}, {first name}.

I will get back to you {when} with the next steps. If a question comes up before, write to me.`,
  ],
  later: [
    'Ask again later',
    'I will ask again',
    `Thank you for telling me, {first name}. I will ask again {when}.

If you need us before, I'm only a message away.`,
  ],
}

/**
 * Splits the table in two: purposes keep its order and carry the labels, defaults carry subject
 * and body by id. salesOf lays a company's own templates over these defaults, so a new wording
 * here reaches whoever hasn't written their own. ownWords in save-part compares with the same
 * defaults and drops ids that aren't among them: after a key is renamed, a text sent under the old
 * one is no longer kept. The signatures stand in as long as none is stored; one that was saved
 * empty stays empty.
 */
export const firstMessages = (): Pick<LeadsSales, 'purposes' | 'defaults' | 'defaultSign'> => ({
  purposes: Object.entries(MESSAGES).map(([id, [label]]) => ({ id, label })),
  defaults: Object.fromEntries(
    Object.entries(MESSAGES).map(([id, [_label, subject, body]]) => [id, { subject, body }]),
  ),
  defaultSign: {
    wa: '{my name}[, {company}]',
    mail: 'Kind regards\n{my name}[\n{my title}][\n{company}][\n{website}]',
  },
})
