/*
 * Puts leads and spend side by side to check which leads a week of spend counts. Leads come in on
 * the edges of two weeks, then spend is saved for both, and one lead is marked as paid.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { openStaffedCompany } from '../../testing'
import { takeIn } from '../work/take-in'

let company: ReturnType<typeof openStaffedCompany>

beforeEach(() => {
  // Tuesday 1 December 2026, ten in the morning
  company = openStaffedCompany()
  company.inside(call => {
    call.records(People).change(company.ids.tanvir, { leads: 'Manager' })
    call.records(People).change(company.ids.rafi, { leads: 'Caller' })
  })
})
afterEach(() => company.close())

const asks = (name: string, phone: string, day: string) =>
  company.inside(call =>
    takeIn(call, { name, phone, email: '', cameIn: `${day}T11:00:00`, cameFrom: 'Facebook' }),
  )

test('whoever sees the spend learns how many leads came in then, and how many of them buy', async () => {
  const rafi = company.as('rafi')
  const came = async (from = '', to = '') => (await rafi.rpc('leads.ads.list', from, to)).came
  // Falls a day before the first week with spend, so no count below holds it.
  asks('Before any spend', '01711000001', '2026-11-20')
  const { id } = asks('Kamal Traders', '01711000002', '2026-11-21')
  asks('Jamuna Mart', '01711000003', '2026-11-27')
  asks('Meghna Stores', '01711000004', '2026-11-28')
  expect(await came()).toEqual([])

  await company
    .as('ayesha')
    .rpc('leads.ads.save', [
      ...['2026-11-21', '2026-11-28'].map(week => ({ week, source: 'Facebook ads', adform: '', spend: 900 })),
    ])
  await company.as('tanvir').rpc('legacy:apiFunnel', id, 'paid', {})
  // Comes in on 1 December, within the second week, which still counts one lead: what the team
  // found itself isn't credited to ads.
  await rafi.rpc('leads.add', { name: 'Found by Rafi', phone: '01711000005', channel: 'Cold call' })
  const [before, now] = [
    { week: '2026-11-21', leads: 2, customers: 1 },
    { week: '2026-11-28', leads: 1, customers: 0 },
  ]
  expect(await came()).toEqual([before, now])
  // A week that began before the range still counts whole, with its lead of 28 November.
  expect(await came('2026-12-01', '2026-12-03')).toEqual(expect.arrayContaining([now]))
})
