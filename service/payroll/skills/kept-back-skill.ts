/*
 * Tells what is kept back from or cut out of pay, and which advances were given, for a month or a
 * longer period, for one person or for everybody. `hears` and `next` recognise wordings and
 * follow-up questions and turn them into values, some of them for other skills. `run` settles on
 * one kind from `KEPT_BACK`, whose entry brings both the wording and the way to read the amount
 * off a line. It then checks that the month's sheet can be relied on before adding up. Longer
 * periods go to `keptDuring`, which works from the same table.
 */
import { monthLater, monthYear, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { advanceIn, typedTaka } from '../../../model/payroll/salary-line'
import { inWords, type SentMonth } from '../../../model/payroll/short-names'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { WAS_IT_FILED, WHEN_TO_PAY } from '../../compliance'
import { pointsOf } from '../../kernel/points'
import {
  daysOfMoney,
  type Found,
  oneOf,
  paidMonth,
  skill,
  somebody,
  someForm,
  someNot,
  type Work,
} from '../../kernel/skill'
import { bookkeepers } from '../../people'
import { cutIn, daysText } from './difference-skill'
import { type Days, monthMeant, newestMonth, paidSheets, taxAfter, voidedText } from './month-skills'
import { owedByBooks } from './paid-by-books'
import { MONTH, MONTH_IN_BANGLA } from './pay-day'
import { AWAY, cutText, takenOffIn, takenOffText } from './taken-off'

/** "Who has a loan?", "when is it paid back?" is about no pay day. */
const PAID_BACK = writtenSo(
  '^(?:(?:and|so) )?(?:by )?when (?:is|are|do|does|will|must|should|has|have) (?:it|that|they|he|she|this)(?: (?:have|to|be|all))* (?:paid?|given?) (?:(?:it|that) )?back[^\\p{L}\\p{N}]*$',
)

/** "How much tax was kept back from salaries?", "and from rent?" */
const FROM_OTHERS = writtenSo(
  '^(?:(?:and|so|what about|how about) )*(?:from|on|off) (?:(?:the|our) )?(rent|landlord|suppliers?|vendors?|delivery|transport)[^\\p{L}\\p{N}]*$',
  '|^(?:(?:a?r|আর) )?(bh?ara|vara|supplier|ভাড়া|সাপ্লায়ার)(?: ?(?:der|দের))? ?(?:theke|থেকে)[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * These phrases count as words for `loan`, so that "Which employees owe us money?" is answered
 * with loans and not with everything that is cut.
 */
const OWE_US = ['owe us', 'owes us', 'owe the company', 'owes the company', 'dhare', 'ধারে']

/** "January er tds koto, joma dewar last date kobe", "how much tds do we have to deposit for salaries?": the day stands beside the amount */
const TAX_AND_DAY = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:vat|vds|my|amar|suppliers?|rent|bill|ভ্যাট|আমার|সাপ্লায়ার|বিল))',
  '(?=.*(?<![\\p{L}\\p{M}])(?:tds|salary tax|tax on (?:the )?salaries|betoner tax|টিডিএস|বেতনের (?:কর|ট্যাক্স)))',
  '(?=.*(?<![\\p{L}\\p{M}])(?:how much|koto|কত)(?! ?(?:tarikh|din|তারিখ|দিন)))',
  '(?:.*(?<![\\p{L}\\p{M}])(?:when|deadline|last date|kobe|কবে|শেষ (?:তারিখ|দিন))(?![\\p{L}\\p{M}])',
  '|(?=.*(?:salar|beton|বেতন)).*(?:have to|need to|must|dite hobe|দিতে হবে))',
)

/** "Late er jonno kar beton kata hoise?": tax and days away are none of that */
const FOR_LATENESS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:for|because of|due to|over) (?:(?:being|coming|arriving) )?(?:late(?:ness)?|lates)(?!\\p{L})',
  '|(?:late|deri|লেট|দেরি)(?: ?(?:er|r|ের|র))?(?: (?:kor[ae]r?|ash?ar|howay?|howar|করার?|করে|আসার|হওয়ার?))* (?:jonn?[oe]|karone|জন্য|কারণে)(?![\\p{L}\\p{M}]))',
)

/**
 * Also finds relative months such as "last month". The lookbehind keeps a month's name from being
 * found in the middle of a longer word.
 */
const MONTH_SAID = writtenSo(`(?<![\\p{L}\\p{M}])(?:(?:last|this) month|${MONTH}|${MONTH_IN_BANGLA})`)

