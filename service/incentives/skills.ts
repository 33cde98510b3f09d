/*
 * Answers questions about incentives asked in words: what somebody earned, whether it is paid,
 * what a month comes to, which questions are open; it also proposes the approval of a month. A
 * skill pairs sample questions with the values taken from them and a run that reads through
 * work.ask and returns text or, for an approval, an act. The two skills about one person pass
 * follow-up questions to each other through next, and share earnedIn, paidLine and standsOf.
 * Patterns handed straight to a skill stand above it; those read only inside its functions may
 * stand below, as the module has loaded by then.
 */
import { dayOfMoment, monthLater, monthYear, shortDay } from '../../model/dates'
import { hasEarned, type IncentiveStatement } from '../../model/incentives/statement'
import { formatTaka } from '../../model/money-text'
import { joinNames } from '../../model/names'
import { sumOf } from '../../model/numbers'
import { lowerFirst, plural } from '../../model/words'
import { UNMISTAKABLE_MONTH, writtenSo } from '../assistant'
import { pointsOf } from '../kernel/points'
import { Refusal } from '../kernel/refusal'
import {
  act,
  type Found,
  needed,
  oneOf,
  paidMonth,
  type Skill,
  skill,
  somebody,
  someForm,
  someMonth,
  type Work,
} from '../kernel/skill'
import { whereOpen } from '../kernel/where-open'
import { ableNamed } from '../people'

/** "Koto percent pai ami?", "do I get anything on repeat orders?": not what was earned, but what brings it */
const RULES = writtenSo(
  '(?<!\\p{L})(?:how many (?:more )?(?:sales?|customers?|orders?|deals?)(?= .*(?:need|have to|must|for the bonus))|per ?cent(?:age)?|(?:need|have) to sell|must i sell|rules?|rates?|slabs?|(?:per|for (?:an?|one|each|every|the|repeat)) (?:\\S+ ){0,3}?(?:sales?|orders?|deals?|customers?|pieces?)|(?:on|for) (?:repeat|second|old|new) (?:orders?|customers?|sales?)|(?:if|when) (?:(?:an?|the|my|our|their|his|her) )?\\S+ (?:\\S+ )?(?:cancels?|takes?|buys?|orders?|pays?|rates?))(?!\\p{L})',
  '|[\\d০-৯] ?%|(?<!\\p{L})how (?:is|are|does|do)(?!\\p{L}).{0,80}(?:worked out|calculated|counted|work)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:ki ?vabe|kemne|niyom|hisab hoy|koto ?ta? (?:order|sale|customer)|koy ?ta (?:order|sale|customer)|(?:ek ?ta|proti(?:ta)?|notun|repeat|abar) (?:\\S+ ){0,2}?(?:order|sale|customer)|(?:bikri|sell|sale|বিক্রি|সেল) (?:korle|করলে)|bechh?le|beche|বেচলে|কীভাবে|কিভাবে|নিয়ম|শতাংশ|পার্সেন্ট|হিসাব হয়|(?:কয়টা|কতটা|একটা|প্রতি(?:টা)?|নতুন|রিপিট) (?:\\S+ ){0,2}?(?:অর্ডার|সেল|কাস্টমার))',
)

/** "How much commission will I get for Farzana Boutique?", "farzana boutique er jonno koto commission pabo": that customer */
const FOR_CUSTOMER = writtenSo(
  "(?<=^(?:how much|what)(?:['’]?s| is| was)? (?:my )?(?:commission|incentive)s? (?:(?:will|do|did|would) i (?:get|earn|make) )?(?:for|from|on) (?:the )?(?:(?:sale|order|deal) (?:to|with|of|from) )?)",
  `(?!(?:the|this|last|next|my|an?|one|each|every|all|repeat|new|old|today|yesterday|sales?|orders?|deals?|\\p{L}+ month)(?!\\p{L})|${UNMISTAKABLE_MONTH})[\\p{L}\\p{M}.&' ]{3,50}?(?=(?:['’]s)?(?: (?:sale|order|deal))?[^\\p{L}\\p{M}]*$)`,
  `|^(?!(?:ei|gato|goto|amar|এই|গত|আমার)(?![\\p{L}\\p{M}])|${UNMISTAKABLE_MONTH})[\\p{L}\\p{M}.&' ]{3,50}?(?=(?: ?(?:er|r|এর|ের|র) (?:jonno|order e|জন্য)| theke| থেকে) (?:(?:ami|আমি) )?(?:koto|কত)(?: (?:taka|টাকা))? (?:commission|incentive|কমিশন|ইনসেনটিভ))`,
)

