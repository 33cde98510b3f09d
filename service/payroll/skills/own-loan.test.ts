/*
 * Asks questions as Rafi in a company with a payroll and checks that answers on loans and on lower
 * pay come from Rafi's own slips. A helper saves a month with Rafi's loan in it, approves it and
 * sends the slip, and the same question is asked before and after. Each test opens a company of
 * its own, since a slip sent in one would change what the next one hears.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { SheetLine } from '../../../model/payroll/salary-month'
import type { Sent } from '../../../model/payroll/short-names'
import { runVexo } from '../../testing'
import { openPayingCompany, type PayingCompany } from '../testing'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/** Rafi gets a slip of a month in which some taka of a loan were kept back. */
async function payRafi(month: string, loan: number) {
  const isHis = ({ name }: Sent<SheetLine>) => name.startsWith('Rafi')
  // Only Rafi's line gets the loan; the others stay as they were.
  await company.save(month, lines => lines.map(line => (isHis(line) ? { ...line, loan } : line)))
  await company.approve(month)
  const { emps } = await company.load(month)
  // Slips go by the payroll's own id, so the person's id is first looked up among that month's
  // people.
  const id = emps.find(({ person }) => person === company.ids.rafi)?.id ?? ''
  await company.as('farhana').rpc('legacy:apiPaySend', {
    ...{ kind: 'slip', id, per: month, paid: '', date: '2026-12-02', seal: true, to: '', pur: '' },
  })
}
const answer = async (text: string) => (await runVexo(company, 'rafi', text)).reply.text

test('what somebody owes the company is their own loan, and never what others owe', async () => {
  expect(await answer('do I have a loan?')).toContain('there is none of yours yet')
  await payRafi('2026-10', 0)
  expect(await answer('do I have a loan?')).toContain('**nothing** was kept back for a loan')
  await payRafi('2026-11', 700)
  for (const asked of [
    'how much do I owe the company?',
    'amar ki loan ache',
    'company amar kache koto taka pabe',
    'আমার কাছে কোম্পানি কত টাকা পায়?',
    'আমার অগ্রিম কত কাটা হয়েছে',
  ])
    expect(await answer(asked), asked).toMatch(/\*\*৳700\*\* was kept back .*\n.*November 2026.*৳700/)
  // The other way round, it is Rafi's pay after the loan: 42,000 - 700 = 41,300.
  for (const asked of ['how much does the company owe me?', 'কোম্পানির কাছে আমি কত টাকা পাব'])
    expect(await answer(asked), asked).toContain('you get **৳41,300**')
})

test('whoever asks why they got less hears whether it was less, and why', async () => {
  const asked = 'why did I get less than last month?'
  await payRafi('2026-10', 0)
  expect(await answer(asked)).toContain('you have no pay slip of an earlier month')
  await payRafi('2026-11', 700)
  expect(await answer(asked)).toContain(
    'That is **৳700 less** than for October 2026 (৳42,000): ৳700 more was kept back after that.',
  )
  expect(await answer('how much tax do I pay?')).not.toContain('than for October')
})
