/*
 * Answers typed questions about salaries, in English and Bangla, each kind by a skill with sample
 * phrases, the values to take from them and a run that words the answer. Some skills also have a
 * hears, which reads values from the text with a pattern. A run asks a named call for a month's
 * payroll, the state of its slips or the asker's own records, and builds a text from that, often
 * with a link and a short found. standingOf serves two skills: the one on a month, and the one on
 * own slips where there is none.
 */
import { dayOfMoment, monthLater, monthYear, periodText, shortDate } from '../../model/dates'
import { formatTaka } from '../../model/money-text'
import { joinNames, plainName } from '../../model/names'
import { sumOf } from '../../model/numbers'
import { cashPay, netPay } from '../../model/payroll/salary-line'
import { inWords, type SentMonth } from '../../model/payroll/short-names'
import { plural, pluralWord } from '../../model/words'
import { pointsOf } from '../kernel/points'
import { needed, oneOf, skill, somebody, someMonth, someNumber, someText, type Work } from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'
import { DEPARTMENTS_CALLED } from '../people'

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
    'Are the salaries of {month} paid?',
    'Did we pay the salaries of {month}?',
    'Salary sheet of {month}',
    'Payroll status of {month}',
    'Total salary of {month}',
    'Is the salary of {month} done?',
    'Total payroll cost of {month}',
    'What is the total salary of {month}?',
    '{month} salary total কত?',
    'What is the total salary cost of {month}?',
    'How many people are on the payroll?',
    'How many people got paid in {month}?',
    'When will the salaries of {month} be paid?',
    'How much salary tax was kept back in {month}?',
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
    '{month} বেতন বাবদ মোট কত গেছে?',
    'How much went out for salaries in {month}?',
  ],
  // who hasn't paid is a customer
  hears(text) {
    // An empty object means that the sentence is heard but names no month, so run falls back on
    // the last one; undefined means that it isn't heard.
    if (NEEDED_TO_PAY.test(text)) return {}
    // A failed exec gives null, so the second pattern is tried, then an empty list that leaves
    // both names undefined. “Who wasn't paid for june?” gives “june” from the first; “how much do
    // we owe in salaries” needs the second and has no month.
    const [isAsked, month] = NOT_PAID.exec(text) ?? OWED.exec(text) ?? []
    // The month key is left out when none was named, as spreading undefined adds nothing. Its
    // value is the words as typed, such as “june 2026”.
    return isAsked ? { ...(month && { month }) } : undefined
  },
  takes: { month: someMonth('the month that is paid; without it, the last one') },
  run: (work, { month = lastMonth(work) }) => standingOf(work, month),
})

/** "Beton dite koto taka lagbe" */
const NEEDED_TO_PAY =
  /^(?:salary|beton|বেতন) (?:dite|দিতে) (?:koto|কত)(?: taka| টাকা)? (?:lagbe|লাগবে)[^\p{L}\p{N}]*$/iu

/**
 * The dot in “hasn.?t” takes a straight or curly apostrophe, or none. The month is matched lazily,
 * so that spaces and marks at the end stay out of it: “who isn't paid yet for june 2026 ?” gives
 * “june 2026”. With a g flag, exec would go on from its last match and could miss the next
 * question.
 */
const NOT_PAID =
  /^who (?:(?:hasn.?t|has not) been|wasn.?t|is not|isn.?t)(?: yet)? paid(?: yet)?(?: for ([\w ]+?))?[^\p{L}\p{N}]*$/iu

/** What isn't approved yet is owed all the same, though the books hold nothing of it. */
const OWED =
  /^(?:how much|what) (?:(?:salary|salaries|wages) )?do we (?:still )?(?:owe|have to pay)(?: (?:in|as|for))?(?: (?:our )?(?:salary|salaries|wages|workers|staff|employees|people))+(?: (?:in |for |of )?([\w ]+?))?[^\p{L}\p{N}]*$/iu

/**
 * Chooses by what is saved: no run or nothing saved gives an estimate, approved gives who and
 * when, and every other status is told as open. found is missing in the first case, so callers can
 * count on text alone.
 */
