/*
 * Gives tests a phone shell and a speech plugin that work in memory. Both take overrides, spread
 * last over defaults that succeed, and both keep the listeners they are given so that a test can
 * set off events. fakePhone also puts its shell on the window, where phoneShell finds it;
 * fakeSpeech only returns its plugin.
 */
import { vi } from 'vitest'
import type { PhoneShell, PhoneSpeech } from './phone-shell'

/** Stands in for the phone app around the page; a test says what differs, and makes things happen to it. */
export function fakePhone(own: Partial<PhoneShell> = {}) {
  // A set, as several parts may listen at once and each stops for itself; back and link keep just
  // the latest hearer.
  const active = new Set<(isActive: boolean) => void>()
  // These do nothing until the code under test has registered, so an event set off too early is
  // lost without an error.
  const happens = {
    back: (_canGoBack: boolean) => {},
    link: (_link: string) => {},
    active(isActive: boolean) {
      for (const hear of active) hear(isActive)
    },
  }
  // Overrides replace whole members: a test that gives `push` has to give all its methods, as none
  // of the defaults below are merged in. `satisfies` keeps the type of the mocks, so tests can
  // look at their calls.
  const phone = {
    platform: 'android' as const,
    appVersion: async () => '1.0.0',
    appBuild: async () => 120,
    installer: async () => '',
    device: async () => ({ manufacturer: '', model: '' }),
    launchLink: async () => undefined,
    onLink(hear) {
      happens.link = hear
    },
    onBack(hear) {
      happens.back = hear
    },
    onActive(hear) {
      active.add(hear)
      return () => void active.delete(hear)
    },
    onKeyboard: () => () => {},
    exit: vi.fn(),
    openPage: vi.fn(async () => {}),
    shareFile: vi.fn(async () => {}),
    styleBars: vi.fn(),
    hideSplash: vi.fn(),
    feel: vi.fn(),
    lock: {
      check: async () => ({ isAvailable: true, deviceIsSecure: true, kind: 'fingerprint' as const }),
      authenticate: vi.fn(async () => {}),
    },
    push: {
      createChannel: vi.fn(async () => {}),
      onToken() {},
      onTap() {},
      getToken: async () => 'token-1',
      deleteToken: vi.fn(async () => {}),
      checkPermission: async () => 'granted' as const,
      requestPermission: async () => 'granted' as const,
    },
    ...own,
  } satisfies PhoneShell
  window.vkxPhone = phone
  // A copy, but with the same functions, so calls made through the window show on the mocks
  // returned here. Replacing a method on the copy doesn't reach the window.
  return { ...phone, happens }
}

/** A phone that listens at once; a test says what it hears, and which step fails or never ends. */
export function fakeSpeech(own: Partial<PhoneSpeech> = {}) {
  // One hearer per event: a second one takes the place of the first, and removing either deletes
  // the entry.
  const hearing = new Map<string, (event: object) => void>()
  const granted = async () => ({ speechRecognition: 'granted' as const })
  const speech: PhoneSpeech = {
    available: async () => ({ available: true }),
    checkPermissions: granted,
    requestPermissions: granted,
    start: vi.fn(async () => {}),
    stop: vi.fn(async () => {}),
    forceStop: vi.fn(async () => {}),
    async addListener(event, hear) {
      hearing.set(event, hear as (event: object) => void)
      return { remove: async () => void hearing.delete(event) }
    },
    ...own,
  }
  return {
    speech,
    hearing,
    // Without a hearer for the event this does nothing, so the recording must have started before.
    says: (text: string) => hearing.get('partialResults')?.({ accumulatedText: text }),
    stops: (why: { reason?: string; errorCode?: string } = {}) =>
      hearing.get('listeningState')?.({ state: 'stopped', ...why }),
  }
}
