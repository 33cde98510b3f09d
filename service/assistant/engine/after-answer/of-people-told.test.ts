/*
 * Checks that a question about “them” is answered for the people in the list told before, and that
 * a whole question goes back to everybody. Three people in the setup have leave on the same day,
 * but only one of them reports to Tanvir, so a reply that forgets the list shows at once. lastOf
 * keeps one thread through all its questions and returns the last reply's text.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  // She reports to Tanvir but gets no leave below, so she is counted among “those 2” without being
  // on leave.
  company.add({ name: 'Moriom Akter', role: 'member', managerId: company.ids.tanvir })
  const { rpc } = company.as('ayesha')
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  // “Tomorrow” in the questions has to fall on this date.
  const tomorrow = { start: '2026-12-02', end: '2026-12-02', half: 'none', reason: '' } as const
  const anika = company.add({ name: 'Anika Das', role: 'member', jobTitle: 'Sales executive' })
  for (const personId of [company.ids.rafi, company.ids.lipi, anika.id])
    await rpc('time.leave.request', { ...tomorrow, typeId, personId })
})
afterAll(() => company.close())

async function lastOf(questions: string[]) {
  let thread: string | undefined
  let text = ''
  for (const question of questions) {
    const run = await runVexo(company, 'ayesha', { text: question, ...(thread && { thread }) })
    thread = run.thread
    text = run.reply.text
  }
  return text
}

// Each row wraps its list once more, since test.each would otherwise spread the questions over
// separate parameters. The last row makes sure that “thanks” in between does not lose the people.
test.each([
  [['how many of them are on leave tomorrow?']],
  [['are any of them on leave tomorrow']],
  [['oder moddhe kal ke ke chutite']],
  [['তাদের মধ্যে কাল কে কে ছুটিতে']],
  [['oder moddhe kal keu chutite naki']],
  [['oder keu ki kal chutite']],
  [['ওদের মধ্যে কেউ কাল ছুটিতে নাকি']],
  [['how many of them are late today?', 'thanks', 'and which of them are on leave tomorrow?']],
])('after “who reports to Tanvir?”, %j tells of those alone', async questions => {
  const text = await lastOf(['who reports to Tanvir?', ...questions])
  expect(text).toContain('among those 2')
  expect(text).toContain('Rafi Islam')
  expect(text).not.toContain('Lipi Akter')
})

test('of those who were told it says who is in a team, and owns what it only knows of everybody', async () => {
  const onLeave = 'who is on leave tomorrow?'
  // Moriom is in the team but not on leave, so her name would mean that the whole team was told.
  expect(await lastOf([onLeave, 'how many of them are in my team?'])).not.toContain('Moriom')
  expect(await lastOf([onLeave, 'how many of them are women?'])).toMatch(/^I can only tell this of all/)
})

test('a whole question after that is about everybody again', async () => {
  const asked = [
    'who reports to Tanvir?',
    'which of them are on leave tomorrow?',
    'who is on leave tomorrow?',
  ]
  // Lipi does not report to Tanvir, so she can only come back once the earlier list no longer
  // counts.
  expect(await lastOf(asked)).toContain('Lipi Akter')
})

test.each(['how many of them from sales?', 'tader moddhe sales er koyjon', 'তাদের মধ্যে সেলসের কয়জন'])(
  '“%s” after a list asks for people, and not for what was sold',
  async question => {
    expect(await lastOf(['who is on leave tomorrow?', question])).toMatch(
      /^1 person among those 3 is in sales: Anika Das/i,
    )
  },
)

test('a second department is asked the same as the first, and those who left count where they worked', async () => {
  const work = { role: 'member', status: 'Left', lastDay: '2026-10-15' } as const
  company.add({ name: 'Jubayer Alam', jobTitle: 'Cutter', ...work })
  company.add({ name: 'Parul Begum', jobTitle: 'Sewing operator', ...work })
  const text = await lastOf(['how many people left in sewing this year, and in cutting?'])
  // The s flag lets the pattern run across lines, and it wants each name under its own department,
  // sewing first.
  expect(text).toMatch(/in sewing left this year:.*Parul.*in cutting left this year:.*Jubayer/s)
})
