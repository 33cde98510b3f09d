/*
 * Runs whole income years, from July to June, through a test company and compares the tax on its
 * sheets with sums done by hand. Every test opens a company of its own, gives people pay, saves
 * months in order and then reads either the year's rows or a single sheet. The order counts, since
 * the tax of a month depends on what the months before it paid and withheld.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { monthLater, monthStart } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import { sumOf } from '../../../model/numbers'
import { People } from '../../people'
import { lineOf, openPayingCompany, type PayingCompany } from '../testing'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

test('by June, what was withheld is the tax of what the year really paid', async () => {
  const { rafi, lipi, tanvir, farhana } = company.ids
  await company.pay(rafi, 80_000, '2026-07-01')
  // From the 16th to the 31st are 16 days: 12,000 × 16 / 31 is 6,193, and six full months add
  // 72,000 to the 9,60,000 of the old pay.
  await company.pay(rafi, 92_000, '2026-12-16')
  await company.pay(lipi, 125_000, '2026-07-01')
  await company.pay(tanvir, 300_000, '2026-07-01')
  await company.pay(farhana, 95_000, '2026-07-01')
  // Pay is set from July, but the work begins on October 17: 15 days give 60,483, and November to
  // June 10,00,000.
  company.inside(call => call.records(People).change(lipi, { startDate: '2026-10-17' }))
  const { emps } = await company.load('2026-07')
  const ofFarhana = emps.flatMap(profile =>
    profile.person === farhana ? { ...profile, thr: '4,50,000', inv: 100_000 } : [],
  )
  await company.as('ayesha').rpc('legacy:apiPayEmpSave', ofFarhana)

  for (let month = '2026-07'; month <= '2027-06'; month = monthLater(month, 1)) {
    // Four in the morning UTC is ten in Bangladesh, so both have the same date.
    company.clock.now = new Date(`${monthStart(`${month}-01`, 1)}T04:00:00Z`)
    await company.save(month)
  }
  const year = (months?: string[]) =>
    company.as('ayesha').rpc('legacy:apiPayYear', '2026-07', undefined, months)
  const { rows } = await year()
  const quarter = ['2026-07', '2026-08', '2026-09']
  // Asking for some months gives the same rows as the whole year does, with no tax worked out anew
  // for the part.
  expect((await year(quarter)).rows).toEqual(rows.filter(({ m }) => quarter.includes(m)))
  const paid = [...groupBy(rows, ({ name }) => name)].map(([name, own]) => [
    name,
    sumOf(own, ({ total }) => total),
    sumOf(own, ({ tax }) => tax),
  ])
  // worked out on paper: a third is free, up to 5,00,000; then 4,00,000, and the slabs of the year
  expect(Object.fromEntries(paid.map(([name, ...sums]) => [name, sums]))).toEqual({
    // 7,60,000 taxable, of which 4,50,000 are free to a woman; 10,000 back for what she invested
    'Farhana Akter': [1_140_000, 21_500],
    // 31,00,000 taxable
    'Tanvir Ahmed': [3_600_000, 565_000],
    // a raise of 12,000 for 16 of December's 31 days, and from January on
    'Rafi Islam': [1_038_193, 29_213],
    // 15 of October's 31 days, and eight months
    'Lipi Akter': [1_060_483, 31_048],
  })
  // from July on, a woman has 5,00,000 free, though her profile says what it was
  expect(lineOf(await company.load('2027-07'), 'Farhana Akter').thr).toBe('500000')
})

test('nobody is taxed on months that left them out, nor twice on an advance', async () => {
  const { rafi, lipi } = company.ids
  for (const who of [rafi, lipi]) await company.pay(who, 80_000, '2026-07-01')
  for (let month = '2026-07'; month <= '2027-06'; month = monthLater(month, 1)) {
    company.clock.now = new Date(`${monthLater(month, 1)}-01T04:00:00Z`)
    // One person is left off the sheets of July and August, so that their year has ten paid
    // months.
    await company.save(month, lines =>
      lines
        .filter(({ name }) => month > '2026-08' || !name.startsWith('Rafi'))
        .map(line => {
          if (!line.name.startsWith('Lipi')) return line
          // The whole bonus is an advance. The 20,000 kept back from August to October make up the
          // same 60,000.
          if (month === '2026-07') return { ...line, a: { ...line.a, bonus: 60_000 }, bs: { adv: 60_000 } }
          return { ...line, loan: month < '2026-11' ? 20_000 : 0 }
        }),
    )
  }
  const { rows } = await company.as('ayesha').rpc('legacy:apiPayYear', '2026-07')
  // The first row is September’s, a tenth of the year’s 13,333. For the other person, 6,40,000 are
  // taxable and 24,000 due, which is 2,000 a month; with the advance taxed as well it would be
  // 28,000.
  const taxOf = (name: string) => rows.filter(row => row.name.startsWith(name)).map(({ tax }) => tax)
  // 8,00,000 for ten months: 5,33,333 taxable, 10% of what is over 4,00,000
  expect([taxOf('Rafi')[0], sumOf(taxOf('Rafi'))]).toEqual([1_333, 13_333])
  // 9,60,000: the advance is within it
  expect(taxOf('Lipi')).toEqual(Array(12).fill(2_000))
})

test('a company that begins midway says what was withheld before, or withholds the year over what is left', async () => {
  await company.pay(company.ids.rafi, 96_000, '2026-07-01')
  // November is loaded and never saved, so the second call finds it filled in anew from the months
  // saved in between.
  const november = async () => {
    const sheet = await company.load('2026-11')
    return [sheet.gap, lineOf(sheet, 'Rafi').tax]
  }
  // 11,52,000 a year: 7,68,000 taxable, less 4,00,000, and 10 and 15 % of that
  const year = 40_200
  // Nothing is saved before November, so the gap begins in July and the 40,200 fall on the eight
  // months left, 5,025 each.
  expect(await november()).toEqual(['2026-07', Math.round(year / 8)])
  for (const month of ['2026-07', '2026-08', '2026-09', '2026-10']) await company.save(month)
  // Four months have withheld 3,350 each by now. The remaining 26,800 over eight months is 3,350
  // again.
  expect(await november()).toEqual([undefined, year / 12])
})

test('what is said to be an advance isn’t taxed, though an earlier month changed since; tax typed by hand stays', async () => {
  const { rafi, lipi } = company.ids
  for (const id of [rafi, lipi]) await company.pay(id, 96_000, '2026-07-01')
  for (const month of ['2026-07', '2026-08', '2026-09']) await company.save(month)
  const saveBonus = (month: string, bonus: number, taxOf: Record<string, number> = {}) =>
    company.save(month, lines =>
      lines.map(line => {
        // Whoever isn’t named in `taxOf` keeps the tax that the sheet has.
        const tax = taxOf[line.name.split(' ')[0] as string] ?? line.tax
        return { ...line, tax, a: { ...line.a, bonus } }
      }),
    )
  // 12,12,000 a year: 46,200, of which 10,050 are withheld, over nine months
  await saveBonus('2026-10', 60_000, { Rafi: 4_017, Lipi: 9_000 })
  // September’s tax stays at 3,350 though its bonus raises the year’s income, so October has to
  // make up for it.
  await saveBonus('2026-09', 5_000)
  // saving something else doesn’t make it tax that was typed
  await company.save('2026-10', lines => lines.map(line => ({ ...line, cm: 'Paid in cash' })))
  const { lines, run } = await company.load('2026-10')
  const answers = lines.map(({ id }) => ({ id, bs: { adv: 60_000 } }))
  await company.as('ayesha').rpc('payroll.classify', '2026-10', answers, '', run?.seq ?? 0)
  // With the 60,000 out of the income, 40,700 less the 10,050 withheld is 30,650, and a ninth of
  // that is 3,406. The 4,017 typed before was just what the sheet suggested, so it gives way; the
  // 9,000 was not, and stays.
  const october = await company.load('2026-10')
  // 11,57,000 a year: 40,700
  expect(['Rafi', 'Lipi'].map(name => lineOf(october, name).tax)).toEqual([3_406, 9_000])
})
