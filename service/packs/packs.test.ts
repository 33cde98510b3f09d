/*
 * Adds and removes industry packs through the service's own calls, and reads back what that did to
 * compliance, Leads and the joining journeys. Before each test a fresh company answers the
 * compliance questions, so what a pack adds is counted on top of that setup. The small readers ask
 * the service again at each use, which lets a test compare the state before and after a step. The
 * tests draw the line at what people did by hand: a pack neither overrides it nor takes it away.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ComplianceBoot } from '../../model/compliance/boot'
import { fitsFrequency } from '../../model/compliance/due-code'
import { firstAnswers } from '../../model/compliance/setup'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { PACKS } from './library/packs'

let company: StaffedCompany
let owner: ReturnType<StaffedCompany['as']>
beforeEach(async () => {
  company = openStaffedCompany()
  owner = company.as('ayesha')
  await owner.rpc('legacy:apiKxSetup', { ...firstAnswers('2026-12-01'), type: 'Private limited company' })
})
afterEach(() => company.close())

const add = (pack: string) => owner.rpc('packs.apply', pack, {})
const suggestions = () => owner.rpc('legacy:apiKxSugg')
const leadsSetup = () => owner.rpc('legacy:apiSetupGet')
const journeys = async () => (await owner.rpc('onb.templates')).templates
const ruleOn = async (id: string) =>
  ((await owner.rpc('legacy:apiKxBoot')) as ComplianceBoot).rules.find(rule => rule.id === id)?.on

test('adding a pack fills in what is missing, once', async () => {
  const garments = await owner.rpc('packs.get', 'garments')
  // Obligations marked isRule stand in the compliance library already and get switched on; the
  // others come in as suggestions that somebody decides, so just these are counted as added.
  const toDecide = garments.obligations.filter(({ isRule }) => !isRule)
  const first = await add('garments')
  expect(first).toEqual({
    compliance: { added: toDecide.length, switchedOn: 3 },
    sales: true,
    journey: { steps: garments.people?.journey?.length },
  })
  expect((await suggestions()).map(({ title }) => title).sort()).toEqual(toDecide.map(({ t }) => t).sort())
  expect(await ruleOn('OB-033')).toBe(true)
  const { setup, sources, sales } = await leadsSetup()
  expect(setup.journey?.phases.map(({ t }) => t)).toEqual(['Enquiry', 'Sample', 'Price and order'])
  expect([sales.word, sources[0]]).toEqual(['Sample review', 'Buying house'])
  expect((await owner.rpc('packs.list')).chosen).toEqual(['garments'])

  // The second time finds everything in place: both counts are 0, and the answer names no journey,
  // as the one from before is still there.
  expect(await add('garments')).toEqual({ compliance: { added: 0, switchedOn: 0 }, sales: false })
  expect((await journeys()).map(({ name }) => name)).toEqual(['Joining · Knitwear and garments'])
})

test('what the company set itself stays, also when the pack is added again', async () => {
  await owner.rpc('legacy:apiKxRuleToggle', 'OB-033', false)
  await owner.rpc('legacy:apiSetupSave', 'sources', { sources: ['Our own shop'] })
  await add('restaurant')
  expect(await ruleOn('OB-033')).toBe(false)
  // Settings made by hand are kept part by part: the sources stay as the company saved them, while
  // the word for the meeting still comes from the pack.
  expect(await leadsSetup()).toMatchObject({ sources: ['Our own shop'], sales: { word: 'Tasting' } })
  // the first pack says how the company sells
  expect(await add('coaching')).toMatchObject({ sales: false })

  const [dismissed] = await suggestions()
  await owner.rpc('legacy:apiKxSuggDecide', dismissed?.id ?? '', 'dismiss', '')
  // A dismissed suggestion counts as decided, so the same pack doesn't bring it up a second time.
  expect(await add('restaurant')).toMatchObject({ compliance: { added: 0 } })
})

test('removing a pack takes back what is unused, and another one can take its place', async () => {
  await add('restaurant')
  await add('software')
  const before = await suggestions()
  const health = before.find(({ title }) => title.includes('examined'))
  await owner.rpc('legacy:apiKxSuggApprove', health?.id ?? '', {
    ...{ owner: '', due: '', repeats: 'Yearly', rule: 'Y 03-01' },
  })
  // The list dates from before the approval, so own still counts the approved suggestion and the
  // trademark: two that the removal must leave.
  const own = before.filter(({ origin }) => origin === 'Industry pack · Restaurant')
  // one was approved, and software firms have the trademark as well
  expect(await owner.rpc('packs.remove', 'restaurant')).toEqual({
    suggestions: own.length - 2,
    switchedOff: expect.any(Number),
    journey: true,
  })
  const left = await suggestions()
  expect(left.find(({ title }) => title.includes('trademark'))?.origin).toContain('Software')
  expect(left.find(({ id }) => id === health?.id)?.st).toBe('Approved')

  const { templates } = await owner.rpc('onb.templates')
  const [{ id = '', version = 0, name = '', data } = {}] = templates
  // Saving the template by hand, even with the data it had, makes it the company's own, so
  // removing the pack answers journey: false.
  if (data) await owner.rpc('onb.template.save', { id, version, name, data })
  expect(await owner.rpc('packs.remove', 'software')).toMatchObject({ journey: false })

  // Leads goes on as the restaurant sold, until another pack says otherwise
  expect((await leadsSetup()).sales.word).toBe('Tasting')
  // Both packs are gone by now, so travel may set how the company sells; in the test above
  // coaching couldn't, as the restaurant pack was still there.
  expect(await add('travel')).toMatchObject({ sales: true })
  expect((await leadsSetup()).sales.word).toBe('Travel talk')
})

test('what a pack switched on goes with it, unless somebody works with it or another pack needs it', async () => {
  const boot = async () => (await owner.rpc('legacy:apiKxBoot')) as ComplianceBoot
  const before = (await boot()).rules.filter(({ on }) => on).map(({ id }) => id)
  const openTasks = async (rid: string) =>
    (await boot()).tasks.filter(task => task.rid === rid && task.st === 'To do')
  await add('garments')
  const switched = (await boot()).rules.filter(({ id, on }) => on && !before.includes(id))
  expect(switched).toHaveLength(3)
  const [fire = '', ...others] = switched.map(({ id }) => id)
  const made = await openTasks(fire)

  expect(await owner.rpc('packs.remove', 'garments')).toMatchObject({ switchedOff: 3 })
  expect((await boot()).rules.filter(({ on }) => on).map(({ id }) => id)).toEqual(before)
  expect(await openTasks(fire)).toEqual([])

  await add('garments')
  expect(await openTasks(fire)).toHaveLength(made.length)
  // Without a task in made, the next step would give an owner to nothing and the checks after it
  // would prove little.
  expect(made.length).toBeGreaterThan(0)
  // An owner on one open task is enough to count as somebody working with the rule: it stays on,
  // and 3 - 1 = 2 are switched off.
  await owner.rpc('legacy:apiKxTask', made[0]?.id ?? '', { owner: company.ids.ayesha })
  expect(await owner.rpc('packs.remove', 'garments')).toMatchObject({ switchedOff: others.length })
  expect(await ruleOn(fire)).toBe(true)
})

test('nobody but owners and People admins adds packs', async () => {
  for (const who of ['tanvir', 'rafi'])
    expect(await outcome(company.as(who).rpc('packs.apply', 'garments', {}))).toBe('forbidden')
  expect(await outcome(add('circus'))).toBe('notfound')
})

test.each(PACKS)('$name can be saved in the screens that show it', async ({ id, filings, sales }) => {
  await add(id)
  for (const filing of filings)
    if ('t' in filing && filing.rule) expect(fitsFrequency(filing.rep, filing.rule)).toBe(true)
  const { setup, sales: now, sources } = await leadsSetup()
  const save = (part: 'sales' | 'journey' | 'sources' | 'messages', value: Record<string, unknown>) =>
    owner.rpc('legacy:apiSetupSave', part, value)
  const { style, word, trialDays, questions } = now
  await save('sales', { style, word, trialDays, questions })
  // What was read is saved back as it came, apart from the empty moves, and must come out equal to
  // the pack's own journey. This fails for a pack with values that saving would alter or refuse.
  await save('journey', { ...setup.journey, moves: {} })
  await save('sources', { sources })
  await save('messages', { templates: now.templates, signWa: now.signWa, signMail: now.signMail })
  const after = await leadsSetup()
  expect(after.setup.journey).toEqual(sales.journey)
  expect([after.sources, after.sales.templates]).toEqual([sales.sources, now.templates])

  const [{ id: journey = '', version = 0, name = '', data } = {}] = await journeys()
  if (data) await owner.rpc('onb.template.save', { id: journey, version, name, data })
  expect(data?.tasks.length).toBeGreaterThan(15)
})
