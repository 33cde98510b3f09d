/*
 * Sends requests for reminders and tasks, in English, romanised Bangla and Bangla script, and
 * checks the card that comes back to be confirmed. Most tests go through `cardOf`, which boils one
 * run down to a title, a due day and the reply text. All of them share one company, opened before
 * the first test and closed after the last, so what one test saves is still there for the next.
 * The tests that set the company's clock stand at the end and set it again for each row.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const extra = Object.values(company.ids)
  await company.as('ayesha').rpc('projects.team.save', { name: 'Operations', key: 'OPS', extra })
})
afterAll(() => company.close())

/**
 * Confirms nothing: it only reads what is proposed. Without a `confirm` event both `title` and
 * `due` are undefined; with several, the first `Item` and the first `Due` found are taken.
 */
const cardOf = async (request: Parameters<typeof runVexo>[2]) => {
  const { events, reply } = await runVexo(company, 'rafi', request)
  const details = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  const on = (key: string) => details.find(({ k }) => k === key)?.v
  return { title: on('Item'), due: on('Due'), reply: reply.text }
}
const dueOf = async (text: string) => (await cardOf(text)).due

// The expected day is no fixed date but the answer to a second request that names the day
// outright: “bikale” and “in an hour” pair with “aj”, “shokale” with “tomorrow”.
test.each([
  ['amake bikale mone koraia dio report dekhte', 'amake aj mone koraia dio report dekhte'],
  ['আমাকে এক ঘণ্টা পর মনে করিয়ে দিও রিপোর্ট দেখতে', 'amake aj mone koraia dio report dekhte'],
  ['amake shokale mone koraia dio report dekhte', 'remind me tomorrow to read the report'],
])('“%s” is due as “%s” is', async (text, withDay) => {
  const due = await dueOf(text)
  // Without this, two requests that both got no day would pass as equal.
  expect(due).toMatch(/\d/)
  expect(due).toBe(await dueOf(withDay))
})

// The due field is checked for a day and the title for the hour. “In 2 hours” has to come out as a
// clock time, matched by its shape alone.
test.each([
  ['remind me in 2 hours to call the courier', /^call the courier at \d+:\d\d$/],
  ['remind me to call the courier in an hour', /^call the courier at \d+:\d\d$/],
  ['remind me after lunch to check the needles', /^check the needles after lunch$/],
  ['remind me 10 min before my shift ends to count the needles', /^count the needles 10 min before my shift/],
])('“%s” stands on the list with its hour', async (text, title) => {
  const card = await cardOf(text)
  expect(card.title).toMatch(title)
  expect(card.due).toMatch(/\d/)
  expect(card.reply).toContain('Nothing rings at that hour')
})

// The day leaves the words and becomes the due day, while an hour moves to the end of the title,
// whether it was said before or after the day.
test.each([
  ['remind me on 3 jan at 10 to close december', 'close december at 10'],
  ['remind me at 10:30 on 3 jan to close december', 'close december at 10:30'],
  ['remind me on 3 jan to close december', 'close december'],
])('“%s” is due then, and keeps all that is to be done', async (text, title) => {
  expect(await cardOf(text)).toMatchObject({ title, due: expect.stringContaining('3 Jan') })
})

// The asking itself, “urgent” and the Sunday must all drop out of the title, but an hour said with
// the day stays in front, as in “bikal 4 tay buyer meeting”.
test.each([
  [
    'machine 12 is leaking oil again, make a task for me, urgent, for sunday',
    'machine 12 is leaking oil again',
  ],
  ['the exit light is out, put a task on my list, for sunday', 'the exit light is out'],
  [
    'machine 12 theke tel porche, amar jonno ekta task banao, urgent, robibarer jonno',
    'machine 12 theke tel porche',
  ],
  ['রবিবার সকাল ৯টায় আমাকে ট্রেনিংয়ের কথা মনে করিয়ে দিও', 'সকাল ৯টায় ট্রেনিং'],
  ['robibar bikal 4 tay amake buyer meeting er kotha mone koraye dio', 'bikal 4 tay buyer meeting'],
])('“%s” is called by what it is about', async (text, title) => {
  const card = await cardOf(text)
  // A Bangla letter such as য় can be written as one code point or two, so both sides are
  // normalised before an exact comparison.
  expect(card.title?.normalize('NFC')).toBe(title.normalize('NFC'))
  expect(card.due).toContain('Sun')
})

test('one more has a day and a title of its own', async () => {
  const { thread } = await runVexo(company, 'rafi', 'make a task for me: check the boiler tomorrow')
  // The thread carries over that a task is wanted; neither “boiler” nor “tomorrow” may leak into
  // the second card.
  const card = await cardOf({ thread, text: 'and one more for sunday, call the gas company' })
  expect(card).toMatchObject({ title: 'call the gas company', due: expect.stringContaining('Sun') })
})

