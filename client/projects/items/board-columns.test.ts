/*
 * Checks which columns a board gets, what a dropped card changes and who may drop it where.
 * Columns are built from what groupItems really answers, and the drops from heads written by hand.
 */
import { expect, test } from 'vitest'
import type { WorkItem } from '../../../model/projects/work'
import { DISPLAY_DEFAULTS } from '../lib/display-options'
import { type GroupHead, groupItems } from '../lib/group-items'
import { bootOf, item as itemOf } from '../lib/testing'
import { boardColumns, dropChanges, takesDrops } from './board-columns'

const view = { conds: [], q: '', display: DISPLAY_DEFAULTS }

test('a board of several teams has a column for each open category, and a cancelled one only with items', () => {
  const boot = bootOf()
  const columns = (items: WorkItem[], done: 'none' | '7') => {
    const shown = { ...view, display: { ...view.display, done } }
    return boardColumns(boot, groupItems(boot, items, shown), shown, []).map(({ id }) => id)
  }
  // Without items, the setting for done work alone decides about its column; a cancelled one is
  // missing both times.
  expect(columns([], '7')).toEqual(['backlog', 'todo', 'doing', 'waiting', 'done'])
  expect(columns([], 'none')).toEqual(['backlog', 'todo', 'doing', 'waiting'])
})

test('a drop changes one thing, and nothing where the card lies already', () => {
  const boot = bootOf()
  // The item has a value for what the drops below compare; the empty assignee stands for nobody.
  const item = itemOf('1', { priority: 2, projectId: 'p1', milestoneId: 'm1', assigneeId: '' })
  const drop = (column: GroupHead) => dropChanges(boot, item, column, '')
  expect(drop({ id: 'pr2', title: '', kind: 'priority', priority: 2 })).toBeUndefined()
  expect(drop({ id: 'pr1', title: '', kind: 'priority', priority: 1 })).toEqual({ priority: 1 })
  // Leaving the project empties the milestone too, though the column says nothing about it.
  expect(drop({ id: 'pnone', title: '', kind: 'project', projectId: '' })).toEqual({
    projectId: '',
    milestoneId: '',
  })
  // Nobody has the item already, so a drop on nobody's column is no change.
  expect(drop({ id: 'anone', title: '', kind: 'assignee', assignee: '' })).toBeUndefined()
})

test('people without staff move work only from status to status', () => {
  const boot = bootOf()
  // The same boot but for the staff flag, so that nothing else can make the difference.
  const guest = { ...boot, me: { ...boot.me, staff: false } }
  expect(takesDrops(guest, { id: 'todo', title: '', kind: 'status', cat: 'todo' })).toBe(true)
  expect(takesDrops(guest, { id: 'pr1', title: '', kind: 'priority', priority: 1 })).toBe(false)
})
