/*
 * Asks about groups of people through runVexo and checks whom the reply is about: one's own team,
 * somebody else's, a department, or whoever does such work. Many checks look for the label that
 * groupNamed puts on a group, such as “in your team” or “in cutting”. One company serves the whole
 * file and tests add people and departments to it as they run, so later tests see what earlier
 * ones added.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const answer = async (who: string, text: string) => (await runVexo(company, who, text)).reply

test.each([
  ['tanvir', 'who from my team is off this week', 'in your team'],
  ['tanvir', 'amar team er ke ke chutite', 'in your team'],
])('%s asks “%s” about those alone', async (who, text, among) => {
  expect((await answer(who, text)).text).toContain(among)
})

// “my” says whose team it is, and nothing of one's own work
test.each([
  'which tasks of my team are late',
  'what is overdue in my team',
  'amar team er kon kaj late',
  'আমার টিমের কোন কাজ দেরি হচ্ছে',
])('“%s” is about all of the team', async text => {
  const told = (await answer('tanvir', text)).text
  expect(told).toContain('in your team is late')
  expect(told).not.toContain('yours')
})

// Tanvir leads Rafi alone, and Lipi leads nobody
test.each([
  ['farhana', "who is on leave in tanvir's team this week", 'in Tanvir Ahmed’s team'],
  ['nila', 'tanvir bhai er team er ke ke chutite', 'in Tanvir Ahmed’s team'],
  ['farhana', "who is on leave in lipi's team this week", 'Nobody reports to Lipi Akter'],
  ['farhana', "who is in tanvir's team", 'reports to Tanvir Ahmed'],
])('%s asks “%s” about those whom somebody else leads', async (who, text, among) => {
  expect((await answer(who, text)).text).toContain(among)
})

test('a line is whoever has such work, where no department is called so', async () => {
  company.add({ name: 'Mita Das', role: 'member', jobTitle: 'Sewing operator' })
  company.add({ name: 'Omar Faruk', role: 'member', jobTitle: 'Cutter' })
  // The id is kept to put the next two under Nusrat. “Line leader” doesn't say which line, so
  // Shirin counts as sewing through her manager's job. “Cutting helper” names its own work, so
  // Delwar stays out of sewing despite having the same manager.
  const { id: nusrat } = company.add({ name: 'Nusrat Jahan', role: 'member', jobTitle: 'Sewing supervisor' })
  company.add({ name: 'Shirin Sultana', role: 'member', jobTitle: 'Line leader', managerId: nusrat })
  company.add({ name: 'Delwar Hossain', role: 'member', jobTitle: 'Cutting helper', managerId: nusrat })
  for (const text of ['sewing line e ke ke kaj kore', 'how many operators work in sewing']) {
    const told = await answer('ayesha', text)
    expect(told.text).toContain('Mita Das')
    expect(told.text).toContain('Shirin Sultana')
    expect(told.text).not.toMatch(/Omar|Delwar/)
  }
  for (const text of [
    'cutting section er ke ke kalke chutite',
    'কাটিংয়ে কে কে কালকে ছুটিতে',
    'who is on the cutting shift tomorrow',
  ])
    expect((await answer('ayesha', text)).text).toContain('in cutting')
  // “কাটিং এ?” holds a place and no question; the thread supplies that it is about leave.
  const { thread } = await runVexo(company, 'ayesha', 'আজকে কে কে ছুটিতে')
  expect((await runVexo(company, 'ayesha', { thread, text: 'কাটিং এ?' })).reply.text).toContain('in cutting')
  expect((await answer('ayesha', 'how many days of leave did sewing take this year')).text).toContain(
    'in sewing',
  )
})

test('“my supervisors” are those whom somebody leads, and whoever leads none means their own', async () => {
  const { nila, rafi } = company.ids
  // Kohinoor reports to Nila, so workersOf finds a supervisor among those Nila leads and labels
  // the group “among your supervisors”. With nobody such below her it would return undefined.
  company.add({ name: 'Kohinoor Begum', role: 'member', jobTitle: 'Floor supervisor', managerId: nila })
  for (const text of ['are my supervisors on leave this week', 'amar supervisorder ke ke chutite'])
    expect((await answer('nila', text)).text).toContain('among your supervisors')
  // Bilkis leads nobody and has Rafi as manager, so “my supervisor” has to mean him.
  company.add({ name: 'Bilkis Akter', role: 'member', managerId: rafi })
  expect((await answer('bilkis', 'is my supervisor on leave today')).text).toContain('Rafi Islam')
  expect((await answer('nila', 'approve everything from my supervisors')).text).toMatch(
    /^Nothing from those among your supervisors waits/,
  )
})

test.each([
  ['need a list of people on leave today', false],
  ['send me the list of people who are on leave tomorrow', false],
  ['who is on leave in people today', true],
  ['who is on leave today in the people department', true],
])('“%s”: whether that is the department People (%s)', async (text, isDepartment) => {
  const { rpc } = company.as('ayesha')
  const depts = await rpc('people.depts')
  // The rows share one company, so the department is saved only by the first that finds it
  // missing.
  if (!depts.some(({ name }) => name === 'People'))
    await rpc('people.depts.save', { name: 'People', headId: '' })
  const { text: told } = await answer('farhana', text)
  expect(told).toMatch(/on leave/)
  // The capital P matters: the department's label carries its name as saved, while “people” in
  // small letters may be plain wording. The check above makes sure that a row expecting false was
  // still answered about leave.
  expect(/ in People/.test(told)).toBe(isDepartment)
})

test('the salary of a department is for whoever does the salaries, not for who leads it', async () => {
  // Salma's job has “Production” in it, so an answer that went by the department asked about would
  // name her instead of Tahmina.
  company.add({ name: 'Salma Khatun', role: 'member', jobTitle: 'Production officer' })
  company.add({ name: 'Tahmina Begum', role: 'member', jobTitle: 'Payroll officer' })
  const told = await answer('tanvir', 'who do i ask about the salary of production?')
  expect(told.text).toContain('Tahmina Begum')
  expect(told.text).not.toContain('Salma')
})

test.each(["my guys' overtime this month", 'amar team er overtime koto ghonta holo'])(
  '“%s” isn’t answered with one’s own',
  async text => {
    expect((await answer('tanvir', text)).text).not.toContain('Your attendance')
  },
)

test.each([
  ['who is on night shift', 'You work'],
  ['salary advance ke ke nise', 'can be asked for'],
  ['need 3 sewing operators, put up a job post', 'No job is open'],
  ['kal ki amar chuti na kaj', 'Which kind of leave'],
])('“%s” isn’t answered as another question would be', async (text, wrong) => {
  const { text: told, ask } = await answer('ayesha', text)
  // The first question asked back is searched along with the text, as a wrong reading can show
  // there alone, such as “Which kind of leave”.
  expect(`${told}${ask?.questions[0]?.question}`).not.toContain(wrong)
})

test('a reminder is due on its day, wherever that stands, and on a Tuesday on the next one', async () => {
  const { events } = await runVexo(company, 'rafi', 'ছাদে খাওয়ার কথা মঙ্গলবার আমাকে মনে করিয়ে দিও')
  const told = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  expect(told).toContainEqual({ k: 'Due', v: 'Tue 8 Dec' })
})

test('after a question about who is there, “the store” is the department Stores', async () => {
  const { rpc } = company.as('ayesha')
  const stores = (await rpc('people.depts.save', { name: 'Stores', headId: '' })).at(-1)?.id ?? ''
  await rpc('people.depts.members', stores, [company.ids.lipi ?? ''])
  const { thread } = await runVexo(company, 'ayesha', 'who is on leave today?')
  // Both say “store”, while the department is “Stores”: where the word alone names no group,
  // groupAsked tries it with an s. The text given to expect tells which of the two failed.
  for (const text of ['ar store er?', 'and in the store?'])
    expect((await runVexo(company, 'ayesha', { thread, text })).reply.text, text).toContain('in Stores today')
})
