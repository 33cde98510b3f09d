/*
 * Checks the rewriting of help texts by running each one twice, on a touch screen and on one with
 * a fine pointer, where it must come back unchanged.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { touchWording } from './touch-wording'

afterEach(() => vi.unstubAllGlobals())

/**
 * Answers the same for whatever query is asked.
 */
const onScreen = (coarse: boolean) => vi.stubGlobal('matchMedia', () => ({ matches: coarse }))

// The first text needs two rules: one replaces the keys, another drops the sentence about the
// phone, which would then say the same again. "clicked" stays, as the rules match whole words.
test.each([
  [
    'Press ⌘K (Ctrl K on Windows) anywhere to jump to a page. On your phone, tap Search at the top.',
    'Tap Search at the top to jump to a page.',
  ],
  ['Press ⌘K (Ctrl K) to search.', 'Tap Search to search.'],
  ['Click a heading to sort, a row to open.', 'Tap a heading to sort, a row to open.'],
  ['Double-click to rename, or click once.', 'Double-tap to rename, or tap once.'],
  ['What you clicked last', 'What you clicked last'],
  ['Drop files anywhere on this page, or press Upload.', 'Tap Upload to add files.'],
])('%s', (text, onTouch) => {
  onScreen(true)
  expect(touchWording(text)).toBe(onTouch)
  onScreen(false)
  expect(touchWording(text)).toBe(text)
})
