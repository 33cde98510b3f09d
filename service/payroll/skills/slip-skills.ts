/*
 * Answers two kinds of question about pay slips: who in the firm still has none for a month, and
 * what the person asking was paid, will be paid, or had kept back. The first counts the people of
 * one month's slip state. The second turns the words into a month, a stretch of days and a topic,
 * then goes down a row of early returns until one fits. Its helpers find a slip among the person's
 * documents by title and its amounts in the slip figures by the same id, so an answer may have a
 * link but no amounts. Follow-up questions come back in through `next`.
 */
import { monthEnd, monthLater, monthYear, periodText, shortDate } from '../../../model/dates'
import { grossThen, type PersonGrade, payEntryOn } from '../../../model/grades/person-grade'
import { formatTaka } from '../../../model/money-text'
import { joinNames } from '../../../model/names'
import { whyNoBonus } from '../../../model/payroll/festival-bonus'
import { hasSlip, type SlipFigures } from '../../../model/payroll/pay-documents'
import { PAY_HEADS } from '../../../model/payroll/salary-line'
import { monthsOf } from '../../../model/periods'
import { plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { type FiguresApart, inTaka } from '../../kernel/figure'
import { pointsOf } from '../../kernel/points'
import { asksIf } from '../../kernel/settled'
import { inIncomeYear, oneOf, paidMonth, skill, somebody, someDays, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { doesSalaries } from '../../people'
import { bonusesOf, festivalBonus, GOT, WHAT_IT_COSTS } from './bonus-skill'
import { daysText } from './difference-skill'
import { type Days, lastMonth, monthDays, monthMeant, paidDuring, standingOf, thisYear } from './month-skills'
import { nextEid } from './next-eid'
import {
  isOfThisMonth,
  MONTH,
  MONTH_IN_BANGLA,
  monthDueIn,
  monthPaid,
  PAYDAY,
  paidIn,
  payDaysAhead,
  payDayText,
  payToGive,
} from './pay-day'
import { payOffice } from './pay-office'
import { payOfPerson } from './people-pay-skills'
import { slipOfPerson } from './slip-of-person'
import { AWAY, cutText, TAKEN_OFF_IT } from './taken-off'

/** Also "eid er age dibe?", "28 tarikher moddhe hobe?" */
const PAYDAY_ASKED =
  'when,how many days,days until,koto din baki,pay day,paid before,come before,er age,tar age,before eid,এর আগে,তার আগে,ঈদের আগে,রোজার আগে,tarikhe,kobe,moddhe,dibe,beton hobe,salary hobe,dhukbe,ashbe,kon din,তারিখে,কবে,মধ্যে,দিবে,দেবে,বেতন হবে,আসবে,ঢুকবে'.split(
    ',',
  )

/** Also "Why did I get less?", "How much tax do I pay?" */
const TAKEN_OFF = [
  'tax',
  'ট্যাক্স',
  'কর',
  'kom',
  'কম',
  'not right',
  'deducted',
  'why',
  'keno',
  'কেন',
  'cut from my',
  'deducted from my',
  'beton theke',
  'বেতন থেকে',
  'katse',
  'katlo',
  'কাটল',
  'was cut',
  'be cut',
  'wrong',
  'vul',
  'ভুল',
  'cut for',
  ...AWAY,
]

/** "Why hasn't my salary come yet?", "Has my money been transferred?" */
const NOT_COME = [
  ...[
    'why late',
    'why so late',
    'why is it late',
    'keno deri',
    'keno eto deri',
    'deri keno',
    'deri hocche keno',
  ],
  ...['কেন দেরি', 'দেরি কেন', 'দেরি হচ্ছে কেন', 'কেন এত দেরি'],
  ...[
    'owe me',
    'owes me',
    'not there',
    'not in my',
    'not in bkash',
    'not in nagad',
    'not paid yet',
    'paid already',
    'been sent',
    'already paid',
    'paid or not',
    'not received',
  ],
  'did my salary come',
  'has my salary come',
  'transferred',
  'dhukse',
  'ঢুকেছে',
  'এসেছে',
  "hasn't come",
  'hasnt come',
  'not come',
  ...['not approved', "isn't approved", 'isnt approved', 'approved yet', 'approve hoy nai', 'approve hoyni'],
  ...['অনুমোদন হয়নি', 'অনুমোদন হয় নাই'],
  'asheni',
  'ashe nai',
  'আসেনি',
  'আসে নাই',
  'পাই নাই',
  'pai nai',
  ...['dhuke nai', 'dhuke na', 'dhukche na', 'ashe na', 'dey nai', 'dey na', 'dicche na'],
  ...['ঢুকে নাই', 'ঢোকেনি', 'ঢুকছে না', 'আসে না', 'দেয় নাই', 'দেয় না', 'দিচ্ছে না'],
]

/**
 * Reads and reports, and sends nothing itself: even "Send the pay slips of {month}" is answered
 * with the names still waiting and a link to the page where sending is done. With one person
 * named, it leaves the count aside and hands over to slipOfPerson.
 */
const slipsSent = skill({
  name: 'salary_slips_sent',
  title: 'Look who got their pay slip',
  module: 'payroll',
  by: 'payroll.slips.state',
  guides: true,
  asked: [
    'Did everyone get their payslip of {month}?',
    'Who has no payslip yet?',
    'Has everybody received their payslip?',
    'Which payslips were not sent?',
    'Send the pay slips of {month}',
    'সবাই কি বেতন স্লিপ পেয়েছে?',
    'Who did not get their payslip?',
    'কে কে পে স্লিপ পায়নি?',
    'Are the payslips of {month} out?',
  ],
  takes: {
    month: paidMonth('the month that was paid; without it, the last one'),
    who: somebody('only the pay slip of one person'),
  },
  async run(work, { month: named, who }) {
    // A month that they name wins; then the one that monthMeant finds; lastMonth steps in where
    // that gives nothing.
    const month = named ?? (await whereOpen(monthMeant(work))) ?? lastMonth(work)
    if (who)
      return {
        text: `${await slipOfPerson(work, who, month)} Slips are mailed from ${work.link('Salary', 'compliance.salary', { m: month, view: 'month' })}, once the month is approved.`,
      }
    const { people } = await work.ask('payroll.slips.state', month)
    // The sheet is asked for through whereOpen, so that the answer needn't fail with it. Without a
    // run of status "approved" in hand, the month counts as not approved, which changes the
    // wording below but not who is listed.
    const isApproved = (await whereOpen(work.ask('legacy:apiPayLoad', month)))?.run?.status === 'approved'
    const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
    const [have, without] = [people.filter(hasSlip), people.filter(one => !hasSlip(one))]
    const name = monthYear(month)
    // Must come before the test of `without`: with no people at all, that list is empty too, and
    // the answer would be that all 0 people have their slip. A month that isn't approved but has
    // some slips goes on to the list.
    if (!people.length || (!isApproved && !have.length))
      return {
        text: `There are no pay slips of ${name} yet: they are sent from ${page} once its salaries are approved.`,
      }
    if (!without.length)
      return { text: `All ${people.length} people have their pay slip of ${name}.`, found: 'sent' }
    // Who has no address is marked in the list, as sending from the page needs one. Those who have
    // their slip are named last, and left out altogether when there are none.
    return {
      text: [
        `${without.length} of ${plural(people.length, 'pay slip')} of ${name} ${pluralWord(without.length, 'wasn’t', 'weren’t')} sent yet. Send them from ${page}${isApproved ? '' : ' once the month is approved'}:`,
        ...pointsOf(without, ({ name, to }) => (to ? name : `${name}: no address to send it to`), page),
        ...(have.length ? [`**These have theirs:** ${joinNames(have.map(({ name }) => name))}.`] : []),
      ].join('\n'),
      found: `${without.length} not sent`,
    }
  },
})

/** "Overtime koto dhora hoise", "and the overtime?", "is overtime in it?": hours are asked for elsewhere */
const OVERTIME_IN_IT = writtenSo(
  '^(?:(?:and|ar|আর|how much|what about|is|was|the|my|any|er moddhe|এর মধ্যে) )*(?:overtime|ot|ওভারটাইম)(?:er|ের)?(?: (?!gh?[ao]nta|hours?|ঘণ্টা|ঘন্টা|who|ke |কে )[\\p{L}\\p{M}]+){0,3}[^\\p{L}\\p{N}]*$',
)

/** "Eid er bonus koto pabo?", "kobe dibe?" is about the bonus */
const WHEN_ALONE = new RegExp(
  '^(?:(?:and |ar |আর )?(?:when|kobe|kokhon|কবে|কখন))(?: (?:do (?:i|we) get it|will (?:i|we) get it|is it|d\\S+|pa\\S+|দ\\S+|পা\\S+))?[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "When must the bonus be paid?", "koto lagbe mot": what the company pays, where they may see that */
const IN_ALL = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:total|mot|lagbe|ash?be|in all|altogether|cost|মোট|লাগবে|আসবে)(?![\\p{L}\\p{M}])',
)

/** "Eid bonus dite mot koto taka lagbe?": for everybody, and not one's own */
const COST_OF_ALL = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:cost|(?:koto|কত)(?: (?:taka|টাকা))? (?:lagbe|লাগবে))(?![\\p{L}\\p{M}])',
)

