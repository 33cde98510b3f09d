/*
 * Calls the projects methods as different people and checks what each of them may see, change and
 * hear of. Each test gets a fresh company with a fixed clock and two teams: nusrat leads
 * Operations, mita leads Website, rafi works in both and guido is a guest in neither. The helpers
 * save, add, open and keys act for a named person. Numbers count up from 1 in each team, which is
 * why tests can name OPS-2 or WEB-3 outright. Bulk data and states that are awkward to reach go
 * straight into the records through company.inside.
 */
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ItemSave } from '../../../model/projects/item'
import type { ItemsPage, ItemsSince } from '../../../model/projects/methods'
import type { RichNode } from '../../../model/rich/rich-doc'
import { People } from '../../people'
import { openTestCompany, type TestCompany } from '../../testing'
import { Items } from './items'

let company: TestCompany
let ids: Record<'nusrat' | 'rafi' | 'mita' | 'guido', string>
let ops: string
let web: string

// a Thursday
beforeEach(async () => {
  // Due dates of repeating work are worked out from this day, so expected dates such as 2026-12-31
  // hold only as long as it stays.
  company = openTestCompany({ now: '2026-12-10T04:00:00Z' })
  const nusrat = company.add({ name: 'Nusrat Jahan', role: 'manager' }).id
  const rafi = company.add({ name: 'Rafi Ahmed', role: 'member', managerId: nusrat }).id
  const mita = company.add({ name: 'Mita Das', role: 'member' }).id
  const guido = company.add({ name: 'Guido Rossi', role: 'guest' }).id
  ids = { nusrat, rafi, mita, guido }
  const ayesha = company.as('ayesha')
  ops = (
    await ayesha.rpc('projects.team.save', { name: 'Operations', key: 'OPS', extra: [rafi], leadId: nusrat })
  ).id
  web = (
    await ayesha.rpc('projects.team.save', { name: 'Website', key: 'WEB', extra: [mita, rafi], leadId: mita })
  ).id
})
afterEach(() => company.close())

const save = (who: string, item: ItemSave) => company.as(who).rpc('projects.issue.save', item)
/**
 * The team comes before the spread, so an item that names its own teamId would win over
 * Operations.
 */
const add = (who: string, item: ItemSave) => save(who, { teamId: ops, ...item })
const open = (who: string, id: string) => company.as(who).rpc('projects.issue', id)
const keys = async (who: string) => {
  const { rows } = (await company.as(who).rpc('projects.issues', { doneDays: 60 })) as ItemsPage
  // Sorted as text, so that expectations don't hang on the order in which the page lists its rows.
  return rows.map(({ key }) => key).sort()
}
const FORBIDDEN = { code: 'forbidden' }
/**
 * An item that somebody may not see is answered as not found rather than forbidden, which doesn't
 * give away that it exists.
 */
const UNSEEN = { code: 'notfound' }

test('each person sees the work of their teams, and what they were given, wrote or follow', async () => {
  const first = await add('rafi', { title: 'Order desks' })
  await save('mita', { teamId: web, title: 'New front page' })
  expect(first.key).toBe('OPS-1')
  expect(await keys('ayesha')).toEqual(['OPS-1', 'WEB-1'])
  expect(await keys('nusrat')).toEqual(['OPS-1'])
  expect(await keys('mita')).toEqual(['WEB-1'])
  await expect(open('mita', first.id)).rejects.toMatchObject(UNSEEN)
  await expect(open('mita', 'OPS-1')).rejects.toMatchObject(UNSEEN)
  const meet = (who: string) => company.as(who).rpc('presence.get', `issue:${first.id}`)
  await expect(meet('mita')).rejects.toMatchObject(UNSEEN)
  // The same call has to work for rafi. Otherwise the refusal above could come from a wrong topic
  // and not from mita's lack of sight.
  await meet('rafi')
  await expect(add('mita', { title: 'Into a closed team' })).rejects.toMatchObject(UNSEEN)

  // The mention alone opens the item to mita, who was refused it a few lines up. Her next call
  // also shows that a key is understood in small letters.
  await company.as('rafi').rpc('projects.comment', first.id, 'Can you help, @Mita Das?')
  expect((await open('mita', 'ops-1')).comments).toMatchObject([{ authorName: 'Rafi Ahmed', mine: false }])
  const { items } = await company.as('mita').rpc('notify.list')
  expect(items[0]?.text).toBe('Rafi Ahmed mentioned you on OPS-1 “Order desks”: Can you help, @Mita Das?')
})

