/*
 * Runs a company's pay through its calls and checks what the accounts hold afterwards, whichever
 * came first: the sheet, the payment, a correction or a void. Payments go in mostly as a plain
 * cost on 6010, and have to settle what a sheet owes on 2020 instead of counting as a second cost.
 * Expected totals are signed, debits above zero and credits below, and an account that comes to
 * nothing is missing from them. The helpers share one company, opened anew for each test, and
 * several move its clock, so the order of calls decides which days can be used.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { firstAnswers } from '../../../model/compliance/setup'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { ofEachHead } from '../../../model/payroll/salary-line'
import type { Sent } from '../../../model/payroll/short-names'
import { poisha } from '../../../model/poisha'
import { Departments, People } from '../../people'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { Months } from '../close/month-records'
import { accountTotals, addPlace, openBooks } from '../testing'

/**
 * Set before each test and read by the helpers below, which therefore work only inside a test.
 */
let company: StaffedCompany
let place_id: string
/** On paper: a month costs 30,000, of which 2,000 pay a loan back and 28,000 are owed. */
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  place_id = await addPlace(company)
  const { emps } = await company.as('ayesha').rpc('legacy:apiPayLoad', '2026-11')
  const rafi = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfile>
  // With the other heads at nothing, the basic pay is the whole cost, so 30,000 less the loan's
  // 2,000 leaves 28,000 to pay.
  const a = { ...ofEachHead(() => 0), basic: 30_000 }
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...rafi, a, loan: 2000 }])
})
afterEach(() => company.close())

/**
 * Takes whole taka and posts them in poisha, as a cost and not as a salary: that it pays a sheet
 * has to be found out from the entry.
 */
const pay = (day: string, amount: number, account_id = '6010') =>
  company
    .as('ayesha')
    .rpc('acc.quick.post', 'cost', { place_id, amount_p: poisha(amount * 100), account_id }, day, { ref: '' })

/**
 * `run` is the run that the new save builds on: 0 where the month has none, also after a void, and
 * 1 after a draft or an undone approval. The minute passes before any total is read.
 */
async function approve(month: string, fest = 0, run = 0, tax = 0) {
  const saved = await save(month, fest, run, tax)
  await company.as('ayesha').rpc('payroll.approve', month, saved.run?.seq ?? 0)
  await company.pass({ minutes: 1 })
}

async function save(month: string, fest = 0, run = 0, tax = 0) {
  const owner = company.as('ayesha')
  const sheet = await owner.rpc('legacy:apiPayLoad', month)
  // The bonus goes both among the heads and into `bs`, which stays empty without one. Everybody on
  // the sheet gets the same bonus and tax.
  const lines = sheet.lines.map(line => ({
    ...line,
    ...{ a: { ...line.a, bonus: fest }, tax },
    bs: fest ? { fest } : {},
  }))
  return owner.rpc('legacy:apiPaySave', month, { run, lines, off: [], make: false })
}

/** Opens November again, saying whether its pay had gone out, and approves it anew. */
async function putRight(day: string, basic: number, hasGoneOut: boolean) {
  const owner = company.as('ayesha')
  // 06:00 UTC is noon in Bangladesh, so the day is the same on both clocks.
  company.clock.now = new Date(`${day}T06:00:00Z`)
  // Read before the undoing, since it is about the approval that still stands. It holds the
  // question put to the user, or undefined if there is none.
  const { asks } = await owner.rpc('undo.plan', 'payroll.approval', '2026-11')
  await owner.rpc('undo.now', 'payroll.approval', '2026-11', 'They earn something else', hasGoneOut)
  // Loaded again after the undoing, so that the save builds on the run as it is now.
  const { run, lines } = await owner.rpc('legacy:apiPayLoad', '2026-11')
  const changed = lines.map(line => ({ ...line, a: { ...line.a, basic } }))
  const sheet = { run: run?.run ?? 0, lines: changed, off: [], make: false }
  const saved = await owner.rpc('legacy:apiPaySave', '2026-11', sheet)
  await owner.rpc('payroll.approve', '2026-11', saved.run?.seq ?? 0)
  await company.pass({ minutes: 1 })
  return asks
}

