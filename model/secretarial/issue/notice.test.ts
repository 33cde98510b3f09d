/*
 * Checks the automatic notice day: seven days before 3 July is 26 June, before the founding, so it
 * becomes 1 July and is short.
 */
import { expect, test } from 'vitest'
import { noticeOf } from './notice'

test.each([
  ['2026-07-03', '2026-07-01', true],
  ['2026-07-20', '2026-07-13', false],
])('nobody is called before the company was there: for %s on %s', (date, day, isShort) => {
  const draft = { kind: 'board', stage: 'both', date, meeting: {} } as const
  expect(noticeOf(draft, { today: date, founded: '2026-07-01' })).toMatchObject({ day, isShort })
})