test('whoever is only named once a comment was changed comes in as well, and nobody hears twice', async () => {
  const { id } = await add('rafi', { title: 'Order desks', assigneeId: ids.nusrat })
  const rafi = company.as('rafi')
  await rafi.rpc('projects.comment', id, 'Which ones, @Nusrat Jahan?')
  const [comment] = (await open('rafi', id)).comments
  // nusrat is named in both texts and mita only in the second. The edit must therefore tell mita
  // and leave nusrat with the one notice that she already has.
  await rafi.rpc('projects.comment.edit', comment?.id ?? '', 'Which ones, @Nusrat Jahan or @Mita Das?')
  expect((await open('mita', id)).title).toBe('Order desks')
  const told = async (who: string) => (await company.as(who).rpc('notify.list')).items.map(({ text }) => text)
  expect(await told('mita')).toEqual([expect.stringMatching(/^Rafi Ahmed mentioned you/)])
  expect(await told('nusrat')).toEqual([expect.stringMatching(/^Rafi Ahmed mentioned you/)])
})

test('naming somebody who left lets nobody else in', async () => {
  // This name begins with "Mita Das", who still works here. If mentions matched on the beginning
  // alone, the comment below would let the wrong person in.
  company.add({ name: 'Mita Dasgupta', role: 'member', status: 'Left', email: 'left@meghna.test' })
  const { id } = await add('rafi', { title: 'Order desks' })
  await company.as('rafi').rpc('projects.comment', id, 'This was for @Mita Dasgupta')
  await expect(open('mita', id)).rejects.toMatchObject(UNSEEN)
})

test('guests change how their work stands, and nothing else', async () => {
  const { id } = await add('rafi', { title: 'Check the contract', assigneeId: ids.guido })
  const other = await add('rafi', { title: 'Not for guests' })
  expect(await keys('guido')).toEqual(['OPS-1'])
  await save('guido', { id, cat: 'doing' })
  await company.as('guido').rpc('projects.comment', id, 'Page 3 is missing.')
  await expect(save('guido', { id, title: 'Something else' })).rejects.toMatchObject(FORBIDDEN)
  // The status by itself would be allowed, but one field too many refuses the whole save, so
  // nothing is changed by halves.
  await expect(save('guido', { id, cat: 'done', due: '2026-12-20' })).rejects.toMatchObject(FORBIDDEN)
  // guido wasn't given this one, so it isn't forbidden to him but not found.
  await expect(save('guido', { id: other.id, cat: 'done' })).rejects.toMatchObject(UNSEEN)
  await expect(save('guido', { title: 'A new one' })).rejects.toThrow()
})

test('an item that moves to another team has a number and a status there, and keeps its story', async () => {
  const { id } = await add('rafi', { title: 'Shop window', cat: 'doing' })
  await save('rafi', { id, cat: 'doing' })
  expect(await save('rafi', { id, teamId: web })).toEqual({ id, key: 'WEB-1' })
  const { key, startedAt, stateId, activity } = await open('mita', id)
  const { teams } = await company.as('mita').rpc('projects.boot')
  // Statuses belong to a team, so the item can't keep its old stateId. It must have one from
  // Website's own list, of the same cat as before.
  const states = teams.find(({ id }) => id === web)?.states
  expect(states?.find(({ id }) => id === stateId)?.cat).toBe('doing')
  expect(key).toBe('WEB-1')
  expect(startedAt).toBeTruthy()
  expect(activity.map(({ what }) => what)).toContain('moved it to Website')
  // the number it had isn't given to another
  expect((await add('rafi', { title: 'Another' })).key).toBe('OPS-2')
})

