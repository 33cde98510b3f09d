/*
 * Runs withoutOh over typed lines and checks which opening cries and greetings are cut off,
 * because they go only where a correction, an order or a question to be answered follows.
 */
import { expect, test } from 'vitest'
import { withoutOh } from './without-exclaiming'

test.each([
  ['oh no, i meant monday', 'i meant monday'],
  ['OMG sorry, at 4', 'sorry, at 4'],
  ['ish, na, sombar', 'na, sombar'],
  ['ইশ, ভুল হয়েছে, সোমবার', 'ভুল হয়েছে, সোমবার'],
  // what people begin an order with
  ['ok so can you tell rafi to come', 'can you tell rafi to come'],
  ['good morning, tell rafi to come', 'tell rafi to come'],
  ['good morning', 'good morning'],
  // what happened puts nothing right
  ['oh no, machine 9 is broken too', 'oh no, machine 9 is broken too'],
  ['oh no', 'oh no'],
  ['ah, who is late?', 'ah, who is late?'],
])('“%s” is read as “%s”', (typed, read) => {
  // Both sides are normalised, since a changed text comes back in NFKC and an unchanged one as it
  // was typed.
  expect(withoutOh(typed).normalize('NFKC')).toBe(read.normalize('NFKC'))
})
