/*
 * Runs the bridge against a fake phone and checks where links, downloads, the launch link and the
 * Back button end up. The bridge remembers in its module that it has started, so the modules are
 * reset and it is imported afresh for each test. A call of ownClick means that a link was left to
 * the browser.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fakePhone } from '../../core/phone/fake-phone'

/**
 * vi.mock is lifted above the imports, so the mock it hands out has to be lifted too.
 */
const toast = vi.hoisted(() => vi.fn())
vi.mock('sonner', () => ({ toast }))

const AT_SERVICE = 'https://vexokx.test'
const assign = vi.fn()
const ownClick = vi.fn()
let phone: ReturnType<typeof fakePhone>

beforeEach(() => {
  vi.resetModules()
  vi.clearAllMocks()
  sessionStorage.clear()
  vi.stubEnv('VITE_SERVICE_ORIGIN', AT_SERVICE)
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {} }))
  vi.stubGlobal('location', { href: 'https://localhost/', origin: 'https://localhost', search: '', assign })
  vi.stubGlobal('fetch', async (link: string) => ({
    ok: !link.includes('gone'),
    blob: async () => new Blob(['Hello']),
  }))
  // Also takes off the wrapper that the bridge of the test before put on the prototype.
  HTMLAnchorElement.prototype.click = ownClick
  phone = fakePhone()
})

const start = async () => (await import('./bridge')).startBridge()

function follow(href: string, how: object = {}) {
  // The link is never attached to the document, so this goes through the wrapped click method and
  // not the tap listener.
  Object.assign(document.createElement('a'), { href, ...how }).click()
}

// A path on the app's own origin leaves it only with _blank, and is then resolved against the
// service. Mail stays with the system in spite of _blank.
test.each([
  ['https://elsewhere.test/', {}, 'https://elsewhere.test/'],
  ['/v/letter', { target: '_blank' }, `${AT_SERVICE}/v/letter`],
  ['mailto:a@example.com', { target: '_blank' }, undefined],
  ['/people', {}, undefined],
  ['#top', {}, undefined],
])('the link %s %o opens over the app: %s', async (href, how, shown) => {
  await start()
  follow(href, how)
  if (shown) expect(phone.openPage).toHaveBeenCalledExactlyOnceWith(shown, 'popover')
  else expect(phone.openPage).not.toHaveBeenCalled()
  expect(ownClick).toHaveBeenCalledTimes(shown ? 0 : 1)
})

test('links of the service that name a page open in the app itself', async () => {
  await start()
  phone.happens.link(`${AT_SERVICE}/?go=time.approvals#last`)
  expect(assign).toHaveBeenCalledWith('/?go=time.approvals#last')
  // The same query under another path is not a page of the app, so it opens over it and assign
  // stays at one call.
  phone.happens.link(`${AT_SERVICE}/f/file?go=time.approvals`)
  expect(phone.openPage).toHaveBeenCalledOnce()
  expect(assign).toHaveBeenCalledOnce()
})

test('a download goes to whatever the person picks, and opens over the app when that fails', async () => {
  await start()
  // The name is 214 characters long: 10 before the repeated word, 200 of it and 4 for the ending.
  // It is cut to 120 with the ending kept, and the colon and slash become underscores.
  follow('blob:https://localhost/1', { download: `Pay: July/${'long '.repeat(40)}.pdf` })
  await vi.waitFor(() => expect(phone.shareFile).toHaveBeenCalledOnce())
  const [name, b64] = vi.mocked(phone.shareFile).mock.calls[0] ?? ['', '']
  expect(name).toMatch(/^Pay_ July_long .*\.pdf$/)
  expect(name).toHaveLength(120)
  expect(atob(b64)).toBe('Hello')

  follow('/f/gone', { download: '' })
  await vi.waitFor(() => expect(phone.openPage).toHaveBeenCalledExactlyOnceWith(`${AT_SERVICE}/f/gone`))
  expect(phone.shareFile).toHaveBeenCalledOnce()
})

test('the link that started the app is followed once', async () => {
  phone = fakePhone({ launchLink: async () => `${AT_SERVICE}/?go=chat` })
  await start()
  await vi.waitFor(() => expect(assign).toHaveBeenCalledOnce())
  // Stands for the page loading again: module state is lost while sessionStorage still holds the
  // link.
  vi.resetModules()
  await start()
  // The launch link is read asynchronously, so a second visit needs time to show up before the
  // count.
  await new Promise(resolve => setTimeout(resolve, 20))
  expect(assign).toHaveBeenCalledOnce()
})

test("the phone's Back closes what is open, goes back, goes home, and leaves at the second press", async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  await start()
  // Imported after the start, so that this is the same shellNav the bridge uses.
  const { shellNav } = await import('../../ui/history-layers')
  const back = vi.spyOn(history, 'back').mockImplementation(() => {})
  shellNav.home = vi.fn()

  document.body.innerHTML = '<div role="menu" data-state="open"></div>'
  const keys: string[] = []
  document.body.addEventListener('keydown', ({ key }) => keys.push(key), { once: true })
  phone.happens.back(true)
  expect(keys).toEqual(['Escape'])
  document.body.innerHTML = ''

  shellNav.page = () => 'people.directory'
  phone.happens.back(true)
  expect(back).toHaveBeenCalledOnce()
  phone.happens.back(false)
  expect(shellNav.home).toHaveBeenCalledOnce()

  shellNav.page = () => 'home'
  phone.happens.back(true)
  // Three seconds exceed the 2,200 ms allowed between presses, so the second press counts as a
  // first one and shows the toast again. The third comes after two seconds and leaves.
  vi.advanceTimersByTime(3_000)
  phone.happens.back(true)
  expect(toast).toHaveBeenCalledTimes(2)
  expect(phone.exit).not.toHaveBeenCalled()
  vi.advanceTimersByTime(2_000)
  phone.happens.back(true)
  expect(phone.exit).toHaveBeenCalledOnce()

  // the lock covers the page: nothing behind it moves
  const { holdBack } = await import('./cover-page')
  holdBack(document.createElement('div'))
  shellNav.page = () => 'people.directory'
  phone.happens.back(true)
  // Still the one call from before: the cover is checked ahead of everything else.
  expect(back).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
