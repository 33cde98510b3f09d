/*
 * Checks that a loan to an employee is paid back exactly once, whichever way the money returns.
 * The first test plays dated steps against a fresh company: lending, cash back, typing an
 * instalment, and saving and approving salary sheets. It compares what each saved sheet keeps
 * back. The second follows somebody who leaves with a loan still open and reads the dues shown to
 * the admin before and after the last sheet.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { fromTaka } from '../model/poisha'
import { accountTotals, addPlace, openBooks } from './money/testing'
import { lineOf, openPayingCompany, type PayingCompany } from './payroll/testing'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/**
 * The day sets the clock, and its first seven characters the month of the sheet. The amount
 * depends on the step: money handed over for an advance or cash back, the monthly instalment for
 * typed, and a figure put on the sheet by hand for saved. The names advance and staff_paid_back
 * are passed on to acc.quick.post as they are, so they can't be renamed here alone.
 */
type Step = [day: string, step: 'advance' | 'staff_paid_back' | 'typed' | 'saved' | 'approved', taka?: number]

/** On paper: 10,000 or 5,000 are lent, and what sheets keep back and cash brings comes to the same in the end. */
test.each<[string, Step[], number[]]>([
  [
    'all of it is given back in cash before a sheet',
    [
      ['2026-12-05', 'advance', 10_000],
      ['2026-12-06', 'typed', 2500],
      ['2026-12-20', 'staff_paid_back', 10_000],
      ['2026-12-28', 'saved'],
      ['2026-12-28', 'approved'],
      ['2027-01-28', 'saved'],
    ],
    [0, 0],
  ],
  [
    'it is typed, and kept back once, before it is handed out',
    [
      ['2026-11-15', 'typed', 5000],
      ['2026-11-20', 'saved'],
      ['2026-11-20', 'approved'],
      ['2026-12-04', 'advance', 10_000],
      ['2026-12-28', 'saved'],
      ['2026-12-28', 'approved'],
      ['2027-01-28', 'saved'],
    ],
    [5000, 5000, 0],
  ],
  [
    'more is typed once a sheet is saved, and kept back with that one',
    [
      ['2026-12-05', 'advance', 5000],
      ['2026-12-06', 'typed', 2500],
      ['2026-12-28', 'saved'],
      ['2026-12-29', 'typed', 5000],
      ['2026-12-29', 'saved', 5000],
      ['2026-12-30', 'approved'],
      ['2027-01-28', 'saved'],
    ],
    [2500, 5000, 0],
  ],
  [
    'the rest is given back in cash while a sheet that keeps it back waits for its approval',
    [
      ['2026-11-05', 'advance', 5000],
      ['2026-11-06', 'typed', 2500],
      ['2026-11-28', 'saved'],
      ['2026-11-28', 'approved'],
      ['2026-12-28', 'saved'],
      ['2026-12-30', 'staff_paid_back', 2500],
      ['2026-12-30', 'approved'],
      ['2027-01-28', 'saved'],
      ['2027-01-28', 'approved'],
      ['2027-02-28', 'saved'],
    ],
    [2500, 2500, -2500, 0],
  ],
  [
    'all of it is given back in cash while two sheets that keep it back wait for their approval',
    [
      ['2026-11-05', 'advance', 10_000],
      ['2026-11-06', 'typed', 2500],
      ['2026-11-28', 'saved'],
      ['2026-12-28', 'saved'],
      ['2026-12-28', 'staff_paid_back', 10_000],
      ['2026-12-30', 'approved'],
      ['2027-01-28', 'saved'],
      ['2027-01-28', 'approved'],
      ['2027-02-28', 'saved'],
    ],
    [2500, 2500, -5000, 0],
  ],
])('nothing more is kept back than was lent, though %s', async (_what, steps, kept) => {
  company.clock.now = new Date('2026-11-01T06:00:00Z')
  await openBooks(company)
  const place_id = await addPlace(company)
  const { ids, as, load, save, approve } = company
  const isRafi = ({ name }: { name: string }) => name.startsWith('Rafi')
  const found: number[] = []
  let open: string[] = []
  for (const [day, step, taka = 0] of steps) {
    company.clock.now = new Date(`${day}T06:00:00Z`)
    await company.pass({ minutes: 1 })
    const month = day.slice(0, 7)
    if (step === 'typed') {
      const { emps } = await load(month)
      const profiles = emps.filter(isRafi).map(one => ({ ...one, loan: taka }))
      await as('ayesha').rpc('legacy:apiPayEmpSave', profiles)
    } else if (step === 'saved') {
      // Without an amount the lines are saved as they come. With one, Rafi's instalment is
      // overwritten, as when December is saved again with 5,000 in place of 2,500.
      const { lines } = await save(month, sheet =>
        sheet.map(line => (taka && isRafi(line) ? { ...line, loan: taka } : line)),
      )
      const { loan, bs } = lineOf({ lines } as never, 'Rafi')
      // Net of what the sheet gives back, so it can fall below zero. If 5,000 is lent, two sheets
      // keep back 2,500 each and 2,500 also comes in cash, the next sheet shows -2,500.
      found.push(Number(loan) - Number(bs.adv ?? 0))
      open = [...new Set([...open, month])]
    } else if (step === 'approved') {
      // Approves every month saved since the last approval, in the order of saving, and empties
      // the list. In the last case one step approves both November and December.
      for (const one of open.splice(0)) await approve(one)
    } else {
      const entry = { place_id, amount_p: fromTaka(taka), person_id: ids.rafi }
      await as('ayesha').rpc('acc.quick.post', step, entry, day, { ref: '' })
    }
  }
  // Together with the cash, these figures make up the loan: in the last case 2,500 + 2,500 - 5,000
  // kept back and 10,000 in cash come to 10,000. A month saved twice counts with its later figure.
  expect(found).toEqual(kept)
  await company.pass({ minutes: 5 })
  expect(accountTotals(company)[1230] ?? 0).toBe(0)
})

