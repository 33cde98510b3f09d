/*
 * Checks what `workOutMonth` pays under one rule at a time, first in single months and then where
 * sales change after an approval. `company` keeps the sales, the rule and the approvals in memory:
 * `add`, `change` and `publish` alter them in place, `workOut` reads them as they are at the call,
 * and `approve` stores a month's lines with a time. Later months read those stored lines and
 * times, so a test has to approve its months in ascending order and make each finding between the
 * right two approvals. The last big test compares random corrections with a second company that
 * was told the final state at once.
 */
import { expect, test } from 'vitest'
import { laterOf, monthEnd, monthLater } from '../../../model/dates'
import { RULE_KINDS, type RuleKind, type RuleOf, type RulePart } from '../../../model/incentives/rules'
import { emptyAudience, type SchemeBody } from '../../../model/incentives/scheme'
import { sumOf } from '../../../model/numbers'
import type { EarnedLine } from './earned-line'
import type { Earner, MonthEntry, SoldThing } from './month-facts'
import { workOutMonth } from './work-out'

/**
 * At the 10% used below, one payment of this comes to 200, and one of the yearly product to 2,000.
 */
const PRO = { product: 'pro', price: 2000, billing: 'monthly' } as const
const YEAR = { product: 'year', price: 20_000, billing: 'yearly' } as const

/**
 * Applied to one kind at a time by the mapped type below. `Omit` on the whole union would keep
 * only the fields that the kinds have in common.
 */
type Bare<Kind extends RuleKind> = Omit<RuleOf<Kind>, 'id' | 'label'>
type Rule = { [Kind in RuleKind]: Bare<Kind> }[RuleKind]

/**
 * With `timing` set to every payment the 12 months set no limit; they matter in the rows that
 * change `timing` to months. Mode `keep` leaves what was paid for up to the day of a cancellation,
 * while payments dated after it still come off.
 */
const COMMISSION: Bare<'plan_rate'> = {
  ...{ kind: 'plan_rate', rates: { pro: 10, year: 10 }, timing: 'every', months: 12 },
  cancel: { mode: 'keep', days: 0 },
}
/**
 * Cancelling up to and including the 90th day after the first payment takes the 1,000 back.
 */
const DEAL: Bare<'flat_deal'> = {
  kind: 'flat_deal',
  amount: 1000,
  plans: [],
  cancel: { mode: 'clawback', days: 90 },
}
/**
 * `from` is a percentage of the target and `rate` is taka per customer: 0 from 0%, 500 from 50%,
 * 1,000 from 100% and 1,500 from 150%. With a target of 10, the second band begins after five
 * customers.
 */
const BANDS = [0, 50, 100, 150].map((from, at) => ({ from, rate: at * 500 }))
const TIERED: Bare<'tiered'> = {
  kind: 'tiered',
  measure: 'customers',
  target: 10,
  mode: 'marginal',
  tiers: BANDS,
}
/**
 * Measured by revenue, a rate is a percentage. The higher band stands first on purpose to the
 * result: bands have to work in whatever order they are listed. 120,000 comes to 2% of 100,000 and
 * 5% of 20,000, which is 3,000.
 */
const REVENUE: Bare<'tiered'> = {
  ...{ ...TIERED, measure: 'revenue', target: 100_000 },
  tiers: [
    { from: 100, rate: 5 },
    { from: 0, rate: 2 },
  ],
}
/**
 * With `prorataFrom` at null, missing the target pays nothing; at 80, nine of ten pay 90% of
 * 5,000. Going beyond the target adds nothing.
 */
const BONUS: Bare<'target_bonus'> = {
  ...{ kind: 'target_bonus', measure: 'customers', target: 10, amount: 5000, prorataFrom: null },
  ...{ period: 'month', kpiName: '' },
}
/**
 * The pay follows the score's share of the target: 85 of 90 gives 4,722. Below 80% nothing is due,
 * and above 120% the share stops growing, so 120 of 90 pays 6,000. Where lower is better the share
 * is turned round: 24 / 30 is 80%.
 */
const SCORE: Bare<'kpi'> = {
  ...{ kind: 'kpi', name: 'CSAT', target: 90, threshold: 80, maxPct: 120, amount: 5000 },
  lowerIsBetter: false,
}
/**
 * Not paid for each sale: three customers within the two dates, both included, bring the 3,000
 * once. The dates span two months, so a correction in one can move the win to the other.
 */
