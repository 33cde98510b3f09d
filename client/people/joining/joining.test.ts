/*
 * Checks the wording and expiry rules of joining, and the text of a payout request. Joiner cases
 * start from one invited person and spread a few changed fields over it, so each case shows just
 * what makes the difference.
 */
import { expect, test } from 'vitest'
import type { JoiningPerson } from '../../../model/people/joining'
import type { PayoutChange } from '../../../model/people/payout'
import { requestText } from '../payouts/payout-changes'
import { checkLines, hasExpired, progressText } from './joining-words'

/**
 * The offset in `invitedAt` matters: 10:00 at +06:00 is 04:00 UTC, the moment the expiry test
 * counts from.
 */
const invited: JoiningPerson = {
  id: 'rafi',
  name: 'Rafi Khan',
  status: 'Invited',
  title: '',
  fn: 'Sales',
  step: 0,
  invitedAt: '2026-03-01T10:00:00+06:00',
  invitedBy: 'Farhana Akter',
  submittedAt: '',
  startDate: '',
  rev: 1,
}

test('an invite expires 72 hours after it was sent, on every clock', () => {
  // Counts from the same instant written in UTC, so the result can't hang on the time zone of the
  // machine.
  const after = (hours: number) => Date.parse('2026-03-01T04:00:00Z') + hours * 3_600_000
  expect([71, 73].map(hours => hasExpired(invited, after(hours)))).toEqual([false, true])
  // Each of these changes alone must keep the invite from expiring, even at 73 hours, where the
  // unchanged one has expired.
  for (const more of [{ status: 'Joining' }, { isHired: true }, { calledOff: '2026-03-02' }] as const)
    expect(hasExpired({ ...invited, ...more }, after(73))).toBe(false)
})

// The first row expects 'Invite sent', so it relies on `emailsLeave()` being true where the tests
// run. Step 5 shows the cap at four; the last row shows a send-back winning over the status.
test.each([
  [{}, 'Invite sent 1 Mar 2026 by Farhana Akter'],
  [{ status: 'Joining', step: 2 }, '2 of 4 steps done'],
  [{ status: 'Joining', step: 5 }, '4 of 4 steps done'],
  [{ calledOff: '2026-03-02' }, 'Offer withdrawn 2 Mar 2026'],
  [{ status: 'Invited', sentBack: { note: 'Blurry photo' } }, 'Sent back: Blurry photo'],
] as const)('progress of %j', (more, text) => expect(progressText({ ...invited, ...more })).toBe(text))

test('what is missing before somebody is let in stands out', () => {
  // Returns the texts of the lines that don't hold. With the defaults only the signature is
  // missing, so any other text comes from the case's own change.
  const missing = (checks: object) =>
    checkLines({
      nidPhotos: true,
      payoutNameMatches: true,
      payoutSharedWith: '',
      signed: false,
      references: 1,
      ...checks,
    })
      .filter(({ holds }) => !holds)
      .map(({ text }) => text)
  expect(missing({ references: 0 })).toEqual(['Agreement signed with an email code', '0 references given'])
  // `signed` is still false here, yet the email-code line is gone because the contract line took
  // its place.
  expect(missing({ contract: { name: 'Contract', status: 'viewed' } })).toEqual([
    'Contract: opened, not signed yet',
  ])
  expect(missing({ contract: { name: 'Contract', status: 'accepted' } })).toEqual([])
})

test("a payout change names people only where they aren't the one who is paid", () => {
  // Account name and asker both equal the person paid, so neither is named; the next case changes
  // both, and both appear.
  const change = { name: 'Lipi', where: 'bKash •••• 5678', accountName: 'Lipi', by: 'Lipi', at: '2026-03-01' }
  expect(requestText(change as PayoutChange)).toBe('New account: bKash •••• 5678 · asked 1 Mar 2026')
  expect(requestText({ ...change, accountName: 'Babul', by: 'Farhana' } as PayoutChange)).toBe(
    'New account: bKash •••• 5678 in the name of Babul · asked 1 Mar 2026 by Farhana',
  )
})