export const keptBack = skill({
  name: 'salary_kept_back',
  title: 'Look what is cut from people’s pay',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    'From whose salary is tax kept back?',
    'Who pays tax on their salary?',
    'From whose salaries do we deduct tax?',
    'How much salary tax was kept back in {month}?',
    'How much tax do we cut from the salaries of {month}?',
    'How much salary tax did we deduct in {month}?',
    'How much salary tax is due?',
    'How much was cut from the salaries of {month}?',
    "How much was deducted from everybody's pay in {month}?",
    'What are the total deductions of {month}?',
    'Whose pay was cut in {month}?',
    '{month} সবার বেতন থেকে কত টাকা কাটা হয়েছে?',
    'Who still has to pay back a loan?',
    'Who has an advance on their salary?',
    'Which employees owe us money?',
    'কোন কোন কর্মী আমাদের টাকা ধারে?',
    'Does {who} have a loan?',
    'Does {who} still owe us an advance?',
    '{who} এর কি লোন আছে?',
    'Who has a provident fund?',
    'How much is kept back from salaries for the provident fund?',
    'How much provident fund do we owe?',
    'How much advance did we give in {month}?',
    'How much advance did we give {who}?',
    'Did we pay {who} an advance?',
    '{who} কে কত অগ্রিম দিয়েছি?',
    'কার কার বেতন থেকে ট্যাক্স কাটা হয়?',
    'কার কার লোন বাকি আছে?',
    'কার কার অগ্রিম নেওয়া আছে?',
    "How much of {who}'s advance is left?",
    '{who} এর অগ্রিমের কত টাকা বাকি?',
  ],
  // Takes the question when it asks for the amount and the day together. `due` gets the whole
  // text, which makes `run` tell the day even when it has passed, and `month` is left out when
  // none is said.
  hears(text) {
    if (!TAX_AND_DAY.test(text)) return undefined
    const [month] = MONTH_SAID.exec(text) ?? []
    return { what: 'tax', due: text, ...(month && { month }) }
  },
  hearsFirst: true,
  // The values are those of the question before, so "and from rent?" makes sense only after one
  // about tax. The checks on tax come first, and the last one asks this same skill again for the
  // other kinds.
  next(text, { who, month, when, what, given }) {
    const isWhen = WHEN_TO_PAY.test(text)
    // The pattern has one group for English and one for Bangla, of which one stays undefined. For
    // "and from rent?" this picks "rent".
    const others = what === 'tax' && FROM_OTHERS.exec(text)?.slice(1).find(Boolean)
    if (others) return { skill: 'money_tax_on', values: { what: others, when: month ?? when } }
    if (what === 'tax' && WAS_IT_FILED.test(text))
      return { skill: 'filing_done', values: { filing: 'salary tax', month } }
    if (what === 'tax' && isWhen) return { skill: 'filing_day', values: { filing: 'salary tax', month } }
    // The person, month and kind are carried over, but `when` isn't.
    return isWhen || PAID_BACK.test(text)
      ? { skill: 'salary_kept_back', values: { who, month, what, given } }
      : undefined
  },
  takes: {
    who: somebody('from whose pay; without it, everybody’s'),
    month: paidMonth('the month that was paid; without it, the newest'),
    when: daysOfMoney('several months, such as a year, or a day that was cut'),
    what: oneOf('what is kept back or cut; without it, all of that', {
      tax: ['tds', 'ট্যাক্স', 'কর'],
      loan: ['advance', 'agam', 'লোন', 'অগ্রিম', 'অ্যাডভান্স', 'ঋণ', ...OWE_US],
      away: AWAY,
      fund: ['provident fund', 'provident', 'pf', 'প্রভিডেন্ট ফান্ড', 'প্রভিডেন্ট', 'পিএফ'],
    }),
    none: someNot,
    late: someForm('only where they ask what being late cost, in their words', FOR_LATENESS),
    due: someForm('only where they also ask by when it is to be paid in, in their words', TAX_AND_DAY),
    given: oneOf('where they ask which advances were given, not what is kept back for them', {
      given: [
        'give',
        'gave',
        'disi',
        'dilam',
        'diyechi',
        'dewa',
        'দিলাম',
        'দিয়েছি',
        'দেওয়া',
        'took',
        'niyeche',
        'nilo',
        'নিয়েছে',
        'নিল',
      ],
    }),
  },
  // The kind is settled in steps: a loan with `given` becomes 'given', otherwise `what` counts,
  // then lateness means 'away', a person alone means 'loan', and without any of these it is 'all'.
  // All later wording and sums follow from it.
  async run(work, { who, month: asked, when, what, given, none, due, late }) {
    // "is Lipi's absence on the 14th deducted?" is told with that month
    const named = asked ?? (when && when.from === when.to ? when.from.slice(0, 7) : undefined)
    // "who took an advance" may mean whoever got one, and whoever still pays one back
    const kind = what === 'loan' && given ? 'given' : (what ?? (late ? 'away' : who ? 'loan' : 'all'))
    // A single day has already become its month above, as 2025-03-14 becomes 2025-03, so what is
    // left here is a real period.
    if (when && !named) return keptDuring(work, when, KEPT_BACK[kind], who)
    // the tax of a month is deposited in the next one
    const month = named ?? (await (kind === 'tax' || kind === 'all' ? monthMeant(work) : newestMonth(work)))
    // For everybody, `cutIn` lists those whose lateness cost them pay, or the other attendance
    // cuts if there are none. With a person named, the answer comes from that person's own line
    // below.
    if (late && !who) return cutIn(work, month, 'late')
    const { emps, lines, run, saved, gap } = await work.ask('legacy:apiPayLoad', month)
    const page = work.link('Salary', 'compliance.salary', { m: month, view: 'month' })
    const voided = voidedText(month, run)
    // what the sheet proposes for a month that is over was never paid by it
    if (!saved && month < work.today.slice(0, 7))
      return {
        text: `${voided ?? `Nobody has saved the salaries of ${monthYear(month)}, so that nothing tells what was kept back.`} See ${page}.`,
      }
    // Past months have returned above, so this concerns the current month or a later one. Loans,
    // days away and the provident fund are still told from the unsaved sheet.
    if (!saved && gap && (kind === 'tax' || kind === 'all'))
      return {
        text: `${voided ?? `Nobody has saved the salaries of ${monthYear(month)} yet.`} ${taxAfter(gap)} See ${page}.`,
      }
    const profile = emps.find(({ person }) => person === who?.id)
    // If the person has no employee record here, `profile` is undefined and no line matches, so
    // the answer says that nothing is kept back.
    const paid = lines.filter(({ id }) => !who || id === profile?.id).map(inWords)
    // Becomes part of every sentence through `salaries`, so a figure from a sheet that isn't
    // approved is told as such.
    const open = !saved
      ? ', as the sheet stands: nobody has saved it yet'
      : run?.status === 'approved'
        ? ''
        : ', which aren’t approved yet'
    const salaries = `the salaries of ${monthYear(month)}${open}`
    // a loan that isn't paid back is one, too
    if (none && what === 'tax' && !who) {
      // Looks just at people on this sheet. A tax of zero counts as none.
      const free = paid.filter(({ tax }) => !typedTaka(tax))
      const people = plural(free.length, 'person', 'people')
      return {
        text: [
          `Nothing is kept back for tax from the pay of **${people}** with ${salaries}:`,
          ...pointsOf(free, ({ name }) => name, page),
        ].join('\n'),
        found: people,
      }
    }
    // For the salaries of 2025-01 this gives 2025-02-14. Full dates as text sort by time, and on
    // the 14th itself the day still counts as to come.
    const depositedBy = `${monthLater(month, 1)}-14`
    const isToCome = depositedBy >= work.today
    // The books are asked only about everybody's tax with no month named, as their figure spans
    // all approved salaries and wouldn't fit one month.
    const toDeposit = what === 'tax' && !who && !named && (await owedByBooks(work, 'salary_tds'))
    // Called for the kind in question and, with loans, a second time for its counterpart, so its
    // own `kind` hides the outer one.
    const keptAs = (kind: keyof typeof KEPT_BACK) => {
      const { does, from, takaOf } = KEPT_BACK[kind]
      // Lines with nothing of this kind drop out, so the count of people covers those concerned,
      // with the largest amount first.
      const kept = paid
        .map(line => ({ ...line, taka: takaOf(line) }))
        .filter(({ taka }) => taka)
        .toSorted((one, other) => other.taka - one.taka)
      const total = formatTaka(sumOf(kept, ({ taka }) => taka))
      const whom = who?.name ?? plural(kept.length, 'person', 'people')
      const told = `**${total}** ${does} ${from} ${whom} with ${salaries}`
      const points = pointsOf(
        kept,
        ({ name, taka, attendance }) =>
          `${name}: ${formatTaka(taka)}${kind === 'away' && attendance ? ` for ${daysText(attendance)}` : ''}`,
        page,
      )
      // No lines means that nothing was found, which the caller words itself. One person gets a
      // single sentence, and everybody gets a heading with points.
      return { total, lines: !kept.length ? [] : who ? [`${told}: see ${page}.`] : [`${told}:`, ...points] }
    }
    const { does, from } = KEPT_BACK[kind]
    const kept = keptAs(kind)
    // “and from Sumi?” may mean all of it
    const inAll = who && !what ? paid.map(line => `From the pay of ${who.name}, ${cutText(line)}.`) : []
    const isCut = takenOffIn(paid) > 0
    // If anything at all is cut, the person's full breakdown leads. Otherwise it follows the
    // sentence that nothing is kept back. Questions on loans also get the other direction,
    // advances given beside repayments or the reverse, and the note on what is left to pay.
    const said = [
      ...(isCut ? inAll : []),
      ...(kept.lines.length
        ? kept.lines
        : [`Nothing ${does} ${from} ${who?.name ?? 'anybody'} with ${salaries}: see ${page}.`]),
      ...(kind === 'loan' || kind === 'given'
        ? [...keptAs(kind === 'given' ? 'loan' : 'given').lines, await restOfLoans(work)]
        : []),
      ...(isCut ? [] : inAll),
      ...(kind === 'all' && kept.lines.length ? [`In all, that is ${takenOffText(paid)}.`] : []),
      ...(what === 'tax' && !who && kept.lines.length && (isToCome || due)
        ? [`It ${isToCome ? 'has' : 'had'} to be paid to the government by ${shortDate(depositedBy)}.`]
        : []),
      ...(toDeposit
        ? [
            toDeposit.taka
              ? `By the books, **${formatTaka(toDeposit.taka)}** of the tax of approved salaries is still to be deposited.`
              : 'By the books, the tax of all approved salaries is deposited.',
          ]
        : []),
    ]
    // A person's answer reads as one paragraph, and so do two parts, such as "Nothing is kept back
    // for a loan" with the note on the books. Lists need their line breaks. `found` is left out
    // when there is no amount.
    return {
      text: said.join(who || said.length === 2 ? ' ' : '\n'),
      ...(kept.lines.length && { found: kept.total }),
    }
  },
})

