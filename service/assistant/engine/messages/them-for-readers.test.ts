/*
 * Runs withThemNamed over orders that pass “them” on to a colleague, and checks which names take
 * its place. Most cases go through asRead, which builds a short talk ending in an answer and
 * returns the values of the rewritten use. The cases with two orders in one sentence call
 * withThemNamed directly on an empty talk. One company is opened for the whole run and closed at
 * its end.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openTestCompany, type TestCompany } from '../../../testing'
import type { Thinking } from '../thinking'
import { withThemNamed } from './them-for-readers'

let company: TestCompany
beforeAll(() => {
  company = openTestCompany()
})
afterAll(() => company.close())

/**
 * One name is plain and ends at its colon, the other is a link, so both ways in which
 * NAME_OF_POINT finds a name are used.
 */
const OWED = '- Nakshi Bazar: ৳5,15,200, some of it late\n- [Jamuna Stores](money:1): ৳3,58,800'

// A bold name at the start of the answer wins over the list, so only Nakshi Bazar is called in the
// first case. The ending decides what joins the names: “ar” before “ke” or “er”, “ও” before “কে”,
// and “and” where there is no ending. An expected undefined means that no use came back at all,
// while an unchanged text means that “them” was left alone.
test.each([
  [`**Nakshi Bazar** owes most: **৳5,15,200**.\n${OWED}`, 'call them today', 'call Nakshi Bazar today'],
  [`The company is owed **৳8,74,000**.\n${OWED}`, 'visit them', 'visit Nakshi Bazar and Jamuna Stores'],
  [OWED, 'pack the samples and send them', 'pack the samples and send them'],
  [OWED, 'call those today', 'call Nakshi Bazar and Jamuna Stores today'],
  [OWED, 'aj ogulay phone dite', 'aj Nakshi Bazar ar Jamuna Stores ke phone dite'],
  [OWED, 'aj bikaler moddhe oigula dekhte', 'aj bikaler moddhe Nakshi Bazar and Jamuna Stores dekhte'],
  [OWED, 'তাসনিমকে ওগুলো দিতে', 'তাসনিমকে Nakshi Bazar and Jamuna Stores দিতে'],
  [OWED, 'egular khobor nite', 'Nakshi Bazar ar Jamuna Stores er khobor nite'],
  [OWED, 'ওগুলোতে আজ ফোন দিতে', 'Nakshi Bazar ও Jamuna Stores কে আজ ফোন দিতে'],
  // these are none of those listed
  [OWED, 'these samples are ready', 'these samples are ready'],
  [OWED, 'sample ready, ogula pathate', 'sample ready, ogula pathate'],
  [OWED, 'sample banaonor por ogula pathate', 'sample banaonor por ogula pathate'],
  // whoever wrote something is not what is to be repaired
  ['The latest:\n- Nusrat: “2 machines are broken.”', 'repair them', undefined],
  // nobody could tell whom, or which
  ['The salaries aren’t approved yet.', 'prepare them by Sunday', undefined],
  ['- [Fahim](people:1): 3, 2 of them late\n- Nobody’s yet: 2', 'call them', undefined],
  [`${OWED}\n- and 7 more in Money`, 'call them', undefined],
  [`${OWED}\n- and 7 more in Money`, 'এগুলো দেখতে', undefined],
])('after “%s”, “%s” reads as %j', (text, what, read) => {
  expect(asRead(text, { who: 'Mahmud Hasan', what }).what).toBe(read)
})

// With “among” set, “them” may be the readers themselves. Two firms that aren't Tahmina make it
// unclear, so nothing comes back; a list with her own name on it leaves the text as it is.
test.each([
  [OWED, undefined],
  ['- [Tahmina Begum](people:1): 20 minutes\n- [Kamal Hossain](people:2): 5 minutes', 'I want to see them'],
  ['The salaries aren’t approved yet.', 'I want to see them'],
])('after “%s”, told to several, “I want to see them” is %j', (text, read) => {
  expect(asRead(text, { who: 'Tahmina', what: 'I want to see them', among: 'others' }).what).toBe(read)
})

/**
 * Two calls but one person: namesTold passes over the time before each link and drops the repeated
 * name, which leaves “call Mehedi”.
 */
const CALLS =
  '- Tue 29 Dec, 11:15: [Mehedi](leads:1): ✓ Connected\n- Mon 28 Dec, 10:15: [Mehedi](leads:2): ✕ Busy'
test.each([
  [OWED, 'call them at 10', 'call Nakshi Bazar and Jamuna Stores at 10'],
  [OWED, 'talk to them', 'talk to Nakshi Bazar and Jamuna Stores'],
  [OWED, 'oder phone dite', 'Nakshi Bazar ar Jamuna Stores ke phone dite'],
  [OWED, 'ওদেরকে ফোন দিতে', 'Nakshi Bazar ও Jamuna Stores কে ফোন দিতে'],
  [CALLS, 'call them', 'call Mehedi'],
])('after “%s”, a reminder to “%s” is to %j', (text, title, read) => {
  expect(asRead(text, { title }, 'item_add').title).toBe(read)
})

test.each([
  ['approve the salaries and tell tahmina to pay them on monday', 'pay the salaries on monday'],
  ['approve the salaries, tell tahmina she can pay them', 'she can pay the salaries'],
  ['tell imran to pack the samples and ask tahmina to send them', 'send the samples'],
  ['beton approve koro ar tahmina ke bolo shombar egula dite', 'shombar beton dite'],
  // those are people
  ['approve the leaves and tell tahmina to call them', 'call them'],
])('of “%s”, she reads “%s”', (text, read) => {
  const what = /(?:tahmina(?: to| ke bolo)?) (.*)$/.exec(text)?.[1]
  // No messages and no people, so the thing can come only from the request: “the salaries” stands
  // before what Tahmina is told.
  const thinking = { call: {}, turn: { messages: [], skills: [] }, request: { text } } as unknown as Thinking
  const use = { id: 'one', skill: 'message_send', values: { who: 'Tahmina Begum', what } }
  expect(withThemNamed(thinking, use)?.values.what).toBe(read)
})

function asRead(text: string, values: Record<string, string>, skill = 'message_send') {
  const last = { id: 'one', skill: 'money_owed_to_us', values: {} }
  const messages = [
    { who: 'person', text: 'who owes us?' },
    { who: 'vexo', text: '', uses: [last] },
    { who: 'skill', use: 'one', text },
    { who: 'person', text: 'tell mahmud' },
  ]
  // The id “one” ties the answer to its lookup, and the skill is marked as changing nothing.
  const turn = { messages, skills: [{ name: last.skill, changes: false }] }
  const request = { text: `tell mahmud to ${values.what}` }
  return company.inside(inside => {
    const me = inside.modules.members.byEmail(inside, 'ayesha@meghna.test') as Member
    const thinking = { call: inside.inNameOf(me), turn, last, request } as unknown as Thinking
    // An undefined use becomes an empty object, so the cases can read a slot from it and get
    // undefined.
    return withThemNamed(thinking, { id: 'two', skill, values })?.values ?? {}
  })
}
