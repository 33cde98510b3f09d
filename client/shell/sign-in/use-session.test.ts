/*
 * Tests `useSession` and `endSession` against a fake service, with the real token store and
 * address. A fake token starts with its company's id, so "2.karim" boots company 2, and the tests
 * can tell from the boot data which token was used. The hook works asynchronously, hence the
 * polling.
 */
import { renderHook } from '@testing-library/react'
import { beforeEach, expect, test } from 'vitest'
import { setToken } from '../../core/identity'
import { rpc } from '../../core/rpc'
import { keepLeft, tokenStore } from '../../core/sign-in-storage'
import { fakeService } from '../../core/testing'
import { endSession, useSession } from './use-session'

// Both the current token and the list of left sessions outlive a test, and would add sign-outs to
// the next one.
beforeEach(() => {
  tokenStore.set('')
  keepLeft([])
})

test('whoever signs out leaves none of their companies open in this browser', async () => {
  const service = fakeService()
  for (const token of ['1.padma', '2.karim', '1.padma-again']) tokenStore.set(token)
  setToken('1.padma-again')
  await endSession()
  // The calls run side by side, so they're sorted before comparing. Two tokens of company 1 both
  // count: sessions are ended by token, not by company.
  expect(service.sent.map(({ fn, t }) => [fn, t]).sort()).toEqual([
    ['auth.out', '1.padma'],
    ['auth.out', '1.padma-again'],
    ['auth.out', '2.karim'],
  ])
  tokenStore.set('1.next')
  await endSession()
  // Three calls before and one now: the first sign-out emptied the list, so the old tokens aren't
  // ended twice.
  expect(service.sent).toHaveLength(4)
})

test('a tab whose session has ended goes on with that of another tab, in its own company', async () => {
  const ended = new Set<string>()
  fakeService(({ fn, t }) => {
    // Comes first, so that an ended token is refused whatever it asks for.
    if (ended.has(t)) return { ok: false, code: 'auth', error: 'Please sign in.' }
    if (fn === 'auth.switch') return { ok: true, data: { token: '1.anew' } }
    const me = { tz: '', clock: '', rules: {} }
    return {
      ok: true,
      data: { me, server: { tz: 'Asia/Dhaka', mails: true }, company: { id: t.split('.')[0] } },
    }
  })
  tokenStore.set('1.padma')
  const { result } = renderHook(() => useSession())
  await expect.poll(() => result.current.session.state).toBe('ready')
  // Plays the other tab: the stored token changes, while this tab goes on calling with "1.padma".
  tokenStore.set('2.karim')
  ended.add('1.padma')
  // The refusal makes the hook note company 1 in the address and start with "2.karim". That boots
  // company 2, so it switches back to 1 and gets "1.anew". The failed call itself doesn't matter
  // here.
  await rpc('badges.summary').catch(() => {})
  await expect.poll(() => tokenStore.get()).toBe('1.anew')
  await expect
    .poll(() => result.current.session)
    .toMatchObject({ state: 'ready', boot: { company: { id: '1' } } })
})

test.each([
  ['1', '1', 'a link of the company that is open'],
  ['2', '2', 'one of another company of theirs'],
  ['3', '1', 'one of a company that they don’t work for'],
])('a mailed link of company %s opens %s: %s', async (company, opened) => {
  fakeService(({ fn, t, args }) => {
    if (fn !== 'auth.switch')
      return {
        ok: true,
        data: {
          ...{ me: { tz: '', clock: '', rules: {} }, server: { tz: 'Asia/Dhaka', mails: true } },
          company: { id: t.split('.')[0] },
        },
      }
    // Company 2 can be entered; for 3 the refusal is `forbidden`, which leaves company 1 open
    // rather than showing an error.
    return args[0] === '2'
      ? { ok: true, data: { token: '2.karim' } }
      : { ok: false, code: 'forbidden', error: 'You can no longer open this company.' }
  })
  tokenStore.set('1.padma')
  history.replaceState(null, '', `/?go=projects.issue&id=7&company=${company}`)
  const { result } = renderHook(() => useSession())
  await expect
    .poll(() => result.current.session)
    .toMatchObject({
      ...{ state: 'ready', boot: { company: { id: opened } }, params: { go: 'projects.issue', id: '7' } },
    })
  // The company leaves the address in all three cases while the rest of the link stays. The
  // token's first character is the company's id.
  expect([location.search, tokenStore.get()[0]]).toEqual(['?go=projects.issue&id=7', opened])
})
