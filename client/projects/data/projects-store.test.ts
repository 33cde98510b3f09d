/*
 * Runs the real store against a small fake service kept in memory, with fake timers so that its
 * delayed reads happen on demand. `write` plays a change on the service's side, the store's own
 * methods play the person at this screen, and `asked` records which calls went out. Each test
 * starts with the whole list loaded and `asked` empty, then compares what the store shows before
 * and after `settle`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem } from '../../../model/projects/work'
import type { RpcEnvelope } from '../../../model/rpc'
import { clearReadCache } from '../../core/read-cache'
import { fakeService } from '../../core/testing'
import { type ProjectsStore, projectsStore } from './projects-store'

const state = (id: string, cat: string) => ({ id, name: id, cat, position: 0 })
const boot = {
  people: [],
  teams: [
    { id: 'ops', states: [state('ops-todo', 'todo'), state('ops-done', 'done'), state('ops-sent', 'done')] },
    { id: 'web', states: [state('web-todo', 'todo'), state('web-live', 'done')] },
  ],
} as unknown as ProjectsBoot

const item = (id: string, more: Partial<WorkItem> = {}) =>
  ({
    id,
    key: `OPS-${id}`,
    teamId: 'ops',
    stateId: 'ops-todo',
    title: id,
    parentId: '',
    priority: 0,
    ...more,
  }) as WorkItem

/** A service that remembers which items changed after which mark. */
let items: (WorkItem & { at: number })[]
/**
 * Counts the writes. List answers carry it as text, and the store sends it back as `since` to
 * learn what came later.
 */
let at: number
let refuses: string
let asked: string[]
let store: ProjectsStore

/**
 * Changes an item on the service only, or makes it when the id is new; the store learns of it at
 * its next read.
 */
const write = (id: string, changes: Partial<WorkItem>) => {
  clearReadCache()
  // Raised before the row is stamped, so the row counts as newer than any mark handed out so far.
  at++
  items = items.some(row => row.id === id)
    ? items.map(row => (row.id === id ? { ...row, ...changes, at } : row))
    : [...items, { ...item(id, changes), at }]
}
const answers: Record<string, (args: never[]) => unknown> = {
  'projects.boot': () => boot,
  'projects.issues': ([query]: { ids?: string[]; since?: string; cursor?: string | null }[]) => {
    if (query?.ids) return items.filter(({ id }) => query.ids?.includes(id))
    const listed = items.filter(({ archived }) => !archived)
    // Archived rows are included here but not in `total`: the store has to hear of them to drop
    // them, and then compares its own count with the total.
    if (query?.since)
      return { rows: items.filter(row => row.at > Number(query.since)), total: listed.length, at: `${at}` }
    const from = Number(query?.cursor ?? 0)
    // Pages hold two rows, so the three items of the setup already need a second one. `next` is
    // there only if a row follows.
    return { rows: listed.slice(from, from + 2), next: listed[from + 2] && `${from + 2}`, at: `${at}` }
  },
  'projects.issue.save': ([{ id = '', ...changes } = {}]: Partial<WorkItem>[]) => write(id, changes),
  'projects.issue.bulk': () => null,
}

/**
 * Tells the three list queries apart by their last key: `cursor` for a page, `since` for changes,
 * `ids` for chosen items. It depends on the order in which projects-api writes those keys.
 */
const nameOf = ({ fn, args }: RpcEnvelope) =>
  fn === 'projects.issues' ? `issues ${Object.keys(args[0] as object).at(-1)}` : fn.replace('projects.', '')

