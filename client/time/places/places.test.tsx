/*
 * Checks the place rows and the setter dialog as a person would use them, with a fake service
 * recording the calls and a fake geolocation giving the position. The first test follows the rows
 * from unset to waiting to withdrawn. The second follows a home change from a reason that is too
 * short to a request for approval.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { HomePlaces } from '../../../model/time/places'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { PlaceRows } from './place-rows'
import { PlaceSetterDialog } from './place-setter-dialog'

/**
 * The shared starting point: a home that is set and needs approval to change, and an office that
 * is required but missing. Tests spread it and override single fields.
 */
const PLACES: HomePlaces = {
  home: { lat: 23.81034, lng: 90.41252 },
  office: null,
  request: null,
  officeRequest: null,
  required: ['office'],
  needApproval: ['home'],
  approvers: 'managers',
}
/**
 * Waits 20 ms of real time inside act, enough for the 1 ms position below and the promises behind
 * it to finish and render.
 */
const settled = () => act(() => new Promise(resolve => setTimeout(resolve, 20)))
const rows = () => screen.getAllByRole('listitem').map(({ textContent }) => textContent)

beforeEach(() => {
  // Reads cached by one test would otherwise be seen by the next.
  clearReadCache()
  fakeScreen()
})
afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

test('the rows say what is set, wanted, and waiting', async () => {
  const service = fakeService()
  const onChange = vi.fn()
  const props = { onSet: () => {}, onChange }
  const { rerender } = render(<PlaceRows places={{ ...PLACES, home: null }} {...props} />)
  expect(rows()).toEqual([
    'Home location (optional)Set your home location',
    'Set your office locationSet your office location',
  ])
  rerender(<PlaceRows places={{ ...PLACES, request: { id: 'r1', status: 'waiting' } }} {...props} />)
  expect(rows()[0]).toBe('Home · 23.81034, 90.41252Waiting for approval · Withdraw')
  await userEvent.click(screen.getByRole('button', { name: 'Withdraw' }))
  expect(service.sent.at(-1)).toMatchObject({ fn: 'time.home.withdraw', args: ['r1'] })
  expect(onChange).toHaveBeenCalled()
})

/**
 * Replaces the browser's geolocation with one that reports a single fixed position of the given
 * accuracy in metres.
 */
function standAt(accuracy: number) {
  const coords = { latitude: 23.7, longitude: 90.4, accuracy }
  const watchPosition = (read: (at: unknown) => void) => {
    // The reading is delivered on a timer, so the caller has its watch id before the callback
    // runs.
    setTimeout(read, 1, { coords })
    return 1
  }
  Object.defineProperty(navigator, 'geolocation', {
    configurable: true,
    value: { clearWatch() {}, watchPosition },
  })
}

test('a later change needs a reason and goes for approval', async () => {
  const service = fakeService(() => ({ ok: true, data: { set: false } }))
  const said = vi.spyOn(toast, 'success')
  const onSaved = vi.fn()
  // 12 m is well within the 200 m limit, so the dialog saves straight away instead of turning to
  // the map.
  standAt(12)
  render(<PlaceSetterDialog kind="home" places={PLACES} onClose={() => {}} onSaved={onSaved} />)
  expect(screen.getByText('An owner or your manager approves the change before it counts.')).toBeTruthy()
  const here = screen.getByRole<HTMLButtonElement>('button', { name: /I'm at my home now/ })
  // Four characters typed but three after trimming, so the button must stay disabled.
  await userEvent.type(screen.getByLabelText('Why is it changing?'), 'abc ')
  expect(here.disabled).toBe(true)
  // Typed after the trailing space, which gives "abc d": long enough, with the inner space kept.
  await userEvent.type(screen.getByLabelText('Why is it changing?'), 'd')
  await userEvent.click(here)
  await settled()
  expect(service.sent.at(-1)?.args).toMatchObject([{ lat: 23.7, acc: 12 }, 'abc d', 'home', 'here'])
  expect(said).toHaveBeenCalledWith("Sent for approval. You'll hear when it's answered.")
  expect(onSaved).toHaveBeenCalled()
})
