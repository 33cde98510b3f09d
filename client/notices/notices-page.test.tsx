/*
 * Runs the whole page against a faked service and checks what a link opens and what goes away
 * after an answer. Everybody here is an owner, and the mocked go and back do nothing, so just what
 * the page itself renders can be checked. The read cache is emptied before each test, so no answer
 * leaks into the next.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import { queueAreas } from '../core/changed-areas'
import { clearReadCache } from '../core/read-cache'
import { fakeScreen, fakeService } from '../core/testing'
import { NoticesPage } from './notices-page'
import { LIVE_NOTICE } from './testing'

vi.mock('../core/app-context', () => ({ useApp: () => ({ user: { role: 'owner' }, go() {}, back() {} }) }))

beforeEach(clearReadCache)

test('a link to a later end that waits opens it to be answered, also for an owner who was sent the notice', async () => {
  fakeScreen()
  // The service answers with both a report and the owner's own reading state. The page has to
  // choose the approval, though the notice could be opened for reading too.
  const report = { ...LIVE_NOTICE, pendingEnd: '2026-12-20T04:00:00Z', mine: false }
  const mine = { status: 'seen', open: false, opened: true, acked: false, signed: false, signId: '' }
  fakeService(({ fn }) => {
    if (fn === 'notices.get') return { ok: true, data: { notice: LIVE_NOTICE, report, mine } }
    return fn === 'notices.mine' ? { ok: true, data: [] } : 'silence'
  })
  render(<NoticesPage page="notices" params={{ id: LIVE_NOTICE.id }} />)
  expect(await screen.findByRole('button', { name: 'Approve' })).toBeTruthy()
})

test('a link to a notice that was withdrawn says so', async () => {
  fakeScreen()
  const gone = 'This is no longer here, or no longer open to you.'
  // The refusal reaches the screen as a toast, which is why this test renders a Toaster beside the
  // page.
  fakeService(({ fn }) => (fn === 'notices.get' ? { ok: false, code: 'notfound', error: gone } : 'silence'))
  render(
    <>
      <Toaster />
      <NoticesPage page="notices" params={{ id: 'gone' }} />
    </>,
  )
  expect(await screen.findByText(gone)).toBeTruthy()
})

test('what somebody acknowledged waits no longer, also right after they opened it', async () => {
  fakeScreen()
  const asked = { status: 'to_ack', open: true, opened: true, acked: false, signed: false, signId: '' }
  // Stands for what the service still holds as waiting; acknowledging empties it, so a later read
  // of the list gets nothing.
  let waiting = [{ ...LIVE_NOTICE, ...asked }]
  fakeService(({ fn }) => {
    // Runs before the answer is given, so the list is already empty when the page hears that the
    // acknowledgement worked.
    if (fn === 'notices.ack') waiting = []
    if (fn === 'notices.mine') return { ok: true, data: waiting }
    if (fn === 'notices.list') return { ok: true, data: { items: [] } }
    return fn === 'notices.ack' ? { ok: true, data: { open: false, status: 'done' } } : 'silence'
  })
  render(<NoticesPage page="notices" params={{}} />)
  const acknowledge = await screen.findByRole('button', { name: /Acknowledge/ })
  // A change to notices is queued and given 100 ms before the press, so the acknowledgement has to
  // hold up against a refresh set off just earlier.
  queueAreas(['notices'])
  await new Promise(resolve => setTimeout(resolve, 100))
  await userEvent.click(acknowledge)
  // Waits somewhat longer than the library's usual second for the button to go.
  await waitFor(() => expect(screen.queryByRole('button', { name: /Acknowledge/ })).toBeNull(), {
    timeout: 1_500,
  })
})