/** The same of several months, by their approved sheets. */
async function keptDuring(
  work: Work,
  when: Days,
  { does, from, takaOf }: (typeof KEPT_BACK)[keyof typeof KEPT_BACK],
  who?: { id: string; name: string },
): Promise<Found> {
  const { why, sheets, notIn } = await paidSheets(work, when)
  if (why) return { text: why }
  // The employee record is looked up anew in each month, since every sheet comes with its own
  // list. A month without the person still gets its line, with zero.
  const months = sheets.map(({ month, emps, lines }) => {
    const profile = emps.find(({ person }) => person === who?.id)
    const theirs = lines.filter(({ id }) => !who || id === profile?.id)
    return { month, taka: sumOf(theirs.map(inWords), takaOf) }
  })
  const total = formatTaka(sumOf(months, ({ taka }) => taka))
  return {
    text: [
      `**${total}** ${does} ${from} ${who?.name ?? 'all'} with the salaries that are approved ${when.label}:`,
      ...months.map(
        ({ month, taka }) =>
          `- ${work.link(monthYear(month), 'compliance.salary', { m: month, view: 'month' })}: ${formatTaka(taka)}`,
      ),
      ...notIn,
    ].join('\n'),
    found: total,
  }
}

async function restOfLoans(work: Work) {
  const told =
    'What is still to be paid back isn’t in the salaries: the books have it, where the advance was entered there.'
  // Whoever may not open the books is told whom to ask instead.
  const seesBooks = work.whoMay('acc.overview.get').includes(work.me.id)
  return seesBooks ? told : `${told} Ask ${await bookkeepers(work)}.`
}

