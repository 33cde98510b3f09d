/*
 * Checks the status line for a new, a draft, a live and a retired scheme, each row giving changes
 * to the test scheme, whether edits are unsaved, and the expected text.
 */
import { expect, test } from 'vitest'
import type { IncentiveScheme } from '../../../model/incentives/scheme'
import { aScheme } from '../testing'
import { statusLine } from './status-line'

test.each<[Partial<IncentiveScheme> | undefined, isUnsaved: boolean, string]>([
  [undefined, true, 'New · not saved'],
  [{ status: 'Draft', live: undefined, versions: [], hasDraft: true }, false, 'Draft, never published'],
  [{}, false, 'Live · version 1 · since Oct 2026'],
  [{ hasDraft: true }, false, 'Live · version 1 · since Oct 2026 · unpublished changes'],
  [{ hasDraft: true }, true, 'Live · version 1 · since Oct 2026 · not saved'],
  [
    { version: 2, live: undefined, upcoming: [{ version: 2, from: '2027-01' }] },
    false,
    'Live · version 2 · version 2 starts Jan 2027',
  ],
  [{ live: { version: 1, from: '0000-00' } }, false, 'Live · version 1 · since the start'],
  [{ status: 'Retired', retiredFrom: '2027-02' }, false, 'Retired from Feb 2027'],
])('%o, unsaved: %s', (scheme, isUnsaved, line) => {
  // `undefined` is passed on as a new scheme, while `{}` yields the test scheme unchanged, which
  // is live.
  expect(statusLine(scheme && aScheme(scheme), isUnsaved)).toBe(line)
})
