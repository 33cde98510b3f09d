/*
 * Pins down which mask the QR encoder picks, how large its codes get, and where it refuses.
 */
import { encode } from 'uqr'
import { expect, test } from 'vitest'
import { encodeQr, penaltyOf } from './encode-qr'

test('the pattern that cameras read best is kept, so that a text always has the same code', () => {
  const [a, b, c] = [97, 98, 99]
  const masked = Array.from(
    { length: 8 },
    (_, maskPattern) => encode([a, b, c], { ecc: 'M', boostEcc: false, border: 0, maskPattern }).data,
  )
  // 278 is the lowest score and stands at index 2, so the code must equal masked[2].
  expect(masked.map(penaltyOf)).toEqual([300, 333, 278, 335, 302, 324, 299, 315])
  expect(encodeQr('abc')).toEqual(masked[2])
})

// Fourteen bytes still fit into 21 modules a side; the fifteenth needs 25.
test.each([
  ['', 21],
  ['a'.repeat(14), 21],
  ['a'.repeat(15), 25],
  // a Bangla letter takes three bytes
  ['আ'.repeat(5), 25],
  ['a'.repeat(2331), 177],
])('a code is as small as its text allows (%#)', (text, size) => {
  expect(encodeQr(text)).toHaveLength(size)
})

test('a text that no code can hold is refused', () => {
  expect(() => encodeQr('a'.repeat(2332))).toThrow('Too long for a QR code')
})
