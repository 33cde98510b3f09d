/*
 * Puts a told list of holidays or leave between two messages of a person and checks which date
 * "the day before" or "the day after" becomes in the last one, or that it stays in words where the
 * list settles no single day.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openTestCompany, type TestCompany } from '../../../testing'
import type { Said } from '../engine'
import { withDayBesideTold } from './day-beside-told'

let company: TestCompany
beforeAll(() => {
  company = openTestCompany()
})
afterAll(() => company.close())

/**
 * The list is cut short, but "lasts 2 days" equals the row from 8 to 9 March, so its end is known
 * and the day after is 10 March. Without those words only the start is kept, which still gives 7
 * March for the day before.
 */
const EID =
  'The Eid holiday begins in 32 days and lasts 2 days:\n- **Mon 8 Mar 2027**: Eid\n- **Tue 9 Mar 2027**: Eid\n- and 6 more in [Holidays](time:1)'
/**
 * These lines begin with a person and not with a day, so daysTold returns nothing.
 */
const AWAY = '2 people on leave:\n- [Sumi](people:1): Mon 8 Mar 2027\n- [Rafi](people:2): Tue 9 Mar 2027'

test.each([
  [EID, 'tar ager din ta amar chuti lagbe, bari jamu', '7 Mar 2027 amar chuti lagbe, bari jamu'],
  [EID, 'i need the day before off too', 'i need 7 Mar 2027 off too'],
  [EID, 'পরের দিন আমার ছুটি লাগবে', '10 Mar 2027 আমার ছুটি লাগবে'],
  // they may go on below “and 6 more”
  [EID.replace(' and lasts 2 days', ''), 'i want the day after off', 'i want the day after off'],
  [EID.replace(' and lasts 2 days', ''), 'i want the day before off', 'i want 7 Mar 2027 off'],
  // it may be any of theirs, or says itself beside which
  [AWAY, 'i need the day before off', 'i need the day before off'],
  [EID, 'robibar ar tar porer din amar chuti lagbe', 'robibar ar porer din amar chuti lagbe'],
])('after “%s”, “%s” is “%s”', (told, text, read) => {
  const messages: Said[] = [
    { who: 'person', text: 'when is it?' },
    { who: 'skill', use: 'one', text: told },
    { who: 'person', text },
  ]
  const { messages: meant } = company.inside(call => withDayBesideTold(call, { messages, skills: [] }))
  expect(meant.at(-1)?.text).toBe(read.normalize('NFKC'))
})
