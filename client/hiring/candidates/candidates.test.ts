/*
 * Checks two sets of rules without rendering anything: what a drop on a board column asks for, and
 * how the parameters a chart passes on become a filter and chips. The first runs as a table
 * through dropped with the real STATE_COLUMNS, the second takes one drill from drillOf through the
 * other helpers.
 */
import { expect, test } from 'vitest'
import type { Application } from '../../../model/hiring/application'
import { dropped, STATE_COLUMNS } from './columns'
import { drillChips, drillFilter, drillOf, withoutDrill } from './drill'

/**
 * Somebody who has sent, isn't on hold and may be decided on, so each row names just what differs;
 * the cast covers the fields left out.
 */
const someone = (more: Partial<Application>) =>
  ({ id: '1001', status: 'submitted', held: false, canDecide: true, ...more }) as Application

test.each<[Partial<Application>, string, ReturnType<typeof dropped> | RegExp]>([
  [{}, 'In review', { decision: 'next' }],
  [{}, 'New', undefined],
  [{}, 'Applying', undefined],
  [{ held: true }, 'New', { decision: 'hold' }],
  [{ held: true }, 'On hold', undefined],
  [{ status: 'in_review' }, 'New', /can't move back/],
  [{ status: 'in_review', held: true }, 'New', /can't move back/],
  [{ status: 'started' }, 'Approved', /still applying/],
  [{ status: 'started' }, 'Not selected', { decision: 'reject' }],
  [{ canDecide: false, status: 'started' }, 'Not selected', /hiring manager decides/],
])('%j dropped on %s', (application, label, expected) => {
  const column = STATE_COLUMNS.find(one => one.label === label) as (typeof STATE_COLUMNS)[number]
  const outcome = dropped(someone(application), column)
  if (expected instanceof RegExp) expect(outcome).toEqual({ refusal: expect.stringMatching(expected) })
  else expect(outcome).toEqual(expected)
})

test('what a chart led to narrows the list, reads as chips and can be taken off', () => {
  const drill = drillOf({
    ...{ dow: '1', hour: '9', scoreMin: '40', scoreMax: '59', job: 'j1' },
    ...{ reviewer: 'p1', reviewerName: 'Rafi', verdict: 'yes' },
  })
  expect(drillFilter(drill)).toEqual({
    ...{ dow: 1, hour: 9, scoreMin: 40, scoreMax: 59, reviewer: 'p1', verdict: 'yes' },
  })
  expect(drillChips(drill).map(([, text]) => text)).toEqual([
    ...['Mons', '9:00–10:00', 'Auto score 40–59', 'Said yes: Rafi'],
  ])
  // Taking off the reviewer takes the verdict too, as it means nothing alone.
  expect(drillFilter(withoutDrill(drill, 'reviewer'))).not.toHaveProperty('verdict')
})
