/*
 * Checks what short requests such as “the first two” or “without Sumi” are answered right after a
 * list. Each case hands `after` a told list and the requests made since, and reads the text that
 * `someOfThose` gives for the last of them. Undefined means that the request is left to be
 * understood in some other way.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { think } from '../thinking'
import { someOfThose } from './some-of-those'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const TOLD = `3 people earn **৳90,000** in all:
- [Hasina Banu](people:1): ৳30,000
- [Sumi Rani Das](people:2): ৳20,000
- [Babul Miah](people:3): ৳40,000`
/**
 * The “and 8 more” line is no record: it marks the list as incomplete, so that its end and its
 * order are unknown.
 */
const TOLD_IN_PART = `${TOLD}\n- and 8 more in [Salary](compliance:1)`

/** What is answered once `told` was the answer, and `texts` were said since. */
function after(told: string, ...texts: string[]) {
  const asked = (text: string) => ({ who: 'person' as const, text })
  const last = asked(texts.at(-1) ?? '')
  // The list needs a skill behind it, here one that only reads, or `someOfThose` gives up at once.
  // Earlier texts stay in the thread because places and exclusions are worked out from them.
  const messages = [
    asked('what does everybody earn?'),
    { who: 'vexo' as const, text: '', uses: [{ id: 'u1', skill: 'salary_all', values: {} }] },
    { who: 'skill' as const, use: 'u1', text: told },
    ...texts.slice(0, -1).map(asked),
    last,
  ]
  return company.inside(office => {
    const call = office.inNameOf(office.modules.members.byEmail(office, 'ayesha@meghna.test') as Member)
    return someOfThose(think(call, { messages, skills: call.modules.skills }, last))
  })
}

/**
 * What stands before the first colon is dropped, as “Without Sumi, these are left:” names the very
 * person who is gone. Names come back in this fixed order, so the order of the answer isn't
 * checked here.
 */
const namesIn = (text = '') =>
  ['Hasina', 'Sumi', 'Babul'].filter(name => text.split(':').slice(1).join().includes(name))

test.each([
  ['the first two', ['Hasina', 'Sumi']],
  ['প্রথম দুইজন', ['Hasina', 'Sumi']],
  ['shesh duita', ['Sumi', 'Babul']],
  ['without Sumi', ['Hasina', 'Babul']],
  ['সুমি আর বাবুল ছাড়া', ['Hasina']],
])('“%s” of a list is %j', (text, names) => {
  expect(namesIn(after(TOLD, text))).toEqual(names)
})

test.each([
  [['without nakshi?'], ['Jamuna']],
  [['except for jamuna'], ['PG-3', 'PG-1']],
  [['without jamuna', 'and without PG-1'], ['PG-3']],
  [['নাকশি বাদে?'], ['Jamuna']],
  // whoever isn't on the list is not left out of it
  [['without Nordhem'], []],
])('after %j, %j of the invoices are left', (texts, left) => {
  const invoices = [
    'PG-3](money:1), Nakshi Bazar',
    'PG-2](money:2), Jamuna Stores',
    'PG-1](money:3), Nakshi Bazar',
  ]
  // Puts back the bracket that each entry lacks: “- [PG-3](money:1), Nakshi Bazar: ৳1,000, of 3
  // Jan 2027”. No answer becomes an empty text, and so no lines.
  const told = after(invoices.map(one => `- [${one}: ৳1,000, of 3 Jan 2027`).join('\n'), ...texts) ?? ''
  const lines = told.split('\n').slice(1)
  expect(lines).toEqual(left.map(one => expect.stringContaining(one)))
})

// The second heading has to survive, or Hasina would seem to be on leave. The first gives way to
// “Without Babul, these are left:”.
test('who only asked for leave isn’t left among those who have it', () => {
  const heads = '2 people on leave:\n- [Babul](people:1): 5 Feb\n- [Sumi](people:2): 6 Feb'
  const asked = 'Asked for, and not answered yet:\n- [Babul](people:1): 8 Feb\n- [Hasina](people:3): 9 Feb'
  expect(after(`${heads}\n${asked}`, 'without Babul')).toBe(
    'Without Babul, these are left:\n- Sumi: 6 Feb\nAsked for, and not answered yet:\n- Hasina: 9 Feb',
  )
})

// Both ends are told, and only their order depends on the word used: “last” puts the latest first,
// “first” the earliest.
test('the last of a list that begins with the latest may be either end', () => {
  const left =
    '2 people left:\n- [Babul](people:1), last day 19 Nov 2025\n- [Sumi](people:2), last day 30 Jul 2025'
  const latest = 'The latest of those is Babul, last day 19 Nov 2025'
  const earliest = 'The earliest of those is Sumi, last day 30 Jul 2025'
  expect(after(left, 'the last one')).toBe(`${latest}\n${earliest}`)
  expect(after(left, 'the first one')).toBe(`${earliest}\n${latest}`)
})

test('lines are told in another order only where all of them are known', () => {
  expect(after(TOLD, 'sort by salary')).toMatch(/Babul.*\n.*Hasina.*\n.*Sumi/)
  expect(after(TOLD, 'lowest first')).toMatch(/Sumi.*\n.*Hasina.*\n.*Babul/)
  expect(after(TOLD_IN_PART, 'sort by salary')).toContain('only some of it')
  expect(after(TOLD_IN_PART, 'the last one')).toContain('8 more in Salary')
  expect(after(TOLD_IN_PART, 'ar baki gula?')).toBe('There are 8 more in Salary.')
})

test('one after the other may be asked for, but nothing once something else was said', () => {
  expect(after(TOLD, 'the first one', 'and the second?')).toBe('That is Sumi Rani Das: ৳20,000')
  expect(after(TOLD, 'who is late today?', 'and the second?')).toBeUndefined()
  expect(after(TOLD, 'first show me the leave policy')).toBeUndefined()
  // an item is looked up itself
  const items = '2 are late:\n- [PRO-5 Fire doors](projects:1): Babul\n- [PRO-6 Needles](projects:2): Sumi'
  // “PRO-5 ” with a title after it marks an item, unlike the bare “PG-3” of an invoice.
  expect(after(items, 'the first one')).toBeUndefined()
})

// “The next holidays” counts as having told its first line, so one step gives the second and two
// steps run past the end. The salary list has no such start until “the first one” sets it.
test('“the one after that” is one further down each time, once one of them was told', () => {
  const next = 'The next holidays:\n- **Sun 24 Jan 2027**: Shab-e-Barat\n- **Sun 21 Feb 2027**: Language Day'
  expect(after(next, 'ar tar porer ta')).toContain('Language Day')
  expect(after(next, 'আর তার পরেরটা', 'and the one after that?')).toBe('There are only 2 on that list.')
  expect(after(TOLD, 'the first one', 'and the one after that?')).toContain('Sumi')
  expect(after(TOLD, 'and the one after that?')).toBeUndefined()
})
