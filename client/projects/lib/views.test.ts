/*
 * Follows a view from an address or a saved filter to the items it shows: reading, writing,
 * filtering, counting, sorting and grouping. The tests share one boot, whose today is 2025-11-05,
 * and dates in the items are chosen around that day. Many results are compared as ids joined by
 * spaces, so a wrong order fails as well as a wrong item.
 */
import { expect, test } from 'vitest'
import type { FilterCond, FilterField, FilterOp, ViewState } from '../../../model/projects/view'
import type { WorkItem } from '../../../model/projects/work'
import { DISPLAY_DEFAULTS } from './display-options'
import { countByValue, filterItems } from './filter-items'
import { groupItems } from './group-items'
import { savedViewFilter, viewFromSaved } from './saved-view'
import { sortItems } from './sort-items'
import { bootOf, item, label, project } from './testing'
import { itemsParams, paramsFromView, sameView, viewFromParams } from './view-params'

const boot = bootOf({
  labels: [label('bug', 'Bug', 'Type'), label('idea', 'Idea', 'Type'), label('vip', 'VIP')],
})
const cond = (f: FilterField, op: FilterOp, ...v: string[]): FilterCond => ({ f, op, v })
/**
 * Display parts go in the second argument: a display within the first would be overwritten by the
 * defaults.
 */
const viewOf = (view: Partial<ViewState> = {}, display: Partial<ViewState['display']> = {}): ViewState => ({
  conds: [],
  q: '',
  ...view,
  display: { ...DISPLAY_DEFAULTS, ...display },
})
const idsOf = (items: WorkItem[]) => items.map(one => one.id).join(' ')

test('an address holds a view, and only what is unusual about it', () => {
  expect(paramsFromView(viewOf())).toEqual({})
  // Hidden sub-items are written as '0', because a blank would be dropped and read back as shown.
  expect(paramsFromView(viewOf({}, { done: '30', subs: false }))).toEqual({ done: '30', subs: '0' })
  const view = viewOf(
    { conds: [cond('status', 'is', '@doing', 'a:b,c;d'), cond('links', 'not')], q: 'rent' },
    { layout: 'board', group: 'label:Type', sort: 'manual', done: 'all' },
  )
  const params = paramsFromView(view)
  // Colons, commas and semicolons part the pieces of f, so inside a value they are
  // percent-encoded: a:b,c;d becomes a%3Ab%2Cc%3Bd. A condition without values keeps its last
  // colon.
  expect(params.f).toBe('status:is:%40doing,a%3Ab%2Cc%3Bd;links:not:')
  expect(viewFromParams(boot, params)).toEqual(view)
  expect(itemsParams({ conds: [cond('labels', 'any', 'L1')] })).toEqual({ f: 'labels:any:L1' })
})

// The first row loses an unknown field, an unknown operator and the text after a third colon. In
// the second, a percent sign that encodes nothing stays as typed and the blank between two commas
// goes. The last has three unknown values, and each falls back to the usual.
test.each<[Record<string, string>, Partial<ViewState>, Partial<ViewState['display']>]>([
  [{ f: 'colour:is:red;status:is:%40todo:x;status:like:a' }, { conds: [cond('status', 'is', '@todo')] }, {}],
  [{ f: 'creator:is:100%,,me' }, { conds: [cond('creator', 'is', '100%', 'me')] }, {}],
  [{ team: 'OPS' }, { conds: [cond('team', 'is', 'ops')] }, {}],
  [{ team: 'ops', label: 'bug' }, { conds: [cond('team', 'is', 'ops'), cond('labels', 'any', 'bug')] }, {}],
  [{ team: 'ops', f: 'team:not:web' }, { conds: [cond('team', 'not', 'web')] }, {}],
  [{ team: 'gone' }, {}, {}],
  [{ show: 'open', done: 'all' }, {}, { done: 'none' }],
  [{ show: 'all' }, {}, { done: 'all' }],
  [{ show: 'done' }, { conds: [cond('status', 'is', '@done')] }, {}],
  [{ sort: 'colour', done: '8', layout: 'pile' }, {}, {}],
])('reads the address %j', (params, view, display) => {
  expect(viewFromParams(boot, params)).toEqual(viewOf(view, display))
})