/** "My December payslip", "january r ta ashe nai?", "isn't January there yet?" */
const slipOfOther = (text: string) => {
  // OTHER_SLIP stands further down, which works because this runs only when a question comes in.
  // The month goes on as the words that matched, and no topic or stretch of days is carried over
  // from the question before.
  const month = OTHER_SLIP.exec(text)?.groups?.month
  return month ? { skill: 'salary_slip', values: { month } } : undefined
}
/**
 * In "january r ta ashe nai?", the group takes "january", "r" and "ta" are endings of it, and
 * "ashe" and "nai" come from the list of words that may follow. A word outside these lists belongs
 * to some other question.
 */
const OTHER_SLIP = writtenSo(
  `^(?:(?:and|but|so|ar|r|is|isn['’]?t|the|আর) )*(?<month>${MONTH}|${MONTH_IN_BANGLA})(?:['’]s|র|ের)?(?: (?:er|r|এর))?(?: ?(?:ta|টা))?`,
  "(?: (?:one|slip|payslip|ki|is|isn['’]?t|isnt|not|hasn['’]?t|hasnt|has|there|here|come|ready|out|yet|ekhono|ash?e|ash?s?e|ash?bh?e|eshe?chh?e|nai|ni|pai|hoy|কি|এখনো|আসে|এসেছে|নাই|নেই|নি|পাই|হয়))+[^\\p{L}\\p{M}\\p{N}]*$",
)

