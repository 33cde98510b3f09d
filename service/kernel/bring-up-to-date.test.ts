/*
 * Checks that a company whose database bears an older version number stays away until it is
 * brought up to date, and how several take their turns at that. Before each test a job is put in
 * company 1, its version is set back and all companies are closed. The first two tests go through
 * the office's own companies, the last hands `bringUpToDate` a pretended crew and fake time.
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openTestCompany, outcome, type TestCompany } from '../testing'
import { bringUpToDate } from './bring-up-to-date'
import { job } from './job'

const ring = job<null>('test.ring', { run: call => void call.company.count('rung') })

let company: TestCompany
let ayesha: ReturnType<TestCompany['as']>
beforeEach(() => {
  company = openTestCompany({ more: [{ name: 'test', methods: {}, jobs: [ring] }] })
  ayesha = company.as('ayesha')
  const { office } = company
  company.inside(call => {
    call.later(ring, null, { key: 'all' })
    call.company.db.script('PRAGMA user_version = 7')
  })
  office.companies.closeAll()
  office.companies = office.companies.besideOthers()
})
afterEach(() => {
  vi.useRealTimers()
  company.office.companies.bringUpToDate(1)
  company.close()
})

test('a company that an older build left is away, also for its jobs, until it is brought up to date', async () => {
  const { companies } = company.office
  const rung = () => company.inside(inside => inside.company.counted('rung'))
  await company.pass({ minutes: 1 })
  expect(await outcome(ayesha.rpc('boot'))).toBe('away')
  expect(await outcome(company.with({}).rpc('auth.continue', 'ayesha@meghna.test'))).toBe('away')
  expect(companies.create(2).state).toBe('active')

  // The second call finds nothing left to do; on such a `false` the crew's round doesn't call
  // `wasBrought`.
  expect([companies.bringUpToDate(1), companies.bringUpToDate(1)]).toEqual([true, false])
  expect((await ayesha.rpc('boot')).me.name).toBe('Ayesha Rahman')
  expect(rung()).toBe(0)
  await company.pass({ minutes: 1 })
  expect(rung()).toBe(1)
})

test('whoever is still at it, as their service was killed, ends first', async () => {
  const { companies, settings } = company.office
  const folder = join(settings.data, 'companies', '1')
  const other = spawn('node', ['--import', 'tsx', '--input-type=module', '-e', IS_AT_IT, folder])
  // The other process prints only after `claimData` has returned, so from here on it holds the
  // folder.
  await once(other.stdout, 'data')
  companies.bringUpToDate(1)
  // The file is written half a second after the claim, so finding it right after a synchronous
  // call shows that the call waited.
  expect(existsSync(join(folder, 'ended'))).toBe(true)
})

const IS_AT_IT = `
  import { writeFileSync } from 'node:fs'
  import { claimData } from './service/kernel/data-claim.ts'
  console.log(claimData(process.argv[1]))
  setTimeout(() => {
    writeFileSync(process.argv[1] + '/ended', '')
    process.exit()
  }, 500)
`

test('two are brought up to date at a time, and one that can’t be closes only itself', async () => {
  vi.useFakeTimers()
  const told = vi.spyOn(console, 'error').mockReturnValue()
  let hasRoom = false
  let [now, most] = [0, 0]
  const ask = async (_task: string, { company }: { company: number }) => {
    most = Math.max(most, ++now)
    await new Promise(resolve => setTimeout(resolve, 1000))
    now--
    if (company === 2 && !hasRoom) throw new Error('The disk is full')
    return company !== 3
  }
  const brought: number[] = []
  const all = bringUpToDate({ ask: ask as never }, [1, 2, 3, 4, 5], one => brought.push(one))
  // Each takes a second: 1 and 2 end at 1 s, 3 and 4 at 2 s, 5 at 3 s. Company 2 throws and 3
  // answers `false`, so neither is in the list.
  await vi.advanceTimersByTimeAsync(5000)
  await all
  expect([most, brought]).toEqual([2, [1, 4, 5]])
  expect(told.mock.calls.join()).toContain('company 2')

  hasRoom = true
  // Company 2 failed at 1 s and is tried again a minute later, so it is done at 62 s, within these
  // 65.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(brought).toEqual([1, 4, 5, 2])
})
