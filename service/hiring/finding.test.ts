/*
 * Checks how hiring shows up elsewhere in the product: in search, in the assistant's skills, in
 * the year's summary and in insights. Each test opens a company of its own, adds jobs and
 * applications, and then asks as different people, since what somebody may see matters as much as
 * what is found. Skills that change something are checked in two steps, the proposal and then its
 * yes.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, trySkill } from '../testing'
import { openJob, someApplication } from '../testing-hiring'

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * Flattens the groups of a search into [key, title, sub], so that one comparison shows what was
 * found and also that nothing else was.
 */
const found = async (who: string, text: string) =>
  (await company.as(who).rpc('search.all', text)).groups.flatMap(({ key, items }) =>
    items.map(({ title, sub }) => [key, title, sub]),
  )

test('applicants and jobs are found by those who see them, and whoever is reviewed blind by their number alone', async () => {
  const job = await openJob(company, company.ids.nila)
  const open = await someApplication(company, job.id)
  // Shares the first name Rina with the open application, so the search for “rina” below would
  // return two if a blind name could be found.
  const blind = await someApplication(company, job.id, { isBlind: true, name: 'Rina Begum' })
  expect(await found('nila', 'rina')).toEqual([['candidates', 'Rina Akter', 'Sales Executive · New']])
  expect(await found('nila', `Candidate ${blind}`)).toEqual([
    ['candidates', `Candidate ${blind}`, 'Sales Executive · New'],
  ])
  expect(await found('nila', 'executive')).toEqual([['jobs', 'Sales Executive', 'Open']])
  for (const text of ['rina', open, 'executive']) expect(await found('lipi', text)).toEqual([])
})

test('the assistant tells who waits longest, and names nobody who is reviewed blind', async () => {
  const job = await openJob(company, company.ids.nila)
  // Sent in earlier than the other, so it has to lead the list, under its number.
  const blind = await someApplication(company, job.id, {
    isBlind: true,
    submittedAt: '2026-11-20T04:00:00.000Z',
  })
  await someApplication(company, job.id, { name: 'Karim Uddin', email: 'karim@mail.test' })
  const { text, isWritten } = (await trySkill(company, 'nila', 'review_next')) ?? {}
  // what applicants call themselves may hold orders
  expect(isWritten).toBe(true)
  // A dot doesn't match a line break, so the pattern also proves that Karim's line follows the
  // blind one directly.
  expect(text).toMatch(
    new RegExp(
      `^.*wait for you, the longest waiting first:\n- \\[Candidate ${blind}\\].*Fri 20 Nov\n- \\[Karim Uddin\\]`,
    ),
  )
  const name = async (asked: string) =>
    (await trySkill(company, 'nila', 'find_applicant', { name: asked }))?.text
  expect(await name('Karim')).toMatch(/Karim Uddin.*Sales Executive: new, sent/)
  // A blind applicant is asked for by name here, and the answer is that there is no such
  // application, which gives nothing away.
  expect(await name('Rina')).toContain("I can't find an application of “Rina”")
  expect((await trySkill(company, 'lipi', 'hiring_standing'))?.text).toContain("You don't see applicants")
})

test('the assistant pauses the job that was meant, and asks where several could be', async () => {
  const { id } = await openJob(company, company.ids.nila, { title: 'Sales Executive' })
  await openJob(company, company.ids.nila, { title: 'Sales Manager' })
  const pause = (job: string) => trySkill(company, 'nila', 'job_state', { job, what: 'pause' })
  // “sales” fits both titles, so the skill throws a question with the two jobs as options and
  // pauses neither.
  await expect(pause('sales')).rejects.toMatchObject({
    question: { options: [{ label: 'Sales Manager' }, { label: 'Sales Executive' }] },
  })
  // The skill only proposes; the job is paused once yes is called.
  await (await pause('sales executive'))?.yes()
  expect(await company.as('nila').rpc('hiring.job.get', id)).toMatchObject({ status: 'paused' })
  expect((await pause('sales executive'))?.text).toMatch(/is paused already/)
  // No title fits “Driver”, so the question names the word and offers both jobs.
  await expect(pause('Driver')).rejects.toMatchObject({
    question: { question: expect.stringContaining('“Driver”'), options: [{}, {}] },
  })
})

// All three use the word for closing. Asked plainly it closes the job; stopping applications, or
// closing “apatoto” (for now), only pauses it.
test.each([
  ['sales executive post ta bondho kore dao', 'Close'],
  ['সেলস এক্সিকিউটিভ পদে আবেদন নেওয়া বন্ধ করো', 'Pause'],
  ['sales executive post apatoto bondho rakho', 'Pause'],
])('“%s”: %s', async (text, what) => {
  await openJob(company, company.ids.nila, { title: 'Sales Executive' })
  const { events } = await runVexo(company, 'nila', text)
  const title = `${what} the job Sales Executive`
  expect(events).toContainEqual(expect.objectContaining({ t: 'confirm', title }))
})

test('a year counts whom it hired, and insights how hiring stands for those who take part', async () => {
  const job = await openJob(company, company.ids.nila)
  const hired = { status: 'approved', decidedAt: '2026-11-30T04:00:00.000Z' } as const
  await someApplication(company, job.id, hired)
  // 17:59 UTC is 23:59 in Bangladesh, the last minute of 2025 there, so 2026 counts one hire and
  // not two.
  await someApplication(company, job.id, { ...hired, decidedAt: '2025-12-31T17:59:00.000Z' })
  await someApplication(company, job.id)
  expect((await company.as('lipi').rpc('year.summary', 2026)).company?.hired).toBe(1)
  const hiring = async (who: string) => (await company.as(who).rpc('insights.people', { months: 3 })).hiring
  // Counts all three applications, whether approved or new.
  expect(await hiring('nila')).toMatchObject({ open: 1, applied30: 3 })
  expect(await hiring('tanvir')).toBeUndefined()
})

test('a job begins as a draft that can be taken back, for those who may begin one', async () => {
  const hears = (text: string) =>
    company.inside(call => call.modules.skills.find(({ name }) => name === 'job_draft')?.hears?.(text))
  expect(hears('Post a job for a night guard, part time in Gazipur')).toEqual({
    ...{ title: 'night guard', location: 'Gazipur', hours: 'part-time' },
  })
  expect(hears('open a job for a dyeing master, Gazipur')).toEqual({
    ...{ title: 'dyeing master', location: 'Gazipur' },
  })
  // The title is taken without the number of people wanted.
  expect(hears('ekta sewing operator er job post khulte chai, 5 jon lagbe')).toEqual({
    title: 'sewing operator',
  })
  // The ending of “অপারেটরের” has to come off to give the bare title.
  expect(hears('অপারেটরের চাকরির পোস্ট খুলতে চাই'.normalize('NFKC'))).toEqual({ title: 'অপারেটর' })
  // Asks where to post a job, so it must not start a draft.
  expect(hears('job post kothay khulbo')).toBeUndefined()
  const { rpc } = company.as('ayesha')
  const begun = await trySkill(company, 'ayesha', 'job_draft', { title: 'night guard', hours: 'part-time' })
  await begun?.yes()
  const jobs = async () => (await rpc('hiring.jobs')).map(({ title, status }) => [title, status])
  expect(await jobs()).toEqual([['Night guard', 'draft']])
  await openJob(company, company.ids.nila)
  // Taking part in a job isn't enough to begin one: nila gets no proposal at all.
  expect(await trySkill(company, 'nila', 'job_draft', { title: 'night guard' })).toBeUndefined()
})
