import { expect, test } from 'vitest'
import { dueInMessage, withHourKept } from './due-in-message'

const FRIDAY = '2026-12-25'

test.each([
  ['Please get the boiler checked by Sunday', '2026-12-25', '2026-12-27'],
  ['Send the samples by tomorrow, please', '2026-12-24', '2026-12-25'],
  ['The rent is due 31 December.', '2026-12-20', '2026-12-31'],
  ['Robibar er moddhe boiler ta dekhe niyo', '2026-12-25', '2026-12-27'],
  ['রবিবারের মধ্যে বয়লারটা দেখান', '2026-12-25', '2026-12-27'],
  ['কাল সকালের মধ্যে মেশিনটা ঠিক করতে হবে', '2026-12-25', '2026-12-26'],
  ['Get it checked by Sunday', '2026-12-10', undefined],
  ['We met on Sunday. Can you count the cartons?', '2026-12-25', undefined],
  ['Bring 10 boxes by the gate', '2026-12-25', undefined],
])('“%s”, written on %s, is due %s', (text, written, due) => {
  expect(dueInMessage(text, `${written}T05:00:00.000Z`, FRIDAY)).toBe(due)
})

test.each([
  ['call the buyer tomorrow at 9', { title: 'call the buyer at 9', day: '2026-12-26' }],
  ['pay the driver on 5 January at 4 pm', { title: 'pay the driver at 4 pm', day: '2027-01-05' }],
  ['look at line 3 at 10', { title: 'look at line 3 at 10' }],
])('“%s” keeps the hour and is due on the day', (title, apart) => {
  expect(withHourKept(title, FRIDAY)).toEqual(apart)
})
