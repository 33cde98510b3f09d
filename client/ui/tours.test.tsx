/*
 * Tests the registry of tours together with the button and the player that read it. The registry
 * is module state that lasts from one test to the next, so each test uses page keys of its own.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { TourPlayer } from './tour/tour-player'
import { TourButton } from './tour-button'
import { registerTour, setTourPage, type TourSpec, tourFor } from './tours'

test('a page has its own tour, else the first that was given to pages like it', () => {
  registerTour('leads.*', 'Leads', [])
  registerTour('leads.t*', 'Later', [])
  registerTour('leads.lead', 'A lead', [])
  // 'leads.today' fits both patterns and takes the one registered first. 'leads' fits neither, as
  // it lacks the dot.
  const titles = ['leads.lead', 'leads.today', 'leads'].map(page => tourFor(page)?.title)
  expect(titles).toEqual(['A lead', 'Leads', undefined])
})

test('the button shows as soon as the open page has a tour, and starts it', () => {
  const start = vi.fn()
  render(<TourButton />)
  act(() => setTourPage('time.approvals', start))
  expect(screen.queryByRole('button')).toBeNull()
  act(() => registerTour('time.approvals', 'Approvals', []))
  screen.getByRole('button', { name: 'Tour' }).click()
  expect(start).toHaveBeenCalledOnce()
})

test('a tour that points at nothing here has no button, and takes no key', async () => {
  vi.stubGlobal('CSS', { escape: String })
  render(<TourButton />)
  act(() => setTourPage('time.holidays', () => {}))
  act(() => registerTour('time.holidays', 'Holidays', [{ at: 'hol-add', title: 'Add one', body: '' }]))
  expect(screen.getByRole('button', { name: 'Tour' })).toBeTruthy()
  // Any change in the body sets off the watcher, which looks for the steps 300 ms after the last
  // one and then drops the button.
  render(<p>Eid</p>)
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Tour' })).toBeNull())

  const onClose = vi.fn()
  const tour = tourFor('time.holidays') as TourSpec
  render(<TourPlayer tour={tour} onClose={onClose} />)
  expect(onClose).toHaveBeenCalledOnce()
  // True means that nobody called preventDefault, so no tour was listening.
  expect(fireEvent.keyDown(document.body, { key: 'ArrowRight' })).toBe(true)
})
