/*
 * Runs one-message turns through withCallTimed in one shared test company and matches the text
 * that comes back: two calls due today gain "today at" and a clock time, while an errand for
 * somebody else and a 30-hour delay stay as typed.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openTestCompany, type TestCompany } from '../../../testing'
import { withCallTimed } from './call-timed'

let company: TestCompany
beforeAll(() => {
  company = openTestCompany()
})
afterAll(() => company.close())

test.each([
  ['call azad back in two hours', /^call azad back today at \d\d:\d\d$/],
  ['azad busy, call back in an hour', /^azad busy, call back today at \d\d:\d\d$/],
  // what others do or read, and other days, stay as they are
  ['tell tasnim to call me in an hour', /^tell tasnim to call me in an hour$/],
  ['call azad in 30 hours', /^call azad in 30 hours$/],
])('“%s” says when that is today', (text, read) => {
  const { messages } = company.inside(call =>
    withCallTimed(call, { messages: [{ who: 'person', text }], skills: [] }),
  )
  // Only the shape of the time is matched, because it is counted from the call's own now.
  expect(messages[0]?.text).toMatch(read)
})
