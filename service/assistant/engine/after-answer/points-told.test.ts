/*
 * Checks which lines of a list “them” stands for after vexo has answered a question about it.
 * Lines that the answer repeats narrow the meaning, while an answer repeating none or all of them
 * leaves the whole list.
 */
import { expect, test } from 'vitest'
import type { Said } from '../engine'
import { lastMeant } from './points-told'

/**
 * Answers show names without their links, so only a comparison that ignores links finds these.
 */
const [ANANDO, NASRIN] = ['[Anando](leads:1), Fahim: never called', '[Nasrin](leads:2), Tasnim: 10 Dec']
const LIST = `**2 leads** had no call:\n- ${ANANDO}\n- ${NASRIN}`

test.each([
  ['1 of those has Fahim’s name on it:\n- Anando, Fahim: never called', `- ${ANANDO}`],
  ['Of those, it is Nasrin, Tasnim: 10 Dec', `- ${NASRIN}`],
  ['That is Anando, Fahim: never called', `- ${ANANDO}`],
  // the whole of it, as it was passed on
  [LIST, LIST],
  ['None of those has Rafi’s name on it.', LIST],
  ['By their jobs, these may know:\n- Farhana', LIST],
])('after a list and “%s”, “them” are %j', (text, meant) => {
  const messages: Said[] = [
    { who: 'skill', use: 'one', text: LIST },
    { who: 'person', text: 'which of them are fahims?' },
    { who: 'vexo', text },
    { who: 'person', text: 'tell fahim to call them' },
  ]
  expect(lastMeant(messages)).toBe(meant)
})
