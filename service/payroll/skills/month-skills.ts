/*
 * Answers what people ask about a month's salaries, and prepares their approval. A sentence
 * becomes a month, a span of time or a kind of question, and `run` then tells who is left off,
 * what several months come to, or how one or more months stand. Approving takes the same way as
 * asking: where it can't go ahead, it answers with the month's standing. The figures come through
 * `work.ask`, a month's sheet by its payload and a span by the yearly summaries. Nothing here
 * approves or pays by itself: an approval is handed back as an act, and paying out as advice.
 */
import { dayOfMoment, MONTH_ABBR, monthLater, monthYear, shortDate } from '../../../model/dates'
import { inShares } from '../../../model/in-shares'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import type { PayrollRun } from '../../../model/payroll/payroll-run'
import { cashPay, grossPay, netPay } from '../../../model/payroll/salary-line'
import { inWords, type SentMonth } from '../../../model/payroll/short-names'
import { monthsOf } from '../../../model/periods'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { IS_IT_ENOUGH } from '../../kernel/is-it-enough'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import { asksIf } from '../../kernel/settled'
import {
  act,
  type Found,
  inIncomeYear,
  oneOf,
  paidMonth,
  skill,
  someDays,
  someMonth,
  type Work,
} from '../../kernel/skill'
import { ableNamed, bookkeepers, departmentCalled, KINDS_OF_WORK } from '../../people'
import { type OwedByMonth, paidByBooks, toPayOut } from './paid-by-books'
import {
  isOfThisMonth,
  MONTH,
  monthDueIn,
  monthPaid,
  paidIn,
  payDaysAhead,
  payDayText,
  payToGive,
} from './pay-day'

/**
 * `from` and `to` may each be a month or a day, as "2026-10" or "2026-10-15": whoever looks up
 * months cuts them to seven characters. `label` has to read well within a sentence, as in "No
 * salaries of October 2026 are saved".
 */
export type Days = Record<'from' | 'to' | 'label', string>

export const monthDays = (month: string): Days => ({
  from: month,
  to: month,
  label: `of ${monthYear(month)}`,
})

/**
 * The calendar year up to today, not the income year: on 2026-11-15 it runs from 2026-01 to
 * 2026-11-15.
 */
export const thisYear = ({ today }: Pick<Work, 'today'>): Days => ({
  ...{ from: `${today.slice(0, 4)}-01`, to: today, label: 'this year' },
})

/** Who, and not what: “anything missing?” asks how far the month is. */
const LEFT_OUT = [
  'who is missing',
  'whos missing',
  'anybody missing',
  'anyone missing',
  'somebody missing',
  'not on',
  'isnt on',
  'baad',
  'naam nai',
  'keu nai',
  'বাদ',
  'নাম নেই',
]

/** "And gross?", "and before tax?" after what everybody gets: nobody's own pay */
const BEFORE_OR_AFTER_TAX =
  /^(?:(?:and|ar|what about) )?(?:the )?(?:gross|net|before tax|after tax)(?: (?:pay|total|amount|koto))?[^\p{L}]*$/iu

/** "Did Kamal approve the January salaries?", "Ayesha apa ki beton approve korse?": how they stand names who did, or who is left to */
const HAS_APPROVED = writtenSo(
  '^(?:did|has|have) (?!i |we )[\\p{L}. ]{2,40}? (?:approved?|passed?|signed?(?: off)?) [^,;]{0,30}?(?:salar(?:y|ies)|payroll|wages)(?!\\p{L})',
  '|^(?!(?:ami|amra|আমি|আমরা) )[\\p{L}\\p{M} ]{2,50}? (?:b[ea]ton|salary|payroll|বেতন|স্যালারি)[\\p{L}\\p{M}]*(?: ?(?:sheet|শিট))?(?: ?(?:ta|টা))?(?: (?:ki|কি))? (?:approve|onumodon|pass|অনুমোদন|এপ্রুভ|পাশ) (?:kor(?:s|ch|chh|echh?)en?|কর(?:ে?ছে|ে?ছেন))(?: (?:ki|naki|কি|নাকি))?[^\\p{L}\\p{M}]*$',
)