const CONTEST: Bare<'spif'> = {
  ...{ kind: 'spif', from: '2026-01-10', to: '2026-02-20', plans: [], amount: 3000 },
  ...{ each: false, minCount: 3 },
}
const POOL: Bare<'pool'> = { kind: 'pool', source: 'fixed', amount: 20_000, percent: 10, split: 'equal' }
/**
 * Belongs to January but is due in March, the month in which the stay is fulfilled.
 */
const STAY: Bare<'one_off'> = { kind: 'one_off', amount: 10_000, month: '2026-01', stayUntil: '2026-03-15' }

// Each row has a rule, the month with its sales and score, and the total due when nothing was
// approved before. Without a month it is January 2026.
test.each<[string, Rule, { month?: string; sold?: Partial<SoldThing>[]; score?: number }, number]>([
  ['three customers of ৳2,000 at 10%', COMMISSION, { sold: sold(3) }, 600],
  ['the same customers a month later', COMMISSION, { month: '2026-02', sold: sold(3) }, 600],
  [
    'once they are only paid for at first',
    { ...COMMISSION, timing: 'first' },
    { month: '2026-02', sold: sold(3) },
    0,
  ],
  ['a year that is paid at once', { ...COMMISSION, timing: 'months' }, { sold: sold(1, YEAR) }, 2000],
  [
    'the year after, within 24 months',
    { ...COMMISSION, timing: 'months', months: 24 },
    { month: '2027-01', sold: sold(1, YEAR) },
    2000,
  ],
  [
    'the year after, within 12 months',
    { ...COMMISSION, timing: 'months' },
    { month: '2027-01', sold: sold(1, YEAR) },
    0,
  ],
  ['a product without a rate', COMMISSION, { sold: sold(1, { ...PRO, product: 'new' }) }, 0],
  ['12 customers, each band at its own rate', TIERED, { sold: sold(12) }, 5 * 0 + 5 * 500 + 2 * 1000],
  ['12 customers, all at the top band', { ...TIERED, mode: 'retro' }, { sold: sold(12) }, 12_000],
  ['10 customers reach the band that begins there', { ...TIERED, mode: 'retro' }, { sold: sold(10) }, 10_000],
  ['sales of 1,20,000 over a target of 1,00,000', REVENUE, { sold: sold(6, YEAR) }, 3000],
  ['all of them at the rate above the target', { ...REVENUE, mode: 'retro' }, { sold: sold(6, YEAR) }, 6000],
  ['nine of ten', BONUS, { sold: sold(9) }, 0],
  ['nine of ten, with a share from 80%', { ...BONUS, prorataFrom: 80 }, { sold: sold(9) }, 4500],
  ['twelve of ten', { ...BONUS, prorataFrom: 80 }, { sold: sold(12) }, 5000],
  ['a quarter in its first month', { ...BONUS, period: 'quarter' }, { sold: sold(12) }, 0],
  [
    'a quarter in its last month',
    { ...BONUS, period: 'quarter' },
    { month: '2026-03', sold: sold(12) },
    5000,
  ],
  ['a score of 85 of 90', SCORE, { score: 85 }, 4722],
  ['exactly the least share of the target', SCORE, { score: 72 }, 4000],
  ['below it', SCORE, { score: 71 }, 0],
  ['far better than the target', SCORE, { score: 120 }, 6000],
  ['no score yet', SCORE, {}, 0],
  [
    '30 hours to answer where 24 are the target',
    { ...SCORE, target: 24, lowerIsBetter: true },
    { score: 30 },
    4000,
  ],
  ['more than the most a month', { ...DEAL, cap: 5000 }, { sold: sold(7) }, 5000],
  ['less than the least a month', { ...DEAL, floor: 3000 }, { sold: sold(1) }, 3000],
  ['the third customer of a contest', CONTEST, { sold: sold(3) }, 3000],
  ['one of three outside the contest', CONTEST, { sold: [...sold(2), { paidOn: '2026-01-09' }] }, 0],
  ['who stays until March, in January', STAY, {}, 0],
  ['who stays until March, in March', STAY, { month: '2026-03' }, 10_000],
])('%s', (_what, rule, { month = '2026-01', sold: sales = [], score }, total) => {
  // No score is passed as an empty list, since a score of 0 would be a result and not a missing
  // one.
  expect(totalOf(company({ rule, sales, scores: score === undefined ? [] : [score] }).workOut(month))).toBe(
    total,
  )
})

