/*
 * Checks in which salary months a festival bonus is called for, and that a saved line stops asking
 * once somebody leaves before the festival. The first test asks for the notes month by month and
 * compares them with fixed dates, before and after holidays are seeded. The second goes through
 * saved sheets instead. Both change their company, so each test opens its own.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { monthLater } from '../../../model/dates'
import { lineOf, openPayingCompany, type PayingCompany } from '../testing'
import { festivalNote, otherFestival } from './festival-note'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
})
afterEach(() => company.close())

/** What the sheets of three years say, by their month. */
function notes() {
  const said: string[] = []
  for (let month = '2026-01'; month <= '2028-11'; month = monthLater(month, 1))
    company.inside(call => {
      const eid = festivalNote(call, month)({ person: '', start: '2020-01' })
      // Either text may be missing, and a month can give two entries, Eid first, as 2026-04 does.
      said.push(...[eid, otherFestival(call, month)].flatMap(text => (text ? `${month}: ${text}` : [])))
    })
  // Cuts the advice after the date, so rewording it breaks nothing here; the colon after the month
  // stays, as a festival's name follows it.
  return said.map(text => text.replace(/(:|\.) (a festival|Whoever).*/, ''))
}

test('each festival of three years calls for one bonus, with the last pay before it', async () => {
  const expected = [
    '2026-02: Eid-ul-Fitr begins on 21 Mar 2026',
    '2026-04: Eid-ul-Azha begins on 28 May 2026',
    '2026-04: Buddha Purnima is on 1 May 2026',
    '2026-09: Durga Puja (Maha Navami) is on 20 Oct 2026',
    '2026-11: Christmas Day is on 25 Dec 2026',
    '2027-02: Eid-ul-Fitr begins on 10 Mar 2027',
    '2027-04: Eid-ul-Azha begins on 17 May 2027',
    '2027-04: Buddha Purnima is on 20 May 2027',
    '2027-09: Durga Puja (Maha Navami) is on 9 Oct 2027',
    '2027-11: Christmas Day is on 25 Dec 2027',
    '2028-01: Eid-ul-Fitr begins on 27 Feb 2028',
    '2028-04: Eid-ul-Azha begins on 6 May 2028',
    '2028-04: Buddha Purnima is on 8 May 2028',
    '2028-08: Durga Puja (Maha Navami) is on 27 Sep 2028',
    '2028-11: Christmas Day is on 25 Dec 2028',
  ]
  expect(notes()).toEqual(expected)
  // Seeded holidays must neither move a note nor add a second one.
  for (const year of [2026, 2027, 2028]) await company.as('ayesha').rpc('time.holidays.seed', year)
  expect(notes()).toEqual(expected)
})

test('a saved line no longer asks for a bonus once somebody leaves before the festival', async () => {
  company.clock.now = new Date('2027-02-28T06:00:00Z')
  const noted = async () => lineOf(await company.save('2027-02'), 'Rafi').fest
  expect(await noted()).toContain('a festival bonus is due')
  // The day given is before Eid-ul-Fitr on 10 March 2027; the note goes when the month is saved
  // again.
  await company.as('ayesha').rpc('people.offboard.start', company.ids.rafi, '2027-02-20', 'Moves away')
  expect(await noted()).toBeUndefined()
})