beforeEach(async () => {
  vi.useFakeTimers()
  at = 1
  items = ['1', '2', '3'].map(id => ({ ...item(id), at }))
  refuses = ''
  asked = []
  fakeService(envelope => {
    asked.push(nameOf(envelope))
    // Refusing comes before the answer is worked out, so a refused save leaves `items` untouched,
    // though the call is still recorded.
    if (refuses === envelope.fn) return { ok: false, code: 'no', error: 'Not yours' }
    return { ok: true, data: answers[envelope.fn]?.(envelope.args as never[]) ?? null }
  })
  store = projectsStore()
  await store.reload()
  asked = []
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const shown = (field: keyof WorkItem = 'id') => store.data().issues?.map(item => item[field])
/**
 * Longer than all four tries of a read after a change, which wait 250 + 3 × 500 = 1750 ms.
 */
const settle = () => vi.advanceTimersByTimeAsync(3000)

test('all pages are read once; later only what changed, in the place it had', async () => {
  expect(shown()).toEqual(['1', '2', '3'])
  write('2', { title: 'moved' })
  write('4', {})
  write('1', { archived: true })
  await store.reload()
  expect(shown('title')).toEqual(['4', 'moved', '3'])
  expect(asked).toEqual(['boot', 'issues since'])

  // Vanishes without a new mark, so the changes say nothing of it. The store counts three items
  // against a total of two and reads the whole list again, which also brings the service's order.
  items = items.filter(({ id }) => id !== '3')
  await store.reload()
  expect(shown()).toEqual(['2', '4'])
})

test('a category becomes the first status of its kind in the team of each item', async () => {
  write('3', { teamId: 'web', stateId: 'web-todo' })
  await store.reload()
  const before = store.data().issues?.[1]
  const saving = store.patch(['1', '3'], { cat: 'done' })
  // Checked before the save is awaited: the change shows at once. ops has two done states and the
  // first is taken; web has its own.
  expect(shown('stateId')).toEqual(['ops-done', 'ops-todo', 'web-live'])
  // The same object, not just an equal one: items that weren't chosen must keep their identity.
  expect(store.data().issues?.[1]).toBe(before)
  expect(await saving).toEqual({ ok: true })
})

test('a refused change takes back only what nothing newer has changed', async () => {
  refuses = 'projects.issue.save'
  const refused = store.patch(['1'], { title: 'first', priority: 2 })
  // Saves through its own `run`, which the refusal doesn't touch, so both changes are under way
  // together and only the first fails.
  const saved = store.patch(['1'], { title: 'second' }, async () => {})
  expect(await refused).toBe(false)
  expect(await saved).toEqual({ ok: true })
  expect(store.data().issues?.[0]).toMatchObject({ title: 'second', priority: 0 })
  // Neither title reached the service, so the delayed read of item 1 brings back the one it has
  // there.
  await settle()
  expect(store.data().issues?.[0]).toMatchObject({ title: '1' })
})

test('an answer from before a change never undoes it, and what it brought still comes', async () => {
  write('2', { title: 'from a colleague' })
  const reading = store.reload()
  await store.patch(['1'], { title: 'mine' })
  await reading
  // The read began before the change, so its answer is held off as a whole: item 2 still has its
  // old title here.
  expect(shown('title')).toEqual(['mine', '2', '3'])
  await settle()
  expect(shown('title')).toEqual(['mine', 'from a colleague', '3'])
})

test('after a change, its items and what they are steps of are read again; many are asked for as a whole', async () => {
  write('1', { parentId: '3' })
  await store.reload()
  asked = []
  // Item 1 is a step of 3, whose count changes on the service during the save. Both ids go into
  // one request.
  await store.patch(['1'], { title: 'done' }, async () => write('3', { subsDone: 1 }))
  await settle()
  expect(asked).toEqual(['issues ids'])
  expect(store.data().issues?.[2]?.subsDone).toBe(1)

  asked = []
  // One more than the 50 items that are read by id, so the store asks for what changed instead.
  await store.patch(
    Array.from({ length: 51 }, (_, id) => `${id}`),
    { priority: 1 },
  )
  await settle()
  expect(asked).toEqual(['issue.bulk', 'boot', 'issues since'])
})

test('an item that moved to another team has its new key at once', async () => {
  // Only the answer to the save carries the new key; no timer has run yet, so no later read can
  // have brought it.
  await store.patch(['1'], { teamId: 'web' }, async () => ({ key: 'WEB-7' }))
  expect(shown('key')).toEqual(['WEB-7', 'OPS-2', 'OPS-3'])
})

test('an item that was just made is never listed twice', async () => {
  store.add(item('tmp-1'))
  write('4', {})
  store.add(item('4'))
  // The list has both the temporary item and the real one by now. The first of the two places gets
  // the saved item and the other goes.
  store.replace('tmp-1', item('4', { title: 'saved' }))
  expect(shown('title')).toEqual(['saved', '1', '2', '3'])
  store.remove('4')
  expect(shown()).toEqual(['1', '2', '3'])
})

test('an item that is being deleted stays out while a colleague changes others, until that is undone', async () => {
  // Takes it out of the list on this side only; the service still has it, which is why it can come
  // back.
  store.remove('2')
  write('1', { title: 'from a colleague' })
  await store.reload()
  expect(shown('title')).toEqual(['from a colleague', '3'])
  store.bringBack('2')
  await settle()
  expect(shown()).toEqual(['1', '2', '3'])
})

test('without a whole list the failure shows; with one, what was seen stays', async () => {
  // Only the list is refused, while the boot record is still answered.
  refuses = 'projects.issues'
  await store.reload()
  expect(store.data()).toMatchObject({ error: '', issues: items.map(({ id }) => ({ id })) })

  // A second store that has read nothing yet, so it has no list to fall back on and must show the
  // service's words.
  const other = projectsStore()
  expect(await other.reload()).toBeUndefined()
  expect(other.data().error).toBe('Not yours')
  refuses = ''
  expect(await other.reload()).toEqual(boot)
  expect(other.data().error).toBe('')
})
