/*
 * Tests the composer through what a person types, clicks, pastes and records, and the functions
 * beneath it that build and send a draft. Screen plays the page around the composer, and what it
 * sends lands in the onSend mock, from which sent() reads. fakeService answers the requests and
 * keeps them in its sent list; a test can swap its reply to make them fail.
 */
import { act, fireEvent, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ComponentProps, useState } from 'react'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ChatMessage, ChatPerson } from '../../../model/chat/chat'
import { fakeScreen, fakeService } from '../../core/testing'
import { writeDraft } from '../data/drafts'
import { ChatComposer } from './chat-composer'
import { type MessageDraft, optimisticMessage, resendDraft, sendMessage } from './message-draft'

const onSend = vi.fn<(draft: MessageDraft) => void>()
/**
 * The newest draft only, and undefined before anything was sent.
 */
const sent = () => onSend.mock.lastCall?.[0]
const field = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Message #General' })
/**
 * The text of an option runs its parts together, so a name and a title come out as 'Md Rafi
 * KarimAccountant'.
 */
const options = () => screen.queryAllByRole('option').map(({ textContent }) => textContent)
let service: ReturnType<typeof fakeService>

beforeEach(() => {
  fakeScreen()
  // Answers an upload with its own name and type: plan.txt gets the id 'f-plan.txt', which a test
  // below looks for.
  service = fakeService(({ args }) => ({
    ok: true,
    data: { id: `f-${args[1]}`, name: args[1], mime: args[2], size: 2, url: '/f/1' },
  }))
  onSend.mockReset()
  // Drafts are kept outside the component, so a text left by one test would turn up in the next.
  for (const target of ['chat:1', 'chat:2']) writeDraft(target, undefined, true)
})

test('people are named by any word of their name, and sent while the name still stands', async () => {
  open()
  await userEvent.type(field(), 'Ask @ka')
  // Salma Kader has a word with 'ka' too, but she isn't among the members and so isn't offered.
  expect(options()).toEqual(['Md Rafi KarimAccountant', 'Karima Begumon leave'])
  // Enter takes the first option, and the arrow with Tab the second. No space is typed after
  // either, as picking a name adds one.
  await userEvent.keyboard('{Enter}or @ka{ArrowDown}{Tab}or @sa')
  expect(options()).toEqual([])
  await userEvent.keyboard('{Control>}{Enter}{/Control}')
  expect(sent()).toMatchObject({ body: 'Ask @Rafi or @Karima or @sa', mentions: ['rafi', 'karima'] })
  expect(field().value).toBe('')

  await userEvent.type(field(), '@rafi{Enter}{Backspace}n is here{Control>}{Enter}{/Control}')
  expect(sent()).toMatchObject({ body: '@Rafin is here', mentions: [] })
})

test('everybody is called only where that is allowed, and without an id', async () => {
  const { rerender } = open({ canMentionAll: true })
  await userEvent.type(field(), '@ev{Enter}now')
  await userEvent.click(screen.getByRole('button', { name: 'Send' }))
  expect(sent()).toMatchObject({ body: '@everyone now', mentions: [] })
  // Without canMentionAll, the same letters must find nobody.
  rerender(<Screen />)
  await userEvent.type(field(), '@ev')
  expect(options()).toEqual([])
})

test('an @ from the menu can be taken back like one that was typed', async () => {
  open()
  await userEvent.type(field(), 'Hi')
  await userEvent.click(screen.getByRole('button', { name: /^Add files/ }))
  await userEvent.click(screen.getByRole('menuitem', { name: 'Mention someone' }))
  // The menu puts a space before the @ because 'Hi' doesn't end in one, hence the two Backspaces
  // below.
  await waitFor(() => expect(field().value).toBe('Hi @'))
  expect(options()).toHaveLength(2)
  await userEvent.keyboard('{Backspace}{Backspace}')
  expect(field().value).toBe('Hi')
})

// The same mounted composer is moved between targets, so text and mentions have to follow the
// target. The last trip there and back shows that sending empties the stored draft as well as the
// field.
test('a text and whom it names wait in their own conversation', async () => {
  const { rerender } = open()
  await userEvent.type(field(), '@rafi{Enter}')
  rerender(<Screen target="chat:2" />)
  expect(field().value).toBe('')
  rerender(<Screen target="chat:1" />)
  await userEvent.type(field(), 'thanks{Control>}{Enter}{/Control}')
  expect(sent()).toMatchObject({ body: '@Rafi thanks', mentions: ['rafi'] })
  rerender(<Screen target="chat:2" />)
  rerender(<Screen target="chat:1" />)
  expect(field().value).toBe('')
})

