/*
 * Checks which rate a dollar entry gets, from a rate sheet written to disk up to the figures in
 * the books. The steps build on each other: entries are posted by the sheet, then an own rate is
 * set, then more are posted to show that only new ones for that day change.
 */
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { openStaffedCompany, outcome } from '../../testing'
import { addPlace, openBooks } from '../testing'

/**
 * The last two rows carry no rate. In the others the last figure is the one that entries are
 * valued at.
 */
const SHEET = ['2026-11-08,USD,121.00,122.00', '2026-11-12,USD,124.00,125.00', 'no rate', '2026-11-13,USD,,']

test('money in dollars is worth what the bank sold them at on its day, unless somebody has a rate of their own', async () => {
  const company = openStaffedCompany()
  try {
    const file = join(company.office.settings.data, 'rates.csv')
    writeFileSync(file, SHEET.join('\n'))
    Object.assign(company.office.settings, { rates: file })
    const owner = company.as('ayesha')
    await openBooks(company)
    // The sheet's path has to be set before this, so that the rates are there when the first entry
    // is posted.
    await company.pass({ minutes: 1 })
    const place_id = await addPlace(company, {
      kind: 'personal',
      name: "Ayesha's card",
      currency: 'USD',
      holder_person_id: company.ids.ayesha,
    })
    // Each entry spends 100 dollars, given as 10,000 in the smallest unit.
    const spend = async (day: string) => {
      const card = { place_id, amount_p: poisha(10_000), account_id: '6050' }
      const { id } = await owner.rpc('acc.quick.post', 'personal_account', card, day, { ref: '' })
      return id
    }
    const taka = async (entry: string) => (await owner.rpc('acc.entry.get', entry)).amount_p / 100
    const own = (on_date: string) =>
      outcome(owner.rpc('acc.fx.override', { cur: 'USD', on_date, rate: '123.50', reason: 'Our bank’s' }))

    // The sheet begins on 8 November, so the day before has no rate to fall back on.
    expect(await outcome(spend('2026-11-07'))).toBe('error')
    const first = await spend('2026-11-11')
    // The 11th has no row and takes 122 from the 8th, while the 12th has its own 125.
    expect([await taka(first), await taka(await spend('2026-11-12'))]).toEqual([12_200, 12_500])
    // This day is still ahead on the company's clock.
    expect(await own('2026-12-02')).toBe('error')
    await own('2026-11-11')
    const later = [await spend('2026-11-11'), await spend('2026-11-10')]
    // The first entry keeps 12,200, a new one on the 11th gets 12,350, and the 10th still follows
    // the sheet.
    expect([await taka(first), ...(await Promise.all(later.map(taka)))]).toEqual([12_200, 12_350, 12_200])
  } finally {
    company.close()
  }
})
