/*
 * Checks through RPC calls what somebody on a plan may do with leads while an 'L' or 'H'
 * checkpoint is open. The first two tests write plans and steps straight into the store with
 * `company.inside`, so nothing but the gate under test stands in the plan. The last one goes
 * through `onb.start` and `onb.plan.end`, then edits `keeps` by hand to imitate older plans.
 * Results are read as a named person sees them: a refusal, `leadsWaiting`, a notice, or the level
 * that `boot` reports.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../../people'
import { openStaffedCompany } from '../../testing'
import { giveBackLeads } from './awaits-checkpoint'
import { PlanSteps, Plans, type StoredPlan, type StoredPlanStep } from './plans'

let company: ReturnType<typeof openStaffedCompany>
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('a joiner is given no hot leads before that checkpoint is signed, in whichever way, and finds their own', async () => {
  const { rafi, tanvir } = company.ids
  const checkpoint = company.inside(call => {
    call.records(People).change(tanvir, { leads: 'Manager' })
    call.records(People).change(rafi, { leads: 'Caller' })
    // The casts let a plan and a step carry just the fields that the gate check reads. 'Active'
    // puts rafi among the joiners, and with no `keeps` and an empty `signed` the step alone
    // decides.
    const plan = call.records(Plans).add({ person: rafi, status: 'Active', signed: {} } as StoredPlan)
    const step = { plan: plan.id, person: rafi, place: 0, status: 'To do', step: { gate: 'H' } }
    return call.records(PlanSteps).add(step as StoredPlanStep).id
  })
  const manager = company.as('tanvir')
  const lead = { name: 'Jamuna Mart', phone: '01711000001', channel: 'Referral' }
  const added = await manager.rpc('leads.add', { ...lead, phone: '01711000002', owner: '' })
  const id = 'id' in added ? (added.id ?? '') : ''
  await expect(manager.rpc('legacy:apiAssign', { [id]: rafi }, '')).rejects.toThrow('no hot leads yet')
  // The same lead with the same owner is accepted further down, so this refusal hangs on the
  // checkpoint and not on the lead itself.
  await expect(manager.rpc('leads.add', { ...lead, owner: rafi })).rejects.toThrow('no hot leads yet')
  expect(await company.as('rafi').rpc('leads.add', { ...lead, phone: '01711000003' })).toHaveProperty('id')

  // `signed` stays empty here: a finished step is enough to open the gate, even when the plan
  // holds no date for its letter.
  company.inside(call => call.records(PlanSteps).change(checkpoint, { status: 'Done' }))
  await manager.rpc('leads.add', { ...lead, owner: rafi })
  const { items } = await company.as('rafi').rpc('notify.list')
  // Exactly one notice proves two things more: the refused attempts left none behind, and rafi got
  // none for the lead he added himself.
  expect(items.map(({ text }) => text)).toEqual(['A lead for you: Jamuna Mart'])
})

test('only who sees whether somebody works on leads learns that they aren’t ready for them yet', async () => {
  const { rafi } = company.ids
  company.inside(call => {
    call.records(People).change(rafi, { leads: 'Caller' })
    const plan = call.records(Plans).add({ person: rafi, status: 'Active', signed: {} } as StoredPlan)
    const step = { plan: plan.id, person: rafi, place: 0, status: 'To do', step: { gate: 'L' } }
    call.records(PlanSteps).add(step as StoredPlanStep)
  })
  const waits = async (who: string) => (await company.as(who).rpc('people.get', rafi)).leadsWaiting ?? false
  // The checkpoint is open for all three calls. Lipi gets false because the field is missing from
  // her answer, which `waits` reads as false.
  expect([await waits('farhana'), await waits('rafi'), await waits('lipi')]).toEqual([true, true, false])
})

test('whoever worked with leads, or hands them out, goes on with that when a plan is started for them; one who has none waits', async () => {
  const { rafi, nila, tanvir } = company.ids
  company.inside(call => {
    call.records(People).change(tanvir, { leads: 'Manager' })
    // Both callers begin alike; the lead added below for rafi alone is what sets them apart when
    // the plans start.
    for (const id of [rafi, nila]) call.records(People).change(id, { leads: 'Caller' })
  })
  const lead = { name: 'Jamuna Mart', phone: '01711000001', channel: 'Referral', owner: rafi }
  await company.as('tanvir').rpc('leads.add', lead)
  const farhana = company.as('farhana')
  const { saved: templateId } = await farhana.rpc('onb.template.save', {
    name: 'Welcome',
    data: { tasks: [], roles: [] },
  })
  await farhana.rpc('onb.role.add', templateId, 'sales')
  const start = (id: string) => farhana.rpc('onb.start', id, { templateId, track: 'sales' })
  for (const id of [rafi, nila, tanvir]) await start(id)
  const levels = async () => {
    const boots = ['rafi', 'nila', 'tanvir'].map(who => company.as(who).rpc('boot'))
    return (await Promise.all(boots)).map(({ me }) => me.leads)
  }
  expect(await levels()).toEqual(['caller', '', 'manager'])

  // plans of an earlier version took them away
  company.inside(call => {
    const plans = call.records(Plans)
    // An empty `keeps` lets no letter through, so the open checkpoints close leads for all three,
    // whatever they did before.
    for (const { id } of plans.find({ status: 'Active' })) plans.change(id, { keeps: [] })
  })
  expect(await levels()).toEqual(['', '', ''])
  company.inside(call => giveBackLeads(call))
  // `keeps` is worked out again from the work before each plan's `approvedOn`: rafi and tanvir
  // have some, nila still has none.
  expect(await levels()).toEqual(['caller', '', 'manager'])

  const end = async (id: string) =>
    farhana.rpc('onb.plan.end', (await farhana.rpc('onb.plan', id)).plan?.id ?? '', 'On the wrong journey')
  // as an earlier version ended it
  await end(rafi)
  company.inside(call => {
    const plans = call.records(Plans)
    // `keptLeads` holds an earlier plan against somebody only if that plan has `keeps`, so without
    // it rafi's older work counts again.
    for (const { id } of plans.find({ person: rafi })) plans.change(id, { keeps: undefined })
  })
  await start(rafi)
  // between two plans leads are open to everybody: that makes nobody ready for them
  await end(nila)
  // Nila now has a lead of her own, yet her ended plan has an empty `keeps` and an unsigned
  // checkpoint, so that work does not carry over into the next plan.
  await company.as('nila').rpc('leads.add', { ...lead, phone: '01711000002', owner: nila })
  await start(nila)
  expect(await levels()).toEqual(['caller', '', 'manager'])
})
