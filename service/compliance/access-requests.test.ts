/*
 * Checks that Compliance permissions and tasks follow a person's standing at the moment of the
 * decision, not when they asked. Each test gets a company of its own, lets people ask or be given
 * something, changes their standing or the request, and compares what outcome reports: null when
 * it worked, otherwise the kind of refusal.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { outcome } from '../testing'
import { type FilingCompany, openFilingCompany } from './testing'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

test('owners give what was asked for, but nothing to whoever became a guest meanwhile', async () => {
  const { rafi, lipi } = company.ids
  for (const [id, name] of [
    [rafi, 'rafi'],
    [lipi, 'lipi'],
  ] as const) {
    company.allow(id, 'upload')
    await company.as(name).rpc('legacy:apiKxAccessAsk', 'ask', 'For the audit')
  }
  // Looks the request up anew by who asked, so it must still be waiting when this is called.
  const decide = async (by: string) => {
    const asked = (await company.owner.rpc('compliance.access')).find(request => request.by === by)
    return outcome(company.owner.rpc('legacy:apiKxAccessDecide', asked?.id ?? '', true))
  }
  expect(await decide(rafi)).toBeNull()
  // What was asked for is added behind what Rafi could do already.
  expect((await company.boot('rafi')).me.perms).toEqual(['upload', 'ask'])
  // Lipi's request is still waiting when her role changes; only the owner's yes is refused.
  await company.owner.rpc('people.setRole', lipi, 'guest')
  expect(await decide(lipi)).toBe('error')
  expect(await outcome(company.boot('lipi'))).toBe('forbidden')
})

test('what was declined is not given from an older screen', async () => {
  company.allow(company.ids.rafi, 'upload')
  await company.as('rafi').rpc('legacy:apiKxAccessAsk', 'ask', 'For the audit')
  // Read once and used for both answers, as on a screen that wasn't reloaded.
  const [asked] = await company.owner.rpc('compliance.access')
  const decide = (yes: boolean) =>
    outcome(company.owner.rpc('legacy:apiKxAccessDecide', asked?.id ?? '', yes))
  // The array runs its calls in order: declining works, and the later yes finds the request
  // already decided.
  expect([await decide(false), await decide(true)]).toEqual([null, 'stale'])
  expect((await company.boot('rafi')).me.perms).toEqual(['upload'])
})

test('nobody gets tasks in Compliance whose role closes it to them', async () => {
  const { rafi } = company.ids
  company.allow(rafi, 'upload')
  const task = await company.addTask()
  const give = () => outcome(company.owner.rpc('legacy:apiKxTask', task, { owner: rafi }))
  // The upload permission given above isn't taken back here; closing the area alone is enough to
  // refuse the task.
  await company.owner.rpc('people.access.rules', rafi, { areas: { compliance: 'off' }, deny: [] })
  expect(await give()).toBe('error')
  await company.owner.rpc('people.access.rules', rafi, { areas: {}, deny: [] })
  expect(await give()).toBeNull()
})
