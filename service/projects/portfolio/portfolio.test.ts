/*
 * Tests projects, goals, updates and the pages that sum up work, mostly by calling the methods by
 * name as different people. Each test gets a new company with four added people and one team, and
 * moves the clock itself where days matter. The checks cover answers, refusals, notices, and in
 * two tests the stored records underneath. Who belongs to the team decides many of the outcomes,
 * so changing the setup can break tests that seem to have nothing to do with it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ItemSave } from '../../../model/projects/item'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { Files } from '../../kernel/files/stored-file'
import { openTestCompany, type TestCompany } from '../../testing'
import { Projects } from './projects'

/**
 * All three are set anew before each test, so no test may count on what another one left.
 */
let company: TestCompany
let ids: Record<'nusrat' | 'rafi' | 'mita' | 'guido', string>
let ops: string

// a Thursday
beforeEach(async () => {
  // The week of this day runs from Monday 7 to Sunday 13 December, and the due dates below are
  // chosen around it.
  company = openTestCompany({ now: '2026-12-10T04:00:00Z' })
  const nusrat = company.add({ name: 'Nusrat Jahan', role: 'manager' }).id
  // Nusrat is his manager, which is why his request for leave waits for her further down.
  const rafi = company.add({ name: 'Rafi Ahmed', role: 'member', managerId: nusrat }).id
  const mita = company.add({ name: 'Mita Das', role: 'member' }).id
  const guido = company.add({ name: 'Guido Rossi', role: 'guest' }).id
  ids = { nusrat, rafi, mita, guido }
  // Nusrat leads the team and Rafi is in it; Mita and the guest Guido are left out, and serve as
  // the outsiders. The key gives items names such as OPS-1.
  const team = { name: 'Operations', key: 'OPS', color: 'blue', extra: [rafi], leadId: nusrat }
  ops = (await company.as('ayesha').rpc('projects.team.save', team)).id
})
afterEach(() => company.close())

/**
 * Puts the item into the team unless the item names another, and answers with its id.
 */
const add = async (who: string, item: ItemSave) =>
  (await company.as(who).rpc('projects.issue.save', { teamId: ops, ...item })).id
/**
 * The fields come last, so a test can replace the name, or clear the team with an empty teamId.
 */
const start = async (who: string, fields = {}) =>
  (await company.as(who).rpc('projects.project.save', { name: 'Chattogram office', teamId: ops, ...fields }))
    .id

test('a project counts its work, and its burn-up what was there each week', async () => {
  const project = await start('nusrat', { start: '2026-12-07', target: '2026-12-31' })
  const nusrat = company.as('nusrat')
  await nusrat.rpc('projects.milestone.save', {
    projectId: project,
    name: 'Lease signed',
    target: '2026-12-15',
  })
  // The milestone's id is read back from the project, to tie the first item to it.
  const [milestone] = (await nusrat.rpc('projects.project', project)).milestones
  const first = await add('rafi', { title: 'Find a place', projectId: project, milestoneId: milestone?.id })
  // Due two days before today, so this is the one late item.
  await add('rafi', { title: 'Order desks', projectId: project, assigneeId: ids.rafi, due: '2026-12-08' })
  const dropped = await add('rafi', { title: 'Rent a truck', projectId: project })
  // Moves today to 17 December, so that finishing and cancelling fall into the second week.
  await company.pass({ days: 7 })
  await company.as('rafi').rpc('projects.issue.save', { id: first, cat: 'done' })
  await company.as('rafi').rpc('projects.issue.save', { id: dropped, cat: 'canceled' })

  const detail = await nusrat.rpc('projects.project', project)
  // The cancelled item has left the total: one of two is done, which makes 50 per cent.
  expect(detail).toMatchObject({ total: 2, done: 1, late: 1, progress: 50, members: [ids.nusrat, ids.rafi] })
  expect(detail.milestones).toMatchObject([{ total: 1, done: 1, progress: 100 }])
  // By 13 December three items were made and none was closed. By 20 December one of them was
  // cancelled, which leaves 3 - 1 = 2, and one was done. The next week would begin on the 21st,
  // after today, so there are two points.
  expect(detail.burnup).toEqual([
    { week: '2026-12-07', scope: 3, done: 0 },
    { week: '2026-12-14', scope: 2, done: 1 },
  ])
})

