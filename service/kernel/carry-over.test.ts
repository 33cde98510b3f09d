/*
 * Checks when saved data moves from the `-wal` file beside a company's database into the database
 * itself. Both tests write straight to the database and use the crew only to mark the company as
 * written or at work. They share one company, and the second needs the table that the first
 * creates.
 */
import { statSync } from 'node:fs'
import { join } from 'node:path'
import { setTimeout as pause } from 'node:timers/promises'
import { afterAll, afterEach, expect, test, vi } from 'vitest'
import { openTestCompany } from '../testing'
import { carryingOver } from './carry-over'
import { type Crew, crewOfOne } from './crew'

const company = openTestCompany()
const crew = carryingOver(crewOfOne(company.office))
afterEach(() => void vi.restoreAllMocks())
afterAll(async () => {
  await crew.close()
  company.close()
})

const { db, folder } = company.office.companies.need(company.number)
const sizeOf = (file: string) => statSync(join(folder, file)).size
const write = (rows: number) =>
  db.transaction(() => {
    for (let row = 0; row < rows; row++) db.run('INSERT INTO much VALUES (?)', 'x'.repeat(1000))
  })
const asked = { company: company.number, session: '', now: 0 }

test('whoever saves much doesn’t wait until it is carried over into the file, and nobody else has to save first', async () => {
  const before = sizeOf('company.db')
  db.script('CREATE TABLE much (text TEXT)')
  write(6000)
  expect(sizeOf('company.db')).toBe(before)

  // What is asked here doesn't matter: `changes` alone marks the company for the next round, at
  // most half a second later.
  await crew.ask('areaVersions', asked, { changes: company.number })
  await vi.waitFor(() => expect(sizeOf('company.db')).toBeGreaterThan(before + 6_000_000), {
    timeout: 20_000,
  })

  // nor does whoever saves next give its room back
  write(1)
  expect(sizeOf('company.db-wal')).toBeGreaterThan(6_000_000)
  // A minute ahead is past the ten seconds of quiet after which the file beside is cut off.
  const later = Date.now() + 60_000
  vi.spyOn(Date, 'now').mockReturnValue(later)
  await vi.waitFor(() => expect(sizeOf('company.db-wal')).toBe(0), { timeout: 20_000 })
})

test('what long work writes is carried over before it ends', async () => {
  const one = crewOfOne(company.office)
  const ask = ((name, ...rest) =>
    name === 'carryOver' ? one.ask(name, ...rest) : new Promise(() => {})) as Crew['ask']
  const busy = carryingOver({ ...one, ask })
  void busy.ask('areaVersions', asked, { reads: company.number, long: true })
  // Longer than one round, so the mark that `ask` left is used up before the write; only the
  // unfinished work can bring the company up again.
  await pause(600)
  const before = sizeOf('company.db')
  write(6000)
  await vi.waitFor(() => expect(sizeOf('company.db')).toBeGreaterThan(before + 6_000_000), {
    timeout: 5_000,
  })
  await busy.close()
})
