/*
 * Plays short conversations against one staffed company and checks that a brief follow-up is
 * answered from what was just told, not as a fresh question for another part of the product. The
 * setup gives two people leave and one person a course, and the expected dates and counts follow
 * from those records. Each conversation runs in a thread of its own, and only its last answer is
 * compared. The closing test adds a leave for the current day, so it has to come after the table.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { newCourse } from '../../../../model/training/course'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

/**
 * Shared by every test here, so a record added in the setup can change the counts that many rows
 * expect.
 */
let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  // With 1 December as the current day, both leaves cover “tomorrow”, 2 December, which is why
  // rows expect “2 people”. Rafi's runs one day longer than Lipi's, so “2 Dec – 3 Dec: casual
  // leave, 2 days” can only be his.
  const leave = { start: '2026-12-02', half: 'none', reason: '', typeId } as const
  // Requested by Ayesha on Rafi's behalf; the row that asks “by whom” expects her as the one who
  // approved it.
  await rpc('time.leave.request', { ...leave, end: '2026-12-03', personId: company.ids.rafi })
  await rpc('time.leave.request', { ...leave, end: '2026-12-02', personId: company.ids.lipi })
  const blocks = [{ id: 'r', lesson: 'l1', type: 'reading' as const, data: { t: 'Read this.' } }]
  const needle = { ...newCourse(), title: 'Needle safety' }
  // The course has to be saved first, as assigning it takes the id that comes back.
  const { course } = await rpc('training.course.save', needle, blocks, true, false, false)
  // Only Lipi has the course and nothing here finishes it for her, so “tell them to hurry” must
  // lead to her alone. The due date gives the days left: from 1 to 20 December is 19.
  await rpc('training.assign', { courseId: course.id, due: '2026-12-20', pids: [company.ids.lipi] })
})
afterAll(() => company.close())

/** What the last of these is answered with, and the cards that wait for a yes */
async function lastOf(who: string, texts: string[]) {
  // Overwritten on each round, so a wrong answer earlier in the conversation shows only through
  // its effect on the last one.
  let answer = ''
  // Undefined until the first reply, so each call of this function starts a new conversation and
  // no row hears what another has told.
  let thread: string | undefined
  for (const text of texts) {
    // The texts go one at a time, since each needs the thread that the reply before it returned.
    // Spreading an undefined thread adds no key at all, which is how the first text is sent
    // without one.
    const { reply, events, ...run } = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = run.thread
    // The reply comes first, so a pattern that starts with ^ is held against its opening words.
    // Titles of cards follow on lines of their own, which lets a row look for “Write to Lipi”
    // though that may stand only on the card.
    answer = [reply.text, ...events.flatMap(event => (event.t === 'confirm' ? event.title : []))].join('\n')
  }
  return answer
}

const COURSE = 'has everyone done the needle safety course'
/**
 * Lists two people, so follow-ups such as “who is their manager?” must be asked once for each and
 * give two answers.
 */
const ON_LEAVE = 'who is on leave tomorrow'
/**
 * Names one person on purpose: “who else?” drops that person from the values and asks the same
 * skill about everybody.
 */