/**
 * Unlike undoing an approval to make it anew, this takes the month's sheet away, and its payments
 * become a plain cost again.
 */
async function takeOut(month: string) {
  await company.as('ayesha').rpc('payroll.void', month, 'We only tried it')
  await company.pass({ minutes: 1 })
}

/**
 * Each row has the payments by day and the totals they lead to, cash left out. In the second,
 * 2,000 beyond the 28,000 stay as a debit on 2020. In the third, October's 25,000 stay a cost
 * beside November's 30,000, which makes 55,000.
 */
const PAID: [string, Record<string, number>, Record<string, number>][] = [
  ['as much as it owes', { '2026-11-28': 28_000 }, { 6010: 30_000 }],
  ['more, as nobody kept the loan back', { '2026-11-28': 30_000 }, { 2020: 2000, 6010: 30_000 }],
  ['October’s as well, which has no sheet', { '2026-11-18': 25_000, '2026-11-29': 28_000 }, { 6010: 55_000 }],
]

test.each(PAID)('what was paid before the first sheet is a cost once: %s', async (_what, payments, held) => {
  for (const [day, amount] of Object.entries(payments)) await pay(day, amount)
  // Kept to compare with twice: approving moves no cash, so 1110 must stay as it is, and voiding
  // must bring back exactly these totals.
  const asPaid = accountTotals(company)
  await approve('2026-11')
  expect(accountTotals(company)).toEqual({ 1110: asPaid[1110], 1230: -2000, ...held })
  await takeOut('2026-11')
  expect(accountTotals(company)).toEqual(asPaid)
})

test.each(PAID)('it comes to the same when it is paid after that: %s', async (_what, payments, held) => {
  await approve('2026-11')
  for (const [day, amount] of Object.entries(payments)) await pay(day, amount)
  // Cash is taken out of the comparison because the rows don't state it.
  const { 1110: paid, ...others } = accountTotals(company)
  expect(others).toEqual({ 1230: -2000, ...held })
})

test.each(PAID)('or while its sheet is only a draft: %s', async (_what, payments, held) => {
  await save('2026-11')
  for (const [day, amount] of Object.entries(payments)) await pay(day, amount)
  // Builds on run 1, which the draft made.
  await approve('2026-11', 0, 1)
  const { 1110: paid, ...others } = accountTotals(company)
  expect(others).toEqual({ 1230: -2000, ...held })
})

test('once a payment of the first sheet is undone, the next one pays it', async () => {
  await approve('2026-11')
  const { id } = await pay('2026-11-18', 28_000)
  await pay('2026-11-29', 28_000)
  // The first payment settles the 28,000, so the second is a cost on top of the sheet: 30,000 +
  // 28,000 = 58,000.
  expect(accountTotals(company)).toEqual({ 1110: -56_000, 1230: -2000, 6010: 58_000 })
  await company.as('ayesha').rpc('acc.entry.delete', id, 'It was recorded twice')
  await company.pass({ minutes: 1 })
  // With the first payment gone, the second moves from 6010 to what the sheet owes, and only the
  // sheet's own 30,000 remain a cost.
  expect(accountTotals(company)).toEqual({ 1110: -28_000, 1230: -2000, 6010: 30_000 })
})

test('what goes beyond a sheet, the first or a later one, is paid ahead and settles the next', async () => {
  const owed = []
  for (const [month, paid] of [
    ['2026-11', 30_000],
    ['2026-12', 29_000],
    ['2027-01', 25_000],
  ] as const) {
    await approve(month)
    await pay(`${month}-28`, paid)
    // What was paid ahead is a debit on 2020. At nothing the account is missing, hence the
    // default.
    const { 2020: toPay = 0, 6010: cost } = accountTotals(company)
    owed.push([toPay, cost])
    await company.pass({ days: 31 })
  }
  // Each month owes 28,000: 30,000 leave 2,000 ahead, 29,000 make that 3,000, and January's 25,000
  // use it up. The cost grows by 30,000 a month whatever was paid.
  expect(owed).toEqual([
    [2000, 30_000],
    [3000, 60_000],
    [0, 90_000],
  ])
})

