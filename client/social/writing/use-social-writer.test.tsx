/*
 * Checks the writer hook against a fake service that answers with streamed events. The tests cover
 * the growing text, errors, the question for consent, and requests that are stopped by leaving or
 * by a newer one. In each case where nothing comes of it, `run` must resolve to an empty string
 * and not reject.
 */
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { toast } from 'sonner'
import { expect, test, vi } from 'vitest'
import type { VexoRunEvent } from '../../../model/assistant/streams'
import { fakeService, fakeVexo } from '../../core/testing'
import { type Vexo, VexoContext } from '../../core/vexo'
import { useSocialWriter } from './use-social-writer'

const SHORTER = { action: 'shorter', text: 'A long text.' } as const

/**
 * Builds the body as server-sent events: a `data:` line with JSON, closed by a blank line.
 */
const stream = (...events: VexoRunEvent[]) =>
  new Response(events.map(event => `data: ${JSON.stringify(event)}\n\n`).join(''))

/**
 * The hook takes the assistant from context, so it is rendered inside a provider; `parts` replaces
 * single fields of the fake.
 */
function writer(parts: Partial<Vexo> = {}) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <VexoContext value={fakeVexo(parts)}>{children}</VexoContext>
  )
  return renderHook(useSocialWriter, { wrapper })
}

test('a text grows as it is written; a failure is told and leaves none', async () => {
  const service = fakeService(() => stream({ t: 'text', d: 'A text' }, { t: 'text', d: '. ' }))
  const refreshBoot = vi.fn()
  const { result } = writer({ refreshBoot })
  const onText = vi.fn()
  expect(await result.current.run(SHORTER, onText)).toBe('A text.')
  expect(service.sent).toMatchObject([SHORTER])
  // `onText` gets the whole text so far, not the new piece, and still untrimmed. The trailing
  // space goes from the final answer alone.
  expect(onText.mock.calls).toEqual([['A text'], ['A text. ']])

  const told = vi.spyOn(toast, 'error')
  // The "A" that came before the error must not be handed back as if it were finished. The code
  // `consent` is also what sets off `refreshBoot`.
  service.reply = () => stream({ t: 'text', d: 'A' }, { t: 'error', code: 'consent', text: 'Not allowed.' })
  expect(await result.current.run(SHORTER)).toBe('')
  expect(told).toHaveBeenCalledWith('Not allowed.')
  expect(refreshBoot).toHaveBeenCalledOnce()
})

test('nothing is sent without consent, or after somebody left', async () => {
  const service = fakeService(() => stream({ t: 'text', d: 'Short.' }))
  const askConsent = vi.fn<Vexo['askConsent']>()
  const { result, unmount } = writer({ consentOk: false, askConsent })
  const refused = result.current.run(SHORTER)
  // `askConsent` takes two callbacks: the second refuses, the first, called further down, allows.
  askConsent.mock.lastCall?.[1]?.()
  expect(await refused).toBe('')
  expect(service.sent).toEqual([])

  const allowed = result.current.run(SHORTER)
  askConsent.mock.lastCall?.[0]?.()
  expect(await allowed).toBe('Short.')

  const left = result.current.run(SHORTER)
  // Leaves while the question is still open. The "yes" that follows comes too late, as the signal
  // is already aborted.
  act(unmount)
  askConsent.mock.lastCall?.[0]?.()
  expect(await left).toBe('')
})

test('another request stops the one before it', async () => {
  const service = fakeService(() => 'silence')
  const { result } = writer()
  const first = result.current.run(SHORTER)
  // Makes sure the first request has gone out, so that the second one stops a request under way
  // and not one that never began.
  await vi.waitFor(() => expect(service.sent).toHaveLength(1))
  service.reply = () => stream({ t: 'text', d: 'Short.' })
  expect(await result.current.run(SHORTER)).toBe('Short.')
  expect(await first).toBe('')
})
