/*
 * Tests the description drafts against a fake server that holds one saved document and counts the
 * saves. Fake timers replace the wait before a save, and isDown makes every call fail as if the
 * line were gone.
 */
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { richDocToText, textToRichDoc } from '../../../model/rich/rich-doc-text'
import { setToken } from '../../core/identity'
import { markReachable } from '../../core/net-state'
import { fakeService } from '../../core/testing'
import { sendPendingNow } from '../../ui/pending-changes'
import { descriptionDraft, saveDescription, writeDescription } from './description-drafts'

const FIRST = textToRichDoc('First')
let saved: RichDoc
let isDown: boolean
let saves: number

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(toast, 'error').mockReturnValue('')
  saved = FIRST
  isDown = false
  saves = 0
  fakeService(({ fn, args }) => {
    if (isDown) return new Error('no line')
    if (fn === 'projects.issue') return { ok: true, data: { doc: saved } }
    saves++
    saved = (args[0] as { doc: RichDoc }).doc
    return { ok: true, data: { id: 'i' } }
  })
})
// An identity change drops all drafts, which live in module state and would otherwise reach the
// next test.
afterEach(() => {
  setToken('')
  vi.useRealTimers()
})

const write = (text: string, was = saved) => writeDescription('i', textToRichDoc(text), was, async () => {})
const pause = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)

test('a text written without a line is saved when it is back, and never again after that', async () => {
  isDown = true
  write('First\n\nMine')
  await pause(60)
  expect(richDocToText(descriptionDraft('i'))).toBe('First\n\nMine')

  isDown = false
  saved = textToRichDoc('First, by a colleague')
  markReachable()
  await pause(1)
  expect(richDocToText(saved)).toBe('First, by a colleague\n\nMine')
  expect(descriptionDraft('i')).toBeUndefined()

  saved = textToRichDoc('Newer')
  await sendPendingNow()
  expect(richDocToText(saved)).toBe('Newer')
})

// The second write falls while the first save is running; saveDescription repeats until draft and
// saved text agree, so awaiting it covers both. Later "Second" is taken back within the pause, and
// the draft goes without a call.
test('what is written while a save is on its way is saved as well, and what was taken back is not sent', async () => {
  write('First!')
  const done = saveDescription('i')
  write('First!!')
  await done
  expect(richDocToText(saved)).toBe('First!!')
  saves = 0
  write('Second')
  write('First!!')
  await pause(4)
  expect([saves, descriptionDraft('i')]).toEqual([0, undefined])
})

test('the browser asks before it closes a page whose text is too long to send then', () => {
  // dispatchEvent returns false once a listener has called preventDefault.
  const closes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }))
  write('Short')
  expect(closes()).toBe(true)
  // Each word with its space takes 10 bytes in UTF-8, so this makes about 80,000, over the limit
  // of 60,000, though it has only 32,000 characters.
  write('কাজ '.repeat(8000))
  expect(closes()).toBe(false)
})