/** "How much did we pay in salaries?", "and just production?", "ar production er?" */
const PLACE_ALONE = writtenSo(
  '^(?:(?:and|ar|আর|only|just|for|in|of|the|sh?udhu|শুধু) )+(?<place>[\\p{L}\\p{M}]{2,30}?)(?: (?:er|e|te|only|alone|department|team)|ের|ে)?[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * One skill for how far a month is, how much it comes to, who approves it, when it is paid and who
 * is left off. `about` and `sum` tell these apart, and without either it is the plain standing
 * that is told.
 */
const monthStanding = skill({
  name: 'salary_month',
  title: 'Look where a month’s salaries stand',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    "Is {month}'s salary approved?",
    'Are the salaries of {month} ready?',
    'Is the payroll of {month} started?',
    'How much do we pay in salaries for {month}?',
    'Who approved the payroll of {month}?',
    'Who has to approve the salary sheet of {month}?',
    'Are the salaries of {month} paid?',
    'Did we pay the salaries of {month}?',
    'Salary sheet of {month}',
    'Payroll status of {month}',
    'Total salary of {month}',
    'Is the salary of {month} done?',
    'Total payroll cost of {month}',
    'What is the total salary of {month}?',
    'What is the total net pay of {month}?',
    '{month} salary total কত?',
    'What is the total salary cost of {month}?',
    'How many people are on the payroll?',
    'How many people got paid in {month}?',
    'When will the salaries of {month} be paid?',
    'When were the salaries of {month} paid?',
    '{month} মাসের বেতন কবে দেওয়া হয়েছে?',
    '{month} মাসের বেতন কবে দেওয়া হবে?',
    '{month} মাসের বেতন অনুমোদন হয়েছে?',
    '{month} এর মোট বেতন কত?',
    '{month} বেতন কি দেওয়া হয়েছে?',
    '{month} মোট বেতন কত দেওয়া হয়েছে?',
    '{month} মোট বেতন কত?',
    'Is everybody paid for {month}?',
    '{month} বেতন দিতে কত টাকা লাগবে?',
    'What does it take to pay everybody in {month}?',
    'কত টাকা লাগবে {month} বেতন দিতে?',
    '{month} কি সবাই বেতন পেয়েছে?',
    'Did the salaries of {month} go out?',
    '{month} বেতন শিট কি পাশ হয়েছে?',
    'কে কে এখনও বেতন পায়নি?',
    'Were the salaries of {month} sent to the bank?',
    'Is the {month} payroll done?',
    'What is the total salary of the whole company in {month}?',
    '{month} কার কার বেতন বাকি?',
    'Whose salary of {month} is not paid yet?',
    '{month} মাসের মোট বেতন কত?',
    'Has everybody been paid for {month}?',
    'How much did salaries come to in {month}?',
    '{month} মোট কত বেতন গেল?',
    'Is anybody missing on the salary sheet of {month}?',
    '{month} বেতন বাবদ মোট কত গেছে?',
    'How much went out for salaries in {month}?',
  ],
  comparedBy: { skill: 'salary_difference' },
  // What is asked right after a month's standing. The first form that fits decides, so the order
  // counts, and what fits none gives undefined. The month just told of goes along, so that "and
  // gross?" after October is still about October.
  next: (text, { month, about }) => {
    const department = PLACE_ALONE.exec(text)?.groups?.place
    // `PLACE_ALONE` takes nearly any single word after "and" or "only": "ar production er?" gives
    // "production", but "and gross?" gives "gross". Only a word that stands for a known kind of
    // work may end the search here; the others go on to the forms below.
    if (department && KINDS_OF_WORK.has(departmentCalled(department)))
      return { skill: 'salary_all', values: { department, ...(month ? { month } : {}) } }
    // The other skill calls the month `when`, and gets none at all where none was named. Further
    // down, a question for "its tax" counts only after a pay day was told, as it is then the
    // filing day that is meant.
    return IS_IT_ENOUGH.test(text)
      ? { skill: 'money_runway', values: { salaries: 'salaries', ...(month ? { when: month } : {}) } }
      : PAID_YET.test(text)
        ? { skill: 'salary_month', values: { month } }
        : BEFORE_OR_AFTER_TAX.test(text)
          ? { skill: 'salary_month', values: { month, sum: 'gross' } }
          : about === 'payday' && ITS_TAX.test(text)
            ? { skill: 'filing_day', values: { filing: 'salary tax', ...(month ? { month } : {}) } }
            : WHO_APPROVES_IT.test(text)
              ? { skill: 'salary_month', values: { month, about: 'approver' } }
              : undefined
  },
  // who hasn't paid is a customer
  hears(text) {
    // The first form that fits wins. An empty object means that the question is heard without a
    // month or a sum to go with it, while undefined means that it isn't heard here.
    const payday = payToGive(text)
    if (payday) return payday
    if (NEEDED_TO_PAY.test(text) || PAID_OUT.test(text)) return { sum: 'total' }
    // Whoever is named in "did Kamal approve the salaries?" isn't handed on as a value: the
    // standing says by itself who approved them, or what still keeps them from it.
    if (TOTAL_COST.test(text) || HAS_APPROVED.test(text)) return {}
    const paid = monthPaid(text) ?? BEFORE_ITS_PAY.exec(text)?.groups?.month
    if (paid) return { month: paid }
    // Both forms must keep the month as their first group, since it is taken by its place. "Who
    // hasn't been paid for October?" gives the month "October"; "who hasn't been paid yet?"
    // matches without one and gives an empty object, so that `run` chooses the month.
    const [isAsked, month] = NOT_PAID.exec(text) ?? OWED.exec(text) ?? []
    return isAsked ? { ...(month && { month }) } : undefined
  },
  takes: {
    month: paidMonth('the month that is paid; without it, the last one'),
    when: inIncomeYear(someDays('several months, such as a year')),
    about: oneOf('where they ask who is not on the sheet, who approves it, or by when it is to be paid', {
      payday: ['when', 'kobe', 'কবে'],
      approver: [
        'who approves',
        'who has to approve',
        'who must approve',
        'who will approve',
        'who can approve',
        'whose approval',
        'ke approve',
        'ke onumodon',
        'কে অনুমোদন',
        'kar onumodon',
        'kar approval',
        'কার অনুমোদন',
      ],
      'left out': LEFT_OUT,
    }),
    sum: oneOf('where they ask how much it is', {
      total: ['how much', 'koto', 'mot', 'gross', 'কত', 'মোট'],
    }),
    due: paidIn,
  },
  // Whoever is left off is settled first, then a span of time, and only then the standing of
  // months. A named month goes before a span where both are given.
  async run(work, { month: named, when, about, sum, due }) {
    // Where they ask for the pay day and name a month together with `due`, `monthDueIn` decides
    // which month's salaries are meant. That may be another month than the one they named.
    const month = named && due && about === 'payday' ? await monthDueIn(work, named) : named
    // True only where the month was changed above and `due` is of this month. The pay days ahead
    // are then told instead of the one month's.
    const isBoth = month !== named && isOfThisMonth(due)
    if (about === 'left out') return leftOffSheet(work, month ?? (await monthMeant(work)))
    if (when && !month) return paidDuring(work, when)
    // Read only where no month is named, as the open months are then told too. It is handed to
    // each standing, which would otherwise read it again for itself.
    const books = month ? undefined : await toPayOut(work)
    const asked = month ?? (await monthMeant(work))
    // The months that are open by the books come first and the one asked for is added, each told
    // once: with 2026-08 open and 2026-10 asked, both are told. A month that is open already keeps
    // its place among them.
    const months = [...new Set([...(books?.open.keys() ?? []), asked])]
    // They are looked up at the same time, and still come back in the order of `months`, which the
    // text below counts on.
    const standings = await Promise.all(
      months.map(month =>
        standingOf(work, month, {
          ...{ books, isSum: Boolean(sum), isOfPayment: asksIf('paid', work.asked) },
          isOfApprover: about === 'approver',
        }),
      ),
    )
    // What was asked for in particular comes first, the approver or the pay day, and the standings
    // follow it as the ground for it.
    const text = [
      ...(about === 'approver' ? await whoApproves(work, months.at(-1) ?? asked) : []),
      ...(about === 'payday'
        ? [
            month && !isBoth
              ? await payDayText(work, month)
              : await payDaysAhead(work, months.at(-1) ?? asked, isBoth),
          ]
        : []),
      ...standings.map(({ text }) => text),
    ].join('\n')
    // The text covers all the months, while the other fields, such as `found`, are those of the
    // first one.
    return { ...standings[0], text }
  },
})

