/*
 * Plays random but repeatable series of actions on commission, then checks that the totals come
 * out as if each amount had been handled once. The first test mixes payroll, voiding and direct
 * payment over four months; the second mixes bank lines, approvals and payment marks within one
 * month. Both let steps be refused along the way, then finish with a fixed round that settles what
 * is left. A seed fixes the whole series, so a failing case can be played again.
 */
import { expect, test } from 'vitest'
import { sumOf } from '../model/numbers'
import { incomeOf } from '../model/payroll/pay-year'
import { Months } from './money/close/month-records'
import { accountTotals, addPlace, bankSends, openBooks } from './money/testing'
import { openPayingCompany, type PayingCompany } from './payroll/testing'
import { outcome } from './testing'

const MONTHS = ['2026-08', '2026-09', '2026-10', '2026-11']
/** What each of two sellers earned in them: any sum of these says which are in it. */
const EARNED = [1000, 2000, 4000, 8000]

/** Whatever is refused on the way: at the end everything is approved and paid. */
test.each([12, 27, 41])(
  'however often it is taken back, commission is income and a cost once (%i)',
  async seed => {
    const company = await openPayingCompany()
    await openBooks(company)
    const owner = company.as('ayesha')
    await owner.rpc('acc.settings.save', { incentives_paid_from: await addPlace(company) })
    const sellers = [company.ids.rafi, company.ids.lipi]
    // Both sellers get the same amounts, one a month, so each earns 1000 + 2000 + 4000 + 8000 =
    // 15,000 in all.
    for (const [at, month] of MONTHS.entries()) {
      const entry = { month, kind: 'adjustment', amount: EARNED[at] ?? 0, note: 'Sold' } as const
      for (const name of sellers) await owner.rpc('inc.entry.save', { ...entry, name })
      await owner.rpc('inc.approve', month)
    }
    const dice = diceOf(seed)
    const steps = stepsOf(company)
    for (let step = 0; step < 45; step++) {
      // Many steps are impossible in the state they meet, such as voiding what was never approved;
      // outcome turns the refusal into a value so that the series goes on.
      await outcome(dice.oneOf(steps)(dice.oneOf(MONTHS), dice.oneOf(sellers)))
      await company.pass({ seconds: 2 })
    }
    // Whatever the series left unpaid is paid directly now, before the salaries are approved.
    for (const month of MONTHS)
      for (const who of sellers) await outcome(owner.rpc('inc.paid', month, who, ''))
    await company.pass({ seconds: 2 })
    // December has no commission of its own, but its salary counts as the fifth month in the sums
    // below.
    for (const month of [...MONTHS, '2026-12']) {
      // A month that the series already saved is kept as it is and only approved.
      if (!(await company.load(month)).saved) await company.save(month)
      await outcome(company.approve(month))
      await company.pass({ seconds: 2 })
    }

    const { rows } = await company.as('farhana').rpc('legacy:apiPayYear', '2026-07')
    const incomes = ['Rafi', 'Lipi'].map(name =>
      sumOf(
        rows.filter(row => row.name.startsWith(name)),
        incomeOf,
      ),
    )
    // Five salaries of 42,000 and 15,000 commission make 225,000 each. A month's commission
    // counted twice or left out would show as a difference of exactly its amount.
    expect(incomes).toEqual([5 * 42_000 + 15_000, 5 * 42_000 + 15_000])
    const { 2027: stillOwed, 6013: cost } = accountTotals(company)
    // Nothing may remain on 2027, and the cost is both sellers' 15,000 together.
    expect([stillOwed, cost]).toEqual([undefined, 30_000])
    company.close()
  },
)