test('who is paid early for the second month is a cost once', async () => {
  await approve('2026-11')
  await company.pass({ days: 30 })
  for (const day of ['2026-12-01', '2026-12-12']) await pay(day, 28_000)
  // December has no sheet yet, so its payment is a cost for now: 30,000 + 28,000. Its approval
  // below adds only the 2,000 that pay the loan back.
  expect(accountTotals(company)).toEqual({ 1110: -56_000, 1230: -2000, 6010: 58_000 })
  await approve('2026-12')
  expect(accountTotals(company)).toEqual({ 1110: -56_000, 1230: -4000, 6010: 60_000 })
})

test('a bonus is a cost by itself, unless the sheet has it', async () => {
  await approve('2026-11')
  await pay('2026-11-20', 5000, '6011')
  // A bonus on 6011 pays nothing of the salaries: all 28,000 are still owed.
  expect(accountTotals(company)).toMatchObject({ 2020: -28_000, 6011: 5000 })
  await company.pass({ days: 30 })
  await pay('2026-12-12', 10_000, '6011')
  expect(accountTotals(company)).toMatchObject({ 2020: -28_000, 6011: 15_000 })
  await approve('2026-12', 10_000)
  // The sheet owes 38,000 with the bonus, of which the 10,000 were paid already. So 2020 grows by
  // 28,000 only, and 6011 doesn't count the bonus twice.
  expect(accountTotals(company)).toMatchObject({ 2020: -56_000, 6011: 15_000 })
  // the sheet had it by mistake
  await company.as('ayesha').rpc('undo.now', 'payroll.approval', '2026-12', 'They got it in cash')
  // Without the bonus on the sheet the same 10,000 are a cost by themselves again, so the totals
  // don't move.
  await approve('2026-12', 0, 1)
  expect(accountTotals(company)).toMatchObject({ 2020: -56_000, 6011: 15_000 })
})

test('what a later month owes is not paid by what was paid before', async () => {
  await pay('2026-11-28', 28_000)
  await company.pass({ days: 40 })
  // December is approved first on purpose: November's payment must not settle it, though nothing
  // else is owed at that moment.
  await approve('2026-12')
  await approve('2026-11')
  expect(accountTotals(company)).toEqual({ 1110: -28_000, 1230: -4000, 2020: -28_000, 6010: 60_000 })
  await takeOut('2026-11')
  // November's payment is a cost of 28,000 again, beside December's 30,000, and what December owes
  // hasn't changed.
  expect(accountTotals(company)).toEqual({ 1110: -28_000, 1230: -2000, 2020: -28_000, 6010: 58_000 })
})

test.each(['not approved yet', 'opened again'])(
  'the first sheet is made anew while the next one, which is paid, is %s: each is settled by its own payment',
  async next => {
    const owner = company.as('ayesha')
    for (const month of ['2026-11', '2026-12']) {
      // The clock goes to the day of the payment, as an entry can't be dated after today.
      company.clock.now = new Date(`${month}-30T06:00:00Z`)
      if (month === '2026-11' || next === 'opened again') await approve(month)
      else await save(month)
      await pay(`${month}-30`, 28_000)
    }
    if (next === 'opened again')
      await owner.rpc('undo.now', 'payroll.approval', '2026-12', 'Something was forgotten', true)
    await takeOut('2026-11')
    await approve('2026-11')
    // Run 1 exists in both cases, from the draft or from the approval that was undone.
    await approve('2026-12', 0, 1)
    // Nothing is left on 2020 and the cost is two months' 30,000, so neither payment was used for
    // both months or stayed a cost.
    expect(accountTotals(company)).toEqual({ 1110: -56_000, 1230: -4000, 6010: 60_000 })
  },
)

