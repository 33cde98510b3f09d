/*
 * Checks that each role in the library makes a job that could be published once a manager is
 * named.
 */
import { expect, test } from 'vitest'
import { publishChecklist } from '../../../model/hiring/readiness'
import { JOB } from '../jobs/job-shape'
import { ROLE_LIBRARY } from './library'

test.each(ROLE_LIBRARY.map(role => [role.roleId, role] as const))(
  'a job for the role %s lacks nothing but its hiring manager',
  (_id, { t: _t, family: _family, blurb: _blurb, words: _words, minutes, ...content }) => {
    const job = JOB.parse({ id: '', ...content })
    const open = publishChecklist({ ...job, managerId: '' } as Parameters<typeof publishChecklist>[0])
    // Comparing the whole list fails on any further gap, and also if the manager stops being asked
    // for.
    expect(open.filter(({ ok }) => !ok).map(({ id }) => id)).toEqual(['manager'])
    expect(minutes).toBeLessThan(40)
  },
)
