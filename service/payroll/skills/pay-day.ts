import type { ComplianceBoot } from '../../../model/compliance/boot'
import { shiftedDay } from '../../../model/compliance/due-dates'
import {
  addDays,
  longDayText,
  MONTH_ABBR,
  MONTH_NAMES,
  monthEnd,
  monthLater,
  monthYear,
  weekdayOf,
} from '../../../model/dates'
import { monthOfPayTask } from '../../../model/payroll/task-period'
import { isOpen } from '../../../model/time/leave'
import { writtenSo } from '../../assistant'
import { someForm, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** The day that Compliance has for a month's salaries; for whoever can't see it, the one that it has for them by itself. */
export async function payDay(work: Work, month: string) {
  const boot = await whereOpen(work.ask('legacy:apiKxBoot') as Promise<ComplianceBoot>)
  const task = boot?.tasks.find(one => one.rid === 'OB-001' && monthOfPayTask(one) === month)
  if (task?.due) return task.due
  const worked = await workedAfter(work, month)
  const isWorkday = (day: string) => weekdayOf(day) < FRIDAY && worked.includes(day)
  return shiftedDay(addDays(monthEnd(`${month}-01`), WORKING_DAYS), 'Working day before', isWorkday)
}
/** Offices are closed from then on, whatever days the company works. */
const FRIDAY = 5

/** By the company's own week and holidays. */
async function workedAfter(work: Work, month: string) {
  const end = monthEnd(`${month}-01`)
  const { settings } = await work.ask('time.boot')
  const holidays = await work.ask('time.holidays.list', Number(addDays(end, 1).slice(0, 4)))
  const days = Array.from({ length: MOST_AHEAD }, (_, after) => addDays(end, after + 1))
  return days.filter(day => isOpen(day, { ...settings, holidays }))
}

const WORKING_DAYS = 7
/** A festival closes a factory for a week or two. */
const MOST_AHEAD = 40

/** "The salary of November 2026 was to be paid by Tue 8 Dec 2026: …" */
export async function payDayText(work: Work, month: string) {
  const own = await payDay(work, month)
  const isOver = own < work.today
  return `The salary of ${monthYear(month)} ${isOver ? 'was' : 'is'} to be paid by **${longDayText(own)}**${isOver ? ', which is past' : ''}: by law, within seven working days after the month ends.`
}

/** Whoever asks for no month once its day is past waits for the next one as well, and so does whoever asks for `both`. */
export async function payDaysAhead(work: Work, month: string, both = false) {
  const next = monthLater(month, 1)
  const [last, coming] = await Promise.all([payDay(work, month), payDay(work, next)])
  const isNext = both || (last < work.today && coming >= work.today)
  return `${await payDayText(work, month)}${isNext ? ` That of ${monthYear(next)} is to be paid by **${longDayText(coming)}**.` : ''}`
}

export const PAYDAY =
  'Everybody is to be paid within seven working days after the month ends: that is the law.'

/** "ডিসেম্বরের বেতন কবের মধ্যে দিতে হবে?", "by when do we have to pay the salaries?": the tax on them has a day of its own */
const PAY_TO_GIVE = new RegExp(
  [
    "^(?:by law,? )?(?:by )?when (?:do|must|should) we (?:have to |need to )?pay (?:out )?(?:the |our )?(?:[\\p{L}’']+ )?(?:salar(?:y|ies)|wages)(?: (?:of|for) (?:the )?[\\p{L}]+(?: (?:month|20\\d\\d))?)?(?:,? (?:by law|legally))?[^\\p{L}\\p{N}]*$",
    '^(?=.*(?:kobe|kokhon|koto tarikh|কবে|কখন|কত তারিখ))(?!.*(?:tax|vat|bonus|slip|sheet|theke|advance|overtime|ট্যাক্স|ভ্যাট|আয়কর|বোনাস|স্লিপ|শিট|থেকে|অগ্রিম|ওভারটাইম)).{0,40}(?<![\\p{L}\\p{M}])(?:beton|salary|বেতন|স্যালারি)(?![\\p{L}\\p{M}]).{0,40}(?:dite|দিতে) (?:hobe|hoy|lagbe|হবে|হয়|লাগবে)[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

export const MONTH = `(?:${MONTH_ABBR.join('|')})[a-z]*`
export const MONTH_IN_BANGLA = '(?:(?:জানু|ফেব্রু)য়ারি|মার্চ|এপ্রিল|মে|জুন|জুলাই|আগস্ট|(?:সেপ্টেম্|নভেম্|ডিসেম্)বর|অক্টোবর)'
/** "Has January's salary been paid?", "january er beton ki hoise?": of everybody's, or of one's own for whoever sees no others' */
export const monthPaid = (text: string) =>
  MONTH_PAID.map(form => form.exec(text)?.groups?.month).find(Boolean)
const PAY = '(?:salar(?:y|ies)|wages?|pay|b[ea]ta?[eo]?n|বেতন|স্যালারি)(?: ?(?:ta|টা))?'
const WAS_IT = '^(?:is|are|was|were|has|have|did) (?:the )?'
const IS_DONE =
  ' (?:(?:been|already|all) )*(?:done|paid(?: out)?|given|sent|(?:come|go|gone) (?:in|out)|out|in|come)(?: (?:yet|already|now))*'
const IS_DONE_IN_BANGLA =
  ' (?:(?:ki|কি) )?(?:(?:dewa |দেওয়া )?(?:ho(?:i|y|ye)(?:s|chh?)e|হ(?:ই|য়ে)[ছস]ে)|ho[iy]e ge(?:s|chh?)e|হয়ে গেছে)(?: (?:ki|naki|কি|নাকি))?'
const MONTH_PAID = [
  `${WAS_IT}(?<month>${MONTH})(?:['’]?s)? ${PAY}${IS_DONE}`,
  `${WAS_IT}${PAY} (?:of|for) (?<month>${MONTH})${IS_DONE}`,
  `^(?<month>${MONTH}|${MONTH_IN_BANGLA})(?: ?(?:er|r|e|ের|র|এর))?(?: (?:mash?er|মাসের))? ${PAY}${IS_DONE_IN_BANGLA}`,
].map(form => writtenSo(`${form}[^\\p{L}\\p{M}\\p{N}]*$`))

/** "When do we get this month's salary?": early in it, most wait for that of the last one. */
const OF_THIS_MONTH =
  "(?<=(?<!\\p{L})this )month['’]?s|(?<=(?<!\\p{L})(?:ei|e) )mash?er|(?<=(?<![\\p{L}\\p{M}])(?:এই|এ) )মাসের"
export const isOfThisMonth = (due = '') => /^(?:month['’]?s|mash?er|মাসের)$/iu.test(due)
/** Only what says “in” beside the month, which is still read for itself. */
const IN_MONTH = new RegExp(
  [
    `\\bin(?= (?:${MONTH}|(?:the )?(?:next|this|coming) month)(?![\\p{L}'’]))`,
    // “june” ends so by itself
    `(?<=\\b(?:${MONTH_NAMES.join('|')}|${MONTH} (?:mash?)?))t?e(?!\\p{L})`,
    "(?<=\\b(?:next|this) )month(?![\\p{L}'’])|(?<=\\b(?:ei|porer|agami|samner) mash?)e(?!\\p{L})",
    `(?<=(?<![\\p{L}\\p{M}])(?:${MONTH_IN_BANGLA}|মাস) ?)(?:তে|ে|এ|য়ে)(?![\\p{L}\\p{M}])`,
    `(?:${OF_THIS_MONTH})(?![\\p{L}\\p{M}])`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
export const paidIn = someForm(
  'where the month is the one in which it is paid, as in “when is pay due in January?”',
  IN_MONTH,
)

export function payToGive(text: string) {
  const [due] = IN_MONTH.exec(text) ?? []
  return PAY_TO_GIVE.test(text) ? { about: 'payday', ...(due && { due }) } : undefined
}

/** What is due in January is December's pay; in a month whose day for that is past, people wait for its own. */
export async function monthDueIn(work: Work, month: string) {
  const before = monthLater(month, -1)
  const isPast = month === work.today.slice(0, 7) && (await payDay(work, before)) < work.today
  return isPast ? month : before
}
