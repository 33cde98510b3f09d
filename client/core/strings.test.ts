/*
 * Checks how a text is found by key and its placeholders are filled.
 */
import { expect, test } from 'vitest'
import { registerStrings, type Texts, translate } from './strings'

const key = (name: string) => name as keyof Texts

test('finds the text of a key, in English where Bengali is missing', () => {
  registerStrings({
    en: { 'test.nav': 'Money', 'test.review': '{count} to review, {name}' },
    bn: { 'test.nav': 'টাকা', 'test.review': '' },
  })
  expect(translate(key('test.nav'), undefined, 'bn')).toBe('টাকা')
  // Zero is a value and is filled in; a name without a value keeps its braces.
  expect(translate(key('test.review'), { count: 0 }, 'bn')).toBe('0 to review, {name}')
  expect(translate(key('test.review'))).toBe('{count} to review, {name}')
  // Names that every object inherits aren't taken for texts.
  expect(translate(key('constructor'))).toBe('constructor')
})
