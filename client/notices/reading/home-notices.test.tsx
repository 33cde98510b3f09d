/*
 * Renders HomeNotices against a fake service whose list shrinks as notices are acknowledged. Three
 * notices are followed through signing, hiding and acknowledging, and the calls that changed
 * something are compared at the end.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ReadNotice } from '../../../model/notices/notice'
import { fakeScreen, fakeService } from '../../core/testing'
import { HomeNotices } from './home-notices'

/**
 * vi.mock is lifted above the imports, and vi.hoisted lifts this spy along with it so that the
 * factory can refer to it.
 */
const go = vi.hoisted(() => vi.fn())
vi.mock('../../core/app-context', () => ({ useApp: () => ({ go }) }))
beforeEach(() => {
  fakeScreen()
  sessionStorage.clear()
})

/**
 * By default a plain, unopened notice that asks nothing; `more` is spread last, so it wins.
 */
const notice = (id: string, more: Partial<ReadNotice> = {}): ReadNotice => ({
  ...{ id, title: `Notice ${id}`, body: '', kind: 'general', level: 'info', ackBy: '', file: '' },
  ...{ startsAt: '2026-12-01T04:00:00Z', endsAt: '2026-12-08T04:00:00Z', createdAt: '2026-12-01T04:00:00Z' },
  ...{ needsAck: false, needsSign: false, sendEmail: false, pinned: false, audienceText: 'everyone' },
  ...{ eventAt: '', eventPlace: '', holidayDay: '', by: 'Ayesha Rahman', byId: 'ayesha' },
  ...{ status: 'new', open: false, opened: false, acked: false, signed: false, signId: '' },
  ...more,
})
/**
 * Both fields matter: without a signId, useAcknowledge would call notices.ack instead of going to
 * the signing page.
 */
const toSign = { status: 'to_sign', open: true, signId: 's1' } as const

test('Home shows two notices and how many more there are; each is answered or put off there', async () => {
  // Three notices with room for two: 3 − 2 gives the '1 more notice' looked for below.
  let listed = [notice('a'), notice('b', toSign), notice('c', { status: 'to_ack', open: true })]
  const service = fakeService(({ fn, args }) => {
    // Hiding leaves the fake's list as it is, so notice a can only vanish through the component's
    // own state.
    if (fn === 'notices.ack') listed = listed.filter(({ id }) => id !== args?.[0])
    return { ok: true, data: fn === 'notices.mine' ? listed : { open: false, status: 'done' } }
  })
  render(<HomeNotices />)
  await screen.findByText('1 more notice')

  await userEvent.click(screen.getByRole('button', { name: 'Sign' }))
  expect(go).toHaveBeenCalledWith('sign', { id: 's1' })

  // Got it belongs to a, which isn't open. Once it is gone, c moves up into the second place and
  // brings its Acknowledge button with it.
  await userEvent.click(screen.getByRole('button', { name: 'Got it' }))
  expect(screen.queryByText('Notice a')).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: 'Acknowledge' }))
  await waitFor(() => expect(screen.queryByText('Notice c')).toBeNull())
  // Loads of the list are left out, so the check doesn't hang on how often it is fetched.
  const changes = service.sent
    .filter(({ fn }) => fn !== 'notices.mine')
    .map(({ fn, args }) => [fn, args?.[0]])
  expect(changes).toEqual([
    ['notices.hide', 'a'],
    ['notices.ack', 'c'],
  ])
})