test('work that waits for other work is not done before it, unless both are finished together', async () => {
  const rafi = company.as('rafi')
  const [lease, move] = [
    await add('rafi', { title: 'Sign the lease' }),
    await add('rafi', { title: 'Move in' }),
  ]
  // Read from the first item: OPS-2 is blocked by OPS-1. The other item may be given by key, as
  // here, or by id, as below.
  await rafi.rpc('projects.issue.relate', move.id, 'OPS-1', 'blocked')
  await expect(save('rafi', { id: move.id, cat: 'done' })).rejects.toThrow('OPS-2 waits for OPS-1')
  // This would close a circle, with OPS-1 waiting for OPS-2 while OPS-2 waits for OPS-1, and
  // neither could ever be finished.
  await expect(rafi.rpc('projects.issue.relate', lease.id, move.id, 'blocked')).rejects.toThrow(/waits for/)
  expect(await open('rafi', move.id)).toMatchObject({
    relations: [{ kind: 'blocked', issue: { key: 'OPS-1' } }],
  })
  // Asked for by ids, the items come as a bare list of rows instead of a page with a total.
  const rows = (await rafi.rpc('projects.issues', { ids: [lease.id, move.id] })) as ItemsPage['rows']
  expect(rows).toMatchObject([{ blocking: 1 }, { blocked: 1 }])
  // The waiting item stands first on purpose of the check: taken one by one it would be refused,
  // as OPS-1 is still open at that point. The rule has to look at the whole batch.
  await rafi.rpc('projects.issue.bulk', [move.id, lease.id], { cat: 'done' })
  expect(await rafi.rpc('projects.issues', { ids: [move.id] })).toMatchObject([{ blocked: 0 }])
})

test('whoever waits for work that is closed to them learns whom to ask', async () => {
  const rafi = company.as('rafi')
  // The lease is in Operations, where mita sees nothing, while the item that waits for it is in
  // her own team. The message may name the person to ask, but not the key or title of the hidden
  // item.
  const lease = await add('rafi', { title: 'Sign the lease', assigneeId: ids.nusrat })
  const move = await save('rafi', { teamId: web, title: 'Move in' })
  await rafi.rpc('projects.issue.relate', move.id, lease.id, 'blocked')
  await expect(save('mita', { id: move.id, cat: 'done' })).rejects.toThrow(
    "WEB-1 waits for work that isn't open to you. Ask Nusrat Jahan about it.",
  )
})

test('several items change all together or not at all', async () => {
  const mine = await add('rafi', { title: 'Mine' })
  const theirs = await save('mita', { teamId: web, title: 'Theirs' })
  // The item that nusrat may change comes first, so changes made one after the other would have
  // reached it before the second is refused. Its priority must still be 3, the value it got when
  // it was added without one.
  const change = company.as('nusrat').rpc('projects.issue.bulk', [mine.id, theirs.id], { priority: 1 })
  await expect(change).rejects.toMatchObject(UNSEEN)
  expect((await open('rafi', mine.id)).priority).toBe(3)
})

test('finished work that repeats comes back once, on its next day and with nothing ticked', async () => {
  const doc = {
    type: 'doc' as const,
    content: [{ type: 'taskList', content: [{ type: 'taskItem', attrs: { checked: true } }] }],
  }
  const { id } = await add('rafi', { title: 'Pay the rent', due: '2026-08-31', repeat: 'monthly', doc })
  // Finished twice, with a reopening in between. Only the first time may bring a new item, so the
  // list ends at OPS-2.
  for (const cat of ['done', 'todo', 'done'] as const) await save('rafi', { id, cat })
  expect(await keys('rafi')).toEqual(['OPS-1', 'OPS-2'])
  const next = await open('rafi', 'OPS-2')
  // One month on from 31 August is long past on 10 December. The date moves on to the first month
  // end still to come, and lands on the 31st although September and November have only 30 days.
  expect(next).toMatchObject({ due: '2026-12-31', repeat: 'monthly', doneAt: '' })
  expect(JSON.stringify(next.doc)).toContain('"checked":false')
})