test('what somebody leads passes on to one colleague before they leave', async () => {
  const project = await start('nusrat')
  // A finished project, to show that it is neither counted nor passed on.
  const done = await start('nusrat', { status: 'done' })
  const { rpc } = company.as('ayesha')
  const leading = async () =>
    (await rpc('people.offboard', ids.nusrat)).items.find(({ key }) => key === 'leading')
  await rpc('people.offboard.start', ids.nusrat, '2026-12-31', '')
  // the project and the team
  expect(await leading()).toMatchObject({ done: false, count: 2, passes: true })
  await rpc('people.offboard.pass', ids.nusrat, 'leading', ids.rafi)
  expect(await leading()).toMatchObject({ done: true })
  const { projects, teams } = await rpc('projects.boot')
  // Looked up by id, because both projects bear the same name. The finished one keeps Nusrat as
  // its lead, while the other project and the team go to Rafi.
  const leads = [project, done].map(one => projects.find(({ id }) => id === one)?.leadId)
  expect([...leads, teams.find(({ id }) => id === ops)?.leadId]).toEqual([ids.rafi, ids.nusrat, ids.rafi])
})

test('work that moves to another project counts there, and no longer in the first', async () => {
  const [one, other] = [await start('nusrat'), await start('nusrat')]
  const totals = async () => {
    const { projects } = await company.as('nusrat').rpc('projects.boot')
    return [one, other].map(project => projects.find(({ id }) => id === project)?.total)
  }
  // Made one after the other in the first project, so the totals start at 2 and 0.
  const [desk, lamp] = [
    await add('rafi', { title: 'Desk', projectId: one }),
    await add('rafi', { title: 'Lamp', projectId: one }),
  ]
  expect(await totals()).toEqual([2, 0])
  // Moving the desk must lower one total and raise the other; counting it only where it arrives
  // would give 2 and 1.
  await company.as('rafi').rpc('projects.issue.save', { id: desk, projectId: other })
  expect(await totals()).toEqual([1, 1])
  // Deleting counts too: the lamp was the last item in the first project.
  await company.as('rafi').rpc('projects.issue.delete', lamp)
  expect(await totals()).toEqual([0, 1])
})

test("whoever was given or let in on one item doesn't learn of a closed project through it", async () => {
  const [rafi, mita, guido] = [company.as('rafi'), company.as('mita'), company.as('guido')]
  const project = await start('nusrat', { name: 'Buy Padma Ltd' })
  // Made outside the project and then moved into it, so that the move itself is part of the item's
  // history.
  const item = await add('rafi', { title: 'Book a room' })
  await rafi.rpc('projects.issue.save', { id: item, projectId: project })
  // The mention lets Mita open the item, though she isn't in the team.
  await rafi.rpc('projects.comment', item, 'Can you help, @Mita Das?')
  const { activity } = await mita.rpc('projects.issue', item)
  // The history, oldest first here, says that the item moved but not to which project.
  expect(activity.map(({ what }) => what)).toEqual(['made this', 'put it in another project'])
  await expect(mita.rpc('projects.issue.save', { id: item, assigneeId: ids.mita })).rejects.toThrow(
    /isn't open/,
  )
  // Answers as if there were no such project, so the refusal doesn't give away that it exists.
  await expect(mita.rpc('projects.project', project)).rejects.toMatchObject({ code: 'notfound' })

  await rafi.rpc('projects.issue.save', { id: item, assigneeId: ids.guido })
  // Posted while Guido has the item: his only notice is about the item, and neither the project's
  // name nor the update reaches him.
  await company.as('nusrat').rpc('projects.update.post', project, 'on_track', 'They want five crore.')
  const { items } = await guido.rpc('notify.list')
  expect(items.map(({ text }) => text)).toEqual(['Rafi Ahmed gave you OPS-1 “Book a room”'])

  // Mita is on staff, and being given the item opens the project to her; a mention alone did not.
  await rafi.rpc('projects.issue.save', { id: item, assigneeId: ids.mita })
  expect((await mita.rpc('projects.project', project)).name).toBe('Buy Padma Ltd')
})

