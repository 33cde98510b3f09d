/*
 * Checks the calendar's rules without drawing anything: how a due date is classed, which entries a
 * set of projects, milestones and items yields and in what order, and who belongs to somebody's
 * team. Each test feeds plain records to the functions and compares what they return.
 */
import { expect, test } from 'vitest'
import type { Milestone } from '../../../model/projects/project'
import { bootOf, item, person, project, TODAY } from '../lib/testing'
import { byUrgency, calendarEntries } from './calendar-entries'
import { dateClass } from './date-class'
import { reportingTree } from './reporting-tree'

// The rows sit on the edges of the ranges. With today at 2025-11-05, the 12th is 7 days off and
// still soon, the 13th is 8 and upcoming, and 2025-12-06 is 31 and later.
test.each([
  ['2025-11-04', 'late'],
  [TODAY, 'soon'],
  ['2025-11-12', 'soon'],
  ['2025-11-13', 'upcoming'],
  ['2025-12-06', 'later'],
])('due on %s it is %s, and done once it is done', (due, expected) => {
  expect(dateClass(due, false, TODAY)).toBe(expected)
  expect(dateClass(due, true, TODAY)).toBe('done')
})

test('a day has its late project first, and nothing of what was cancelled or put away', () => {
  const late = { target: '2025-11-04' }
  const milestone = {
    id: 'm',
    projectId: 'move',
    name: 'Lease',
    target: TODAY,
    progress: 40,
    done: 0,
    total: 1,
  }
  const boot = bootOf({
    projects: [
      { ...project('move', 'Office move'), ...late },
      { ...project('old', 'Old one'), ...late, archived: true },
    ],
    milestones: [milestone, { ...milestone, id: 'gone', projectId: 'old' }] as Milestone[],
  })
  const issues = [
    item('desks', { due: '2025-11-04' }),
    item('never', { due: '2025-11-04', stateId: 'ops-none', archived: true }),
    item('shipped', { due: '2025-11-04', stateId: 'ops-done' }),
  ]
  // Four entries have to match exactly, so the archived item and the archived project with its
  // milestone must be absent. The finished item comes last although its date is as early as that
  // of the late ones.
  expect(calendarEntries(boot, issues).toSorted(byUrgency)).toMatchObject([
    { label: '◆ Office move', title: 'Office move target date', sig: 'late' },
    { id: 'desks', sig: 'late', meta: ['Nobody on it', 'OPS-desks'] },
    { id: 'm:m', sig: 'soon', meta: ['Milestone', { project: 'Office move' }, '40% done'] },
    { id: 'shipped', sig: 'done' },
  ])
})

test('a team is whoever reports to somebody, through others too, also in a circle', () => {
  const reports = (id: string, reportsTo: string) => ({ ...person(id, id), reportsTo })
  // a, b and c report to each other in a ring, so the walk from a must stop when it meets a again;
  // d reports to x and stays out.
  const people = [reports('a', 'c'), reports('b', 'a'), reports('c', 'b'), reports('d', 'x')]
  expect([...reportingTree(people, 'a')]).toEqual(['a', 'b', 'c'])
})