test('a pot is shared to the last taka, equally or by sales', () => {
  const people = ['one', 'two', 'three'].map(id => ({ id }))
  const pays = (rule: Rule) =>
    people.map(({ id }) =>
      totalOf(company({ rule, people, sales: sold(2, { ...PRO, seller: 'two' }) }).workOut('2026-01'), id),
    )
  // 20,000 doesn't divide by three, so the taka left over go to the first ones and the sum stays
  // exact.
  expect(pays(POOL)).toEqual([6667, 6667, 6666])
  expect(pays({ ...POOL, split: 'contribution' })).toEqual([0, 20_000, 0])
  // The pot is 10% of the two sales of 2,000, which is 400, and again one taka is left over.
  expect(pays({ ...POOL, source: 'revenue' })).toEqual([134, 133, 133])
})

test('who left earns from what was paid until then, and no bonus for staying', () => {
  const people = [{ id: 'one', lastDay: '2026-03-14' }]
  const sales = [{ paidOn: '2026-01-14' }, { paidOn: '2026-01-15' }]
  // The customers pay again on the 14th and the 15th of March. The last day is the 14th, so one
  // payment of 2,000 counts, at 10%.
  expect(totalOf(company({ rule: COMMISSION, people, sales }).workOut('2026-03'))).toBe(200)
  // One day short of the 15th that the rule asks for.
  expect(totalOf(company({ rule: STAY, people }).workOut('2026-03'))).toBe(0)
})

test.each([
  ['on the last day on which it counts', '2026-04-10', -1000],
  ['a day later', '2026-04-11', 0],
])('a customer who cancels %s', (_when, cancelledOn, total) => {
  const deals = company({ rule: DEAL, sales: [{ paidOn: '2026-01-10' }] })
  // March is approved on the 5th of April, before either cancellation is known, so the news
  // belongs to April. Ninety days from the 10th of January end on the 10th of April.
  for (const month of ['2026-01', '2026-02', '2026-03']) deals.approve(month)
  deals.change({ cancelledOn, endedAt: `${cancelledOn}T10:00:00Z` })
  expect(totalOf(deals.workOut('2026-04'))).toBe(total)
  deals.approve('2026-04')
  // below zero, it waits for the next month; and it is taken back once
  expect(
    deals
      .workOut('2026-05')
      .get('one')
      ?.map(({ type, amount }) => [type, amount]) ?? [],
  ).toEqual(total ? [['carried', total]] : [])
})

test('what becomes known after an approval counts in the first open month', () => {
  const late = company({ rule: COMMISSION, sales: [] })
  late.approve('2026-06', '2026-07-05')
  // Paid in June but known five days after June was approved, so its first payment counts in July.
  late.add({ paidOn: '2026-06-28', soldAt: '2026-07-10T10:00:00Z' })
  // The payments of the 28th of June and the 28th of July, 200 each. August then has just its own.
  expect(totalOf(late.workOut('2026-07'))).toBe(400)
  late.approve('2026-07', '2026-08-02')
  expect(totalOf(late.workOut('2026-08'))).toBe(200)

  late.approve('2026-08', '2026-09-02')
  // The end lies before two payments that were already approved, those of the 28th of July and of
  // August. Both come off in one line, and the payment of June stays.
  late.change({ cancelledOn: '2026-07-10', endedAt: '2026-09-20T10:00:00Z' })
  const [back] = late.workOut('2026-09').get('one') ?? []
  expect(back).toMatchObject({ type: 'clawback', amount: -400, cancelledOn: '2026-07-10' })
})

// The sale is of March 2025 and nobody was on before June 2026. The commission therefore covers
// the payments of June and July, while the deal would have been due in a month that earned
// nothing.
test.each([
  ['their payments', COMMISSION, 400],
  ['a new customer', DEAL, 0],
])('an old customer who is written down late earns nothing for the time before: %s', (_what, rule, total) => {
  const late = company({ rule, sales: [], onSince: '2026-06' })
  late.approve('2026-06')
  late.add({ paidOn: '2025-03-10', soldAt: '2026-07-10T10:00:00Z' })
  expect(totalOf(late.workOut('2026-07'))).toBe(total)
})

