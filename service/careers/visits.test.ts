/*
 * Looks at a job over HTTP while another connection holds the database, and checks that the looks
 * are answered at once and counted later.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openDoors, openStaffedCompany } from '../testing'
import { openJob } from '../testing-hiring'

let company: ReturnType<typeof openStaffedCompany>
let doors: Awaited<ReturnType<typeof openDoors>>
beforeEach(async () => {
  company = openStaffedCompany()
  doors = await openDoors(company)
})
afterEach(() => company.close())

test('strangers who look at a job wait for nobody who saves, and each of them counts', async () => {
  const { slug, id } = await openJob(company, company.ids.nila)
  const { rpc } = company.as('nila')
  const { id: link } = await rpc('hiring.link.create', id, 'facebook', '', 0, { hide: [] })
  const look = async (source = '') => {
    const args = ['meghna-trading', slug, source]
    const body = JSON.stringify({ t: '', fn: 'cand.job', args })
    const answer = await fetch(`${doors.origin}/api`, { method: 'POST', body })
    expect(await answer.json()).toMatchObject({ ok: true, data: { job: { slug } } })
  }
  const saving = company.inside(call => call.company.db.openMoment())
  // Ends the transaction that is open and takes SQLite's write lock, so anything that had to write
  // before answering would be stuck until the commit below.
  saving.script('COMMIT; BEGIN IMMEDIATE')
  for (const source of ['', link, 'nonsense', link, link]) await look(source)
  saving.script('COMMIT')
  saving.close()
  // Closed before the counts are read, so that looks still being held are written down.
  await doors.close()

  // All five looks count for the job, and the three that came by the link for the link; 'nonsense'
  // counts for the job alone.
  expect(await rpc('hiring.jobs')).toMatchObject([{ views: 5 }])
  expect(await rpc('hiring.links', id)).toMatchObject([{ views: 3 }])
})