/** However their bank's lines share out what three sellers earned, and in whatever order each is sorted, approved and marked paid. */
test.each([
  [160, [7000]],
  [137, [3000, 4000]],
  [110, [5000, 2000]],
  [127, [1000, 6000]],
])('sent in any transfers, commission is a cost once, and leaves the bank once (%i)', async (seed, sums) => {
  const company = await openPayingCompany()
  await openBooks(company)
  const owner = company.as('ayesha')
  const place_id = await addPlace(company)
  await owner.rpc('acc.settings.save', { incentives_paid_from: place_id })
  const month = '2026-10'
  const sellers = [company.ids.rafi, company.ids.lipi, company.ids.nila]
  for (const [at, name] of sellers.entries())
    await owner.rpc('inc.entry.save', {
      month,
      name,
      kind: 'adjustment',
      amount: EARNED[at] ?? 0,
      note: 'Sold',
    })
  await owner.rpc('inc.approve', month)
  // Each case shares out the same 1000 + 2000 + 4000 = 7000. The last column is the balance after
  // the line: for 3000 and 4000 it falls from 100,000 to 97,000, then to 93,000.
  const rows = sums.map((sum, at) => `28/11/2026,BEFTN ${at},-${sum},${at ? 93_000 : 100_000 - sum}`)
  await bankSends(owner, place_id, rows)

  const waiting = async () => (await owner.rpc('acc.review.inbox', 'all')).lines
  const sort = async () => {
    // With nothing waiting, oneOf gives undefined, and the step does nothing.
    const line = dice.oneOf(await waiting())
    const known = line?.suggestion?.proposal.decision
    // A suggested link is taken as it is; any other line, with or without a suggestion, is booked
    // straight to the cost account.
    const decision = known?.kind === 'link' ? known : ({ kind: 'category', account_id: '6013' } as const)
    if (line) await owner.rpc('acc.bank.decide', line.id, decision, {})
  }
  const approve = async () => {
    const { items } = await owner.rpc('waits.list', 'money.approval', {})
    for (const { id } of items) await outcome(owner.rpc('acc.review.approve', id))
    await company.pass({ seconds: 2 })
  }
  const dice = diceOf(seed)
  // Approving stands in the list twice, so it is drawn two times in seven.
  const steps: (() => Promise<unknown>)[] = [
    sort,
    () => owner.rpc('inc.paid', month, dice.oneOf(sellers), ''),
    () => owner.rpc('inc.unpaid', month, dice.oneOf(sellers), 'Sent to somebody else'),
    async () => {
      const { items } = await owner.rpc('acc.done.list', 'hand', {})
      await owner.rpc('acc.done.undo', [dice.oneOf(items).id], 'Sorted by mistake')
    },
    approve,
    async () => {
      // Closes or reopens the month in which the bank lines are dated, by writing its record
      // directly.
      const status = dice.oneOf(['closed', 'open'] as const)
      company.inside(call =>
        call.records(Months).put({ id: '2026-11', status, fingerprint: '', closesAgain: '' }),
      )
    },
    approve,
  ]
  for (let step = 0; step < 40; step++) {
    await outcome(dice.oneOf(steps)())
    // 90,000 seconds are 25 hours, so some steps fall on a later day.
    await company.pass({ seconds: dice.oneOf([0, 2, 90_000]) })
  }
  for (const who of sellers) await outcome(owner.rpc('inc.paid', month, who, ''))
  await company.pass({ seconds: 2 })
  // what waits to be undone comes back once that is approved
  for (let round = 0; round < 4; round++) {
    await approve()
    await sort()
  }
  // The last round ends with sorting, which can leave something to approve.
  await approve()
  // The whole object is compared, so a leftover on any other account fails as well, and so does a
  // line still in the inbox.
  expect([accountTotals(company), await waiting()]).toEqual([{ 1110: -7000, 6013: 7000 }, []])
  company.close()
})

/** All that people do to a month’s pay and commission, in any order. */
function stepsOf(company: PayingCompany): ((month: string, seller: string) => Promise<unknown>)[] {
  // Each step takes a month and a seller, though most use only the month, so the caller can draw
  // one without knowing which it is.
  const owner = company.as('ayesha')
  return [
    month => company.save(month),
    month => company.approve(month),
    month => owner.rpc('payroll.void', month, 'We only tried it'),
    month => owner.rpc('undo.now', 'payroll.approval', month, 'Something was forgotten'),
    (month, seller) => owner.rpc('inc.paid', month, seller, ''),
    (month, seller) => owner.rpc('inc.unpaid', month, seller, 'Sent to somebody else'),
    month => owner.rpc('inc.payWithSalary', month, true),
    month => owner.rpc('inc.payWithSalary', month, false),
  ]
}

/**
 * A linear congruential generator: seed 12 starts at 95,028, and its first draw is about 0.4995,
 * which picks index 3 of eight steps. Large products lose their last digits to rounding, but
 * equally on each run, so a seed still repeats its series.
 */
function diceOf(seed: number) {
  let state = seed * 7919
  const next = () => {
    state = (state * 1_103_515_245 + 12_345) % 2_147_483_648
    return state / 2_147_483_648
  }
  // A draw stays below 1, so the index never reaches the length. An empty list gives undefined in
  // spite of the cast.
  return { oneOf: <T>(list: readonly T[]) => list[Math.floor(next() * list.length)] as T }
}
