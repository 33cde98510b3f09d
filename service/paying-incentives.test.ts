import { afterEach, beforeEach, expect, test } from 'vitest'
import { accountTotals, addPlace, openBooks } from './money/testing'
import { openPayingCompany, type PayingCompany } from './payroll/testing'
import { outcome, trySkill } from './testing'

/** The clock stands in December 2026, and October is over: Rafi earned ৳5,000 in it, Lipi ৳2,000. */
const MONTH = '2026-10'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
  await openBooks(company)
  const owner = company.as('ayesha')
  for (const [name, amount] of [
    [company.ids.rafi, 5000],
    [company.ids.lipi, 2000],
  ] as const)
    await owner.rpc('inc.entry.save', { month: MONTH, name, kind: 'adjustment', amount, note: 'Best seller' })
  await owner.rpc('inc.approve', MONTH)
  await company.pass({ seconds: 1 })
})
afterEach(() => company.close())

test('commission is owed from its approval on, and a payment settles it once', async () => {
  const owner = company.as('ayesha')
  expect(accountTotals(company)).toEqual({ 2027: -7000, 6013: 7000 })

  // until somebody says from which account, the payment waits, and the books say so
  await owner.rpc('inc.paid', MONTH, company.ids.rafi, '9JK4L2M8QX')
  await company.pass({ seconds: 1 })
  expect(accountTotals(company)).toEqual({ 2027: -7000, 6013: 7000 })
  expect(await owner.rpc('acc.sync.summary')).toMatchObject({
    items: [{ source: 'commission', months: [MONTH], why: expect.stringContaining('Choose the account') }],
  })
  const needs = async () => (await owner.rpc('acc.overview.get')).needs.map(({ text }) => text)
  const asked = 'Say which account commission is paid from'
  expect(await needs()).toContain(asked)
  const bank = await addPlace(company)
  await owner.rpc('acc.settings.save', { incentives_paid_from: bank })
  await company.pass({ seconds: 1 })
  expect(await needs()).not.toContain(asked)
  const paid = { 1110: -5000, 2027: -2000, 6013: 7000 }
  expect(accountTotals(company)).toEqual(paid)
  expect(await owner.rpc('acc.sync.summary')).toEqual({ items: [] })
  await expect(owner.rpc('inc.paid', MONTH, company.ids.rafi, '')).rejects.toThrow('marked paid already')
  await expect(owner.rpc('inc.payWithSalary', MONTH, true)).rejects.toThrow('already paid separately')

  await owner.rpc('inc.unpaid', MONTH, company.ids.rafi, 'Sent to the other Rafi')
  await company.pass({ seconds: 1 })
  expect(accountTotals(company)).toEqual({ 2027: -7000, 6013: 7000 })
  await owner.rpc('inc.reopen', MONTH, 'A sale was missing')
  await company.pass({ seconds: 1 })
  expect(accountTotals(company)).toEqual({})
})

test('the month’s salaries pay it instead, on a sheet that was saved already, and can’t leave it out', async () => {
  const owner = company.as('ayesha')
  await company.save(MONTH)
  await owner.rpc('inc.payWithSalary', MONTH, true)
  const rafi = async () => (await company.load(MONTH)).lines.find(({ name }) => name === 'Rafi Islam')
  expect((await trySkill(company, 'rafi', 'incentives_earned', { month: MONTH }))?.text).toContain(
    'comes with that month’s salary',
  )
  const before = await rafi()
  expect(before).toMatchObject({ incentive: 5000, bs: { comm: 5000 } })
  expect(
    await outcome(
      company.save(MONTH, lines => lines.map(line => ({ ...line, bs: {}, a: { ...line.a, bonus: 0 } }))),
    ),
  ).toBe('error')

  await company.approve(MONTH)
  await company.pass({ seconds: 1 })
  const totals = accountTotals(company)
  // the cost stands there once, and nothing is owed beside the salaries
  expect(totals).toMatchObject({ 6013: 7000 })
  expect(totals[2027]).toBeUndefined()
  await expect(owner.rpc('inc.payWithSalary', MONTH, false)).rejects.toThrow('are paid with them')
  await expect(owner.rpc('inc.reopen', MONTH, 'A sale was missing')).rejects.toThrow(
    'incentives can’t change',
  )
})

test('taken off the salaries again, their sheet is as it was', async () => {
  await company.save(MONTH)
  const lines = async () => (await company.load(MONTH)).lines.map(({ rev: _rev, ...line }) => line)
  const before = await lines()
  await company.as('ayesha').rpc('inc.payWithSalary', MONTH, true)
  expect(await lines()).not.toEqual(before)
  await company.as('ayesha').rpc('inc.payWithSalary', MONTH, false)
  expect(await lines()).toEqual(before)
})

test('opened again, a month’s incentives leave the sheet that was to pay them', async () => {
  await company.save(MONTH)
  const lines = async () => (await company.load(MONTH)).lines.map(({ rev: _rev, ...line }) => line)
  const before = await lines()
  await company.as('ayesha').rpc('inc.payWithSalary', MONTH, true)
  await company.as('ayesha').rpc('inc.reopen', MONTH, 'A sale was missing')
  expect(await lines()).toEqual(before)
})
