/*
 * Checks the record that `boot` answers with, and the mark under `boot` in the answer of
 * `versions`, by which open apps learn that it has changed. A company opened afresh before each
 * test and closed after it is shared through `company`. The tests call it over `rpc` as one person
 * or another, also as an owner who views the app as somebody else. Where a second company is
 * needed, `foundAnother` founds it in the same office.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { Module } from '../kernel/module'
import { OuterCall } from '../kernel/outer-call'
import { People } from '../people'
import { openTestCompany, type TestCompany } from '../testing'
import { foundCompany } from './found-company'

/**
 * Brings nothing but a `me`. `bootRecord` merges the `me` of all modules, so `leads` has to stand
 * beside name and role and not replace them.
 */
const sales: Module = { name: 'sales', methods: {}, boot: () => ({ me: { leads: 'manager' } }) }

let company: TestCompany
beforeEach(() => {
  // 20:00 in UTC on 30 November is 02:00 on 1 December at +06:00, so a day taken from UTC would
  // show up as wrong.
  company = openTestCompany({ now: '2026-11-30T20:00:00Z', more: [sales] })
})
afterEach(() => company.close())

test('the app starts with what every module knows of the person, on the day it is in Bangladesh', async () => {
  const boot = await company.as('ayesha').rpc('boot')
  expect(boot.me).toMatchObject({ name: 'Ayesha Rahman', role: 'owner', leads: 'manager' })
  expect(boot.server.now).toBe('2026-12-01T02:00:00+06:00')
})

test('an owner who views the app as somebody is told so', async () => {
  const { id } = company.add({ name: 'Rafi Islam', role: 'member', jobTitle: 'Operator' })
  expect(await company.as('ayesha', { as: id }).rpc('boot')).toMatchObject({
    me: { name: 'Rafi Islam' },
    team: [],
    viewAs: { name: 'Rafi Islam', by: 'Ayesha Rahman' },
  })
})

test('only what the service would refuse is named as switched off', async () => {
  const access = { areas: {}, deny: ['people.dir'] }
  company.add({ name: 'Nila Das', role: 'owner', access })
  company.add({ name: 'Rafi Islam', role: 'member', access })
  // Both have the same `deny`, but it binds only the member: an owner isn't refused, so nothing
  // may be named.
  expect((await company.as('nila').rpc('boot')).me.rules.blocked).toEqual([])
  expect((await company.as('rafi').rpc('boot')).me.rules.blocked).toEqual(['people.dir'])
})

test('other companies are those one may open; an owner who looks on learns of none', async () => {
  const { id } = company.add({ name: 'Karim Uddin', email: 'karim@new.test', role: 'member' })
  const karimsOwn = foundAnother('karim@new.test')
  const othersOf = async (who: string, envelope = {}) =>
    (await company.as(who, envelope).rpc('boot')).company.otherCompanies
  expect(await othersOf('karim@new.test')).toBe(1)
  // Companies are counted by the address of the actor, here Ayesha, and not by that of Karim, whom
  // she views the app as.
  expect(await othersOf('ayesha', { as: id })).toBe(0)

  outside().enter(karimsOwn, call => {
    const [founder] = call.records(People).find()
    // Without `signIn` the membership no longer counts as open, so the count falls from 1 to 0.
    call.records(People).change(founder?.id ?? '', { signIn: false })
  })
  expect(await othersOf('karim@new.test')).toBe(0)
})

/**
 * A function, as `company` is set only once `beforeEach` has run.
 */
const outside = () => new OuterCall(company.office, company.clock.now, { ip: '', device: '' }, '')

function foundAnother(email: string) {
  const founding = { company: { name: 'Karim Textiles' }, founder: { name: 'Karim Uddin', email } }
  return foundCompany(outside(), founding, call => call.company.number)
}

test('open apps hear of it when somebody may open more, and of nothing else', async () => {
  const { id } = company.add({ name: 'Rafi Islam', role: 'member' })
  const owner = company.as('ayesha')
  // Answers whether the mark differs after the change; what it is made of doesn't matter here.
  const heard = async (change: () => Promise<unknown>) => {
    const { boot: before } = await owner.rpc('versions')
    await change()
    return (await owner.rpc('versions')).boot !== before
  }
  expect(await heard(() => owner.rpc('time.settings.save', { attendanceOn: true }))).toBe(true)
  expect(await heard(() => owner.rpc('time.settings.save', { overtimeOn: true }))).toBe(false)
  expect(await heard(() => owner.rpc('people.update', id, { jobTitle: 'Operator' }))).toBe(false)
  const promote = async () => company.inside(call => call.records(People).change(id, { role: 'manager' }))
  expect(await heard(promote)).toBe(true)
})
