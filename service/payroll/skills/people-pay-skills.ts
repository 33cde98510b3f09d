/*
 * Answers what one person earns, what everybody or a department or job is paid, and whose account,
 * TIN or pay is missing. Patterns turn a question into values, each skill's `run` loads a month
 * with `legacy:apiPayLoad`, and the answer goes back as text, mostly with a figure for it.
 * Questions on one person over several months go on to `paidTo`, which may come back to the skill
 * for a single month. Those on many people first bring profiles and sheet lines into one shape,
 * `Paid`, so that the same filters and sums serve both. The patterns are built from one another as
 * the module loads, so their order matters.
 */
import { monthYear, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { joinNames, plainName } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { departmentsIn } from '../../../model/payroll/departments-text'
import type { CostAllocation } from '../../../model/payroll/pay-profile'
import {
  cashPay,
  netPay,
  PAY_HEAD_KEYS,
  PAY_HEADS,
  type SalaryLine,
  typedTaka,
} from '../../../model/payroll/salary-line'
import { inWords, type SentMonth } from '../../../model/payroll/short-names'
import type { PayoutChange } from '../../../model/people/payout'
import { lowerFirst, plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { eachNamed, JOINS_NAMES } from '../../kernel/each-named'
import { type FiguresApart, inTaka } from '../../kernel/figure'
import { limitSaid, someLimit } from '../../kernel/limit-said'
import { pointsOf } from '../../kernel/points'
import { asksIf } from '../../kernel/settled'
import {
  type Found,
  inIncomeYear,
  needed,
  oneOf,
  paidMonth,
  skill,
  somebody,
  someDays,
  someForm,
  someNumber,
  someText,
  type Work,
} from '../../kernel/skill'
import {
  DEPARTMENTS_CALLED,
  departmentCalled,
  isWorkOf,
  JOBS_CALLED,
  JOBS_IN_BANGLA,
  KINDS_OF_WORK,
  staffDoing,
  whereTheirs,
} from '../../people'
import { daysText, reasonsIn } from './difference-skill'
import { type Days, monthMeant, owedOnce, paidSheets, taxAfter, voidedText } from './month-skills'
import { paidByBooks, toPayOut } from './paid-by-books'
import { slipOfPerson, someSlip } from './slip-of-person'
import {
  AWAY,
  cutText,
  KEPT_BACK_KINDS,
  TAKEN_OFF_IT,
  TAKEN_OFF_KINDS,
  type TakenOff,
  takenOffText,
} from './taken-off'

/** "What's Moriom's basic?", "and her house rent?" */
const PART_OF_IT = writtenSo(
  "^(?:(?:and|ar|আর) )?(?:(?:what(?:[’']s| is)|how much is) )?(?:(?:her|his|their|the|tar|or|তার|ওর) )?",
  '(?:basic|house rent|rent|medical|conveyance|allowances?|bari ?(?:bh|v)ara|বেসিক|বাড়ি ?ভাড়া|মেডিকেল|যাতায়াত)(?: (?:pay|salary|allowance))?(?: (?:koto|কত))?[^\\p{L}\\p{M}]*$',
)

/** "Sumi january te koydin absent chilo, taka kata jabe ki?": the sheet tells both */
const AWAY_AND_CUT = writtenSo(
  '^(?=.*(?:how many days|ko[iy] ?din|koto ?din|(?:কয়|কত) ?দিন))(?=.*(?:absent|onuposthit|অনুপস্থিত|অ্যাবসেন্ট|এবসেন্ট))',
  '(?=.*(?<![\\p{L}\\p{M}])(?:was|chh?ilo|silo|ছিলো?)(?![\\p{L}\\p{M}]))(?=.*(?<![\\p{L}\\p{M}])(?:cut|deduct|kat|কাট))',
  '(?!.*(?<![\\p{L}\\p{M}])(?:i|my|ami|amar|who|whose|ke|kar|আমি|আমার|কে|কার)(?![\\p{L}\\p{M}])).{0,120}$',
)

/** "What was Imran's salary last year?", "and now?" */
const AND_NOW = writtenSo(
  '^(?:(?:and|ar|আর) )?(?:(?:how much|what) (?:is it )?)?(?:right )?(?:now|today|currently|ekhon|এখন)(?: (?:koto|কত))?[^\\p{L}\\p{M}]*$',
)
/** "Tanvir koto beton pay?", "5000 barao march theke", "raise it by 10%" */
const RAISES_IT = writtenSo(
  '^(?:(?:ok|then|so|and|please|tah?ole|তাহলে)[\\s,]+)*(?:(?:raise|increase) (?:it|that|him|her|his|them|their)(?!\\p{L})',
  '|(?:(?:aro|আরও) )?(?:৳ ?)?[\\d০-৯][\\d০-৯,.]*(?: ?(?:%|taka|tk|percent|hajar|k|টাকা|হাজার|শতাংশ))* (?:bara[on]|bari?y[ae] d|বাড়াও|বাড়ান|বাড়িয়ে দ))',
)

/** "How much tax does Imran pay?", "keno eto?": that follows from the rules */
const WHY_SO_MUCH = writtenSo(
  '^(?:(?:and|but|ar|আর) )?(?:why|how come|keno|কেন)(?: (?:is|it|that|so|this|much|high|eto|besh?i|taka|এত|বেশি|টাকা))*[^\\p{L}\\p{M}]*$|^(?:eto|এত) (?:besh?i |বেশি )?(?:keno|কেন)[^\\p{L}\\p{M}]*$',
)

/**
 * A follow-up in `next` is tried in a fixed order: a raise, “now”, why the tax is so high, what is
 * cut, and last a part of the pay. “And now?” sets month, days and `about` to undefined, so that
 * the answer is about a usual month again, while a question on a part or a cut keeps the month
 * talked about. What fits none of them gives undefined.
 */
export const payOfPerson = skill({
  name: 'salary_person',
  title: 'Look what somebody earns',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  elseBy: { skill: 'person_grade' },
  comparedBy: { skill: 'salary_difference' },
  // by itself, it would be the tax of everybody, or what was taken off their own
  next: (text, { who, month, when, about }, asked = text) =>
    RAISES_IT.test(asked)
      ? { skill: 'person_change', values: { who, what: 'pay' } }
      : AND_NOW.test(asked)
        ? { skill: 'salary_person', values: { who, month: undefined, when: undefined, about: undefined } }
        : about === 'tax' && WHY_SO_MUCH.test(text)
          ? { skill: 'salary_tax_rules', values: {} }
          : TAKEN_OFF_IT.test(text)
            ? { skill: 'salary_person', values: { who, month, when, about: 'all' } }
            : PART_OF_IT.test(text)
              ? { skill: 'salary_person', values: { who, month, when } }
              : undefined,
  asked: [
    'How much does {who} earn?',
    'How much does {who} earn a month?',
    "What is {who}'s salary?",
    'What do we pay {who}?',
    'What did {who} earn in {month}?',
    "What was {who}'s net pay in {month}?",
    'Has {who} been paid for {month}?',
    'Did {who} get their salary of {month}?',
    '{who} কি {month} বেতন পেয়েছে?',
    "How much was cut from {who}'s pay in {month}?",
    '{who} এর বেতন থেকে কত কাটা হয়েছে?',
    "What is {who}'s take home pay?",
    'Salary of {who}',
    'Monthly salary of {who}',
    '{who} এর বেতন কত?',
    '{who} কে কত বেতন দেই?',
    '{who} কত টাকা বেতন পায়?',
    'What is {who} paid?',
    '{who} মাসে কত পায়?',
    '{who} কত টাকা পায়?',
    '{month} {who} কত টাকা পাবে?',
    '{who} {month} কত পাবে?',
    'Basic salary of {who}',
    '{who} এর বেসিক কত?',
    "What is {who}'s basic?",
    'How much tax does {who} pay?',
    'How much tax is kept back from {who}?',
    '{who} এর গ্রস বেতন কত?',
  ],
  // The pattern wants a count of days, an absence, a past tense and a cut all in one question, and
  // no word for “I” or “who”. Then `about` is “away”, which makes `run` put the days taken off
  // first.
  hears: text => (AWAY_AND_CUT.test(text) ? { about: 'away' } : undefined),
  takes: {
    who: needed(somebody('whose salary'), 'Whose salary?'),
    month: paidMonth('the month that was paid; without it, a usual one'),
    when: inIncomeYear(someDays('several months, such as a year')),
    slip: someSlip,
    about: oneOf('where they ask what is kept back or cut, or what is left after that', {
      net: ['net', 'take home', 'in hand', 'after tax', 'haate', 'hate', 'নেট', 'হাতে'],
      tax: ['tds', 'ট্যাক্স', 'কর'],
      away: AWAY,
      all: [
        'deducted',
        'lose',
        'cut',
        'deductions',
        'kept back',
        'keep back',
        'kata',
        'kate',
        'katse',
        'kata hoise',
        'কাটা',
        'কাটে',
        'কাটছে',
        'কেটেছে',
      ],
    }),
  },
  async run(work, { who, month: asked, when, about, slip }) {
    // A question whether somebody was paid needs a month even when none is named, and adds what
    // the books tell of it.
    const isOfPayment = asksIf('paid', work.asked)
    // "Rokeya asked today why she gets 19,200" is about no pay of today
    const [day, isOneDay] = [when?.from, when?.from === when?.to]
    // A month that is named wins. Otherwise a single day stands for its month, as 2026-10-15 for
    // 2026-10, unless that day is today: then no month counts as named.
    const named = asked ?? (day && isOneDay && day !== work.today ? day.slice(0, 7) : undefined)
    // A span of several days is added up from its sheets, but only where no month is named beside
    // it.
    if (when && !isOneDay && !named) return paidTo(work, who, when, about)
    // a usual month has no tax of its own
    const month = named ?? ((about || isOfPayment || slip) && (await monthMeant(work)))
    // Without a month, the running one is loaded for its profiles alone: `line` stays empty then,
    // and the answer comes from the usual pay further down.
    const { emps, lines, run, saved, gap } = await work.ask(
      'legacy:apiPayLoad',
      month ?? work.today.slice(0, 7),
    )
    // Two ids are at work: `person` ties a profile to somebody in the company, and the profile's
    // own `id` ties it to a line of the sheet. Comparing `who.id` with a line directly would mix
    // them up.
    const profile = emps.find(({ person }) => person === who.id)
    const line = month && lines.find(({ id }) => id === profile?.id)
    if (line) {
      const paid = inWords(line)
      const name = monthYear(month)
      const sheet = work.link(`Salary of ${name}`, 'compliance.salary', { m: month, view: 'month' })
      const reasons = reasonsIn(paid).join(', ')
      const gross = `**${formatTaka(cashPay(paid))}** before tax${reasons && ` (${reasons})`}`
      const parts = `Of that, ${partsOf(paid)}.`
      const voided = voidedText(month, run)
      // what such a sheet proposes to keep back was never kept back by it
      if (!saved && month < work.today.slice(0, 7))
        return {
          text: `${paid.name}: ${gross} in ${name}, by the pay that is recorded for then. ${parts} ${voided ?? `Nobody saved the ${sheet}, so that nothing tells what was paid out.`}`,
          found: formatTaka(cashPay(paid)),
        }
      // Such an answer gives no sum to pay out, and its `found` is the pay before tax, unlike the
      // answer for a saved sheet below, whose `found` is the net pay.
      if (!saved && gap)
        return {
          text: `${paid.name}: ${gross}, by the ${sheet}. ${voided ?? 'Nobody has saved it yet.'} ${taxAfter(gap)}${owedOnce([paid])} ${parts}`,
          found: formatTaka(cashPay(paid)),
        }
      // Empty only for a sheet that is both saved and approved. The same text later decides
      // whether the answer carries `stands`, which marks the pay as neither approved nor paid, so
      // an approved sheet has to leave it empty.
      const open = !saved
        ? ` ${voided ?? 'Nobody has saved it yet.'}`
        : run?.status === 'approved'
          ? ''
          : NOT_APPROVED
      // Only “all” and “away” have kinds to list. For “net” and “tax” this is undefined and no
      // cuts come first, since the sentence below already tells what is kept back and what is left
      // to pay out.
      const kinds = CUT_ABOUT[about ?? '']
      const { attendance } = paid
      // Leave can be approved after the sheet was, which leaves the sheet as it stood. The hint on
      // that is given only where somebody was counted absent: with no such day there is nothing
      // for later leave to put right.
      const isFixed = run?.status === 'approved' && attendance?.absent
      // what an earlier version counted doesn't tell its days, and no later sheet puts it right
      const since = attendance?.each ? 'comes with the next one' : 'has to be paid back by hand'
      const why =
        kinds && attendance?.cut
          ? ` Attendance takes off ${daysText(attendance)}${isFixed ? `, as it stood when the sheet was made: leave approved since then ${since}` : ''}.`
          : ''
      // The books are held against the net total of the whole run, not against this person's pay.
      // With 80,000 for everybody and 30,000 still open, the text says “in part” of the month's
      // salaries, and doesn't tell whether this person is among those paid.
      const payment =
        isOfPayment && run?.status === 'approved'
          ? `${(await paidByBooks(work, await toPayOut(work), month, run.totals.net)).told}\n`
          : ''
      const paper = slip ? `${await slipOfPerson(work, who, month)}\n` : ''
      return {
        text: `${paper}${payment}${paid.name}: ${kinds ? `${cutText(paid, kinds)}.${why} ` : ''}${gross}, ${keptBackOf(paid)} kept back, **${formatTaka(netPay(paid))}** to pay out, by the ${sheet}.${open} ${parts}`,
        found: formatTaka(netPay(paid)),
        figures: ofPay(cashPay(paid), netPay(paid)),
        ...(open && {
          stands: { of: `their pay of ${name}`, is: { approved: false, paid: false }, why: '' },
        }),
      }
    }
    // From here on there is no line to go by: either no month was meant, or the person isn't on
    // that month's sheet. The order counts: somebody who left is still told about the month they
    // asked for, and “left the payroll” is kept for questions about a usual month.
    const page = work.link('Salary', 'compliance.salary', { view: 'people' })
    if (!profile) return { text: `${who.name} isn’t on the payroll: see ${page}.` }
    if (!profile.total) return { text: `No pay is recorded for ${profile.name} yet: see ${page}.` }
    // Months are text such as “2026-11”, so comparing them as text puts them in order of time.
    if (month)
      return {
        text: `${profile.name} isn’t on the sheet of ${monthYear(month)}${profile.start > month ? `: their first month is ${monthYear(profile.start)}` : ''}. See ${page}.`,
      }
    if (profile.st === 'Left') return { text: `${profile.name} left the payroll: see ${page}.` }
    return {
      text: `${profile.name} earns **${formatTaka(profile.total)}** in a usual month, before tax: ${partsOf(inWords(profile))}. See ${page}.`,
      found: formatTaka(profile.total),
      figures: ofPay(profile.total),
    }
  },
})

/** Nobody knows yet what is left of a usual month. */
const ofPay = (gross: number, net?: number): FiguresApart => {
  // Only a net pay that isn't given becomes null. A net pay of 0 is known, and stays a figure.
  const left = net === undefined ? null : inTaka(net)
  return { gross: inTaka(gross), net: left, paidToThem: left }
}

/** What they ask about comes first, as the pay before tax is what days away left of it. */
const CUT_ABOUT: Record<string, readonly TakenOff[]> = { all: TAKEN_OFF_KINDS, away: ['away'] }

const NOT_APPROVED = ' It isn’t approved yet.'

const keptBackOf = (line: SalaryLine) =>
  takenOffText([line], KEPT_BACK_KINDS) || '**nothing** (no tax, fund or loan)'

/** "৳42,780 basic pay, ৳17,825 house rent" */
const partsOf = ({ amounts }: Pick<SalaryLine, 'amounts'>) =>
  joinNames(
    PAY_HEAD_KEYS.filter(head => PAY_HEADS[head].cash && typedTaka(amounts[head])).map(
      head => `${formatTaka(typedTaka(amounts[head]))} ${lowerFirst(PAY_HEADS[head].label)}`,
    ),
  )

/** What somebody got in several months, by their approved sheets. */
async function paidTo(
  work: Work,
  who: { id: string; name: string },
  when: Days,
  about?: string,
): Promise<Found> {
  const { why, sheets, notIn } = await paidSheets(work, when)
  // No sheets can be added up here. A past span still gets the recorded pay of its last month,
  // unless they asked about cuts. That call passes a month and no days, so `run` can't come back
  // to this function and go round in circles.
  if (why) {
    const month = when.to.slice(0, 7)
    // their pay is recorded also for months before the first sheet
    const isKnown = !about && month < work.today.slice(0, 7)
    const then = isKnown && (await payOfPerson.run(work, { who, month })).text
    return { text: then ? `${why}\n${then}` : why }
  }
  // The profile is looked up anew in each sheet, as every sheet brings its own people. A month
  // without this person adds no row, and the totals cover just the months listed.
  const paid = sheets.flatMap(({ month, emps, lines }) => {
    const profile = emps.find(({ person }) => person === who.id)
    return lines.filter(({ id }) => id === profile?.id).map(line => ({ month, line: inWords(line) }))
  })
  if (!paid.length)
    return { text: [`${who.name} is on no approved salary sheet ${when.label}.`, ...notIn].join('\n') }
  // Amounts are added as numbers and turned into text once at the end. The function is passed in,
  // so that pay before tax, tax and net pay are all summed over the same lines.
  const total = (takaOf: (line: (typeof paid)[number]['line']) => number) =>
    formatTaka(sumOf(paid, ({ line }) => takaOf(line)))
  return {
    text: [
      `${who.name}: **${total(cashPay)}** before tax, **${total(({ tax }) => typedTaka(tax))}** of tax kept back, **${total(netPay)}** to pay out, by the salaries that are approved ${when.label}:`,
      ...paid.map(
        ({ month, line }) =>
          `- ${work.link(monthYear(month), 'compliance.salary', { m: month, view: 'month' })}: ${formatTaka(cashPay(line))} before tax`,
      ),
      ...notIn,
    ].join('\n'),
    found: total(netPay),
    figures: ofPay(
      sumOf(paid, ({ line }) => cashPay(line)),
      sumOf(paid, ({ line }) => netPay(line)),
    ),
  }
}

/**
 * The list is split at its commas, so that no phrase in it may hold one, nor a space beside it.
 */
const EACH_DEPARTMENT =
  'by department,per department,each department,which department,every department,kon department,department onujayi,by team,per team,each team,which team,every team,kon team,kon team er,team onujayi,কোন টিমে,কোন টিমের,কোন বিভাগে,কোন বিভাগের,কোন ডিপার্টমেন্টে,বিভাগ অনুযায়ী'.split(
    ',',
  )

/** "Who earns below the minimum wage?" */
const LEGAL_MINIMUM = writtenSo(
  '(?<!\\p{L})(?:legal )?minimum (?:wages?|salary|pay)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:nunn?otomo|sorbonimno|ন্যূনতম|সর্বনিম্ন) (?:mojuri|beton|মজুরি|বেতন)',
)

/**
 * The answers are tried from the narrowest on: the legal minimum, costs by department, a place or
 * job that isn't known, nobody found, and only then the sum or list. Each of them returns, so that
 * what comes later can count on at least one person with pay in every place that was named.
 */
const payOfAll = skill({
  name: 'salary_all',
  ofOne: 'salary_person',
  title: 'Look what everybody earns',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    'Who earns the most?',
    'Who are the top earners?',
    'Who earns the least?',
    'Lowest salary in the company',
    'Who has the highest salary in {department}?',
    'Who in {department} earns the most?',
    'Salary cost of the {department} team',
    'Salary bill of {department}',
    'What is the total salary of {department}?',
    'What does the {department} team cost?',
    'How much does the {department} department cost us in salaries?',
    'Who is the highest paid in {department}?',
    'Highest paid in {department}',
    'What is the average salary?',
    'How much do we spend on salaries every month?',
    'How much salary do we pay a month?',
    'How much is the payroll of the {department} department?',
    'What is the average salary in {department}?',
    'How much does the {department} department cost in salaries?',
    'How much does the {department} department cost a month?',
    'সবচেয়ে বেশি বেতন কার?',
    'কে সবচেয়ে বেশি বেতন পায়?',
    'গড় বেতন কত?',
    'Highest salary',
    'Average salary in the {department} department',
    'Which department costs most in salaries?',
    'Average salary per department',
    'What was the total salary of {department} in {month}?',
    'Salary cost of {department} in {month}',
    'কোন বিভাগে সবচেয়ে বেশি বেতন যায়?',
    'Who earns {limit}?',
    'Whose salary is {limit}?',
    'How many people earn {limit}?',
    '{limit} বেতন কার কার?',
  ],
  // the books know salaries as a cost, too, but not of whom
  hears(text) {
    // The first pattern that matches decides. `SALARIES_OF` is the loosest, so it is tried only
    // when the question also asks for a sum, or says little more than “production salaries in
    // November”.
    const found =
      PAID_TO.exec(text) ??
      COST_OF.exec(text) ??
      AVERAGE_OF.exec(text) ??
      (ASKS_FOR_SUM.test(text) ? SALARIES_OF.exec(text) : null) ??
      []
    // Each way of putting the question has a group of its own, and those that took no part are
    // undefined. Without the whole match at index 0, the first text left is the department:
    // “average manager salary” fills the first group with “manager”, “manager er gor beton” the
    // second.
    const department = found.slice(1).find(Boolean)
    return department ? { department } : undefined
  },
  takes: {
    department: someText('the department, by name; without it, all of them', DEPARTMENTS_CALLED),
    month: paidMonth('the month that was paid; without it, a usual one'),
    first: oneOf('who is listed first; without it, who earns most', {
      least: ['least', 'lowest', 'less', 'kom', 'কম'],
    }),
    limit: someLimit,
    amount: someNumber('where they ask who earns exactly that'),
    lawful: someForm(
      'only where they ask who earns less than the legal minimum, in their words',
      LEGAL_MINIMUM,
    ),
    by: oneOf('where they ask what each department costs', {
      each_department: EACH_DEPARTMENT,
    }),
  },
  async run(work, { department = '', month, first, by, limit: said = '', amount, lawful }) {
    // This comes before the sheet is loaded, as nothing on it would change the answer.
    if (lawful)
      return {
        text: `Whom the legal minimum of their grade protects, Salary doesn’t know, so I can’t say who earns less: it stands with each grade in ${work.link('Grades', 'people.grades')}.`,
      }
    const sheet = await work.ask('legacy:apiPayLoad', month ?? work.today.slice(0, 7))
    // For a month, only people with a line on its sheet count, with the pay of that line. A usual
    // month takes all profiles with the pay set for them, and whoever left is filtered out later.
    const emps = month
      ? paidBy(sheet)
      : sheet.emps.map(profile => ({ ...profile, shares: sharesOf(profile) }))
    const period = month
      ? `${monthYear(month)}${sheet.saved ? '' : `, whose sheet nobody ${month < work.today.slice(0, 7) ? 'saved' : 'has saved yet'}`}`
      : 'a usual month'
    const page = work.link('Salary', 'compliance.salary', { view: 'people' })
    // Taken from the profiles and not from `emps`, where a month's pay has already replaced the
    // pay that is set. Whoever starts after the month asked about isn't missing from it, and is
    // left out.
    const notSet = sheet.emps
      .filter(({ st, total, start }) => st === 'Active' && !total && (!month || start <= month))
      .map(profile => ({ ...profile, shares: sharesOf(profile) }))
    if (by)
      return { text: [...costsByDepartment(emps, period, page), ...notCounted(notSet, page)].join('\n') }
    // “Each worker” or “our staff” names no place but everybody, so it must not be looked up as a
    // department.
    const named = ANYBODY.test(department) ? '' : department
    const whole = named ? await workingIn(work, emps, named) : undefined
    // “Admin and HR” may be one department
    const each = whole?.people.size
      ? [whole]
      : await Promise.all(eachNamed(named).map(one => workingIn(work, emps, one)))
    // One unknown name stops the whole answer: a sum of the others alone would look like the sum
    // of all that were named. The costs by department follow, which shows the names that do exist.
    const nowhere = each.find(({ people }) => !people.size)
    if (nowhere)
      return {
        text: [
          LINE.test(nowhere.called)
            ? 'What a line costs isn’t kept: people are paid by department and job title.'
            : `I know no department or job called “${nowhere.called}” on the payroll.`,
          ...costsByDepartment(emps, period, page),
        ].join('\n'),
      }
    // People are filtered, not joined from the lists of each place, so that whoever fits two of
    // the names is counted once.
    const isThere = (profile: Paid) => each.some(({ has }) => has(profile))
    // An exact amount goes the same way as a limit in words, and the words win where both are
    // there. An amount of 0 counts as none.
    const asked = said || amount ? limitSaid(said || String(amount)) : undefined
    // With a limit, its own direction sets the order, and `first` is no longer looked at.
    const isLowFirst = asked ? asked.isOfLow : first
    // `filter` makes a new array, so that sorting it leaves `emps` in its order.
    const paid = emps
      .filter(profile => profile.st === 'Active' && profile.total && (!named || isThere(profile)))
      .filter(({ total }) => !asked || asked.holds(total))
      .sort((one, other) => (isLowFirst ? one.total - other.total : other.total - one.total))
    const limit = asked ? ` ${asked.text}` : ''
    const without = notCounted(named ? notSet.filter(isThere) : notSet, page)
    if (!paid.length) {
      const none = `Nobody${named && ` in “${department}”`} ${limit ? `earns${limit} a month` : 'has a salary recorded'}: see ${page}.`
      return { text: [none, ...without].join('\n') }
    }
    // Nobody with pay has returned above, so the division below never has a zero under it: two
    // people with 84,000 make 42,000 on average. The sum covers everybody found, even where only
    // the first few are listed. With a limit, neither sum nor average is given.
    const all = sumOf(paid, ({ total }) => total)
    const where = named ? ` ${joinNames(each.map(({ where }) => where))}` : ''
    return {
      text: [
        limit
          ? `**${plural(paid.length, 'person earns', 'people earn')}**${limit} a month${where}, before tax:`
          : `${plural(paid.length, 'person earns', 'people earn')} **${formatTaka(all)}** in all${where} in ${period}, before tax: **${formatTaka(Math.round(all / paid.length))}** on average.`,
        ...pointsOf(
          // who was counted shows what was meant
          named || limit ? paid : paid.slice(0, HIGHEST),
          ({ name, total }) => `${name}: ${formatTaka(total)}`,
          page,
          paid.length,
        ),
        ...without,
      ].join('\n'),
      found: plural(paid.length, 'person', 'people'),
      ...(!limit && { figures: { ...ofPay(all), average: inTaka(Math.round(all / paid.length)) } }),
    }
  },
})

/** Those on the payroll who work in a department, or else as what it is called. */
async function workingIn(work: Work, emps: Paid[], called: string) {
  // Both sides go through `plainName` before they are compared, and the beginning of a
  // department's name is enough. Words that `departmentCalled` doesn't know are taken as they were
  // said.
  const named = plainName(departmentCalled(called) || called)
  const worksIn = ({ shares }: Paid) => shares.some(({ name }) => plainName(name).startsWith(named))
  // "sewing" is no department where all of them are in Production
  const doing = new Set((await staffDoing(work, named)).map(({ id }) => id))
  // a “line” is no place of its own: nobody is paid by one, though some lead one
  const worksAs = (profile: Paid) =>
    !LINE.test(called) && (doing.has(profile.person) || isWorkOf(inWords(profile).designation, named))
  // One person with a share in such a department settles that a place is meant, and then job
  // titles don't count for anybody. The two are never mixed, or somebody from elsewhere with a
  // like title would add to the department's cost.
  const isPlace = emps.some(worksIn)
  const has = isPlace ? worksIn : worksAs
  // `has` is handed out beside the set because people without pay are checked with it too. They
  // are copies that aren't in `emps`, so looking them up in the set would find none of them.
  return {
    called,
    has,
    people: new Set(emps.filter(has)),
    where: `${isPlace || KINDS_OF_WORK.has(named) ? `in ${called.replace(/ (?:department|team|section)$/i, '')}` : `as ${named}`}${isPlace ? '' : ' (by job title)'}`,
  }
}

/** Pay that nobody set is no pay of nothing. */
const notCounted = (people: Paid[], page: string) =>
  people.length
    ? ['Not counted, as no pay is set for them:', ...pointsOf(people, ({ name }) => name, page)]
    : []

const LINE = /^line(?: (?:no\.? ?)?\d+)?$/i

/** "What does one worker cost us?" */
const ANYBODY =
  /^(?:(?:total|in|each|every|month|for|our|all|the|together) )*(?:(?:one|an?|each|every|our|(?:how )?many) )?(?:worker|employee|person|staff|people|কর্মী|শ্রমিক)(?:s|র|দের)?$/i

type Profile = SentMonth['emps'][number]

/**
 * `total` is the pay that the filters and sums go by: what is set for a usual month, or what a
 * sheet gave once `paidBy` has put it there. Each share's `bp` is its part of `WHOLE`.
 */
interface Paid extends Profile {
  /** the departments that bear their pay */
  shares: Pick<CostAllocation['alloc'][number], 'name' | 'bp'>[]
}

/** A young company has no departments yet, though it pays people. */
const sharesOf = ({ dept: { alloc } }: Profile): Paid['shares'] =>
  alloc.length ? alloc : [{ name: '', bp: WHOLE }]

/** Whoever is on a month's sheet, with what they got by it, and where: some left since, or moved. */
function paidBy({ emps, lines }: SentMonth) {
  const byId = new Map(lines.map(line => [line.id, line]))
  return emps.flatMap((profile): Paid[] => {
    const line = byId.get(profile.id)
    if (!line) return []
    // Being on the sheet is what counts for that month. Somebody who left since is therefore set
    // to “Active” here, or the later filters on it would drop them from the month's costs.
    return [{ ...profile, st: 'Active', total: cashPay(inWords(line)), shares: departmentsIn(line.dept) }]
  })
}

/** Who works for several counts in each by their share. */
function costsByDepartment(emps: Paid[], period: string, page: string) {
  // Somebody on 42,000 with 6,000 of 10,000 in one department and 4,000 in another adds 25,200 and
  // 0.6 of a person to the first, 16,800 and 0.4 to the second. Both averages come out at 42,000
  // again, as cost and people are split alike. Rounding waits until the text is written, so that
  // it doesn't add up.
  const costs = new Map<string, { cost: number; people: number }>()
  for (const { st, total, shares } of emps)
    for (const { name, bp } of st === 'Active' && total ? shares : []) {
      const { cost, people } = costs.get(name) ?? { cost: 0, people: 0 }
      costs.set(name, { cost: cost + (total * bp) / WHOLE, people: people + bp / WHOLE })
    }
  if (!costs.size) return [`No pay is set for anybody yet: see ${page}.`]
  const points = pointsOf(
    [...costs].sort(([, one], [, other]) => other.cost - one.cost),
    ([name, { cost, people }]) =>
      `${name || 'No department'}: ${formatTaka(Math.round(cost))}, ${formatTaka(Math.round(cost / people))} on average`,
    page,
  )
  return [`Pay before tax by department, in ${period}:`, ...points]
}

/** What the shares of somebody's pay come to. */
const WHOLE = 10_000

/**
 * Asks for “in salaries” or for the word “department” or “team”, since a bare “marketing” may cost
 * more than its people. “How much does the sales team cost a month?” gives “sales”.
 */
const COST_OF =
  /^how much does (?:the )?(.{2,40}?)(?:(?: department| team)? cost (?:us )?in salaries|(?: department| team) cost(?: us)?(?: (?:a|per|each|every) month)?)\W*$/i

/** "Total salary of production"; "Production salaries in November" says nothing else that might be asked of them */
const ASKS_FOR_SUM = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:spen[dt]|costs?|expenses?|total|average|how much|khoroch|mot|gor|খরচ|মোট|গড়)(?![\\p{L}\\p{M}])|^(?:the )?(?:[a-z]+ (?:salaries|wages)|payroll of [a-z]+)(?: (?:in|for|of|last|this) [a-z]+(?: \\d{4})?)?\\W*$'.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * Groups in these building blocks don't capture, apart from the one around the whole name in
 * `ONE_HOLDER` and `DEPARTMENT`. `hears` takes the first captured text for the department, so
 * another capturing group would be mistaken for it.
 */
