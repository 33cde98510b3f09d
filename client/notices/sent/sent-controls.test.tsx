/*
 * Checks that the old notice is withdrawn only when a correction is really posted. It drives the
 * real menu and composer against a fake service and then compares the calls that were sent, in
 * order.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeScreen, fakeService } from '../../core/testing'
import { LIVE_NOTICE } from '../testing'
import { SentControls } from './sent-controls'

// Vitest hoists this above the imports, so the controls get a signed-in owner and a go that does
// nothing.
vi.mock('../../core/app-context', () => ({ useApp: () => ({ user: { role: 'owner' }, go() {} }) }))

const OPTIONS = {
  ...{ canUrgent: true, scope: 'company', departments: [], teams: [], recent: [] },
  people: [{ id: 'r', name: 'Rafi Islam', title: '', team: '', departmentIds: [] }],
}

let service: ReturnType<typeof fakeService>
beforeEach(() => {
  fakeScreen()
  // Saving answers with a live notice under its own id, which a correction then passes on. Other
  // calls get null as data.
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

/**
 * Resolves only once the composer shows its post button, so the caller can click the result
 * straight away.
 */
const choose = async (name: string) => {
  await userEvent.click(screen.getByRole('button', { name: 'More' }))
  await userEvent.click(screen.getByRole('menuitem', { name }))
  return screen.findByRole('button', { name: 'Post to 1 person' })
}
/**
 * Leaves out the composer's loading of its options, so the exact comparisons below hold only the
 * calls that matter.
 */
const changes = () => service.sent.map(({ fn }) => fn).filter(fn => fn !== 'notices.options')

// The abandoned correction must leave nothing behind: the copy that follows shows no warning and
// sends a single save. The second half posts a correction, and the withdrawal has to come after
// its save.
test('only a corrected copy takes the place of a live notice, also after a correction was given up', async () => {
  render(<SentControls notice={LIVE_NOTICE} onChanged={() => {}} />)
  await choose('Withdraw and post a corrected one')
  expect(screen.getByRole('note').textContent).toContain('the notice that shows now is withdrawn')
  await userEvent.keyboard('{Escape}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  const post = await choose('Copy as a new draft')
  expect(screen.queryByRole('note')).toBeNull()
  await userEvent.click(post)
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(changes()).toEqual(['notices.save'])

  await userEvent.click(await choose('Withdraw and post a corrected one'))
  await waitFor(() => expect(changes()).toEqual(['notices.save', 'notices.save', 'notices.withdraw']))
})
