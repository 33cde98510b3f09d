/*
 * Takes one person through leaving, being hired again and staying on, in one company with one
 * clock, and checks what salary sheets and offboarding dues say of his loan and fund. `on` sets
 * the day, `sheetOf` saves and approves a month, and `dues` reads what is open. Each step builds
 * on the sums of those before it, so their order matters.
 */
import { expect, test } from 'vitest'
import { People } from '../../people'
import { lineOf, openPayingCompany } from '../testing'

/**
 * On paper: five more days of February, 7,500, and 20,000 of a loan are settled as he leaves. He puts 1,000 a month
 * into the fund: after April, there are 1,000 again.
 */
test('whoever comes back begins anew, and still owes a loan only if somebody says so', async () => {
  const company = await openPayingCompany()
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  const on = (day: string) => {
    company.clock.now = new Date(`${day}T06:00:00Z`)
  }
  // Only Rafi's line changes. An advance goes into his bonus and into `bs.adv` alike, and with
  // `adv` at 0 the spread adds nothing.
  const sheetOf = async (month: string, more: { adv?: number; loan?: number } = {}) => {
    const { adv = 0, ...typed } = more
    const sheet = await company.save(month, lines =>
      lines.map(line => {
        const a = { ...line.a, bonus: Number(line.a.bonus) + adv }
        return line.name.startsWith('Rafi') ? { ...line, ...typed, a, ...(adv && { bs: { adv } }) } : line
      }),
    )
    await company.approve(month)
    return sheet
  }
  const dues = async () => {
    const { items } = await owner.rpc('people.offboard', rafi)
    // Cuts off the first and the last due that remain, so a new one at either end would shift what
    // is compared.
    return items.flatMap(({ dues = [] }) => dues.filter(due => !due.includes('gratuity'))).slice(1, -1)
  }
  on('2026-12-28')
  await sheetOf('2026-12', { adv: 30_000 })
  const { emps } = await company.load('2026-12')
  // The instalment is set after December's sheet: 30,000 less 5,000 each in January and February
  // leaves the 20,000 below.
  const profiles = emps.flatMap(one => (one.person === rafi ? { ...one, loan: 5000, pfe: 1000 } : []))
  await owner.rpc('legacy:apiPayEmpSave', profiles)
  on('2027-01-28')
  await sheetOf('2027-01')
  await owner.rpc('people.offboard.start', rafi, '2027-02-15', 'Season over')
  on('2027-02-16')
  await sheetOf('2027-02')
  await company.pass({ hours: 1 })
  // February's sheet was made for a last day on the 15th.
  await owner.rpc('people.offboard.update', rafi, { lastDay: '2027-02-20', reason: 'Season over' })
  expect(await dues()).toEqual([
    '৳7,500 owed since 16 Feb 2027, for earlier months',
    expect.stringContaining('in the provident fund'),
    '৳20,000 still to give back, of what they were lent',
  ])

  company.inside(call => call.records(People).change(rafi, { status: 'Left', signIn: false }))
  on('2027-03-28')
  await sheetOf('2027-03')
  on('2027-04-01')
  await owner.rpc('people.restore', rafi, { reason: 'Needed', rehire: true })
  on('2027-04-28')
  expect(lineOf(await company.load('2027-04'), 'Rafi')).toMatchObject({
    ...{ a: { basic: 25_200, bonus: 0 }, loan: 0 },
    loanBefore: '৳20,000 of a loan from before they came back isn’t kept back',
  })
  await sheetOf('2027-04')
  await owner.rpc('people.offboard.start', rafi, '2027-04-30', 'Season over')
  expect(await dues()).toEqual(['৳1,000 in the provident fund, by their salary sheets'])
  await owner.rpc('people.offboard.cancel', rafi, 'Stays')

  // he does: what is typed on a sheet goes on
  on('2027-05-28')
  await sheetOf('2027-05', { loan: 5000 })
  on('2027-06-28')
  expect(lineOf(await company.load('2027-06'), 'Rafi')).toMatchObject({ loan: 5000 })
  company.close()
})