const LESS_PAY = 'why is Rafi paid less in november'
// A row holds who asks, the texts of one thread in order, and the pattern for the last answer.
// Some patterns say what must be missing: [\s\S]* in such a lookahead searches the whole answer,
// while .* stops at the end of the first line.
test.each([
  ['ayesha', [COURSE, 'who hasn’t?'], /^\[Needle safety/],
  ['ayesha', [COURSE, 'ke ke kore nai'], /^\[Needle safety/],
  // “them” are those who didn't, and never who passed
  ['ayesha', ['who passed the needle safety course', 'who not', 'tell them to hurry'], /Write to Lipi/],
  ['ayesha', [COURSE, 'বাকিরা কারা'], /^\[Needle safety/],
  // not what leave they have left
  ['ayesha', [COURSE, 'how many days left?'], /^\*\*19 days\*\* until Sun 20 Dec 2026\.$/],
  ['ayesha', [COURSE, 'koydin baki'], /^\*\*19 days\*\* until/],
  ['ayesha', ['how many people work here?', 'how many days left?'], /names no day that lies ahead/],
  // nor their hours
  ['ayesha', ['when is Rafi on leave', 'koydin'], /2 Dec – 3 Dec: casual leave, 2 days/],
  ['ayesha', ['how long is maternity leave', 'eta ki beton shoho?'], /120 days.*, paid/],
  ['ayesha', [ON_LEAVE, 'who wasn’t?'], /doesn’t tell who/],
  // no day of their own, where what was told has none
  ['rafi', ['is there a course about harassment', 'kobe'], /^I can’t tell you more about it/],
  // not who came today
  ['ayesha', ['whose account is missing', 'who is missing'], /accounts? /],
  ['ayesha', [ON_LEAVE, 'who else is out then?'], /2 people on leave on 2 Dec|- .Rafi Islam.*- .Lipi Akter/s],
  ['ayesha', [ON_LEAVE, 'ar ke ke?'], /^2 people on leave tomorrow/],
  ['ayesha', [ON_LEAVE, 'how many people is that?'], /^2 people on leave tomorrow/],
  ['ayesha', [ON_LEAVE, 'mot koyjon'], /^2 people on leave tomorrow/],
  // not how many work here
  ['ayesha', ['what did we spend in november', 'how many do we have?'], /^(?![\s\S]*work here)/],
  ['ayesha', ['what did we spend in november', 'how many people work here?'], /work here/],
  ['ayesha', [ON_LEAVE, 'anyone from my team?'], /on leave in your team tomorrow/],
  ['ayesha', [ON_LEAVE, 'only my team'], /on leave in your team tomorrow/],
  [
    'ayesha',
    [ON_LEAVE, 'who is their manager?'],
    /^.Rafi Islam\S* manager is \*\*Tanvir Ahmed\*\*\.\s+.Lipi Akter/,
  ],
  ['ayesha', [ON_LEAVE, 'for how long'], /2 Dec – 3 Dec/],
  ['ayesha', [ON_LEAVE, 'রাফি কয়দিনের জন্য'], /^.Rafi Islam.*\s+- 2 Dec – 3 Dec: casual leave, 2 days$/],
  ['ayesha', [ON_LEAVE, 'is tanvir here that day'], /2 Dec/],
  // of everybody, where that can be told
  ['ayesha', [LESS_PAY, 'who else?'], /^Nobody is on the sheet/],
  ['ayesha', [LESS_PAY, 'অনুপস্থিতির জন্য কার কার বেতন কাটা যাবে'], /^Nobody's pay is cut/],
  ['ayesha', ['is Rafi in today', 'who else?'], /doesn’t tell who/],
  ['ayesha', ['who works in sales', 'who is the manager there'], /sales/i],
  // of the same person and days, whatever else is late, absent or taken
  ['ayesha', ["Rafi's attendance last month", 'how many times late?'], /Rafi Islam are recorded last month/],
  ['tanvir', ['Rafi er attendance november', 'koydin absent chilo'], /Rafi Islam are recorded in November/],
  ['rafi', ['amar november er hajira dekhao', 'koydin late'], /yours are recorded in November/],
  ['rafi', ['আমার গত মাসের হাজিরা দেখাও', 'কয়দিন লেট করেছি'], /yours are recorded last month/],
  ['ayesha', ["Rafi's attendance last month", 'how often was i late'], /yours are recorded last month/],
  ['ayesha', ['how many casual leaves in december', 'who took the most?'], /^Casual leave taken in December/],
  // a whole question of its own is asked as if it came first
  ['ayesha', ['how many casual leaves in december', 'who took the most leave this year'], /^(?!.*casual)/i],
  ['ayesha', ['who was late yesterday', 'how many days was Rafi late'], /Rafi Islam.* last 3 months/],
  ['ayesha', ['how many sick leaves in december', 'who took them?'], /on sick leave in December/],
  ['ayesha', ['who reports to Rafi', 'and to his manager?'], /to Tanvir Ahmed:/],
  ['ayesha', ['Rafi er under e ke ke kaj kore', 'ar tar manager er?'], /to Tanvir Ahmed:/],
  ['ayesha', ["Rafi's leave balance", 'and her manager?'], /manager is/],
  ['ayesha', [ON_LEAVE, 'and on Sunday?', 'who?'], /^Nobody whose leave/],
  // “left” is over, and so on that day
  ['ayesha', ['who was absent yesterday', 'who left early', 'who was late'], /30 Nov/],
  ['ayesha', ['who was late on 25 november', 'who forgot to check out'], /25 Nov/],
  // a few words that only say how to tell it again, or of whom
  ['ayesha', [ON_LEAVE, 'by department'], /^Those by department:\n- In no department: 2 \(/],
  ['ayesha', [ON_LEAVE, 'kon department e'], /^Those by department:/],
  ['ayesha', ['who from my team is off this week', 'total factory'], /^2 people on leave this week/],
  ['ayesha', ['who is on maternity leave', 'when is she back'], /named nobody/],
  ['ayesha', ['who is on leave from 1 to 7 january', 'and after?'], /from 8 Jan to 14 Jan/],
  // the next one, though “was” tells of what is over
  ['ayesha', ['who was on leave in november', 'and in january?'], /in January 2027/],
  ['ayesha', ['who was on leave in november', 'and in march?'], /in March 2026/],
  ['rafi', ['how many days of leave do i have left', 'oshustho chuti?'], /sick leave/i],
  ['rafi', ['how long is maternity leave', 'beton pabo?'], /Maternity leave is .*paid/],
  ['rafi', ['how long is maternity leave', 'টাকা কি পুরা পাব'], /Maternity leave is .*paid/],
  ['ayesha', ['message rafi: come to line 3', 'lipi ke o'], /Write to Lipi/],
  // of what stands on the card, and no list of what is due or urgent
  ['ayesha', ['make a task for rafi to check the boiler', 'due saturday'], /Add “check the boiler”/],
  ['ayesha', ['5 december chuti ghoshona koro'], /entered on the page Holidays/],
  // what was only asked back changes nothing of that
  [
    'ayesha',
    ['December salary ready naki', 'koto jon er baki', 'total koto taka lagbe'],
    /salaries of December 2026/,
  ],
  [
    'ayesha',
    ['Rafi is joining next week. Did he upload his papers?', 'and Lipi?', 'Look who is still joining'],
    /Lipi Akter/,
  ],
  ['rafi', ['i forgot to check out yesterday, i left at 6', 'yes', 'did tanvir approve it?'], /corrections/],
  ['rafi', ['amar 2 tarikh er chuti ta ki pass hoise?'], /2 Dec – 3 Dec/],
  // what only points at it isn't asked of anything else
  ['ayesha', [ON_LEAVE, 'why'], /^I can’t tell you more about that/],
  [
    'ayesha',
    ["has Rafi's leave been approved", 'by whom'],
    /casual leave, 2 days, still to come, approved by Ayesha Rahman/,
  ],
  ['ayesha', [ON_LEAVE, 'by whom?'], /doesn’t tell who/],
  ['rafi', ['was i late in november', 'how often'], /yours are recorded in November/],
  // the same once more would pass for an answer
  ['ayesha', ['who is on maternity leave', 'since when'], /^I can’t tell you more about it/],
])('%s says %j: the last is about what was just told', async (who, texts, told) => {
  // Failures name the asker and the whole list of texts, as the last text alone says little
  // without those before it.
  expect(await lastOf(who, texts)).toMatch(told)
})

test('whoever is away today is told with the day they are back', async () => {
  const { rpc } = company.as('ayesha')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  // Made here and not in the shared setup, because this leave falls in the same week as the other
  // two and would upset the row that expects “2 people on leave this week”. It covers just the
  // current day, the case in which howLongEach does not take up a question about coming back.
  const today = { start: '2026-12-01', end: '2026-12-01', half: 'none', reason: '' } as const
  await rpc('time.leave.request', { ...today, typeId, personId: company.ids.nila })
  // The same two questions in Latin letters and in Bangla script, each pair in a new thread.
  // Without the s flag the dot stops at a line break, so the name and “back on” must share a line.
  for (const asked of [
    ['aj ke ke chutite', 'ora kobe firbe'],
    ['আজকে কারা ছুটিতে আছে', 'ওরা কবে ফিরবে'],
  ])
    expect(await lastOf('ayesha', asked)).toMatch(/Nila Das.* back on /)
})
