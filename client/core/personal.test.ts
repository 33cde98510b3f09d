/*
 * Checks that what is stored for one person stays theirs: it goes when they leave, and nobody else
 * reads it. Identity changes drive the tests, as setToken and setViewAs both choose the key prefix
 * and set off the clearing. The last test loads the modules anew to tell what the cache holds in
 * memory from what it stores.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setToken, setViewAs } from './identity'
import { personalStorage, personalTabStorage } from './personal-storage'
import { sessionCacheFresh, sessionCacheGet, sessionCacheSet } from './session-cache'

// Tests end signed out or as somebody else, so each begins by becoming the same person again.
beforeEach(() => {
  setToken('ayesha')
  setViewAs('')
})

/** The tab is loaded again: what was in memory is gone. */
async function reloaded() {
  // The fresh identity module knows no token, and without the same one the stored keys would have
  // another prefix.
  vi.resetModules()
  const identity = await import('./identity')
  identity.setToken('ayesha')
  return import('./session-cache')
}

test.each([
  ['sign-out', () => setToken('')],
  ['a change of company', () => setToken('ayesha elsewhere')],
])('what belongs to a person is gone after %s', (_name, leave) => {
  // Stands for a setting of the device, which has no personal prefix and must survive.
  localStorage.setItem('vkx-theme', 'dark')
  personalStorage.set('draft', 'Dear Karim')
  personalTabStorage.set('draft', 'Dear Karim')
  sessionCacheSet('chat.boot', 'channels')
  leave()
  expect([...Object.keys(localStorage), ...Object.keys(sessionStorage)]).not.toContainEqual(
    expect.stringContaining('draft'),
  )
  expect(sessionCacheGet('chat.boot')).toBeUndefined()
  expect(localStorage.getItem('vkx-theme')).toBe('dark')
})

test("an owner's drafts wait while they view the app as somebody, whose own go with that", () => {
  personalStorage.set('draft', 'Dear Karim')
  setViewAs('p7')
  expect(personalStorage.get('draft')).toBeUndefined()
  personalStorage.set('draft', 'Dear Mim')
  setViewAs('')
  expect(personalStorage.get('draft')).toBe('Dear Karim')
  // The one left is the owner's; the draft written as `p7` had another prefix and was removed when
  // the view ended.
  expect(Object.keys(localStorage).filter(key => key.endsWith('.draft'))).toHaveLength(1)
})

test("another tab's person finds nothing under their own name", () => {
  personalStorage.set('draft', 'Dear Karim')
  // Taken before the token changes, as that change clears the entry; putting it back afterwards
  // acts as another tab that still writes for the first person.
  const [kept] = Object.entries(localStorage).filter(([key]) => key.endsWith('.draft'))
  setToken('karim')
  localStorage.setItem(...(kept as [string, string]))
  expect(personalStorage.get('draft')).toBeUndefined()
})

test('a cached answer outlives a reload when asked to, and not when it is huge', async () => {
  sessionCacheSet('time.boot', 'kept', true)
  sessionCacheSet('chat.boot', 'lost')
  sessionCacheSet('people.boot', 'older', true)
  // The huge answer must also drop the older one stored under its key, or a reload would bring
  // back `older`.
  sessionCacheSet('people.boot', 'x'.repeat(160_000), true)
  expect(sessionCacheFresh('time.boot', 1_000)).toBe(true)

  const after = await reloaded()
  // Nothing is fresh until it has been read: the get below brings the stored answer back, and then
  // the same question is answered with true.
  expect(after.sessionCacheFresh('time.boot', 1_000)).toBe(false)
  expect(['time.boot', 'chat.boot', 'people.boot'].map(after.sessionCacheGet)).toEqual([
    'kept',
    undefined,
    undefined,
  ])
  expect(after.sessionCacheFresh('time.boot', 1_000)).toBe(true)
})