const ownSlips = skill({
  name: 'salary_slip',
  ofOther: 'salary_person',
  title: 'Find your pay slip',
  ofEverybody: 'salary_kept_back',
  // The order decides. After an answer about a bonus, "kobe dibe?" must stay with the bonus: both
  // words also stand in PAYDAY_ASKED, and would otherwise ask for the day of the salary. What the
  // bonus costs in all goes to the other skill before that. The tests for cuts and overtime keep
  // the month and days but change the topic; the last one reads `asked`, which is the same text
  // unless the caller gives another.
  next: (text, { month, when, about }, asked = text) =>
    about === 'bonus' && IN_ALL.test(text) && WHAT_IT_COSTS.test(text)
      ? { skill: 'salary_bonus', values: { month } }
      : about === 'bonus' && WHEN_ALONE.test(text)
        ? { skill: 'salary_slip', values: { month, when, about } }
        : TAKEN_OFF_IT.test(text)
          ? { skill: 'salary_slip', values: { month, when, about: 'less' } }
          : OVERTIME_IN_IT.test(text)
            ? { skill: 'salary_slip', values: { month, when, about: 'overtime' } }
            : slipOfOther(asked),
  module: 'payroll',
  by: 'records.boot',
  asked: [
    'Show my payslip',
    'What was my net pay in {month}?',
    'How much was I paid last month?',
    'Where is my salary slip of {month}?',
    'When do I get my salary?',
    'When do we get paid?',
    'When is pay day?',
    'On which day is salary due?',
    'বেতন কত তারিখে দিব?',
    'When is salary paid?',
    'How much tax do I pay?',
    'What is my salary?',
    'How much do I earn?',
    'How much does the company pay me?',
    'Is my salary approved?',
    'আমার বেতন স্লিপ কোথায়?',
    'আমার বেতন কবে পাব?',
    'আমার বেতন কত?',
    'বেতন কত তারিখে দেয়?',
    'আমি বেতন পাই নাই',
    '{month} কত বেতন পেয়েছি?',
    'বেতন হয়েছে?',
    'Did my salary come?',
    'আমি {month} কত টাকা বেতন পাব?',
    'বেতন কবে দিবে?',
    'When do I get my wages?',
    'When will the money come to my account?',
    'How much will I get {month}?',
    'আমার টাকা কবে আসবে?',
    'What did I get paid?',
    'Is my pay there yet?',
    'When does the salary come?',
    'বেতন ঢুকেছে?',
    'Can I see my old payslips?',
    '{month} কত টাকা পেয়েছি?',
    '{month} আমি কত পেয়েছি?',
    'আমার বেতন থেকে কত ট্যাক্স কাটে?',
    'আমার বেতন থেকে কত কর কাটা হয়েছে?',
    'How much tax is cut from my salary?',
    'Download my payslip of {month}',
    'Payslip {month}',
    '{month} এর পে স্লিপ দাও',
    'When will I get my salary?',
    'আমার বেতন ঢুকেছে?',
    'When is payday?',
    'Why is my salary less {month}?',
    'Why is my salary less than {month}?',
    'আমার বেতন এত কম কেন?',
    'Did I get my bonus?',
    'Is the Eid bonus paid?',
    'ঈদ বোনাস কি দেওয়া হয়েছে?',
    'আমার বোনাস কত?',
    'বোনাস কবে দিবে?',
    'What is cut from my salary?',
    'আমার বেতন থেকে কী কী কাটা হয়েছে?',
  ],
  hears(text) {
    if (ONLY_SALARY.test(text)) return {}
    const payday = payToGive(text)
    if (payday) return payday
    const month = monthPaid(text)
    if (month) return { about: 'missing', month }
    return WAS_PAID.test(text) ? { about: 'missing', ...(OWN.test(text) && { whose: 'own' }) } : undefined
  },
  takes: {
    month: paidMonth('the month that was paid; without it, the newest'),
    when: inIncomeYear(someDays('several months, such as a year')),
    about: oneOf('what they ask about it: the day on which they are paid, a bonus, or what was taken off', {
      payday: PAYDAY_ASKED,
      bonus: [
        'eid bonus',
        'eid er age bonus',
        'eid er age ki bonus',
        'বোনাস',
        'ঈদের আগে বোনাস',
        'ঈদের আগে কি বোনাস',
      ],
      attendance: ['attendance bonus', 'hajira bonus', 'হাজিরা বোনাস'],
      less: TAKEN_OFF,
      missing: NOT_COME,
      overtime: ['ot', 'ওভারটাইম', 'ওভারটাইমের', 'ওটি'],
    }),
    whose: oneOf('where they say that it is their own', {
      own: ['my', 'mine', 'i', 'me', 'amar', 'ami', 'amake', 'আমার', 'আমি', 'আমাকে'],
    }),
    got: oneOf('where they ask for a bonus that they got', { got: GOT }),
    taxed: oneOf('only where they ask for tax', { tax: ['ট্যাক্স', 'কর'] }),
    due: paidIn,
    held: oneOf('where they say that it is less than before', {
      'less than before': ['less', 'lower', 'kom', 'কম'],
    }),
  },
  // The topic is put right first: words for less than before turn `missing` into `less`, and a
  // question that asksIf takes as whether they were paid turns `less`, or no topic, into
  // `missing`. After that, the first branch that fits answers. Later branches count on earlier
  // ones having returned, so moving one changes what `slip` and `month` may be further down.
  async run(work, { month: named, when, about: said, whose, due, held, got, taxed }) {
    // "keno eto kom ashche": it did come
    const about =
      held && said === 'missing'
        ? 'less'
        : (said && said !== 'less') || !asksIf('paid', work.asked)
          ? said
          : 'missing'
    // With `due`, the month in their words goes through monthDueIn and may come out as another.
    // Both are kept, as the payday branch compares them.
    const month = named && due && about === 'payday' ? await monthDueIn(work, named) : named
    const thisMonth = work.today.slice(0, 7)
    // Months are texts like "2025-03", so plain comparison puts them in order of time. Of several
    // months the last one counts: on 2025-03-10, December 2024 is over, but a stretch that ends on
    // 2025-12-31 is not, though it began before today.
    const lastNamed = month ?? when?.to.slice(0, 7)
    const isOver = lastNamed && lastNamed < thisMonth
    const grade = await whereOpen(work.ask('grades.person.get', work.me.id))
    // Left out for a time that is over, so that the most a bonus may be by the grade of now isn't
    // given for then.
    const money = isOver ? undefined : grade?.money
    // who asks when they are paid mostly wants to know how much as well
    const monthly =
      (grade && ownPayIn(work, grade, isOver ? lastNamed : month)) ||
      (isOver ? '' : await ownPayInSalary(work))
    // An empty start date keeps the comparisons below simple: no month sorts before an empty text,
    // so nobody without a recorded first day is told that they started later.
    const { status, startDate = '' } = await work.ask('people.get', work.me.id)
    const leaves = monthly && !isOver && status === 'Leaving'
    const gross = `${monthly}${leaves ? 'As you are leaving, you are paid until your last day: of that month, you get a part. ' : ''}`
    const { items } = await work.ask('records.boot', work.me.id)
    // The first of these is used as the newest, here and in the branches below, so the order in
    // which records.boot gives them matters.
    const slips = items.filter(({ folder }) => folder === 'payslips')
    // who was here before has slips of then
    const firstMonth = slips.length ? '' : startDate.slice(0, 7)
    // Said only if there is neither a slip nor a first day on record, and the month asked about is
    // before this one. Otherwise it adds nothing to the sentence.
    const unlessNew = (asked: string) =>
      slips.length || startDate || asked >= thisMonth
        ? ''
        : ` Your record names no first day: if you started after ${monthYear(asked)}, nothing is due to you for it.`
    // Who started on 2025-02-15 and asks for January 2025 is told that nothing is due, and when
    // February is paid. For anybody with a slip `firstMonth` is empty, and this is passed by.
    if ((about === 'payday' || about === 'missing') && month && month < firstMonth)
      return {
        text: `You started on ${shortDate(startDate)}, so nothing is due to you for ${monthYear(month)}. ${await payDayText(work, firstMonth)}`,
      }
    if (about === 'payday') {
      const last = lastMonth(work)
      // Looks back over twelve months, newest first. If the last month is 2025-05 and the newest
      // slip is of 2025-03, they wait for 2025-04, and are told that it is missing. If the newest
      // is of 2025-05, they wait for 2025-06, which is after the last month, and nothing is
      // missing.
      const newest = monthsOf(monthLater(last, -11), last).findLast(one => slips.some(isOf(one)))
      // what they wait for is the first month that they have no slip of
      const waiting = newest ? monthLater(newest, 1) : laterOf(last, firstMonth)
      const missing =
        slips.length && waiting <= last
          ? ` There is none of yours for ${monthYear(waiting)} yet: ${await payOffice(work)} may know when it comes.`
          : ''
      const owed = month ?? waiting
      // True where monthDueIn gave another month than the named one and they spoke of this month.
      // The answer then comes from payDaysAhead, like that for no month at all, and not from the
      // day of one month.
      const isBoth = month !== named && isOfThisMonth(due)
      return {
        text: `${month && !isBoth ? await payDayText(work, owed) : await payDaysAhead(work, owed, isBoth)}${unlessNew(owed)} ${gross}Your pay slip comes by mail and into your documents, once the salaries of its month are approved and the slips are sent.${missing}`,
      }
    }
    // A named month without a slip leaves this undefined even when there are others; only without
    // a month does it fall to the newest.
    const slip = month ? slips.find(isOf(month)) : slips[0]
    const link = (label: string, id: string) => work.link(label, 'documents.hub', { id })
    const [newest] = slips
    const days = month ? monthDays(month) : (when ?? thisYear(work))
    // Needs a named month or stretch of days. Without slip figures for those days it comes back
    // undefined, and the bonus branches below take over.
    const bonus = about === 'bonus' && (month || when) && (await bonusOnSlips(work, days))
    if (bonus) return bonus
    const within = when
      ? slips.filter(({ title }) =>
          monthsOf(when.from.slice(0, 7), when.to.slice(0, 7)).some(one => title.endsWith(periodText(one))),
        )
      : []
    if (when && !month && slips.length && !within.length && about !== 'bonus')
      return {
        text: `${isOver ? gross : ''}There is no pay slip of yours ${when.label}.`,
        figures: UNKNOWN,
      }
    // At most twelve links are listed, but the full number is passed along as well: of 15 slips,
    // 12 are given and 15 are counted.
    if (when && !month && within.length && about !== 'bonus')
      return {
        text: [
          'What you were paid, and what was kept back, stands on your pay slips:',
          ...pointsOf(
            within.slice(0, YEAR),
            ({ id, title }) => link(title, id),
            work.link('My pay slips', 'people.payslips'),
            within.length,
          ),
        ].join('\n'),
        found: plural(within.length, 'pay slip'),
      }
    // whoever does the salaries gives it themselves
    if (about === 'bonus' && !whose && !month && !when && (await doesSalaries(work))) {
      const given = await bonusesOf(work, thisYear(work), {})
      const cost = await festivalBonus.run(work, {})
      // Keeps whatever else the answer on the cost holds, and replaces its text alone, with the
      // bonuses of this year put after it.
      return {
        ...cost,
        text: `${cost.text}\n${given.text}`,
      }
    }
    // A bonus asked for in a month that has a slip, but no figures, isn't answered here: it goes
    // on to the slip itself, and they get the link to it. The same holds for an attendance bonus
    // in a month with a slip.
    if ((about === 'bonus' || about === 'attendance') && !(month && slip)) {
      // whoever does the salaries may mean those of everybody
      const all =
        !whose && about === 'bonus' && (month || when) && (await whereOpen(bonusesOf(work, days, {})))
      return {
        text: `${all ? `${all.text}\n` : ''}${
          about === 'attendance'
            ? `Whether you get an attendance bonus isn’t kept here: ask ${await payOffice(work)}.`
            : got
              ? (
                  (await bonusOnSlips(work, lastYear(work)))?.text ??
                    `What you got would stand on a pay slip, and there is none of yours yet: ask ${await payOffice(work)}.`
                )
              : taxed
                ? 'A bonus counts as pay: it is taxed with the rest of what you earn in a year, and a share of that tax is kept back each month.'
                : !whose && COST_OF_ALL.test(work.asked ?? '')
                  ? `What it comes to for all isn’t open to you: ask ${await payOffice(work)}.`
                  : await ownFestivalBonus(work, startDate, money?.linked.festivalBonusCap)
        }`,
      }
    }
    // Where overtime is counted, there is no answer of its own: the question goes on to the slip,
    // or to the answer for having none.
    if (about === 'overtime' && !(await work.ask('time.boot')).settings.overtimeOn)
      return {
        text: `Overtime isn't counted here, so I can't tell what yours comes to: ask ${await payOffice(work)}.`,
      }
    if (about === 'missing') {
      // Who started this month has no pay of the month before to wait for. With a last month of
      // 2025-02 and a start in 2025-03, the later one, 2025-03, is what they mean.
      const asked = month ?? laterOf(lastMonth(work), firstMonth)
      const all = whose ? undefined : await ofEverybody(work, month)
      // Looks for the very month and doesn't use `slip`, which without a named month is the
      // newest: an older slip would then pass for the pay that they are waiting for.
      const paid = slips.find(isOf(asked))
      const own = paid
        ? `Your pay of ${monthYear(asked)} is approved. ${await paidBy(work, paid)} A slip comes once the pay is approved. Whether the money is sent, I can’t see: if it isn’t there, ask ${await payOffice(work)}.`
        : `Not for ${monthYear(asked)} yet, as far as I can see: there is no pay slip of yours, which comes once the salaries of the month are approved and the slips are sent. ${await payDayText(work, asked)}${unlessNew(asked)} When it comes, ${await payOffice(work)} may know.${newest ? ` ${await paidBy(work, newest)}` : ''}`
      return { text: [all?.text, own].filter(Boolean).join('\n') }
    }
    // the sheet knows it before there is a slip
    const bySheet =
      about === 'less' && !slip
        ? await whereOpen(payOfPerson.run(work, { who: work.me, month, when, about: 'all' }))
        : undefined
    if (bySheet) return bySheet
    if (about === 'less' && !newest)
      return {
        text: `What is kept back from your pay stands on your pay slips, and there is none of yours yet. Ask ${await payOffice(work)}.`,
      }
    // If the named month has no slip, the newest one explains what is kept back. Both are linked
    // when they differ; the Set drops the second when they are the same object, so that one slip
    // isn't linked twice.
    if (about === 'less' && newest)
      return {
        // the month that they name may be the one that brought more
        text: `${month && !slip ? `There is no pay slip of yours for ${monthYear(month)} yet: days on which you were away without leave may still be cut. ` : ''}${await keptBackBy(work, slip ?? newest)}${held ? await heldAgainstBefore(work, slip ?? newest) : ''}What was added to your pay, and what was taken off it, stands on your ${joinNames([...new Set([newest, slip ?? newest])].map(({ title, id }) => link(title, id)))}. If it isn’t right, ask ${await payOffice(work)}.`,
      }
    // By here `slip` is of the named month or, with no time named, the newest. A stretch of days
    // without a month has returned above if they have slips at all, so the newest can't be given
    // for it by mistake.
    if (slip)
      return {
        text: `${isOver ? '' : gross}${await paidBy(work, slip)}`,
        found: slip.title,
        figures: await paidFigures(work, slip),
      }
    const wanted = month ? ` for ${monthYear(month)}` : when ? ` ${when.label}` : ''
    // Decides between "yet" and a plain no. With a last month of 2025-02, a slip of 2025-02 may
    // still come, while for 2024-12 they are told only that there is none.
    const isToCome = !lastNamed || lastNamed >= lastMonth(work)
    // whoever does the salaries may mean those of everybody
    const all = whose
      ? undefined
      : await (when && !month ? whereOpen(paidDuring(work, when)) : ofEverybody(work, month))
    return {
      text: `${all ? `${all.text}\n` : ''}${gross}${gross && month && isToCome ? 'Days on which you were away without leave may be cut from it. ' : ''}There is no pay slip of yours${wanted}${isToCome ? ` yet. ${SLIP_COMES}` : '.'}${isOver ? '' : ` ${PAYDAY}`}${
        newest && isToCome ? ` Your newest is of an earlier month. ${await paidBy(work, newest)}` : ''
      }`,
      ...((month || when) && { figures: UNKNOWN }),
    }
  },
})

