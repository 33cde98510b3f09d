/*
 * Answers what part of all costs, or of the revenue, a kind of cost makes up over some days.
 * Patterns in English and Bangla pick the kind out of a question; the run then fetches the booked
 * costs, that kind's total, the salaries still to come and the profit and loss lines together.
 * Salaries that the books lack are added to part and whole alike before dividing, so that both
 * stand on the same footing.
 */
import { MONTH_ABBR, MONTH_NAMES } from '../../../model/dates'
import { poisha } from '../../../model/poisha'
import { upperFirst } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { inPoisha } from '../../kernel/figure'
import { daysOfMoney, needed, oneOf, skill } from '../../kernel/skill'
import { COSTS, costsCalled, costsMeant, notKeptApart, someCosts } from './costs-called'
import {
  beforeBooks,
  costsOf,
  costsOfKind,
  during,
  hasSalaries,
  monthMeant,
  notInBooks,
} from './result-skills'
import { onceIn, salariesToCome, withSalaries } from './salaries-to-come'
import { taka } from './taka'

/**
 * One word, or two where the rest of the pattern needs them. The second can't be a whole word such
 * as “in” or “last”, which would begin the time, but “office insurance” passes, as a letter
 * follows its “in”.
 */
const KIND =
  '(?<what>[\\p{L}\\p{M}]+(?: (?!(?:in|for|on|during|since|of|last|this)(?!\\p{L}))[\\p{L}\\p{M}]+)??)'
const OUR_REVENUE =
  '(?:(?:our |the |all |total |company |monthly )*(?:revenue|sales|turnover|income)|(?:all )?what we (?:earn|make|sell|take in))'
const TIME = `(?:(?:${[...MONTH_NAMES, ...MONTH_ABBR].join('|')})(?: 20\\d\\d)?|(?:last|this) (?:month|quarter|year))(?:['’]?s)?`
/** "December costs", "last year's costs", "the costs in December" */
const OUR_COSTS = `(?:${OUR_REVENUE}|(?:our |the |all |total |company |monthly |${TIME} )*(?:costs?|expenses?|spending|money)|(?:all )?what we (?:spend|pay))(?: (?:in|of|for) ${TIME})?`
/**
 * Revenue words stand beside those for costs, so that the same forms catch both questions;
 * OF_REVENUE tells them apart afterwards.
 */
const COSTS_IN_BANGLA =
  '(?:(?:amader|mot|total|আমাদের|মোট) )*(?:khoroch(?:er)?|খরচের?|(?:revenue|sales?|bikri|বিক্রি)(?: ?(?:er|r|র|এর))?)'
const PERCENT_IN_BANGLA =
  '(?:koto|কত) ?(?:%|percent|parcent|sh?ot[ao]ngsh?o?|bh?ag|vag|শতাংশ|পারসেন্ট|পার্সেন্ট|ভাগ)'
/** "How much of our costs is rent?", "beton mot khorocher koto percent?" */
const SHARES = [
  `(?:how much|how many percent|(?:what|which) (?:share|part|portion|percent(?:age)?|%)) of ${OUR_COSTS} (?:is|are|was|were|goes?|went)(?: (?:to|on|into|for))?(?: (?:the|our))? ${KIND}(?= (?:in|for|on|during|since|last|this)(?!\\p{L})|[^\\p{L}\\p{N}]*$)`,
  `how much (?:do|did) we (?:spend|pay) (?:on|for) ${KIND} (?:compared (?:to|with)|against|vs\\.?) ${OUR_REVENUE}(?!\\p{L})`,
  `what (?:share|part|portion|percent(?:age)?|%) (?:is|are|was|were) (?:the |our )?${KIND} of ${OUR_COSTS}(?!\\p{L})`,
  `(?<![\\p{L}\\p{M}])${KIND} ${COSTS_IN_BANGLA} ${PERCENT_IN_BANGLA}`,
  `${COSTS_IN_BANGLA} ${PERCENT_IN_BANGLA} ${KIND}`,
].map(form => new RegExp(form.normalize('NFKC'), 'iu'))

