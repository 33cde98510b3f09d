/*
 * Feeds a made-up list into a short conversation and checks which of its lines a follow-up
 * question picks. A helper builds the messages and asks `firstOfThose` inside one staffed company,
 * opened before the tests and closed after them. The tables pair a list and a question with the
 * beginning of the reply, or expect none.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { think } from '../thinking'
import { firstOfThose } from './first-of-those'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/** What is answered right after `told`. */
function after(told: string, text: string) {
  const asked = { who: 'person' as const, text }
  // The list is tied to its use by `u1` and the question stands last, so the list is the answer
  // right before it.
  const messages = [
    { who: 'person' as const, text: 'who joined this year?' },
    { who: 'vexo' as const, text: '', uses: [{ id: 'u1', skill: 'team_joined', values: {} }] },
    { who: 'skill' as const, use: 'u1', text: told },
    asked,
  ]
  return company.inside(office => {
    const call = office.inNameOf(office.modules.members.byEmail(office, 'ayesha@meghna.test') as Member)
    return firstOfThose(think(call, { messages, skills: call.modules.skills }, asked))
  })
}

/**
 * The latest day stands on top, so taking the top line for “first” would wrongly give Hasina.
 */
const JOINED = `2 people started:
- [Hasina Banu](people:1), Operator, 1 Nov 2026
- [Sumi Das](people:2), Operator, 5 Jul 2026`
/**
 * Hasina starts first, on 28 Dec, but Sumi ends first, on 2 Jan, so the two questions need
 * different answers.
 */
const LEAVE = `2 people on leave:
- [Hasina Banu](people:1): 28 Dec 2026 – 9 Jan 2027 (Casual leave)
- [Sumi Das](people:2): 30 Dec 2026 – 2 Jan 2027 (Sick leave)`

// “That is” goes by place on the list, “Of those” by day. With “5 more” left out and the days not
// ascending, an earlier one may be unlisted.
test.each([
  [JOINED, 'who was the first', 'Of those, it is Sumi'],
  [JOINED, 'ke sobar age join korse?', 'Of those, it is Sumi'],
  [JOINED, 'সবার পরে কে?', 'Of those, it is Hasina'],
  [JOINED, 'who joined last?', 'Of those, it is Hasina'],
  [JOINED, 'when was the last', 'Of those, it is Hasina'],
  [LEAVE, 'who is the first?', 'Of those, it is Hasina'],
  [LEAVE, 'whose ends first?', 'Of those, it is Sumi'],
  [LEAVE, 'who is back first?', 'Of those, it is Sumi'],
  [LEAVE, 'প্রথমে কারটা', 'Of those, it is Hasina'],
  [LEAVE, 'when does the second one end', 'That is Sumi Das: 30 Dec 2026 – 2 Jan 2027'],
  [LEAVE, 'prothom jon kobe', 'That is Hasina Banu'],
  [`${JOINED}\n- and 5 more in [People](people:3)`, 'who was the first', 'I listed only the first'],
  ['2 people:\n- [Hasina](people:1)\n- [Sumi](people:2)', 'who was the first', 'There is no one day'],
])('after “%s”, “%s” begins with “%s”', (told, text, answer) => {
  // No answer gives undefined here, which fails as well.
  expect(after(told, text)?.startsWith(answer)).toBe(true)
})

test.each(['prothom ta ke nibe?', 'শেষেরটা কে করবে?'])('“%s” doesn’t ask which of them it is', text => {
  expect(after(JOINED, text)).toBeUndefined()
})
