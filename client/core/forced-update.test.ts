/*
 * Checks that the refusal of an outdated build reaches its listeners once, whether a call or a
 * stream met it, and that other refusals don't reach them. The refusal stays in the module until
 * it is reset, so it is cleared after each test. The last cases cover which build numbers get into
 * the request header.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { appHeaders, setBuildSource } from './app-headers'
import { checkUpdateAnswer, onForcedUpdate, resetForcedUpdate } from './forced-update'
import { callAny, fakeService } from './testing'

afterEach(() => {
  resetForcedUpdate()
  vi.unstubAllGlobals()
})

const release = { versionCode: 12, versionName: '1.2' }

test('a build that is too old is told once, by a call or a stream', async () => {
  const show = vi.fn()
  const stop = onForcedUpdate(show)
  fakeService(() => ({ ok: false, code: 'update', error: 'Please update.', update: release }))
  await expect(callAny('people.get')).rejects.toMatchObject({ code: 'update', message: 'Please update.' })
  const refused = { code: 'update', error: 'Please update.', update: release }
  // True although the call before has already told the listener: the answer is about the response,
  // not about who was told.
  expect(await checkUpdateAnswer(Response.json(refused, { status: 426 }))).toBe(true)
  expect(show.mock.calls).toEqual([[{ platform: 'android', message: 'Please update.', ...release }]])
  stop()

  const late = vi.fn()
  // A late listener is told while it registers; the second pair of brackets then removes it.
  onForcedUpdate(late)()
  expect(late).toHaveBeenCalledOnce()
})

test.each([
  ['another reason', Response.json({ code: 'busy' }, { status: 426 })],
  ['no reason', new Response('<html>', { status: 426 })],
  ['another status', Response.json({ code: 'update' }, { status: 500 })],
])('a stream refused for %s forces nothing', async (_name, response) => {
  const show = vi.fn()
  const stop = onForcedUpdate(show)
  // A body that isn't JSON is read as an empty answer, so it has no code to match.
  expect(await checkUpdateAnswer(response)).toBe(false)
  expect(show).not.toHaveBeenCalled()
  stop()
})

test.each([
  ['12', 'android/12'],
  [0, undefined],
  ['dev', undefined],
  [undefined, undefined],
])('build %s is named as %s', async (build, header) => {
  setBuildSource(async () => build)
  expect((await appHeaders())['x-vkx-app']).toBe(header)
})
