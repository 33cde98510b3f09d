/*
 * Feeds an answer with a list, and then a person's sentence, to `withItemOfList` and compares the
 * whole sentence that comes back. Where the sentence points at something in the list, a name or
 * code replaces the pointing words; where it can't be settled, the text has to return unchanged.
 */
import { expect, test } from 'vitest'
import { withItemOfList } from './item-named'

const LIST = [
  '- [Sumi Rani Das asks for sick leave, Mon 11 Jan](time:2)',
  "- [Sajid Karim's check-ins want a look: Mon 21 Dec](time:3)",
]

const LEADS = ['- [Rokhsana Parvin](leads:2) (Bengal Catering)', '- [Faisal Karim](leads:3) (Tea Lounge)']
const ITEMS = ['- [MER-5 Answer the comments on the collar](projects:2)', '- [MER-6 Care labels](projects:3)']
/**
 * Both requests are Sharmin Nahar's, so her name alone would lose which month was meant: these
 * sentences have to stay as typed.
 */
const MONTHS = ['October', 'November'].map(
  month => `- [Sharmin Nahar asks to record ৳5,000 in ${month} 2026: accrual](time:2)`,
)

test.each([
  [MONTHS, 'approve the october one', 'approve the october one'],
  [MONTHS, 'november er ta approve koro', 'november er ta approve koro'],
  [LEADS, 'give the catering one to fahim', 'give Rokhsana Parvin to fahim'],
  [ITEMS, 'collar er ta shesh', 'MER-5 shesh'],
  [ITEMS, 'give the oldest one to fahim', 'give MER-5 to fahim'],
  [ITEMS, 'give the most urgent one to fahim', 'give MER-5, MER-6 to fahim'],
  [ITEMS, 'give one of them to priya', 'give MER-5, MER-6 to priya'],
  [ITEMS, 'একটা প্রিয়াকে দাও', 'MER-5, MER-6 প্রিয়াকে দাও'.normalize('NFKC')],
  [LEADS, 'ekta priya ke dao', 'ekta priya ke dao'],
  [LEADS, 'give the oldest one to fahim', 'give the oldest one to fahim'],
  [ITEMS, 'zipper er ta shesh', 'zipper er ta shesh'],
  [LIST, 'reject the second one', "reject Sajid Karim's request"],
  [LIST, 'approve the first one', "approve Sumi Rani Das's leave"],
  [LIST, 'approve that', 'approve it'],
  [[], 'approve that but not her check-ins', "approve Priya's request but not her check-ins", 'Priya'],
  [LIST.slice(0, 1), 'approve it', "approve Sumi Rani Das's leave"],
  [[], 'অনুমোদন করো', "approve Rakib's request", 'Rakib'],
  [[], 'approve everything', 'approve everything', 'Rakib'],
])('after %j, “%s” is “%s”', (list, text, meant, spokeOf?: string) => {
  // With an empty list this text is empty too, and only `spokeOf` can tell whose request "it" is.
  const messages = [
    { who: 'skill' as const, use: 'approvals_waiting', text: list.join('\n') },
    { who: 'person' as const, text },
  ]
  // NFKC writes a Bengali letter such as য় as two code points, however it was typed, which is why
  // one expected text above is normalised as well.
  expect(withItemOfList(text.normalize('NFKC'), { messages, skills: [] }, { spokeOf })).toBe(meant)
})