test('an update tells how things stood then, sets the health and reaches whoever is on the project', async () => {
  const project = await start('nusrat', { target: '2026-12-20' })
  const done = await add('rafi', { title: 'Find a place', projectId: project, assigneeId: ids.rafi })
  // Due yesterday, which makes the draft suggest that the project is at risk.
  await add('rafi', { title: 'Order desks', projectId: project, due: '2026-12-09' })
  await company.as('rafi').rpc('projects.issue.save', { id: done, cat: 'done' })
  const rafi = company.as('rafi')
  const draft = await rafi.rpc('projects.update.draft', project)
  expect(draft.health).toBe('at_risk')
  // The pattern also fixes the order: what is done comes before what is late, with any lines
  // between.
  expect(draft.body).toMatch(
    /Done so far[\s\S]*OPS-1 Find a place[\s\S]*Late:[\s\S]*OPS-2 Order desks, due 9 Dec/,
  )

  await rafi.rpc('projects.update.post', project, draft.health, draft.body)
  // Added after the update was posted. The snapshot must go on saying two items and 50 per cent,
  // which it wouldn't if it were worked out on reading.
  await add('rafi', { title: 'Paint the wall', projectId: project })
  const { health, updates } = await rafi.rpc('projects.project', project)
  expect(health).toBe('at_risk')
  expect(updates).toMatchObject([
    {
      authorName: 'Rafi Ahmed',
      snapshot: { progress: 50, diff: '1 item finished · 2 items added · 1 item late' },
    },
  ])
  const { items } = await company.as('nusrat').rpc('notify.list')
  expect(items.map(({ text }) => text)).toContain('Rafi Ahmed wrote how “Chattogram office” is going')
})

test('what a project is about is kept once, however often it is saved', async () => {
  const project = await start('nusrat')
  const save = (text: string) =>
    company.as('nusrat').rpc('projects.project.save', { id: project, doc: textToRichDoc(text) })
  // Three long texts, the last the same as the second, so only two of the saves change anything.
  for (const text of ['a', 'b', 'b']) await save(text.repeat(10_000))

  const { doc, activity } = await company.as('rafi').rpc('projects.project', project)
  expect(doc).toEqual(textToRichDoc('b'.repeat(10_000)))
  const changed = 'changed what it is about'
  // Newest first; the repeated save leaves no entry of its own.
  expect(activity.map(({ what }) => what)).toEqual([changed, changed, 'started the project'])
  // Reads the project and its past straight from the store, beneath the methods.
  const kept = company.inside(call => [
    call.records(Projects).need(project),
    call.records(Projects).past(project),
  ])
  // One text alone has 10,000 characters, so the limit fails as soon as the record or its history
  // holds a copy.
  expect(JSON.stringify(kept).length).toBeLessThan(5000)
})

test('projects and goals begin with a name, and later changes do without it', async () => {
  const ayesha = company.as('ayesha')
  await expect(ayesha.rpc('projects.project.save', { summary: 'Two floors' })).rejects.toThrow('a name')
  const backwards = { name: 'New store', start: '2026-12-20', target: '2026-12-01' }
  await expect(ayesha.rpc('projects.project.save', backwards)).rejects.toThrow('before the start')
  await expect(ayesha.rpc('projects.goal.save', { target: '2026-12-30' })).rejects.toThrow('a name')
  const id = await start('ayesha')
  // The id marks a change, so the name may be missing, and it stays as it was.
  await ayesha.rpc('projects.project.save', { id, summary: 'Two floors' })
  expect(await ayesha.rpc('projects.project', id)).toMatchObject({ name: 'Chattogram office' })
})

test('a project is changed by who runs it, and seen by who works there', async () => {
  const project = await start('rafi')
  const rename = { id: project, name: 'Sylhet office' }
  // Mita isn't in the team, so the project is not found rather than forbidden.
  await expect(company.as('mita').rpc('projects.project.save', rename)).rejects.toMatchObject({
    code: 'notfound',
  })
  const add = company
    .as('mita')
    .rpc('projects.milestone.save', { projectId: project, name: 'Mine', target: '' })
  await expect(add).rejects.toMatchObject({ code: 'notfound' })
  // Two different refusals: Mita is on staff but outside the team, while a guest can't start a
  // project even without a team.
  await expect(start('mita')).rejects.toThrow(/open to you/)
  await expect(start('guido', { teamId: '' })).rejects.toMatchObject({ code: 'forbidden' })
  // The manager who leads the team, Ayesha, and Rafi, who started the project, may all rename it.
  for (const who of ['nusrat', 'ayesha', 'rafi']) await company.as(who).rpc('projects.project.save', rename)
  await expect(
    company.as('rafi').rpc('projects.project.save', { id: project, leadId: 'nobody' }),
  ).rejects.toThrow(/works here/)
})

