/*
 * Checks how hasty, half-finished or mixed-language sentences are understood, by running whole
 * conversations against one staffed company. The setup gives people job titles and adds an issue
 * and two notices that compete for the same words, such as “store”. Each test passes its sentences
 * to heard, which keeps them in one thread and returns the last answer as text to match. The
 * company is shared by all tests, while each call of heard starts a new thread.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { NoticeSave } from '../../model/notices/methods'
import { People } from '../people'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

// Tue 1 Dec 2026
let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rafi, lipi, nila } = company.ids
  company.inside(call => {
    call.records(People).change(rafi, { jobTitle: 'Store keeper' })
    call.records(People).change(lipi, { jobTitle: 'Store manager' })
    call.records(People).change(nila, { jobTitle: 'Night guard' })
  })
  const { rpc } = company.as('ayesha')
  const { id: teamId } = await rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  await rpc('projects.issue.save', { teamId, title: 'Sign the lease for the store', assigneeId: rafi })
  const notice: Omit<NoticeSave, 'title' | 'body'> = {
    ...{ kind: 'general', level: 'info', audience: { everyone: true }, startsAt: '', ackBy: '' },
    ...{
      endsAt: '2026-12-08T04:00:00.000Z',
      needsSign: false,
      sendEmail: false,
      pinned: false,
      eventAt: '',
      eventPlace: '',
      holidayDay: '',
    },
  }
  await rpc('notices.save', { ...notice, title: 'New rules for visitors', body: 'They sign in.' })
  // A minute later, so that Lunch is clearly the newest notice. An answer that just took the
  // latest one would then fail the test about the new rules.
  company.clock.now = new Date(company.clock.now.getTime() + 60_000)
  await rpc('notices.save', { ...notice, title: 'Lunch', body: 'On the roof.' })
})
afterAll(() => company.close())

/** Says one thing after the other: what the last answer says, asks and has on its cards */
async function heard(who: string, ...texts: string[]) {
  let thread: string | undefined
  let told: string[] = []
  for (const text of texts) {
    const run = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = run.thread
    const cards = run.events.flatMap(event =>
      event.t === 'confirm'
        ? [event.title, ...(event.args ?? []).flatMap(({ k, v }) => (k === 'Message' ? v : []))].join(' | ')
        : [],
    )
    const asked = run.reply.ask?.questions.flatMap(({ question, options }) => [
      question,
      ...options.map(({ label }) => label),
    ])
    // Replaced on each turn, so only the last answer is checked. Each card is a line like “Write
    // to Lipi | The fabric is late”, and each question and option has its own line, which is why
    // some patterns have to reach across line breaks.
    told = [run.reply.text, ...cards, ...(asked ?? [])]
  }
  return told.join('\n')
}

// On 1 December, 21 November is 10 days back and 21 December is 20 days ahead, so picking the
// nearest date would give the wrong month.
test.each([
  'do we work on the 21st?',
  'is the 21st a holiday?',
  '21 tarikh ki khola?',
  '২১ তারিখ কি কারখানা খোলা?',
  '21 tarikh ki chuti?',
  '২১ তারিখ অফিস খোলা?',
])('%s: the one to come, though the last one is nearer', async asked => {
  const told = await heard('rafi', asked)
  expect(told).toContain('21 Dec')
  expect(told).not.toContain('21 Nov')
})

test.each(['what are the new rules?', 'notun niyom ta ki', 'নতুন নিয়মটা কী?'])(
  '%s: the notice on rules, and not the newest',
  async asked => expect(await heard('rafi', asked)).toContain('New rules for visitors'),
)

// Rafi is store keeper and Lipi store manager, so “the store” fits both, and both must be named,
// in either order. The seeded issue also has “store” in its title, and “finished” must not close
// it.
test.each([
  'tell the store thread is finished',
  'thread is finished, tell the store',
  'store ke bolo suta shesh',
])('%s: they choose who reads it, and no work is done by that', async asked => {
  const told = await heard('tanvir', asked)
  expect(told).toMatch(/Rafi Islam(.|\n)*Lipi Akter|Lipi Akter(.|\n)*Rafi Islam/)
  expect(told).not.toMatch(/OPS-1|Done/)
})