test('a saved view opens as it was, also an older or a damaged one', () => {
  const view = viewOf({ conds: [cond('team', 'is', 'ops'), cond('blocked', 'is')] }, { sort: 'due' })
  const opened = viewFromSaved(boot, savedViewFilter(view))
  expect(sameView(opened, view)).toBe(true)
  // The same conditions turned round write another f, so they count as another view.
  expect(sameView(opened, { ...view, conds: view.conds.toReversed() })).toBe(false)

  // Without a v this is read as an older filter: the number 1 becomes '1', the blank labelId gives
  // no condition, and show turns into the display's done.
  expect(viewFromSaved(boot, { teamId: 'web', priority: 1, labelId: '', show: 'all' })).toEqual(
    viewOf({ conds: [cond('team', 'is', 'web'), cond('priority', 'is', '1')] }, { done: 'all' }),
  )
  // The null and the unknown field x vanish, due gets 'is' and no values, and a q that isn't text
  // becomes blank.
  expect(viewFromSaved(boot, { v: 2, conds: [null, { f: 'x' }, { f: 'due' }], q: 7 })).toEqual(
    viewOf({ conds: [cond('due', 'is')] }),
  )
})

// Each row has a condition, then an item that passes and one that doesn't, often just across a
// border. With today on the 5th, 'week' reaches the 9th and 'next7' the 12th, while 'before' and
// 'after' leave out the day they name. An item in the unknown state 'gone' is treated as to do,
// and a canceled one counts as completed.
test.each<[FilterCond, yes: Partial<WorkItem>, no: Partial<WorkItem>]>([
  [cond('status', 'is', '@doing'), { stateId: 'ops-doing' }, { stateId: 'ops-todo' }],
  [cond('status', 'is', 'at WORK'), { teamId: 'web', stateId: 'web-doing' }, { stateId: 'ops-todo' }],
  [cond('status', 'not', '@todo'), { stateId: 'ops-doing' }, { stateId: 'gone' }],
  [cond('assignee', 'is', 'me', 'none'), { assigneeId: 'me' }, { assigneeId: 'tanvir' }],
  [cond('assignee', 'not', 'none'), { assigneeId: 'me' }, { assigneeId: '' }],
  [cond('priority', 'any', '1', '2'), { priority: 2 }, { priority: 0 }],
  [cond('labels', 'any', 'bug', 'vip'), { labelIds: ['vip'] }, { labelIds: ['idea'] }],
  [cond('labels', 'all', 'bug', 'vip'), { labelIds: ['vip', 'bug'] }, { labelIds: ['vip'] }],
  [cond('labels', 'none', 'bug'), { labelIds: [] }, { labelIds: ['vip', 'bug'] }],
  [cond('milestone', 'is', 'none'), {}, { milestoneId: 'm1' }],
  [cond('due', 'is', 'overdue'), { due: '2025-11-04' }, { due: '2025-11-05' }],
  [cond('due', 'is', 'week'), { due: '2025-11-09' }, { due: '2025-11-10' }],
  [cond('due', 'is', 'next7'), { due: '2025-11-12' }, { due: '2025-11-13' }],
  [cond('due', 'is', 'before:2025-12-01'), { due: '2025-11-30' }, { due: '2025-12-01' }],
  [cond('due', 'is', 'after:2025-12-01', 'none'), { due: '' }, { due: '2025-12-01' }],
  [cond('due', 'not', 'any'), { due: '' }, { due: '2025-12-01' }],
  // six days ago and seven, by the clock in Dhaka
  [
    cond('created', 'is', '7'),
    { createdAt: '2025-10-29T18:00:00.000Z' },
    { createdAt: '2025-10-29T17:59:59.999Z' },
  ],
  [
    cond('updated', 'not', '1'),
    { updatedAt: '2025-11-04T17:00:00.000Z' },
    { updatedAt: '2025-11-05T03:00:00.000Z' },
  ],
  [cond('completed', 'is', '7'), { doneAt: '2025-11-03T03:00:00.000Z' }, { doneAt: '' }],
  [cond('completed', 'not', '7'), { doneAt: '' }, { canceledAt: '2025-11-03T03:00:00.000Z' }],
  [cond('sub', 'not'), {}, { parentId: 'other' }],
  [cond('blocked', 'is'), { blocked: 1 }, {}],
  [cond('following', 'any'), { watchers: ['me'] }, { watchers: ['tanvir'] }],
])('%j tells items apart', (asked, yes, no) => {
  // Both items go in together and just 'yes' may come out, so a filter that passes everything
  // fails here, as does one that passes nothing.
  expect(idsOf(filterItems(boot, [item('yes', yes), item('no', no)], viewOf({ conds: [asked] })))).toBe('yes')
})