test('work that repeats comes back with its steps, and one that repeats by itself goes along', async () => {
  const { id: month } = await add('rafi', { title: 'Close the month', due: '2026-12-31', repeat: 'monthly' })
  const step = (title: string, fields: ItemSave = {}) => add('rafi', { title, parentId: month, ...fields })
  // The four items take OPS-1 to OPS-4. This step has no repeat of its own, so it moves with its
  // parent: a month on from 30 December is 30 January.
  await step('Count the cash', { due: '2026-12-30', assigneeId: ids.rafi, cat: 'done' })
  await step('Dropped', { cat: 'canceled' })
  // This one repeats by itself and keeps its own pace: from 10 to 17 December, not a month on. It
  // must turn up under the new parent once, not once for each of the two repeats.
  const { id: weekly } = await step('Count the store', { due: '2026-12-10', repeat: 'weekly' })
  await company.as('rafi').rpc('projects.issue.bulk', [month, weekly], { cat: 'done' })

  const subIssues = [
    { title: 'Count the store', due: '2026-12-17', repeat: 'weekly' },
    { title: 'Count the cash', due: '2027-01-30', assigneeId: ids.rafi, doneAt: '' },
  ]
  // Two steps and not three: the canceled one isn't brought back.
  expect(await open('rafi', 'OPS-6')).toMatchObject({ subs: 2, subsDone: 0, subIssues })
  // The old month keeps its three steps, and the canceled one counts as done. The next weekly
  // count isn't among them, since it belongs to the new month.
  expect(await open('rafi', month)).toMatchObject({ subs: 3, subsDone: 3 })
})

test('repeating work that was put away is not done into another that nobody sees', async () => {
  const { id } = await add('rafi', { title: 'Pay the rent', repeat: 'monthly' })
  await save('rafi', { id, archived: true })
  await save('rafi', { id, cat: 'done' })
  // OPS-2 is the number that a next item would have had. Because the archived item makes none, it
  // must also keep its own repeat.
  await expect(open('rafi', 'OPS-2')).rejects.toMatchObject(UNSEEN)
  expect((await open('rafi', id)).repeat).toBe('monthly')
})

test('a parent and its repeating step are finished or moved in one go', async () => {
  const { id: parent } = await add('rafi', { title: 'Close the month' })
  const { id: step } = await add('rafi', { title: 'Count the store', repeat: 'monthly', parentId: parent })
  const bulk = company.as('rafi')
  await bulk.rpc('projects.issue.bulk', [step, parent], { cat: 'done' })
  // The parent doesn't repeat, so the step's successor stays under it: two steps, of which the
  // finished one counts as done.
  expect(await open('rafi', parent)).toMatchObject({ subs: 2, subsDone: 1 })
  // Here the parent comes first, while above the step did. Both orders have to work.
  await bulk.rpc('projects.issue.bulk', [parent, step], { teamId: web })
  expect((await open('rafi', step)).teamId).toBe(web)
})

test('nobody hears of work that was taken back, or given to another, as soon as it was added', async () => {
  const heard = async () => (await company.as('mita').rpc('notify.list')).items.map(({ text }) => text)
  const { id } = await save('rafi', { teamId: web, title: 'A slip', assigneeId: ids.mita })
  // Deleted before any time has passed, so the notice about it must never arrive. The item below
  // is handed on just as quickly.
  await company.as('rafi').rpc('projects.issue.delete', id)
  const given = await save('rafi', { teamId: web, title: 'Not for Mita', assigneeId: ids.mita })
  await save('rafi', { id: given.id, assigneeId: ids.nusrat })
  await save('rafi', { teamId: web, title: 'Draw the plan', assigneeId: ids.mita })
  await company.pass({ seconds: 10 })
  // The deleted item and the one handed on used up WEB-1 and WEB-2. Exactly one notice is left,
  // and it is about the third.
  expect(await heard()).toEqual(['Rafi Ahmed gave you WEB-3 “Draw the plan”'])
})

test('whoever had an item for a while reads that it was taken off them, and no longer that it is theirs', async () => {
  const heard = async () => (await company.as('mita').rpc('notify.list')).items.map(({ text }) => text)
  const { id } = await save('rafi', { teamId: web, title: 'Order needles', assigneeId: ids.nusrat })
  // With this wait the item no longer counts as just added, so the changes of hands that follow
  // are told at once.
  await company.pass({ seconds: 10 })
  await save('rafi', { id, assigneeId: ids.mita })
  expect(await heard()).toContain('Rafi Ahmed gave you WEB-1 “Order needles”')
  await save('rafi', { id, assigneeId: ids.nusrat })
  // An exact match, since the earlier notice that gave her the item has to be gone and not merely
  // be followed by the new one.
  expect(await heard()).toEqual(['Rafi Ahmed took WEB-1 “Order needles” off your list'])
})