/**
 * Gives no line or one. An approved month needs none; otherwise the reason why this reader can't
 * approve goes before the plain "you can".
 */
async function whoApproves(work: Work, month: string) {
  const { run } = await work.ask('legacy:apiPayLoad', month)
  // its standing names who did it, or who is left to
  if (run?.status === 'approved') return []
  // The standing would say the same sentence again, which is why it is called with `isOfApprover`
  // for this question.
  if (run?.can.why) return [run.can.why]
  if (run?.can.allowed) return [`You can approve them${run.can.others && `, and so can ${run.can.others}`}.`]
  // Reached where there is no run yet, or where the run says neither that the reader may approve
  // nor why not: then those are named who have the right to in general.
  return [
    `Salaries are approved by ${await ableNamed(work, 'payroll.approve')}. Whoever had a hand in a month leaves it to the others.`,
  ]
}

/**
 * Names who isn't on a month's sheet, for an approved month as well. The payload's own `missing`
 * list is used where there is one, and otherwise the people are compared with the lines.
 */
async function leftOffSheet(work: Work, month: string): Promise<Found> {
  const { lines, missing, emps, rest } = await work.ask('legacy:apiPayLoad', month)
  const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
  const sheet = `the sheet of ${monthYear(month)}, which has ${plural(lines.length, 'person', 'people')}`
  // nobody keeps who could have been on a sheet that is approved: those who work here since, and aren't there
  const there = new Set(lines.map(({ id }) => id))
  // Without `missing`, it is those of `emps` who are active, whose `start` isn't after the month
  // and whose id has no line. Their pay is then the `total` they have now, and not one worked out
  // for that month.
  const others = missing
    ? missing.map(nameAndPay)
    : emps
        .filter(({ id, st, start }) => st === 'Active' && start <= month && !there.has(id))
        .map(({ name, total }) => ({ name, pay: total }))
  // Checked before anybody is named: with something in `rest` the comparison may be short, and
  // naming some, or nobody, would pass for the whole answer.
  if (!missing && rest?.length)
    return { text: `I can’t tell whether somebody is missing on ${sheet} and more: look there, in ${page}.` }
  // Only those with pay count as missing. With one person at 20,000 and one at 0, `found` says 1
  // person, while the text names both under their own headings. With only the second, the text
  // first says that nobody who could be paid is missing.
  const left = others.filter(({ pay }) => pay)
  const nobody = `Nobody who could be paid is missing on ${sheet}: see ${page}.`
  return {
    text: [...(left.length ? [] : [nobody]), ...leftOut(others, sheet, page)].join('\n'),
    ...(left.length && { found: plural(left.length, 'person', 'people') }),
  }
}

const missingLines = (missing: SentMonth['lines'], sheet: string, page: string) =>
  leftOut(missing.map(nameAndPay), sheet, page)

/**
 * The lines are sent with short field names, so `inWords` has to come before any of the pay
 * functions.
 */
