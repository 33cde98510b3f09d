import { act, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { TourButton } from './tour-button'
import { registerTour, setTourPage, tourFor } from './tours'

test('a page has its own tour, else the first that was given to pages like it', () => {
  registerTour('leads.*', 'Leads', [])
  registerTour('leads.t*', 'Later', [])
  registerTour('leads.lead', 'A lead', [])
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