type Line = ReturnType<typeof inWords<SentMonth['lines'][number]>>

/**
 * `does`, `from` and the name are joined into one sentence, "is cut from the pay of 3 people", so
 * the wording must fit that order. 'given' runs the other way and therefore says "to". `takaOf`
 * must return a number, and zero leaves the line out of the list. The keys have to cover each
 * value of `what`, as `run` looks them up directly.
 */
const KEPT_BACK = {
  all: { does: 'is cut', from: 'from the pay of', takaOf: (line: Line) => takenOffIn([line]) },
  away: {
    ...{ does: 'is cut for days away or late', from: 'from the pay of' },
    // The second argument narrows the sum to attendance, where `all` leaves it out to count each
    // kind.
    takaOf: (line: Line) => takenOffIn([line], ['away']),
  },
  tax: { does: 'is kept back for tax', from: 'from the pay of', takaOf: ({ tax }: Line) => typedTaka(tax) },
  loan: {
    ...{ does: 'is kept back for a loan or an advance', from: 'from the pay of' },
    takaOf: ({ loan }: Line) => typedTaka(loan),
  },
  given: { does: 'is given as an advance', from: 'to', takaOf: advanceIn },
  fund: {
    ...{ does: 'is kept back for a provident fund', from: 'from the pay of' },
    takaOf: ({ employeePf }: Line) => typedTaka(employeePf),
  },
}