async function standingOf(work: Work, month: string) {
  const { run, saved, lines } = await work.ask('legacy:apiPayLoad', month)
  const name = monthYear(month)
  const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
  // Lines can be there before anybody saves, so a sum is still given, added up from them on the
  // spot and worded as what people would get.
  if (!run || !saved)
    return {
      text: [
        `Nobody has saved the salaries of ${name} yet.`,
        lines.length
          ? `As the sheet stands, ${plural(lines.length, 'person', 'people')} would get **${formatTaka(sumOf(lines.map(inWords), netPay))}** in all: see ${page}.`
          : `Nobody is on the sheet: see ${page}.`,
      ].join(' '),
    }
  const { status, totals, approvedBy, approvedAt, can, blockers } = run
  const sums = `${plural(totals.people, 'person', 'people')}, ${formatTaka(totals.net)} to pay out and ${formatTaka(totals.tax)} of tax kept back. See ${page}.`
  if (status === 'approved')
    return {
      text: `The salaries of ${name} are approved: ${[approvedBy, approvedAt && shortDate(dayOfMoment(approvedAt))].filter(Boolean).join(', ')}.\n${sums}`,
      found: 'approved',
    }
  return {
    text: [
      `The salaries of ${name} ${status === 'reopened' ? 'were opened again and need approving once more' : 'aren’t approved yet'}.`,
      sums,
      ...(blockers.length
        ? [`${plural(blockers.length, 'question')} about the sheet must be answered first.`]
        : []),
      ...(can.why ? [can.why] : []),
    ].join('\n'),
    found: 'not approved',
  }
}

/**
 * Prefers the line of a month's sheet and falls back on the usual monthly pay in the profile. The
 * fallback also takes a month that was named but has no run, or no line for this person.
 */
const payOfPerson = skill({
  name: 'salary_person',
  title: 'Look what somebody earns',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    'How much does {who} earn?',
    'How much does {who} earn a month?',
    "What is {who}'s salary?",
    'What do we pay {who}?',
    'What did {who} earn in {month}?',
    "What was {who}'s net pay in {month}?",
    'Salary of {who}',
    'Monthly salary of {who}',
    '{who} এর বেতন কত?',
    '{who} কে কত বেতন দেই?',
    '{who} কত টাকা বেতন পায়?',
    'What is {who} paid?',
    '{who} মাসে কত পায়?',
    '{who} কত টাকা পায়?',
    'Basic salary of {who}',
    '{who} এর বেসিক কত?',
    "What is {who}'s basic?",
    '{who} এর গ্রস বেতন কত?',
  ],
  takes: {
    who: needed(somebody('whose salary'), 'Whose salary?'),
    month: someMonth('the month that was paid; without it, a usual one'),
  },
  async run(work, { who, month }) {
    // Without a named month today's is asked for: 2026-07-15 is cut to 2026-07.
    const { emps, lines, run } = await work.ask('legacy:apiPayLoad', month ?? work.today.slice(0, 7))
    const profile = emps.find(({ person }) => person === who.id)
    // Lines go by the payroll id and not by the person, so the profile must be found first.
    const line = month && run && lines.find(({ id }) => id === profile?.id)
    if (line) {
      const paid = inWords(line)
      const sheet = work.link(`Salary of ${monthYear(month)}`, 'compliance.salary', {
        m: month,
        view: 'month',
      })
      const open = run.status === 'approved' ? '' : ' It isn’t approved yet.'
      return {
        text: `${paid.name}: **${formatTaka(cashPay(paid))}** before tax, **${formatTaka(netPay(paid))}** to pay out, by the ${sheet}.${open}`,
        found: formatTaka(netPay(paid)),
      }
    }
    // The order of these checks decides what is said: someone who left and has no pay either is
    // told that no pay is recorded, not that they left. A total of 0 counts as no pay.
    const page = work.link('Salary', 'compliance.salary', { view: 'people' })
    if (!profile) return { text: `${who.name} isn’t on the payroll: see ${page}.` }
    if (!profile.total) return { text: `No pay is recorded for ${profile.name} yet: see ${page}.` }
    if (profile.st === 'Left') return { text: `${profile.name} left the payroll: see ${page}.` }
    return {
      text: `${profile.name} earns **${formatTaka(profile.total)}** in a usual month, before tax: see ${page}.`,
      found: formatTaka(profile.total),
    }
  },
})