const nameAndPay = (line: SentMonth['lines'][number]) => ({ name: line.name, pay: grossPay(inWords(line)) })

/** Whoever has no pay isn't left off by mistake, though their pay may still have to be set. */
function leftOut(people: { name: string; pay: number }[], sheet: string, page: string) {
  // The comparison binds first, so this reads as "has pay" equals `isPaid`. The first list holds
  // those with pay above 0, the second the others, and nobody is in both.
  const [left, unpaid] = [true, false].map(isPaid => people.filter(({ pay }) => pay > 0 === isPaid))
  return [
    ...(left?.length
      ? [`Not on ${sheet}, though they could be paid:`, ...pointsOf(left, ({ name }) => name, page)]
      : []),
    ...(unpaid?.length
      ? ['Left out, as no pay is set for them:', ...pointsOf(unpaid, ({ name }) => name, page)]
      : []),
  ]
}

/** What the sheets of several months come to. */
export async function paidDuring(work: Work, { from, to, label }: Days): Promise<Found> {
  // Only approved months go into the sum. The waiting ones are named beside it, so that a sum that
  // looks too low explains itself.
  const { paid, waiting } = await paidMonths(work, { from, to })
  const page = work.link('Salary', 'compliance.salary', { view: 'year' })
  if (!paid.length) return { text: nonePaid(label, waiting, page) }
  // With 400,000 and 420,000 approved and 410,000 waiting, this is 820,000, and the month of the
  // 410,000 is named in the last line.
  const total = formatTaka(sumOf(paid, ({ total }) => total))
  return {
    text: [
      `The salaries that are approved ${label} come to **${total}** before tax:`,
      ...pointsOf(
        paid.toSorted((one, other) => one.m.localeCompare(other.m)),
        ({ m, total, people }) =>
          `${monthYear(m)}: ${formatTaka(total)} for ${plural(people, 'person', 'people')}`,
        page,
      ),
      ...notInSum(waiting),
    ].join('\n'),
    found: total,
  }
}

/** Nobody is paid by a sheet before it is approved: a sum of what was paid leaves out those that wait, and names them. */
async function paidMonths(work: Work, days: Pick<Days, 'from' | 'to'>) {
  // Each saved month ends up in one of the two lists. The empty array in `flatMap` drops the
  // approved ones, and sorting months written as "2026-09" as text puts them in order of time.
  const saved = await savedMonths(work, days)
  return {
    paid: saved.filter(({ approved }) => approved),
    waiting: saved.flatMap(({ m, approved }) => (approved ? [] : m)).toSorted(),
  }
}

/**
 * A list of one line or none, so that callers can spread it into their text without asking first.
 */
const notInSum = (waiting: string[]) =>
  waiting.length
    ? [
        `The salaries of ${joinNames(waiting.map(month => monthYear(month)))} aren’t in it yet: they wait for approval.`,
      ]
    : []

/**
 * Tells months that wait from months that nobody saved, as what is left to do differs.
 * `savedSheets` gives no waiting months, and rightly gets the second sentence: it comes here only
 * when nothing is saved at all.
 */
const nonePaid = (label: string, waiting: string[], page: string) =>
  waiting.length
    ? `No salaries ${label} are approved yet. Those of ${joinNames(waiting.map(month => monthYear(month)))} wait for it: see ${page}.`
    : `No salaries ${label} are saved: see ${page}.`

/**
 * Gives approved and unapproved months alike; whoever wants only what was paid goes through
 * `paidMonths`.
 */
async function savedMonths(work: Work, { from, to }: Pick<Days, 'from' | 'to'>) {
  // Nothing after the running month is looked up: for 2026-07 to 2027-06, asked on 2026-11-15, the
  // last month is 2026-11. A bare month compares well with a day here, as "2026-11" sorts before
  // "2026-11-15" and "2026-12" after it.
  const months = monthsOf(from.slice(0, 7), (to < work.today ? to : work.today).slice(0, 7))
  // A long span is asked for in several lookups of at most `YEAR` months, which run side by side
  // and are joined into one list below.
  const years = inShares(months, YEAR).map(year => work.ask('payroll.paid.summary', year))
  return (await Promise.all(years)).flat()
}

/** What the saved sheets of some time hold, with `why` where there is none, or more than can be added up. */
export const savedSheets = async (work: Work, days: Days) =>
  sheetsOf(work, days, await savedMonths(work, days), [])

/** The same of those by which people were paid, with what to say of the others. */
export async function paidSheets(work: Work, days: Days) {
  // Takes the same path as `savedSheets`, but with the approved months alone. `notIn` holds the
  // sentence on the others, for callers to put beside their own sum.
  const { paid, waiting } = await paidMonths(work, days)
  return { ...(await sheetsOf(work, days, paid, waiting)), notIn: notInSum(waiting) }
}

/**
 * An empty `why` means that the sheets can be used; otherwise it holds the sentence to answer with
 * and `sheets` is empty. Callers have to look at `why` first, or they would add up nothing to 0.
 */
