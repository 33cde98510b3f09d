/*
 * Saves a year of salaries with extra kinds of pay, asks for each pay document through the API and
 * counts the pages that the layout gives with the measure of the PDF fonts.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { monthLater } from '../../../model/dates'
import { layOut } from '../../../model/papers/lay-out'
import { measure } from '../../kernel/pdf/paper-fonts'
import { lineOf, openPayingCompany, type PayingCompany } from '../testing'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

test('pay documents are one page, with a whole year and many kinds of pay on them', async () => {
  company.clock.now = new Date('2027-07-02T04:00:00Z')
  // July 2026 to June 2027 is one tax year, so the certificate for 2026-07 reaches all twelve
  // months too.
  const months = Array.from({ length: 12 }, (_, place) => monthLater('2026-07-01', place))
  for (const month of months)
    await company.save(month, lines =>
      lines.map(line => ({ ...line, a: { ...line.a, bonus: 5_000, pf: 2_000, noth: 500, np: 300 } })),
    )
  const { id } = lineOf(await company.load('2027-06'), 'Rafi')
  const order = { id, paid: '2027-07-01', date: '2027-07-02', seal: true, to: '', pur: '' }
  for (const [kind, per] of [
    ['slip', '2027-06'],
    ['cert', '2026-07'],
    ['emp', '2027-06'],
  ] as const) {
    const { paper } = await company.as('farhana').rpc('legacy:apiPayDoc', { ...order, kind, per })
    // The kind stands on both sides so that a failure names the paper.
    expect([kind, layOut(paper, measure).length]).toEqual([kind, 1])
  }
})
