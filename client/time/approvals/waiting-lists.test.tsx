/*
 * Checks how waiting lists behave while they are answered, when they fail to load and when they
 * run empty. A small fake row stands in for a module's own, with buttons that hold, answer and
 * release it. The module is registered once for the whole run, while the read cache, the screen
 * and the globals are reset around each test.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WaitingRowProps } from '../../core/client-module'
import { clearReadCache } from '../../core/read-cache'
import { registerModules } from '../../core/registered-modules'
import { fakeScreen, fakeService } from '../../core/testing'
import { WaitingList } from './waiting-list'
import { WaitingLists } from './waiting-lists'

/**
 * Waits 20 ms of real time inside `act`, so that a reload started by a click has reached the
 * screen before the next check.
 */
const settled = () => act(() => new Promise(resolve => setTimeout(resolve, 20)))

/** Opens something over the list, in which it is answered. */
const Review = ({ record, onDone, onHold }: WaitingRowProps<'time.review'>) => (
  <li>
    {record.name}
    <button type="button" onClick={() => onHold?.(true)}>
      Open
    </button>
    <button type="button" onClick={onDone}>
      Dismiss
    </button>
    <button type="button" onClick={() => onHold?.(false)}>
      Close
    </button>
  </li>
)
registerModules([
  {
    name: 'time',
    pages: {},
    waits: { 'time.review': { at: 1, title: 'Check-in reviews', load: async () => Review } },
  },
])

// Without an emptied cache, a test could be served the answer that an earlier one had loaded.
beforeEach(() => {
  clearReadCache()
  fakeScreen()
})
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

test('a row that was answered goes once what stands open over it is closed', async () => {
  const items = [{ id: 'r1', record: { id: 'r1', name: 'Rafi Islam' } }]
  const service = fakeService(() => ({ ok: true, data: { items, total: 1 } }))
  render(<WaitingLists of={() => true} />)
  expect(await screen.findByRole('heading')).toHaveProperty('textContent', 'Check-in reviews 1')
  expect(service.sent[0]).toMatchObject({ fn: 'waits.list', args: ['time.review', {}] })

  // Open reports a hold, which makes the list remember this item.
  await userEvent.click(screen.getByText('Open'))
  // The new reply and the emptied cache must come before Dismiss, since that click starts the
  // reload that has to find nothing left.
  service.reply = () => ({ ok: true, data: { items: [], total: 0 } })
  clearReadCache()
  await userEvent.click(screen.getByText('Dismiss'))
  await settled()
  // The service no longer lists r1, yet the row stands because it is held.
  expect(screen.getByText('Rafi Islam')).toBeTruthy()
  await userEvent.click(screen.getByText('Close'))
  // With the hold gone no rows remain, and as this sort registered no `empty` text, the whole list
  // goes, heading included.
  expect(screen.queryByRole('heading')).toBeNull()
})

test('a list that did not load says so', async () => {
  fakeService(() => ({ ok: false, code: 'forbidden', error: 'Not now.' }))
  render(<WaitingLists of={() => true} />)
  expect((await screen.findByRole('alert')).textContent).toContain("Check-in reviews didn't load")
})

test('a list that is answered to its end stays where it stood; one that began empty stands last', () => {
  const list = (count: number) => (
    <WaitingList title="Leave" count={count} empty={{ title: 'No leave to approve', body: '' }}>
      <li />
    </WaitingList>
  )
  // Looks upwards from the heading for the class that WaitingList puts on its outer element.
  const isLast = () => Boolean(screen.getByRole('heading', { name: /^Leave/ }).closest('.order-last'))
  const { rerender, unmount } = render(list(1))
  rerender(list(0))
  expect([screen.queryAllByText('No leave to approve').length, isLast()]).toEqual([1, false])
  // A rerender keeps the component's state, so the list still knows it began with 1. A fresh mount
  // is needed for one that begins with 0.
  unmount()
  render(list(0))
  expect(isLast()).toBe(true)
})
