/*
 * Pins down the exact wording of rules, audiences and version changes. Parts come from
 * `newRulePart` through `rule`, with a few fields replaced, so the expected texts also hold its
 * defaults: a new default amount or target breaks them. Products, names and the month are fixed
 * here, which keeps the sentences the same whenever the tests run.
 */
import { describe, expect, test } from 'vitest'
import { newRulePart } from '../new-rule-part'
import type { RuleKind, RulePart } from '../rules'
import { emptyAudience, type ProductPrice, type SchemeAudience, type SchemeBody } from '../scheme'
import { audienceText, isEmptyAudience } from './audience-text'
import { ruleSentence } from './rule-sentence'
import { versionChanges } from './version-changes'

/**
 * Three cases of commission: A has one, B has none and still reads 10% in the first sentence
 * below, and C has 0 and earns nothing. None has a `once`, which would add words to every monthly
 * commission.
 */
const products: ProductPrice[] = [
  { plan: 'a', label: 'A', commission: 10, monthly: 2000 },
  { plan: 'b', label: 'B', monthly: 3000 },
  { plan: 'c', label: 'C', commission: 0, monthly: 500 },
]
/**
 * Ends each `plan_rate` sentence, even where no product earns, because the cancellation words
 * don't look at the rates.
 */
const KEEP = 'If a customer cancels, you keep commission for every month they paid.'

describe('a rule in plain words', () => {
  // An empty change shows the defaults of a kind. A change replaces whole fields: rates for `a`
  // and `c` alone leave B without one, so it earns nothing. The `tiered` case with starts 0, 120
  // and 80 proves the sorting, and the plan `gone` shows that an unknown id is printed as it is.
  test.each<[kind: RuleKind, change: object, sentence: string]>([
    [
      'plan_rate',
      {},
      `A and B sales earn 10% of the price before VAT, every month the customer pays. C earn nothing. ${KEEP}`,
    ],
    [
      'plan_rate',
      { rates: { a: 7.5, c: 12 }, timing: 'months', months: 1 },
      `A sales earn 7.5% and C sales earn 12% of the price before VAT, for the first 1 month the customer pays. B earn nothing. ${KEEP}`,
    ],
    ['plan_rate', { rates: { a: 0 } }, `No product earns commission yet. ${KEEP}`],
    [
      'flat_deal',
      { cap: 5000, cancel: { mode: 'clawback', days: 90 } },
      'Earn ৳1,000 for every new paying customer. Up to ৳5,000 a month. If a customer cancels within 90 days, this is taken back.',
    ],
    [
      'flat_deal',
      { plans: ['b', 'gone'], floor: 2000 },
      'Earn ৳1,000 for every new paying customer (B and gone only). At least ৳2,000 a month.',
    ],
    [
      'tiered',
      {},
      'Each month the target is 10 new customers. 0–50% of target pays ৳0 each; 50–100% of target pays ৳500 each; 100–150% of target pays ৳1,000 each; above 150% pays ৳1,500 each. Each band pays its own rate.',
    ],
    [
      'tiered',
      {
        ...{ measure: 'revenue', target: 500_000, mode: 'retro' },
        tiers: [
          { from: 0, rate: 2 },
          { from: 120, rate: 6 },
          { from: 80, rate: 4.5 },
        ],
      },
      'Each month the target is ৳5,00,000 of new sales. 0–80% of target pays 2%; 80–120% of target pays 4.5%; above 120% pays 6%. The highest band reached applies to everything.',
    ],
    ['target_bonus', {}, 'Earn ৳5,000 when you sign 10 new customers in a month.'],
    [
      'target_bonus',
      { measure: 'kpi', target: 4, lowerIsBetter: true, period: 'quarter', prorataFrom: 80 },
      'Earn ৳5,000 when the score is at or below 4 in a quarter. From 80% of the target you earn a matching share.',
    ],
    ['spif', {}, 'Contest from 1 Feb 2024 to 29 Feb 2024: ৳1,000 for every new customer.'],
    [
      'spif',
      { each: false, plans: ['a'] },
      'Contest from 1 Feb 2024 to 29 Feb 2024: ৳1,000 once you sign 5 new customers (A only).',
    ],
    [
      'kpi',
      {},
      'Each month CSAT is recorded. At the target (90) you earn ৳5,000. Below 80% of the target, nothing. Doing better pays more, up to 120%.',
    ],
    [
      'kpi',
      { name: '', lowerIsBetter: true, maxPct: 100 },
      'Each month a score is recorded. At the target (90 or lower) you earn ৳5,000. Below 80% of the target, nothing.',
    ],
    ['per_event', {}, 'Earn ৳3,000 for each milestone delivered.'],
    ['pool', {}, 'A team pool of ৳20,000 each month, split equally.'],
    [
      'pool',
      { source: 'revenue', split: 'contribution' },
      "A team pool of 5% of the team's new sales each month, split by each person's sales.",
    ],
    ['one_off', {}, 'A one-off ৳10,000, paid in Feb 2024.'],
    [
      'one_off',
      { stayUntil: '2025-01-31' },
      'A one-off ৳10,000, paid if they are still here on 31 Jan 2025.',
    ],
  ])('%s with %o', (kind, change, sentence) => {
    // The whole sentence is compared, so spaces, the order of the pieces and the grouping of
    // digits count as well.
    expect(ruleSentence(rule(kind, change), products)).toBe(sentence)
  })

  test('commission says that one-off sales pay once where there are any', () => {
    // Kept out of the shared products, since one product with `once` is enough to change the
    // sentence for all of them.
    const setup = { plan: 'setup', label: 'Setup', once: 9000 }
    // The part is made from the same list that words it; made from the shared products, it would
    // hold no rate for `setup`.
    expect(ruleSentence(newRulePart('plan_rate', '2024-02', [setup]), [setup])).toBe(
      `Setup sales earn 10% of the price before VAT, every month the customer pays (once for a one-off sale). ${KEEP}`,
    )
  })
})