/**
 * Whole words only: the lookarounds refuse a neighbouring letter, so the "me" in "commerce"
 * doesn't count. Combining marks are refused as well, since a Bangla vowel sign is a mark and not
 * a letter.
 */
const OWN = /(?<![\p{L}\p{M}])(?:i|my|me|ami|amar|আমি|আমার)(?![\p{L}\p{M}])/iu

/**
 * Its run tries the narrowest answer first: a customer, then the rules, then the statement of a
 * month. A customer to whom no line belongs lets the next way have its turn, so a misheard name
 * still ends in an ordinary answer.
 */
const earned = skill({
  name: 'incentives_earned',
  title: 'Look up somebody’s incentives',
  module: 'incentives',
  by: 'inc.statement',
  asked: [
    'How much commission did I earn in {month}?',
    'What commission does {who} get for {month}?',
    'Show my incentive statement of {month}',
    'What incentives did {who} earn in {month}?',
    'How is my commission worked out?',
    '{month} মাসে আমার কমিশন কত?',
    'আমি কত ইনসেনটিভ পেয়েছি?',
    'My commission {month}',
    'How much incentive do I get for {month}?',
    '{who} এর কমিশন কত?',
    '{month} আমি কত কমিশন পাব?',
    '{who} কত ইনসেনটিভ পেয়েছে?',
    'Did I earn a bonus for my sales?',
    'Why is my commission so low?',
    'How much commission do I get for the sale to {customer}?',
  ],
  // Text before and after the name is matched by lookarounds, so the first entry of the match is
  // the bare name. Without a match the empty list leaves customer undefined, and nothing is
  // returned.
  hears(text) {
    const [customer] = FOR_CUSTOMER.exec(text) ?? []
    return customer ? { customer } : undefined
  },
  takes: {
    who: somebody('whose; without it, their own'),
    own: someForm('only where they say that it is their own', OWN),
    month: paidMonth('the month; without it, this one'),
    customer: someForm('only what the sale to this customer brings', FOR_CUSTOMER),
    rules: someForm('only where they ask by which rules, or for how much of a sale, in their words', RULES),
  },
  next: (text, before) => (WHEN_PAID.test(text) ? { skill: 'incentives_paid', values: before } : undefined),
  // who falls back on the asker, so the rest treats both alike and needs isOwn only for the
  // wording and for whether to add what others earned.
  async run(work, { who = work.me, own, month: named, rules, customer }) {
    // Where no line fits the customer this is undefined, and the question goes on to the ways
    // below.
    const sale = customer && (await earnedFor(work, who, customer))
    if (sale) return sale
    // rulesNow knows only what is in force today. For any month but this one the question goes on
    // to the statement, whose lines belong to that month.
    if (rules && (!named || named === thisMonth(work))) return rulesNow(work)
    const month = named ?? thisMonth(work)
    const statement = await work.ask('inc.statement', month, who.id)
    const { total, lines, name } = statement
    const isOwn = who.id === work.me.id
    const page = work.link('the statement', 'incentives.statement', { month, name: who.id })
    const whose = isOwn ? 'You' : work.person(who.id, name)
    // Tested by lines and not by total: lines that cancel out, such as 300 and -300, are still
    // listed, with a sum of 0.
    if (!lines.length) {
      // "how much commission will I get?" early in a month: what waits for them is that of the last ones
      const before =
        named && named !== thisMonth(work) ? [] : await earnedIn(work, who.id, monthsAgo(work, 1, 2))
      // whoever earns none may ask about those who do
      const others = isOwn && !own && !before.length ? await othersEarned(work, month) : []
      return {
        text: [
          `${whose} earned no incentives in ${monthYear(month)}${month === thisMonth(work) ? ' yet' : ''}: see ${page}. What brings some stands in ${work.link('Incentives', 'incentives.home')}.`,
          ...(before.length ? ['Before that:', ...pointsOf(before, one => paidLine(work, one), page)] : []),
          ...others,
        ].join('\n'),
      }
    }
    // A line without a customer is named by its part, and filter drops an empty text, so no stray
    // comma is left.
    return {
      text: [
        `${whose} earned **${formatTaka(total)}** of incentives in ${monthYear(month)}, before tax. ${standsOf(work, statement)}`,
        ...pointsOf(
          lines,
          line =>
            `${[line.customer || line.partLabel, line.text].filter(Boolean).join(', ')}: ${formatTaka(line.amount)}`,
          page,
        ),
      ].join('\n'),
      found: formatTaka(total),
      isWritten: true,
    }
  },
})

