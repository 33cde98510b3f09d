/*
 * Takes a company through saving, approving, voiding and reopening months, then checks what the
 * following sheets and bank files make of it. The answer to whether pay has gone out decides most
 * results: after a yes, a lower sheet leaves the difference as a loan on the January sheet, while
 * after a no the withdrawn sheet adds nothing to what is owed. A month has to be voided or opened
 * again before it is saved anew, and approved before its bank file is read or January's loan is
 * looked at.
 */
import { readSheet } from 'read-excel-file/node'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { lineOf, openPayingCompany, type PayingCompany, sheetOf } from '../testing'
import { Lines, UncountedSheets } from './month-records'

const MONTH = '2026-10'
let company: PayingCompany
// Clock, sheets and approvals belong to the company, so a fresh one for each test keeps them from
// leaking into the next.
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

test('a month counts nowhere as soon as it is voided, and its lines are marked while others save', async () => {
  const paid = async () => {
    const { rows } = await company.as('farhana').rpc('legacy:apiPayYear', '2026-07')
    return rows.length
  }
  // Reads the stored flags directly, because the year's sums leave a voided sheet out before its
  // lines are flagged.
  const marked = () => company.inside(call => call.records(Lines).count({ isVoid: true }))
  await company.save(MONTH)
  expect(await paid()).toBe(4)
  await company.as('ayesha').rpc('payroll.void', MONTH, 'The wrong month')
  // No time has passed on the company's clock, so the job that flags lines has not run: the sums
  // are at 0 already while 0 lines are marked.
  expect([await paid(), marked()]).toEqual([0, 0])
  const [voided] = (await company.as('farhana').rpc('payroll.history', MONTH)).items
  expect(voided).toMatchObject({ action: 'void', reason: 'The wrong month' })
  expect(voided?.changes.map(({ name }) => name)).toContain('Rafi Islam')

  // The month is free for a new sheet even though the old one's four lines are still unmarked;
  // only the new four count.
  await company.save(MONTH)
  expect(await paid()).toBe(4)
  await company.pass({ minutes: 1 })
  // After the minute the job is done: four marked lines belong to the voided sheet, and the four
  // that count belong to the new one.
  expect([await paid(), marked()]).toEqual([4, 4])
  expect(company.inside(call => call.records(UncountedSheets).count())).toBe(0)
})

/** On paper: Rafi had 42,000 of December, which comes to 36,800 in the end. Who has no more than that owes nothing. */
test.each([
  ['opened again', true, 5200],
  ['opened again', false, 0],
  ['voided', true, 5200],
  ['voided', false, 0],
])('of a month that is %s, it counts whether its pay has gone out: %s', async (how, hasGoneOut, owed) => {
  // January's sheet is where an overpayment shows, as a loan to be kept back from the person's
  // next pay.
  const owner = company.as('ayesha')
  const inMonth = (month: string) => company.load(month).then(sheet => lineOf(sheet, 'Rafi'))
  company.clock.now = new Date('2026-12-31T14:00:00Z')
  await company.save('2026-12')
  await company.approve('2026-12')
  company.clock.now = new Date('2027-01-03T04:00:00Z')
  expect(await owner.rpc('undo.plan', 'payroll.approval', '2026-12')).toMatchObject({
    asks: 'Has this pay gone out?',
  })
  // Both ways take the same last argument, whether the pay has gone out, and must lead to the same
  // sums.
  if (how === 'voided') await owner.rpc('payroll.void', '2026-12', 'Rafi was away', hasGoneOut)
  else await owner.rpc('undo.now', 'payroll.approval', '2026-12', 'Rafi was away', hasGoneOut)
  // Basic pay falls from 25,200 to 20,000, so the whole comes to 42,000 - 5,200 = 36,800.
  await company.save('2026-12', lines =>
    lines.map(line => (line.name.startsWith('Rafi') ? { ...line, a: { ...line.a, basic: 20_000 } } : line)),
  )
  await company.approve('2026-12')
  const { b64 } = await company.as('farhana').rpc('payroll.bank.file', '2026-12')
  const [head, ...changed] = await readSheet(Buffer.from(b64, 'base64'), 'What changed')
  // Only the headings tell the two cases apart; the row below them holds the same figures in both.
  expect(head?.slice(4, 6)).toEqual(hasGoneOut ? ['Whole pay', 'Already paid'] : ['Amount', 'Before'])
  expect(changed).toMatchObject([['Rafi Islam', null, null, null, 36_800, 42_000, -5200, null]])
  // 5,200 is owed only where the 42,000 really went out; otherwise the lower sheet is simply what
  // gets paid.
  expect(Number((await inMonth('2027-01')).loan)).toBe(owed)
  // once more, as it was at first: nobody owes anything
  await owner.rpc('payroll.void', '2026-12', 'He was there after all', true)
  // Saved without edits, the sheet is back at 42,000, so the 5,200 owed before must vanish rather
  // than linger in January.
  await company.save('2026-12')
  await company.approve('2026-12')
  expect(Number((await inMonth('2027-01')).loan)).toBe(0)
})