/**
 * Ranks active people who have a pay, in the whole company or one department, with sum and
 * average. A department that fits no name gives the cost of each department instead, which also
 * shows the names there are.
 */
const payOfAll = skill({
  name: 'salary_all',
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
    'What does the {department} team cost?',
    'How much does the {department} department cost us in salaries?',
    'Who is the highest paid in {department}?',
    'Highest paid in {department}',
    'What is the average salary?',
    'How much do we spend on salaries every month?',
    'How much is the payroll of the {department} department?',
    'What is the average salary in {department}?',
    'How much does the {department} department cost in salaries?',
    'How much does the {department} department cost a month?',
    'সবচেয়ে বেশি বেতন কার?',
    'কে সবচেয়ে বেশি বেতন পায়?',
    'গড় বেতন কত?',
    'Highest salary',
    'Average salary in the {department} department',
  ],
  // the books know salaries as a cost, too, but not of whom
  hears(text) {
    const [, department] = COST_OF.exec(text) ?? []
    return department ? { department } : undefined
  },
  takes: {
    department: someText('the department, by name; without it, all of them', DEPARTMENTS_CALLED),
    first: oneOf('who is listed first; without it, who earns most', { least: ['least', 'lowest'] }),
  },
  async run(work, { department = '', first }) {
    const { emps } = await work.ask('legacy:apiPayLoad', work.today.slice(0, 7))
    const page = work.link('Salary', 'compliance.salary', { view: 'people' })
    // A trailing “department” or “team” is dropped, since names are compared by how they begin,
    // and “sewing team” is not the beginning of “sewing”. With no department given this is empty,
    // and everybody is taken.
    const named = plainName(department).replace(/ (?:department|team)$/, '')
    const departments = emps.flatMap(({ dept }) => dept.alloc.map(({ name }) => name))
    // Only the beginning has to agree, so a short name may take in several departments.
    if (named && !departments.some(name => plainName(name).startsWith(named)))
      return {
        text: [
          'By department, what a usual month costs before tax:',
          ...pointsOf(costsByDepartment(emps), ([name, cost]) => `${name}: ${formatTaka(cost)}`, page),
        ].join('\n'),
      }
    const paid = emps
      .filter(({ st, total, dept }) => {
        // One share in the department is enough, and the person then counts with the whole pay.
        // costsByDepartment goes by shares: a pay of 20,000 split in half between two departments
        // is 20,000 here and 10,000 in each there.
        const isThere = !named || dept.alloc.some(({ name }) => plainName(name).startsWith(named))
        // A total of 0 is falsy, so people without a pay neither lead the list of the lowest nor
        // pull the average down.
        return st === 'Active' && total && isThere
      })
      .sort((one, other) => (first ? one.total - other.total : other.total - one.total))
    // Must come before the average, which divides by the number of people.
    if (!paid.length)
      return { text: `Nobody${named && ` in “${department}”`} has a salary recorded: see ${page}.` }
    // Sum and average are of everybody found, though at most five are listed: three people with
    // 50,000 together average 16,667. pointsOf gets the full count besides, as the list it is
    // handed is already cut.
    const all = sumOf(paid, ({ total }) => total)
    const where = named ? ` in ${department}` : ''
    return {
      text: [
        `${plural(paid.length, 'person earns', 'people earn')} **${formatTaka(all)}** in all${where} in a usual month, before tax: **${formatTaka(Math.round(all / paid.length))}** on average.`,
        ...pointsOf(
          paid.slice(0, HIGHEST),
          ({ name, total }) => `${name}: ${formatTaka(total)}`,
          page,
          paid.length,
        ),
      ].join('\n'),
      found: plural(paid.length, 'person', 'people'),
    }
  },
})

