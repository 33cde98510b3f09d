/*
 * Opens and closes the details of three people, one for each stage from unopened to done, and
 * checks the sentence told about each.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import type { NoticeRecipient, NoticeReport } from '../../../model/notices/report'
import { fakeScreen, fakeService } from '../../core/testing'
import { LIVE_NOTICE } from '../testing'
import { PeopleProgressCard } from './people-progress-card'

/**
 * The name doubles as the id, which keeps the ids distinct as long as the names are.
 */
const recipient = (name: string, fields: Partial<NoticeRecipient>): NoticeRecipient => ({
  ...{ id: name, name, team: 'Sewing', state: 'unopened', openedAt: '', ackedAt: '', signedAt: '' },
  ...fields,
})
const PEOPLE = [
  recipient('Rafi Islam', {}),
  recipient('Sumi Das', { state: 'opened', openedAt: '2026-12-01T04:05:00Z' }),
  recipient('Anika Tabassum', {
    ...{ state: 'done', openedAt: '2026-12-01T04:05:00Z', ackedAt: '2026-12-01T04:06:00Z' },
  }),
]
/**
 * The counts match PEOPLE: 1 + 1 + 1 is the total of 3. `needsAck` is what adds 'not acknowledged
 * yet' to the second story.
 */
const REPORT: NoticeReport = {
  ...{ ...LIVE_NOTICE, level: 'important', needsAck: true, total: 3, sentAt: LIVE_NOTICE.startsAt },
  ...{ hidden: 0, teams: [], pace: undefined, canRemind: false, remindedAt: '' },
  states: { unopened: 1, opened: 1, done: 1, declined: 0, gone: 0 },
}

// The stored times are in UTC and shown six hours later: 04:05 becomes 10:05.
test.each([
  ['Rafi Islam: Not opened', "Hasn't opened it"],
  ['Sumi Das: Opened', 'Opened Tue 1 Dec, 10:05 · not acknowledged yet'],
  ['Anika Tabassum: Done', 'Opened Tue 1 Dec, 10:05 · acknowledged Tue 1 Dec, 10:06'],
])('%s: a press tells how far somebody is, the next one puts it away', async (name, story) => {
  fakeScreen()
  // Every call gets the same three people and no next page.
  fakeService(() => ({ ok: true, data: { items: PEOPLE } }))
  render(<PeopleProgressCard report={REPORT} onChanged={() => {}} />)
  // Found by its label, which joins the name and the state, so this checks the wording of the
  // state as well.
  const face = await screen.findByRole('button', { name })
  await userEvent.click(face)
  expect(screen.getByText(story)).toBeTruthy()
  await userEvent.click(face)
  expect(screen.queryByText(story)).toBeNull()
})