test.each<[Partial<SchemeAudience>, string]>([
  [{}, 'Nobody yet'],
  [{ everyone: true }, 'Everyone'],
  [{ roles: ['manager', 'member'] }, 'Managers and members'],
  [{ people: ['1', '2', '3', '4'] }, '4 named people'],
  [
    { worksLeads: true, fns: ['Sales', 'Support'], teams: ['North'], people: ['1'] },
    'Anyone who works leads, Sales and Support, team North and Person 1',
  ],
])('who a scheme is for: %o', (chosen, text) => {
  const audience = { ...emptyAudience, ...chosen }
  expect(audienceText(audience, nameOf)).toBe(text)
  // The text doubles as the expected answer: only an audience that reads "Nobody yet" may count as
  // empty.
  expect(isEmptyAudience(audience)).toBe(text === 'Nobody yet')
})

describe('what changed between two versions', () => {
  const bonus = rule('flat_deal', {})
  const pool = rule('pool', {})
  const before = scheme({ parts: [bonus, pool] })
  // `from` falls back to `before` when it is left out, and also when it is passed as undefined.
  const changes = (after: SchemeBody, from: SchemeBody | undefined = before) =>
    versionChanges(from, after, { products, nameOf })

  test('a line for each, in the order of the rules, with what was removed last', () => {
    const event = rule('per_event', {})
    // The new rule stands first and the bonus keeps its id through the spread, so one reads as
    // added and the other as changed. The pool is left out to be reported as removed.
    const after = scheme({
      name: 'Spring',
      audience: { ...emptyAudience, everyone: true },
      parts: [event, { ...bonus, amount: 1500 } as RulePart],
    })
    expect(changes(after)).toEqual([
      'Renamed to "Spring"',
      'For: Everyone',
      'Added: Earn ৳3,000 for each milestone delivered.',
      'Changed: Earn ৳1,500 for every new paying customer.',
      'Removed: A team pool of ৳20,000 each month, split equally.',
    ])
  })

  test('nothing where no text changed, and the first is the first', () => {
    expect(changes({ ...before, notes: 'Paid on the 5th' })).toEqual(['No rule changes'])
    // Called directly, since `changes` would turn undefined into `before` and compare the version
    // with itself.
    expect(versionChanges(undefined, before, { products, nameOf })).toEqual(['First version'])
  })
})

/**
 * The month gives the dates in the expected texts, such as 1 Feb to 29 Feb 2024 for a contest.
 */
function rule(kind: RuleKind, change: object) {
  // The cast is needed because `change` is a plain object: a misspelt field in a case isn't caught
  // by the compiler.
  return { ...newRulePart(kind, '2024-02', products), ...change } as RulePart
}

function scheme(change: Partial<SchemeBody>): SchemeBody {
  // `change` is spread last, so its fields win over the defaults.
  return {
    ...{
      name: 'Bonus',
      template: 'blank',
      audience: emptyAudience,
      parts: [],
      payout: 'monthly',
      summary: '',
    },
    ...change,
  }
}

/**
 * Keeps the id in the name, so that a text shows which person was looked up.
 */
function nameOf(person: string) {
  return `Person ${person}`
}