test('what was paid for a voided month follows once its own month is open again', async () => {
  await approve('2026-11')
  await pay('2026-12-01', 28_000)
  await company.pass({ days: 40 })
  // The months are closed by writing their records directly, without going through the steps of a
  // close.
  company.inside(call => {
    for (const id of ['2026-11', '2026-12'])
      call.records(Months).put({ id, status: 'closed', fingerprint: '', closesAgain: '' })
  })
  // What falls in a closed month waits instead of reaching the books. The payment is of December,
  // so both months have to be opened before it is a plain cost again.
  await takeOut('2026-11')
  for (const month of ['2026-11', '2026-12']) {
    await company.as('ayesha').rpc('acc.period.reopen', month, 'November was never paid through here')
    await company.pass({ minutes: 1 })
  }
  expect(accountTotals(company)).toEqual({ 1110: -28_000, 6010: 28_000 })
})

test.each([
  [1, 40],
  [2, 40],
  [1, 0],
])(
  'what sheet %i paid too much until it was put right after %i days is owed by whom it was paid to',
  async (nth, days) => {
    await approve('2026-11')
    if (nth === 2) {
      await pay('2026-11-28', 28_000)
      await company.pass({ days: 30 })
      await approve('2026-12')
    }
    const month = nth === 2 ? '2026-12' : '2026-11'
    await pay(`${month}-28`, 28_000)
    await company.pass({ days })
    const before = accountTotals(company)
    const owner = company.as('ayesha')
    // Nothing is said here about whether the pay went out: the payment has to show it.
    await owner.rpc('undo.now', 'payroll.approval', month, 'A day was unpaid')
    const { run, lines } = await owner.rpc('legacy:apiPayLoad', month)
    const less = lines.map(line => ({ ...line, a: { ...line.a, basic: 27_000 } }))
    const saved = await owner.rpc('legacy:apiPaySave', month, {
      run: run?.run ?? 0,
      lines: less,
      off: [],
      make: false,
    })
    await owner.rpc('payroll.approve', month, saved.run?.seq ?? 0)
    await company.pass({ minutes: 1 })
    // With 27,000 the month owes 25,000, and 28,000 were paid. The 3,000 too much are added to
    // what people owe on 1230, and the cost falls by as much. Accounts at nothing are dropped, as
    // the totals don't have them either.
    expect(accountTotals(company)).toEqual(
      Object.fromEntries(
        Object.entries({
          ...before,
          1230: (before[1230] ?? 0) + 3000,
          6010: (before[6010] ?? 0) - 3000,
        }).filter(([, net]) => net),
      ),
    )
  },
)

/** On paper: 500 of 30,000 are tax and 2,000 pay a loan back. Of the 27,500 to pay, 10,000 were paid before there was a sheet. */
test.each(['open', 'closed'] as const)(
  'a part of it pays no month, whose books are %s by the time of its approval',
  async status => {
    const owner = company.as('ayesha')
    await owner.rpc('legacy:apiKxSetup', {
      ...{ ...firstAnswers('2026-11-01'), type: 'Private limited company', incorporated: '2026-07-01' },
      ...{ salaries: true, employees: 1 },
    })
    // The amounts due are in poisha, and undefined once nothing is due. The day is empty until the
    // whole salary is paid.
    const standing = async () => {
      await company.pass({ minutes: 1 })
      const { tasks } = (await owner.rpc('legacy:apiKxBoot', undefined)) as ComplianceBoot
      const { filings } = await owner.rpc('acc.overview.get')
      const dueOf = (task: RegExp) => filings.find(({ title }) => task.test(title))?.amount_p
      return {
        paidOn: tasks.find(({ t }) => t === 'Pay salaries · Nov 2026')?.doneOn,
        due: [dueOf(/salaries · Nov/), dueOf(/salary tax · Nov/)],
      }
    }
    await pay('2026-11-28', 10_000)
    await save('2026-11')
    // A draft with a part paid must still be on the list of what the close waits for.
    const { items } = await owner.rpc('acc.close.get', '2026-11')
    expect(items.map(({ key }) => key)).toContain('salaries')
    company.inside(call =>
      call.records(Months).put({ id: '2026-11', status, fingerprint: '', closesAgain: '' }),
    )
    await approve('2026-11', 0, 1, 500)
    // 27,500 less the 10,000 paid leaves 17,500, so the part alone doesn't mark the task done. The
    // 500 of tax are due separately.
    expect(await standing()).toEqual({ paidOn: '', due: [1_750_000, 50_000] })
    await pay('2026-12-01', 17_500)
    // The day is that of the payment that completes the sum, and paying people settles nothing of
    // the tax.
    expect(await standing()).toEqual({ paidOn: '2026-12-01', due: [undefined, 50_000] })
  },
)

