/*
 * Shows how a payment of salaries meets what a journal accrued before it: it settles the amount
 * owed first and becomes cost beyond that. The setup gives a fresh company 300,000 of cost on 30
 * September, of which 288,000 stays owed on 2020. The tests then pay through acc.quick.post or
 * book an opposite journal, and read the result from the account totals, the compliance tasks or
 * the payroll sheet.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { firstAnswers } from '../../../model/compliance/setup'
import type { EntryCard } from '../../../model/money/entry'
import type { IntentId } from '../../../model/money/intents'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import { ofEachHead } from '../../../model/payroll/salary-line'
import type { Sent } from '../../../model/payroll/short-names'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { accountTotals, addPlace, bookJournal, openBooks } from '../testing'

let company: StaffedCompany
let bank: string
beforeEach(async () => {
  company = openStaffedCompany()
  await openBooks(company)
  bank = await addPlace(company)
  await accrue('2026-09-30')
})
afterEach(() => company.close())

const taka = (amount: number) => poisha(amount * 100)

/** 3,00,000 earned, of which 12,000 are tax: no salaries are kept here. */
const accrue = (date: string) => bookJournal(company, date, { 6010: 300_000, 2140: -12_000, 2020: -288_000 })

const pay = (amount: number, date: string, more: Partial<EntryCard> = {}, intent: IntentId = 'salary') =>
  company
    .as('ayesha')
    .rpc('acc.quick.post', intent, { place_id: bank, amount_p: taka(amount), ...more }, date, { ref: '' })

/**
 * 2020 holds a debt as a negative net, so its sign is dropped; an account without a total counts
 * as 0.
 */
const costAndOwed = () => {
  const { 6010: cost = 0, 2020: owed = 0 } = accountTotals(company)
  return [cost, Math.abs(owed)]
}

test('what an accountant accrued is settled by its payment, and only what goes beyond is another cost', async () => {
  await pay(100_000, '2026-10-05')
  expect(costAndOwed()).toEqual([300_000, 188_000])
  // 188,000 of the 200,000 settles the rest and 12,000 is new cost, hence 312,000. Deleting the
  // payment brings the 188,000 back, which the same sum paid as a cost then settles.
  const { id } = await pay(200_000, '2026-10-06')
  expect(costAndOwed()).toEqual([312_000, 0])
  await company.as('ayesha').rpc('acc.entry.delete', id, 'It was a mistake')
  await pay(188_000, '2026-10-06', { account_id: '6010' }, 'cost')
  expect(costAndOwed()).toEqual([300_000, 0])
})

test.each(['salary', 'cost'] as const)(
  'the task to pay salaries closes with their payment as %s',
  async intent => {
    const owner = company.as('ayesha')
    await owner.rpc('legacy:apiKxSetup', {
      ...{ ...firstAnswers('2026-10-01'), type: 'Private limited company', incorporated: '2026-07-01' },
      ...{ salaries: true, employees: 12 },
    })
    const paidOn = async (month = 'Sep 2026') => {
      await company.pass({ minutes: 1 })
      const { tasks } = (await owner.rpc('legacy:apiKxBoot', undefined)) as ComplianceBoot
      // Empty text is a task that isn't done, undefined means no such task; expecting '' therefore
      // also fails when the task is missing.
      return tasks.find(({ rid, per }) => rid === 'OB-001' && per === month)?.doneOn
    }
    // 200,000 of 288,000 leaves 88,000 owed; the second payment covers that and closes the task on
    // its own date.
    await pay(200_000, '2026-10-05', { account_id: '6010' }, intent)
    expect(await paidOn()).toBe('')
    await pay(88_000, '2026-10-06', { account_id: '6010' }, intent)
    expect(await paidOn()).toBe('2026-10-06')
    await pay(50_000, '2026-10-20', { account_id: '6011' }, intent)
    expect(await paidOn('Oct 2026')).toBe('')
  },
)

test('before a month is approved whose salaries are a cost already, it says so, until a journal takes them back', async () => {
  const owner = company.as('ayesha')
  const { emps } = await owner.rpc('legacy:apiPayLoad', '2026-09')
  const rafi = emps.find(({ person }) => person === company.ids.rafi) as Sent<PayProfile>
  await owner.rpc('legacy:apiPayEmpSave', [{ ...rafi, a: { ...ofEachHead(() => 0), basic: 30_000 } }])
  const { run, lines } = await owner.rpc('legacy:apiPayLoad', '2026-09')
  await owner.rpc('legacy:apiPaySave', '2026-09', { run: run?.run ?? 0, lines, off: [], make: false })
  const accrued = async () => (await owner.rpc('legacy:apiPayLoad', '2026-09')).run?.accrued
  expect(await accrued()).toEqual({ amount: taka(300_000), entries: ['JV/2026/0001'] })
  // Mirrors the accrual line by line, so September's salary cost from journals nets to 0 and
  // accruedSalaries reports nothing.
  await bookJournal(company, '2026-09-30', { 6010: -300_000, 2140: 12_000, 2020: 288_000 })
  expect(await accrued()).toBeUndefined()
})

test('a payment settles no salaries that were accrued after it, or paid since', async () => {
  await pay(288_000, '2026-10-05')
  await accrue('2026-10-31')
  // recorded late: August's, which nobody accrued
  await pay(250_000, '2026-09-05')
  // September's 288,000 is paid already, though by a payment dated two days later, so these 1,000
  // are cost. With 600,000 accrued and 250,000 paid for August that makes 851,000, and October's
  // 288,000 stays owed.
  await pay(1000, '2026-10-03')
  expect(costAndOwed()).toEqual([851_000, 288_000])
  await pay(288_000, '2026-11-05')
  expect(costAndOwed()).toEqual([851_000, 0])
})
