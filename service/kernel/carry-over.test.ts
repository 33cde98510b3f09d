import { statSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { openTestCompany } from '../testing'
import { carryingOver } from './carry-over'
import { crewOfOne } from './crew'

const company = openTestCompany()
const crew = carryingOver(crewOfOne(company.office))
afterEach(async () => {
  await crew.close()
  company.close()
})

test('whoever saves much doesn’t wait until it is carried over into the file, and nobody else has to save first', async () => {
  const { db, folder } = company.office.companies.need(company.number)
  const size = () => statSync(join(folder, 'company.db')).size
  const before = size()
  db.script('CREATE TABLE much (text TEXT)')
  db.transaction(() => {
    for (let row = 0; row < 6000; row++) db.run('INSERT INTO much VALUES (?)', 'x'.repeat(1000))
  })
  expect(size()).toBe(before)

  await crew.ask(
    'areaVersions',
    { company: company.number, session: '', now: 0 },
    { changes: company.number },
  )
  await vi.waitFor(() => expect(size()).toBeGreaterThan(before + 6_000_000), { timeout: 20_000 })
})