test('whoever does the work hears of the day that a colleague gave it', async () => {
  const heard = async () => (await company.as('mita').rpc('notify.list')).items.map(({ text }) => text)
  const { id } = await save('rafi', { teamId: web, title: 'Sign the lease', assigneeId: ids.mita })
  // The day is set before the first notice goes out, so mita reads one text with the day in it and
  // not two notices.
  await save('rafi', { id, due: '2026-12-14' })
  await company.pass({ seconds: 10 })
  expect(await heard()).toEqual(['Rafi Ahmed gave you WEB-1 “Sign the lease”, due 14 Dec'])
  // She set this day herself and must hear nothing of it. The count of two below would be three
  // otherwise.
  await save('mita', { id, due: '2026-12-15' })
  // Two changes in a row make one notice, and it names the last day, 1 June.
  for (const due of ['2027-05-01', '2027-06-01']) await save('rafi', { id, due })
  await company.pass({ minutes: 1 })
  expect((await heard())[0]).toMatch(/^Rafi Ahmed made WEB-1 due 1 Jun.*: “Sign the lease”$/)
  expect(await heard()).toHaveLength(2)
  await save('mita', { id, cat: 'done' })
  // News goes the other way too: rafi added the item and hears that mita finished it.
  const [told] = (await company.as('rafi').rpc('notify.list')).items
  expect(told?.text).toMatch(/ moved WEB-1 to Done: “Sign the lease”$/)
})

test("work that repeats is nobody's again once whoever did it has left", async () => {
  const { id } = await add('rafi', { title: 'Pay the rent', repeat: 'weekly', assigneeId: ids.mita })
  // The item was given to her while she was here. Its successor can't simply copy the assignee,
  // but has to look at whether she still is.
  company.inside(call => call.records(People).change(ids.mita, { status: 'Left' }))
  await save('rafi', { id, cat: 'done' })
  expect(await open('rafi', 'OPS-2')).toMatchObject({ title: 'Pay the rent', assigneeId: '' })
})

test('who asks again hears only of what changed, also of what left the list', async () => {
  const rafi = company.as('rafi')
  const [one, two] = [await add('rafi', { title: 'One' }), await add('rafi', { title: 'Two' })]
  // The answer carries its own mark in time, and handing it back as since asks for what changed
  // after it.
  const { at } = (await rafi.rpc('projects.issues', { doneDays: 60 })) as ItemsPage
  const since = async () => (await rafi.rpc('projects.issues', { doneDays: 60, since: at })) as ItemsSince
  // No rows means that nothing changed. The total still counts the whole list, so the reader can
  // check what they hold.
  expect(await since()).toMatchObject({ rows: [], total: 2 })
  await save('nusrat', { id: one.id, title: 'One more' })
  await save('nusrat', { id: two.id, archived: true })
  const { rows, total } = await since()
  // The archived item is sent as a row although it is off the list, because a reader who holds the
  // old list has to learn that it went. The total counts only what remains.
  expect(rows.map(({ title, archived }) => [title, archived])).toEqual([
    ['One more', false],
    ['Two', true],
  ])
  expect(total).toBe(1)
})

test('whoever loses single items hears which, however much others change', async () => {
  // Both are in Website, where nusrat isn't, so she sees them only because they were given to her.
  const [handedOn, deleted] = [
    await save('mita', { teamId: web, title: 'Call the printer', assigneeId: ids.nusrat }),
    await save('mita', { teamId: web, title: 'Call the courier', assigneeId: ids.nusrat }),
  ]
  const kept = await add('rafi', { title: 'Order desks' })
  const nusrat = company.as('nusrat')
  const { at } = (await nusrat.rpc('projects.issues', { doneDays: 60 })) as ItemsPage
  const since = async () => (await nusrat.rpc('projects.issues', { doneDays: 60, since: at })) as ItemsSince
  await save('mita', { id: handedOn.id, assigneeId: ids.mita })
  // Following an item is enough to see it, so losing the assignment alone wouldn't take it from
  // her.
  await nusrat.rpc('projects.issue.watch', handedOn.id, false)
  await company.as('mita').rpc('projects.issue.delete', deleted.id)
  const { gone, total } = await since()
  // Items that she can't read any more can't come as rows, so their ids come in gone, whether the
  // item was deleted or only closed to her.
  expect(gone).toEqual(expect.arrayContaining([handedOn.id, deleted.id]))
  expect(total).toBe(1)

  company.inside(call => {
    const item = call.records(Items).need(handedOn.id)
    // Adds 1,091 changed items that nusrat can't see. The answer then gives up on single changes:
    // a total of -1 says that the list has to be read anew.
    for (let no = 10; no <= 1100; no++) call.records(Items).add({ ...item, id: `item${no}`, no })
  })
  // a whole list of one is shorter than what she would have to be told
  expect(await since()).toMatchObject({ rows: [], total: -1 })
  expect(await keys('nusrat')).toEqual([kept.key])
})