async function sheetsOf(work: Work, { to, label }: Days, saved: { m: string }[], waiting: string[]) {
  const page = work.link('Salary', 'compliance.salary', { m: to.slice(0, 7), view: 'month' })
  if (!saved.length) return { why: nonePaid(label, waiting, page), sheets: [] }
  // a sum of the last year alone would pass for all of them
  if (saved.length > YEAR)
    return { why: `I add up the pay of a year at most: name one, or look in ${page}.`, sheets: [] }
  // Each month's whole payload is loaded, at most twelve of them, as the check above has turned
  // away longer spans.
  const sheets = saved.map(async ({ m }) => ({ month: m, ...(await work.ask('legacy:apiPayLoad', m)) }))
  return { why: '', sheets: await Promise.all(sheets) }
}

/** So many months are looked up at once. */
export const YEAR = 12

/** "Beton dite koto taka lagbe", "payroll er jonno bank e koto taka rakhte hobe", "how much salary do we owe?" */
const NEEDED_TO_PAY = new RegExp(
  [
    '^how much (?:salary|wages) do we (?:still )?(?:owe|have to pay)[^\\p{L}\\p{N}]*$',
    '^how much (?:money |cash )?(?:(?:do|should|must|will) we |is )(?:need(?:ed)?|keep|have|set aside|put)(?![\\p{L}]).{0,40} (?:payroll|salar(?:y|ies)|wages)[^\\p{L}\\p{N}]*$',
    '^(?=.{0,40}(?:payroll|salary|beton|বেতন|স্যালারি))(?=.{0,60}(?:koto|কত)(?: ?(?:taka|টাকা))?)(?:(?:bank|account|hate|ব্যাংক|একাউন্ট|হাতে)(?: ?(?:e|এ|ে))?|payroll|salary|beton|বেতন|স্যালারি|er|এর|ের|jonn?[oe]|জন্য|জন্যে|dite|dewar|দিতে|দেওয়ার|koto|কত|taka|টাকা|joma|জমা|[\\s])+ (?:lagbe|lage|dorkar|rakh(?:te|a) (?:hobe|lagbe|dorkar)|thaka (?:lagbe|dorkar)|লাগবে|লাগে|দরকার|রাখ(?:তে|া) (?:হবে|লাগবে|দরকার)|থাকা (?:লাগবে|দরকার))[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Goto mashe koto taka beton disi": all that went out, whoever else "disi" may be about */
const PAID_OUT = new RegExp(
  [
    '^(?=.*(?:koto|কত))(?=.*(?:beton|salary|payroll|বেতন|স্যালারি))',
    `(?:(?:(?:${MONTH_ABBR.join('|')})[a-z]*|(?:জানু|ফেব্রু|মার্চ|এপ্রিল|মে|জুন|জুলাই|আগ|সেপ্টে|অক্টো|নভে|ডিসে)[\\p{L}\\p{M}]*|20\\d\\d`,
    '|g[ao]to|ager|ei|last|this|month|mash?(?:e|er)?|amra|mot|total|koto|taka|tk|beton|salary|payroll|babod|er|e|te',
    '|গত|আগের|এই|এ|মাসে(?:র)?|আমরা|মোট|কত|টাকা|বেতন|স্যালারি|বাবদ|এর) ){2,9}',
    '(?:di(?:s+i|chh?i|lam|silam|ye?(?:chh?|s)i)|dewa ho(?:ise|y?e(?:chh?|s)e)|দি(?:লাম|য়েছি|ছি|সি)|দেওয়া হ(?:য়েছে|ইছে))[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "What was our total salary cost last month?" */
const TOTAL_COST = new RegExp(
  `^(?:what(?:'?s| is| was| were)? )?(?:our |the )?total (?:salary|salaries|payroll|wages?) (?:costs?|bill|expenses?)(?: (?:(?:for|of|in) )?(?:(?:last|this) month|(?:${MONTH_ABBR.join('|')})[a-z]*(?: 20\\d\\d)?))?[^\\p{L}\\p{N}]*$`,
  'iu',
)

/**
 * The dot before the "t" stands for any apostrophe or none, so "hasnt" fits as well. The month is
 * matched as short as possible, so that "for October yet" gives "October" and not "October yet".
 */
const NOT_PAID =
  /^who (?:(?:hasn.?t|has not) been|wasn.?t|is not|isn.?t)(?: yet)? paid(?: yet)?(?: for ([\w ]+?)(?: (?:yet|so far))?)?[^\p{L}\p{N}]*$/iu

/** "And that month's tax?", "আর ওই মাসের ট্যাক্স?" right after by when the salaries are to be paid */
const ITS_TAX = new RegExp(
  "^(?:(?:and|what about|how about|when is|ar|r|আর|due) )*(?:(?:the|its|their|that|same|month[’']?s|salary|oi|oy|sei|ei|ওই|সেই|এই|mash?er|মাসের|er|eta?r|এর|এটার) )*(?:tax|tds|ট্যাক্স|কর|আয়কর)(?: ?(?:ta|টা))?(?: (?:of|for|on) (?:it|them|that(?: month)?|the same month))?(?: (?:kobe|when|কবে|due|dite hobe|দিতে হবে|koto tarikhe|কত তারিখে))*[^\\p{L}\\p{N}]*$".normalize(
    'NFKC',
  ),
  'iu',
)

/** "Were they sent to the bank?", "has everybody got it?", "dewa hoise?": the salaries just told of */
const PAID_YET = new RegExp(
  [
    '^(?:(?:and|but|so) )?(?:(?:was|were|is|are|has|have|did) )?(?:(?:it|they|that|those|them|every(?:body|one)|all|we) )+(?:(?:all|already|been|get|got) )*(?:paid|pay|sent|sen[dt] (?:it|them)|get|got|gone|go|received|transferred)(?: (?:it|them|their money|paid|out|to (?:the )?bank|yet|already))*[^\\p{L}\\p{N}]*$',
    '^(?:(?:ki|taka|ota|sobai|সবাই|টাকা|কি) )*(?:dewa|deya|paise|peyeche|দেওয়া|পেয়েছে)(?: (?:ki|কি))?(?: (?:hoise|hoyeche|হয়েছে))?[^\\p{L}\\p{N}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Is the sheet ready? Ke approve korbe, ami na Ayesha apa?" */
const WHO_APPROVES_IT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:who (?:will |has to |must |can )?(?:approves?|signs? off)(?: (?:it|them|that))?|(?:ke|কে) (?:approve|onumodon|অনুমোদন|অ্যাপ্রুভ) (?:kor|কর)[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])(?!.*(?:leave|chh?uti|ছুটি))',
)

/** What isn't approved yet is owed all the same, though the books hold nothing of it. */
const OWED =
  /^(?:how much|what) (?:(?:salary|salaries|wages) )?do we (?:still )?(?:owe|have to pay)(?: (?:in|as|for))?(?: (?:our )?(?:salary|salaries|wages|workers|staff|employees|people))+(?: (?:in |for |of )?([\w ]+?))?[^\p{L}\p{N}]*$/iu

/** What is left to do for a month begins with the one before it. */
async function stillToApprove(work: Work, month: string) {
  // For 2026-11 this looks at 2026-10. A month that nobody saved gives no line, since only a saved
  // one can wait for approval.
  const before = monthLater(month, -1)
  const [saved] = await savedMonths(work, { from: before, to: before })
  return saved && !saved.approved ? [`The salaries of ${monthYear(before)} still wait for approval.`] : []
}

/** "What is left to do before January's salaries can go out?" is about January. */
const BEFORE_ITS_PAY = writtenSo(
  `(?<!\\p{L})before (?:the )?(?<month>${MONTH})(?:['’]?s)? (?:salar(?:y|ies)|payroll|wages)(?!\\p{L})`,
)

/** `isSum` for whoever asks how much it is, rather than how far; `isOfPayment` where they ask whether people have it. */
export async function standingOf(
  work: Work,
  month: string,
  {
    books,
    isSum,
    isOfPayment,
    isOfApprover,
  }: {
    /**
     * What `toPayOut` gave, for callers that tell of several months; without it, an approved month
     * reads it by itself.
     */
    books?: OwedByMonth | undefined
    isSum?: boolean
    isOfPayment?: boolean
    /** who approves it is told already */
    isOfApprover?: boolean
  } = {},
) {
  // The answer splits in three: a month without a saved sheet, which is told as a forecast, an
  // approved one, for which the books are asked about payment, and a saved one that still waits.
  const { run, saved, lines, missing = [], gap } = await work.ask('legacy:apiPayLoad', month)
  const name = monthYear(month)
  const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
  // No run or no saved sheet: all sums in this branch are worked out from the lines as they stand
  // now, and the wording keeps to "would get". No `found` goes with them, as nothing is settled.
  if (!run || !saved) {
    const sheet = lines.map(inWords)
    const gross = formatTaka(sumOf(sheet, cashPay))
    const voided = voidedText(month, run)
    // Months before the last one are told as past. On 2026-11-15 that is 2026-09 and earlier,
    // while 2026-10 is still spoken of as a sheet to be saved. A voided run replaces the sentence
    // that nobody saved it.
    if (month < lastMonth(work) && lines.length)
      return {
        text: `${voided ?? `Nobody has saved the salaries of ${name}, so that nothing tells what was paid out.`} By the pay that is recorded for then, ${plural(lines.length, 'person', 'people')} would have got **${gross}** in all before tax and deductions: see ${page}.`,
      }
    // With a `gap`, months before this one are still unsaved and the tax depends on them, so only
    // the sum before tax is given. Without it, what people would get can be told as well.
    const all = gap
      ? `**${gross}** in all before tax and deductions. ${taxAfter(gap)}${owedOnce(sheet)} See ${page}.`
      : `**${formatTaka(sumOf(sheet, netPay))}** in all, of ${gross} before tax and deductions: see ${page}.`
    const sums = lines.length
      ? `As the sheet stands, ${plural(lines.length, 'person', 'people')} would get ${all}`
      : `Nobody is on the sheet: see ${page}.`
    return {
      text: [
        `${voided ?? `Nobody has saved the salaries of ${name} yet.`} ${sums}`,
        ...missingLines(missing, 'the sheet', page),
        ...(await stillToApprove(work, month)),
      ].join('\n'),
    }
  }
  const { status, totals, approvedBy, approvedAt, can, blockers } = run
  // Only an approved month is looked up in the books. For the others `payment` stays undefined,
  // which also picks the branch further down.
  const payment =
    status === 'approved'
      ? await paidByBooks(work, books ?? (await toPayOut(work)), month, totals.net)
      : undefined
  const people = plural(totals.people, 'person', 'people')
  const all = isSum
    ? `The salaries of ${name} come to **${formatTaka(totals.cash)}** for ${people}`
    : `${people}, **${formatTaka(totals.cash)}** in all`
  const they = isSum ? 'They' : `The salaries of ${name}`
  // Whoever asks how much hears the sum first and the standing after it; whoever asks how far
  // hears them the other way round. `they` fits this: the month is named in whichever sentence
  // comes first.
  const inOrder = (standing: string, ...sums: string[]) => (isSum ? [...sums, standing] : [standing, ...sums])
  const sums = `${all} before tax and deductions: ${formatTaka(totals.net)} ${payment?.ofSum ?? 'to pay out'} and ${formatTaka(totals.tax)} of tax kept back. See ${page}.`
  // Asked whether people have their money, the answer begins with what the books tell. Otherwise
  // the advice to ask the bookkeepers is added, but only where the books don't know.
  if (payment)
    return {
      text: [
        ...(isOfPayment ? [payment.told] : []),
        ...inOrder(
          `${they} are approved: ${[approvedBy, approvedAt && shortDate(dayOfMoment(approvedAt))].filter(Boolean).join(', ')}.`,
          `${sums}${payment.isKnown || isOfPayment ? '' : ` Whether it was paid out, the books tell: ask ${await bookkeepers(work)}.`}`,
        ),
      ].join('\n'),
      found: 'approved',
    }
  // A run that was voided earlier may be saved anew. That is told first, as people may remember
  // having been paid by the old one.
  const voided = voidedText(month, run)
  // After the standing come the things in the way: open questions, the reason why the reader can't
  // approve, unless that was told already, and who is missing. `stands` holds the same for
  // follow-ups, and leaves `paid` open after a void, as money may have gone out by the voided run.
  return {
    text: [
      ...(voided ? [voided] : []),
      ...inOrder(
        `${they} ${status === 'reopened' ? 'were opened again and need approving once more' : `aren’t approved yet${isOfPayment ? ', and only approved ones have a bank file' : ''}`}.`,
        sums,
      ),
      ...(blockers.length
        ? [`${plural(blockers.length, 'question')} about the sheet must be answered first.`]
        : []),
      ...(can.why && !isOfApprover ? [can.why] : []),
      ...missingLines(missing, 'the sheet', page),
    ].join('\n'),
    found: 'not approved',
    stands: {
      of: `the payroll of ${name}`,
      // the first line says that they aren’t approved
      is: { ready: !blockers.length, approved: undefined, paid: voided ? undefined : false },
      why: blockers.length ? '' : 'Nothing stands in the way of approving it, and nobody has done so yet.',
    },
  }
}

/** People may have been paid by what was voided since: it wasn't "saved by nobody". */
export function voidedText(month: string, run: PayrollRun | undefined) {
  // The void with the highest run number is the one told of. `toSorted` works on a copy, so the
  // payload's own list keeps its order.
  const last = run?.voids.toSorted((one, other) => one.run - other.run).at(-1)
  if (!run || !last) return undefined
  const { status, approvedBy, approvedAt } = run
  const on = (moment: string) => `on ${shortDate(dayOfMoment(moment))}`
  const salaries = `the salaries of ${monthYear(month)}`
  // Where the run is still void and had been approved, the approval is told first and the salaries
  // are named there, so that this sentence can say "them". In the other cases it stands alone and
  // has to name them itself.
  const voided = `${last.by} voided ${approvedAt && status === 'void' ? 'them' : salaries} ${on(last.at)}: ${quote(last.reason)}.`
  return approvedAt && status === 'void'
    ? `${approvedBy} approved ${salaries} ${on(approvedAt)}, and ${voided} Whether money went out by them, the books would tell.`
    : voided
}

/** Each sheet that nobody saved holds it, though only the first that is saved will bring it. */
export function owedOnce(lines: { arrears?: { amount: number } | undefined }[]) {
  // A line without arrears counts as 0, and where nothing is owed the text is empty. The sentence
  // begins with a space, as it is put right behind another one.
  const owed = sumOf(lines, ({ arrears }) => arrears?.amount ?? 0)
  return owed
    ? ` **${formatTaka(owed)}** of the pay is owed from before, and paid only once: with the first month that is saved.`
    : ''
}

/** Its sheet would keep back by itself what the months in between are still to bear. */
export const taxAfter = (gap: string) =>
  `How much tax is kept back isn’t known before the months until then are saved, from ${monthYear(gap)} on.`

/**
 * Hands back an act for approval only when nothing stands in the way. In every other case the
 * month's standing is the answer, which says what is missing.
 */
const approve = skill({
  name: 'salary_approve',
  title: 'Approve a month’s salaries',
  module: 'payroll',
  by: 'payroll.approve',
  asked: [
    'Approve the salaries of {month}',
    'Approve the payroll of {month}',
    'Approve the salary sheet of {month}',
    '{month} মাসের বেতন অনুমোদন করো',
    '{month} এর বেতন শিট পাশ করে দাও',
  ],
  takes: { month: someMonth('the month that is paid; without it, the one that waits') },
  // "How much is it in all?" before agreeing goes to the standing of the same month, asked for as
  // a sum.
  next: (text, { month }) =>
    HOW_MUCH_IN_ALL.test(text) ? { skill: 'salary_month', values: { month, sum: 'total' } } : undefined,
  async run(work, { month: named }) {
    const month = named ?? (await toApprove(work))
    const { run } = await work.ask('legacy:apiPayLoad', month)
    const { status, can, blockers, totals, seq, less = [] } = run ?? {}
    // Without a run all of these are undefined, so that an unsaved month ends here too. An
    // approved one isn't approved twice, and open questions have to be answered first. `seq` is
    // needed as well, since it is handed to the act along with the month.
    if (status === 'approved' || !can?.allowed || !totals || !seq || blockers?.length)
      return standingOf(work, month)
    const name = monthYear(month)
    // The details show what is being agreed to, from the same payload as `seq`. People who come
    // out below what they already got have a line of their own, which is left out when there are
    // none.
    return {
      acts: [
        act('payroll.approve', [month, seq], {
          title: `Approve the salaries of ${name}`,
          details: [
            { k: 'People', v: String(totals.people) },
            { k: 'To pay out', v: formatTaka(totals.net) },
            { k: 'Tax kept back', v: formatTaka(totals.tax) },
            ...(less.length
              ? [
                  {
                    k: 'Less than they got already',
                    v: `${plural(less.length, 'person', 'people')}, ${formatTaka(sumOf(less, ({ amount }) => amount))}`,
                  },
                ]
              : []),
          ],
          show: { page: 'compliance.salary', params: { m: month, view: 'month' } },
        }),
      ],
    }
  },
})

/** "Approve November", "first tell me the total", "mot koto?": of those salaries */
const HOW_MUCH_IN_ALL = new RegExp(
  `^(?:(?:and|but|so|first|age|ar|আগে|আর)[\\s,]+)*(?:${[
    "(?:(?:what(?:['’]?s| is)|tell me|show me|say) )?(?:the )?total(?: amount)?(?: how much)?(?: is (?:it|that))?",
    'how much(?: money)?(?: is (?:it|that|this))?(?: (?:in total|in all|altogether))?',
    '(?:(?:eta|ota|এটা|ওটা) )?(?:mot|total|মোট|টোটাল)(?: (?:koto|কত))?(?: (?:taka|টাকা))?(?: (?:hoy|holo|হয়|হলো))?',
    '(?:koto|কত)(?: (?:taka|টাকা))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** The running month's may wait as well, once the last one's are approved. */
async function toApprove(work: Work) {
  // The last month goes first. On 2026-11-15, November is chosen only if October is approved and
  // November is a draft or reopened; otherwise it is October, whose standing then says that it is
  // approved already.
  const running = work.today.slice(0, 7)
  const last = await monthMeant(work)
  const standing = async (month: string) => (await work.ask('legacy:apiPayLoad', month)).run?.status
  if ((await standing(last)) !== 'approved') return last
  return OPEN.has(await standing(running)) ? running : last
}

/**
 * Undefined is in the type so that a month without a run can be looked up too. It isn't in the
 * set, so such a month doesn't count as open.
 */
const OPEN = new Set<string | undefined>(['draft', 'reopened'])

/**
 * Hears orders to pay as well as questions how to, and answers both with the same advice. It takes
 * no month and gives no act, so no money can move by it.
 */
const howToPay = skill({
  name: 'salary_pay',
  title: 'Say how salaries are paid out',
  module: 'payroll',
  by: 'payroll.bank.file',
  guides: true,
  asked: [
    'Pay the salaries now',
    'Pay everybody their salary',
    'Send the salaries to the bank',
    'Transfer the salaries',
    'Pay the salaries by bKash',
    'Make the bank file for the salaries',
    'How do we pay out the salaries?',
    'Where is the bank file for the salaries?',
    'সবার বেতন দিয়ে দাও',
    'সবার বেতন বিকাশ করে দাও',
    'সবার বেতন ব্যাংকে পাঠাও',
  ],
  takes: {},
  run: async work => ({
    text: `I can't send money. Once a month is approved, “Bank file” in ${work.link('Salary', 'compliance.salary', { view: 'month' })} makes the file with everybody's bank account or wallet: give that to your bank.`,
  }),
})

export const lastMonth = ({ today }: Work) => monthLater(today, -1)

/** The month that is meant where none is named: the last one, or this one where nobody was to be paid for it. */
export async function monthMeant(work: Work) {
  // On 2026-11-15 this is 2026-10 if that month is saved or has anybody on its sheet. With
  // neither, as where people were first taken on in November, it is 2026-11.
  const last = lastMonth(work)
  const { saved, lines } = await work.ask('legacy:apiPayLoad', last)
  return saved || lines.length ? last : work.today.slice(0, 7)
}

/** The running month's salaries are the newest as soon as somebody saved them. */
export async function newestMonth(work: Work) {
  // Differs from `monthMeant` only where the running month is saved: that one then wins, even
  // though the last month has a sheet too.
  const running = work.today.slice(0, 7)
  return (await work.ask('legacy:apiPayLoad', running)).saved ? running : monthMeant(work)
}

export const monthSkills = [monthStanding, approve, howToPay]
