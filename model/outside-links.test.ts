/*
 * Checks that an address made for a link is read back as that link with its key, and that the key
 * is cut out of texts quoting it.
 */
import { expect, test } from 'vitest'
import { linkAddress, linkAt, withoutKeys } from './outside-links'

const ORIGIN = 'https://vexokx.test'

test.each([
  ['/?join=', 'join'],
  ['/?r=', 'compliance-request'],
  ['/?audit=', 'audit-folder'],
  ['/?k=', 'sign-in'],
  ['/?welcome=', 'welcome'],
  ['/v/', 'letter-check'],
] as const)('what was sent as %s leads where it did, and its key into no report', (before, link) => {
  const address = `${ORIGIN}${before}1.abc2`
  expect(linkAddress(ORIGIN, link, '1.abc2')).toBe(address)
  expect(linkAt(new URL(`${address}#top`))).toMatchObject({ link, key: '1.abc2' })
  expect(withoutKeys(`at ${address}:3:14`)).toBe(`at ${ORIGIN}${before}(key):3:14`)
})

test('other addresses are pages of the app', () => {
  // The first `join` has no key after it, and `vat` only begins like the folder `v`.
  for (const address of ['/', '/?go=people.profile&id=7', '/?join=', '/vat/1.abc2'])
    expect(linkAt(new URL(address, ORIGIN))).toBeUndefined()
})
