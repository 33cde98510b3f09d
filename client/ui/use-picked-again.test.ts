/*
 * Rerenders a page with the same or a new `params` object to tell picking it again from other
 * renders, with and without unsaved changes.
 */
import { renderHook, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { askLeave } from './ask'
import { useLeaveGuard } from './leave-guard'
import { usePickedAgain } from './use-picked-again'

vi.mock('./ask', () => ({ askLeave: vi.fn(async () => false) }))

interface Props {
  params: Record<string, string>
  isInPart?: boolean
  isDirty?: boolean
}

test('picking the page again leads out of its part, once nothing in it would be lost', async () => {
  const leave = vi.fn()
  const { rerender } = renderHook(
    ({ params, isInPart = true, isDirty = false }: Props) => {
      useLeaveGuard(isDirty)
      usePickedAgain(params, isInPart, leave)
    },
    { initialProps: { params: {}, isInPart: false } as Props },
  )
  const params = {}
  rerender({ params, isInPart: false })
  // Opening the part keeps the same object, so the effect doesn't run.
  rerender({ params })
  expect(leave).not.toHaveBeenCalled()
  // Just as empty, but a new object: identity counts, not content.
  rerender({ params: {} })
  expect(leave).toHaveBeenCalledTimes(1)

  // This object differs from the one of the last render, so it is another pick; the mocked answer
  // false keeps the part open.
  rerender({ params, isDirty: true })
  await waitFor(() => expect(askLeave).toHaveBeenCalledTimes(1))
  expect(leave).toHaveBeenCalledTimes(1)
  vi.mocked(askLeave).mockResolvedValueOnce(true)
  rerender({ params: {}, isDirty: true })
  await waitFor(() => expect(leave).toHaveBeenCalledTimes(2))
})
