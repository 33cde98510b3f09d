import { expect, test } from 'vitest'
import { asksIf, settled } from './settled'

const todo = { is: { done: false, started: false, late: false } }
const paid = { of: 'PG-7', is: { paid: true } }
const waits = { is: { approved: false }, why: 'Nobody has answered yet.' }

test.each([
  // the same is told in whichever way it is asked
  ['is the vessel booked yet?', todo, 'No, it isn’t done yet.'],
  ['vessel er booking ta ki hoise naki hoy nai', todo, 'No, it isn’t done yet.'],
  ['ভেসেল বুকিং কি হয়েছে?', todo, 'No, it isn’t done yet.'],
  ['inline check done or not', todo, 'No, it isn’t done yet.'],
  ['has PRO-1 been started', todo, 'No, it isn’t started yet.'],
  ['is PRO-1 late?', todo, 'No, it isn’t late.'],
  ['PG-7 ki paid?', paid, 'Yes, PG-7 is paid.'],
  ['did rubel approve my leave', { is: { approved: 'in part' } }, 'Not all of it is approved yet.'],
  // yes and no would be taken for the opposite
  ['is my leave still waiting?', waits, 'It isn’t approved yet.'],
  ['hasnt PG-7 been paid', paid, 'PG-7 is paid.'],
  ['is anything missing for the payroll?', { is: { ready: true } }, 'It is ready.'],
  ['is it ready or is something missing?', { is: { ready: true } }, 'Yes, it is ready.'],
  ['size set has been sent by courier?', todo, 'No, it isn’t done yet.'],
  // why, also of what isn't so
  ['why isn’t my leave approved', waits, 'Nobody has answered yet.'],
  ['MER-7 keno atke ache', todo, 'No reason for that is written down.'],
  ['why is PRO-1 late', todo, 'It isn’t late.'],
  // how far it is, where the answer doesn't count it
  ['cutting koto dur', todo, 'It isn’t started yet.'],
  ['how far is it', { is: { started: true, done: false } }, ''],
  // something else is asked, or of what is to come
  ['who has done it', todo, ''],
  ['whats the latest on the stitches? is it bad?', todo, ''],
  ['কাজ কতটুকু শেষ হয়েছে?', todo, ''],
  ['will it be done by Sunday?', todo, ''],
  ['is it urgent?', todo, ''],
] as const)('“%s” is settled first', (asked, stands, first) => {
  expect(settled(asked, stands)).toBe(first)
})

test('pay is a thing, and to pay is done', () => {
  const asked = [
    'did they pay us',
    'why haven’t i got my pay',
    'is my pay less than before',
    'when do i get paid',
    'january er beton ki approve hoise?',
  ]
  expect(asked.filter(one => asksIf('paid', one))).toEqual(asked.slice(0, 2))
})