test('a win that was no win comes off, and returns where the customer stayed after all', () => {
  const deals = company({ rule: DEAL, sales: [{ paidOn: '2026-01-10' }] })
  deals.approve('2026-01')
  deals.change({ reversedOn: '2026-02-06', endedAt: '2026-02-06T10:00:00Z' })
  expect(totalOf(deals.workOut('2026-02'))).toBe(-1000)
  deals.approve('2026-02')
  // No `was` is given here, so that the sale was undone can only be read from the line that
  // February took back. Without that line old and new would look alike and nothing would be
  // returned.
  deals.change({ reversedOn: '', endedAt: '2026-03-06T10:00:00Z' })
  // The 1,000 given back meets the minus that February carried over.
  expect(totalOf(deals.workOut('2026-03'))).toBe(-1000 + 1000)
})

interface Ended {
  undone?: number
  cancelled?: number
  /** sold after that */
  next?: Partial<SoldThing>
}

// The number is how many customers January had, and the last one is what February has to correct.
// With a least of 3,000, four customers paid 4,000 and the two left are lifted to 3,000, hence
// -1,000. With a most of 1,500, the first loss changes nothing and the second leaves 1,000, hence
// -500.
test.each<[string, Rule, number, Ended, number]>([
  ['each pays by itself', DEAL, 2, { undone: 1 }, -1000],
  ['the guaranteed least stays', { ...DEAL, floor: 3000 }, 2, { undone: 1 }, 0],
  ['also where a customer left early', { ...DEAL, floor: 3000 }, 4, { cancelled: 2 }, -1000],
  ['another one reaches the most', { ...DEAL, cap: 1000 }, 2, { undone: 1 }, 0],
  ['also where the first customer left early', { ...DEAL, cap: 1000 }, 2, { cancelled: 1 }, 0],
  ['of 1,500 at most, one is left', { ...DEAL, cap: 1500 }, 3, { undone: 2 }, -500],
  // 5 × 0 + 5 × 500 + 2 × 1,000, and 5 × 0 + 4 × 500 for nine
  ['the highest bands go first', TIERED, 12, { undone: 3 }, 2000 - 4500],
  ['nine are all paid at the band below', { ...TIERED, mode: 'retro' }, 10, { undone: 1 }, 4500 - 10_000],
  ['the target is missed', BONUS, 10, { undone: 1 }, -5000],
  ['it is still reached', BONUS, 11, { undone: 1 }, 0],
  ['the contest isn’t won', CONTEST, 3, { undone: 1 }, -3000],
  ['the next customer wins it', CONTEST, 3, { undone: 1, next: { paidOn: '2026-02-11' } }, 0],
])(
  'a month that was approved comes to what it would have without a sale: %s',
  (_what, rule, count, { undone = 0, cancelled = 0, next }, difference) => {
    const deals = company({ rule, sales: sold(count) })
    deals.approve('2026-01')
    // The undone sales come first, the cancelled ones after them. Each ends a minute later than
    // the one before, which fixes the order in which `takenBack` takes them in.
    for (let one = 0; one < undone + cancelled; one++) {
      const end = one < undone ? 'reversedOn' : 'cancelledOn'
      deals.change({ [end]: '2026-02-10', endedAt: `2026-02-10T10:0${one}:00Z` }, one)
    }
    if (next) deals.add(next)
    // Counts corrections alone, so that neither the month's own earnings nor a carried minus hide
    // a wrong difference.
    const back = (month: string) =>
      sumOf(
        (deals.workOut(month).get('one') ?? []).filter(({ type }) => type === 'clawback'),
        ({ amount }) => amount,
      )
    // `toBe` tells -0 from 0, and adding 0 turns the one into the other.
    expect(back('2026-02') + 0).toBe(difference)
    deals.approve('2026-02')
    // February's statement already knew of the ends, so March must not take them off a second
    // time.
    expect(back('2026-03')).toBe(0)
  },
)