/** Of the last months, as it may be paid much later; nothing where no sale to them brought any. */
async function earnedFor(work: Work, who: { id: string; name: string }, called: string) {
  // This month and the two before it, newest first, without those whose total is 0.
  const statements = await earnedIn(work, who.id, monthsAgo(work, 0, 1, 2))
  // by the name of their business as well
  const known = (await whereOpen(work.ask('leads.find.list', called))) ?? []
  // Two ways to fit a line are tried for each statement: a customer spelled exactly like one of
  // the leads found for the spoken name, else whatever work.called finds among the customers on
  // the lines. If no leads can be read, known is empty and the second way decides alone. Each line
  // keeps its statement, from which its month and state are worded.
  const found = statements.flatMap(statement => {
    const named = statement.lines.filter(({ customer }) => known.some(({ name }) => name === customer))
    const lines = named.length
      ? named
      : work.called(statement.lines, ({ customer }) => customer ?? '', called)
    return lines.map(line => ({ statement, line }))
  })
  if (!found.length) return undefined
  // Each line gets a point of its own, so one customer may come up several times: lines of 200 for
  // March and 300 for April give two points and 500 as found.
  return {
    text: pointsOf(
      found,
      ({ statement, line }) =>
        `${[line.customer, line.text].filter(Boolean).join(', ')}: **${formatTaka(line.amount)}**, for ${monthYear(statement.month)}. ${standsOf(work, statement)}`,
      work.link('Incentives', 'incentives.home'),
    ).join('\n'),
    found: formatTaka(sumOf(found, ({ line }) => line.amount)),
    isWritten: true as const,
  }
}

/** "What do I get for one uniform order?", "commission koto percent" */
async function rulesNow(work: Work) {
  const { schemes } = await work.ask('inc.home', '')
  const page = work.link('Incentives', 'incentives.home')
  // flatMap filters and unfolds at once: a scheme gives one entry, or none if it has nothing in
  // live or its status isn't Active. Testing live here also lets its fields be spread without a
  // further check.
  const inForce = schemes.flatMap(({ name, status, live }) =>
    live && status === 'Active' ? [{ name, ...live }] : [],
  )
  // An empty list needs a sentence of its own, as the heading would otherwise announce rules and
  // list none.
  return {
    text: inForce.length
      ? [
          'These rules for incentives hold now:',
          ...pointsOf(
            inForce,
            ({ name, audience, summary }) => `**${name}**, for ${lowerFirst(audience)}: ${summary}`,
            page,
          ),
        ].join('\n')
      : `No rules for incentives that cover you hold now: see ${page}.`,
    isWritten: true as const,
  }
}

/**
 * Gives lines to spread into an answer, and an empty list where there is nothing to tell, so
 * callers need no check of their own.
 */
