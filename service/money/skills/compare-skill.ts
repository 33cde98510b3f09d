/*
 * Compares sales, costs or profit between stretches of time and words how they differ. The skill’s
 * hears turns some sentences straight into values; run then picks the times: two that were named,
 * those around a single one, or a row of months. For each time it reads the booked amount,
 * corrects it for costs that are booked once a month and for salaries still to come, and from
 * these figures tells the difference, the extremes and the average. Questions about which kinds of
 * cost rose or fell leave run early for costsThatMoved, which sets two times side by side, account
 * by account.
 */
import {
  addDays,
  daysBetween,
  MONTH_ABBR,
  monthEnd,
  monthStart,
  monthsAfter,
  shortDate,
} from '../../../model/dates'
import { accountLabel, isPay } from '../../../model/money/chart'
import type { DrillSpec } from '../../../model/money/drill'
import { SOLD_ACCOUNTS } from '../../../model/money/invoices'
import { sumOf } from '../../../model/numbers'
import { monthsOf as monthsWithin } from '../../../model/periods'
import { type Poisha, poisha } from '../../../model/poisha'
import { plural, pluralWord } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { WITHOUT } from '../../kernel/left-out'
import { pointsOf } from '../../kernel/points'
import { daysOfMoney, type Found, oneOf, skill, someForm, Unclear, type Work } from '../../kernel/skill'
import { COSTS, costsCalled, costsMeant, notKeptApart, someCosts } from './costs-called'
import { linesToSort, OF_RESULT } from './lines-to-sort'
import { costsOfMonth, isPartOfMonth } from './once-a-month'
import { partyMeant } from './party-meant'
import {
  beforeBooks,
  costsLeftOut,
  costsOfKind,
  during,
  EVERY_KIND,
  hasSalaries,
  leftOutNext,
  monthMeant,
  namesOfCosts,
  notInBooks,
  WHY_MORE_OR_LESS,
} from './result-skills'
import { lacksPay, onceIn, salariesToCome, withSalaries } from './salaries-to-come'
import { taka } from './taka'

/**
 * Both days belong to the time, which is why lengths are counted as daysBetween plus 1. The days
 * are text with the year first, so they can be compared with < and > as they are.
 */
interface Days {
  from: string
  to: string
}

