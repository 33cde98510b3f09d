/*
 * Checks how the bank letter titles a new signatory whom the same board meeting also appoints as
 * director, depending on whether that appointment passed and has begun.
 */
import { expect, test } from 'vitest'
import { testBook } from '../decisions/testing'
import { issuePack } from './pack'

test.each([
  ['a director from now on', {}, 'Nazrul Hoque (Director) will sign'],
  ['no director yet', { effective: '2026-07-01' }, 'Nazrul Hoque (Authorised Signatory) will sign'],
  ['no director after all', { passed: false }, 'Nazrul Hoque (Authorised Signatory) will sign'],
])('the bank is told of a signatory who is %s', (_, { passed = true, ...when }: Appointment, words) => {
  // The order matters to the reader only through the answers: both items name nazrul, who is
  // titled Director only if item a holds by the day of the letter.
  const items = [
    { uid: 'a', key: 'director-appoint', answers: { holderId: 'nazrul', ...when }, passed },
    { uid: 'b', key: 'bank-signatories', answers: { bankId: 'main', add: ['nazrul'] } },
  ].map(item => ({ title: '', wording: '', ...item }))
  // Decided on 20 June and issued on 22 June, so an appointment effective 1 July hasn't begun when
  // the letter is written.
  const draft = { stage: 'both', kind: 'board', date: '2026-06-20', meeting: {}, items } as const
  const { papers } = issuePack(testBook(), draft, { today: '2026-06-22', me: '', seal: false })
  expect(papers.find(({ key }) => key === 'bank-letter-b')?.text).toContain(words)
})

interface Appointment {
  passed?: boolean
  effective?: string
}
