import { expect, test } from 'vitest'
import { registerStrings, translate } from './strings'

test('finds the text of a key, in English where Bengali is missing', () => {
  registerStrings({
    en: { 'money.nav': 'Money', 'money.review': '{count} to review, {name}' },
    bn: { 'money.nav': 'টাকা', 'money.review': '' },
  })
  expect(translate('money.nav', undefined, 'bn')).toBe('টাকা')
  expect(translate('money.review', { count: 0 }, 'bn')).toBe('0 to review, {name}')
  expect(translate('money.review')).toBe('{count} to review, {name}')
  expect(translate('constructor')).toBe('constructor')
})
