/*
 * Checks what the search says while closed leads are being looked up, after that lookup fails, and
 * after a retry succeeds.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { LeadsData } from '../data/leads-data'
import { aBoot } from '../testing'
import { SearchResults } from './search-results'

test('nobody is told that a lead is missing before the closed ones were searched', async () => {
  fakeScreen()
  // The fake service reads this on each call, so flipping it later changes the answer to the
  // retry.
  let isOffline = true
  fakeService(({ fn }) => {
    // Anything but the search gets an empty set of leads, which leaves the outcome to the closed
    // ones.
    if (fn !== 'leads.find.list') return { ok: true, data: aBoot([]) }
    return isOffline ? { ok: false, code: 'error', error: 'No connection.' } : { ok: true, data: [] }
  })
  render(
    <AppCtx value={{ route: { page: 'leads.today', params: {} } } as unknown as AppContext}>
      <LeadsData>
        <SearchResults typed="Rahim Store" />
      </LeadsData>
    </AppCtx>,
  )
  await screen.findByText('Looking among closed leads…')
  const again = await screen.findByRole('button', { name: 'Try again' })
  // A failed search proves nothing about the lead, so the error must stand in place of "No lead
  // matches".
  expect(screen.queryByText(/^No lead matches/)).toBeNull()
  isOffline = false
  await userEvent.click(again)
  await screen.findByText('No lead matches “Rahim Store”.')
})
