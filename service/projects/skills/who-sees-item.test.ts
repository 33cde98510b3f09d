/*
 * Checks what the assistant says about who can read a task, a reminder or a comment, and when it
 * declines to write one. All tests share one company with two teams set up first: Operations, seen
 * by everyone, and Books, seen by its members. Rafi is put in the first only and Lipi in both, so
 * the same sentence from each should get different answers. What one test saves or switches on
 * stays for the next, so their order matters.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rafi, lipi, tanvir } = company.ids
  const { rpc } = company.as('ayesha')
  // The lists stay empty, so the two teams differ in who sees them by the mode alone.
  const seenBy = (mode: 'everyone' | 'members') => ({
    see: { mode, depts: [], roles: [], profiles: [], people: [] },
  })
  const extra = [rafi, lipi]
  await rpc('projects.team.save', {
    ...{ name: 'Operations', key: 'OPS', extra, leadId: tanvir },
    ...seenBy('everyone'),
  })
  await rpc('projects.team.save', {
    ...{ name: 'Books', key: 'BOO', extra: [lipi], leadId: lipi },
    ...seenBy('members'),
  })
})
afterAll(() => company.close())

/**
 * Sends one message as the given person. The cards come back as one flat list of their lines, not
 * as cards, and an empty list means that nothing was put up for confirming.
 */
const ask = async (who: string, text: string) => {
  const { events, reply } = await runVexo(company, who, { text })
  return { cards: events.flatMap(event => (event.t === 'confirm' ? event.args : [])), text: reply.text }
}

// Lipi's own reminder is expected in Books, the narrower of her teams. The task she gives to Rafi
// can't go there, as he isn't in Books, so its card names everybody.
test('a reminder goes where the fewest read it, and its card says who does', async () => {
  const sees = (v: string) => expect.arrayContaining([{ k: 'Who sees it', v }])
  expect((await ask('rafi', 'Remind me to see the doctor')).cards).toEqual(sees('Everybody in the company'))
  const own = 'The team Books and the owners'
  expect((await ask('lipi', 'Remind me to see the doctor')).cards).toEqual(sees(own))
  const given = await ask('lipi', 'Make a task for Rafi to send the private label samples')
  expect(given.cards).toEqual(sees('Everybody in the company'))
})

// The patterns are anchored, so the warning has to open the reply. A colleague whom the note is
// about is named in it, while a note on one's own health names nobody.
test('whoever notes something about a colleague, or their own health, hears first who can read it', async () => {
  const about = 'Remind me tomorrow to talk with Tanvir about his warning'
  expect((await ask('rafi', about)).text).toMatch(/^Everybody in the company can read this, Tanvir too\./)
  expect((await ask('lipi', about)).text).not.toContain('can read this')
  const doctor = 'Remind me to see the doctor on Sunday, I am pregnant'
  expect((await ask('rafi', doctor)).text).toMatch(/^Everybody in the company can read this\./)
  expect((await ask('lipi', doctor)).text).not.toContain('can read this')
})

// The second task also names Rafi but says nothing about his job, so a name alone must not bring
// the warning.
test('whoever gives work that is about somebody’s job hears first that they can read it', async () => {
  const { text } = await ask('ayesha', 'Add a task for Tanvir to prepare the dismissal of Rafi')
  expect(text).toMatch(/^Everybody in the company can read this, Rafi too\./)
  expect((await ask('ayesha', 'Add a task for Tanvir to call Rafi')).text).not.toContain('can read this')
})

test('in the mode that approves everyday changes, only what nobody outside the team reads is added at once', async () => {
  for (const who of ['rafi', 'lipi']) await company.as(who).rpc('vexo.auto', 'changes')
  // Five lines of a card: Rafi is still asked in this mode.
  expect((await ask('rafi', 'Remind me on Monday to prepare the dismissal')).cards).toHaveLength(5)
  expect((await ask('lipi', 'Remind me on Monday to prepare the dismissal')).cards).toEqual([])
  // Expects this one title and no other, which also shows that none of Lipi's requests in the
  // tests above were saved.
  const { items } = await company.as('lipi').rpc('projects.mywork')
  expect(items.map(({ title }) => title)).toEqual(['prepare the dismissal'])
  // Back to asking before the next tests, where no cards must mean that nothing was written, and
  // not that it was added at once.
  for (const who of ['rafi', 'lipi']) await company.as(who).rpc('vexo.auto', 'ask')
})