test('whose team changes for another of the same size reads the list anew', async () => {
  const ayesha = company.as('ayesha')
  await add('rafi', { title: 'Order desks' })
  await save('mita', { teamId: web, title: 'New front page' })
  const { at } = (await company.as('mita').rpc('projects.issues', { doneDays: 60 })) as ItemsPage
  // mita goes out of Website here and into Operations on the next line. She has one team before
  // and after, so comparing the number of teams would miss the change.
  await ayesha.rpc('projects.team.save', { id: web, extra: [ids.rafi], leadId: ids.rafi })
  await ayesha.rpc('projects.team.save', { id: ops, extra: [ids.rafi, ids.mita] })
  expect(await company.as('mita').rpc('projects.issues', { doneDays: 60, since: at })).toMatchObject({
    total: -1,
  })
})

test('however much changed, it comes in pages; of a status that goes, on all items of its team', async () => {
  const { id } = await add('rafi', { title: 'Count the stock' })
  await save('mita', { teamId: web, title: 'Not for Nusrat' })
  company.inside(call => {
    const item = call.records(Items).need(id)
    // With the first item this makes 1,500 in Operations. The one in Website is there to show that
    // it isn't counted for nusrat.
    for (let no = 2; no <= 1500; no++) call.records(Items).add({ ...item, id: `item${no}`, no })
  })
  const nusrat = company.as('nusrat')
  const pagesSince = async (since: string) => {
    const pages: ItemsSince[] = []
    // The first round runs without a cursor because there are no pages yet. After that each page's
    // next leads on, until a page has none.
    for (let cursor: string | undefined; cursor || !pages.length; cursor = pages.at(-1)?.next)
      pages.push((await nusrat.rpc('projects.issues', { doneDays: 60, since, cursor })) as ItemsSince)
    // A set of ids shows that no item is skipped between pages, even if one came twice.
    expect(new Set(pages.flatMap(({ rows }) => rows.map(({ id }) => id))).size).toBe(1500)
    return pages
  }
  const pages = await pagesSince('0')
  // 999 and 501 make exactly 1,500, so here no item came twice either. Each page repeats the total
  // of the whole list.
  expect(pages.map(({ rows, total }) => [rows.length, total])).toEqual([
    [999, 1500],
    [501, 1500],
  ])

  const { teams } = await nusrat.rpc('projects.boot')
  const states = teams.find(({ id }) => id === ops)?.states ?? []
  await nusrat.rpc('projects.state.save', { teamId: ops, name: 'Counting', cat: 'doing' })
  // The list of states was read before "Counting" was added, so this finds the older "doing"
  // status. The new one has to exist first, since the last status of a sort can't be deleted.
  await nusrat.rpc('projects.state.delete', states.find(({ cat }) => cat === 'doing')?.id ?? '')
  await pagesSince(pages[0]?.at ?? '')
})