const OF_REVENUE = writtenSo(
  `(?<!\\p{L})(?:of|to|with|against|vs\\.?) ${OUR_REVENUE}(?!\\p{L})`,
  '|(?<![\\p{L}\\p{M}])(?:revenue|sales|bikri|বিক্রি)(?: ?(?:er|r|র|এর))? (?:koto|কত)',
)

/**
 * Anchored at both ends: “total expenses” fits, “rent expenses” doesn't.
 */
const ALL_COSTS = writtenSo('^(?:(?:all|our|the|total) )*(?:costs?|expenses?|spending|khoroch|খরচ)$')

export const shareOfCosts = skill({
  name: 'money_share',
  title: 'Look what part of all costs or of the revenue something is',
  module: 'money',
  by: 'acc.drill.summary',
  asked: [
    'How much of our costs is {what} {when}?',
    'What percent of our expenses is {what} {when}?',
    '{what} মোট খরচের কত শতাংশ?',
  ],
  // Several forms can match with different words; the first that names a known cost wins, and
  // without one the skill doesn't take the question.
  hears(text) {
    const said = SHARES.flatMap(form => form.exec(text)?.groups?.what ?? [])
    const what = said.find(one => costsCalled(one).length)
    return what ? { what, ...(OF_REVENUE.test(text) && { of: 'revenue' }) } : undefined
  },
  takes: {
    what: needed(someCosts('the kind of cost, such as “rent”'), 'Which costs?'),
    when: daysOfMoney('the days; without it, the last month that the books hold'),
    of: oneOf('what it is a part of; without it, all costs', {
      revenue: ['revenue', 'sales', 'turnover', 'income', 'bikri', 'বিক্রি', 'বিক্রির'],
    }),
  },
  async run(work, { what, when: named, of }) {
    const when = named ?? (await monthMeant(work))
    const before = await beforeBooks(work, when)
    if (before) return before
    // Only against revenue: all costs as a part of all costs would be 100% whatever the books
    // hold.
    const isOfAll = of !== undefined && ALL_COSTS.test(what)
    const accounts = isOfAll ? COSTS.map(({ code }) => code) : costsMeant(work, what)
    if (!accounts.length) return costsOf(work, what, when)
    const { from, to } = when
    const spec = { accounts: COSTS.map(({ code }) => code), from, to, sign: 1 as const, label: '' }
    const [{ total_p: booked }, { names, total }, toCome, { lines }] = await Promise.all([
      work.ask('acc.drill.summary', { ...spec, hwm: Number.MAX_SAFE_INTEGER }, 'account'),
      costsOfKind(work, what, accounts, when),
      salariesToCome(work, when),
      work.ask('acc.report.get', 'pl', { from, to }),
    ])
    // Undefined when no salaries lack or the cost of one isn't known; the booked total then
    // stands.
    const ofPay = hasSalaries(accounts) ? withSalaries(total, toCome, 1) : undefined
    const part = ofPay ?? total
    const days = during(work, when)
    const earned = lines.find(({ key }) => key === 'g:rev')?.values_p[0] ?? 0
    // Against all costs, salaries to come count even if the kind is rent: 20,000 of 100,000 booked
    // is 20.0%, but with 60,000 to come it is 12.5%. Revenue gains nothing from them, so there
    // only the part decides whether the answer mentions them.
    const all = of ? ofPay : withSalaries(booked, toCome, 1)
    const whole = of ? poisha(earned) : (all ?? booked)
    // Also catches a missing revenue line, read as 0 above, and keeps the division from a zero or
    // negative whole.
    if (whole <= 0) return { text: `No ${of ? 'revenue is' : 'costs are'} recorded ${days}.` }
    const share = `${((100 * part) / whole).toFixed(1)}%`
    const sums = `${taka(part)} of ${all === undefined || of ? '' : 'about '}${taka(whole)}`
    return {
      text: [
        ...notKeptApart(work, what),
        `${isOfAll ? 'All costs' : upperFirst(names)}: **${share}** of ${of ? 'the revenue' : 'all costs'} ${days}, ${sums}${all === undefined ? '' : ` ${onceIn(toCome)}`}.`,
        ...(await notInBooks(work, when, { accounts: spec.accounts, toCome })),
      ].join('\n'),
      found: share,
      figures: { main: inPoisha(part), rate: null },
    }
  },
})