test('a deleted project leaves its items where they are, and no files behind', async () => {
  const project = await start('nusrat')
  const item = await add('rafi', { title: 'Find a place', projectId: project })
  const nusrat = company.as('nusrat')
  const file = await nusrat.rpc('projects.upload', btoa('a plan'), 'plan.txt', 'text/plain')
  // Attaches the file to an update, so that deleting the project has a file to take along.
  await nusrat.rpc('projects.update.post', project, 'on_track', 'Here is the plan.', [file.id])
  await nusrat.rpc('projects.project.delete', project)
  // Nothing else in this test stores a file, so an empty list means that the attachment went too.
  expect(company.inside(call => call.records(Files).find())).toEqual([])
  // The item loses its project but isn't archived or removed with it.
  expect(await company.as('rafi').rpc('projects.issue', item)).toMatchObject({
    projectId: '',
    archived: false,
  })
  expect((await company.as('rafi').rpc('projects.boot')).projects).toEqual([])
})

// The rows cover a number that rises, one that falls, one without a start or current value, and
// one past its end. For complaints, (25 - 40) / (10 - 40) is a half; 140 of 100 is held at 100.
test.each([
  [{ metric: 'customers', from: 20, to: 100, now: 60 }, 50],
  [{ metric: 'complaints', from: 40, to: 10, now: 25 }, 50],
  [{ metric: 'customers', from: null, to: 100, now: null }, 0],
  [{ metric: 'customers', from: 0, to: 100, now: 140 }, 100],
])('how far a goal has come: %j', async (numbers, progress) => {
  const ayesha = company.as('ayesha')
  await ayesha.rpc('projects.goal.save', { name: 'More of them', target: '2026-12-30', ...numbers })
  // Ten of the twenty days to 30 December are gone, so 50 per cent is expected in every row,
  // whatever the number did.
  await company.pass({ days: 10 })
  const [goal] = (await ayesha.rpc('projects.boot')).goals
  expect(goal).toMatchObject({ measured: true, progress, expected: 50 })
})

test('a goal without numbers goes with the work of its projects; its owner moves only its number', async () => {
  const ayesha = company.as('ayesha')
  // An empty metric and three nulls leave the goal unmeasured, so its progress comes from the
  // items of its projects.
  const goal = { name: 'Two offices', ownerId: ids.rafi, metric: '', from: null, to: null, now: null }
  const { id } = await ayesha.rpc('projects.goal.save', goal)
  const project = await start('nusrat', { goalId: id })
  const item = await add('rafi', { title: 'Find a place', projectId: project })
  await add('rafi', { title: 'Order desks', projectId: project })
  await company.as('rafi').rpc('projects.issue.save', { id: item, cat: 'done' })
  // One of two items is done. This has to be checked before Rafi sets a number, since any number
  // makes the goal a measured one.
  expect((await ayesha.rpc('projects.boot')).goals).toMatchObject([{ measured: false, progress: 50 }])
  await company.as('rafi').rpc('projects.goal.save', { id, now: 3 })
  await expect(
    company.as('rafi').rpc('projects.goal.save', { id, name: 'One office' }),
  ).rejects.toMatchObject({
    code: 'forbidden',
  })
  // Mita neither owns the goal nor manages, so even its number is closed to her.
  await expect(company.as('mita').rpc('projects.goal.save', { id, now: 3 })).rejects.toMatchObject({
    code: 'forbidden',
  })
  // Ayesha removes a goal that Rafi owns, so he is told.
  await ayesha.rpc('projects.goal.delete', id)
  const [told] = (await company.as('rafi').rpc('notify.list')).items
  expect(told?.text).toMatch(/removed your goal “Two offices”$/)
})

