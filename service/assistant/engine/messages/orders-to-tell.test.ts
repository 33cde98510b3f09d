/*
 * Checks how a single message by a person is reworded, with no skills and nothing said before: the
 * last two rows differ in whether the number is an hour.
 */
import { expect, test } from 'vitest'
import { withOrdersToTell } from './orders-to-tell'

test.each([
  ['tell rafi again that we start at 7', 'tell rafi that we start at 7'],
  ['ask rafi again if the belt is changed', 'ask rafi if the belt is changed'],
  ['forget it, tell him 4:30 pm', 'no, make it 4:30 pm'],
  ['forget it, tell her 2 buyers come at 4', 'forget it, tell her 2 buyers come at 4'],
])('“%s” is read as “%s”', (text, read) => {
  const turn = { messages: [{ who: 'person' as const, text }], skills: [] }
  expect(withOrdersToTell(turn).messages[0]?.text).toBe(read)
})
