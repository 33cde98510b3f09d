/*
 * Checks how one message holding several questions or wishes is cut into parts, and how those
 * parts are then answered one after the other. The first table calls `thingsIn` alone; all later
 * tests send whole messages through `runVexo` and look at the skills used, the confirm cards or
 * the reply text. They share one staffed company, opened before the first test and closed after
 * the last. Two tests hand the returned `thread` to a second run, to see which part of the message
 * the talk goes on from.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'
import { thingsIn } from './taken-apart'

/**
 * One company for the whole file, and no test resets it, so a person added here is known to each
 * of the runs below.
 */
let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  company.add({ name: 'Hasina Banu', role: 'member', jobTitle: 'Sewing operator' })
  company.add({ name: 'Babul Miah', role: 'member', jobTitle: 'Cutter' })
  // Mita has `payroll: 'admin'` because she is the one who asks about Hasina's basic pay and her
  // own further down.
  company.add({ name: 'Mita Das', role: 'member', access: { areas: { payroll: 'admin' }, deny: [] } })
})
afterAll(() => company.close())

// The joining word stays at the head of the later part (“and sick?”, “r koyta chuti ache”), while
// the comma between two parts is dropped. A question mark stays with the part it closes.
// `undefined` marks a message that must not be cut.
test.each([
  ['how many casual days do i have left, and sick?', ['how many casual days do i have left', 'and sick?']],
  ['rafi ki aj ache? onar phone number ta den', ['rafi ki aj ache?', 'onar phone number ta den']],
  ['is friday off? and the day after?', ['is friday off?', 'and the day after?']],
  ['amar beton kobe pabo, r koyta chuti ache', ['amar beton kobe pabo', 'r koyta chuti ache']],
  [
    'push the needle order to thursday n give it to jamal',
    ['push the needle order to thursday', 'n give it to jamal'],
  ],
  // the “r” of “rafi r” joins nothing
  [
    'rafi r chuti approve hoise? na hole kar kase atke ase?',
    ['rafi r chuti approve hoise?', 'na hole kar kase atke ase?'],
  ],
  ['রাফির ছুটিটা দিয়ে দাও, আর জিজ্ঞেস করো কাজ কে দেখবে', ['রাফির ছুটিটা দিয়ে দাও', 'আর জিজ্ঞেস করো কাজ কে দেখবে']],
  ['beton dite koto lagbe, bank e oto taka ase to?', ['beton dite koto lagbe', 'bank e oto taka ase to?']],
  [
    'ami koydin late korsi ei mashe, beton katbe naki',
    ['ami koydin late korsi ei mashe', 'beton katbe naki'],
  ],
  // each asks or wishes only once
  ['are nila, rafi and lipi all in today?', undefined],
  ['did she approve january? people keep asking me when the money comes', undefined],
  ['make rafi a salary certificate, bank loan er jonno lagbe', undefined],
])('“%s” is as many things as are asked or wished for', (text, things) => {
  // A message that is one thing comes back as a list holding the unchanged text, not as an empty
  // list, so `undefined` in the table turns into `[text]`.
  expect(thingsIn(text)).toEqual(things ?? [text])
})

// The skills are compared in order and with repeats: sewing and cutting are two uses of
// `attendance_in`, so a single use would fail. Where the first answer already covers the second
// part, just one skill is expected.
test.each([
  ['when is the next holiday and how many casual days do i have left?', ['holidays', 'leave_left']],
  ['last week how many hours did i work, overtime koto ghonta', ['hours_worked', 'hours_worked']],
  ['how many are in today. send rafi a message to come to my desk', ['attendance_in', 'message_send']],
  ['how many present in sewing and how many in cutting today', ['attendance_in', 'attendance_in']],
  ['who in sewing is in today and whos off next week', ['attendance_in', 'leave_off']],
  // the first answer tells it
  ['amar kono training baki ase naki? last date kobe', ['own_courses']],
  ['how many people left last year and why mostly', ['people_moves']],
  ['can’t come today, i have a fever, and how many sick days do i have', ['leave_how', 'leave_left']],
])('“%s” is answered in turn', async (text, skills) => {
  expect(answeredBy(company, await runVexo(company, 'ayesha', text))).toEqual(skills)
})