/**
 * Eleven months back from the last month, which makes twelve with it; the end is today, so a slip
 * of this month counts too.
 */
const lastYear = (work: Work): Days => ({
  ...{ from: monthLater(lastMonth(work), 1 - YEAR), to: work.today, label: 'of the last 12 months' },
})

/** By when it is to be paid, and how much it is at most. */
async function ownFestivalBonus(work: Work, startDate: string, most?: number) {
  const [eid, office] = await Promise.all([nextEid(work), payOffice(work)])
  // Judged on the day of the festival, not today: who started on 2024-05-01 may be short of a year
  // in April 2025 but not at a festival in June. Without a known festival, today has to do. A cap
  // of 0 means that the grade has no bonus, while an unknown cap doesn't count against them.
  const why = whyNoBonus({ startDate, hasBonuses: most !== 0 }, eid?.day ?? work.today)
  if (why === 'grade')
    return `No festival bonus goes with your grade. Whether you get one all the same, ${office} can tell you.`
  if (why === 'new')
    return `A festival bonus is for whoever has been here for a year, and you started on ${shortDate(startDate)}. Whether you get one all the same, ${office} can tell you.`
  const size = most ? ` It is at most a month’s basic: **${formatTaka(most)}** for you.` : ''
  return eid
    ? `A festival bonus is to be paid before the festival: ${eid.text}. It is for whoever is still here then. On which day it comes, ${office} may know.${size}`
    : `On which day a festival bonus comes isn’t kept here: ask ${office}.${size}`
}

