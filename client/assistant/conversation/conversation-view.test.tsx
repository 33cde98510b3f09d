/*
 * Checks the conversation as a whole: which replies are drawn again, where the list scrolls to,
 * and what a reply offers. Most tests render view, which puts a fake assistant into the context,
 * and some rerender it with other parts to play a run that goes on. Nothing is laid out here, so
 * the scroll tests mock the heights they need and set off scrolling or resizing themselves.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { VexoAct, VexoMessage, VexoReply } from '../../../model/assistant/conversation'
import { fakeScreen, fakeVexo } from '../../core/testing'
import { type Vexo, VexoContext } from '../../core/vexo'
import { ConversationView } from './conversation-view'
import { ReplyView } from './reply-view'
import { aConfirm, aReply } from './testing'
import * as replyText from './text/reply-text'

const onShow = vi.fn()
const view = (parts: Partial<Vexo>) => (
  <VexoContext value={fakeVexo(parts)}>
    <ConversationView onShow={onShow} />
  </VexoContext>
)

beforeEach(() => fakeScreen())

test('while a reply grows, only that one is drawn again', () => {
  const drawn = vi.spyOn(replyText, 'ReplyText')
  // Takes the recorded calls out as it reads them, so each use gives just the texts drawn since
  // the last one.
  const textsDrawn = () => drawn.mock.calls.splice(0).map(([{ text }]) => text)
  const old = aReply({ id: 'old', text: 'Old', confirms: ['a'] })
  const grown = (text: string): VexoMessage[] => [old, aReply({ id: 'new', text, done: false })]
  const confirms = { a: aConfirm('a') }
  // the assistant may hand out new functions each time
  const { rerender } = render(view({ msgs: grown('N'), confirms, answer: () => {} }))
  textsDrawn()

  // The old reply shows confirm a, which is still the same object; neither the new record, nor b,
  // nor another answer function may draw it again.
  rerender(view({ msgs: grown('Ne'), confirms: { ...confirms, b: aConfirm('b') }, answer: () => {} }))
  expect(textsDrawn()).toEqual(['Ne'])
  // Now a itself is a new object, so the old reply that shows it has to follow.
  rerender(view({ msgs: grown('New'), confirms: { a: aConfirm('a', { state: 'done' }) }, answer: () => {} }))
  expect(textsDrawn()).toEqual(['Old', 'New'])
})

test('the end stays in view, but for whoever scrolled up to read', async () => {
  // With 1000 of content in a window of 200, the end is reached at a scrollTop of 800.
  vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockReturnValue(1000)
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(200)
  const said = (...texts: string[]) =>
    view({ msgs: texts.map((text, place) => aReply({ id: `${place}`, text })) })
  const { rerender } = render(said('N'))
  const list = screen.getByRole('region', { name: 'Conversation' })
  const scroll = (deltaY: number, top: number) => {
    fireEvent.wheel(list, { deltaY })
    fireEvent.scroll(list, { target: { scrollTop: top } })
  }
  const frame = () => new Promise(requestAnimationFrame)
  // The full height is what gets set; a browser would clamp it to 800, here it stays as written.
  expect(list.scrollTop).toBe(1000)

  // Just 20 short of the end, yet a wheel upwards is enough to stop the following.
  scroll(-20, 780)
  rerender(said('Ne'))
  await frame()
  expect(list.scrollTop).toBe(780)
  // A wheel down to 10 short of the end takes up the following again.
  scroll(20, 790)
  rerender(said('New'))
  await waitFor(() => expect(list.scrollTop).toBe(1000))
  // Far up once more, but a new message, unlike a growing one, brings the end back, and without
  // waiting for a frame.
  scroll(-500, 300)
  rerender(said('New', 'Another'))
  expect(list.scrollTop).toBe(1000)
})

// The columns are running, the height after the change and the expected scrollTop. After the same
// jump from 800 to 300, a run or a changed height leads back to the end; with neither, the place
// is kept.
test.each([
  ['while an answer grows goes back to its end', true, 1000, 1000],
  ['once nothing grows was a screen reader', false, 1000, 300],
  ['as a new card took the place of a longer one goes back to the end', false, 1200, 1200],
])('what moves up without a hand %s', async (_, running, height, top) => {
  const heights = vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockReturnValue(1000)
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(200)
  render(view({ msgs: [aReply({ text: 'New' })], running }))
  const list = screen.getByRole('region', { name: 'Conversation' })
  const frame = () => new Promise(requestAnimationFrame)
  await frame()
  fireEvent.scroll(list, { target: { scrollTop: 800 } })
  heights.mockReturnValue(height)
  fireEvent.scroll(list, { target: { scrollTop: 300 } })
  await frame()
  expect(list.scrollTop).toBe(top)
})

test('a keyboard that comes up leaves in view what somebody writes in', async () => {
  // Filled by the fake ResizeObserver, so that the test can report a new size when it wants.
  let resize = () => {}
  vi.stubGlobal(
    'ResizeObserver',
    class {
      constructor(heard: () => void) {
        resize = heard
      }
      observe() {}
      disconnect() {}
    },
  )
  const show = vi.fn()
  // jsdom has no scrollIntoView to spy on, so the mock is put in directly.
  HTMLElement.prototype.scrollIntoView = show
  vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockReturnValue(1000)
  const ask = { id: 'ask', questions: [{ question: 'Which day?', options: [] }] }
  render(view({ msgs: [aReply({ ask })] }))
  const list = screen.getByRole('region', { name: 'Conversation' })
  await userEvent.click(screen.getByRole('textbox'))
  list.scrollTop = 400
  resize()
  await new Promise(requestAnimationFrame)
  // contexts holds the this of each call: the text field was scrolled into view, once, and nothing
  // else was.
  expect(show.mock.contexts).toEqual([screen.getByRole('textbox')])
  expect(list.scrollTop).toBe(400)
})

test('changes are listed with the way to them', async () => {
  const act: VexoAct = {
    id: 'a',
    module: 'time',
    page: 'time',
    params: {},
    label: 'Changed the cover',
    changes: Array.from({ length: 9 }, (_, place) => ({ k: `Day ${place + 1}`, v: 'Rahim' })),
    ok: true,
  }
  render(view({ msgs: [aReply({ acts: [act, { ...act, id: 'b', ok: undefined, changes: [] }] })] }))
  // Two acts and nine changes would make eleven items, so not every change is listed at once.
  expect(screen.getAllByRole('listitem')).toHaveLength(6)
  // its run is over: nobody works on it any more
  expect(screen.queryByRole('img', { name: 'Working' })).toBeNull()
  await userEvent.click(screen.getAllByRole('button', { name: 'Show me' })[0] as Element)
  expect(onShow).toHaveBeenLastCalledWith(act)
})

test.each<[string, Partial<VexoReply>, boolean]>([
  ['a finished text', { text: 'Dear all' }, true],
  ['one that still grows', { text: 'Dear', done: false }, false],
  ['one that asks something', { text: 'Dear?', ask: { id: 'ask', questions: [] } }, false],
])('what can go into an open chat: %s', async (_, parts, isOffered) => {
  const [onPutInChat, nothing] = [vi.fn(), () => {}]
  const calls = { onShow, onAnswer: nothing, onReply: nothing, onPutInChat }
  // Rendered without ConversationView, which hands over onPutInChat only while a chat is open.
  render(<ReplyView reply={aReply(parts)} isLast confirms={{}} running={false} {...calls} />)
  const button = screen.queryByRole('button', { name: 'Put in the message box' })
  expect(Boolean(button)).toBe(isOffered)
  if (button) await userEvent.click(button)
  expect(onPutInChat.mock.calls).toEqual(isOffered ? [['Dear all']] : [])
})

test('sources lead to the web alone', () => {
  const sources = [
    { url: 'javascript:alert(1)', title: 'Free money' },
    { url: 'https://www.example.org/rules', title: '' },
  ]
  render(view({ msgs: [aReply({ sources })] }))
  expect(screen.getAllByRole('link').map(({ textContent }) => textContent)).toEqual(['1example.org'])
})
