/*
 * Checks that a live change in the time area makes the hook fetch the card of a shared leave again
 * and patch it into its message.
 */
import { renderHook, waitFor } from '@testing-library/react'
import { useState } from 'react'
import { expect, test } from 'vitest'
import type { MessageCard } from '../../../model/chat/chat'
import { handleLiveEvent } from '../../core/live'
import { fakeService } from '../../core/testing'
import { messageFrom } from '../testing'
import { useFreshLeave } from './use-fresh-leave'

test('shared leave that is answered elsewhere shows it, and nothing else is asked for', async () => {
  // Can still be decided in this copy; the service's copy has no `decidable`, and that difference
  // is what the test waits for.
  const leave: MessageCard = { type: 'leave', id: 'l1', title: 'Rafi: Casual leave', decidable: { rev: 1 } }
  const answered: MessageCard = { type: 'leave', id: 'l1', title: 'Rafi: Casual leave' }
  const service = fakeService(({ fn }) => ({ ok: true, data: fn === 'chat.cards' ? [answered] : null }))
  // Only the first card qualifies: the second is leave but restricted, and the third is an issue.
  const first = [
    messageFrom('Rafi', { id: 1, cards: [leave] }),
    messageFrom('Rafi', { id: 2, cards: [{ ...answered, id: 'l2', restricted: true }] }),
    messageFrom('Rafi', { id: 3, cards: [{ type: 'issue', id: 'i1', title: 'Door' }] }),
  ]
  const { result } = renderHook(() => {
    const [messages, setMessages] = useState(first)
    useFreshLeave(messages, setMessages)
    return messages
  })
  handleLiveEvent({ t: 'changed', areas: ['time'], v: { time: 2 } })
  await waitFor(() => expect(result.current[0]?.cards).toEqual([answered]), { timeout: 4000 })
  // The three messages together cause a single request.
  expect(service.sent.filter(({ fn }) => fn === 'chat.cards')).toHaveLength(1)
})
