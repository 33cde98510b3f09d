/*
 * Checks that a message holding several questions is answered with the same skills, in the same
 * order, as the questions asked one by one, and that parts which need each other are not split.
 * The tests share one company, opened once and closed at the end, with Hasina and Babul added
 * because some questions name them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  company.add({ name: 'Hasina Banu', role: 'member', jobTitle: 'Sewing operator' })
  company.add({ name: 'Babul Miah', role: 'member', jobTitle: 'Cutter' })
})
afterAll(() => company.close())

const skillsFor = async (text: string) => answeredBy(company, await runVexo(company, 'ayesha', text))

// The middle column brings its own spaces and comma, as the three are simply strung together into
// one message.
test.each([
  ['who is late today', ' and ', 'how many leave requests wait for me?'],
  ['how many are in today', ', and also ', 'when is the next holiday this year?'],
  ['aj ke ke late', ' ar ', 'amar koyta casual chuti baki ache?'],
  ['আজ কে কে দেরি করে এসেছে', ' আর ', 'আমার কয়দিন ক্যাজুয়াল ছুটি বাকি আছে?'],
  // whom it is about comes first there, and its “ar” joins no question
  ['when is the next holiday', ', ', 'hasina ar babul er january te koydin late hoise?'],
])('“%s%s%s” is answered as both are alone', async (one, joined, other) => {
  const alone = [await skillsFor(one), await skillsFor(other)]
  // Without this, two questions that no skill answers would pass, as an empty list equals an empty
  // list.
  expect(alone.every(({ length }) => length > 0)).toBe(true)
  expect(await skillsFor(one + joined + other)).toEqual(alone.flat())
})

test('three things are answered one after the other, and the talk goes on from the last', async () => {
  const text = 'who is late today, when is the next holiday and how many casual leave days do i have left?'
  const run = await runVexo(company, 'ayesha', text)
  expect(answeredBy(company, run).at(-1)).toBe('leave_left')
  expect(answeredBy(company, run)).toHaveLength(3)
  // "and sick?" makes sense just as a follow-up to the leave question, so it shows that the last
  // part is what the thread goes on from.
  const next = await runVexo(company, 'ayesha', { thread: run.thread, text: 'and sick?' })
  expect(answeredBy(company, next)).toEqual(['leave_left'])
})

test.each([
  // what stands at the end is for both
  ['how many people joined and how many left since july?', /since|from 1 Jul/g, 2],
  // only the first says which group that is
  ['tell hasina the machine is down and ask her to wait', /Write to Hasina/g, 1],
])('“%s” stays together', async (text, tells, times) => {
  // Titles of confirm cards are searched along with the reply, since a message to send shows up
  // there. The patterns need their `g` flag: without it a match counts once at most, and the 2
  // could never be reached.
  const { reply, events } = await runVexo(company, 'ayesha', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  expect([reply.text, ...cards].join('\n').match(tells)?.length ?? 0).toBeGreaterThanOrEqual(times)
})
