/*
 * Runs myWorkOf on a handful of items and tasks, chosen to hit its separate rules, and checks
 * which bucket they land in and what is merely counted.
 */
import { expect, test } from 'vitest'
import type { MyWorkTask } from '../../../model/projects/my-work'
import { bootOf, item, TODAY } from '../lib/testing'
import { BUCKETS, myWorkOf } from './work-buckets'

/**
 * These count as the person's own because the id matches that of the person in the test boot.
 */
const mine = (id: string, fields = {}) => item(id, { assigneeId: 'me', ...fields })
const task = (id: string, due: string): MyWorkTask => ({
  source: 'compliance',
  id,
  title: id,
  due,
  when: '',
  status: '',
  page: '',
  params: {},
})

test('work lies under the day that wants it, the most urgent first, and what was put off nowhere', () => {
  // The dates fit a today of 2025-11-05: the 12th is seven days on and still this week, the 13th
  // is later. The task “own” has the source projects and must not turn up among the undated.
  const work = myWorkOf(
    bootOf(),
    [
      mine('plain', { due: '2025-11-04', priority: 0 }),
      mine('urgent', { due: '2025-11-04', priority: 1 }),
      mine('in7', { due: '2025-11-12' }),
      mine('in8', { due: '2025-11-13' }),
      mine('undated', { stateId: 'ops-doing' }),
      mine('backlog', { due: '2025-11-04', stateId: 'ops-later' }),
      mine('finished', { due: '2025-11-04', doneAt: `${TODAY}T04:00:00Z`, stateId: 'ops-done' }),
      item('others', { due: '2025-11-04', assigneeId: 'tanvir' }),
    ],
    [task('vat', '2025-11-04'), { ...task('own', ''), source: 'projects' }],
  )
  const ids = BUCKETS.map(({ id }) => work.of(id).map(one => ('item' in one ? one.item.id : one.task.id)))
  // One list per bucket, in the order of BUCKETS. “plain” has priority 0, which ranks like none,
  // so it ties with “vat” and stays ahead because items are put before tasks.
  expect(ids).toEqual([['urgent', 'plain', 'vat'], [], ['in7'], ['in8'], ['undated']])
  expect(work).toMatchObject({ backlog: 1, doneThisWeek: 1, inProgress: [{ id: 'undated' }] })
})
