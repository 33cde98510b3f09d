/*
 * Checks short follow-ups to an answer that was just told: its total, and which of its things is
 * the biggest where nothing came before. The threads are plain objects cast to `Thinking`, with
 * little more than the fields these paths read, so code that reads another one needs it added
 * here.
 */
import { expect, test } from 'vitest'
import { mostOfThose, totalOfThose } from './most-of-those'
import type { Thinking } from './thinking'

const owed = 'Customers owe **৳8,74,000**, **৳3,95,600** of it late.\n- Nakshi Bazar: ৳3,95,600 late'
const sheet =
  'Nobody approved it.\n39 people, **৳18,91,468** in all. See [Salary](pay:1).\nLeft out:\n- Kamal'
const paid = '2 payments:\n- [Rent](money:1): ৳1,80,000.50\n- [Gas](money:2): ৳27,640'

function totalAfter(told: string, text: string) {
  const last = { id: 'one', skill: 'money_owed_to_us', values: {} }
  const messages = [
    { who: 'person', text: 'before' },
    { who: 'vexo', text: '', uses: [last] },
    { who: 'skill', use: 'one', text: told },
    { who: 'person', text },
  ]
  return totalOfThose({ turn: { messages, skills: [] }, last, request: { text } } as unknown as Thinking)
}

// Where the lead has an amount, that line is the answer. The lead of `paid` has none, so its lines
// are added: 1,80,000.50 + 27,640 = 2,07,640.50.
test.each([
  [owed, 'Customers owe **৳8,74,000**, **৳3,95,600** of it late.'],
  [sheet, '39 people, **৳18,91,468** in all. See Salary.'],
  [paid, 'Together, those are **৳2,07,640.50**.'],
  [`${paid}\n- and 3 more in Money`, undefined],
  ['2 people are late:\n- Sumi: 20m\n- Rubel: 5m', undefined],
])('after %j the total is %j', (told, total) => {
  for (const text of [
    'total how much is that',
    'whats the total',
    'total koto?',
    'সব মিলিয়ে কত',
    'eta mot koto taka',
  ])
    expect([text, totalAfter(told, text)]).toEqual([text, total])
  // The pattern has to reach the end of the request, so “rent” behind “total” makes it another
  // question.
  expect(totalAfter(told, 'how much is the total rent')).toBeUndefined()
})

test.each(['which is the biggest', 'kon ta sobcheye boro', 'কোনটা সবচেয়ে বড়'])(
  '“%s” without anything before it is about nothing',
  text => {
    const thinking = { turn: { messages: [{ who: 'person', text }], skills: [] }, request: { text } }
    expect(mostOfThose(thinking as unknown as Thinking)).toMatch(/^I’m not sure which things to compare/)
  },
)