async function othersEarned(work: Work, month: string) {
  const all = await whereOpen(work.ask('inc.statements', month))
  // A total of 0 drops out, while a negative one stays and lowers the sum: 500, 0 and -200 make
  // two points and 300 in all.
  const others = all?.people.filter(({ total }) => total) ?? []
  // Testing all as well narrows its type, as its payWithSalary is read for each point below.
  if (!all || !others.length) return []
  const sum = sumOf(others, ({ total }) => total)
  return [
    `What others get for ${monthYear(month)}, as far as you can see, **${formatTaka(sum)}** in all:`,
    ...pointsOf(
      others,
      one =>
        `${work.person(one.id, one.name)}, ${formatTaka(one.total)}: ${lowerFirst(standsOf(work, { ...one, month, payWithSalary: all.payWithSalary }))}`,
      work.link('Incentives', 'incentives.home'),
    ),
  ]
}

/** "When do I get it?", "kobe pabo eta" */
const WHEN_PAID = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:${[
    'when (?:do|will|can|did) (?:i|we|s?he|they) (?:get|have|receive) (?:it|that|this|the money)',
    '(?:when (?:is|was|will) (?:it|that|this)(?: be)?|(?:is|was) (?:it|that|this)) paid(?: out)?(?: (?:already|yet))?',
    '(?:(?:eta|ota|taka ?ta|এটা|ওটা|টাকাটা) )?(?:kobe|kokhon|কবে|কখন) (?:pabo?|pai|dibe|debe|পাবো?|দিবে|দেবে)(?: (?:eta|ota|taka ?ta|এটা|ওটা|টাকাটা))?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/**
 * Asks for all the months at once and keeps their order. One refused month fails the whole, and so
 * a refusal reaches forWhoeverSees instead of passing for a month without earnings.
 */
async function earnedIn(work: Work, person: string, months: string[]) {
  const statements = await Promise.all(months.map(month => work.ask('inc.statement', month, person)))
  // Of ordinary amounts only 0 is dropped. A negative total stays, as it is still to be taken off.
  return statements.filter(({ total }) => total)
}

/**
 * Keeps the order of ago: in March, 0, 1 and 2 give March, February and January.
 */
const monthsAgo = (work: Work, ...ago: number[]) => ago.map(months => monthLater(thisMonth(work), -months))

/**
 * The day of payment goes before standsOf, which knows no day and could say only that it is paid.
 * The sentence follows a colon, hence its small first letter.
 */
const paidLine = (work: Work, one: IncentiveStatement) =>
  `${monthYear(one.month)}, ${formatTaka(one.total)}: ${lowerFirst(one.paidAt ? `Paid on ${shortDay(dayOfMoment(one.paidAt), true)}.` : standsOf(work, one))}`

/**
 * The order of the checks matters: the salary decides whatever the status, then an open month is
 * told apart by whether it has ended, then an approved total by its sign. Approved with 500 gets
 * its sentence from STANDS; approved with -200 comes off later earnings.
 */
function standsOf(
  work: Work,
  {
    month,
    total,
    status,
    payWithSalary,
  }: Pick<IncentiveStatement, 'month' | 'total' | 'status' | 'payWithSalary'>,
) {
  if (payWithSalary) return 'It comes with that month’s salary.'
  // Months are zero-padded year and month as text, so comparing the texts follows the calendar.
  if (status === 'Open' && month < thisMonth(work))
    return 'The month is over, and waits to be approved: it is paid after that.'
  return status === 'Approved' && total < 0 ? 'It comes off what is earned next.' : STANDS[status]
}

/**
 * The sentence for each status where none of the exceptions in standsOf applies. A status without
 * an entry would put "undefined" into an answer, unless type checks stop it first.
 */
const STANDS = {
  Open: 'It still adds up: it is paid once the month is over and approved.',
  Approved: 'It is approved, and not paid yet.',
  Paid: 'It is paid.',
}

/**
 * Without a month it looks at three, because payment comes after a month has ended and been
 * approved: the money asked about may well be that of an earlier month.
 */
const paid = skill({
  name: 'incentives_paid',
  title: 'Look whether incentives were paid',
  module: 'incentives',
  by: 'inc.statement',
  asked: [
    'When do I get my commission?',
    'Was my commission of {month} paid?',
    'Has {who} got the commission of {month}?',
    'আমার কমিশনের টাকা কবে পাব?',
    '{month} মাসের কমিশন কি দেওয়া হয়েছে?',
  ],
  takes: {
    who: somebody('whose; without it, their own'),
    month: paidMonth('the month; without it, the last three'),
  },
  // Only the person goes along. The month stays behind, and incentives_earned takes the current
  // one where none is given.
  next: (text, { who }) =>
    HOW_MUCH_THEN.test(text) ? { skill: 'incentives_earned', values: { who } } : undefined,
  async run(work, { who = work.me, month }) {
    const months = month ? [month] : monthsAgo(work, 0, 1, 2)
    // Inside run this hides the skill of the same name. What it holds is in the order of months,
    // newest first.
    const earned = await earnedIn(work, who.id, months)
    const page = work.link('Incentives', 'incentives.home')
    const whose = who.id === work.me.id ? 'you' : who.name
    // The months are sorted for the sentence, oldest first. Only the asker gets the others as
    // well: for the month they named, else for the last one, the newest that can have been
    // approved.
    if (!earned.length) {
      // whoever leads sellers asks when theirs is paid
      const others =
        who.id === work.me.id ? await othersEarned(work, month ?? monthLater(thisMonth(work), -1)) : []
      return {
        text: [
          `There is nothing to pay ${whose} for ${joinNames(months.toSorted().map(monthYear), 'or')}: see ${page}.`,
          ...others,
        ].join('\n'),
      }
    }
    // The general sentence leads, as no point can name a day that is still to come; the points
    // then tell how far each month has got.
    return {
      text: [
        'A month is approved once it is over, and paid after that. No day is set for it.',
        ...pointsOf(earned, one => paidLine(work, one), page),
      ].join('\n'),
      found: plural(earned.length, 'month'),
    }
  },
})

/** "When do I get my commission?", "and how much will it be?", "কত পাব এই মাসে" */
const HOW_MUCH_THEN = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:how much(?: (?:is|will|do|would|does|it|i|he|she|get|be|there|that))*|(?:(?:ami|আমি) )?(?:koto|কত)(?: (?:taka|টাকা))? (?:pa|পা)[\\p{L}\\p{M}]+)[^\\p{L}\\p{M}]*$',
)