const JOB = `(?:manager|leader|keeper|${JOBS_CALLED})`
/** "Managers", "sewing operators", "operatorder", "অপারেটরদের" */
const HOLDERS = [
  `(?:(?!(?:the|our|all|to|in|of|for|did|do|does|mot)(?!\\p{L}))[a-z]+ )?${JOB}(?:s|ra|der)`,
  `(?:[\\p{L}\\p{M}]+ )?(?:${Object.keys(JOBS_IN_BANGLA).join('|')})(?:রা|দের)`,
].join('|')
/** "Average operator salary", "operator er gor beton" */
const ONE_HOLDER = `((?:(?!(?:the|our|all|what|is)(?!\\p{L}))[a-z]+ )?(?:${JOB}))`
const AVERAGE = '(?:average|avg|gor|গড়)'
const PAY = '(?:salary|salaries|wages?|pay|beton|বেতন)'
/**
 * A Bangla letter such as ড় can be written as one character or as two. NFKC brings the pattern to
 * one spelling, which a text in the same form can match.
 */
const AVERAGE_OF = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${AVERAGE} ${ONE_HOLDER}(?:['’]s)? ${PAY}|${ONE_HOLDER} ?(?:d?er|দের|ের) ${AVERAGE} ${PAY})(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)
const PLACES = DEPARTMENTS_CALLED.join('|')
const ALL = '(?:(?:all|the|our|an?|one|each|every) )*'
/** By itself, “marketing” costs more than its people. */
const PEOPLE = `${HOLDERS}|(?<=(?:an?|one|each|every) )${JOB}|line(?: (?:no\\.? ?)?\\d+)?|(?:${PLACES}) (?:department|team|section|line|floor|people)`
/**
 * Several names joined together stay in one group, as in “managers and operators”, and `run`
 * splits them later with `eachNamed`. `PEOPLE` comes before `PLACES`, so that “sales team” is
 * taken whole and not cut off after “sales”.
 */
const DEPARTMENT = `${ALL}((?:${PEOPLE}|${PLACES})(?:${JOINS_NAMES}(?:${PEOPLE}|${PLACES}))*)`
/** "What did we pay production in November?", "How much did the sales team earn?"; what sales earn is revenue */
const PAID_TO = new RegExp(
  `^(?:what|how much) (?:(?:did|do) we pay (?:to )?${DEPARTMENT}|(?:did|does|do) (?!(?:the )?sales earn)${DEPARTMENT} earn|(?:did|does|do) ${ALL}(${PEOPLE}) cost)(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)
const SALARIES = '(?:salary|salaries|wages|payroll|beton|বেতন)'
/** "Merchandising salaries", "salaries in production", "production er beton" */
const SALARIES_OF = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${DEPARTMENT}(?:'s| er|ের)?(?: total| average| mot| gor| মোট| গড়)? ${SALARIES}|(?:${SALARIES}(?: costs?| expenses?| bill)?(?: for| of| in)?|pay (?:of|for|in)) ${DEPARTMENT})(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)

const HIGHEST = 5

const withoutAccount = skill({
  name: 'salary_without_account',
  title: 'Look whose account, TIN or pay is missing',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    'Who has no bank account on file?',
    'Whose bank account is missing?',
    'Which employees have no bank details?',
    'Whose account number do we not have?',
    'কার ব্যাংক একাউন্ট নম্বর নেই?',
    'কে কে ব্যাংক একাউন্ট দেয়নি?',
    'Whose TIN is missing?',
    'Who on the payroll has no TIN?',
    'Whose salary is not set yet?',
    'কার কার টিন নম্বর নেই?',
    'কার কার বেতন এখনও ঠিক হয়নি?',
    'Does {who} have a bank account on file?',
    "Is {who}'s new bank account checked?",
    "Has {who}'s payout account been verified?",
    '{who} এর ব্যাংক একাউন্ট কি দেওয়া আছে?',
  ],
  takes: {
    who: somebody('one person; without it, all'),
    what: oneOf('what they lack; without it, an account', {
      account: [
        'bank account',
        'account number',
        'একাউন্ট',
        'whose salary account',
        'kar beton er account',
        'কার বেতনের একাউন্ট',
      ],
      tin: ['TIN', 'e-TIN', 'tin number', 'টিন'],
      pay: [
        'salary set',
        'no salary',
        'no pay',
        'thik kora',
        'ঠিক',
        'whose salary',
        'salary missing',
        'salary is missing',
        'without salary',
        'without a salary',
        'kar beton',
        'কার বেতন',
        'কাদের বেতন',
      ],
    }),
  },
  async run(work, { who, what = 'account' }) {
    const { emps } = await work.ask('legacy:apiPayLoad', work.today.slice(0, 7))
    const paid = emps.filter(({ st }) => st === 'Active')
    // `what` picks the label and the test here, and below the text from `onFile`. A new kind
    // therefore needs the same key in `takes`, in this table and in `onFile`.
    const { label, has } = {
      account: { label: 'account', has: ({ acct }: Profile) => acct },
      tin: { label: 'TIN', has: (profile: Profile) => inWords(profile).tin },
      pay: { label: 'pay', has: ({ total }: Profile) => total },
    }[what]
    // Whatever is empty or zero counts as missing, so that a pay of 0 is a pay that isn't set.
    const missing = paid.filter(profile => !has(profile))
    const page = work.link('Salary', 'compliance.salary')
    if (who) {
      // False also for somebody who isn't among the active people, as `missing` is taken from
      // those. That is why the missing profile has to be answered before anything is said to be on
      // file.
      const isMissing = missing.some(({ person }) => person === who.id)
      const changes = what === 'account' ? await work.ask('people.payouts') : []
      const change = changes.find(({ pid }) => pid === who.id)
      const profile = paid.find(({ person }) => person === who.id)
      if (!profile) return { text: `${who.name} isn’t on the payroll: see ${page}.` }
      const has = isMissing ? `**no ${label}** on file` : onFile(profile)[what]
      // only owners change an account among the salaries, and what stands in People counts before it
      const where = what === 'account' ? await whereTheirs(work, what, who) : `It is changed in ${page}.`
      // A change that is under way stands before the account on file, so that the old number isn't
      // read as the new one.
      return {
        text: `${change ? `${newAccount(work, change)}\n\n` : ''}${who.name} has ${has}. ${where}`,
      }
    }
    if (!missing.length)
      return {
        text: `Everybody on the payroll has ${label === 'account' ? 'an account' : `their ${label}`} on file: ${plural(paid.length, 'person', 'people')}, see ${page}.`,
      }
    return {
      text: [
        `${missing.length} of ${plural(paid.length, 'person', 'people')} ${pluralWord(missing.length, 'has', 'have')} no ${label} on file:`,
        ...pointsOf(missing, ({ name }) => name, page),
      ].join('\n'),
      found: plural(missing.length, 'person', 'people'),
    }
  },
})

/** As far as Salary shows it: an account and a TIN by their last digits, which is enough to hold them against a paper. */
const onFile = ({ bank, acct, tin, total }: Profile) => ({
  account: `this account on file: **${[bank, acct].filter(Boolean).join(', ')}**`,
  tin: `this TIN on file: **${tin}**`,
  pay: `**${formatTaka(total)}** a month on file`,
})

/** Until it is checked and approved, the account on file is still the old one. */
function newAccount(work: Work, { status, effective }: PayoutChange) {
  const page = work.link('Joining', 'people.joining')
  // A change goes from requested to checked to approved, and only the last text names the day from
  // which the new account is used.
  if (status === 'Requested')
    return `**Their new account isn’t checked yet**: somebody has to call them first, see ${page}.`
  return status === 'Verified'
    ? `Their new account is checked, and waits for an owner to approve it: see ${page}.`
    : `Their new account is checked and approved, and is used from ${shortDate(effective)}.`
}

export const peoplePaySkills = [payOfPerson, payOfAll, withoutAccount]
