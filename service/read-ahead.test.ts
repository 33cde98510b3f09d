/*
 * Runs the read-ahead task of each module that has one, against a freshly opened company; a task
 * that throws fails the test.
 */
import { expect, test } from 'vitest'
import { runTask } from './kernel/crew'
import { modules } from './modules'
import { openStaffedCompany } from './testing'

test('what is read ahead after a start is something that an owner may read', async () => {
  const { office, inside, close } = openStaffedCompany()
  const company = inside(call => call.company.number)
  const ahead = modules.filter(({ readAhead }) => readAhead)
  // Keeps the loop from passing with nothing to run.
  expect(ahead.map(({ name }) => name)).toContain('insights')
  for (const { name: module } of ahead)
    await runTask(office, 'readAhead', { company, module, now: Date.now() })
  close()
})
