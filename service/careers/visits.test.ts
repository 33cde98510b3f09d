import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { crewOfOne } from '../kernel/crew'
import { createService } from '../kernel/server'
import { openStaffedCompany } from '../testing'
import { openJob } from '../testing-hiring'

let company: ReturnType<typeof openStaffedCompany>
let service: ReturnType<typeof createService>
beforeEach(async () => {
  company = openStaffedCompany()
  const { office, clock } = company
  const now = () => clock.now.getTime()
  const { modules, settings } = office
  service = createService({ crew: crewOfOne(office), modules, client: '', settings, now })
  await new Promise<void>(resolve => service.server.listen(0, resolve))
})
afterEach(() => company.close())

test('strangers who look at a job wait for nobody who saves, and each of them counts', async () => {
  const { slug, id } = await openJob(company, company.ids.nila)
  const { rpc } = company.as('nila')
  const { id: link } = await rpc('hiring.link.create', id, 'facebook', '', 0, { hide: [] })
  const { port } = service.server.address() as AddressInfo
  const look = async (source = '') => {
    const args = ['meghna-trading', slug, source]
    const body = JSON.stringify({ t: '', fn: 'cand.job', args })
    const answer = await fetch(`http://localhost:${port}/api`, { method: 'POST', body })
    expect(await answer.json()).toMatchObject({ ok: true, data: { job: { slug } } })
  }
  const saving = company.inside(call => call.company.db.openMoment())
  saving.script('COMMIT; BEGIN IMMEDIATE')
  for (const source of ['', link, 'nonsense', link, link]) await look(source)
  saving.script('COMMIT')
  saving.close()
  await service.close()

  expect(await rpc('hiring.jobs')).toMatchObject([{ views: 5 }])
  expect(await rpc('hiring.links', id)).toMatchObject([{ views: 3 }])
})
