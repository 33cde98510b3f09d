import { renderHook, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { fakeService } from '../../core/testing'
import { bootOf, conversation, messageFrom } from '../testing'
import { useConversation } from './use-conversation'

const LAST = 200
const pageFrom = (first: number, newer: boolean) => ({
  messages: Array.from({ length: 50 }, (_, at) =>
    messageFrom('Rafi', { id: first + at, clientId: `c${first + at}` }),
  ),
  ...{ older: true, newer },
})

test.each([
  ['few are new', 190, 151],
  ['more are new than a page holds', 80, 55],
  ['nothing is new', undefined, 151],
])('a conversation opens with the first new message: %s', async (_, newAfter, first) => {
  const service = fakeService(({ args: [, where] }) => {
    const { around } = where as { around?: number }
    return { ok: true, data: around ? pageFrom(around - 25, true) : pageFrom(LAST - 49, false) }
  })
  const channel = conversation(`room${newAfter}`, { lastId: LAST })
  const asked = { channel, boot: bootOf([channel]), newAfter, onArrived() {} }
  const { result } = renderHook(() => useConversation(asked))
  await waitFor(() => expect(result.current.messages?.[0]?.id).toBe(first))
  expect(service.sent.length).toBe(first === 151 ? 1 : 2)
})