test('insights count what their lists show, for the people and teams that the caller sees', async () => {
  const mine = { teamId: ops, assigneeId: ids.rafi }
  await add('rafi', { ...mine, title: 'Late and urgent', due: '2026-12-09', priority: 1 })
  // Exactly seven days ahead, the last day that still counts for the week.
  await add('rafi', { ...mine, title: 'Next week', due: '2026-12-17', cat: 'waiting' })
  // Left out of the team's open count of 2, but found as unassigned under Ops and in the company's
  // count of 3.
  await add('rafi', { title: 'Nobody has it' })
  const done = await add('rafi', { ...mine, title: 'Done' })
  await company.as('rafi').rpc('projects.issue.save', { id: done, cat: 'done' })

  const { counts, weekly, people } = await company.as('nusrat').rpc('projects.dashboard', 'team')
  expect(counts).toMatchObject({
    open: 2,
    overdue: 1,
    week: 1,
    done7: 1,
    done7prev: 0,
    waiting: 1,
    urgent: 1,
    high: 1,
  })
  expect(weekly).toHaveLength(12)
  // The last of the twelve weeks is the present one, and its 3 added are Rafi's items without the
  // unassigned one.
  expect(weekly.at(-1)).toEqual({ week: '2026-12-07', added: 3, done: 1 })
  expect(people).toMatchObject([{ name: 'Rafi Ahmed', open: 2, overdue: 1, done14: 1 }])
  expect((await company.as('nusrat').rpc('projects.dashboard', 'team', ops)).counts.unassigned).toBe(1)
  expect((await company.as('mita').rpc('projects.dashboard', 'me')).counts.open).toBe(0)
  expect((await company.as('ayesha').rpc('projects.dashboard', 'company')).counts.open).toBe(3)
  // Insights into a team or the whole company are refused to Mita; her own are merely empty.
  await expect(company.as('mita').rpc('projects.dashboard', 'team', ops)).rejects.toMatchObject({
    code: 'forbidden',
  })
  await expect(company.as('mita').rpc('projects.dashboard', 'company')).rejects.toMatchObject({
    code: 'forbidden',
  })

  // On 10 December, overdue ends on the 9th, the week runs from the 11th to the 17th, and done7
  // from the 4th to today. The waiting item is no work in progress, so doing stays at 0.
  expect((await company.as('rafi').rpc('projects.home')).mine).toEqual({
    overdue: 1,
    today: 0,
    week: 1,
    doing: 0,
    done7: 1,
  })
})

test('what waits for somebody in any module is on their work, and answered there', async () => {
  const leave = {
    typeId: '',
    start: '2026-12-14',
    end: '2026-12-14',
    half: 'none',
    reason: 'A wedding',
  } as const
  // The id of the leave type isn't known beforehand, so it is looked up by name and replaces the
  // empty one above.
  const { types } = await company.as('rafi').rpc('time.boot')
  const typeId = types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  await company.as('rafi').rpc('time.leave.request', { ...leave, typeId })
  const { waiting } = await company.as('nusrat').rpc('projects.mywork')
  // The request comes from another module, and its card carries the answer that Nusrat can give on
  // the spot.
  expect(waiting).toMatchObject([
    { text: expect.stringMatching(/^Rafi Ahmed asks for/), act: { label: 'Approve' } },
  ])
  expect((await company.as('mita').rpc('projects.mywork')).waiting).toEqual([])
})

test('a drafted update names no work of a team that is closed to some of its readers', async () => {
  // Without a team the project is open to Mita as well, though its item belongs to a team that she
  // isn't in.
  const project = await start('ayesha', { teamId: '' })
  await add('rafi', {
    title: 'Replace the cook',
    assigneeId: ids.rafi,
    projectId: project,
    due: '2026-12-09',
  })
  // Makes sure that there is such a reader; otherwise leaving out the title would prove nothing.
  expect((await company.as('mita').rpc('projects.project', project)).name).toBe('Chattogram office')
  const { body } = await company.as('rafi').rpc('projects.update.draft', project)
  // Rafi can see the item himself, yet the draft only counts it, since others will read what he
  // posts.
  expect(body).toContain('Late:\n• 1 item')
  expect(body).not.toContain('cook')
})