test('a text takes no picture that is too large for a phone, nor several that are together', async () => {
  const ofHeight = async (height: number) => {
    // A picture of one colour packs into a small PNG, so what gets refused is its width and height
    // and not the size of the file.
    const picture = sharp({ create: { width: 8000, height, channels: 3, background: 'red' } })
    const src = `data:image/png;base64,${(await picture.png().toBuffer()).toString('base64')}`
    return { type: 'image', attrs: { src } }
  }
  const docOf = (...content: RichNode[]) => ({ type: 'doc' as const, content })
  const half = await ofHeight(5000)
  const rafi = company.as('rafi')
  const { id } = await add('rafi', { title: 'Plan the office', doc: docOf(half) })
  // 8000 by 5000 is 40 million pixels and passes on its own. One picture of double height and two
  // halves in one text both come to 80 million, so the limit is on the sum.
  for (const doc of [docOf(await ofHeight(10_000)), docOf(half, half)]) {
    await expect(save('rafi', { id, doc })).rejects.toThrow(/too wide and high/)
    await expect(rafi.rpc('projects.project.save', { name: 'Office', doc })).rejects.toThrow(/too wide/)
  }
  // Even the picture that a single item accepts is refused here, because a bulk change takes no
  // doc at all. The cast is needed to get such a call past the type checker.
  await expect(rafi.rpc('projects.issue.bulk', [id], { doc: docOf(half) } as object)).rejects.toThrow(/doc/)
})

test('a deleted item takes its steps along, and frees what waited for it', async () => {
  const rafi = company.as('rafi')
  const parent = await add('rafi', { title: 'Fair in Dhaka' })
  const step = await add('rafi', { title: 'Book the stand', parentId: parent.id })
  const other = await add('rafi', { title: 'Print flyers' })
  // The flyers wait for the step and not for the parent. Deleting the parent must therefore also
  // undo the links of the steps that go with it, or "blocked" would stay at 1.
  await rafi.rpc('projects.issue.relate', other.id, step.id, 'blocked')
  // The parent would end up below its own step, a ring that a walk down the steps would never
  // leave.
  await expect(save('rafi', { id: parent.id, parentId: step.id })).rejects.toThrow(/step of itself/)
  expect(await open('rafi', parent.id)).toMatchObject({ subIssues: [{ key: 'OPS-2' }] })
  await rafi.rpc('projects.issue.delete', parent.id)
  expect(await keys('rafi')).toEqual(['OPS-3'])
  expect(await rafi.rpc('projects.issues', { ids: [other.id] })).toMatchObject([{ blocked: 0 }])
})

test("whoever was let in on one item doesn't get at its steps or at others' work through it", async () => {
  const parent = await add('rafi', { title: 'New office' })
  const step = await add('rafi', { title: 'Close the old one', parentId: parent.id })
  await company.as('rafi').rpc('projects.comment', parent.id, 'Can you help, @Mita Das?')
  // The mention opened the parent to mita, and now she even moves it to her own team. The step
  // stays in Operations and closed to her, so only WEB-1 is in her list.
  await save('mita', { id: parent.id, teamId: web })
  expect(await keys('mita')).toEqual(['WEB-1'])
  expect(await open('rafi', step.id)).toMatchObject({ key: 'OPS-2', parent: { key: 'WEB-1' } })

  await company.as('rafi').rpc('projects.comment', step.id, 'And here, @Mita Das?')
  const own = await save('mita', { teamId: web, title: 'Mine' })
  // Mentioned on the step as well, she may now see it and hang it under an item of her own.
  await save('mita', { id: step.id, parentId: own.id })
  await company.as('mita').rpc('projects.issue.delete', own.id)
  // The step was made by rafi, in a team that mita doesn't lead. Deleting her own item only takes
  // the step out from under it.
  expect(await open('rafi', step.id)).toMatchObject({ key: 'OPS-2', parentId: '' })
})

test('a status that is removed hands its items on; the last of its sort stays', async () => {
  const nusrat = company.as('nusrat')
  const states = async () =>
    (await nusrat.rpc('projects.boot')).teams.find(({ id }) => id === ops)?.states ?? []
  // A second status of the same sort, without which neither of the two could be removed.
  await nusrat.rpc('projects.state.save', { teamId: ops, name: 'In review', cat: 'doing' })
  const review = (await states()).find(({ name }) => name === 'In review')?.id ?? ''
  const { id } = await add('rafi', { title: 'Draft the offer', stateId: review })
  expect(await nusrat.rpc('projects.state.delete', review)).toEqual({ movedTo: 'In progress' })
  const doing = (await states()).find(({ cat }) => cat === 'doing')?.id ?? ''
  expect(await open('rafi', id)).toMatchObject({ stateId: doing })
  const { groups } = await nusrat.rpc('search.all', 'draft the offer')
  // The search result names the new status, so what the search holds has to follow when a status
  // hands its items on.
  expect(groups[0]?.items).toMatchObject([{ key: 'OPS-1', sub: 'In progress' }])
  await expect(nusrat.rpc('projects.state.delete', doing)).rejects.toThrow()
  await expect(
    company.as('mita').rpc('projects.state.save', { teamId: ops, name: 'X', cat: 'doing' }),
  ).rejects.toThrow()
})