/** "Who got no commission?", "kar commission nai" */
const EARNED_NONE = new RegExp(
  "(?<!\\p{L})who .*(?:no|nothing in|not? (?:get|earn) any|n['’]?t (?:get|earn)(?: any)?) (?:commissions?|incentives?)(?!\\p{L})|(?<!\\p{L})earn(?:ed)? nothing(?!\\p{L})|(?:commission|incentive|কমিশন|ইনসেনটিভ) (?:kichui |কিছুই )?(?:pay ?|পায় ?)?(?:nai|nei|ni|নাই|নেই|নি)(?![\\p{L}\\p{M}])".normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Two helpers do the work: earnedByAll for a single month, unpaidOf for what is owed over several.
 * Inside run a local month hides this skill's name.
 */
const month = skill({
  name: 'incentives_month',
  title: 'Look what a month of incentives comes to',
  ofOne: 'incentives_earned',
  module: 'incentives',
  by: 'inc.statements',
  asked: [
    "Summarise this month's incentives",
    'Who earned the most commission in {month}?',
    'How much do we pay in incentives for {month}?',
    'Are the incentives of {month} approved?',
    'Total commission of {month}',
    '{month} মাসের মোট কমিশন কত?',
    'Incentives of {month}',
    'Who gets commission for {month}?',
    '{month} কে কত কমিশন পেয়েছে?',
    'সবার কমিশন কত {month}?',
  ],
  othersAsked: someForm('only where they ask who earned none, in their words', EARNED_NONE),
  takes: {
    month: paidMonth('the month; without it, this one'),
    about: oneOf(
      'where they ask whether it is approved, which the last month may be, or what is still to be paid',
      {
        approved: ['approve', 'অনুমোদন'],
        unpaid: ['have to pay', 'need to pay', 'to be paid', 'owe', 'dite hobe', 'baki', 'দিতে হবে', 'বাকি'],
      },
    ),
  },
  async run(work, { about, month: named }) {
    // With a month named, the same question gets the list of that month, whose first line tells
    // whether it is approved.
    if (about === 'unpaid' && !named) return unpaidOf(work)
    // Without a named month, about can only be "approved" here. It then means the last month,
    // since one that still runs can't be approved: in April it looks at March.
    const month = named ?? monthLater(thisMonth(work), about ? -1 : 0)
    const found = await earnedByAll(work, month)
    // An empty month is the final answer only if it was asked for by name.
    if (found.people.length || named) return found
    // "how much do we pay in commissions?" on the third of a month
    const before = await earnedByAll(work, monthLater(month, -1))
    // Both texts are shown, so that the empty month isn't passed over in silence; found and people
    // are those of the earlier month.
    return before.people.length ? { ...before, text: `${found.text}\n${before.text}` } : found
  },
})

/**
 * Both results carry people, as run tells an empty month by its length.
 */
async function earnedByAll(work: Work, month: string) {
  // The total is shown as inc.statements gives it, not summed again over the people kept below.
  const { total, locked, ended, approvedBy, ...all } = await work.ask('inc.statements', month)
  const people = all.people.filter(hasEarned)
  const page = work.link('Statements', 'incentives.statements', { month })
  const ids = people.map(({ id }) => id)
  if (!people.length)
    return {
      text: `Nobody earned incentives in ${monthYear(month)}, as far as you can see in ${page}.`,
      people: ids,
    }
  // locked is asked before ended, as an approved month has ended too. approvedBy has to be text:
  // an empty one adds nothing, while undefined would be printed as a word. Who may approve is
  // looked up only for a month that waits for it.
  const stands = locked
    ? `approved${approvedBy && ` by ${approvedBy}`}`
    : ended
      ? `ready to be approved by ${await ableNamed(work, 'inc.approve')}`
      : 'still running'
  return {
    text: [
      `Incentives of ${monthYear(month)} come to **${formatTaka(total)}** for ${plural(people.length, 'person', 'people')}, before tax. The month is ${stands}.`,
      ...pointsOf(people, one => `${work.person(one.id, one.name)}: ${formatTaka(one.total)}`, page),
    ].join('\n'),
    found: formatTaka(total),
    people: ids,
  }
}

/** What still adds up isn't to be paid yet, nor is what nobody approved. */
async function unpaidOf(work: Work): Promise<Found> {
  // Counts back from last month and leaves this one out: index 0 shifts by -1 and index 11 by -12,
  // so in March it runs from February back to the March of a year ago.
  const ago = Array.from({ length: 12 }, (_, months) => monthLater(thisMonth(work), -1 - months))
  const months = await Promise.all(ago.map(month => work.ask('inc.statements', month)))
  // Months paid with the salary drop out whole. Of the others, a statement counts if it is
  // approved and above 0, as a negative one comes off later earnings: of 500 approved, -200
  // approved and 300 paid, only the 500 is owed. Each gets its month added, which its point names.
  const unpaid = months.flatMap(({ month, people, payWithSalary }) =>
    payWithSalary
      ? []
      : people.flatMap(one => (one.status === 'Approved' && one.total > 0 ? [{ ...one, month }] : [])),
  )
  const total = formatTaka(sumOf(unpaid, one => one.total))
  // These months are listed after the rest but stay out of total, which holds approved amounts
  // only. Months without earnings aren't mentioned, as there is nothing in them to approve.
  const open = months.filter(({ locked, people }) => !locked && people.some(hasEarned))
  const page = work.link('Statements', 'incentives.statements')
  return {
    text: [
      unpaid.length
        ? `**${total}** of incentives is approved and not paid yet, before tax:`
        : `No approved incentives of the last 12 months wait to be paid: see ${page}.`,
      ...pointsOf(
        unpaid,
        one => `${work.person(one.id, one.name)}, ${monthYear(one.month)}: ${formatTaka(one.total)}`,
        page,
      ),
      ...open.map(one => `${monthYear(one.month)} waits to be approved: ${formatTaka(one.total)}.`),
    ].join('\n'),
    found: total,
  }
}

const questions = skill({
  name: 'incentives_questions',
  title: 'Look which questions about incentives are open',
  module: 'incentives',
  by: 'inc.disputes',
  asked: [
    'Which statements have open questions?',
    'Who asks about their commission?',
    'Are there questions about incentives?',
    'কমিশন নিয়ে কার প্রশ্ন আছে?',
    'Did anybody complain about their incentive?',
    'কেউ কি কমিশন নিয়ে আপত্তি করেছে?',
  ],
  takes: {},
  async run(work) {
    // Renamed to open, since questions is also the name of this skill.
    const { questions: open } = await work.ask('inc.disputes', 'open')
    const page = work.link('Questions', 'incentives.disputes')
    if (!open.length)
      return { text: `No question about incentives waits for an answer, as far as you can see in ${page}.` }
    return {
      text: [
        `${plural(open.length, 'question')} about incentives ${open.length === 1 ? 'waits' : 'wait'}:`,
        ...pointsOf(
          open,
          one =>
            `${work.person(one.person, one.name)}, ${monthYear(one.month)}${one.late ? ', for more than 7 days' : ''}: ${one.question}`,
          page,
        ),
      ].join('\n'),
      found: plural(open.length, 'question'),
      isWritten: true,
    }
  },
})

/**
 * Approves nothing by itself: run reads the month and gives back an act that holds the call to
 * make.
 */
const approve = skill({
  name: 'incentives_approve',
  title: 'Approve a month of incentives',
  module: 'incentives',
  by: 'inc.approve',
  asked: [
    'Approve the incentives of {month}',
    'Approve the commission of {month}',
    '{month} মাসের কমিশন অনুমোদন করো',
  ],
  takes: { month: needed(someMonth('the month'), 'Which month?') },
  async run(work, { month }) {
    const { total, people, locked, ended } = await work.ask('inc.statements', month)
    const name = monthYear(month)
    // approveMonth refuses an approved month and a running one too; asking here gives a plain
    // answer instead of an act bound to fail. Other obstacles, such as an earlier month that comes
    // first, are left to it.
    if (locked) return { text: `The incentives of ${name} are approved already.` }
    // The first possible day is built as text, from the next month and "-01": for March it is the
    // first of April.
    if (!ended)
      return {
        text: `${name} isn’t over yet: its incentives can be approved from ${shortDay(`${monthLater(month, 1)}-01`, true)}. See what they come to so far in ${work.link('Statements', 'incentives.statements', { month })}.`,
      }
    // The total goes along with the month as the figure that was shown. approveMonth compares such
    // a figure with a fresh sum and refuses where they differ, so amounts that moved in between
    // aren't approved unread.
    return {
      acts: [
        act('inc.approve', [month, total], {
          title: `Approve the incentives of ${name}`,
          details: [
            { k: 'Month', v: name },
            { k: 'People', v: String(people.filter(hasEarned).length) },
            { k: 'Total', v: formatTaka(total) },
          ],
          show: { page: 'incentives.statements', params: { month } },
        }),
      ],
    }
  },
})

/**
 * The first seven characters of the day are its year and month, the form in which months are
 * compared and passed on here.
 */
const thisMonth = ({ today }: Work) => today.slice(0, 7)

/** Of those whom somebody doesn't lead, they see no incentives. */
const forWhoeverSees = (one: Skill): Skill => ({
  ...one,
  // Only run is replaced. It has to return a promise: an error thrown before there is one would
  // pass this catch by.
  run: (work, values) =>
    one.run(work, values).catch(error => {
      // who is missing where nobody was named and the question is about the asker; name is then
      // undefined.
      const { name } = (values.who ?? {}) as { name?: string }
      // Other errors go on unchanged, and so does a notfound without a name, for which the
      // sentence below would have nobody to speak of.
      if (!(error instanceof Refusal && error.code === 'notfound' && name)) throw error
      return {
        text: `You don't see the incentives of ${name}, only your own and those of people whom you lead. Yours are in ${work.link('Incentives', 'incentives.home')}.`,
      }
    }),
})

/**
 * Only the first two take a person, so only they need the wrapper.
 */
export const skills = [...[earned, paid].map(forWhoeverSees), month, questions, approve]
