/*
 * Checks that Vexo takes from a request what was asked and adds nothing from the talk around it.
 * `say` sends texts through one conversation and returns the last reply, its questions and the
 * details of its cards as one string, in which the tests look for what must or must not be there.
 * The hours and starting dates set up beforehand are what the questions about attendance and
 * anniversaries draw on.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  // In December 2026 Mita completes one year and Babul six, so a question about three years finds
  // neither.
  company.add({ name: 'Mita Das', role: 'member', startDate: '2025-12-10' })
  company.add({ name: 'Babul Miah', role: 'member', startDate: '2020-12-12' })
  const ayesha = company.as('ayesha')
  await ayesha.rpc('time.settings.save', { attendanceOn: true })
  for (const day of ['2026-11-29', '2026-11-30'])
    await ayesha.rpc('time.attendance.edit', company.ids.lipi, day, '09:00', '18:00', 'The clock was wrong')
})
afterAll(() => company.close())

/** What comes of the last of these: what is said, asked and stands on the cards */
async function say(...texts: string[]) {
  let thread: string | undefined
  let told = ''
  for (const text of texts) {
    const run = await runVexo(company, 'ayesha', { ...(thread && { thread }), text })
    thread = run.thread
    const cards = run.events.flatMap(event =>
      event.t === 'confirm' ? (event.args ?? []).map(({ k, v }) => `${k}: ${v}`) : [],
    )
    const asks = (run.reply.ask?.questions ?? []).map(({ question }) => question)
    // Overwritten by each text, so earlier replies can't satisfy a check.
    told = [run.reply.text, ...asks, ...cards].join('\n')
  }
  return told
}

test.each(['tell her to check the fabric rolls', 'ওকে বলো কাপড়ের রোলগুলো চেক করতে'])(
  'after her hours of two days, “%s” goes without them',
  async order => {
    const told = await say('when did lipi come yesterday?', 'and on 29 november?', order)
    expect(told).toMatch(/Message: (?:Check the fabric rolls|কাপড়ের রোলগুলো চেক)/)
  },
)

test.each([
  ['the yarn is due on sunday, put it on my list', 'the yarn'],
  ['রোববার সুতার হিসাব দিতে হবে, আমার কাজের লিস্টে তুলে রাখেন', 'সুতার হিসাব দিতে হবে'],
  ['robibar hishab dite hobe, amar liste likhe rakho', 'hishab dite hobe'],
])('“%s” puts on the list what is to be done', async (text, item) => {
  const told = await say(text)
  // Some Bangla letters can be written as one code point or as two, so both sides are normalized
  // before they are compared.
  expect(told.normalize('NFKC')).toContain(`Item: ${item}`.normalize('NFKC'))
  // The Sunday meant is 6 December 2026.
  expect(told).toMatch(/Due: .*6 Dec/)
})

test('a reminder “10 min before” is of the meeting that others were just told of', async () => {
  expect(await say('tell rafi meeting at 4 in my office', 'and remind me 10 min before')).toContain(
    'Item: 15:50, 10 minutes before: Meeting at 4 in my office',
  )
})

test.each([
  ["rafi's kid is sick, he needs leave today, put it down", true],
  ['rafi is sick today, put it down', false],
])('“%s” leaves the kind of leave open: %s', async (text, isOpen) => {
  const told = await say(text)
  // Exactly one of the two may hold: either the kind is asked, or the sickness named as the
  // person's own settles it.
  expect([told.includes('Which kind of leave?'), told.includes('Kind: Sick leave')]).toEqual([
    isOpen,
    !isOpen,
  ])
})

test.each([
  ['who completes one year with us this month?', ['Mita Das']],
  ['এ মাসে কার কার চাকরির ৬ বছর পূর্ণ হচ্ছে?', ['Babul Miah']],
  ['whose work anniversary is this month?', ['Mita Das', 'Babul Miah']],
  ['who completes 3 years this month?', []],
])('“%s” tells of those alone', async (text, names) => {
  const told = await say(text)
  // Leaves off the first letter and the ending, to fit a capital as well as the plural.
  expect(told).toContain('nniversar')
  // Names come out in the order of this list, so rows must put Mita before Babul.
  expect(['Mita Das', 'Babul Miah'].filter(name => told.includes(name))).toEqual(names)
})
