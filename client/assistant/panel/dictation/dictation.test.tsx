/*
 * Drives the composer with a fake phone behind it and checks the draft, the toasts and the
 * microphone button. open() loads the page and returns the fake, whose says and stops play the
 * phone's part; press() and hears() let React settle after each step. The clock is fake too, so
 * limits of seconds or a minute pass at once through wait().
 */
import { act, fireEvent, render, screen } from '@testing-library/react'
import { Toaster, toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fakePhone, fakeSpeech } from '../../../core/phone/fake-phone'
import type { PhoneSpeech } from '../../../core/phone/phone-shell'
import type { Vexo } from '../../../core/vexo'
import { fakeDevice } from '../testing'

/**
 * Plays a phone that takes a call and doesn't answer it.
 */
const never = () => new Promise<never>(() => {})
const ask = vi.fn<Vexo['ask']>()

beforeEach(() => {
  // Whether the phone can dictate is remembered by the module, so without a reset one test would
  // hand its answer to the next.
  vi.resetModules()
  localStorage.clear()
  ask.mockReset()
  toast.dismiss()
  fakeDevice({ isTouch: true })
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  delete window.vkxPhone
})

test('what is said follows what was typed, whose lines stay', async () => {
  const { says, stops } = await open('Two words\nand more \n')
  await press('Dictate in English')
  await hears(() => says('  a new   thought'))
  // The space and line break at the end of the draft give way to a single space, the inner line
  // break stays, and runs of spaces in the speech shrink to one.
  expect(draft()).toBe('Two words\nand more a new thought')
  // NO_MATCH means 'no-speech', which is no failure once words have come; hence no toast below.
  await hears(() => stops({ reason: 'silence', errorCode: 'NO_MATCH' }))
  expect(draft()).toBe('Two words\nand more a new thought')
  expect(told()).toBe('')

  await press('Dictate in English')
  await hears(() => says('rubbish'))
  await press('Cancel dictation')
  // Words that come after cancelling are dropped, and the draft is back to what it was before the
  // second dictation, not before the first.
  await hears(() => says('rubbish again'))
  expect(draft()).toBe('Two words\nand more a new thought')
})

test('what is typed while it listens is kept', async () => {
  const { says } = await open()
  await press('Dictate in English')
  await hears(() => says('Ask rafi'))
  // A correction by hand wins: words heard later must not write over it.
  fireEvent.change(field(), { target: { value: 'Ask Rafi' } })
  await hears(() => says('Ask rafi again'))
  expect(draft()).toBe('Ask Rafi')
})

test('sending ends it and sends the words', async () => {
  const { says, speech } = await open()
  await press('Dictate in English')
  await hears(() => says('Who is off?'))
  await press('Send')
  expect(ask).toHaveBeenCalledWith('Who is off?')
  // Being stopped by force is the sign of a cancel here; a plain finish would first wait for last
  // words.
  expect(speech.forceStop).toHaveBeenCalled()
})

test('it ends by itself after a minute, also where the phone no longer answers', async () => {
  const { speech } = await open('', { stop: vi.fn(never) })
  await press('Dictate in English')
  await wait(59_000)
  expect(speech.stop).not.toHaveBeenCalled()
  // Together that is about 63 s: past the limit of 60 s, where stop is called, and past the 2.5 s
  // that it gets to answer. The button is idle again although stop never resolved.
  await wait(4_000)
  expect(speech.stop).toHaveBeenCalled()
  expect(mic('Dictate in English')).toBeTruthy()
})

/**
 * Both calls have to refuse, as a check that isn't granted only leads to the request.
 */
const refused = async () => ({ speechRecognition: 'denied' as const })
test.each<[string, Partial<PhoneSpeech>, RegExp]>([
  [
    'the microphone is refused',
    { checkPermissions: refused, requestPermissions: refused },
    /Allow it for VexoKX/,
  ],
  [
    'another app has it',
    { start: async () => Promise.reject(new Error('Recognizer BUSY')) },
    /busy with another/,
  ],
  ['something else fails', { start: async () => Promise.reject(new Error('Odd')) }, /^Dictation stopped/],
])('it says so when %s, and stays', async (_, own, message) => {
  await open('', own)
  await press('Dictate in English')
  expect(told()).toMatch(message)
  expect(mic('Dictate in English')).toBeTruthy()
})

test('a microphone that never starts is offered twice', async () => {
  await open('', { start: never })
  await press('Dictate in English')
  // Just past the 8 s that a start may take. The first timeout leaves the button there; the second
  // in a row takes it away.
  await wait(8_100)
  expect(told()).toMatch(/didn't start/)
  await press('Dictate in English')
  await wait(8_100)
  expect(told()).toMatch(/isn't available on this device/)
  expect(mic('Dictate in English')).toBeNull()
})

test('the language is kept on the device, and a browser offers none', async () => {
  const { speech, unmount } = await open()
  await press('Dictation language: English. Switch')
  await press('Dictate in বাংলা')
  expect(speech.start).toHaveBeenCalledWith(expect.objectContaining({ language: 'bn-BD' }))
  unmount()
  const again = await open()
  expect(mic('Dictate in বাংলা')).toBeTruthy()
  again.unmount()
  // The phone's earlier yes is kept for the page, so without this reset the new answer would never
  // be asked for.
  vi.resetModules()
  await open('', { available: async () => ({ available: false }) })
  expect(document.querySelector('[data-vexo-mic]')).toBeNull()
})

const field = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Message Vexo' })
const draft = () => field().value
const mic = (name: string) => screen.queryByRole('button', { name })
/**
 * Gives an empty string where there is no toast, so a test can also check that nothing was said.
 */
const told = () => [...document.querySelectorAll('[data-sonner-toast]')].at(0)?.textContent ?? ''
/**
 * Moving the clock inside act lets React apply the updates that timers and promises set off.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))

async function press(name: string) {
  fireEvent.click(screen.getByRole('button', { name }))
  // startDictation begins in an animation frame and then awaits several answers; this gives both
  // time to happen.
  await wait(100)
}

async function hears(happens: () => void) {
  await act(async () => happens())
}

/** A page that was just loaded, as what a phone can do is asked once. */
async function open(typed = '', own: Partial<PhoneSpeech> = {}) {
  const phone = fakeSpeech(own)
  fakePhone({ speech: phone.speech })
  // Imported here and not at the top, so that after a reset the page gets fresh modules.
  // VexoAround is imported the same way, so that both come from the same set of modules.
  const { VexoComposer } = await import('../vexo-composer')
  const { VexoAround } = await import('../testing')
  const { unmount } = render(
    <VexoAround parts={{ ask, draft: typed }}>
      <VexoComposer />
      <Toaster />
    </VexoAround>,
  )
  // Lets canDictate answer, as the microphone isn't rendered before that.
  await wait(100)
  return { ...phone, unmount }
}