test('nothing leaves without its files, and what goes with it is asked for once', async () => {
  let answer = () => {}
  const fetch = globalThis.fetch
  // Holds every request until the test calls answer, which gives time to press Send in the middle
  // of an upload.
  vi.stubGlobal('fetch', async (...args: Parameters<typeof fetch>) => {
    await new Promise<void>(resolve => (answer = resolve))
    return fetch(...args)
  })
  open({ quote })
  const files = [new File(['hi'], 'plan.txt', { type: 'text/plain' })]
  fireEvent.paste(field(), { clipboardData: { files, getData: () => '' } })
  await screen.findByRole('button', { name: 'Remove plan.txt' })
  await userEvent.click(screen.getByRole('button', { name: 'Send' }))
  expect(await screen.findByText('Wait for the file to finish uploading.')).toBeTruthy()
  expect(onSend).not.toHaveBeenCalled()

  // Until the request has started, answer is still the empty function, so it is called again on
  // each try.
  await waitFor(() => {
    answer()
    expect(service.sent).toHaveLength(1)
  })
  // Send is clicked until the upload has been taken in; the count at the end shows that no click
  // before that let a message out. The draft holds how many files the quoted message has, so its
  // empty list becomes 0.
  await waitFor(() => {
    fireEvent.click(screen.getByRole('button', { name: 'Send' }))
    expect(sent()).toMatchObject({ body: '', files: [{ id: 'f-plan.txt' }], quote: { id: 7, files: 0 } })
  })
  expect(screen.queryByText('Replying to Salma')).toBeNull()
  expect(onSend).toHaveBeenCalledTimes(1)
})

test('a search that fails says so, and what it finds is shared', async () => {
  open()
  let isBroken = true
  // Reads isBroken at each request, so the same reply fails first and succeeds after Try again.
  service.reply = () =>
    isBroken
      ? { ok: false, code: 'server', error: 'The search is down.' }
      : { ok: true, data: [{ type: 'issue', id: 'i1', title: 'Fix the door' }] }
  await userEvent.click(screen.getByRole('button', { name: /^Add files/ }))
  await userEvent.click(screen.getByRole('menuitem', { name: 'Share from VexoKX' }))
  await userEvent.type(await screen.findByRole('combobox'), 'door')
  expect(await screen.findByText('The search is down.')).toBeTruthy()
  isBroken = false
  await userEvent.click(screen.getByRole('button', { name: 'Try again' }))
  await userEvent.click(await screen.findByRole('option', { name: 'Fix the door' }))
  await userEvent.click(await screen.findByRole('button', { name: 'Send' }))
  expect(sent()?.cards).toEqual([{ type: 'issue', id: 'i1', title: 'Fix the door' }])
})

test('a voice note ends after five minutes, and one that is thrown away leaves the microphone alone', async () => {
  const release = vi.fn()
  // The stream has a single track, so each call of release is one recording letting go of the
  // microphone.
  const getUserMedia = vi.fn(async () => ({ getTracks: () => [{ stop: release }] }))
  vi.stubGlobal('MediaRecorder', Recorder)
  // Replaces mediaDevices alone; everything else is still found on the original navigator through
  // the prototype.
  vi.stubGlobal('navigator', Object.create(navigator, { mediaDevices: { value: { getUserMedia } } }))
  vi.useFakeTimers({ now: new Date('2026-12-24T08:05:00Z') })
  try {
    open()
    const start = async () => {
      fireEvent.click(screen.getByRole('button', { name: 'Record a voice message' }))
      // Moves no time, but lets the promise for the microphone settle inside act.
      await act(() => vi.advanceTimersByTimeAsync(0))
    }
    await start()
    await act(() => vi.advanceTimersByTimeAsync(7_000))
    expect(within(screen.getByRole('status')).getByText('0:07')).toBeTruthy()
    fireEvent.click(screen.getByRole('button', { name: 'Throw it away' }))
    expect(release).toHaveBeenCalledTimes(1)
    expect(service.sent).toEqual([])

    await start()
    // One second past the limit with nobody pressing stop, so the second release can only come
    // from the recording ending itself.
    await act(() => vi.advanceTimersByTimeAsync(301_000))
    expect(release).toHaveBeenCalledTimes(2)
  } finally {
    // The waiting below needs a clock that runs, and in finally it also comes back when a check
    // fails.
    vi.useRealTimers()
  }
  expect(await screen.findByText('Voice message · 5:00')).toBeTruthy()
  // The name carries the time of the end: 08:05 UTC and 7 + 300 seconds make 08:10:07, which is
  // 14:10 at UTC+6. Only one upload is expected, as the note thrown away sent nothing.
  await waitFor(() =>
    expect(service.sent[0]?.args.slice(1)).toEqual(['Voice message 14:10.webm', 'audio/webm']),
  )
  await waitFor(() => {
    fireEvent.click(screen.getByRole('button', { name: 'Send' }))
    expect(sent()?.files).toMatchObject([{ secs: 300 }])
  })
})

