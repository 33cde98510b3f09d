/*
 * Runs the two steps in a row: `jobWithIt` cuts the job out of a sentence that gives something to
 * somebody, and `otherJob` holds it against the item's title, giving the new job or undefined
 * where the item covers it already.
 */
import { expect, test } from 'vitest'
import { jobWithIt, otherJob } from './other-job'

const REGISTER = 'Bring the needle register'
test.each([
  ['give hasina the needle register to fill today', REGISTER, 'fill the needle register'],
  ['give the needle register to hasina to fill', REGISTER, 'fill the needle register'],
  ['let hasina banu fill the needle register by friday', REGISTER, 'fill the needle register'],
  ['assign hasina to fill the needle register', REGISTER, 'fill the needle register'],
  // what the item says itself, or only names
  ['give the needle register to hasina', REGISTER, undefined],
  ['give the needle register to hasina banu', REGISTER, undefined],
  ['give hasina the needle register to bring', REGISTER, undefined],
  ['let hasina finish the needle register', REGISTER, undefined],
  ['give imran the spring polo costing to check', 'Spring polo costing', undefined],
])('“%s”, beside the item “%s”, is the new job %s', (text, title, job) => {
  // Without a job in the text `said` is undefined, and `&&` hands that on to `toBe`.
  const said = jobWithIt(text)
  expect(said && otherJob(title, said)).toBe(job)
})
