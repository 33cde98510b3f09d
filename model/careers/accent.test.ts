/*
 * Checks the seven colours that `accentStyle` derives from one, and that the default accent, an
 * unreadable colour or none gives undefined.
 */
import { expect, test } from 'vitest'
import { accentStyle } from './accent'

test.each([
  [
    '#ff0000',
    ['0 100% 50%', '0 70% 95.5%', '0 100% 36%', '0 0% 100%', '0 100% 68%', '0 32% 15.5%', '0 80% 85%'],
  ],
  // grey stays grey in both themes
  ['#808080', ['0 0% 50%', '0 0% 95.5%', '0 0% 36%', '0 0% 100%', '0 0% 68%', '0 0% 15.5%', '0 0% 85%']],
  [
    ' 7238DA ',
    [
      '261 69% 50%',
      '261 69% 95.5%',
      '261 69% 36%',
      '0 0% 100%',
      '261 69% 72%',
      '261 32% 15.5%',
      '261 69% 85%',
    ],
  ],
  ['#7238DA', undefined],
  ['red', undefined],
  [undefined, undefined],
])('the colour %s', (color, parts) => {
  const style = accentStyle(color)
  // Values are compared in the order `accentStyle` writes its keys, so reordering them there fails
  // these rows.
  expect(style && Object.values(style)).toEqual(parts)
})