// The two numbers are the corrections of February, when the first of ten customers is undone, and
// of March, when the sale is back with the changes given in the row. For the guaranteed least both
// are 0, as nine and ten deals are equally lifted to 12,000.
test.each<[string, Rule, Partial<SoldThing>, number[]]>([
  ['all of a lower band', { ...TIERED, mode: 'retro' }, {}, [4500 - 10_000, 10_000 - 4500]],
  ['the guaranteed least', { ...DEAL, floor: 12_000 }, {}, [0, 0]],
  ['the most', { ...DEAL, cap: 1000 }, {}, [0, 0]],
  ['the target', BONUS, {}, [-5000, 5000]],
  // 10% of 2,000 come off for January; 10% of 5,000 are due for January and February, and March pays its own
  ['commission at the true price', COMMISSION, { price: 5000 }, [-200, 200 + 300 + 500]],
  ['what had no rate before', { ...COMMISSION, rates: { year: 10 } }, YEAR, [0, 2000]],
])(
  'a win that was undone and written down anew leaves its month as if it had been right at first: %s',
  (_what, rule, right, moved) => {
    const deals = company({ rule, sales: sold(10) })
    const back = (month: string) =>
      sumOf(
        (deals.workOut(month).get('one') ?? []).filter(({ type }) => type === 'clawback'),
        ({ amount }) => amount,
      )
    deals.approve('2026-01')
    const [undone, again] = ['2026-02-10T10:00:00Z', '2026-03-10T10:00:00Z']
    deals.change({ reversedOn: '2026-02-10', endedAt: undone })
    const february = back('2026-02')
    deals.approve('2026-02')
    // `versionsOf` lays an old state over the sale as it is now. Product, price and day have to be
    // spelled out, or the old states would take on the corrected ones.
    const before = { ...PRO, plan: '', rate: null, paidOn: '2026-01-10' }
    // The win stood until February's finding and was undone until March's. The last `until` equals
    // the new `endedAt`, which keeps `asItStood` from adding another state in between.
    const was = [
      { ...before, reversedOn: '', until: undone },
      { ...before, reversedOn: '2026-02-10', until: again },
    ]
    deals.change({ ...right, was, reversedOn: '', endedAt: again })
    expect([february + 0, back('2026-03') + 0]).toEqual(moved)
    deals.approve('2026-03')
    expect(back('2026-04') + 0).toBe(0)
  },
)

/** Wins that are undone, written anew with another product or day, customers who cancel and who stayed after all. */
test.each<[string, Rule]>([
  ['each customer', { ...DEAL, cap: 2000, floor: 1500 }],
  ['commission', { ...COMMISSION, cap: 500, cancel: { mode: 'clawback', days: 90 } }],
  ['bands', { ...TIERED, target: 4, mode: 'retro' }],
  ['a target', { ...BONUS, target: 3, floor: 700, prorataFrom: 50 }],
  ['a contest over two months', CONTEST],
])('whatever is found out when, all months come to what is true in the end: %s', (_what, rule) => {
  // A fixed seed gives the same numbers at every start, so a run that fails can be repeated.
  // `random` returns whole numbers from 0 up to, but without, `below`.
  let seed = 11
  const random = (below: number) => {
    seed = (seed * 1_103_515_245 + 12_345) % 2_147_483_648
    return Math.floor((seed / 2_147_483_648) * below)
  }
  const months = ['2026-01', '2026-02', '2026-03', '2026-04', '2026-05', '2026-06']
  for (let run = 0; run < 60; run++) {
    // Two to four sales, with first payments from the 10th to the 19th of January or February.
    const sales = Array.from({ length: 2 + random(3) }, () => ({
      ...(random(2) ? PRO : YEAR),
      paidOn: `2026-0${1 + random(2)}-${10 + random(10)}`,
    }))
    const deals = company({ rule, sales })
    const all = deals.sold()
    let total = 0
    for (const month of months) {
      const next = monthLater(month, 1)
      // Cutting 0 to 3 days off the front leaves three to no findings a month. All these days lie
      // after the approval on the 1st, so what is found in a month counts in its own statement.
      for (const day of ['06', '12', '25'].slice(random(4)))
        putRight(all[random(all.length)] as SoldThing, `${month}-${day}T10:00:00Z`, random)
      total += ownTotal(deals.workOut(month))
      deals.approve(month, `${next}-01`)
    }
    // The same sales as if the truth had been known from the start: no history, a sale that was
    // none is undone on its first day, and an end is known as soon as the sale is.
    const known = all.map(({ was: _was, ...sale }) => ({
      ...sale,
      reversedOn: sale.reversedOn && sale.paidOn,
      endedAt: sale.reversedOn || sale.cancelledOn ? sale.soldAt : '',
    }))
    const plain = company({ rule, sales: known })
    // These months are approved in turn too, because limits and contests look at what earlier
    // months paid.
    const due = sumOf(months, month => {
      const paid = ownTotal(plain.workOut(month))
      plain.approve(month, `${monthLater(month, 1)}-01`)
      return paid
    })
    // The run is compared along with the total so that a failure names it.
    expect([run, total]).toEqual([run, due])
  }
})