test('conditions without values, and last days that are no number, let everything through', () => {
  // '1e99' is a number to JavaScript, but no Date reaches that many days back, so it has to be
  // turned down like 'x'.
  const conds = [
    cond('status', 'not'),
    cond('due', 'not'),
    cond('created', 'not', 'x'),
    cond('updated', 'is', '1e99'),
  ]
  expect(filterItems(boot, [item('one')], viewOf({ conds }))).toHaveLength(1)
})

test('finished items show as long as the display says, or when they are asked for', () => {
  const done = { stateId: 'ops-done' }
  // Seen from the 5th, recent was done 6 days ago and older 16, so the usual display keeps the
  // first and it takes '30' to show the second. The undated one has no doneAt, just a fresh
  // updatedAt, and the archived one stays out throughout.
  const items = [
    item('open'),
    item('recent', { ...done, doneAt: '2025-10-30T04:00:00.000Z' }),
    item('older', { ...done, doneAt: '2025-10-20T04:00:00.000Z' }),
    item('undated', { ...done, updatedAt: '2025-11-04T04:00:00.000Z' }),
    item('away', { archived: true }),
  ]
  const shown = (view: ViewState) => idsOf(filterItems(boot, items, view))
  expect(shown(viewOf())).toBe('open recent undated')
  expect(shown(viewOf({}, { done: '30' }))).toBe('open recent older undated')
  expect(shown(viewOf({}, { done: 'none' }))).toBe('open')
  // Asking for a finished status goes before the display: even with done at 'none', all three
  // finished items show, the older one too.
  expect(shown(viewOf({ conds: [cond('status', 'is', '@done')] }, { done: 'none' }))).toBe(
    'recent older undated',
  )
  expect(shown(viewOf({ conds: [cond('status', 'is', 'shipped')] }))).toBe('recent older undated')

  const counts = countByValue(
    boot,
    items,
    'status',
    viewOf({ conds: [cond('status', 'is', '@todo')] }),
    [],
    ['@todo', 'Shipped', '@canceled'],
  )
  expect([...counts]).toEqual([
    ['@todo', 1],
    ['Shipped', 3],
    ['@canceled', 0],
  ])
})

test('counts how many items each value would leave beside the other conditions', () => {
  const items = [
    item('a', { assigneeId: 'me', due: '2025-11-05', labelIds: ['bug', 'vip'] }),
    item('b', { assigneeId: 'tanvir', due: '2025-11-05', title: 'Rent' }),
    item('c', { due: '2025-11-01', labelIds: ['bug'] }),
  ]
  const view = viewOf({ conds: [cond('assignee', 'is', 'me')] })
  const counts = (field: FilterField, ...values: string[]) => [
    ...countByValue(boot, items, field, view, [], values).values(),
  ]
  // Counting assignees ignores the condition on me, so b counts for tanvir and c, which has
  // nobody, for 'none'.
  expect(counts('assignee', 'me', 'tanvir', 'none', 'gone')).toEqual([1, 1, 1, 0])
  // For another field that condition holds and leaves just a, so bug counts 1 although c has it
  // too.
  expect(counts('labels', 'bug', 'vip', 'idea')).toEqual([1, 1, 0])
  // c is overdue, but it isn't mine, hence the 0.
  expect(counts('due', 'today', 'overdue')).toEqual([1, 0])
  // The search ignores case and the spaces around it.
  expect(idsOf(filterItems(boot, items, viewOf({ q: ' RENT ' })))).toBe('b')
  // With subs off, an item that has a parentId is left out.
  expect(
    idsOf(filterItems(boot, [item('sub', { parentId: 'a' }), ...items], viewOf({}, { subs: false }))),
  ).toBe('a b c')
})

