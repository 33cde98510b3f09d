/*
 * Checks that a follow-up such as “renew it” is reworded to name the paper or filing that was told
 * just before, and is left alone where “it” is unclear.
 */
import { expect, test } from 'vitest'
import type { Said } from '../engine'
import { withPaperTold } from './paper-told'

const ONE = '- [Fire licence](documents:2): valid until **21 Jan 2027**'
const TWO = `2 documents expire:\n- [Environmental clearance](documents:1): expired\n${ONE}`
const FILING = '- [Renew the trade licence · 2027](compliance:2): due Thu 30 Sep 2027, Rafi Islam'

// Rows that end in undefined fall back on the default of heard, which is the request itself:
// nothing may change in them.
test.each([
  [ONE, 'remind Rafi to renew it', 'remind Rafi to renew Fire licence'],
  [ONE, 'rafi ke bolo eta renew korte', 'rafi ke bolo Fire licence ta renew korte'],
  [ONE, 'its deadline?', 'when is the Fire licence due?'],
  [FILING, 'give it to Rafi', 'give Renew the trade licence · 2027 to Rafi'],
  [FILING, 'remind Rafi to renew it', 'remind Rafi to renew trade licence · 2027'],
  // either may be meant, or something else
  [TWO, 'remind Rafi to renew it', undefined],
  [ONE, 'tell Rafi it is raining', undefined],
  ['Nothing is due: see [Compliance](compliance:1).', 'give it to Rafi', undefined],
  ['- [Rafi Islam](people:1): late', 'give it to Sumi', undefined],
])('after “%s”, “%s” is heard as %j', (told, text, heard = text) => {
  expect(after(text, { who: 'skill', use: 'one', text: told })).toBe(heard)
})

// After TWO alone “it” stays open, as the table shows. Here the reply just before the request
// names one of the two, and that decides it.
test('the one that was picked from a list is “it”', () => {
  const said: Said[] = [
    { who: 'skill', use: 'one', text: TWO },
    { who: 'person', text: 'the second one?' },
    { who: 'vexo', text: 'That is Fire licence: valid until 21 Jan 2027' },
  ]
  expect(after('remind Rafi to renew it', ...said)).toBe('remind Rafi to renew Fire licence')
})

function after(text: string, ...said: Said[]) {
  // The request is passed twice, as the last message and on its own, because the one before it is
  // found by its place in the messages.
  const asked = { who: 'person' as const, text }
  return withPaperTold({ messages: [...said, asked], skills: [] }, asked).text
}