/** On paper: both had 42,000. Nothing of Rafi's raise was sent before December is opened again, and 5,000 for Lipi join it. */
test.each(['opened again', 'voided'])(
  'a raise that never went out is still to pay once its month is %s',
  async how => {
    const owner = company.as('ayesha')
    // One round of withdrawing, saving, approving and reading the bank file. Whoever is not named
    // in basics gets 25,200, the basic pay behind 42,000, so each round starts from the usual pay
    // and not from the round before.
    const putRight = async (hasGoneOut: boolean, basics: Record<string, number>) => {
      if (how === 'voided') await owner.rpc('payroll.void', '2026-12', 'Something was forgotten', hasGoneOut)
      else await owner.rpc('undo.now', 'payroll.approval', '2026-12', 'Something was forgotten', hasGoneOut)
      await company.save('2026-12', lines =>
        lines.map(line => ({ ...line, a: { ...line.a, basic: basics[line.name] ?? 25_200 } })),
      )
      await company.approve('2026-12')
      const { b64 } = await company.as('farhana').rpc('payroll.bank.file', '2026-12')
      const [, ...rows] = await readSheet(Buffer.from(b64, 'base64'), 'What changed')
      // Keeps the name and the three figures: new pay, pay before, and the difference.
      return rows.map(row => [row[0], ...row.slice(4, 7)])
    }
    company.clock.now = new Date('2026-12-31T04:00:00Z')
    await company.save('2026-12')
    await company.approve('2026-12')
    const raised = ['Rafi Islam', 51_800, 42_000, 9800]
    // The first 42,000 did go out. A basic pay of 35,000 adds 9,800 to it, which makes 51,800.
    expect(await putRight(true, { 'Rafi Islam': 35_000 })).toEqual([raised])
    // The 51,800 never went out, so Rafi is still measured against 42,000 and his 9,800 stays due;
    // measured against the withdrawn sheet, he would drop off the list.
    expect(await putRight(false, { 'Rafi Islam': 35_000, 'Lipi Akter': 30_200 })).toEqual([
      ['Lipi Akter', 47_000, 42_000, 5000],
      raised,
    ])
    // Lipi falls back to 25,200 and so to her 42,000, which leaves her without a row. Rafi's two
    // unsent raises leave no trace in his -5,200.
    expect(await putRight(false, { 'Rafi Islam': 20_000 })).toEqual([['Rafi Islam', 36_800, 42_000, -5200]])
  },
)

/** On paper: Rafi has 42,000 and 25,200 for Eid, of which 5,000 less are on the sheet that is made anew in the end. */
test('a bonus that has gone out stands on the sheet that takes the place of a voided one', async () => {
  const owner = company.as('ayesha')
  // Reads the amount and its breakdown together, since a new sheet has to carry over both or
  // neither.
  const bonus = async () => {
    const { a, bs } = lineOf(await company.load('2026-12'), 'Rafi')
    return [a.bonus, bs]
  }
  const withBonus = (fest: number) =>
    company.save('2026-12', lines =>
      lines.map(line =>
        line.name.startsWith('Rafi') ? { ...line, a: { ...line.a, bonus: fest }, bs: { fest } } : line,
      ),
    )
  company.clock.now = new Date('2026-12-31T04:00:00Z')
  await withBonus(25_200)
  await company.approve('2026-12')
  // Nothing went out, so the next sheet starts without the bonus.
  await owner.rpc('payroll.void', '2026-12', 'The wrong month', false)
  expect(await bonus()).toEqual([0, {}])
  await withBonus(25_200)
  await company.approve('2026-12')
  // This time it did go out, so the new sheet brings the 25,200 along without anybody typing it.
  await owner.rpc('payroll.void', '2026-12', 'Overtime was forgotten', true)
  expect(await bonus()).toEqual([25_200, { fest: 25_200 }])
  await company.save('2026-12')
  // taken off the new sheet and added again, he still has it
  const sheet = await company.load('2026-12')
  // The line is taken off by its id and revision; it then turns up under missing, from where it is
  // added again below.
  const { id, rev } = lineOf(sheet, 'Rafi')
  await company
    .as('farhana')
    .rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(sheet), off: [{ id, rev: rev ?? 0 }] })
  const without = await company.load('2026-12')
  const lines = without.missing?.filter(({ name }) => name.startsWith('Rafi')) ?? []
  await company.as('farhana').rpc('legacy:apiPaySave', '2026-12', { ...sheetOf(without), lines })
  expect(await bonus()).toEqual([25_200, { fest: 25_200 }])
  await company.approve('2026-12')
  expect(Number(lineOf(await company.load('2027-01'), 'Rafi').loan)).toBe(0)

  // The 25,200 counts as sent, so typing 20,200 leaves 5,000 too much, which the run reports under
  // less and January keeps back.
  await owner.rpc('payroll.void', '2026-12', 'He got too much', true)
  await withBonus(20_200)
  expect((await company.load('2026-12')).run?.less).toEqual([{ name: 'Rafi Islam', amount: 5000 }])
  await company.approve('2026-12')
  expect(Number(lineOf(await company.load('2027-01'), 'Rafi').loan)).toBe(5000)
  // what never went out counts for nothing: he still has what went before it
  await owner.rpc('payroll.void', '2026-12', 'A slip was forgotten', false)
  // The sheet with 20,200 was not sent, so the bonus comes from the one before it, and the 5,000
  // is no longer owed.
  expect(await bonus()).toEqual([25_200, { fest: 25_200 }])
  await company.save('2026-12')
  await company.approve('2026-12')
  expect(Number(lineOf(await company.load('2027-01'), 'Rafi').loan)).toBe(0)
})