/**
 * Changes a sale in place the way a later finding would: one that stands is cancelled or undone,
 * one that has ended is restored. Times are compared as text, which works as they share one
 * format; what would come before the sale itself is dropped.
 */
function putRight(sale: SoldThing, at: string, random: (below: number) => number) {
  if (at < sale.soldAt) return
  const { paidOn, cancelledOn, reversedOn, endedAt, was = [] } = sale
  const sold = { ...PRO, ...sale, was: undefined }
  const isEnded = cancelledOn || reversedOn
  // Used only where the sale had ended. One that ended on the 12th of February and is restored on
  // the 6th of March gets two states: standing until the first of these, ended until the second.
  const stood = [
    ...was,
    ...(was.at(-1)?.until === endedAt ? [] : [{ ...sold, cancelledOn: '', reversedOn: '', until: endedAt }]),
    { ...sold, until: at },
  ]
  if (isEnded) Object.assign(sale, { was: stood, cancelledOn: '', reversedOn: '', endedAt: at })
  else Object.assign(sale, { [random(2) ? 'cancelledOn' : 'reversedOn']: at.slice(0, 10), endedAt: at })
  // `reversedOn` still holds the value from before the assignments above. So this is a win that
  // was undone and is now written anew, with a product by chance and another day in the same
  // month.
  if (reversedOn)
    Object.assign(sale, { ...(random(2) ? PRO : YEAR), paidOn: `${paidOn.slice(0, 8)}${10 + random(10)}` })
}

test('a contest pays once, however many customers follow', () => {
  const contest = company({ rule: CONTEST, sales: sold(3) })
  contest.approve('2026-01')
  contest.add({ paidOn: '2026-02-03', soldAt: '2026-02-03T10:00:00Z' })
  // January's approved lines show that the contest was paid, so a fourth customer within its dates
  // brings nothing.
  expect(totalOf(contest.workOut('2026-02'))).toBe(0)
})

test('a contest whose days are moved on for another round pays again', () => {
  const rule = { ...CONTEST, from: '2026-01-01', to: '2026-01-31' }
  const round = company({
    rule,
    sales: [...sold(3), ...sold(3).map((_one, at) => ({ paidOn: `2026-02-1${at}` }))],
  })
  round.approve('2026-01')
  expect(totalOf(round.workOut('2026-02'))).toBe(0)
  // The rule keeps its id, so January's payment is still found under it. It must not block the new
  // dates, in which three other customers fall.
  round.publish({ from: '2026-02-01', to: '2026-02-28' })
  expect(totalOf(round.workOut('2026-02'))).toBe(3000)
})

test('whoever is off, or not meant, earns nothing; corrections reach them all the same', () => {
  const people = [{ id: 'one', isOn: false }, { id: 'two', fn: 'Support' }, { id: 'three' }]
  const entries: MonthEntry[] = [
    { person: 'one', kind: 'adjustment', scheme: '', part: '', value: -250, note: 'Paid twice in May' },
  ]
  const audience = { ...emptyAudience, fns: ['Sales'] }
  const month = company({ rule: POOL, people, entries, audience }).workOut('2026-01')
  // The first is off but still gets the correction of -250, the second isn't in the audience, and
  // the third has the pot alone.
  expect(people.map(({ id }) => totalOf(month, id))).toEqual([-250, 0, 20_000])
})

/** Customers from the 10th of January on, one a day. */
function sold(count: number, thing: Partial<SoldThing> = PRO) {
  // `thing` comes last, so its fields win over the day. Up to 22 customers fit before the days run
  // past the end of January.
  return Array.from({ length: count }, (_one, at) => ({ paidOn: `2026-01-${10 + at}`, ...thing }))
}

const totalOf = (month: Map<string, EarnedLine[]>, person = 'one') =>
  sumOf(month.get(person) ?? [], ({ amount }) => amount)

/**
 * A minus is in the month that made it and again in the next one as carried. Adding up several
 * months would count it twice.
 */
const ownTotal = (month: Map<string, EarnedLine[]>) =>
  sumOf(
    (month.get('one') ?? []).filter(({ type }) => type !== 'carried'),
    ({ amount }) => amount,
  )

