/*
 * Drives the typing line with live events under a fake clock and reads the text it renders.
 */
import { act, render } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { raise } from '../../core/app-events'
import { fakeService } from '../../core/testing'
import { useChat } from '../data/chat-store'
import { ChatTypingLine, useTyping } from './typing'

beforeEach(() => {
  vi.useFakeTimers()
  fakeService()
})
afterEach(() => vi.useRealTimers())

test('who writes is shown where they write, until they send or stop', () => {
  const { container } = render(<Screen />)
  const types = (person: string, name: string, parentId?: number) =>
    act(() =>
      raise('vkx:live', { t: 'chat.typing', channelId: '1', person, name, ...(parentId && { parentId }) }),
    )
  types('a', 'Md Rafi Karim')
  types('b', 'Salma Kader')
  // This one types in thread 12, which the screen doesn't show, so the name is missing from the
  // text below.
  types('c', 'Tanvir Ahmed', 12)
  expect(container.textContent).toBe('Rafi and Salma are typing')
  types('c', 'Tanvir Ahmed')
  // A second event renews Rafi's time but leaves him in first place.
  types('a', 'Md Rafi Karim')
  expect(container.textContent).toBe('Rafi, Salma and 1 other are typing')

  // Without a parentId the message belongs to the main conversation, so it takes Salma off at
  // once, with no time passing.
  const message = { authorId: 'b', parentId: null, channelId: '1', files: [], cards: [], body: '' }
  act(() => raise('vkx:live', { t: 'chat.message', channelId: '1', message: message as never }))
  expect(container.textContent).toBe('Rafi and Tanvir are typing')
  act(() => vi.advanceTimersByTime(5_000))
  types('a', 'Md Rafi Karim')
  // Tanvir's last event is now seven seconds old and Rafi's two, so only Tanvir is past the limit
  // of six.
  act(() => vi.advanceTimersByTime(2_000))
  expect(container.textContent).toBe('Rafi is typing')
  act(() => vi.advanceTimersByTime(5_000))
  expect(container.textContent).toBe('')
})

function Screen() {
  useChat()
  return <ChatTypingLine people={useTyping('1')} />
}