test('sorts by urgency, then by date, then the newest first', () => {
  const items = [
    item('none', { priority: 0, due: '2025-11-01' }),
    item('undated', { priority: 1 }),
    item('newer', { priority: 1, createdAt: '2025-10-02T04:00:00.000Z' }),
    item('dated', { priority: 1, due: '2025-12-01' }),
    item('low', { priority: 4, sort: -1 }),
  ]
  // The three of priority 1 lead: dated has a date, and newer was created a day after undated.
  // Then comes 4, and 0 goes last despite the earliest date.
  expect(idsOf(sortItems(items, 'priority'))).toBe('dated newer undated low none')
  // This order doesn't look at createdAt, so undated and newer tie and stay as given.
  expect(idsOf(sortItems(items, 'due'))).toBe('none dated undated newer low')
  // A sort of -1 puts low first. The others share 0, so newer follows, and the last three tie on
  // createdAt as well.
  expect(idsOf(sortItems(items, 'manual'))).toBe('low newer none undated dated')
})

test('groups items in their order, with a place for what is to do', () => {
  const items = [
    item('a', { stateId: 'ops-doing', assigneeId: 'zara', due: '2025-11-04', labelIds: ['idea', 'bug'] }),
    item('b', { stateId: 'ops-doing', assigneeId: 'me', projectId: 'move' }),
    item('c', { stateId: 'ops-later', due: '2025-11-12' }),
    item('d', { stateId: 'ops-later', assigneeId: 'tanvir', due: '2025-11-13' }),
  ]
  // The project has to be in the boot for its group to get a name.
  const known = { ...boot, projects: [project('move', 'Office move')] }
  const groups = (group: string, conds: FilterCond[] = []) =>
    groupItems(known, items, viewOf({ conds }, { group })).map(
      one => `${one.id} ${one.title}: ${idsOf(one.items)}`,
    )
  // Without a team the groups are categories that hold for every team, and to do is there although
  // it is empty.
  expect(groups('status')).toEqual(['doing In progress: a b', 'todo To do: ', 'backlog Backlog: c d'])
  // One team in the conditions brings that team's own states and their names instead.
  expect(groups('status', [cond('team', 'is', 'ops')])).toEqual([
    'sops-doing At work: a b',
    'sops-todo To do: ',
    'sops-later Someday: c d',
  ])
  expect(groups('assignee')).toEqual([
    'ame Ayesha Rahman: b',
    'azara Someone: a',
    'atanvir Tanvir Hasan: d',
    'anone No one yet: c',
  ])
  expect(groups('project')).toEqual(['pmove Office move: b', 'pnone No project: a c d'])
  // The 12th is the last of the next 7 days, so the 13th already counts as later.
  expect(groups('due')).toEqual([
    'dlate Late: a',
    'dweek Next 7 days: c',
    'dlater Later: d',
    'dnone No date: b',
  ])
  // An item with two labels of the group lies under both, which is why a appears twice.
  expect(groups('label:Type')).toEqual(['lbug Bug: a', 'lidea Idea: a', 'lnone No Type: c d b'])
  // All four have priority 3, so their dates decide: the 4th, the 12th, the 13th, then b without
  // one.
  expect(groups('none')).toEqual(['all All: a c d b'])
})