/** Who works for several counts in each by their share. */
function costsByDepartment(emps: SentMonth['emps']) {
  const costs = new Map<string, number>()
  // bp is a share in ten-thousandths: a total of 20,000 with 7,500 and 2,500 adds 15,000 to one
  // department and 5,000 to the other. People who aren't active go through an empty list and add
  // nothing.
  for (const { st, total, dept } of emps)
    for (const { name, bp } of st === 'Active' ? dept.alloc : [])
      costs.set(name, (costs.get(name) ?? 0) + (total * bp) / 10_000)
  // Rounded once, after all shares are added, so that the rounding of single shares can't pile up.
  return [...costs]
    .map(([name, cost]) => [name || 'No department', Math.round(cost)] as const)
    .sort(([, one], [, other]) => other - one)
}

/**
 * Either “in salaries” or the word “department” or “team” must be there: “how much does
 * electricity cost a month?” has neither and isn't heard. The name is taken as short as possible,
 * so that “department” doesn't end up in it.
 */
const COST_OF =
  /^how much does (?:the )?(.{2,40}?)(?:(?: department| team)? cost (?:us )?in salaries|(?: department| team) cost(?: us)?(?: (?:a|per|each|every) month)?)\W*$/i

/**
 * Also holds when the lowest come first, as the sorting is done before the cut.
 */
const HIGHEST = 5

const withoutAccount = skill({
  name: 'salary_without_account',
  title: 'Look whose salary has no account to go to',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    'Who has no bank account on file?',
    'Whose bank account is missing?',
    'Which employees have no bank details?',
    'Whose account number do we not have?',
    'কার ব্যাংক একাউন্ট নম্বর নেই?',
    'কে কে ব্যাংক একাউন্ট দেয়নি?',
  ],
  takes: {},
  async run(work) {
    const { emps } = await work.ask('legacy:apiPayLoad', work.today.slice(0, 7))
    // Whoever isn't active is left out of both numbers, so “3 of 40” speaks of active people
    // alone.
    const paid = emps.filter(({ st }) => st === 'Active')
    // An empty number and none at all both count as missing.
    const missing = paid.filter(({ acct }) => !acct)
    const page = work.link('Salary', 'compliance.salary')
    if (!missing.length)
      return {
        text: `Everybody who is paid has an account on file: ${plural(paid.length, 'person', 'people')}, see ${page}.`,
      }
    return {
      text: [
        `${missing.length} of ${plural(paid.length, 'person', 'people')} ${pluralWord(missing.length, 'has', 'have')} no account on file for their salary:`,
        ...pointsOf(missing, ({ name }) => name, page),
      ].join('\n'),
      found: plural(missing.length, 'person', 'people'),
    }
  },
})

/**
 * Goes by what became of each slip of the month. Three answers follow: no slips at all, all sent,
 * or a list of those that weren't.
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
  takes: { month: someMonth('the month that was paid; without it, the last one') },
  async run(work, { month = lastMonth(work) }) {
    const { people } = await work.ask('payroll.slips.state', month)
    const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
    // Anything but “sent” counts as not sent, so an outcome that is added later lands here by
    // itself.
    const without = people.filter(({ outcome }) => outcome !== 'sent')
    const name = monthYear(month)
    // Checked first, since an empty list also has nobody without a slip and would read as “All 0
    // pay slips were sent”.
    if (!people.length)
      return {
        text: `There are no pay slips of ${name} yet: they are sent from ${page} once it is approved.`,
      }
    if (!without.length)
      return { text: `All ${people.length} pay slips of ${name} were sent.`, found: 'sent' }
    return {
      text: [
        `${without.length} of ${plural(people.length, 'pay slip')} of ${name} ${pluralWord(without.length, 'wasn’t', 'weren’t')} sent yet. They are sent from ${page} once the month is approved:`,
        ...pointsOf(without, ({ name, to }) => (to ? name : `${name}: no address to send it to`), page),
      ].join('\n'),
      found: `${without.length} not sent`,
    }
  },
})

/**
 * Points to the asker's own slips and quotes no amount from them. The branches start with pay day,
 * which needs no records, go on to those that link a slip, and end with the answer for those who
 * have none.
 */
