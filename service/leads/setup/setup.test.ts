/*
 * Runs the setup of Leads through the same calls as its screens, against a staffed company opened
 * anew for each test. The first test saves eight parts and reads them back, the second removes
 * steps that still hold leads, and the third adds, changes and invites sellers. They check the
 * answers of the calls and also what is refused, and to whom.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LeadsBoot } from '../../../model/leads/methods'
import { People } from '../../people'
import { openStaffedCompany, outcome } from '../../testing'

let company: ReturnType<typeof openStaffedCompany>

// The levels are written straight to the records, so the tests begin with a manager and a caller
// without relying on the calls they check.
beforeEach(() => {
  company = openStaffedCompany()
  company.inside(call => {
    call.records(People).change(company.ids.tanvir, { leads: 'Manager' })
    call.records(People).change(company.ids.rafi, { leads: 'Caller' })
  })
})
afterEach(() => company.close())

const manager = () => company.as('tanvir')
const boot = async () => (await manager().rpc('legacy:apiBoot', { lean: true })) as LeadsBoot

test('each part saves as its screen sends it, and holds for every page of Leads', async () => {
  const rules = { t1Min: 0, t2Hrs: 0.5, t3Day: 0, t3Hour: 10.5, t4Day: 3, t4Hour: 17, t5Day: 6, t5Hour: 12 }
  const about = { name: 'Padma', about: '', website: 'padma.example', bookingLink: '' }
  // Two options differ just in capitals and one is empty, so a single one should be left.
  const questions = [{ q: 'Budget', options: ['Under 1 lakh', 'under 1 lakh', ''], req: ['int'] }]
  const { sales } = await manager().rpc('legacy:apiSetupGet')
  const parts = {
    company: { ...about, startHour: 10, stopHour: 24 },
    sales: { style: 'demo', word: '', trialDays: 14, questions },
    sources: { sources: [' Facebook page ', '', 'facebook page'] },
    messages: {
      templates: { ...sales.defaults, intro: { subject: 'Hello', body: 'Hi {first name}' } },
      ...{ signWa: '', signMail: '' },
    },
    team: {},
    rules: { maxTries: 3, ...rules },
    reasons: { lost: ['Too far', 'Duplicate'], unq: ['A student'] },
    alerts: { newLeadTo: 'sales@padma.example,\n boss@padma.example', callsPerDay: 25 },
  } as const
  // Saved one after another, because company, rules and alerts all write into the same stored
  // rules.
  for (const [part, value] of Object.entries(parts))
    await manager().rpc('legacy:apiSetupSave', part as keyof typeof parts, value)
  await manager().rpc('legacy:apiSetupDone')

  const saved = await manager().rpc('legacy:apiSetupGet')
  expect(saved.setup).toMatchObject({ done: true, company: { name: 'Padma' } })
  // Eight and not nine, as the journey isn't saved in this test. The team counts too, although it
  // stores no fields.
  expect(Object.keys(saved.setup.sections)).toHaveLength(8)
  // Shows that the three parts sharing the rules kept each other's values: the hours from company,
  // the tries and times from rules, the 25 from alerts.
  expect(saved.rules).toEqual({ maxTries: 3, ...rules, startHour: 10, stopHour: 24, callsPerDay: 25 })
  expect(saved.sources).toEqual(['Facebook page'])
  // "Duplicate" was sent as well, but is one of the locked reasons and so isn't kept as the
  // company's own.
  expect(saved.reasons.filter(reason => !saved.locked.includes(reason))).toEqual([
    'Too far',
    'Unqualified – A student',
  ])
  expect(saved.alerts.newLeadTo).toBe('sales@padma.example, boss@padma.example')
  const now = await boot()
  expect(now).toMatchObject({ target: 25, callHours: [10, 24], setup: { done: true, maxTries: 3 } })
  expect(now.sales).toMatchObject({ style: 'demo', trialDays: 14, signWa: '' })
  expect(now.sales.questions[0]?.options).toEqual(['Under 1 lakh'])
  // All default texts were sent back with a new intro, so the intro alone may be marked as custom.
  const own = Object.entries(now.sales.templates).filter(([, { custom }]) => custom)
  expect(own.map(([id]) => id)).toEqual(['intro'])
  expect(now.lists.lost).toContain('No contact after 3 tries')

  // 14 is allowed both as a start and as a stop, so it is the comparison of the two that refuses.
  expect(
    await outcome(
      manager().rpc('legacy:apiSetupSave', 'company', { ...parts.company, startHour: 14, stopHour: 14 }),
    ),
  ).toBe('error')
  for (const who of ['rafi', 'lipi'])
    expect(await outcome(company.as(who).rpc('legacy:apiSetupGet'))).toBe('forbidden')
})

test('leads of a removed step go where somebody chose, the others back to the automatic journey', async () => {
  const step = (id: string, t: string) => ({ id, ph: 'reach', t, btn: `Done: ${t}`, hint: '', after: '' })
  // Exactly 40 characters, the most a step's name may have. With "Done: " in front the button has
  // 46, which is its limit too.
  const long = 'Send them the samples and the price list'
  const journey = { phases: [], customer: {}, steps: {}, order: {}, moves: {} }
  const custom = [step('c1', long), step('c2', 'Visit'), step('c3', 'Quote')]
  await manager().rpc('legacy:apiSetupSave', 'journey', { ...journey, custom })
  for (const [place, to] of ['c1', 'c1', 'c2'].entries()) {
    const lead = { name: `Lead ${place}`, phone: `0171100000${place}`, channel: 'Referral' }
    const added = await manager().rpc('leads.add', lead)
    // The check for an id also narrows the type. A lead that wasn't added would be skipped here
    // and show up as a wrong count below.
    if ('id' in added && added.id) await manager().rpc('legacy:apiMoveStep', added.id, to)
  }
  expect((await manager().rpc('legacy:apiSetupGet')).inStep).toEqual({ c1: 2, c2: 1 })
  // Only c3 is left. The two leads of c1 are sent there, and the one of c2 gets no target.
  const left = { ...journey, custom: custom.slice(2), moves: { c1: 'c3', c2: '' } }
  const { inStep, setup } = await manager().rpc('legacy:apiSetupSave', 'journey', left)
  // The lead of c2 has no step any more and so is missing from inStep, which leaves the two that
  // came from c1.
  expect([inStep, setup.journey?.custom.length]).toEqual([{ c3: 2 }, 1])
})

test('owners say who sells: new people are invited, and nobody shuts themselves out', async () => {
  const owner = company.as('ayesha')
  const sadia = { name: 'Sadia Afrin', role: 'Sales Executive', email: 'sadia@meghna.test' }
  const { team } = await owner.rpc('legacy:apiTeamSave', { ...sadia, access: 'Caller', isNew: true })
  const added = team.find(({ email }) => email === sadia.email)
  expect(added).toMatchObject({ access: 'Caller', hasKey: true, isInvited: true, open: 0 })
  expect(await owner.rpc('legacy:apiTeamInvite', added?.id ?? '')).toEqual({ to: sadia.email })
  await company.pass({ seconds: 1 })
  // One mail after both saving and inviting: listing somebody as invited doesn't send a second
  // one.
  expect(company.mailsTo(sadia.email)).toHaveLength(1)

  // whoever works here in something else is no second person
  const farhana = {
    name: 'Farhana',
    role: '',
    email: 'farhana@meghna.test',
    access: 'Caller',
    isNew: true,
  } as const
  const now = await owner.rpc('legacy:apiTeamSave', farhana)
  expect(now.team.find(({ id }) => id === company.ids.farhana)?.access).toBe('Caller')
  // The first save took her from "Off" to Caller, so the same request now meets somebody who is on
  // the team.
  await expect(owner.rpc('legacy:apiTeamSave', farhana)).rejects.toThrow('on the team already')

  const change = (id: string, access: 'Caller' | 'Assigner') => {
    // Sends back the details from the first answer, so that the level is the one thing that
    // changes.
    const { name, role, email } = team.find(one => one.id === id) ?? sadia
    return owner.rpc('legacy:apiTeamSave', { id, name, role, email, access, isNew: false })
  }
  // She is an owner too, but the check of one's own access comes first and gives the message.
  await expect(change(company.ids.ayesha, 'Caller')).rejects.toThrow('your own manager access')
  const changed = await change(company.ids.rafi, 'Assigner')
  expect(changed.team.find(({ id }) => id === company.ids.rafi)?.access).toBe('Assigner')

  await owner.rpc('legacy:apiTeamOff', company.ids.rafi)
  const off = await owner.rpc('legacy:apiSetupGet')
  // Without sign-in he stays on the team list, as his level is still there.
  expect(off.team.find(({ id }) => id === company.ids.rafi)).toMatchObject({ hasKey: false })
  // He isn't invited but on staff, so the mail depends on his sign-in, and that is off.
  await expect(owner.rpc('legacy:apiTeamInvite', company.ids.rafi)).rejects.toThrow('sign-in on first')
  // Managers run the setup, yet the team calls are for owners, so this is refused before the
  // sign-in matters.
  expect(await outcome(manager().rpc('legacy:apiTeamInvite', company.ids.rafi))).toBe('forbidden')
})
