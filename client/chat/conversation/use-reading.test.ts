import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { raise } from '../../core/app-events'
import { fakeService } from '../../core/testing'
import { useChat } from '../data/chat-store'
import { bootOf, conversation, messageFrom } from '../testing'
import { useReading } from './use-reading'

test('what comes while somebody reads further up waits for them', async () => {
  const channel = conversation('general')
  const { people, ...start } = bootOf([channel])
  fakeService(({ fn }) => ({ ok: true, data: { 'chat.boot': start, 'chat.people': people }[fn] ?? null }))
  const { result } = renderHook(() => ({
    unread: useChat().boot?.channels[0]?.unread,
    ...useReading(channel, { isAway: false }),
  }))
  await waitFor(() => expect(result.current.unread).toBe(0))
  const comes = (id: number) =>
    act(() =>
      raise('vkx:live', {
        t: 'chat.message',
        channelId: 'general',
        message: messageFrom('Rafi', { id, clientId: `c${id}` }),
      }),
    )
  comes(1)
  expect(result.current.unread).toBe(0)
  result.current.look(false)
  comes(2)
  expect(result.current.unread).toBe(1)
})