/** Pay before tax, of a usual month, is nothing that they got: it adds up with no pay slip. */
const UNKNOWN: FiguresApart = { main: null, gross: null, net: null }

/**
 * Without figures for this id, both amounts are null rather than 0, which would read as having
 * been paid nothing.
 */
async function paidFigures(work: Work, { id }: { id: string }): Promise<FiguresApart> {
  const slip = (await work.ask('payroll.slips.figures')).find(one => one.id === id)
  const net = slip ? inTaka(slip.net) : null
  return { main: net, net }
}

/**
 * The inner async function makes one promise of both steps, so that a refusal while the month is
 * being found reaches whereOpen too, and not the caller.
 */
const ofEverybody = (work: Work, month?: string) =>
  whereOpen((async () => standingOf(work, month ?? (await monthMeant(work))))())

/**
 * An empty text sorts before any month, so an unknown first month gives way to the other one.
 */
const laterOf = (one: string, other: string) => (one > other ? one : other)

/** Their pay of now tells nothing of a month in which it was, or will be, another. */
function ownPayIn({ today }: Work, grade: PersonGrade, month = today.slice(0, 7)) {
  const { money, history } = grade
  const last = monthEnd(`${month}-01`)
  const isOver = month < today.slice(0, 7)
  // The entry that holds on the last day of the month, so a raise in the middle of it counts. It
  // is compared with that of today by identity: both must come out of the same `history`, and not
  // be copies.
  const then = payEntryOn(last, history)
  const isAsNow = then === payEntryOn(today, history)
  // The split of now is used only while the same entry holds and the month isn't over. With a
  // raise on 2025-04-01, a question in March about April takes the new amount and says from which
  // day; one about February gets what held then, in the past tense.
  const gross = isAsNow && !isOver ? money?.split.gross : grossThen(last, grade)
  // Empty text makes the caller look in Salary instead, unless the month is over. The other
  // answers end in a space, as they are put straight before the next sentence.
  if (!gross) return ''
  if (isOver) return `Your pay was **${formatTaka(gross)}** gross a month in ${monthYear(month)}. `
  const from = then && !isAsNow ? `From ${shortDate(then.effective)} your` : 'Your'
  return `${from} pay is **${formatTaka(gross)}** gross a month. `
}

