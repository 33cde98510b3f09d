/*
 * Checks `firstPage` row by row: audience, focus, expected page. A focus that isn't theirs, or
 * none, gives 'home'.
 */
import { expect, test } from 'vitest'
import { firstPage } from './focus'

test.each([
  ['owner', 'people', 'people.directory'],
  ['owner', '', 'home'],
  ['caller', 'leads', 'leads.today'],
  ['caller', 'people', 'home'],
  ['member', 'people', 'home'],
] as const)('the welcome leads %s of a company that begins with “%s” to %s', (audience, focus, page) =>
  expect(firstPage(audience, focus)).toBe(page),
)
