/*
 * Answers questions about the company's invoices: what is open, how late it is, whom to remind,
 * whether one is paid and what was sent. In the four skills, patterns and `takes` read the message
 * into values, `run` picks the function that answers, and `next` turns a follow-up into a skill
 * with values carried on. Open invoices usually come from allUnpaid, are narrowed by ofCustomer
 * and printed by pointsOf. allUnpaid hands back a finished reply when there are too many rows, so
 * callers test for `text` first. Lateness counts from the issue day plus DUE_DAYS.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { addDays, daysBetween, MONTH_ABBR, monthStart, shortDate } from '../../../model/dates'
import { dueDateText, dueText } from '../../../model/due-date-text'
import { groupBy } from '../../../model/group-by'
import { DUE_DAYS, type InvoiceRow } from '../../../model/money/invoices'
import type { Party } from '../../../model/money/party'
import { plainName } from '../../../model/names'
import { LONGEST_PAGE } from '../../../model/page'
import { poisha, totalOf } from '../../../model/poisha'
import { plural, pluralWord } from '../../../model/words'
import { mostAsked, writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import type { Standing } from '../../kernel/settled'
import {
  daysOfMoney,
  type Found,
  type Next,
  needed,
  oneOf,
  skill,
  someDaysOrNow,
  someForm,
  someName,
  someText,
  type Work,
} from '../../kernel/skill'
import { bookkeepers } from '../../people'
import { entriesCalled } from './entries-called'
import { partyMeant } from './party-meant'
import { standing } from './party-standing'
import { byEntry, type Days, paymentLines, payments } from './payments'
import { during, EVERY_CUSTOMER, PAID_OF_IT } from './result-skills'
import { taka } from './taka'

/** "More than 60 days", "2 masher beshi" */
export const MORE_DAYS = new RegExp(
  '(?:over|more than|above|longer than|older than|beyond) [\\d০-৯]{1,4} (?:days?|weeks?|months?)|[\\d০-৯]{1,4} ?(?:din|mas|mash|দিন|মাস)(?: ?(?:er|ের|এর))? (?:besh?i|upor|বেশি|উপর|ওপর)'.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * The age has to end the sentence, with nothing but “old” and punctuation behind it, so “invoices
 * over 60 days” is heard here and a sentence that goes on after the days isn't.
 */
const OLD_INVOICES = new RegExp(`\\binvoices?\\b.* (?:${MORE_DAYS.source})(?: old)?\\W*$`, 'iu')
/**
 * A month counts as 30 days. Days aren't listed, as daysIn multiplies by 1 where no unit fits.
 */
const DAYS_IN: [RegExp, number][] = [
  [/week/i, 7],
  [/month|mas|মাস/iu, 30],
]

/**
 * Reads the first number and multiplies it by its unit: “over 2 months” is cut to “2 months” and
 * gives 2 × 30 = 60, and so does “2 masher beshi”. Text without a digit would give NaN, so pass it
 * what MORE_DAYS has matched.
 */
function daysIn(said: string) {
  const count = Number.parseInt(latinDigits(said).replace(/^\D+/, ''), 10)
  return count * (DAYS_IN.find(([unit]) => unit.test(said))?.[1] ?? 1)
}

/**
 * Pattern text for SENT_IN, which puts it in three places. The letters allowed after the
 * abbreviation let “Oct” and “October” both fit, with or without a year.
 */
const A_MONTH = `(?:(?:${MONTH_ABBR.join('|')})[a-z]*(?: 20\\d\\d)?|last month)`
/** "October invoices", "invoices from last month", "october er kon invoice" */
const SENT_IN = new RegExp(
  `\\b${A_MONTH}(?:'s| er)? (?:(?:kon|koyta|unpaid|open) )*invoices?\\b|\\binvoices? (?:of|from|for|sent in|in) ${A_MONTH}|\\b(?:invoiced|billed) (?:in |for )?${A_MONTH}`,
  'i',
)

/**
 * The value that makes `run` count from the due day instead of the issue day, also when an age
 * comes with it.
 */
const LATE = oneOf('only those that are late', {
  late: ['late', 'overdue', 'past due', 'মেয়াদোত্তীর্ণ'],
})

/**
 * Normalized because a Bangla letter such as ড় can be stored as one code point or as two. The
 * pattern and the text it is tested on need the same form, or words that look alike don't match.
 */
const DRAFT = new RegExp('(?<![\\p{L}\\p{M}])(?:drafts?|kh?osh?ra|ড্রাফট|খসড়া)'.normalize('NFKC'), 'iu')

/** "Why is it growing?", "বাড়ছে কেন?", of what is owed, and not of sales */
export const GROWS = writtenSo(
  '^(?:(?:and|so|but|ar|আর) )?(?:(?:why )?(?:is|are|does|do|did|has) (?:it|this|that|they) (?:always |still |so )?(?:grow(?:ing|n)?|ris(?:e|en|ing)|increas(?:e|ed|ing)|go(?:ing)? up|gone up)',
  '|(?:(?:keno|কেন) )?(?:eta |এটা )?(?:bar(?:ch?h?|s|t)[a-z]+|বাড়(?:ছে|তেছে))(?: (?:keno|ki|কেন|কি))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "By when do they have to pay?", "টাকা কবে দেওয়ার কথা", "due date er por koto din hoise": the word that asks, as a name may stand behind it */
const WHEN_TO_PAY = writtenSo(
  '(?<!\\p{L})(?:by )?(?:when|what (?:day|date))(?! (?:did|have) we )(?= (?:will|is|are|was|were|does|do|did|should|must|has|have) (?:.{1,50} )?(?:due|pay)(?!\\p{L}))|(?<=^(?:and )?)by when(?=[^\\p{L}]*$)',
  '|(?<!\\p{L})due(?: (?:date|day)s?(?!\\p{L})|(?= (?:this|next|tomorrow|today|(?:in|on|by|until) [\\p{L}\\d]))(?!\\p{L}))|(?:ডিউ|শেষ) (?:ডেট|তারিখ)(?![\\p{L}\\p{M}])|(?<![\\p{L}\\p{M}])(?:kobe|কবে)(?= (?:.{1,20} )?(?:due|(?:d[eiy]|p[a]|[ae]s|দ|পা|আস)[\\p{L}\\p{M}]* (?:kotha|কথা))(?![\\p{L}\\p{M}]))',
)

/** "Have they paid any of it yet?", "did they pay a part?", "ora ki kichu dise" */
const ANY_OF_IT = writtenSo(
  '(?<=(?<!\\p{L})(?:has|have|did) .{1,60}pa(?:y|id) )(?:any(?:thing)?|some|a part|part|half) of (?:it|that|this|them|those)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:kichh?u|kisu|কিছু)(?: (?:taka|টাকা))?(?= (?:ki |কি )?(?:d[ie]y?[sce]|দিয়ে|দিছ|দিসে))',
)

/**
 * Lists or sums up open invoices, narrowed by customer, age, lateness or the days they were sent.
 * Several values can be set at once, and the order of the checks in `run` decides which of them
 * shapes the answer.
 */
const unpaid = skill({
  name: 'money_invoices_unpaid',
  title: 'Look which invoices are unpaid',
  module: 'money',
  by: 'acc.invoices.list',
  asked: [
    'Which invoices are unpaid?',
    'How many invoices are open?',
    'Which invoices of {customer} are late?',
    'Which invoices has {customer} not paid?',
    'Are any invoices overdue?',
    'How much money is overdue?',
    'What is our oldest unpaid invoice?',
    'Unpaid invoices',
    'Send a list of unpaid invoices',
    'কোন ইনভয়েসের টাকা এখনও পাইনি?',
    'কোন কোন ইনভয়েসের টাকা বাকি?',
    'Overdue invoices',
    'কোন ইনভয়েসের টাকা আসেনি?',
    'For which invoices did we not get the money yet?',
    'কোন কোন ইনভয়েসের টাকা এখনও পাইনি?',
    'কয়টা ইনভয়েস বাকি?',
    'Which invoices are late?',
    'When does {customer} have to pay us?',
    'When is the money from {customer} due?',
    'By when should {customer} pay?',
    '{customer} এর টাকা কবে দেওয়ার কথা?',
    '{customer} এর টাকা কবে পাওয়ার কথা?',
  ],
  // those days are how old they are, not when they were sent
  hears(text) {
    // “Invoices over 60 days” gives the age “over 60 days”. With “overdue” in the text `late` is
    // set too, and the same 60 days are then counted from the due day.
    const [age] = OLD_INVOICES.test(text) ? (MORE_DAYS.exec(text) ?? []) : []
    return age ? { age, ...(/\b(?:late|overdue)\b/i.test(text) && { late: 'late' }) } : undefined
  },
  takes: {
    customer: someName('one customer, by name; without it, all', ['contacts']),
    age: someForm(
      'only those that were issued so long ago, such as “over 90 days”; with “late”, so long after their due day',
      MORE_DAYS,
    ),
    late: LATE,
    rank: oneOf('where they ask for the oldest alone', {
      oldest: ['the oldest', 'oldest', 'সবচেয়ে পুরনো', 'সবচেয়ে পুরানো', 'sobcheye purano', 'sobcheye purono'],
    }),
    draft: someForm('where they ask for drafts', DRAFT),
    due: someForm('where they ask by which day each has to be paid, just that: “when due”', WHEN_TO_PAY),
    part: someForm('where they ask whether a part of them is paid, just that: “any of it”', ANY_OF_IT),
    why: someForm('where they ask why what is owed grows, just that', GROWS),
    // "late this week" doesn't say when they were sent
    when: { ...someDaysOrNow('only those that were sent on these days'), form: SENT_IN },
  },
  // Tried from the most special wish to the most general. A reminder goes to the other skill, with
  // the rank handed on as `one`, so “remind them” after “the oldest” still means that one invoice.
  next(text, before) {
    const { customer: whose, rank } = before
    if (REMINDS_THEM.test(text)) return { skill: 'money_remind', values: { customer: whose, one: rank } }
    const more = askedOfUnpaid(text, before)
    if (more) return more
    // The same values run again, as the lines of that list carry the day already.
    if (WHEN_SENT.test(text)) return { skill: 'money_invoices_unpaid', values: before }
    // `why` is taken out, or `run` would again put its sentence about growth before the list.
    if (WHICH_INVOICES.test(text))
      return { skill: 'money_invoices_unpaid', values: { ...before, why: undefined } }
    // Group 1 is filled by the English form and group 2 by the Bangla one. The new name replaces
    // the customer, while the other values stay: “only those from Nakshi Bazar” after a question
    // about late invoices gives the late ones of Nakshi Bazar.
    const [, english, bangla] = ONLY_OF.exec(text) ?? []
    const customer = english ?? bangla
    return customer ? { skill: 'money_invoices_unpaid', values: { ...before, customer } } : undefined
  },
  async run(work, { age, when, customer, late, rank, draft, why, due, part }) {
    // The order matters from here on. Drafts, due days and growth are questions of their own and
    // come before the filters, which would otherwise answer with a plain list.
    if (draft) return noDrafts(work)
    if (due || part) return dueDays(work, { customer, isOfPart: part !== undefined })
    if (why) {
      const open = await unpaidInvoices(work, { customer })
      return {
        ...open,
        text: `Whether that grows, and why, I can’t tell. This is what is open:\n${open.text}`,
      }
    }
    // With days or an age given, the rank is passed over and the matching invoices are listed
    // instead.
    if (rank && !when && !age) return oldestOf(work, customer)
    // Days of sending win over `late`: the list then holds what is open from those days, and marks
    // the late ones.
    if (when) return unpaidOf(work, when, customer)
    if (late) return lateInvoices(work, { customer, ...(age && { moreThan: daysIn(age) }) })
    if (!age) return unpaidInvoices(work, { customer })
    const days = daysIn(age)
    // The extra day makes “more than” strict. On 1 December 2026, “more than 60 days” gives 1
    // October as the last day; an invoice of 2 October is exactly 60 days old and stays out.
    const to = addDays(work.today, -days - 1)
    return unpaidSent(work, { to }, `more than ${plural(days, 'day')} ago`, customer)
  },
})

/** What goes on with invoices that are open, of whatever answer told of them. */
export function askedOfUnpaid(text: string, before: Next['values']): Next | undefined {
  // Carries on customer, days and age alone. A `due`, `part`, `why` or `draft` left from the last
  // answer would be checked earlier in `run` and hide what is asked now.
  const { customer, when, age } = before
  const ask = (values: Next['values']) => ({
    skill: 'money_invoices_unpaid',
    values: { customer, when, age, ...values },
  })
  if (asksForOldest(text)) return ask({ rank: 'oldest' })
  if (HOW_LATE.test(text)) return ask({ late: 'late' })
  // Just the word that asks is matched, as the rest of the pattern only looks ahead or behind. So
  // “when” goes on as the value, without a name that stands after it, and `run` needs no more than
  // that it is set.
  const [due] = WHEN_TO_PAY.exec(text) ?? []
  if (due) return ask({ due })
  const [part] = ANY_OF_IT.exec(text) ?? []
  return part ? ask({ part }) : undefined
}

/**
 * Answered without a look at the books, as an invoice gets into them by being recorded.
 */
const noDrafts = async (work: Work): Promise<Found> => ({
  text: `There are no drafts: an invoice is kept only once it is recorded in ${work.link('Invoices', 'money.invoices')}, and counts from then on.`,
  isWritten: true,
})

/** "How old is the oldest?", "এর মধ্যে সবচেয়ে পুরানোটা কোনটা?" */
export function asksForOldest(text: string) {
  // OLDEST takes short questions as a whole; mostAsked covers longer ones. Its `isLeast` has to be
  // true, as the other direction by age would mean the newest.
  const { by, isLeast } = mostAsked(text) ?? {}
  return OLDEST.test(text) || (by === 'age' && isLeast === true)
}

/** "Which one is the oldest?": since when each customer owes, only their invoices tell */
const OLDEST = new RegExp(
  [
    "^(?:and |ar |আর )?(?:(?:(?:what|which|whose?|kar|kon ?ta|কার|কোন ?টা)(?: one)?(?:['’]?s| is| are)?|how (?:old|late|(?:long )?overdue|(?:many days|long) (?:late|overdue)) is) )?(?:the )?(?:oldest|longest|sh?obch[ea]y?e pur[ao]no|সবচেয়ে পুর[াো]?নো)(?: (?:one|invoice|baki|বাকি))?(?: ?(?:ta|টা))?(?: (?:kar(?: kache)?|kon ?ta|koto ?diner|কার(?: কাছে)?|কোন ?টা|কত ?দিনের))?[^\\p{L}\\p{N}]*$",
    // "who is the most late?", "কে সবচেয়ে বেশি দেরি করছে?"
    "|^(?:(?:and|so|ar|আর) )?(?:(?:who|which|what)(?: (?:one|customer))?(?:['’]?s| is| are) (?:the )?most (?:late|overdue|behind)|(?:(?:ke|kar|কে|কার) )?(?:sh?obch[ea]y?e|সবচেয়ে) (?:besh?i |বেশি )?(?:late|deri|লেট|দেরি)(?: (?:ke|kar|কে|কার))?(?: (?:kor|কর)[\\p{L}\\p{M}]+)?)[^\\p{L}\\p{M}\\p{N}]*$",
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "How late are they?", of debts, and not of colleagues */
export const HOW_LATE =
  /^(?:and |so |ar |আর )?(?:how (?:late|overdue|long overdue) (?:is|are) (?:it|they|that|those|these)|(?:tara |egula |ogula )?koto ?din(?: ?er)? (?:late|deri)|(?:তারা |এগুলো |ওগুলো )?কত ?দিন(?:ের)? (?:লেট|দেরি))[^\p{L}\p{N}]*$/iu

/** "How much does Nakshi owe us?", "which invoices are those?" */
export const WHICH_INVOICES = writtenSo(
  '^(?:(?:and|ar|আর) )?(?:(?:which|what) invoices?(?: (?:is|are) (?:it|that|this|those|these|they))?',
  '|(?:(?:kon|কোন) ){1,2}(?:invoice|ইনভয়েস) ?(?:gul[ao]|gulo|গুলো|গুলা)?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Send them a reminder", "ওদের একটা রিমাইন্ডার পাঠাও": those who owe something */
export const REMINDS_THEM = new RegExp(
  [
    '^(?:(?:and|so|ok|please|pls|can you)[\\s,]+)*(?:send (?:(?:them|him|her|it|those|these)(?: all)? (?:an? )?(?:payment )?reminders?|(?:an? )?(?:payment )?reminders? to (?:them|him|her|it|those|these)(?: all)?)|remind (?:them|him|her|those|these)(?: all)?(?: to pay)?)(?: please| now)?[^\\p{L}\\p{N}]*$',
    '|^(?:(?:please|pls|and|so|ok)[\\s,]+)*write (?:to )?(?:them|him|her) (?:that|about|to|we|i)(?!\\p{L}).+$',
    '|^(?:(?:ar|tahole|আর|তাহলে) )?(?:(?:o|ta|e)der|take|oke|(?:ও|তা|এ)দের|তাকে|ওকে) ?(?:ke |কে )?(?:(?:ekta|akta|একটা) )?(?:(?:payment )?(?:reminder|tagada|রিমাইন্ডার|তাগাদা) (?:path|d|পাঠ|দ)|(?:mone koriye|মনে করিয়ে) [dদ])[\\p{L}\\p{M}]+[^\\p{L}\\p{M}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Has a reminder gone out for it?", "reminder ki pathano hoise": nothing here sends one */
const WAS_REMINDED = writtenSo(
  '^(?:(?:and|so) )?(?:has|have|was|were|did) (?:.{1,40} )?(?:reminders?|reminded?)(?!\\p{L}).{0,30}$|^(?:reminder|রিমাইন্ডার) (?:ki |কি )?(?:path|gese|g[ei]y|d[ei]|পাঠ|গে|দে|দি)[\\p{L}\\p{M}]*.{0,20}$',
)

/** "When was this sent?": each line says of which day it is */
const WHEN_SENT = new RegExp(
  `^(?:and |so )?(?:when|on (?:which|what) (?:day|date)) (?:was|were|did (?:we|you)) (?:it|this|that|they|these|those|them)?(?: (?:one|ones|invoices?))?(?: ?(?:sent|issued|made|send|issue))(?: (?:it|this|that|them|these|those))?[^\\p{L}\\p{N}]*$|^(?:(?:eta|ota|egul[ao]|ogul[ao]|এটা|ওটা|এগুলো|ওগুলো) )?(?:kobe|কবে) (?:patha\\S+|পাঠা\\S+)(?: (?:hoi?s\\S+|hoyech?h?\\S+|হয়ে\\S+|হইছে))?[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Only the ones from Nakshi Bazar", "shudhu Nakshi Bazar er gula" */
const ONLY_OF =
  /^(?:only|just) (?:(?:the )?(?:ones?|those|invoices?) )?(?:from|of|for|to) (.{2,40}?)[.?!\s]*$|^(?:sh?udhu|শুধু) (.{2,40}?) ?(?:er|r|এর|ের)(?: ?(?:gul[aoi]|ta|গুলো|গুলা|গুলি|টা))?[.?!।\s]*$/iu

/**
 * Picks the open invoice with the earliest issue day; of two from the same day, the one listed
 * first wins, as the sort is stable. When nothing fits, unpaidInvoices words the reply, as it can
 * tell a name that isn't known from one with nothing open.
 */
export async function oldestOf(work: Work, customer?: string): Promise<Found> {
  const unpaid = await allUnpaid(work)
  if ('text' in unpaid) return unpaid
  const { theirs } = ofCustomer(work, unpaid.items, customer)
  const [oldest] = theirs.toSorted((one, other) => one.issued_on.localeCompare(other.issued_on))
  if (!oldest) return unpaidInvoices(work, { customer })
  return {
    text: `The oldest unpaid invoice is ${unpaidLine(work)(oldest)}.`,
    found: oldest.mushak_no,
    parties: [oldest.party_name],
    isWritten: true,
  }
}

/** The day of each customer's oldest invoice that is unpaid, by their name. */
export async function oldestUnpaid(work: Work) {
  // Gives an empty map when there are more rows than one page holds, so a day that may not be the
  // oldest isn't told. To the caller, a name that isn't in the map can mean that nothing is open
  // or that it can't be told.
  const { items, next } = await work.ask('acc.invoices.list', { filter: 'owed', limit: LONGEST_PAGE })
  // A Map keeps the last value set for a key, so sorting from new to old leaves the oldest day: of
  // 12 November and 3 October for one customer, 3 October stays.
  const newestFirst = items.toSorted((one, other) => other.issued_on.localeCompare(one.issued_on))
  // older ones may lie further on
  return new Map(next ? [] : newestFirst.map(({ party_name, issued_on }) => [party_name, issued_on]))
}

/** What of some days' invoices isn't paid by now. */
export const unpaidOf = (work: Work, when: { from: string; to: string }, customer?: string) =>
  unpaidSent(work, when, during(work, when), customer)

/**
 * Lists open invoices issued within a span that includes both its ends. `from` may be left out
 * where just the last day matters, as for “more than 60 days ago”. `ago` is the wording for the
 * span and has to fit after “sent”.
 */
async function unpaidSent(
  work: Work,
  { from = '', to }: { from?: string; to: string },
  ago: string,
  customer?: string,
): Promise<Found> {
  const unpaid = await allUnpaid(work)
  if ('text' in unpaid) return unpaid
  const { page } = unpaid
  const { named, theirs } = ofCustomer(work, unpaid.items, customer)
  const toWhom = named ? ` to ${named}` : ''
  // Days are compared as text, which works because year, month and day stand in that order with
  // fixed lengths.
  const sent = theirs.filter(({ issued_on }) => from <= issued_on && issued_on <= to)
  if (!sent.length) return { text: `No invoice${toWhom} that was sent ${ago} is unpaid: see ${page}.` }
  return {
    text: [
      `${plural(sent.length, 'invoice')}${toWhom} that ${pluralWord(sent.length, 'was', 'were')} sent ${ago} ${pluralWord(sent.length, 'is', 'are')} unpaid: **${taka(totalOf(sent, ({ owed_p }) => owed_p))}**.`,
      ...pointsOf(sent, unpaidLine(work), page),
    ].join('\n'),
    found: plural(sent.length, 'invoice'),
    parties: partiesOf(sent),
    isWritten: true,
  }
}

/** By which day each has to be paid, or how much of them is. */
async function dueDays(
  work: Work,
  { customer, isOfPart }: { customer?: string | undefined; isOfPart: boolean },
): Promise<Found> {
  // Serves two questions with the same list, oldest first: by when to pay, and whether a part is
  // paid. Just the opening line differs, by `isOfPart`.
  const unpaid = await allUnpaid(work)
  if ('text' in unpaid) return unpaid
  const { named, theirs } = ofCustomer(work, unpaid.items, customer)
  const days = theirs.map(({ issued_on }) => addDays(issued_on, DUE_DAYS)).toSorted()
  // The first due day from today on; an invoice due today still counts as next. If the due days
  // have all passed there is none, and the sentence about the next one is left out.
  const next = days.find(day => day >= work.today)
  // A name with nothing open may be a supplier, whom the company pays itself, so that is looked at
  // first. Otherwise unpaidBy says whether the name is known at all.
  if (!theirs.length && named) return (await owedWithoutDay(work, named)) ?? unpaidBy(work, named)
  if (!theirs.length) return { text: `No invoice is unpaid: see ${unpaid.page}.` }
  return {
    text: [
      isOfPart
        ? await paidOf(work, theirs)
        : `${next ? `The next is due ${dueDateText(next, work.today)}. ` : ''}Each invoice is due ${DUE_DAYS} days after its date:`,
      ...pointsOf(
        theirs.toSorted((one, other) => one.issued_on.localeCompare(other.issued_on)),
        invoice =>
          `${invoiceLink(work, invoice)}, ${invoice.party_name}: ${taka(invoice.owed_p)}, ${dueText(addDays(invoice.issued_on, DUE_DAYS), work.today)}`,
        unpaid.page,
      ),
    ].join('\n'),
    parties: partiesOf(theirs),
    isWritten: true,
  }
}

/** What came back as goods was taken off, and not paid. */
async function paidOf(work: Work, open: InvoiceRow[]) {
  // Needs the whole invoice for its receipts, so this makes one request per open invoice, all at
  // the same time; if one fails, the answer fails.
  const whole = await Promise.all(open.map(({ id }) => work.ask('acc.invoice.get', id)))
  // Added up from payments and not taken as total less open. Of 10,000 with 2,000 in goods
  // returned and 3,000 received, 5,000 is open; the difference would call 5,000 paid, while the
  // sum gives 3,000.
  const paid = totalOf(whole, ({ receipts, paid_before_p }) =>
    poisha(paid_before_p + totalOf(receipts, ({ gross_p }) => gross_p)),
  )
  const left = `**${taka(totalOf(open, ({ owed_p }) => owed_p))}** is open`
  return paid ? `${taka(paid)} of it is paid, and ${left}:` : `None of it is paid, and ${left}:`
}

/** Whom the company pays itself */
async function owedWithoutDay(work: Work, named: string): Promise<Found | undefined> {
  // Takes the first contact that fits the name. Somebody who is a customer too gives undefined, so
  // dueDays goes on to speak of their invoices.
  const [only] = work.called((await work.ask('acc.parties.list')).items, ({ name }) => name, named)
  return only && !only.roles.includes('customer')
    ? {
        text: `The books don’t keep by which day ${only.name} has to be paid.`,
        parties: [only.name],
        isWritten: true,
      }
    : undefined
}

/**
 * Sends nothing itself: it tells which invoices are open or late, below a line saying that the
 * reminder has to go out by phone or mail. Follow-ups of the other skills lead here too, with an
 * invoice number as `customer` in the case of money_invoice.
 */
const remind = skill({
  name: 'money_remind',
  title: 'Say whom to remind of an unpaid invoice',
  module: 'money',
  // whoever may not see what is owed learns who can remind them
  by: 'boot',
  guides: true,
  asked: [
    'Send a payment reminder to {customer}',
    'Send {customer} a reminder for their late invoices',
    'Remind {customer} to pay',
    'Remind customers of their unpaid invoices',
    'Send reminders for unpaid invoices',
    'Ask {customer} for the money',
    'কাস্টমারদের বাকি টাকার কথা মনে করিয়ে দাও',
    '{customer} কে টাকা দিতে বলো',
    'রিমাইন্ডার পাঠাও {customer} কে',
    'বকেয়া ইনভয়েসের রিমাইন্ডার পাঠাও',
  ],
  hears(text) {
    // The two wordings of REMINDS_MOST fill different groups, and the default brings them together
    // in `most`.
    const { which, most = which } = REMINDS_MOST.exec(text)?.groups ?? {}
    if (!most) return undefined
    // Age is tested first, so “the oldest invoice” is the oldest and not the biggest. The word
    // “invoice” then decides between one big invoice and the customer who owes most: “remind the
    // biggest one” means the customer.
    return {
      one: OLD.test(most) ? 'oldest' : /invoice|ইনভয়েস/i.test(text.normalize('NFC')) ? 'biggest' : 'most',
    }
  },
  takes: {
    customer: someName('one customer, by name; without it, all', ['contacts']),
    one: oneOf('only one: the customer who owes most, or the biggest or oldest invoice that is late', {
      most: ['the biggest', 'the largest', 'the highest', 'the most'],
      biggest: ['the biggest invoice', 'the largest invoice'],
      oldest: ['the oldest'],
    }),
  },
  async run(work, { one, ...asked }) {
    // The right to see invoices is checked here by hand, because `by` names “boot” and so doesn't
    // ask for it. Without this, the sums below would be told to people who may not list invoices.
    if (!work.whoMay('acc.invoices.list').includes(work.me.id))
      return {
        text: `I can't write to customers, and what they owe isn't open to you. Ask ${await bookkeepers(work)} to remind them.`,
      }
    // `text` is taken apart from the rest so that a line can go before it, while what was found
    // and the parties are handed on as they are.
    const { text, ...found } = await (one === 'most'
      ? owesMost(work)
      : one
        ? lateInvoices(work, { one })
        : unpaidInvoices(work, asked))
    const start = ASKS_OF_BEFORE.test(work.asked ?? '')
      ? 'Whether and when a customer was reminded isn’t kept here, as that is done by phone or mail.'
      : "I can't write to customers: remind them by phone or mail."
    return { ...found, text: `${start}\n${text}` }
  },
})

/**
 * Tests the start of the captured word, so “oldest”, “longest” and “purono” all count as asking by
 * age.
 */
const OLD = /^(?:old|long|pur|পুর)/i
/** "Did we remind Nakshi?", "nakshi ke koybar reminder dewa hoise" */
const ASKS_OF_BEFORE = writtenSo(
  '^(?:did|has|have|was|were|when|how (?:many|often))(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ho(?:i|ye?)(?:s|chh?)[ei]|(?:koy|koto) ?bar|হয়েছে|হইছে|কয়বার|কতবার)(?![\\p{L}\\p{M}])',
)

/** "Send a reminder to the biggest one", "send the oldest one a reminder", "sobcheye boro ta ke reminder pathao" */
const REMINDS_MOST = new RegExp(
  [
    '^(?:(?:and|so|ok|okay|now|please|pls|ar|tahole|আর|তাহলে)[\\s,]+)*',
    '(?:(?:(?:send|write) (?:an? )?(?:payment )?reminder (?:to|for)|remind|(?:send|give)(?= .{3,60} reminder[\\s.!]*$)) (?:the )?(?:(?:one|customer|buyer) (?:who|that) owes (?:us )?(?:the )?|who(?:m?ever)? owes (?:us )?(?:the )?)?(?<most>most|biggest|largest|highest|oldest|longest)(?: (?:late|overdue|unpaid))?(?: (?:one|customer|buyer|debtor|invoice))?(?: of (?:them|those|these))?(?: (?:an? )?(?:payment )?reminder)?',
    '|(?:sh?obch[ea]y?e|সবচেয়ে) (?<which>boro|besh?i|puran[ao]|purono|বড়|বেশি|পুর[ান]+[োা]?)(?: ?(?:ta|jon|customer|buyer|invoice|টা|জন|কাস্টমার|ইনভয়েস))*(?: ?(?:ke|r|er|কে|র|এর)|(?: (?:taka|baki|bokeya|pawna|due|টাকা|বাকি|বকেয়া|পাওনা))+ (?:jar|je|যার|যে)(?: (?:kach?h?e|কাছে))?(?:,? (?:take|tar kach?h?e|তাকে|তার কাছে))?)?',
    ' (?:ekta |একটা )?(?:(?:reminder|tagada|রিমাইন্ডার|তাগাদা)(?: (?:path|d|পাঠ|দ)[\\p{L}\\p{M}]+)*|(?:mone koriye|মনে করিয়ে) [dদ][\\p{L}\\p{M}]+))[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/**
 * Is 0 on the due day, 1 on the day after and negative before it, so comparing with “greater than
 * 0” leaves out what is due today.
 */
const daysLate = (work: Work, { issued_on }: InvoiceRow) => daysBetween(issued_on, work.today) - DUE_DAYS

/** Unpaid invoices by customer, who owes most first. */
const byCustomer = (items: InvoiceRow[]) =>
  [...groupBy(items, ({ party_name }) => party_name)]
    .map(([name, own]) => ({ name, own, owed: totalOf(own, ({ owed_p }) => owed_p) }))
    .sort((one, other) => other.owed - one.owed)

/**
 * Compares customers by the sum of their open invoices, late or not: two of 3,000 each outweigh a
 * single one of 5,000. Customers with equal sums keep the order in which the list brought them.
 */
async function owesMost(work: Work): Promise<Found> {
  const unpaid = await allUnpaid(work)
  if ('text' in unpaid) return unpaid
  const { items, page } = unpaid
  const [most] = byCustomer(items)
  if (!most) return { text: `No invoice is unpaid: see ${page}.` }
  // May be 0, as whoever owes most need not be late; the sentence then says so instead of showing
  // a sum of zero.
  const late = totalOf(
    most.own.filter(({ overdue }) => overdue),
    ({ owed_p }) => owed_p,
  )
  return {
    text: `${most.name} owes most: **${taka(most.owed)}**, ${late ? `**${taka(late)}** of it late` : 'none of it late yet'}.`,
    parties: [most.name],
    isWritten: true,
  }
}

/** Who owes what is late by more than that, each with how much of it. */
export async function lateByMore(work: Work, said: string): Promise<Found> {
  // Needs a number in `said`. With NaN as the limit the comparison below would be false for any
  // invoice, and the reply would be that none is so late.
  const least = daysIn(said)
  const unpaid = await allUnpaid(work)
  if ('text' in unpaid) return unpaid
  const { items, page } = unpaid
  // Strictly more: at “more than 30 days”, one that is exactly 30 days late stays out. The days
  // count from the due day, not from the day of issue.
  const late = items.filter(invoice => daysLate(work, invoice) > least)
  const than = `more than ${plural(least, 'day')} late`
  if (!late.length) return { text: `No invoice is ${than}: see ${page}.` }
  const total = taka(totalOf(late, ({ owed_p }) => owed_p))
  return {
    text: [
      `**${total}** is ${than}, as each invoice is due ${DUE_DAYS} days after its date:`,
      ...pointsOf(
        byCustomer(late),
        ({ name, own, owed }) =>
          `${name}: ${taka(owed)}, up to ${plural(Math.max(...own.map(one => daysLate(work, one))), 'day')} late`,
        page,
      ),
    ].join('\n'),
    found: total,
    parties: partiesOf(late),
    isWritten: true,
  }
}

/** Those that are late, each with by how much; of them, only the one that is meant. */
async function lateInvoices(
  work: Work,
  {
    customer,
    one,
    moreThan = 0,
  }: { customer?: string | undefined; one?: 'biggest' | 'oldest'; moreThan?: number },
): Promise<Found> {
  // Answers in two ways from the same rows: the list of late invoices, or with `one` a single
  // sentence about the biggest or the oldest. `moreThan` narrows either by days after the due day.
  const unpaid = await allUnpaid(work)
  if ('text' in unpaid) return unpaid
  const { page } = unpaid
  const { named, theirs } = ofCustomer(work, unpaid.items, customer)
  // nobody is called so, or nothing of theirs is open
  if (named && !theirs.length) return unpaidBy(work, named)
  // Oldest first, which the code below relies on when it takes the first as the oldest. The filter
  // makes a new array, so sorting it leaves `theirs` in its own order.
  const late = theirs
    .filter(invoice => invoice.overdue && daysLate(work, invoice) > moreThan)
    .sort((first, second) => first.issued_on.localeCompare(second.issued_on))
  // The others are counted only without a limit. With “more than 30 days” some of them may be 10
  // days late, and “not late yet” would be untrue of those.
  const rest = moreThan ? 0 : theirs.length - late.length
  const by = moreThan ? ` by more than ${plural(moreThan, 'day')}` : ''
  const others = rest
    ? `${plural(rest, 'other')} ${pluralWord(rest, 'is', 'are')} unpaid, and not late yet.`
    : ''
  // Uses the name from the invoice, as what was typed may be part of a name or the number of an
  // invoice.
  const toWhom = named ? ` to ${theirs[0]?.party_name}` : ''
  const [oldest] = late
  // Has to come before the reduce below, which throws on an empty array as it has no start value.
  if (!oldest) return { text: `No invoice${toWhom} is late${by}: see ${page}.${others && ` ${others}`}` }
  const lineOf = (invoice: InvoiceRow) =>
    `${invoiceLink(work, invoice)}, ${invoice.party_name}: ${taka(invoice.owed_p)}, ${plural(daysLate(work, invoice), 'day')} late`
  if (one) {
    // Only a larger sum replaces the one held, so of two equal sums the older invoice is named.
    const biggest = late.reduce((most, invoice) => (invoice.owed_p > most.owed_p ? invoice : most))
    return {
      text: `The ${one} one that is late: ${lineOf(one === 'oldest' ? oldest : biggest)}.`,
      parties: [(one === 'oldest' ? oldest : biggest).party_name],
      isWritten: true,
    }
  }
  return {
    text: [
      `${plural(late.length, 'invoice')}${toWhom} ${pluralWord(late.length, 'is', 'are')} late${by}, as each is due ${DUE_DAYS} days after its date: **${taka(totalOf(late, ({ owed_p }) => owed_p))}**.`,
      ...pointsOf(late, lineOf, page),
      ...(others ? [others] : []),
    ].join('\n'),
    found: plural(late.length, 'invoice'),
    parties: partiesOf(late),
    stands: { is: {} },
    isWritten: true,
  }
}

/**
 * Without a name this leaves allUnpaid aside: the sums come from the overview, so they don't
 * depend on how many rows the list returns. A wording that EVERY_CUSTOMER matches counts as no
 * name.
 */
async function unpaidInvoices(work: Work, { customer }: { customer?: string | undefined }): Promise<Found> {
  if (customer && !EVERY_CUSTOMER.test(customer)) return unpaidBy(work, customer)
  // `total` falls back to the number of rows where the list gives none. It is also handed to
  // pointsOf, next to the rows at hand.
  const [{ items, total = items.length }, { any, owed_p, overdue_p }] = await Promise.all([
    work.ask('acc.invoices.list', { filter: 'owed' }),
    work.ask('acc.invoices.overview'),
  ])
  const page = work.link('Invoices', 'money.invoices')
  // Kept apart from the next line: books without an invoice and books where nothing is open get
  // different replies.
  if (!any) return { text: `No invoice is recorded yet: see ${page}.` }
  if (!items.length) return { text: `No invoice is unpaid: see ${page}.` }
  const late = overdue_p ? `, **${taka(overdue_p)}** of it late` : ', none of it late'
  return {
    text: [
      `${plural(total, 'invoice')} ${pluralWord(total, 'is', 'are')} unpaid: ${taka(owed_p)}${late}.`,
      ...pointsOf(items, unpaidLine(work), page, total),
    ].join('\n'),
    found: plural(total, 'invoice'),
    parties: partiesOf(items),
    isWritten: true,
  }
}

/** Of the one customer who was named, or of all. */
function ofCustomer(work: Work, items: InvoiceRow[], customer = '') {
  // `named` comes back empty when everybody is meant, and callers use it to tell “nothing of
  // theirs” from “nothing at all”. The name is tried first, and what was typed is compared with
  // invoice numbers only if no name fits.
  const named = EVERY_CUSTOMER.test(customer) ? '' : customer
  const theirs = named ? work.called(items, ({ party_name }) => party_name, named) : items
  // "which are late?", "remind the biggest one": that stands there by its number
  return { named, theirs: theirs.length ? theirs : items.filter(one => isNumber(one, named)) }
}

/**
 * The numbers are compared whole, so “PG-2612-1” doesn't find “PG-2612-10”. Both sides go through
 * plainName to be written alike.
 */
const isNumber = ({ mushak_no }: InvoiceRow, typed: string) => plainName(mushak_no) === plainName(typed)

/**
 * Returns the rows, or a reply that is ready to send when there is a further page. Part of the
 * rows would give wrong totals and perhaps a wrong oldest invoice, so none are handed out then.
 * The two shapes are told apart by `text`, so the one with rows must not get a field of that name.
 */
async function allUnpaid(work: Work): Promise<Found | { items: InvoiceRow[]; page: string }> {
  const { items, next } = await work.ask('acc.invoices.list', { filter: 'owed', limit: LONGEST_PAGE })
  const page = work.link('Invoices', 'money.invoices')
  return next ? { text: `More invoices are unpaid than I can search: look in ${page}.` } : { items, page }
}

/**
 * Has three outcomes: the open invoices that fit; a known contact with nothing open; or a name
 * that fits nobody, in which case all open invoices are shown to choose from.
 */
async function unpaidBy(work: Work, customer: string): Promise<Found> {
  const unpaid = await allUnpaid(work)
  if ('text' in unpaid) return unpaid
  const { items, page } = unpaid
  const { theirs } = ofCustomer(work, items, customer)
  if (!theirs.length) {
    // Asked only once no open invoice fits, as the contacts also hold people without one.
    const [known] = work.called((await work.ask('acc.parties.list')).items, ({ name }) => name, customer)
    if (known)
      return {
        text: `No invoice to ${known.name} is unpaid: see ${page}.`,
        parties: [known.name],
        isWritten: true,
      }
    return {
      text: [
        `I can't find “${customer}” among the unpaid invoices${items.length ? '. These are:' : `: see ${page}.`}`,
        ...pointsOf(items, unpaidLine(work), page),
      ].join('\n'),
      isWritten: true,
    }
  }
  // Part of a name can fit several customers. “Nakshi” for both Nakshi Bazar and Nakshi Stores is
  // then quoted as typed, since naming one of them would give them the total of both.
  const [name, ...others] = new Set(theirs.map(({ party_name }) => party_name))
  return {
    text: [
      `${plural(theirs.length, 'invoice')} to ${others.length ? `“${customer}”` : name} ${pluralWord(theirs.length, 'is', 'are')} unpaid: **${taka(totalOf(theirs, ({ owed_p }) => owed_p))}**.`,
      ...pointsOf(theirs, unpaidLine(work), page),
    ].join('\n'),
    found: plural(theirs.length, 'invoice'),
    parties: partiesOf(theirs),
    stands: { is: {} },
    isWritten: true,
  }
}

/**
 * Names without repeats, in the order in which they first appear, so the sorting of the invoices
 * carries over.
 */
const partiesOf = (invoices: InvoiceRow[]) => [...new Set(invoices.map(({ party_name }) => party_name))]

/**
 * Takes `work` first and returns the function that pointsOf calls for a row. It shows what is
 * still open, whereas sentLine shows the total.
 */
const unpaidLine = (work: Work) => (invoice: InvoiceRow) =>
  `${invoiceLink(work, invoice)}, ${invoice.party_name}: ${taka(invoice.owed_p)}, of ${shortDate(invoice.issued_on)}${invoice.overdue ? ' (late)' : ''}`

const invoiceLink = (work: Work, { id, mushak_no }: InvoiceRow) =>
  work.link(mushak_no, 'money.invoices', { id })

/**
 * Tells how one invoice stands, found by its number. Its rows are the open ones, so a number that
 * isn't among them is looked for among the entries before the reply says anything about it.
 */
const isPaid = skill({
  name: 'money_invoice',
  title: 'Look whether an invoice is paid',
  module: 'money',
  by: 'acc.invoices.list',
  asked: ['Is this invoice paid?', 'Did they pay that invoice?'],
  hears(text) {
    // From the clearest wording to the loosest: a number after “invoice”, a number among known
    // words, then one within a question. All three keep the number in their first group, which
    // this line depends on.
    const [, number] = NUMBERED.exec(text) ?? NUMBER_ALONE.exec(text) ?? ASKED_WITH_NUMBER.exec(text) ?? []
    return number ? { number } : undefined
  },
  takes: { number: needed(someText('its number, such as “INV-12”'), 'Which invoice?') },
  // A reminder gets the number in place of a customer; that works because ofCustomer falls back to
  // invoice numbers. Questions such as “when is it due?” run this skill again with the same
  // number.
  next: (text, { number }) =>
    REMINDS_THEM.test(text) || WAS_REMINDED.test(text)
      ? { skill: 'money_remind', values: { customer: number } }
      : number && MORE_OF_IT.test(text)
        ? { skill: 'money_invoice', values: { number } }
        : undefined,
  async run(work, { number }) {
    const [{ items, next }, entries] = await Promise.all([
      work.ask('acc.invoices.list', { filter: 'owed', limit: LONGEST_PAGE }),
      entriesCalled(work, number),
    ])
    // Looked for within one page of open invoices. If it isn't there and `next` is set, it may lie
    // further on, so the reply points to the page instead of saying that nothing is open.
    const open = items.find(one => isNumber(one, number))
    const page = work.link('Invoices', 'money.invoices')
    if (!open && !entries.length) return { text: `I can't find an invoice “${number}”: look in ${page}.` }
    // The VAT is the total less the value before it: 110,400 less 96,000 is 14,400. It belongs to
    // the whole invoice, not to the part that is still open.
    const standing = open
      ? `${work.link(open.mushak_no, 'money.invoices', { id: open.id })} of ${open.party_name}, sent on ${shortDate(open.issued_on)}, isn’t paid: **${taka(open.owed_p)}** of ${taka(open.total_p)} is open, and ${taka(poisha(open.total_p - open.value_p))} of it is VAT. It ${open.overdue ? 'was' : 'is'} due ${dueDateText(addDays(open.issued_on, DUE_DAYS), work.today)}.`
      : next
        ? `Whether it is paid stands in ${page}.`
        : `Nothing is open on “${number}”.`
    // Entries are added only when the invoice isn't open, as the sentence above then has no sum or
    // day of its own.
    return {
      text: [standing, ...(open ? [] : entries)].join('\n'),
      ...(open && { parties: [open.party_name], stands: { is: {} } }),
      isWritten: true,
    }
  },
})

/** "When is it due?", "koto tarikh er", "কত টাকার?" */
const MORE_OF_IT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:by )?(?:when|what (?:date|day)|which (?:date|day)|how much|who(?:se)?)(?: (?:is|was|are|does|do|did|it|that|this|they|we|have|to|due|sent|issued|from|for|of|on|by|pay|paid|open|left))*',
  '|(?:(?:eta|ota|এটা|ওটা) )?(?:koto|kon|কত|কোন) ?(?:tarikh|taka|তারিখ|টাকা)(?: ?(?:er|r|এর|ের|র))?|(?:kobe|কবে)(?:r|কার|র)?(?: (?:patha|due|d[ie]|পাঠা|দি|দে)[\\p{L}\\p{M}]*)*(?: (?:hobe|kotha|হবে|কথা))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Invoice PG-2612-1 paid?": a number has a digit */
const NUMBERED =
  /\binvoice (?:no\.? |number )?((?=[\w/-]*\d)[\w/-]{1,40})(?:,? (?:has|is|was|did|it|they|been|ki|er|pay|paid|yet|due|status|taka|ashche))*[^\p{L}\p{N}]*$/iu

/**
 * The words that may stand around a number in NUMBER_ALONE. A single other word stops the match,
 * so “how much is open on PG-2612-1?” is heard while a sentence on something else that mentions a
 * number is not. A word added here widens both sides of the number.
 */
const ASKED_OF_IT = [
  'invoice|payment|ইনভয়েস|settled|cleared|why|is|was|has|been|when|how|much|what|money|still|open|left|owed|due|on|of|for|the|did|they|we|get|pay|paid|unpaid|late|yet|status',
  'er|r|ta|ki|koto|kobe|takar?|date|tarikh|number|tk|baki|ache|ase|paisi|peyechi|dise|diyeche|dibe|asche|ashche|ashse|aise|esheche|hoise|hoyeche',
  'এর|র|টা|কি|কত|কবে|টাকা|বাকি|আছে|পাইছি|পেয়েছি|দিছে|দিয়েছে|দিবে|দেবে|আসছে|এসেছে|হইছে|হয়েছে',
].join('|')
/** "PG-2612-1 er koto taka baki", "how much is open on PG-2612-1?": numbers of tasks have one dash */
const NUMBER_ALONE = new RegExp(
  `^(?:(?:${ASKED_OF_IT}) )*(\\p{L}{1,6}-\\d+-\\d+)(?: (?:${ASKED_OF_IT}))*[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Did Jamuna pay the full amount of PG-2612-1?": of that one, and not of all that Jamuna owes */
const ASKED_WITH_NUMBER =
  /^(?:did|has|have|is|was|how much)(?!\p{L})[^?]{0,60}?(?<!\p{L})(\p{L}{1,6}-\d+-\d+)(?!\p{L})[^?]{0,20}\??$/iu

/**
 * Covers what was invoiced, paid or not, by days or by customer. When the name fits no invoice and
 * belongs to a supplier, it tells what was paid to them instead.
 */
const sent = skill({
  name: 'money_invoices_sent',
  title: 'Look which invoices were sent',
  module: 'money',
  by: 'acc.invoices.list',
  asked: [
    'How many invoices did we send {when}?',
    'How much did we invoice {when}?',
    'Which invoices did we send {when}?',
    'Show the invoices of {when}',
    '{when} কয়টা ইনভয়েস পাঠিয়েছি?',
    'Invoices {when}',
    'What did we bill {when}?',
    'How much was the last invoice to {customer}?',
    'Has the last invoice to {customer} been paid?',
    'Did {customer} pay the last invoice?',
    'When did we send the invoice to {customer}?',
    '{customer} এর ইনভয়েস কবে পাঠানো হয়েছে?',
  ],
  takes: {
    when: daysOfMoney('the days; without it, this month'),
    customer: someName('one customer, by name, whose last ones they ask for', ['contacts']),
  },
  // Whether it is paid and when it is due are questions about open invoices, so they go to that
  // skill. askedOfUnpaid looks for a special wish first; without one, customer and days are
  // carried over for the plain list.
  next: (text, { customer, when }) =>
    PAID_OF_IT.test(text) || asksWhenDue(text, customer)
      ? (askedOfUnpaid(text, { customer }) ?? { skill: 'money_invoices_unpaid', values: { customer, when } })
      : undefined,
  async run(work, { when: asked, customer = '' }) {
    // The default month is kept apart from `asked`, as several replies below depend on whether
    // somebody named days.
    const when = asked ?? { from: monthStart(work.today), to: work.today, label: 'this month' }
    const { items, next } = await work.ask('acc.invoices.list', { filter: 'all', limit: LONGEST_PAGE })
    const page = work.link('Invoices', 'money.invoices')
    // Rows of another kind or status would raise the count and the totals, so they are dropped
    // before anything is added up.
    const known = items.filter(({ kind, status }) => kind === 'invoice' && status === 'recorded')
    const isOfOne = customer && !EVERY_CUSTOMER.test(customer)
    const named = isOfOne ? work.called(known, ({ party_name }) => party_name, customer) : known
    // A customer without days gets all their invoices and not just this month's. If there are
    // further pages, three are shown without a total, as the sum would leave out what wasn't
    // loaded.
    if (isOfOne && named.length && !asked)
      return {
        text: [
          // older ones may lie further on
          next
            ? 'The last ones, with VAT:'
            : `**${plural(named.length, 'invoice')}** to ${customer} so far, ${taka(totalOf(named, ({ total_p }) => total_p))} in all with VAT, the latest first:`,
          ...pointsOf(next ? named.slice(0, FEW) : named, sentLine(work), page),
        ].join('\n'),
        parties: partiesOf(named),
        stands: lastStands(named),
        isWritten: true,
      }
    // Looked up only when no invoice fits the name, to tell a supplier from a customer who has
    // none.
    const supplier = isOfOne && !named.length ? await partyMeant(work, customer, 'customer') : undefined
    // "Meghna's last bill" is one that they sent
    if (supplier && !supplier.roles.includes('customer')) return billsOf(work, supplier, asked)
    // Not said while there are further pages, as an older invoice to them may be there.
    if (isOfOne && !named.length && !asked && !next)
      return {
        text: `No invoice to ${customer} is recorded: see ${page}.${supplier ? ` ${(await standing(work, supplier)).told}` : ''}`,
        parties: [customer],
        isWritten: true,
      }
    // the newest come first
    if (next && (items.at(-1)?.issued_on ?? '') >= when.from)
      return { text: `There are more than I can count: they stand in ${page}.` }
    // From here the loaded rows cover the days, as the check above stops where they might not. For
    // November, a last row of 28 October shows that the month is complete; with a last row of 5
    // November and a further page, more of November could follow.
    const theirs = named.filter(({ issued_on }) => issued_on >= when.from && issued_on <= when.to)
    const to = isOfOne ? ` to ${customer}` : ''
    // The last three are offered only when no days were named. Somebody who asked for October is
    // told that there is none, without rows from other months.
    const latest = asked ? [] : named.slice(0, FEW)
    if (!theirs.length)
      return {
        text: [
          `No invoice${to} ${when.label} is recorded${latest.length ? '. The last ones:' : `: see ${page}.`}`,
          ...pointsOf(latest, sentLine(work), page),
        ].join('\n'),
        parties: partiesOf(latest),
        stands: lastStands(latest),
        isWritten: true,
      }
    return {
      text: [
        `**${plural(theirs.length, 'invoice')}**${to} ${when.label}, ${taka(totalOf(theirs, ({ total_p }) => total_p))} in all with VAT:`,
        ...pointsOf(theirs, sentLine(work), page),
      ].join('\n'),
      found: plural(theirs.length, 'invoice'),
      parties: partiesOf(theirs),
      ...(isOfOne && { stands: lastStands(theirs) }),
      isWritten: true,
    }
  },
})

/**
 * Reads the first row, so it has to get a list with the newest in front. The invoice counts as
 * paid once `owed_p` is 0; an empty list gives a standing without a subject.
 */
const lastStands = ([last]: InvoiceRow[]): Standing =>
  last ? { of: last.mushak_no, is: { paid: !last.owed_p }, why: '' } : { is: {} }

/** The books keep what was paid for them. */
async function billsOf(work: Work, { id, name }: Party, when?: Days): Promise<Found> {
  // The sign −1 asks for money that went out to this party.
  const { lines } = await payments(work, when, { party: id, sign: -1 })
  const bills = byEntry(lines)
  // With days, all payments of those days are shown; without them, the first three entries.
  const shown = when ? bills : bills.slice(0, FEW)
  return {
    text: shown.length
      ? [
          `**${when ? `Paid to ${name} ${when.label}` : `What was paid to ${name} last`}:**`,
          ...paymentLines(work, shown),
        ].join('\n')
      : `No payment to ${name} is recorded${when ? ` ${when.label}` : ''}.`,
    parties: [name],
    isWritten: true,
  }
}

/**
 * How many rows are shown where nobody named days, or where the list isn't complete.
 */
const FEW = 3

/** "Which invoices did Jamuna get?", "when are they due?", "oder due date koto?", where “they” may have their name by now */
function asksWhenDue(text: string, customer: unknown) {
  // Only one of the two groups can be filled, and the default joins them in `of`. “When are they
  // due?” gives “they”, which THEIRS accepts; a customer's name counts if it is the one carried
  // over. Another name gives false, so the question isn't answered for the wrong customer.
  const { when, of = when } = DUE_DAY.exec(text)?.groups ?? {}
  const isNamed = customer && of?.toLowerCase().includes(String(customer).toLowerCase())
  // Compared with undefined and not just tested, as a bare “due date?” matches with nothing before
  // it, which THEIRS accepts as well.
  return of !== undefined && (isNamed || THEIRS.test(of.trim()))
}
const DUE_DAY = writtenSo(
  "^(?:(?:and|so|ar|আর) )?(?:when (?:is|are) (?<when>[^,;?]{2,40}) due|(?:what(?:[’']?s| is| are) )?(?<of>[^,;?]{0,40}?)(?:due (?:date|day)s?|last date|ডিউ ডেট|শেষ তারিখ)(?: (?:koto|kobe|কত|কবে)(?: (?:tarikh|তারিখ))?)?)[^\\p{L}\\p{M}\\p{N}]*$",
)
/**
 * Holds the whole of what stands before “due”, so a pronoun followed by a name doesn't pass as
 * one.
 */
const THEIRS = writtenSo(
  '^(?:|it|they|those|these|the|their|its|(?:[eo]|ta)(?:r|der|gul[ao]r?)|(?:ও|এ|তা)(?:র|দের|গুলোর?))$',
)

/**
 * Shows the total with VAT, which is what the sums in the `sent` replies add up, and not what is
 * still open.
 */
const sentLine = (work: Work) => (invoice: InvoiceRow) =>
  `${invoiceLink(work, invoice)}, ${invoice.party_name}: ${taka(invoice.total_p)}, ${shortDate(invoice.issued_on)}`

export const invoiceSkills = [unpaid, remind, isPaid, sent]
