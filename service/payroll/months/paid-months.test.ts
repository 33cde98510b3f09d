/*
 * Saves three months with a different tax on each line and an advance in one of them, voids the
 * last, and holds the summary by month and the list by person against the rows that
 * `legacy:apiPayYear` gives. The two sides come from different calls, so a month or person that
 * one of them counts otherwise shows up here.
 */
import { expect, test } from 'vitest'
import { sumOf } from '../../../model/numbers'
import { incomeOf } from '../../../model/payroll/pay-year'
import { openPayingCompany } from '../testing'

test('what months and people come to is what their lines say, without what was voided', async () => {
  const company = await openPayingCompany()
  const { rpc } = company.as('farhana')
  for (const month of ['2026-08', '2026-09', '2026-10'])
    await company.save(month, lines =>
      lines.map((line, at) => ({
        ...line,
        tax: 100 * at,
        ...(month === '2026-09' && { a: { ...line.a, bonus: 9_000 }, bs: { adv: 9_000 } }),
      })),
    )
  // October stays among the months asked for below, so it is the void that keeps it out of the
  // summary.
  await company.as('ayesha').rpc('payroll.void', '2026-10', 'It was only tried')
  const { rows } = await rpc('legacy:apiPayYear', '2026-07')
  const comesTo = (of: (row: (typeof rows)[0]) => boolean) => {
    const own = rows.filter(of)
    return { pay: sumOf(own, incomeOf), tax: sumOf(own, ({ tax }) => tax) }
  }
  const asked = ['2026-08', '2026-09', '2026-10']
  const months = await rpc('payroll.paid.summary', asked)
  expect(months.map(({ m, people }) => [m, people])).toEqual([
    ['2026-08', 4],
    ['2026-09', 4],
  ])
  for (const month of months)
    expect({ pay: incomeOf(month), tax: month.tax }).toEqual(comesTo(({ m }) => m === month.m))
  const { people, rest } = await rpc('payroll.paid.list', asked, '0')
  // Four people fit into the first portion of 1,000, so no rest is told.
  expect([people.length, rest]).toEqual([4, undefined])
  for (const person of people) {
    expect({ pay: incomeOf(person), tax: person.tax }).toEqual(comesTo(({ id }) => id === person.id))
    expect(rows.map(({ name }) => name)).toContain(person.name)
  }
  company.close()
})
