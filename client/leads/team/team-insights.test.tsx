import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { LeadsData } from '../data/leads-data'
import { aBoot } from '../testing'
import { JourneyNow } from './team-insights'
import type { TeamRow } from './use-team-rows'

test('customers are no open leads', async () => {
  fakeScreen()
  fakeService(() => ({ ok: true, data: aBoot([]) }))
  const rows = [{ counts: { reach: 3, demo: 1, customer: 12 } }] as unknown as TeamRow[]
  render(
    <AppCtx value={{ route: { page: 'leads.team', params: {} } } as unknown as AppContext}>
      <LeadsData>
        <JourneyNow rows={rows} />
      </LeadsData>
    </AppCtx>,
  )
  const label = await screen.findByText('open leads')
  expect(label.parentElement?.textContent).toBe('4open leads')
})
