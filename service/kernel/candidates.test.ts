/*
 * Checks who a call to the careers site counts as, depending on the token it brings, and how long
 * a candidate's token holds. A small module with one method for visitors and one for candidates
 * answers with what the kernel made of the caller. The tests sign a candidate in directly and then
 * call through the same door as members do.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { MethodName } from '../../model/rpc'
import { openStaffedCompany } from '../testing'
import { id } from './arguments'
import { signInCandidate } from './candidates'
import { publicId } from './ids'
import { read } from './method'
import type { Module } from './module'

const whoCalls = (may: 'visitor' | 'candidate') =>
  read<[string], string, unknown>({
    title: 'Look',
    may: { site: may },
    takes: [id('site')],
    // A candidate is told by their address, anybody else by the way they came in, so one answer
    // shows both.
    run: ({ caller }) => (caller.way === 'candidate' ? caller.candidate.email : caller.way),
  })
const site: Module = {
  name: 'site',
  methods: { 'site.look': whoCalls('visitor'), 'site.get': whoCalls('candidate') },
}

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany([site])
  company.office.accounts.claimSite('meghna', company.number)
})
afterEach(() => company.close())

test('visitors, candidates and members are three kinds of callers, and none acts as another', async () => {
  const call = (t: string, fn: string, ...args: unknown[]) =>
    company.with({ t }).rpc(fn as MethodName, ...(args as never)) as Promise<unknown>
  const { office, clock } = company
  const candidate = signInCandidate({ office, now: clock.now }, 'rina@mail.test')
  const member = company.as('ayesha').t
  const application = publicId(company.number)

  expect(await call('', 'site.look', 'meghna')).toBe('visitor')
  expect(await call(candidate, 'site.look', 'meghna')).toBe('rina@mail.test')
  expect(await call(candidate, 'site.get', application)).toBe('rina@mail.test')
  // No token, a member's, and one that begins like a candidate's but that no sign-in stands
  // behind.
  for (const token of ['', member, 'c_'.padEnd(66, '0')])
    await expect(call(token, 'site.get', application)).rejects.toMatchObject({ code: 'auth' })
  expect(await call(member, 'site.look', 'meghna')).toBe('visitor')
  await expect(call(candidate, 'people.dir')).rejects.toMatchObject({ code: 'auth' })
  for (const key of ['padma', publicId(999)])
    await expect(call(candidate, 'site.look', key)).rejects.toMatchObject({ code: 'notfound' })
})

test('a candidate’s sign-in ends after 180 days, also where nobody signs in after them', async () => {
  const look = (t: string) =>
    company.with({ t }).rpc('site.look' as MethodName, ...(['meghna'] as never)) as Promise<unknown>
  const t = signInCandidate({ office: company.office, now: company.clock.now }, 'rina@mail.test')
  // The limit itself still counts, as `findCandidate` takes `since >= now - 180 days`; one second
  // more and it finds nothing. Old rows are deleted only at the next sign-in, so the query has to
  // check the age itself.
  await company.pass({ days: 180 })
  expect(await look(t)).toBe('rina@mail.test')
  await company.pass({ seconds: 1 })
  expect(await look(t)).toBe('visitor')
})
