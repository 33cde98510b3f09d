/*
 * Checks two rewrites of “ask him why”: one moves what happened behind the name, the other adds
 * that the work is late.
 */
import { expect, test } from 'vitest'
import type { Said } from '../engine'
import { withWhyAskedBehind } from './why-asked-behind'
import { withWhyLate } from './why-late'

// The last two rows stay as typed: “he” names nobody, and “the” has no listed verb right behind
// it.
test.each([
  ['fahim never called tania back, ask him why', 'ask fahim why he never called tania back'],
  ['Tasnim didn’t come today. ask her why not', 'ask Tasnim why she didn’t come today'],
  ['the machine was off, ask him why', 'the machine was off, ask him why'],
  ['he never called, ask him why', 'he never called, ask him why'],
])('“%s” is read as “%s”', (text, read) => {
  const turn = { messages: [{ who: 'person' as const, text }], skills: [] }
  expect(withWhyAskedBehind(turn).messages[0]?.text).toBe(read)
})

// Only an answer that shows something late changes the question.
test.each([
  ['- [OPS-1 Oil the belt](projects:1): was due 3 Dec', 'ask him why it is late'],
  ['Rafi is in.', 'ask him why'],
])('after “%s”, “ask him why” is read as “%s”', (told, read) => {
  const messages: Said[] = [
    { who: 'skill', use: 'one', text: told },
    { who: 'person', text: 'ask him why' },
  ]
  expect(withWhyLate({ messages, skills: [] }).messages[1]?.text).toBe(read)
})