/** Who has no grade has their pay in Salary alone, which is open to those who do the salaries. */
async function ownPayInSalary(work: Work) {
  const sheet = await whereOpen(work.ask('legacy:apiPayLoad', work.today.slice(0, 7)))
  if (!sheet) return ''
  // A line marked "Left" isn't taken as their pay. No line and a total of 0 come to the same
  // answer, that no pay is recorded.
  const own = sheet.emps.find(({ person, st }) => person === work.me.id && st !== 'Left')
  return own?.total
    ? `Your pay is **${formatTaka(own.total)}** gross a month. `
    : `No pay of yours is recorded in ${work.link('Salary', 'compliance.salary', { view: 'people' })}. `
}

/** Older slips are known by their title alone. */
async function paidBy(work: Work, { id, title }: Record<'id' | 'title', string>) {
  const slip = (await work.ask('payroll.slips.figures')).find(one => one.id === id)
  const link = work.link(title, 'documents.hub', { id })
  return !slip
    ? `What you get stands on your ${link}.`
    : `For ${monthYear(slip.month)} you get **${formatTaka(slip.net)}**, after tax and whatever else is kept back, by your ${link}.`
}

/**
 * Empty where the slip has no figures, so that the caller can join it to its own text unchecked;
 * hence also the space at the end.
 */
