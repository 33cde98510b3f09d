/*
 * Checks that a caller's classes replace a component's own where both set the same thing,
 * including the theme's added names.
 */
import { expect, test } from 'vitest'
import { mergeClasses } from './merge-classes'

test.each([
  ['h-9 px-4', 'h-7', 'px-4 h-7'],
  ['text-muted text-2xs', 'text-reading', 'text-muted text-reading'],
  ['shadow-raised', 'shadow-none', 'shadow-none'],
  ['shadow-raised', 'shadow-violet/20', 'shadow-raised shadow-violet/20'],
])('%s, then %s', (own, callers, merged) => {
  expect(mergeClasses(own, callers)).toBe(merged)
})
