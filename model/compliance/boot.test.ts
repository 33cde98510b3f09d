/*
 * Checks which task of another obligation has to come first, and when a closed task needs no
 * proof.
 */
import { expect, test } from 'vitest'
import { hasProof, taskToDoFirst } from './boot'
import type { ComplianceTask } from './task'

const task = (rid: string, due: string, st: ComplianceTask['st']) =>
  ({ id: `${rid} ${due}`, rid, due, st }) as ComplianceTask

const tasks = [
  task('salary', '2026-10-07', 'Done'),
  task('salary', '2026-11-07', 'Done'),
  task('salary', '2026-12-07', 'To do'),
  task('meeting', '2026-12-31', 'To do'),
]

// By 14 November both salary tasks in range are Done, so the later one wins over December's open
// one. The meeting has nothing due by then, so the search widens to all dates.
test.each([
  ['salary', '2026-11-14', 'salary 2026-11-07'],
  ['salary', '2026-12-14', 'salary 2026-12-07'],
  ['meeting', '2026-11-14', 'meeting 2026-12-31'],
  ['licence', '2026-11-14', undefined],
])('%s before what is due on %s', (rule, due, expected) => {
  expect(taskToDoFirst({ tasks }, rule, { due })?.id).toBe(expected)
})

test.each([
  ['Done', 'rafi', false],
  ['Not needed', 'rafi', false],
  // the company answered that it files by quarter
  ['Not needed', '', true],
] as const)('what is “%s”, by “%s”, can do without proof: %s', (st, doneBy, expected) => {
  // The note is a lone space, which trimming empties, so it can't pass for proof.
  expect(hasProof({ files: [] }, { id: 't1', st, doneBy, proof: '', note: ' ' })).toBe(expected)
})
