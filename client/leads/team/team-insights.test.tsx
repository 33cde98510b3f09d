/*
 * Checks that the journey card counts open leads whoever owns them, and keeps paying customers out
 * of the number in the middle.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { LeadsData } from '../data/leads-data'
import { aBoot, aLead } from '../testing'
import { JourneyNow } from './team-insights'

test('leads of a former seller are open as well, and customers aren’t', async () => {
  fakeScreen()
  // The second lead belongs to an owner named 'left'.
  fakeService(() => ({ ok: true, data: aBoot([aLead(), aLead({ id: 'l2', owner: 'left' })]) }))
  render(
    <AppCtx value={{ route: { page: 'leads.team', params: {} } } as unknown as AppContext}>
      <LeadsData>
        <JourneyNow paying={12} />
      </LeadsData>
    </AppCtx>,
  )
  const label = await screen.findByText('open leads')
  // Number and label are neighbouring elements, so their text joins without a space. Adding the 12
  // customers would give 14.
  expect(label.parentElement?.textContent).toBe('2open leads')
})