// The lookahead covers the rest of the card's line after the bar: “Write to Nila | Guard to lock
// the gate” would fail, as the job title belongs to the reader and not to the message.
test('whoever is named by a job of two words reads neither of them', async () => {
  const told = await heard('tanvir', 'tell the night guard to lock the gate')
  expect(told).toMatch(/Write to Nila \| (?!.*guard).*lock the gate/i)
})

const LEAVE = 'i need leave from 14 to 16 december'

// In the first two conversations something else was said between the message to Lipi and the
// correction, so her card must stay. In the last one the correction follows her card directly and
// withdraws it. That case also proves that the phrase still occurs, without which the other two
// would pass for nothing.
test('what is put right is what was said last, and no card from before that', async () => {
  expect(await heard('rafi', 'tell lipi to check needle 4', LEAVE, 'no, 15 to 17')).not.toMatch(
    /took it away/,
  )
  expect(
    await heard('rafi', 'tell lipi to check needle 4', 'who is late today?', 'no, the trims'),
  ).not.toMatch(/took it away/)
  expect(await heard('rafi', 'tell lipi the fabric is late', 'no, the trims')).toMatch(/took it away/)
})

// The audit patterns start with a capital, as a message on a card does, so an answer that quotes
// the words in lower case still passes.
test.each([
  ["tell Lipi Tanvir's number", /^Tanvir's number/m],
  ['tell Lipi the date of the audit', /The date of the audit/],
  ['tell Lipi how the audit went', /How the audit went/],
])('%s: nobody wants just those words sent', async (asked, words) =>
  expect(await heard('tanvir', asked)).not.toMatch(words),
)

test('whoever covers for somebody is told for whom', async () => {
  expect(await heard('tanvir', 'add a task for Lipi to cover')).toContain('For whom, and on which day?')
})

// The question repeats the words as they were typed, “approve korte” included. The next turn then
// completes them: “approve” and “the trims” become one message, and the bar in the pattern ties it
// to the card.
test('whoever is told only to approve reads what, or it is asked', async () => {
  expect(await heard('rafi', 'tell tanvir to approve')).toContain('What is “approve” about?')
  expect(await heard('rafi', 'tanvir bhai ke bolo approve korte')).toContain('What is “approve korte” about?')
  expect(await heard('rafi', 'tell tanvir to approve', 'the trims')).toContain('| Approve the trims')
})

// After the no, “it” has nothing left to point to and is asked about. Without the no, the card
// about the fabric is still there, and the same sentence goes through as it stands.
test('nobody read a message that was refused', async () => {
  expect(await heard('rafi', 'tell lipi the fabric is late', 'no', 'tell lipi i need it')).toContain(
    'What is “it”?',
  )
  expect(await heard('rafi', 'tell lipi the fabric is late', 'tell lipi i need it')).toContain('| I need it')
})

test.each(['rafi needs needles', 'rafi er sui lagbe', 'রাফির সুই লাগবে'])(
  '%s: no course about them',
  async asked => expect(await heard('tanvir', asked)).not.toMatch(/course|Which/i),
)

// The dot stops at a line break, so only the first line counts. It must not say “You have”, and it
// needs a link whose label starts with a capital, such as a person's name. Bengali letters have no
// case, so the name must be in Latin letters even when the question isn't.
test.each(['apa kobe ashbe', 'আপা কবে আসবে', 'boss ashbe kobe', 'sir kothay'])(
  '%s: nobody calls themselves so',
  async asked => expect(await heard('rafi', asked)).toMatch(/^(?!.*\bYou have\b).*\[\p{Lu}/u),
)

test('how many came is no question about what waits', async () => {
  expect(await heard('ayesha', 'what needs me', 'how many came')).toMatch(/check-ins? today/)
})