// The middle column is the exact text on Rafi's card, with a capital and a full stop added. In the
// last row the words for him stand before his name: “jor uthse aj ashte parbo na” becomes the
// message, and the sick leave asked for after it must not slip in.
test.each([
  ['rafi ke bolo ami 10 tay ashbo, ar amar koyta chuti ache?', 'Ami 10 tay ashbo.', 'leave_left'],
  [
    'tell rafi i will be there at 10, and how many casual days do i have left?',
    'I will be there at 10.',
    'leave_left',
  ],
  [
    'jor uthse aj ashte parbo na, rafi ke bolo r sick leave dia dao',
    'Jor uthse aj ashte parbo na.',
    'leave_request',
  ],
])('of “%s”, Rafi reads only what is for him', async (text, message, skill) => {
  const run = await runVexo(company, 'tanvir', text)
  // Returning the event or an empty list keeps just the confirm events and narrows their type as
  // well. Only the first card is read; with no card at all, the optional chaining below gives
  // `undefined` and the comparison fails.
  const [card] = run.events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(card?.args?.find(({ k }) => k === 'Message')?.v).toBe(message)
  expect(answeredBy(company, run)).toEqual(['message_send', skill])
})

test('who is only named to read it is asked once', async () => {
  const { reply, events } = await runVexo(company, 'tanvir', 'need 2 helpers on saturday morning, ask rafi')
  // The whole list of titles is compared, so a second card to Rafi fails just as a missing one
  // does.
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual(['Write to Rafi'])
  expect(reply.text).not.toContain('further up')
})

test.each([
  [
    'amar koyta chuti baki ache? tahole 14 theke 16 feb porjonto annual leave nibo',
    ['leave_left', 'leave_request'],
  ],
  ['are january salaries approved? ask rafi to do it before noon', ['salary_month', 'message_send']],
  ['rafi ke bolo kal 8 tay ashte, ar lipi ke jiggesh koro kaj shesh kina', ['message_send', 'message_send']],
  ['রাফিকে বলো কাল ৮টায় আসতে, আর নীলার ছুটিটা দিয়ে দাও', ['message_send', 'leave_approve']],
])('all of “%s” is answered or prepared', async (text, skills) => {
  // Two wishes of the same kind need two uses: telling Rafi to come at 8 and asking Lipi about the
  // work must give `message_send` twice.
  expect(answeredBy(company, await runVexo(company, 'ayesha', text))).toEqual(skills)
})

test('what isn’t understood even by itself is said to be left out, once', async () => {
  const { reply } = await runVexo(
    company,
    'tanvir',
    'how many sick days do i have left? chase the ones who didnt',
  )
  // With the `g` flag, `match` returns each occurrence, so a length of 1 rules out a repeat as
  // well as an omission. `next` gathers the parts it finds no answer for and puts one such
  // sentence ahead of the answers, which is why the sick days must still be told.
  expect(reply.text.match(/I left out “chase the ones who didnt”/g)).toHaveLength(1)
  expect(reply.text).toContain('Sick leave')
})

test.each([
  ['hasina r basic koto ar last kobe bareche', ['person_grade']],
  ['amar basic koto ar last kobe bareche', ['own_pay_parts', 'own_raise']],
])('both halves of “%s” are about the same person', async (text, skills) => {
  const run = await runVexo(company, 'mita', text)
  expect(answeredBy(company, run)).toEqual(skills)
  // The table needs no third column for this: one expected skill means the second half ended in
  // this notice, two mean that both halves were answered and the notice must be absent.
  expect(run.reply.text.includes('Only some people here can look up promotions')).toBe(skills.length < 2)
})

test('the talk goes on from what was answered last', async () => {
  const text = 'when is the next holiday and how many casual days do i have left?'
  const { thread } = await runVexo(company, 'tanvir', text)
  // “and sick?” says nothing by itself. It can be read as sick leave only if the part about casual
  // days counts as the last thing asked, rather than the holiday or the message as a whole;
  // `saidApart` rewrites the earlier talk in that way.
  const next = await runVexo(company, 'tanvir', { thread, text: 'and sick?' })
  expect(answeredBy(company, next)).toEqual(['leave_left'])
})

