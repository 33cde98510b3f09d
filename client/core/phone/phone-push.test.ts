/*
 * Checks how a phone registers for messages, answers about them, and ends them. The module under
 * test remembers that it is set up, so each test imports it anew, with a fake phone in place and
 * storage empty. Tests steer the phone through the variables below and read what reached the fake
 * service.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeService } from '../testing'
import { fakePhone } from './fake-phone'
import type { PhonePermission } from './phone-shell'

/**
 * Read at the time of each call, so a test can change it after the phone was made.
 */
let permission: PhonePermission
/**
 * Set only once startPush or askPush has registered its listener.
 */
let tap: (data: { link?: string }) => void
const createChannel = vi.fn(async () => {})
const deleteToken = vi.fn(async () => {})
/**
 * The version is the fallback, as the phone below gives an empty one.
 */
const registration = { token: 'token-1', platform: 'android', app: '1.0.0', rich: true }

let phone: ReturnType<typeof fakePhone>
let push: typeof import('./phone-push')
beforeEach(async () => {
  // Clears the module's set-up flag; otherwise only the first test would create channels and
  // listen for taps.
  vi.resetModules()
  vi.clearAllMocks()
  localStorage.clear()
  phone = fakePhone({
    appVersion: async () => '',
    push: {
      createChannel,
      onToken() {},
      onTap: hear => {
        tap = hear
      },
      getToken: async () => 'token-1',
      deleteToken,
      checkPermission: async () => permission,
      requestPermission: async () => permission,
    },
  })
  permission = 'granted'
  push = await import('./phone-push')
})

test('a phone that allows messages registers at every start, without being asked', async () => {
  const service = fakeService()
  // Two starts at once must set up only once: four channels are created, not eight, though both
  // starts may register the token.
  await Promise.all([push.startPush(), push.startPush()])
  expect(service.sent.every(({ fn, args }) => fn === 'push.register' && args[0])).toBe(true)
  expect(service.sent[0]?.args).toEqual([registration])
  expect(createChannel).toHaveBeenCalledTimes(4)
  expect(await push.canAsk()).toBe(false)
})

test('a lost token is fetched and registered again', async () => {
  const service = fakeService()
  // The phone has permission but storage holds no token, so asking for the state is what registers
  // it.
  expect(await push.phonePushState()).toEqual({ on: true, permission: 'granted', token: 'token-1' })
  expect(service.sent).toHaveLength(1)
})

test('a refusal registers nothing', async () => {
  permission = 'denied'
  const service = fakeService()
  expect(await push.askPush()).toBe(false)
  // `on` says that this is a phone app, not that messages are allowed, so it stays true after a
  // refusal.
  expect(await push.phonePushState()).toEqual({ on: true, permission: 'denied', token: '' })
  expect(service.sent).toEqual([])
})

test('signing out ends the messages, also without a registration', async () => {
  // The service fails on purpose: signing out must still finish and forget the token.
  const service = fakeService(() => new Error('offline'))
  await push.stopPush()
  expect(service.sent).toEqual([])
  localStorage.setItem('vkx.pushToken', 'token-1')
  await push.stopPush()
  expect(service.sent[0]).toMatchObject({ fn: 'push.unregister', args: ['token-1'] })
  expect(localStorage.getItem('vkx.pushToken')).toBeNull()
  // The phone's own token is deleted both times, even when there was none to unregister.
  expect(deleteToken).toHaveBeenCalledTimes(2)
})

test('a tap opens pages of the app in it, and others over it', async () => {
  fakeService()
  await push.startPush()
  const assign = vi.fn()
  vi.stubGlobal('location', { assign })
  // None of these may move the page: the first can't be parsed, the second is no link, and the
  // third has `go` but on another host.
  for (const link of ['http://[', undefined, 'https://elsewhere.test/?go=home']) tap({ link })
  expect(assign).not.toHaveBeenCalled()
  expect(phone.openPage).toHaveBeenCalledExactlyOnceWith('https://elsewhere.test/?go=home', 'popover')
  // A relative link is read against the service's address, so it counts as a page of the app.
  tap({ link: '/?go=time.approvals&tab=leave' })
  expect(assign).toHaveBeenCalledWith('/?go=time.approvals&tab=leave')
  vi.unstubAllGlobals()
})