/** "Did we sell more to Jamuna in December?", "Jamuna r kache bikri" */
const SOLD_TO = new RegExp(
  [
    '(?<=(?<!\\p{L})(?:sales|sell|sold|revenue)(?: more| less)? (?:to|from) )[\\p{L}\\p{M}\\d][\\p{L}\\p{M}\\d .&-]{1,40}?(?= (?:in|on|for|during|between|this|last|and|than|compared|by|go|went|up|down)(?!\\p{L})|[?.!]*$)',
    '(?<!\\S)[\\p{L}\\p{M}\\d]{2,40}(?=(?: ?(?:er|r)| ?এর|ের|র) (?:kachh?e|কাছে) (?:\\S+ ){0,4}(?:bikri|bech|বিক্রি|বেচ))',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "Profit bigger", "business better": how it is compared, and no kind of cost */
const ONLY_COMPARES = writtenSo(
  '^(?:(?:doing|earn(?:ed)?|mak(?:e|ing)|made|money|business|better|worse|higher|lower|bigger|larger|greater|smaller|more|less|expensive|costlier|cheaper|difference|good|bad|costs?|expenses?|profits?|loss|sales|revenue|income|turnover',
  '|la[bv]h?|lokshan|khoroch|bikri|besh?i|kom|লাভ|লোকসান|খরচ|বিক্রি|আয়|বেশি|কম)(?:\\s+|$))+$',
)
/** "What costs went up this month", "kon khoroch barse" */
const WHICH_COSTS =
  /(?<![\p{L}\p{M}])(?:(?:which|what)(?: kinds? of| of (?:our|the))? (?:costs|expenses)|(?:(?:kon|কোন) ){1,2}(?:kh[ao]r[ao]ch|khate|খরচ|খাতে)(?:gul[ao]|গুল[োা])?)(?![\p{L}\p{M}])/iu
/**
 * Read twice: in hears for a first question, and in next for one that follows another answer,
 * where the time may come from that earlier question.
 */
const COSTS_MOVED = writtenSo(
  '^(?:which|what)(?: kinds? of| of (?:our|the))? (?:costs?|expenses?) (?:(?:have|are|has|is) )?(?:went|gone|going|rose|risen|increased|grew|fell|dropped|decreased|higher|lower|up|down)(?!\\p{L})',
  // "gato mashe kon khate khoroch shobcheye beshi barse"
  '|(?<![\\p{L}\\p{M}])(?:kon|কোন) (?:khate?|kh[ao]r[ao]ch|খাতে?|খরচ)(?![\\p{L}\\p{M}]).* (?:b[ae]r|kom|বাড়|বেড়|কম)(?:e|ে)?(?:s|chh?|l|ছ|ল)[\\p{L}\\p{M}]*[^\\p{L}\\p{M}]*$',
)
/** "What costs less than it did last month?", "what got cheaper?" */
const CHEAPER =
  /^(?:what|which)(?:['’]s| is| has)? (?:(?:costs?|costing)(?: us)? (?:less|more)|(?:got|gotten|became|become|getting) (?:cheaper|dearer|costlier|more expensive|less expensive))(?!\p{L})/iu
/**
 * Captures the earlier time, which hears passes on as other. “What costs more than it did in
 * October?” gives “October”; a question without such an ending still counts as one about moved
 * costs, just without other.
 */
const THAN_IT_DID = new RegExp(
  `^(?:what|which) costs? (?:us )?(?:less|more) than (?:it|they) (?:did|was|were|cost)(?: in)? (last month|(?:${MONTH_ABBR.join('|')})[a-z]*)[^\\p{L}\\p{N}]*$`,
  'iu',
)
/** What people sell by, and the books don't know. */
const SOME_SALES =
  /(?<![\p{L}\p{M}])(?:online|website|facebook|export|local|retail|wholesale|showroom|অনলাইন|পাইকারি|খুচরা)(?= (?:sales?|revenue|bikri|বিক্রি)(?![\p{L}\p{M}]))/iu

/**
 * The patterns handed to someForm below are read while this object is being built, so SOLD_TO,
 * WHICH_COSTS and SOME_SALES must be declared above it. Those that hears uses, such as TWO_MONTHS
 * and GOES_UP, may stand further down, as they are read only when a question comes in.
 */
export const compare = skill({
  name: 'money_compare',
  title: 'Compare months or years',
  module: 'money',
  by: 'acc.report.get',
  asked: [
    'Are our sales going up?',
    'Did our costs go up?',
    'Did our costs go up {when}?',
    'Compare the sales of {when} and {other}',
    'Compare {when} with {other}',
    'Profit {when} vs {other}',
    'What is the difference in costs between {when} and {other}?',
    'Sales {when} vs {other}',
    'Did we sell more in {when} than in {other}?',
    'Did we earn more in {when} than in {other}?',
    'Did we spend more on {what} in {when} than in {other}?',
    'Was {when} better than {other}?',
    'Were our costs higher in {when} than in {other}?',
    'Which costs went up {when}?',
    'Which expenses are higher {when}?',
    '{when} কোন খরচ বেড়েছে?',
    'What was our best month?',
    'Did we lose money in any month?',
    'Are we making profit every month?',
    'Are we spending more than we earn?',
    'Which month had the highest costs?',
    'Which month had the most sales?',
    'Sales by month',
    'Average sales per month',
    'How much do we spend per month on average?',
    'How much do we earn on average each month?',
    'Compare the sales to a customer in {when} and {other}',
    'Did we sell more to a customer in {when} than in {other}?',
    'প্রতি মাসে গড়ে কত খরচ হয়?',
    'প্রতি মাসে গড়ে কত আয় হয়?',
    'Profit of each month',
    'কোন মাসে লাভ বেশি হয়েছে?',
    'কোন মাসে সবচেয়ে বেশি খরচ হয়েছে?',
    '{when} কোন মাসে সবচেয়ে বেশি খরচ হয়েছে?',
    'আগের মাসের চেয়ে বিক্রি কি বেড়েছে?',
  ],
  // The patterns are tried from the narrowest meaning to the widest, and the first that fits
  // decides. Undefined means that none of them fits, or that a part of the sentence couldn’t be
  // placed.
  hears(text) {
    if (COSTS_MOVED.test(text) || CHEAPER.test(text)) {
      const [, other] = THAN_IT_DID.exec(text) ?? []
      // “What costs less than it did last month?” gives this month beside last month. Without a
      // captured time both are left open, and run chooses them.
      return { kinds: 'which costs', ...(other && { when: 'this month', other }) }
    }
    const [, rising = ''] = GOES_UP.exec(text) ?? []
    // “Is the rent going up?” captures “rent”. The words must name a known kind of cost; otherwise
    // the sentence falls through to the patterns below.
    if (costsCalled(rising).length) return { about: 'costs', what: rising, by: 'each_month' }
    const [, does, noun] = ON_AVERAGE.exec(text) ?? []
    const each = does ?? noun
    // The first letters of the captured word decide, and the order of the two tests matters:
    // “spend” also begins with s, so costs must be tested before sales. “Revenue”, “turnover” and
    // “income” become sales; “earn”, “make” and “profit” fall to profit.
    if (each)
      return {
        about: /^(?:sp|co|ex)/i.test(each) ? 'costs' : /^[srti]/i.test(each) ? 'sales' : 'profit',
        by: 'each_month',
        what: '',
      }
    // A word right before “costs” lands in kind, a cost named by itself in cost: “electricity
    // costs” fills the first, “our rent this month with last month” the second.
    const [, kind = '', named = '', customer, cost = '', when = '', second = ''] = TWO_MONTHS.exec(text) ?? []
    const about = /^(?:profit)/i.test(named) ? 'profit' : /^(?:cost|expense)/i.test(named) ? 'costs' : 'sales'
    const what = cost || (about === 'costs' ? kind : '')
    const isKnown = what && costsCalled(what).length
    // “The month before” has a meaning here only beside “this month” or “last month”. After a
    // month’s name BEFORE holds nothing, so other stays empty and hears gives up.
    const other = /before$/i.test(second) ? BEFORE[when.toLowerCase()] : second
    // A cost named by itself must be known, or the question would silently become one about sales,
    // the default of about.
    if (!when || !other || (cost && !isKnown)) return undefined
    // “Online sales” keeps “online”, so that run can say that the books don’t tell those apart.
    // Words such as “total” or “our” narrow nothing and are dropped.
    const sort = about === 'sales' && !ALL_SALES.test(kind) ? kind : ''
    return {
      about,
      ...(isKnown && { what }),
      ...(customer && { customer }),
      ...(sort && { sort }),
      when,
      other,
    }
  },
  next: (text, before) =>
    COSTS_MOVED.test(text)
      ? { skill: 'money_compare', values: { kinds: 'which costs', when: before.when ?? 'last month' } }
      : WHY_MORE_OR_LESS.test(text)
        ? { skill: 'money_compare', values: { ...before, why: 'reason' } }
        : withoutSome(text, before),
  // The second time is dropped, as run would otherwise compare just the two times and not look at
  // by.
  byMonth: ({ other: _, ...before }) => ({ skill: 'money_compare', values: { ...before, by: 'each_month' } }),
  takes: {
    // first, as what is left out is nothing that they compare
    without: someForm('the kinds of cost that are left out, such as “without salaries”', WITHOUT),
    about: oneOf('what is compared; without it, sales', {
      profit: [
        'profit',
        'profitable',
        'make money',
        'money did we make',
        'earn',
        'more than we earn',
        'lose',
        'loss',
        'labh',
        'lav',
        'lokshan',
        'লাভ',
        'আয়',
        'লোকসান',
      ],
      costs: ['costs', 'spend', 'spent', 'expenses', 'expensive', 'costlier', 'cheaper', 'khoroch', 'খরচ'],
      sales: ['sales', 'sell', 'sold', 'revenue', 'bikri', 'বিক্রি'],
    }),
    what: someCosts('the kind of cost, such as “electricity”, where they compare one'),
    customer: someForm('the customer, where they compare what one bought', SOLD_TO),
    sort: someForm('which sales, such as “online”', SOME_SALES),
    kinds: someForm('where they ask which kinds of cost rose or fell', WHICH_COSTS),
    by: oneOf('where they ask for one month of several, or for each', {
      each_month: [
        'which month',
        'best month',
        'worst month',
        'any month',
        'each month',
        'every month',
        'by month',
        'per month',
        'monthly',
        'month wise',
        'proti mashe',
        'প্রতি মাসে',
        'average',
        'gore',
        'গড়ে',
        'kon mash',
        'kon mashe',
        'কোন মাস',
        'কোন মাসে',
      ],
    }),
    why: oneOf('where they ask why it is more or less', {
      reason: ['reason', 'why did', 'why is', 'karon', 'কারণ'],
    }),
    when: daysOfMoney('the first time; without it, the last six months'),
    other: daysOfMoney('the time it is compared with; without it, the one before'),
  },
  // The steps build on each other: first what is counted, then the times, then one figure for each
  // time, and last the sentences. A name that can’t be placed ends the run before any amounts are
  // read.
  async run(
    work,
    {
      about = 'sales',
      what: typed = '',
      customer = '',
      without: except = '',
      sort,
      kinds,
      by,
      why,
      when,
      other,
    },
  ) {
    if (kinds) return costsThatMoved(work, when ?? (await monthMeant(work)), other)
    // What was typed counts as no kind when it means all costs, is just a word of comparing, or is
    // part of what is left out. In “costs without salaries”, “salaries” must not become the one
    // cost that is compared.
    const what =
      EVERY_KIND.test(typed) || ONLY_COMPARES.test(typed) || (typed && except.includes(typed)) ? '' : typed
    // Leaving costs out changes costs or profit, but not sales, so it is ignored for sales and for
    // a customer.
    const leftOut = except && !customer && (what || about !== 'sales') ? costsLeftOut(work, except) : []
    const meant = what ? costsMeant(work, what) : COSTS.map(({ code }) => code)
    const accounts = meant.filter(code => !leftOut.includes(code))
    if (!accounts.length)
      throw new Unclear('what', {
        question: `The books have no costs called “${what}”. Which are they?`,
        options: [],
      })
    // A named cost wins over a customer, and a customer over about. hears relies on this: for “our
    // rent this month with last month” it hands over about as sales.
    const compared = what ? 'costs' : customer ? 'sales' : about
    const buyer = customer ? await partyMeant(work, customer, 'customer') : undefined
    if (customer && !buyer)
      return {
        text: `I can’t find a customer called “${customer}” in the books, so there is nothing to compare.`,
      }
    // Two times with the same first day don’t count as two, and the question is then handled as if
    // only the first was named. A time that runs from an earlier month until today is split into
    // its months, not set beside its neighbours.
    const asked =
      other && when && other.from !== when.from
        ? [when, sameIn(other, when)]
        : when && !by && !isUntilNow(work, when)
          ? timesAround(work, when)
          : // "Revenue in October", "which month was the best?"
            await monthsOf(work, when && monthStart(when.from) === monthStart(when.to) ? undefined : when)
    const before = await Promise.all(asked.map(time => beforeBooks(work, time)))
    // Times for which beforeBooks has an answer are left out, and the first such answer is kept to
    // explain why. Only when no time is left does it become the whole reply.
    const times = asked.filter((_, place) => !before[place])
    const notKept = before.find(one => one !== undefined)
    if (notKept && !times.length) return notKept
    const hasPay = compared !== 'sales' && [...accounts, ...leftOut].some(isPay)
    const concerned =
      compared === 'costs' ? accounts : buyer ? [] : compared === 'sales' ? SOLD_ACCOUNTS : OF_RESULT
    const spent = what ? await spentOn(work, what, accounts, times) : undefined
    // a week in which they are booked would seem to cost four times as much as another
    const ofMonth =
      hasPay && !what ? await Promise.all(times.map(time => costsOfMonth(work, time, leftOut))) : []
    // Sales are summed with sign -1 and costs with 1. For profit, costs that are left out are
    // added back: a profit of 100 with 30 of salaries left out becomes 130. Where costs are
    // compared, accounts has already lost them.
    const amountIn = async (time: Days) => {
      if (buyer) return totalIn(work, time, { accounts: SOLD_ACCOUNTS, sign: -1, party: buyer.id })
      if (compared === 'costs') return totalIn(work, time, { accounts, sign: 1 })
      const spared = leftOut.length ? await totalIn(work, time, { accounts: leftOut, sign: 1 }) : 0
      return poisha((await resultOf(work, time, compared)) + spared)
    }
    const figures = await Promise.all(
      times.map(async (time, place) => {
        const monthly = ofMonth[place]?.total ?? 0
        const amount = spent?.totals[place] ?? (await amountIn(time))
        // Costs booked for a whole month are taken out of a shorter time. They lower costs but
        // raise profit: with 80 of them, costs of 100 become 20, and a profit of 50 becomes 130.
        const booked = poisha(amount + (compared === 'profit' ? monthly : -monthly))
        // Salaries still to come are added for a named cost or for full months. For part of a
        // month they would bring back what was just taken out, and when pay is left out they have
        // no place here.
        const isCounted = hasPay && !leftOut.some(isPay) && (what || !isPartOfMonth(time))
        const toCome = isCounted ? await salariesToCome(work, time) : []
        // Salaries to come add to costs and lessen profit, hence the sign. An undefined result
        // means that nothing was added; the booked amount then stands and isn’t called “about”.
        const whole = withSalaries(
          booked,
          hasSalaries(accounts) ? toCome : [],
          compared === 'profit' ? -1 : 1,
        )
        const lacks = await notInBooks(work, time, { accounts: concerned, toCome })
        const isAbout = whole !== undefined
        const isPart = !isAbout && hasSalaries(accounts) && lacksPay(toCome)
        const without = isAbout
          ? ` ${onceIn(toCome)}, ${taka(booked)} without them`
          : isPart
            ? ' without its salaries'
            : ''
        return { ...time, amount: whole ?? booked, lacks, without, isAbout, isPart }
      }),
    )
    // These follow the order of asked: the time named first, or the newest where the times were
    // chosen here. The difference below is always the first less the second.
    const [first = poisha(0), second = poisha(0)] = figures.map(({ amount }) => amount)
    const name = spent
      ? `Spent on ${spent.names}`
      : buyer
        ? `Sales to ${buyer.name}`
        : { sales: 'Sales', profit: 'Profit', costs: 'Costs' }[compared]
    // "last 12 months", of which the books have eight
    const { books_from } = await work.ask('acc.ahead.get')
    // Tells that fewer months are shown than were asked for because the books begin later.
    const isCut = when && !other && times.length > 2 && when.from < books_from
    const lacks = new Set([
      ...(isCut ? [`The books begin on ${shortDate(books_from)}.`] : []),
      ...figures.flatMap(one => one.lacks),
    ])
    // a month that still runs may be the highest by now, never the lowest, and what it earns isn't known yet
    const over = figures.filter(({ to }) => to < work.today)
    // For profit a running month can’t be the highest either, as its costs may still come.
    const [most] = inOrder(compared === 'profit' ? over : figures)
    const least = inOrder(over).at(-1)
    const listed = inOrder(figures)
    // Compares amounts, not times. If a running month beats the extremes of the finished ones, the
    // sentence must say “Of those that are over”.
    const isOfAll = most?.amount === listed[0]?.amount && least?.amount === listed.at(-1)?.amount
    // One finished time that lacks something is enough to keep quiet about highest and lowest, as
    // what is missing could change their order.
    const isKnown = times.length > 2 && over.length > 0 && !over.some(one => one.lacks.length)
    const whole = over.filter(one => !one.lacks.length)
    // quarters and years are of several months
    const isOfMonths = whole.every(({ from, to }) => from === monthStart(from) && to === monthEnd(to))
    // Counts calendar months, not times: two full years of 1,200 and 2,400 are 24 months, so the
    // average is 150 a month, not 1,800. The lower bound of 1 keeps the division from failing when
    // nothing is complete.
    const months = sumOf(whole, ({ from, to }) => monthsWithin(from.slice(0, 7), to.slice(0, 7)).length)
    const average = poisha(Math.round(sumOf(whole, ({ amount }) => amount) / Math.max(1, months)))
    // With exactly two times one sentence is chosen, in this order: too few days are over,
    // salaries are missing, or the difference itself. What is lacking comes last, without what the
    // answer about the books’ beginning already said.
    return {
      text: [
        ...(why ? ['Why it is more or less, I can’t tell. This is how much it was:'] : []),
        ...(sort && compared === 'sales'
          ? [`The books don’t keep ${sort} sales apart, so these are all of them.`]
          : []),
        ...notKeptApart(work, what),
        `${name}${leftOut.length ? ` without ${namesOfCosts(leftOut)}` : ''}, by the ${work.link('books', 'money.reports', { kind: 'pl' })}:`,
        ...figures.map(
          one =>
            `- ${nameOf(work, one)}: ${one.isAbout ? 'about ' : ''}**${taka(one.amount)}**${one.without}`,
        ),
        ...(notKept ? [`${notKept.text} So I can’t tell whether that is more.`] : []),
        ...(times.length === 2
          ? [
              tooEarly(work, times) ??
                (figures.some(({ isPart }) => isPart)
                  ? 'Without those, the two can’t be compared yet:'
                  : differenceText(poisha(first - second), second, lacks.size > 0)),
            ]
          : []),
        ...(isKnown && most && least && most.amount !== least.amount
          ? [
              `${isOfAll ? '' : 'Of those that are over, '}${nameOf(work, most)} was the highest, ${nameOf(work, least)} the lowest.`,
            ]
          : []),
        ...(times.length > 2 && whole.length > 1 && isOfMonths
          ? [
              `**${taka(average)}** a month on average, of those that are over${whole.length < over.length ? ' and lack nothing' : ''}.`,
            ]
          : []),
        ...(ofMonth.some(({ accounts }) => accounts.length)
          ? ['Salaries, rent and power are for a whole month, so they aren’t counted for less.']
          : []),
        ...[...lacks].filter(text => !notKept?.text.startsWith(text.replace(/\.$/, ''))),
      ].join('\n'),
      found: taka(first),
    }
  },
})

/** "Costs month by month", "without salaries" */
function withoutSome(
  text: string,
  { about, what, customer, without: leftOut, ...before }: Record<string, unknown>,
) {
  // Carries on an earlier comparison with some costs left out. It answers only if that was about
  // costs or profit as a whole; for one kind of cost, one customer or sales it gives undefined.
  const without = leftOutNext(text, leftOut)
  const isOfAll = !what || EVERY_KIND.test(String(what)) || ONLY_COMPARES.test(String(what))
  return without && isOfAll && !customer && (about === 'costs' || about === 'profit')
    ? { skill: 'money_compare', values: { ...before, about, without } }
    : undefined
}

/** Each kind of cost beside what it was before, those that rose the most first. */
async function costsThatMoved(work: Work, when: Days, other?: Days): Promise<Found> {
  // The times end up newest first on each path, as the code below takes the first as now and the
  // second as before. With one time named, it stands beside the one before it.
  const since = !other && isUntilNow(work, when) ? lastBesideFirst(work, when) : undefined
  // "november er cheye december e": whichever is named first, the later one rose or fell
  const times =
    since ??
    [when, other ?? (timesAround(work, when).at(-1) as Days)].toSorted((one, next) =>
      next.from.localeCompare(one.from),
    )
  // Both times must be in the books. Unlike in run, one that isn’t ends the answer, as a cost
  // can’t be said to have moved from nothing.
  for (const time of times) {
    const before = await beforeBooks(work, time)
    if (before) return before
  }
  // Salaries missing from either time count for both, and a set keeps the same sentence from being
  // told twice.
  const lacks = new Set(
    (await Promise.all(times.map(time => salariesToCome(work, time)))).flatMap(toCome =>
      toCome.map(({ text }) => text),
    ),
  )
  const toSort = await Promise.all(
    times.map(time =>
      linesToSort(
        work,
        time,
        COSTS.map(({ code }) => code),
      ),
    ),
  )
  // without the salaries of one, all pay would seem to have moved
  const accounts = COSTS.flatMap(({ code }) => (lacks.size && isPay(code) ? [] : code))
  const [now, then] = await Promise.all(
    times.map(({ from, to }) => {
      const spec = { accounts, from, to, sign: 1 as const, hwm: Number.MAX_SAFE_INTEGER, label: '' }
      return work.ask('acc.drill.summary', spec, 'account')
    }),
  )
  // An account without a row in a time had no costs then, so a cost that is new or has ended still
  // shows up as moved, from or to zero.
  const amountOf = (one: typeof now, account: string) =>
    one?.rows.find(({ key }) => key === account)?.value_p ?? poisha(0)
  const moved = accounts
    .map(code => {
      const [amount, before] = [amountOf(now, code), amountOf(then, code)]
      return { name: accountLabel(code), amount, before, more: amount - before }
    })
    .filter(({ more }) => more)
    .sort((one, other) => other.more - one.more)
  const page = work.link('books', 'money.reports', { kind: 'pl' })
  const line = ({ name, amount, before }: (typeof moved)[number]) =>
    `${name}: **${taka(amount)}**, before that ${taka(before)}`
  // An empty half is still mentioned, as “No cost is higher.”, so that it doesn’t look forgotten.
  const part = (title: string, found: typeof moved) =>
    found.length ? [`**${title}:**`, ...pointsOf(found, line, page)] : [`No cost is ${title.toLowerCase()}.`]
  const [days, earlier] = times.map(time => nameOf(work, time))
  return {
    text: [
      `Costs of ${days}, beside ${earlier}, by the ${page}:`,
      ...part(
        'Higher',
        moved.filter(({ more }) => more > 0),
      ),
      ...part(
        'Lower',
        moved.filter(({ more }) => more < 0),
      ),
      ...lacks,
      ...toSort.flat(),
    ].join('\n'),
  }
}

/**
 * Has an alternative at its outermost level, so it must stand inside a group wherever it is put
 * into a pattern. The letters after the short name let “Nov” and “November” both fit.
 */
const A_MONTH = `(?:(?:in|of) )?(?:${MONTH_ABBR.join('|')})[a-z]*(?: 20\\d\\d)?|(?:this|last) month`
/**
 * "Compare the sales of November and December", "our rent this month with last month": both months, not the time from one to the
 * other.
 */
const TWO_MONTHS = new RegExp(
  `^(?:compare|difference (?:in|of|between)) (?:the |our )?(?:(?:([a-z]+) )?(sales|revenue|profit|costs?|expenses) (?:to ([\\p{L}\\p{M}\\d .&-]{2,40}?) )?|([a-z]+) )??(?:(?:for|between|in) )?(${A_MONTH}) (?:and|with|to|vs\\.?) (${A_MONTH}|the month before)[^\\p{L}\\p{N}]*$`,
  'iu',
)
const MONTHLY = '(?:on average|monthly|(?:a|per|each|every|in a) month)'
/** "How much do we spend on average a month?": all of it, and not what people earn */
const ON_AVERAGE = new RegExp(
  `^(?:(?:how much|what) do we (spend|sell|earn|make) ${MONTHLY} ${MONTHLY}|(?:what(?:'s| is| are) )?(?:our |the )?average monthly (?=(?:costs?|expenses|spending|sales|revenue|turnover|income|profit)\\W*$)([a-z]+))\\W*$`,
  'i',
)
/** "Is the rent going up?": each month beside the others */
const GOES_UP =
  /^(?:is|are) (?:(?:the|our) )?([\p{L} ]{3,30}?) (?:going|getting) (?:up|down|higher|lower|more expensive|cheaper)[^\p{L}]*$/iu
/** "The total sales" */
const ALL_SALES = /^(?:|our|the|all|total|overall|company|monthly|net|gross)$/i
const BEFORE: Record<string, string> = { 'this month': 'last month', 'last month': 'the month before last' }

/**
 * Sorts a copy: figures must keep its order, as the lines of the answer and the first and second
 * amounts depend on it. Equal amounts stay in the order they came.
 */
const inOrder = <One extends { amount: Poisha }>(figures: One[]) =>
  [...figures].sort((one, other) => other.amount - one.amount)

/** A month that lacks something, such as its salaries, may be no better than the other in the end. */
function differenceText(more: Poisha, than: Poisha, isOpen: boolean) {
  if (!more) return isOpen ? 'Both are the same so far.' : 'Both are the same.'
  // 120 after 100 is 20 more, so 20.0%. A share of zero or of a loss says nothing, nor does one of
  // a fall from profit into loss, so these get no percentage.
  const percent = than > 0 && than + more >= 0 ? ` (${((100 * Math.abs(more)) / than).toFixed(1)}%)` : ''
  const difference = `The first is ${taka(poisha(Math.abs(more)))} ${more > 0 ? 'higher' : 'lower'}${percent}`
  // Ends in a colon while something is open, because what is lacking is listed further down.
  return `${difference}${isOpen ? ' so far, which isn’t final:' : '.'}`
}

/** "Are we doing better than last year?", on 12 January */
function tooEarly({ today }: Work, times: Days[]) {
  // Counts the days of each time that have passed, today included: on 12 January this year has 12,
  // last year all of its days.
  const [first = 0, second = 0] = times.map(({ from, to }) => daysBetween(from, to < today ? to : today) + 1)
  const place = times.findIndex(({ to }) => to >= today)
  // With no running time place is -1, which picks a pair too, but the check of place below then
  // discards it.
  const [over, whole] = place ? [second, first] : [first, second]
  return place >= 0 && over < whole * LONG_ENOUGH
    ? `Only ${plural(over, 'day')} of the ${place ? 'second' : 'first'} ${pluralWord(over, 'is', 'are')} over, so it can’t be compared with all of the other yet.`
    : undefined
}
/**
 * Beside a month of 31 days the limit is 24.8, so 24 days are too few and 25 are enough.
 */
const LONG_ENOUGH = 0.8

/** A month beside last year is beside that month of it: a whole year is always more. */
function sameIn(year: Days, time: Days): Days {
  // A year here is any run of twelve calendar months: its first month moved on by 12 must be the
  // month after its last.
  const isYear = monthStart(year.from, 12) === monthStart(year.to, 1)
  // Only a later time that touches fewer than twelve months is matched to a part of the year.
  // Anything else is compared with the year as given.
  if (!isYear || time.from <= year.to || monthStart(time.from, 11) <= monthStart(time.to)) return year
  const [from, to] = [monthsAfter(time.from, -12), monthsAfter(time.to, -12)]
  // March 2026 beside 2025 becomes March 2025. Beside 2024 it would also lead to March 2025, which
  // isn’t in that year, so the whole of 2024 stays.
  return to <= year.to && from >= year.from ? { from, to } : year
}

/** "November 2026", "1 Jan 2026 to 24 Dec 2026" */
const nameOf = (work: Work, time: Days) => during(work, time).replace(/^(?:in|from|on) /, '')

const MOST = 6

/** The newest first, as far as the books go back: the running one may be the best of them. */
async function monthsOf(work: Work, when?: Days): Promise<Days[]> {
  const { books_from } = await work.ask('acc.ahead.get')
  // Without a time this reaches from the running month back through the six before it.
  const { from, to } = when ?? { from: monthStart(work.today, -MOST), to: work.today }
  const months: Days[] = []
  let first = monthStart(to < work.today ? to : work.today)
  // The first month is added before any check, so the list is never empty. Later ones need just
  // their last day within the time and the books, so a month that is partly covered is taken
  // whole.
  do {
    // The running month also gets its real last day, which lies ahead. run tells finished months
    // by that day being before today.
    months.push({ from: first, to: monthEnd(first) })
    first = monthStart(first, -1)
  } while (monthEnd(first) >= from && monthEnd(first) >= books_from)
  return months
}

/** "The last three months", "since last month": how each of them stands beside the others */
const isUntilNow = ({ today }: Work, { from, to }: Days) =>
  to === today && from === monthStart(from) && from < monthStart(today)

/** "Which costs grew since December?", on 4 February: January beside December, as rent is booked once a month. */
function lastBesideFirst({ today }: Work, { from }: Days): Days[] {
  const last = monthStart(today, -1)
  // On 4 February, “since December” gives January and December. “Since January” would set January
  // beside itself, so the month before it is taken.
  return [last, from < last ? from : monthStart(last, -1)].map(first => ({
    from: first,
    to: monthEnd(first),
  }))
}

/** "More than in October?" may ask about November, "how was October?" about September: both stand beside it. */
function timesAround({ today }: Work, { from, to }: Days): Days[] {
  const isMonth = from === monthStart(from) && to === monthEnd(from)
  const beside = (steps: -1 | 0 | 1): Days => {
    const first = monthStart(from, steps)
    if (isMonth) return { from: first, to: monthEnd(first) }
    // Months differ in length and move by the calendar, other times by their own number of days:
    // the 8th to the 14th stands beside the 1st to the 7th and the 15th to the 21st.
    const days = steps * (daysBetween(from, to) + 1)
    return { from: addDays(from, days), to: addDays(to, days) }
  }
  // Newest first, without times that haven’t begun. A running month thus leaves two, itself and
  // the one before, which run compares as a pair.
  return [beside(1), beside(0), beside(-1)].filter(time => time.from <= today)
}

/**
 * Reads one line of the profit and loss report, the group of revenue or the profit. A report
 * without that line counts as zero.
 */
async function resultOf(work: Work, { from, to }: Days, about: 'sales' | 'profit'): Promise<Poisha> {
  const { lines } = await work.ask('acc.report.get', 'pl', { from, to })
  return lines.find(({ key }) => key === (about === 'sales' ? 'g:rev' : 'profit'))?.values_p[0] ?? poisha(0)
}

const totalIn = async (work: Work, { from, to }: Days, of: Pick<DrillSpec, 'accounts' | 'sign' | 'party'>) =>
  (
    await work.ask(
      'acc.drill.summary',
      { ...of, from, to, hwm: Number.MAX_SAFE_INTEGER, label: '' },
      'account',
    )
  ).total_p

/** The same kind in all times: where the bills of one don't tell gas apart, all utilities are compared. */
async function spentOn(work: Work, what: string, accounts: string[], times: Days[]) {
  // If one month’s bills tell gas apart and another’s don’t, the names differ, and whole is used
  // for all times. Otherwise gas alone would be set beside all utilities.
  const found = await Promise.all(times.map(time => costsOfKind(work, what, accounts, time)))
  const isAlike = new Set(found.map(({ names }) => names)).size === 1
  const told = isAlike ? found : found.map(({ whole }) => whole)
  return { names: told[0]?.names ?? what, totals: told.map(({ total }) => total) }
}
