/*
 * Pins how inFull spells out hurried typing before anything else reads it, and how asHurried
 * afterwards puts the typed words back into a use's values.
 */
import { expect, test } from 'vitest'
import { asHurried, inFull } from './in-full'

// Rows with the same text on both sides guard the exceptions: after “line”, an “n” is a name and
// stays.
test.each([
  ['shirins sick leave ok n tell nusrat', 'shirins sick leave ok and tell nusrat'],
  ['decline it insted, too many off', 'decline it instead, too many off'],
  ['i ment line 4', 'i meant line 4'],
  ['thank u', 'thank you'],
  ['ok to her leave but tell her to bring the paper', 'ok to her leave and tell her to bring the paper'],
  ['selina er chuti ok kintu oke bolo 10 tarikh e ashte', 'selina er chuti ok ar oke bolo 10 tarikh e ashte'],
  ['ask mizan when theyll be in', "ask mizan when they'll be in"],
  ['ask nadia when shell be done', "ask nadia when she'll be done"],
  ['whats holding it up', "what's holding it up"],
  // no such words, though they look alike
  ['check line n today', 'check line n today'],
  ['ask when the outer shell comes', 'ask when the outer shell comes'],
  ['she is not well', 'she is not well'],
  ["don't tell nusrat but tell rubel", "don't tell nusrat but tell rubel"],
  ['the payment but not the bill', 'the payment but not the bill'],
])('“%s” is read as “%s”', (typed, read) => expect(inFull(typed)).toBe(read))

test('whoever reads a message gets it as it was typed', () => {
  const use = { id: '1', skill: 'chat_write', values: { who: 'Rubel', what: 'you can go and rest' } }
  // Words are compared place by place, each change together with its next word: “you can” goes
  // back to “u can”, “and rest” to “n rest”. With nothing shortened, the values stay as they are.
  expect(asHurried(use, 'tell rubel u can go n rest').values.what).toBe('u can go n rest')
  expect(asHurried(use, 'tell rubel you can go and rest').values.what).toBe('you can go and rest')
})