interface Told {
  rule: Rule
  sales?: Partial<SoldThing>[]
  people?: (Partial<Earner> & { id: string })[]
  entries?: MonthEntry[]
  scores?: number[]
  /** the first month in which anybody was switched on */
  onSince?: string
  audience?: SchemeBody['audience']
}

/** A company with one rule, whose months are approved one after the other. */
function company({
  rule,
  sales: first = [],
  people = [{ id: 'one' }],
  entries = [],
  scores = [],
  onSince = '',
  audience,
}: Told) {
  // One object for all months: `publish` alters it in place, and the scheme of earlier months
  // changes with it.
  const part = { id: 'p1', label: RULE_KINDS[rule.kind].label, ...rule } as RulePart
  const body: SchemeBody = {
    ...{ name: 'Sales', template: 'blank', parts: [part], payout: 'monthly', summary: '' },
    audience: audience ?? { ...emptyAudience, everyone: true },
  }
  const sales: SoldThing[] = []
  // Keeps the order in which months were approved. `countsIn` and `carried` take the last entry
  // that fits, which is right only if that order is ascending.
  const approvals = new Map<string, { at: string; lines: Map<string, EarnedLine[]> }>()
  // Ids follow from the number of sales so far. A sale is known from 06:00 on the day it was paid
  // unless `soldAt` says otherwise, and the given fields overwrite the defaults.
  const add = (one: Partial<SoldThing>) =>
    sales.push({
      ...{
        id: `sale${sales.length}`,
        lead: `lead${sales.length}`,
        seller: 'one',
        plan: '',
        rate: null,
        ...PRO,
        paidOn: '',
      },
      ...{ cancelledOn: '', reversedOn: '', soldAt: `${one.paidOn}T06:00:00Z`, endedAt: '', ...one },
    })
  for (const one of first) add(one)
  // Months are compared as text, year first. A month doesn't see its own approval or later ones
  // here, so it can be worked out again.
  const before = (month: string) => [...approvals].filter(([other]) => other < month)
  const workOut = (month: string) =>
    workOutMonth({
      ...{ month, until: monthEnd(`${month}-01`), schemes: [{ id: 's1', body }], sales, entries },
      schemesIn: () => [{ id: 's1', body }],
      soldBy: person => sales.filter(({ seller }) => seller === person),
      gotBefore: () => new Set(),
      people: people.map(one => ({
        ...{ isOn: true, fn: 'Sales', team: '', role: 'member', worksLeads: true, lastDay: '', ...one },
      })),
      // A day counts in its own month, or in the one after the last month that was approved before
      // it became known, whichever is later. Paid on the 28th of June and known on the 10th of
      // July, after June's approval on the 5th, it counts in July.
      countsIn(day, knownAt) {
        const [last] = [...approvals].findLast(([, { at }]) => at < knownAt) ?? []
        return last ? laterOf(day.slice(0, 7), monthLater(last, 1)) : day.slice(0, 7)
      },
      wasOn: (_person, earlier) => earlier >= onSince,
      asIn: person => person,
      scoresOf: () => scores,
      // An approved month is listed even where the person had no lines in it.
      earlier: person =>
        before(month).map(([earlier, { lines }]) => ({ month: earlier, lines: lines.get(person) ?? [] })),
      // Only a minus goes on, and only from the last approved month. Its lines already include
      // what was carried into it, so nothing older has to be added.
      carried: person => Math.min(0, totalOf(before(month).at(-1)?.[1].lines ?? new Map(), person)),
    })
  return {
    ...{ add, workOut },
    // The array itself and not a copy, so the random test can alter the sales that the next
    // `workOut` reads.
    sold: () => sales,
    publish: (changes: Partial<RuleOf<'spif'>>) => Object.assign(part, changes),
    // Changes the sale in place. A position that doesn't exist changes nothing and raises no
    // error.
    change: (end: Partial<SoldThing>, which = 0) => Object.assign(sales[which] ?? {}, end),
    /** on the 5th of the month after, where nothing is said */
    approve(month: string, on = `${monthLater(month, 1)}-05`) {
      // The lines are worked out before the approval is stored and stay as they were, whatever
      // happens to the sales later. Corrections are measured against them.
      approvals.set(month, { lines: workOut(month), at: `${on}T06:00:00Z` })
    },
  }
}