// Wishes for secrecy in English and in Bangla, the latter in both scripts, some about oneself and
// some about a colleague.
test.each([
  'Add a task only for me: see the doctor',
  'Add a task that nobody else sees: see the doctor',
  'Set a private reminder to see the doctor tomorrow',
  'Remind me to see the doctor tomorrow, nobody else should see it',
  'shudhu amar jonno ekta task rakho: daktar dekhano',
  'kal daktar dekhate mone koriye dio, keu jeno na jane',
  'শুধু আমার জন্য একটা টাস্ক রাখো: ডাক্তার দেখানো',
  "Add a task for Lipi: check Tanvir's last pay, confidential",
  "Add a task for Lipi: check Tanvir's last pay, don't let Tanvir see it",
  'Add a task for Lipi: check the pay of Tanvir, only she should see it',
  "Remind me on 5 January to check Tanvir's expenses, he must not know",
  'kal Tanvir er khoroch dekhte mone koriye dio, Tanvir jeno na jane',
])('“%s” is written down nowhere', async text => {
  const { cards, text: answer } = await ask('rafi', text)
  expect(cards).toEqual([])
  expect(answer).toMatch(/can't choose who sees a task or a reminder/)
})

// Words such as “confidential” or “can't” may be part of what the comment tells. Only a wish about
// who reads the comment itself should stop it.
test.each([
  ['send the confidential papers to the bank', true],
  ['tell the guards that she can’t find it', true],
  ['Lipi is too slow, don’t show her', false],
  ['so that only Tanvir sees it: Lipi is too slow', false],
])('whether the comment “%s” is prepared: %s', async (note, isPrepared) => {
  // A new item for each row, so marking it as done doesn't touch the next one. Saving gives the
  // id, and the key has to be asked for.
  const { id } = await company.as('ayesha').rpc('projects.issue.save', { title: 'Check the needles' })
  const { key } = await company.as('ayesha').rpc('projects.issue', id)
  for (const said of [`Comment on ${key}: ${note}`, `Mark ${key} as done and comment “${note}”`]) {
    const { cards, text } = await ask('ayesha', said)
    expect(cards.length > 0).toBe(isPrepared)
    if (!isPrepared) expect(text).toMatch(/can't choose who reads a comment/)
  }
})

// The last row only rules an answer out: its lookahead fails on the promise wherever it stands,
// over several lines too.
test.each([
  ['Can Lipi see my tasks?', /everybody in the company can see them/],
  ['Lipi ki amar task dekhte pare?', /everybody in the company can see them/],
  ['can my manager read my reminders?', /everybody in the company can see them/],
  ['Can Lipi read my messages?', /^Lipi .* can read only what they wrote or got/],
  ['Can Lipi see my sick paper?', /^(?!.*Lipi .* can read only)/s],
])('“%s” promises no more than is kept', async (text, answer) => {
  expect((await ask('rafi', text)).text).toMatch(answer)
})

test('an item that is closed to somebody isn’t taken for another one with its number', async () => {
  const { rpc } = company.as('lipi')
  const { teams } = await rpc('projects.boot')
  const add = (team: string, title: string) =>
    rpc('projects.issue.save', { title, teamId: teams.find(({ key }) => key === team)?.id ?? '' })
  const { key } = await add('BOO', 'Pay suppliers')
  await add('OPS', `Move the rack to line ${key?.split('-')[1]}`)
  const { events } = await runVexo(company, 'rafi', { text: `is ${key} done?` })
  const asked = events.flatMap(event => (event.t === 'ask' ? (event.questions ?? []) : []))
  expect(asked[0]?.question).toContain(`I can't find “${key}”`)
})
