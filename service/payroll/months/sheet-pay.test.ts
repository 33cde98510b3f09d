/*
 * Asks `insights.people` for pay before any sheet is saved and again after two months are,
 * comparing totals by month and by team. Each test opens a company of its own and closes it
 * afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { openPayingCompany, type PayingCompany } from '../testing'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

test('pay comes from the saved sheets, by the team of that month, and only to whoever sees salaries', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  expect((await owner.rpc('insights.people', { months: 3 })).pay).toEqual({
    months: [],
    latest: '',
    byTeam: [],
  })
  // four people earn 42,000 each; Rafi is in Sales from today on, the first of December
  await company.save('2026-11', lines => lines.filter(({ name }) => !name.startsWith('Lipi')))
  await company.save('2026-12')
  // He moves after both sheets were saved, so the Sales figures below can't come from a team
  // stored at saving.
  company.inside(call => call.records(People).change(rafi, { team: 'Sales' }))
  const { kpis, pay } = await owner.rpc('insights.people', { months: 3 })
  expect(kpis).toMatchObject({ payLatest: 126_000, payPrev: null })
  // November lacks Lipi, so 3 × 42,000 = 126,000; December's 4 × 42,000 = 168,000 is what `byTeam`
  // splits.
  expect(pay).toEqual({
    months: [
      { month: '2026-11', total: 126_000, people: 3 },
      { month: '2026-12', total: 168_000, people: 4 },
    ],
    latest: '2026-12',
    byTeam: [
      { team: 'No team', total: 126_000 },
      { team: 'Sales', total: 42_000 },
    ],
  })
  const sales = await owner.rpc('insights.people', { months: 3, team: 'Sales' })
  // November stays listed with 0, as Rafi was paid then but not yet in Sales.
  expect(sales.pay?.months.map(({ total }) => total)).toEqual([0, 42_000])

  const { pay: unseen, kpis: others } = await company.as('nila').rpc('insights.people', { months: 3 })
  // Without access `pay` is absent altogether, unlike the empty lists the owner got before any
  // save.
  expect([unseen, others.payLatest]).toEqual([undefined, null])
})
