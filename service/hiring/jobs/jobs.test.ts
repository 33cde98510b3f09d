/*
 * Runs the job methods against a staffed test company, mostly through rpc as a named colleague, so
 * rights, checks and storage are tested together. The tests cover who may see and change a job,
 * what it needs to open, how its address behaves, and what happens when two people save at once.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany } from '../../testing'
import { aJob, openJob } from '../../testing-hiring'
import { jobAt } from './save-job'

let company: ReturnType<typeof openStaffedCompany>
// Each test gets its own company, so jobs, addresses and notifications of one can't show up in
// another.
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('a job is seen and changed by its hiring manager and those who run hiring, and by nobody else', async () => {
  const { id } = await openJob(company, company.ids.nila, { reviewers: [company.ids.rafi] })
  // Nila manages the job; the other two get in because they run hiring.
  for (const who of ['ayesha', 'farhana', 'nila'])
    expect(await company.as(who).rpc('hiring.job.get', id)).toMatchObject({ canEdit: true })
  // A reviewer finds the job in the list but can't edit it, and so can't pause it either.
  expect(await company.as('rafi').rpc('hiring.jobs')).toMatchObject([{ id, canEdit: false }])
  await expect(company.as('rafi').rpc('hiring.job.pause', id)).rejects.toMatchObject({ code: 'forbidden' })
  // Naming himself as manager doesn't let a reviewer begin a job.
  await expect(company.as('rafi').rpc('hiring.job.save', aJob(company.ids.rafi))).rejects.toMatchObject({
    code: 'forbidden',
  })
  // For somebody with no part in the job the list is empty instead of refused, while asking for
  // the job by its id fails.
  expect(await company.as('lipi').rpc('hiring.jobs')).toEqual([])
  await expect(company.as('lipi').rpc('hiring.job.get', id)).rejects.toThrow()
})

test('a job opens only once it has what applicants and reviewers need', async () => {
  const { rpc } = company.as('ayesha')
  // An empty title can be saved; it is publishing that names what is still to do.
  const { id } = await rpc('hiring.job.save', { id: '', title: '' })
  await expect(rpc('hiring.job.publish', id)).rejects.toThrow('Still to do: a job title.')
  // The reversed salaries are saved without complaint as well, and then stop the job from opening.
  await rpc('hiring.job.save', { ...aJob(company.ids.nila), id, salaryMin: 45_000, salaryMax: 30_000 })
  await expect(rpc('hiring.job.publish', id)).rejects.toThrow(
    'Still to do: a highest salary above the lowest.',
  )
  await rpc('hiring.job.save', {
    ...{ ...aJob(company.ids.nila), id, salaryMin: 30_000, salaryMax: 45_000 },
    closesOn: '2026-11-30',
  })
  await expect(rpc('hiring.job.publish', id)).rejects.toThrow('last day for applications is over')
  // One day later than the refused date is enough, which pins down that a job may still open on
  // its last day.
  await rpc('hiring.job.save', { ...aJob(company.ids.nila), id, closesOn: '2026-12-01' })
  const { status, url } = await rpc('hiring.job.publish', id)
  expect({ status, path: new URL(url).pathname }).toEqual({
    status: 'open',
    path: '/jobs/meghna-trading/sales-executive',
  })
})

test('the text of a job is no longer than its visitors can be shown at once', async () => {
  const { rpc } = company.as('ayesha')
  const { id } = await openJob(company, company.ids.nila)
  // Each paragraph counts as two parts, itself and its text. So 1000 paragraphs make 2000 parts,
  // below the limit of 3000, and 2000 paragraphs make 4000, above it.
  const paragraph = { type: 'paragraph', content: [{ type: 'text', text: 'a' }] }
  const save = (paragraphs: number) =>
    rpc('hiring.job.save', {
      ...{ ...aJob(company.ids.nila), id },
      aboutDoc: { type: 'doc', content: Array.from({ length: paragraphs }, () => paragraph) },
    })
  expect(await save(1000)).toHaveProperty('id', id)
  await expect(save(2000)).rejects.toThrow('too long')
})

test("two people's changes to one job don't overwrite each other", async () => {
  const job = await openJob(company, company.ids.nila)
  await company.as('nila').rpc('hiring.job.save', { id: job.id, rev: job.rev, title: 'Area Sales Executive' })
  // Farhana still sends the rev from before Nila's save, so hers is refused as stale instead of
  // replacing the new title.
  await expect(
    company.as('farhana').rpc('hiring.job.save', { id: job.id, rev: job.rev, title: 'Seller' }),
  ).rejects.toMatchObject({ code: 'stale' })
})

test('an address follows the title until the job opens or somebody chooses one', async () => {
  const { rpc } = company.as('ayesha')
  const { id } = await rpc('hiring.job.save', { id: '', title: '' })
  // The slug is sent only when a test step gives one; otherwise the save leaves the address to
  // follow its own rules.
  const save = async (title: string, slug?: string) =>
    (await rpc('hiring.job.save', { ...aJob(company.ids.nila), id, title, ...(slug && { slug }) })).slug
  expect(await save('Store Keeper')).toBe('store-keeper')
  expect(await save('Store Keeper', 'store')).toBe('store')
  // Once “store” was chosen, a new title no longer moves the address.
  expect(await save('Cook')).toBe('store')
  expect(await save('Cook', 'cook')).toBe('cook')
  const other = await rpc('hiring.job.save', { id: '', title: 'Store' })
  // The first job gave up “store” before it ever opened, so the address is free for another job.
  expect(other.slug).toBe('store')
  await rpc('hiring.job.publish', id)
  expect(await save('Head Cook')).toBe('cook')
})

test('whoever is to hire for a new job hears of it, also of a copy', async () => {
  const { id } = await company.as('ayesha').rpc('hiring.job.save', aJob(company.ids.nila))
  // The copy keeps Nila as its manager, so she is told a second time, in the same words.
  await company.as('farhana').rpc('hiring.job.duplicate', id)
  const { items } = await company.as('nila').rpc('notify.list')
  expect(items.map(({ text }) => text)).toEqual(
    Array(2).fill('You are now the hiring manager for Sales Executive'),
  )
})

test('a renamed address still leads to its job, and is no other job’s', async () => {
  const { rpc } = company.as('ayesha')
  const { id, slug } = await openJob(company, company.ids.nila)
  await rpc('hiring.job.save', { id, title: 'Sales Executive', slug: 'sales' })
  const other = await openJob(company, company.ids.nila)
  // Both jobs start from the same title, but the first one's former address stays taken, so the
  // second gets another.
  expect(other.slug).not.toBe(slug)
  // Asking for the former address outright is refused too.
  await expect(rpc('hiring.job.save', { id: other.id, title: 'Other', slug })).rejects.toThrow('link name')
  company.inside(call => {
    // The old address and the new one both lead to the first job.
    expect([slug, 'sales'].map(one => jobAt(call, one)?.id)).toEqual([id, id])
  })
})
