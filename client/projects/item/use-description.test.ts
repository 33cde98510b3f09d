/*
 * Checks that a description the service refused outlives the view it was written in, and that
 * later writing takes its place. The service is a fake whose answer is swapped halfway: it refuses
 * until the view was opened again, then it saves.
 */
import { act, renderHook } from '@testing-library/react'
import { beforeEach, expect, test } from 'vitest'
import type { ItemDetail } from '../../../model/projects/item'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { fakeService, type Reply } from '../../core/testing'
import { sendPendingNow } from '../../ui/pending-changes'
import { useDescription } from './use-description'

const REFUSED: Reply = { ok: false, code: 'error', error: 'Not now' }
const SAVED: Reply = { ok: true, data: {} }
const first = textToRichDoc('Three doors are missing')
const second = textToRichDoc('All doors hang')
let service: ReturnType<typeof fakeService>

beforeEach(() => {
  sessionStorage.clear()
  service = fakeService(() => REFUSED)
})

test('what could not be saved is there for whoever comes back, and never replaces what they wrote then', async () => {
  const left = open()
  act(() => left.result.current.write(first))
  // Leaving sends what is still waiting: that is the one call counted next, and its refusal keeps
  // the draft.
  await act(async () => left.unmount())
  expect(service.sent).toHaveLength(1)

  const back = open()
  expect(back.result.current).toMatchObject({ doc: first, isLeft: true })
  service.reply = () => SAVED
  act(() => back.result.current.write(second))
  await act(() => back.result.current.flush())
  await act(sendPendingNow)
  // The slice leaves out the refused call; the first text must not be sent after it.
  expect(service.sent.slice(1).map(({ args }) => args)).toEqual([[{ id: 'doors', doc: second }]])

  back.unmount()
  expect(open().result.current).toMatchObject({ doc: undefined, isLeft: false })
})

/**
 * The item has nothing but an id, so a doc that shows can only come from a draft.
 */
const open = () => renderHook(() => useDescription({ id: 'doors' } as ItemDetail, async () => {}))