test('whoever may not see salaries can’t tell from the books what a department is paid', async () => {
  const owner = company.as('ayesha')
  const { rafi, lipi } = company.ids
  const { emps } = await owner.rpc('legacy:apiPayLoad', '2026-12')
  const ofLipi = emps.find(({ person }) => person === lipi) as Sent<PayProfile>
  await owner.rpc('legacy:apiPayEmpSave', [{ ...ofLipi, a: { ...ofEachHead(() => 0), basic: 19_000 } }])
  company.inside(call => {
    const [sales, stores] = ['Sales', 'Stores'].map(
      name => call.records(Departments).add({ name, headId: '' }).id,
    )
    // Rafi is alone in Sales and Lipi is the only other one given pay here, so a figure for a
    // department would be one person's salary.
    for (const person of Object.values(company.ids))
      call.records(People).change(person, { departmentIds: [(person === rafi ? sales : stores) ?? ''] })
  })
  await company.pass({ days: 33 })
  await approve('2026-12')
  // Lipi gets full rights to accounting, but none to salaries are given here.
  await owner.rpc('people.access.rules', lipi, { areas: { accounting: 'admin' }, deny: [] })
  const month = { from: '2026-12-01', to: '2026-12-31', label: 'December' }
  const spec = { ...month, accounts: ['6010'], sign: 1 as const, hwm: 1e9 }
  const read = async (who: string) => {
    const { rpc } = company.as(who)
    const { lines, count, total_p } = await rpc('acc.drill.page', spec, null)
    // The entry is read as well as the list, since either could give the split away.
    const entry = await rpc('acc.entry.get', lines[0]?.journal_id ?? '')
    const costs = entry.lines.filter(({ code }) => code === '6010')
    // This sorts as text, which suits these figures only because they have equally many digits.
    return [
      lines.map(line => line.value_p / 100).sort(),
      costs.map(line => line.amount_p / 100).sort(),
      count,
      total_p / 100,
    ]
  }
  expect(await read('ayesha')).toEqual([[19_000, 30_000], [19_000, 30_000], 2, 49_000])
  // One line with the sum, and a count of 1: two would already tell that there is a split.
  expect(await read('lipi')).toEqual([[49_000], [49_000], 1, 49_000])
})

/** On paper: November owes 28,000, and 25,000 once it is put right on the 12th of December. */
test.each([
  ['hadn’t gone out, and it had', false, '2026-12-02', 28_000, { 1110: -28_000, 1230: 1000, 6010: 27_000 }],
  ['had gone out, and it hadn’t', true, '2026-12-14', 25_000, { 1110: -25_000, 1230: -2000, 6010: 27_000 }],
])('somebody said that its pay %s: the books know better', async (_what, said, day, paid, held) => {
  const owner = company.as('ayesha')
  await approve('2026-11')
  await putRight('2026-12-12', 27_000, said)
  company.clock.now = new Date('2026-12-15T06:00:00Z')
  await company.pass({ minutes: 1 })
  // Recorded only after the correction, but dated before it in the first case: 28,000 against
  // 25,000 leave 3,000 owed back, so 1230 goes from -2,000 to 1,000. In the second it comes after
  // it and is just what was owed.
  await owner.rpc('acc.quick.post', 'salary', { place_id, amount_p: poisha(paid * 100) }, day, { ref: '' })
  await company.pass({ minutes: 1 })
  expect(accountTotals(company)).toEqual(held)
})

