/*
 * Follows a freshly opened test company through its states and through what operators see of it.
 * Calls go in as a named person, through `with({})` or straight inside the company, and the
 * company's own clock is moved on so that waiting work falls due. What operators see is a noted
 * copy, which the outline tests refresh with `noteOutlines` before they look for a change.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openTestCompany, type TestCompany } from '../testing'
import { mail } from './mail'
import { noteOutlines } from './outlines'
import { makeOutsideLink } from './private-keys'

let company: TestCompany
beforeEach(() => {
  company = openTestCompany()
})
afterEach(() => company.close())

test.each(['pending', 'suspended', 'closed'] as const)(
  'in a company that is %s people learn why and can leave; nothing else opens, and nothing leaves',
  async state => {
    const owner = company.as('ayesha')
    const join = company.inside(call =>
      makeOutsideLink(call, 'welcome', 'rahim@meghna.test', { data: 'Rahim' }),
    )
    const key = new URL(join).searchParams.values().next().value ?? ''
    expect(await company.with({}).rpc('auth.welcome', key)).toMatchObject({ first: 'Rahim' })
    company.become(state)
    company.inside(call => mail(call, { to: 'ayesha@meghna.test', subject: 'Hello', lines: ['…'] }))
    // An hour is more than enough for a mail to leave: once the company is active, a minute brings
    // this one.
    await company.pass({ hours: 1 })
    expect(company.lastMail('ayesha@meghna.test')).toBe('')

    expect((await owner.rpc('boot')).company.plan).toMatchObject({
      state,
      writeTo: 'whoever runs VexoKX for you',
    })
    for (const call of [owner.rpc('people.dir'), owner.rpc('start.save', { cmdk: true } as never)])
      await expect(call).rejects.toMatchObject({ code: 'closed' })
    // The key that gave a name before now gives nothing, though no error either, and it has to
    // work again afterwards.
    expect(await company.with({}).rpc('auth.welcome', key)).toEqual({})

    company.become('active')
    await company.pass({ minutes: 1 })
    expect(company.lastMail('ayesha@meghna.test')).toContain('Subject: Hello')
    expect(await company.with({}).rpc('auth.welcome', key)).toMatchObject({ first: 'Rahim' })
    // Back in the state once more, as signing out has to work there too.
    company.become(state)
    await owner.rpc('auth.out')
  },
)

test('an owner who skips the welcome hasn’t tried the app yet', async () => {
  const ayesha = company.as('ayesha')
  const isActivated = () => {
    noteOutlines(company.office, { companies: [company.number], now: company.clock.now.getTime() })
    return company.office.accounts.outline(company.number)?.activated
  }
  await ayesha.rpc('start.save', { welcome: true })
  expect(isActivated()).toBe(false)
  await ayesha.rpc('start.save', { welcome: true, finished: true })
  expect(isActivated()).toBe(true)
})

test('what operators know of a company is noted without opening it', async () => {
  const { accounts } = company.office
  const look = () => {
    // No company has the number 99 here. The list must still have one row, as arrays have to match
    // in length.
    noteOutlines(company.office, { companies: [company.number, 99], now: company.clock.now.getTime() })
    return accounts.outlines()
  }
  // it was noted as it began
  expect(accounts.outlines()).toMatchObject([{ number: 1, people: 1 }])
  // Without an outline the company counts as one still to be noted, so the next look has to fill
  // it in anew.
  accounts.noteOutlines([{ number: 1, outline: undefined }])
  expect(accounts.companiesWithoutOutline()).toEqual([company.number])
  expect(look()).toMatchObject([{ number: 1, people: 1, verified: false, activated: false, lastSeen: '' }])
  company.as('ayesha')
  company.add({ name: 'Rahim Uddin', role: 'member' })
  expect(look()).toMatchObject([
    {
      people: 2,
      verified: true,
      activated: true,
      lastSeen: company.clock.now.toISOString(),
      owners: [{ email: 'ayesha@meghna.test' }],
    },
  ])
})
