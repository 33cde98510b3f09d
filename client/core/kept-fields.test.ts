/*
 * Plays an update in the middle of typing: fields are typed into, kept, removed from the page and
 * drawn again, then restored or offered. Typing goes through a helper that calls the watcher
 * directly, while the path and the token decide whether the kept values belong to this screen and
 * person. Each draw makes new elements, so nothing drawn later counts as typed into until the
 * helper says so.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setToken } from './identity'
import { keepTypedFields, restoreKeptFields, watchTypedFields } from './kept-fields'

/**
 * Registers the watcher once for all tests, before any of them draws a field.
 */
const type = personTypes()
const offer = vi.fn()

beforeEach(() => {
  // The animation frame is faked too, because after a change to the page the fields are filled in
  // on the next frame.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date', 'requestAnimationFrame', 'cancelAnimationFrame'] })
  setToken('ayesha')
  history.replaceState({}, '', '/?go=people.profile&id=karim')
})
afterEach(async () => {
  // Lets the eight seconds of a restore run out, so that its observer is disconnected before the
  // next test draws.
  await vi.advanceTimersByTimeAsync(8_000)
  vi.useRealTimers()
  vi.clearAllMocks()
  localStorage.clear()
})

const field = (label: string) => document.querySelector(`[aria-label="${label}"]`) as HTMLInputElement
const draw = (html: string) => {
  document.body.innerHTML = html
}
const FORM = '<input aria-label="Title"><textarea aria-label="Note"></textarea>'

/** Types a title and a note, after which the app loads a newer version of itself. */
function updateWhileTyping() {
  draw(FORM)
  type(field('Title'), 'Head of sewing')
  type(field('Note'), 'From March')
  expect(keepTypedFields()).toBe(2)
  draw('')
}

test('what was typed is there again when its screen appears, also after a second update', async () => {
  updateWhileTyping()
  restoreKeptFields(offer)
  await vi.advanceTimersByTimeAsync(5_000)
  const taken = vi.fn()
  document.addEventListener('change', taken)
  draw(FORM)
  // Long enough for the one frame in which the new fields are filled.
  await vi.advanceTimersByTimeAsync(20)
  expect([field('Title').value, field('Note').value, taken.mock.calls.length]).toEqual([
    'Head of sewing',
    'From March',
    2,
  ])
  // Nobody typed into these new fields; they count because the restore filled them in.
  expect(keepTypedFields()).toBe(2)
  // Brings the time since the restore to 8,020 ms, just past the moment of the offer.
  await vi.advanceTimersByTimeAsync(3_000)
  expect(offer).not.toHaveBeenCalled()
})

test('on another screen nothing is filled in; it is offered to be copied', async () => {
  updateWhileTyping()
  restoreKeptFields(offer)
  // The query is part of the path that is compared, so another id is another screen.
  history.replaceState({}, '', '/?go=people.profile&id=salma')
  draw(FORM)
  await vi.advanceTimersByTimeAsync(8_000)
  expect(field('Title').value).toBe('')
  expect(offer.mock.calls[0]?.[0]).toMatchObject([
    { label: 'Title', value: 'Head of sewing' },
    { label: 'Note', value: 'From March' },
  ])
})

test('nobody else gets it', async () => {
  updateWhileTyping()
  // Kept values are taken out of the storage before their owner is compared, so they are gone for
  // the first person as well.
  setToken('karim')
  restoreKeptFields(offer)
  draw(FORM)
  await vi.advanceTimersByTimeAsync(8_000)
  expect([field('Title').value, offer.mock.calls.length, localStorage.getItem('vkx.kept')]).toEqual([
    '',
    0,
    null,
  ])
})

test('what somebody types into meanwhile stays as they typed it', async () => {
  updateWhileTyping()
  draw(FORM)
  // Typed before the restore, so Title is skipped at once. Note is filled with the kept text first
  // and then typed over; at the end both count as settled.
  type(field('Title'), 'Line leader')
  restoreKeptFields(offer)
  type(field('Note'), 'From April')
  await vi.advanceTimersByTimeAsync(8_000)
  expect([field('Title').value, field('Note').value]).toEqual(['Line leader', 'From April'])
  expect(offer).not.toHaveBeenCalled()
})

test('formatted text is offered, never filled in', async () => {
  draw('<div contenteditable="true" aria-label="Letter"><b>Dear</b></div>')
  const letter = field('Letter') as HTMLElement
  Object.assign(letter, { innerText: 'Dear Karim' })
  // The event comes from the bold element inside; the watcher looks up to the editable one around
  // it.
  type(letter.firstElementChild as HTMLElement)
  keepTypedFields()
  restoreKeptFields(offer)
  await vi.advanceTimersByTimeAsync(8_000)
  expect(offer).toHaveBeenCalledWith([expect.objectContaining({ label: 'Letter', value: 'Dear Karim' })])
})

test('half an hour later nobody asks for it any more', async () => {
  updateWhileTyping()
  // One millisecond past the limit, as exactly 30 minutes would still count.
  vi.setSystemTime(Date.now() + 30 * 60_000 + 1)
  restoreKeptFields(offer)
  await vi.advanceTimersByTimeAsync(8_000)
  expect(offer).not.toHaveBeenCalled()
})

test.each([
  '<input type="password">',
  '<input autocomplete="one-time-code">',
  '<input autocomplete="cc-number">',
  '<p data-no-keep><input></p>',
])('%s is never kept', html => {
  draw(html)
  type(document.querySelector('input') as HTMLInputElement, '123456')
  expect([keepTypedFields(), localStorage.getItem('vkx.kept')]).toEqual([0, null])
})

test('what a screen filled in by itself is not kept', () => {
  draw(FORM)
  field('Title').value = 'Head of sewing'
  // An event sent by a script is not trusted, so the watcher ignores it.
  field('Title').dispatchEvent(new Event('input', { bubbles: true }))
  expect(keepTypedFields()).toBe(0)
})

/** Only a real browser raises trusted events, so the watcher is told of typing directly. */
function personTypes() {
  const listen = vi.spyOn(document, 'addEventListener')
  watchTypedFields()
  // The spy still registers the listener, and its last call holds the function to be told.
  const [, hear] = listen.mock.lastCall as [string, (event: object) => void]
  listen.mockRestore()
  return (target: HTMLElement, value?: string) => {
    if (value !== undefined) (target as HTMLInputElement).value = value
    hear({ isTrusted: true, target })
  }
}
