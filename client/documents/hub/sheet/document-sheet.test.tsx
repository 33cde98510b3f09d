/*
 * Renders the sheet twice against a fetch whose answer the test holds back: once to fail while
 * mounted, once to fail after unmounting.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { DocumentsBoot } from '../../../../model/documents/hub'
import { fakeScreen, fakeService } from '../../../core/testing'
import { DocumentSheet } from './document-sheet'

afterEach(cleanup)

test('a document that fails closes its sheet, but nothing once somebody has left', async () => {
  fakeScreen()
  let fail = () => {}
  fakeService()
  vi.stubGlobal(
    'fetch',
    () =>
      new Promise(resolve => {
        // Every request swaps in its own resolver, so fail() answers the latest one at a moment
        // the test picks.
        fail = () => resolve(Response.json({ ok: false, code: 'error', error: 'It is gone.' }))
      }),
  )
  const onClose = vi.fn()
  const props = { boot: {} as DocumentsBoot, onClose, onLeave() {}, onChanged() {} }
  const sheet = <DocumentSheet id="d1" {...props} />
  const { unmount } = render(sheet)
  await screen.findByRole('dialog')
  await act(async () => fail())
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledTimes(1))
  unmount()

  const left = render(sheet)
  await screen.findByRole('dialog')
  left.unmount()
  await act(async () => fail())
  // A late close would need a moment to show up; the count must still be the 1 from the first
  // half.
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(onClose).toHaveBeenCalledTimes(1)
})
