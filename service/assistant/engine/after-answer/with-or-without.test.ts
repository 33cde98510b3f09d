/*
 * Checks which line of the last answer is told again when a follow-up asks whether something is in
 * the figure, and when the question is left to others. Each case runs through `after`, which
 * builds a small conversation around one told answer and hands it to `withOrWithout`. The expected
 * text is a pattern, or undefined where no piece should come.
 */
import { expect, test } from 'vitest'
import { wordsOf } from '../reading/read-words'
import type { Thinking } from '../thinking'
import { withOrWithout } from './with-or-without'

const PROFIT = `A profit of **৳11,94,432** once the known salaries are in.
Without them, it is ৳30,80,951.
All of it is in [Profit and loss](money:1).`
const PAY = 'Your pay is ৳20,400 gross. You get ৳20,400, after tax.'

/** What comes of these texts, the last of them, right after an answer */
const after = (told: string, ...texts: string[]) => {
  // The `id` must be the same as `use` in the skill's message below, since the told text is found
  // by it.
  const last = { id: 'one', skill: 'money_result', values: {} }
  const messages = [
    { who: 'person', text: 'before' },
    { who: 'vexo', text: '', uses: [last] },
    { who: 'skill', use: 'one', text: told },
    ...texts.map(text => ({ who: 'person', text })),
  ]
  // Only the last text is the request, but all of them are in `messages`: “who owes us” in between
  // is no such question, so the case with it gives undefined.
  const text = texts.at(-1) ?? ''
  const skills = [{ name: 'money_result', module: 'money', takes: {}, changes: false }]
  const thinking = {
    ...{ turn: { messages, skills }, last, request: { text, days: [], people: [] } },
    call: { modules: {} },
    index: { meant: () => [] },
    asIf: (what: string) => ({ request: { words: wordsOf(what) } }),
  }
  // No uses are found here, so what the answer doesn't name ends in “My last answer doesn’t say”.
  return withOrWithout(thinking as unknown as Thinking, async () => ({ uses: [], isFound: false }))
}

test.each([
  [PROFIT, ['is that after salaries?'], /^A profit .* salaries are in\.\nWithout them, it is ৳30,80,951\.$/],
  [PROFIT, ['salaries bad diye?'], /^A profit/],
  [
    PROFIT,
    ['is that after salaries', 'and before tax?'],
    /^My last answer doesn’t say how that is with “tax”/,
  ],
  [PAY, ['is that before tax'], /after tax\.$/],
  [
    '**৳1,25,000** is expected on 13 Feb: Shapla Fashion.',
    ['without shapla?'],
    /^My last answer doesn’t say/,
  ],
  [
    '৳900 in a month, before tax: ৳300 house rent.',
    ['without house rent'],
    /^I can't leave “house rent” out/,
  ],
  ['৳900 in a month, before tax: ৳300 house rent.', ['without tax'], /^৳900/],
  // questions of their own
  [PROFIT, ['is that paid'], undefined],
  [PROFIT, ['when are salaries due'], undefined],
  [PROFIT, ['who owes us', 'is that after salaries'], undefined],
])('of %j, %j tells %s', async (told, texts, expected) => {
  const piece = await after(told, ...texts)
  expect(piece).toEqual(expected && { text: expect.stringMatching(expected) })
})