/** On paper: of November's 33,000 that were approved at last, 28,000 had been paid when it went back to that. */
test('a payment doesn’t prove that a raise went out which was approved after it', async () => {
  await approve('2026-11')
  await pay('2026-12-01', 28_000)
  // Nobody is asked, as the books show the 28,000 paid in full. The raise approved now makes it
  // 33,000.
  expect(await putRight('2026-12-02', 35_000, true)).toBeUndefined()
  // The 28,000 were paid before the raise, so the books can't tell whether the other 5,000 went
  // out.
  expect(await putRight('2026-12-04', 30_000, false)).toBe('Has this pay gone out?')
  expect(accountTotals(company)).toEqual({ 1110: -28_000, 1230: -2000, 6010: 30_000 })
  // December's pay is for December, and proves no more of November's
  await putRight('2026-12-05', 35_000, true)
  await approve('2026-12')
  company.clock.now = new Date('2026-12-30T06:00:00Z')
  await pay('2026-12-30', 28_000)
  expect(await putRight('2026-12-31', 30_000, false)).toBe('Has this pay gone out?')
  expect(accountTotals(company)).toEqual({ 1110: -56_000, 1230: -4000, 6010: 60_000 })
})

/** On paper: half of the 28,000 was paid when they became 25,000, and the other half goes out as before. */
test('what was paid too much is still owed once the rest of the pay goes out', async () => {
  await approve('2026-11')
  await pay('2026-12-01', 14_000)
  await putRight('2026-12-03', 27_000, true)
  company.clock.now = new Date('2026-12-05T06:00:00Z')
  await pay('2026-12-05', 14_000)
  await company.pass({ minutes: 1 })
  // The two halves make 28,000 against the 25,000 now owed, so the 3,000 are still owed back
  // although half went out after the correction.
  expect(accountTotals(company)).toEqual({ 1110: -28_000, 1230: 1000, 6010: 27_000 })
})

test('nobody is asked about pay that went out late, and of a raise somebody is though other pay went out since', async () => {
  await approve('2026-11')
  company.clock.now = new Date('2026-12-20T06:00:00Z')
  await pay('2026-12-20', 28_000)
  await approve('2026-12')
  // Paid late, but in full and before this day, so there is nothing to ask.
  expect(await putRight('2026-12-31', 35_000, false)).toBeUndefined()
  company.clock.now = new Date('2027-01-02T06:00:00Z')
  await pay('2027-01-02', 14_000)
  // The 14,000 are half of December's pay and don't show that November's raise went out.
  // December's other half is what 2020 holds below.
  expect(await putRight('2027-01-03', 30_000, false)).toBe('Has this pay gone out?')
  expect(accountTotals(company)).toEqual({ 1110: -42_000, 1230: -4000, 2020: -14_000, 6010: 60_000 })
})

test('a payment that is undone proves nothing any more, and one that takes its place does', async () => {
  await approve('2026-11')
  await putRight('2026-12-05', 27_000, false)
  const asSaid = accountTotals(company)
  // Dated the day before the correction, it shows that the old 28,000 had gone out, against what
  // was said.
  const { id } = await pay('2026-12-04', 28_000)
  await company.pass({ minutes: 1 })
  const asPaid = accountTotals(company)
  expect(asPaid).toEqual({ 1110: -28_000, 1230: 1000, 6010: 27_000 })
  await company.as('ayesha').rpc('acc.entry.delete', id, 'It was another day')
  await company.pass({ minutes: 1 })
  // Without the payment, what somebody said counts again.
  expect(accountTotals(company)).toEqual(asSaid)
  await pay('2026-12-03', 28_000)
  await company.pass({ minutes: 1 })
  expect(accountTotals(company)).toEqual(asPaid)
})
