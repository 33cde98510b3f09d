/*
 * Pins which texts are too empty to be sent as a message. The first two tables ask saysNothing
 * directly, with English, Bangla script and Bangla in Latin letters side by side. The last goes
 * through withTextAsked, where a text that will not do is taken out of the values and so reads
 * back as undefined.
 */
import { expect, test } from 'vitest'
import type { Skill } from '../../../kernel/skill'
import { saysNothing, withTextAsked } from './says-nothing'

test.each([
  ...[
    'ekta',
    'ekta msg dao',
    'please',
    'a message',
    'abar ektu janao',
    'একটা মেসেজ দাও',
    'ekta reminder pathao',
    'Not her',
  ],
])('“%s” is nothing that anybody could read', text => expect(saysNothing(text)).toBe(true))

test.each([
  ...[
    'yes',
    'ok',
    "it's done",
    'I will',
    'to see me',
    'ami korbo',
    'hoise',
    'হয়েছে',
    'come at 5',
    'kal ashben',
    'thanks',
    'to send me the list',
    'send it today',
  ],
])('“%s” is short, and a message', text => expect(saysNothing(text)).toBe(false))

// "The date of the audit" only names a fact and is dropped; with "has changed" behind it, the same
// words stay.
test.each([
  ['tell them why', 'Why', undefined],
  ['tell Rafi what Lipi earns', 'what Lipi earns', undefined],
  ['ask Rafi why', 'Why', undefined],
  ["tell Rafi Golam Mostafa's number", "Golam Mostafa's number", undefined],
  ['tell Rafi the date of the audit', 'the date of the audit', undefined],
  ['tell Rafi how the audit went', 'how the audit went', undefined],
  [
    'tell Rafi the date of the audit has changed',
    'the date of the audit has changed',
    'the date of the audit has changed',
  ],
  ['tell Rafi the price is 4', 'the price is 4', 'the price is 4'],
  ['tell them why we close: no gas', 'why we close: no gas', 'why we close: no gas'],
])('of “%s”, “%s” is sent as %j', (typed, what, sent) => {
  // Only chat.send and notices.save are looked at: with another `by`, the use would come back
  // untouched.
  const skill = { name: 'write', by: 'chat.send', takes: { what: { kind: 'text', about: '' } } }
  const use = withTextAsked(
    [skill as unknown as Skill],
    { id: 'one', skill: 'write', values: { what } },
    typed,
  )
  expect(use.values.what).toBe(sent)
})