async function keptBackBy(work: Work, { id }: { id: string }) {
  const slip = (await work.ask('payroll.slips.figures')).find(one => one.id === id)
  if (!slip) return ''
  const { month, net, attendance } = slip
  const days = attendance?.cut ? ` Attendance takes off ${daysText(attendance)}.` : ''
  const back = attendance?.back ? ` You get ${attendance.back.text}.` : ''
  return `From your pay of ${monthYear(month)}, ${cutText(slip)}: you get ${formatTaka(net)}.${days}${back} `
}

/** Whoever says that they got less may have got as much. */
async function heldAgainstBefore(work: Work, { id }: { id: string }) {
  const slips = await work.ask('payroll.slips.figures')
  const slip = slips.find(one => one.id === id)
  if (!slip) return ''
  // The nearest earlier month that has figures, which needn't be the month just before. toSorted
  // gives a new list and leaves the one that was asked for as it is.
  const before = slips
    .filter(({ month }) => month < slip.month)
    .toSorted((one, other) => other.month.localeCompare(one.month))[0]
  if (!before)
    return 'Whether that is less than before I can’t tell: you have no pay slip of an earlier month. '
  const then = `for ${monthYear(before.month)} (${formatTaka(before.net)})`
  const less = before.net - slip.net
  if (!less) return `That is as much as ${then}. `
  const moreOrLess = (more: number) => `${formatTaka(Math.abs(more))} ${more > 0 ? 'more' : 'less'}`
  // Say gross went from 50,000 to 48,000 and net from 46,000 to 43,000. Then `earned` is -2,000,
  // and `kept` is -4,000 less -5,000, which is 1,000 more kept back. Together they explain the
  // 3,000 by which net fell.
  const [earned, kept] = [slip.gross - before.gross, before.net - before.gross - (slip.net - slip.gross)]
  // A part that didn't change leaves 0 or false here, and the filter drops it. As `less` isn't 0
  // by now, `earned` and `kept` can't both be 0, so there is always a reason to give.
  const why = [
    earned && `${moreOrLess(earned)} was earned`,
    kept && `${moreOrLess(kept)} was kept back after that`,
    slip.bonus !== before.bonus &&
      `the bonus was ${formatTaka(slip.bonus)} after ${formatTaka(before.bonus)}`,
  ].filter(text => typeof text === 'string')
  // `less` counts downwards, so its sign is turned for moreOrLess, which takes a positive number
  // as more.
  return `That is **${moreOrLess(-less)}** than ${then}: ${joinNames(why)}. `
}