test('what is sent again is the same message, with what it answers', async () => {
  const draft: MessageDraft = {
    ...{
      body: 'Hi',
      mentions: ['rafi'],
      clientId: 'c-123456',
      cards: [{ type: 'issue', id: 'i', title: 'Door' }],
    },
    files: [
      { id: 'f', name: 'a.png', mime: 'image/png', size: 2, url: '/f/1', w: 20, h: 10, secs: undefined },
    ],
    quote: { id: 7, author: 'Salma', body: 'Who?', deleted: false, files: 0 },
  }
  const local = optimisticMessage(draft, { id: 'me', name: 'Me' }, '1', 5, true)
  expect(local).toMatchObject({ authorId: 'me', parentId: 5, local: 'sending', cards: [{ pending: true }] })
  expect(local.id).toBeLessThan(0)
  // Turning the local message back gives the whole draft, clientId included, and the pending mark
  // on its card is gone.
  expect(resendDraft(local)).toEqual(draft)
  await sendMessage(draft, '1', 5, true)
  // The request is leaner than the draft: files and the quote go as ids, cards lose their title,
  // and the picture's size moves to dims as [20, 10]. With no sound among the files, secs is
  // empty.
  expect(service.sent[0]?.args).toEqual([
    {
      ...{ channelId: '1', body: 'Hi', clientId: 'c-123456', mentions: ['rafi'], quoteId: 7, parentId: 5 },
      ...{
        alsoChannel: true,
        files: ['f'],
        secs: {},
        dims: { f: [20, 10] },
        cards: [{ type: 'issue', id: 'i' }],
      },
    },
  ])
})

const quote = { id: 7, author: 'Salma', body: 'Who?', deleted: false, files: [] as unknown } as ChatMessage

const person = (id: string, name: string, title = '', away = false): ChatPerson => ({
  ...{ id, name, title, away, addable: true },
})
const people = [
  person('rafi', 'Md Rafi Karim', 'Accountant'),
  person('karima', 'Karima Begum', '', true),
  person('salma', 'Salma Kader'),
]

const open = (props: Partial<ComponentProps<typeof ChatComposer>> = {}) => render(<Screen {...props} />)

/**
 * Takes the quote out of the props into state, so that onQuoteClear really removes it. The
 * remaining props are spread last and can replace any default, such as the target.
 */
function Screen({ quote, ...props }: Partial<ComponentProps<typeof ChatComposer>>) {
  const [quoted, setQuoted] = useState(quote)
  return (
    <>
      <ChatComposer
        target="chat:1"
        placeholder="Message #General"
        where="#General"
        people={people}
        members={['rafi', 'karima']}
        onSend={onSend}
        quote={quoted}
        onQuoteClear={() => setQuoted(undefined)}
        {...props}
      />
      <Toaster />
    </>
  )
}

/**
 * Plays the browser's MediaRecorder without any sound. Like the real one, stop hands over the data
 * before it calls onstop, so whoever builds the file there has it complete.
 */
class Recorder {
  static isTypeSupported = () => true
  state = 'inactive'
  /**
   * Names a codec on purpose: the upload is expected as plain 'audio/webm'.
   */
  mimeType = 'audio/webm;codecs=opus'
  ondataavailable = (_: { data: Blob }) => {}
  onstop = () => {}
  start() {
    this.state = 'recording'
  }
  stop() {
    this.state = 'inactive'
    this.ondataavailable({ data: new Blob(['sound']) })
    this.onstop()
  }
}
