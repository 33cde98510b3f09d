import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { SentNotice } from '../../../model/notices/notice'
import { fakeScreen, fakeService } from '../../core/testing'
import { SentControls } from './sent-controls'

vi.mock('../../core/app-context', () => ({ useApp: () => ({ user: { role: 'owner' }, go() {} }) }))

const NOTICE: SentNotice = {
  ...{ id: 'n1', rev: 1, title: 'Fire drill', body: '', kind: 'safety', level: 'info', status: 'live' },
  ...{ startsAt: '2026-12-01T04:00:00Z', endsAt: '2026-12-08T04:00:00Z', createdAt: '2026-12-01T04:00:00Z' },
  ...{ ackBy: '', needsSign: false, needsAck: false, sendEmail: false, pinned: false, file: '' },
  ...{ eventAt: '', eventPlace: '', holidayDay: '', by: 'Ayesha Rahman', byId: 'a', mine: true },
  ...{ audience: { everyone: true }, audienceText: 'everyone', total: 1, opened: 0, acked: 0, signed: 0 },
  ...{ answeredBy: '', answeredAt: '', declineReason: '', pendingEnd: '' },
}
const OPTIONS = {
  ...{ canUrgent: true, scope: 'company', departments: [], teams: [], recent: [] },
  people: [{ id: 'r', name: 'Rafi Islam', title: '', team: '', departmentIds: [] }],
}

let service: ReturnType<typeof fakeService>
beforeEach(() => {
  fakeScreen()
  service = fakeService(({ fn }) => ({
    ok: true,
    data:
      fn === 'notices.options'
        ? OPTIONS
        : fn === 'notices.save'
          ? { id: 'n2', state: 'live', people: 1 }
          : null,
  }))
})

const choose = async (name: string) => {
  await userEvent.click(screen.getByRole('button', { name: 'More' }))
  await userEvent.click(screen.getByRole('menuitem', { name }))
  return screen.findByRole('button', { name: 'Post to 1 person' })
}
const changes = () => service.sent.map(({ fn }) => fn).filter(fn => fn !== 'notices.options')

test('only a corrected copy takes the place of a live notice, also after a correction was given up', async () => {
  render(<SentControls notice={NOTICE} onChanged={() => {}} />)
  await choose('Withdraw and post a corrected one')
  await userEvent.keyboard('{Escape}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  await userEvent.click(await choose('Copy as a new draft'))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(changes()).toEqual(['notices.save'])

  await userEvent.click(await choose('Withdraw and post a corrected one'))
  await waitFor(() => expect(changes()).toEqual(['notices.save', 'notices.save', 'notices.withdraw']))
})