/** On paper: of 25,000, the last pay keeps back 5,000. */
test('whoever leaves is told once what is left of their loan, with the last instalment taken off', async () => {
  await openBooks(company)
  const { ids, as, load, save, approve } = company
  const entry = { place_id: await addPlace(company), amount_p: fromTaka(25_000), person_id: ids.rafi }
  await as('ayesha').rpc('acc.quick.post', 'advance', entry, '2026-12-01', { ref: '' })
  const { emps } = await load('2026-12')
  const profiles = emps.flatMap(one => (one.person === ids.rafi ? { ...one, loan: 5000 } : []))
  await as('ayesha').rpc('legacy:apiPayEmpSave', profiles)
  // Nothing is kept back in November, so the full 25,000 is still open when the last pay takes its
  // 5,000.
  await save('2026-11', lines => lines.map(line => ({ ...line, loan: 0 })))
  await as('ayesha').rpc('people.offboard.start', ids.rafi, '2026-12-15', 'Resigned')
  const owed = async () => {
    const { items } = await as('ayesha').rpc('people.offboard', ids.rafi)
    return items.flatMap(({ dues = [] }) => dues).filter(due => /owe|give back/.test(due))
  }
  // 25,000 less the 5,000 that the other line already takes off the last pay, so no part of the
  // loan is named twice.
  const left = '৳20,000 still to give back, of what they were lent'
  const last = '৳15,323 pay until 15 Dec 2026, not on a salary sheet yet, after ৳5,000 that they owe'
  expect(await owed()).toEqual([last, left])
  company.clock.now = new Date('2026-12-16T06:00:00Z')
  // Once December is on a sheet, the line about unpaid salary goes. The 20,000 must stay the same
  // both before and after the approval, or the instalment would be taken off twice.
  await save('2026-12')
  expect(await owed()).toEqual([left])
  await approve('2026-12')
  await company.pass({ minutes: 5 })
  expect(await owed()).toEqual([left])
})
