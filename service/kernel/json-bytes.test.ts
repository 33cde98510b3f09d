/*
 * Each case compares the decoded bytes with what `JSON.stringify` gives for the same value, so
 * dropped fields, the joints between parts and letters of several bytes must all agree.
 */
import { expect, test } from 'vitest'
import { jsonBytes } from './json-bytes'

/**
 * Undefined vanishes as a field but turns into null within an array, and these have both.
 */
const people = Array.from({ length: 1234 }, (_, place) => ({
  name: place % 7 ? `Karim ${place}` : 'নুসরাত "জাহান" 😀',
  left: place % 3 ? undefined : new Date(place),
  teams: [[place], {}, undefined, null],
}))

test.each([
  ['nothing', null],
  ['what is left out', { gone: undefined, kept: null, none: {}, empty: [], day: new Date(0) }],
  ['what only hides something', { gone: undefined }],
  ['a long list', people],
  ['a list of long texts', ['বেতন '.repeat(9000), '', ...people, 'বেতন '.repeat(9000)]],
  ['long lists within others', { ok: true, data: { people, 'of "one"': { people: people.slice(0, 101) } } }],
])('%s is written as JSON writes it', (_, value) => {
  expect(String(jsonBytes(value))).toBe(JSON.stringify(value))
})
