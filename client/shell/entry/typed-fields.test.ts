/*
 * Runs restoreKeptFields against fake timers: texts are written to personalStorage, fields are put
 * into the page before or after the call, and the show mock records what is left over. One test
 * has fields that come late, the other a different address and an entry that is too old.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { personalStorage } from '../../core/personal-storage'
import { type KeptField, restoreKeptFields } from './typed-fields'

/**
 * A key joins tag, data-keep, name, id and label, then a count for namesakes. This one is an input
 * without data-keep or name, with the id title and the label Title, the first of its kind.
 */
const title: KeptField = { key: 'input|||title|Title#0', label: 'Title', value: 'Picnic' }
const note: KeptField = { key: 'div|||note|note#0', label: 'Note', value: 'Bring tea', rich: true }
const gone: KeptField = { key: 'textarea|||gone|Gone#0', label: 'Gone', value: 'Lost words' }
const show = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  show.mockClear()
  document.body.innerHTML = ''
  history.replaceState({}, '', '/?go=notices')
})
afterEach(() => vi.useRealTimers())

const keep = (kept: object = {}) =>
  personalStorage.set('vkx.kept', {
    at: Date.now(),
    path: '/?go=notices',
    items: [title, note, gone],
    ...kept,
  })

test('texts come back into fields that appear later; what found no place is shown', async () => {
  keep()
  restoreKeptFields(show)
  // The first call has already emptied the storage, so this one finds nothing and show is still
  // called once.
  restoreKeptFields(show)
  await vi.advanceTimersByTimeAsync(5_000)
  document.body.innerHTML =
    '<input id="title" aria-label="Title"><div id="note" contenteditable="true"></div>'
  const onInput = vi.fn()
  document.body.addEventListener('input', onInput, { once: true })
  // Filling in waits for the observer and then an animation frame, so the value isn't there at
  // once.
  await vi.advanceTimersByTimeAsync(100)
  expect(document.querySelector('input')?.value).toBe('Picnic')
  expect(onInput).toHaveBeenCalledOnce()
  // 5,000 + 100 + 3,000 ms passes the 8,000 at which the rest is shown. The note is among it
  // although its div is there, because rich text isn't put back.
  await vi.advanceTimersByTimeAsync(3_000)
  expect(show.mock.calls).toEqual([[[note, gone]]])
})

test('on another page, texts are shown and fill nothing in; after half an hour they are gone', async () => {
  document.body.innerHTML = '<input id="title" aria-label="Title">'
  keep({ path: '/?go=notices&id=2' })
  restoreKeptFields(show)
  expect(show.mock.calls).toEqual([[[title, note, gone]]])
  // One millisecond over half an hour. The path matches again, so age alone keeps this entry out.
  keep({ at: Date.now() - 1_800_001 })
  restoreKeptFields(show)
  await vi.advanceTimersByTimeAsync(9_000)
  expect(document.querySelector('input')?.value).toBe('')
  expect(show).toHaveBeenCalledOnce()
})