const ownSlips = skill({
  name: 'salary_slip',
  title: 'Find your pay slip',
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
  hears: text => (ONLY_SALARY.test(text) ? {} : undefined),
  takes: {
    month: someMonth('the month that was paid; without it, the newest'),
    about: oneOf('what they ask about it: the day on which they are paid, a bonus, or why it is less', {
      payday: ['when', 'pay day', 'তারিখে', 'tarikhe'],
      bonus: [],
      less: ['why'],
    }),
  },
  async run(work, { month, about }) {
    if (about === 'payday')
      return {
        text: 'Everybody is to be paid within seven working days after the month ends: that is the law. Your pay slip comes by mail and into your documents.',
      }
    const { items } = await work.ask('records.boot', work.me.id)
    const slips = items.filter(({ folder }) => folder === 'payslips')
    // A month's slip is found by the end of its title, so titles have to close with what
    // periodText gives. Without a month the first one counts as the newest, which rests on the
    // order in which the items come.
    const slip = month ? slips.find(({ title }) => title.endsWith(periodText(month))) : slips[0]
    const link = (label: string, id: string) => work.link(label, 'documents.hub', { id })
    const [newest] = slips
    // With a month named, a question about a bonus goes on to the slip of that month below.
    if (about === 'bonus' && !month)
      return {
        text: `When a bonus comes isn't written down anywhere that I can look. What you got stands on the pay slip of its month${newest ? `: the newest is ${link(newest.title, newest.id)}` : ''}.`,
      }
    // The set drops the second link when both are the same slip: asked about June while June is
    // the newest, one link is given. If the named month has no slip, the newest stands in for it.
    if (about === 'less' && newest)
      return {
        // the month that they name may be the one that brought more
        text: `What was added to your pay, and what was taken off it, stands on your ${joinNames([...new Set([newest, slip ?? newest])].map(({ title, id }) => link(title, id)))}.`,
      }
    if (slip)
      return { text: `What you were paid stands on your ${link(slip.title, slip.id)}.`, found: slip.title }
    const wanted = month ? ` for ${monthYear(month)}` : ''
    // whoever does the salaries may mean those of everybody
    const all = await whereOpen(standingOf(work, month ?? lastMonth(work)))
    // whereOpen may come back empty, and then just the part on their own slip is said. A newest
    // slip can be there at this point only if a month was named, as without one it would have been
    // the answer above.
    return {
      text: `${all ? `${all.text}\n` : ''}There is no pay slip of yours${wanted} yet. It comes by mail and into your documents once it is sent.${
        newest ? ` The newest is ${link(newest.title, newest.id)}.` : ''
      }`,
    }
  },
})

/**
 * Asks for no payroll, so it can't know how far the month is and has to name approval as the
 * condition.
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

/**
 * The amount is taken so that phrases with {amount} have a place for it; the answer doesn't use
 * it.
 */
const advance = skill({
  name: 'salary_advance',
  title: 'Say how you get an advance',
  module: 'payroll',
  by: 'records.boot',
  guides: true,
  asked: [
    'Can I get an advance on my salary?',
    'I need an advance',
    'I need an advance of {amount}',
    'Can the company lend me money?',
    'অগ্রিম বেতন চাই',
    'অগ্রিম {amount} লাগবে',
    'কোম্পানি থেকে কি লোন পাওয়া যায়?',
  ],
  takes: { amount: someNumber('how much') },
  run: async () => ({
    text: 'No advance or loan can be asked for here. Speak with your manager, or with whoever does the salaries: an advance is kept back from your pay afterwards.',
  }),
})

/** Whose isn't said: "beton hoise?" */
const ONLY_SALARY =
  /^(?:my )?(?:salary|beton|বেতন)(?: (?:ki )?(?:hoise|hoiche|hoyeche|হয়েছে))?[^\p{L}\p{N}]*$/iu

/**
 * On any day of July this is June. It stands below its users as a const, so they may call it when
 * a question comes but not while the module loads.
 */
const lastMonth = ({ today }: Work) => monthLater(today, -1)

/**
 * Must stay below the skills, since a const can't be read before its line has run.
 */
export const skills = [
  monthStanding,
  payOfPerson,
  payOfAll,
  withoutAccount,
  slipsSent,
  ownSlips,
  howToPay,
  advance,
]