test('one more is one more of the work just told', async () => {
  const { thread } = await runVexo(company, 'rafi', 'what do i have to do next week?')
  const more = 'add one for sunday - send lab dips to the buyer'
  const { events } = await runVexo(company, 'rafi', { thread, text: more })
  // Comparing the whole array also proves that just one card is proposed.
  expect(events.flatMap(event => (event.t === 'confirm' ? event.title : []))).toEqual([
    expect.stringContaining('send lab dips to the buyer'),
  ])
})

// In the last row “morning” belongs to the shift, not to the time of the reminder, so the reply
// must not mention ringing.
test.each([
  ['remind me on sunday morning to send the file', 'morning'],
  ['robibar bikale mone koray dio file pathate hobe', 'bikale'],
  ['রবিবার সকালে মনে করিয়ে দিও ফাইল পাঠাতে হবে', 'সকালে'],
  ['remind me in the morning to send the file', 'morning'],
  ['remind me 14 feb morning to send the file', 'morning'],
  ['remind me to check the morning shift on sunday', undefined],
])('“%s”: nothing rings in the %s', async (text, part) => {
  const card = await cardOf(text)
  expect(card.due).toMatch(/\d/)
  if (part)
    expect(card.reply.normalize('NFKC')).toContain(`“${part.normalize('NFKC')}” into account: nothing rings`)
  else expect(card.reply).not.toContain('rings')
})

test('a day before something is looked up, or asked for', async () => {
  const due = '2027-03-20'
  const { id } = await company.as('ayesha').rpc('projects.issue.save', { title: 'Fire drill', due })
  // Saving gives back an id, but the requests below name the item by its key, which takes a second
  // call.
  const { key } = await company.as('ayesha').rpc('projects.issue', id)
  // 20 March less two days is 18 March.
  const drill = { title: expect.stringContaining('Fire drill'), due: expect.stringContaining('18 Mar') }
  expect(await cardOf(`remind me 2 days before ${key} is due`)).toMatchObject(drill)
  expect(await cardOf(`${key} er 2 din age mone koriye dio`)).toMatchObject(drill)
  expect(await cardOf(`remind me to buy whistles 2 days before ${key}`)).toMatchObject({
    ...drill,
    title: 'buy whistles',
  })
  const unknown = await cardOf('remind me 2 days before the moon landing')
  expect(unknown.title).toBeUndefined()
  expect(unknown.reply).toContain('I can’t tell before which day')
})

test.each(['remind me a day before', 'remind me a day before it’s due', '১ দিন আগে মনে করায় দিয়েন'])(
  'right after a new item, “%s” is reckoned from its day',
  async text => {
    const { thread, events } = await runVexo(
      company,
      'rafi',
      'add a task to service the boiler by 14 January',
    )
    const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    // The item has to be confirmed before “a day before” can be reckoned from it: 14 January gives
    // 13 January, while the title still tells the item's own due day.
    await runVexo(company, 'rafi', { thread, confirm: { ids, yes: true } })
    expect(await cardOf({ thread, text })).toMatchObject({
      title: 'service the boiler, due 14 Jan 2027',
      due: expect.stringContaining('13 Jan'),
    })
  },
)

// 2 December 2026 is itself a Wednesday: the bare weekday means the one a week later, and only
// “this wednesday” means the same day.
test.each([
  ['remind me on wednesday to check the needles', '9 Dec'],
  ['budhbar amake mone koriye dio needle dekhte', '9 Dec'],
  ['remind me this wednesday to check the needles', '2 Dec'],
])('on a Wednesday, “%s” is due on %s', async (text, due) => {
  company.clock.now = new Date('2026-12-02T05:00:00Z')
  expect(await dueOf(text)).toContain(due)
})

test.each([
  ['remind me at 4pm to check the needles', undefined],
  ['amake 4 tay mone koriye dio needle dekhte', undefined],
  ['remind me at 11pm to lock the store', expect.stringContaining('2 Dec')],
  ['remind me tomorrow at 4pm to check the needles', expect.stringContaining('3 Dec')],
])('late in the evening, “%s” is due on no day that it can’t be done on', async (text, due) => {
  // The rows need a local time ahead of UTC, in which 4pm is already past and 11pm is still to
  // come. A past hour gets no due day instead of slipping to tomorrow.
  company.clock.now = new Date('2026-12-02T15:49:00Z')
  expect(await dueOf(text)).toEqual(due)
})