test('files belong to whoever may open the item', async () => {
  const b64 = Buffer.from('a plan').toString('base64')
  const { id } = await add('rafi', { title: 'Plan the office' })
  const file = await company.as('rafi').rpc('projects.upload', b64, 'plan.txt', 'text/plain')
  // nusrat may change this item, but the file was sent by rafi and isn't on the item yet, so she
  // can't put it there.
  await expect(save('nusrat', { id, files: [file.id] })).rejects.toThrow(/Send it again/)
  await save('rafi', { id, files: [file.id] })
  expect((await open('nusrat', id)).files).toMatchObject([{ id: file.id, name: 'plan.txt' }])
  // A file that is attached must still be there after days have gone by.
  await company.pass({ days: 2 })
  expect((await open('nusrat', id)).files).toHaveLength(1)
})

test('two people who change one list at the same moment keep what each of them did', async () => {
  const upload = (who: string, name: string) =>
    company.as(who).rpc('projects.upload', Buffer.from(name).toString('base64'), name, 'text/plain')
  const [plan, lease, photo] = [
    (await upload('rafi', 'plan.txt')).id,
    (await upload('rafi', 'lease.txt')).id,
    (await upload('nusrat', 'photo.txt')).id,
  ]
  const link = (url: string) => ({ url, title: '' })
  const [shop, map] = [link('https://shop.test'), link('https://map.test')]
  const { id } = await add('rafi', { title: 'Plan the office', files: [plan] })
  // What both people had before them when they began. Each save is read as a change against this
  // and not as the whole new list.
  const seen = { files: [plan], links: [] }
  await save('rafi', { id, files: [lease], links: [shop], seen })
  // The list sent here still holds the plan, which rafi has just taken off. Against seen, nusrat
  // only added the photo, so the plan doesn't come back and the lease stays.
  await save('nusrat', { id, files: [plan, photo], links: [map], seen })
  const { files, links } = await open('rafi', id)
  expect(files.map(({ name }) => name)).toEqual(['lease.txt', 'photo.txt'])
  expect(links).toEqual([shop, map])
})

test("work of somebody who never came is nobody's again, and can be deleted", async () => {
  const ayesha = company.as('ayesha')
  const invited = company.add({ name: 'Tania Akter', role: 'member', status: 'Invited' }).id
  const { id } = await add('rafi', { title: 'Welcome guests', assigneeId: invited })
  // Removing the person must empty the assignee on the item, or it would point at somebody who
  // isn't there, and the deletion further down has to cope with that.
  await ayesha.rpc('people.remove', invited)
  expect(await open('rafi', id)).toMatchObject({ assigneeId: '', assigneeName: '' })
  await company.as('rafi').rpc('projects.issue.delete', id)
  expect(await keys('rafi')).toEqual([])
})

test('a team goes with its people when their department joins another', async () => {
  const ayesha = company.as('ayesha')
  await ayesha.rpc('people.depts.save', { name: 'Stores', headId: '' })
  // Each save answers with the list of departments, so this second one holds both and serves to
  // look up their ids.
  const depts = await ayesha.rpc('people.depts.save', { name: 'Logistics', headId: '' })
  const idOf = (wanted: string) => depts.find(({ name }) => name === wanted)?.id ?? ''
  // The team holds its department by name and not by id, so a merge has to rewrite it from
  // "Stores" to "Logistics".
  await ayesha.rpc('projects.team.save', { id: ops, dept: 'Stores' })
  await ayesha.rpc('people.depts.merge', idOf('Stores'), idOf('Logistics'))
  const { teams } = await ayesha.rpc('projects.boot')
  expect(teams.find(({ id }) => id === ops)?.dept).toBe('Logistics')
})
