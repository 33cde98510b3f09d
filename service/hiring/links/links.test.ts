/*
 * Follows one link through its life by rpc: made, listed after its job got another address,
 * refused to a colleague, stopped and started again. Each test gets a company of its own, closed
 * afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany } from '../../testing'
import { openJob } from '../../testing-hiring'

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('a link counts who came through it, and still leads to its job once that has another address', async () => {
  const { rpc } = company.as('nila')
  const job = await openJob(company, company.ids.nila)
  const link = await rpc('hiring.link.create', job.id, 'facebook', ' Boosted post ', 500, { hide: ['how'] })
  expect(link).toMatchObject({ label: 'Boosted post', spend: 500, hide: ['how'], applicants: 0, views: 0 })
  // The link keeps the path it was made with, so its url must come out the same under the new
  // slug.
  await rpc('hiring.job.save', { id: job.id, title: job.title, slug: 'renamed' })
  expect(await rpc('hiring.links', job.id)).toMatchObject([{ url: link.url }])

  await expect(company.as('rafi').rpc('hiring.link.update', link.id, { spend: 0 })).rejects.toThrow()
  // The same call twice, since archiving flips what is stored.
  expect(await rpc('hiring.link.archive', link.id)).toMatchObject({ archived: true })
  expect(await rpc('hiring.link.archive', link.id)).toMatchObject({ archived: false })
})