/**
 * No thread is passed, so each text is read without any earlier talk.
 */
const skillsFor = async (text: string) => answeredBy(company, await runVexo(company, 'ayesha', text))

test.each([
  ['who is late today', ' and ', 'how many leave requests wait for me?'],
  ['how many are in today', ', and also ', 'when is the next holiday this year?'],
  ['aj ke ke late', ' ar ', 'amar koyta casual chuti baki ache?'],
  ['আজ কে কে দেরি করে এসেছে', ' আর ', 'আমার কয়দিন ক্যাজুয়াল ছুটি বাকি আছে?'],
  // a holiday has a day of its own, and leads are everybody's
  ['january te ami koydin late hoisi', ' ar ', 'eid er chuti koydin?'],
  ['is hasina in today', ' and ', 'how many leads came in this week?'],
  // whom it is about comes first there, and its “ar” joins no question
  ['when is the next holiday', ', ', 'hasina ar babul er january te koydin late hoise?'],
])('“%s%s%s” is answered as both are alone', async (one, joined, other) => {
  const alone = [await skillsFor(one), await skillsFor(other)]
  // Without this check, two questions that nothing answers would give `[]` on both sides and the
  // comparison below would pass while proving nothing.
  expect(alone.every(({ length }) => length > 0)).toBe(true)
  // The expected skills come from the separate runs instead of being written out: `[['a'], ['b']]`
  // flattens to `['a', 'b']`, so the order of the parts counts too.
  expect(await skillsFor(one + joined + other)).toEqual(alone.flat())
})

test('three things are answered one after the other, and the talk goes on from the last', async () => {
  const text = 'who is late today, when is the next holiday and how many casual leave days do i have left?'
  const run = await runVexo(company, 'ayesha', text)
  expect(answeredBy(company, run).at(-1)).toBe('leave_left')
  expect(answeredBy(company, run)).toHaveLength(3)
  const next = await runVexo(company, 'ayesha', { thread: run.thread, text: 'and sick?' })
  expect(answeredBy(company, next)).toEqual(['leave_left'])
})

test.each([
  // what stands at the end is for both
  ['how many people joined and how many left since july?', /since|from 1 Jul/g, 2],
  // only the first says which group that is
  ['tell hasina the machine is down and ask her to wait', /Write to Hasina/g, 1],
])('“%s” stays together', async (text, tells, times) => {
  const { reply, events } = await runVexo(company, 'ayesha', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  // Reply and card titles are searched as one text, since a match may stand in either. `times` is
  // the least number of matches, and no match at all counts as 0.
  expect([reply.text, ...cards].join('\n').match(tells)?.length ?? 0).toBeGreaterThanOrEqual(times)
})

test.each([
  // each kind of leave by itself
  ['how many casual days do i have left, and sick?', [/Casual leave/, /Sick leave/], undefined],
  // where there is nothing, nobody asks who or when
  ['do i have any training to finish and by when', [/No course/], undefined],
  // but whom to ask about it
  [
    'do i have any training to finish and who do i ask about it',
    [/No course/, /^No job title here tells me who/m],
    undefined,
  ],
  // the same once more, but for others
  ['who is off tomorrow and who can fill in', [/tomorrow/], 'who can fill in'],
])('“%s” drops nothing without a word', async (text, tells, left) => {
  const { reply } = await runVexo(company, 'ayesha', text)
  for (const told of tells) expect(reply.text).toMatch(told)
  // When nothing was left out, `exec` gives `null` and the chain ends in `undefined`, which is
  // what those rows expect. The pattern needs the same curly quotes that `quoted` puts around a
  // part.
  expect(/I left out “([^”]+)”/.exec(reply.text)?.[1]).toBe(left)
})

test('a line that the first answer told isn’t told again', async () => {
  const { reply } = await runVexo(
    company,
    'ayesha',
    'how many people joined last year and how many left last year',
  )
  // Empty lines between paragraphs repeat by nature, so they are taken out before counting; after
  // that, any line that occurs twice makes the set smaller than the list.
  const lines = reply.text.split('\n').filter(line => line.trim())
  expect(new Set(lines).size).toBe(lines.length)
})