const SLIP_COMES =
  'It comes by mail and into your documents, once the salaries of its month are approved and the slips are sent.'

/** Nothing where no slip is of these days. */
async function bonusOnSlips(work: Work, { from, to, label }: Days) {
  // Both ends are cut to their month and count themselves, so a stretch that begins in the middle
  // of a month still takes in the slip of that month.
  const slips = (await work.ask('payroll.slips.figures')).filter(
    ({ month }) => from.slice(0, 7) <= month && month <= to.slice(0, 7),
  )
  const linkOf = ({ id, month }: SlipFigures) => work.link(monthYear(month), 'documents.hub', { id })
  const paid = slips.filter(({ bonus }) => bonus)
  if (!slips.length) return undefined
  if (!paid.length)
    return {
      text: `No bonus stands on the pay slips that you have ${label}: ${joinNames(slips.map(linkOf))}.`,
    }
  return {
    text: [
      `As “${PAY_HEADS.bonus.label}”, your pay slips ${label} say:`,
      ...paid.map(slip => `- ${linkOf(slip)}: **${formatTaka(slip.bonus)}**`),
    ].join('\n'),
  }
}

/**
 * Stands below code that reads it, which is fine inside functions that run later; reading it while
 * the skills above are being set up would throw.
 */
const YEAR = 12

/**
 * Goes by the end of the title, as slipOfPerson does. If titles were written in another way, slips
 * that exist would be reported as missing.
 */
const isOf =
  (month: string) =>
  ({ title }: { title: string }) =>
    title.endsWith(periodText(month))

/** Whose isn't said */
const ONLY_SALARY = /^(?:my )?(?:salary|beton|বেতন)[^\p{L}\p{N}]*$/iu

/**
 * The lookarounds stand in for \b, which knows no Bangla letters or vowel signs; they also keep
 * the "i" in "paid" from counting as the person.
 */
const OWN = /(?<![\p{L}\p{M}])(?:i|my|ami|amar|আমি|আমার)(?![\p{L}\p{M}])/iu

/** "Am I paid yet?", "salary came?", "betan hoise?", "বেতন দিছে?" */
const WAS_PAID = new RegExp(
  `^(?:${[
    '(?:am|was|were|did|have|has) i (?:been |get |got )?(?:already )?paid',
    '(?:(?:has|is|was|did) )?(?:my |the )?(?:salary|pay|wages?)(?: (?:been|already))* (?:paid|came?|come|arrived?|credited|given|received|in)',
    '(?:did i get|have i got|i got|got) (?:my |the )?(?:salary|pay|wages?|paid)',
    `(?:ami |amar |আমি |আমার )?(?:b[ea]ta?[eo]?n|salary|বেতন|স্যালারি)(?: ?ta|টা)?(?: ki| কি)? (?:${[
      'ho(?:i|y|ye)(?:s|chh?)e|di(?:ye|y)?(?:s|chh?)en?|pa(?:i|y)(?:s|chh?)i|peye(?:s|chh?)i|a(?:i|sh?)(?:s|chh?)e|e(?:sh?|s)e(?:s|chh?)e',
      'হ(?:ই|য়ে)[ছস]ে|দি(?:য়ে)?[ছস]েন?|পাই[ছস]ি|পেয়ে[ছস]ি|আ(?:ই|স)[ছস]ে|এসেছে',
    ].join('|')})`,
  ].join('|')})(?: (?:yet|already|now|ki|naki|why|keno|কি|নাকি|কেন))*[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

export const slipSkills = [slipsSent, ownSlips]
