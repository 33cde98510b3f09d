/*
 * Checks that the filter bar of MonthView outlives a failed load. The fake service answers while
 * no department is chosen and refuses once one is, so the test first loads a report, then picks a
 * department and looks for the bar beside the error.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import type { TimeBoot } from '../../../model/time/boot'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { TimeBootContext } from '../use-time-boot'
import { MonthView } from './month-view'

vi.mock('../hours/team-hours-view', () => ({ TeamHoursView: () => null }))
vi.mock('./month-sheet', () => ({ MonthSheet: () => null }))

/**
 * Holds only the parts of a report that this test needs.
 */
const report = {
  scope: 'company',
  roster: ['Lipi', 'Rafi'].map(name => ({ id: name, name, pid: '', dept: 'Sales', team: 'No team' })),
  options: { depts: ['Sales', 'Design'].map(name => ({ name, n: 1 })), teams: [] },
}

test('where the hours of a department don’t come, another can still be chosen', async () => {
  fakeScreen()
  // An empty dept is the query MonthView starts with, so the first load succeeds.
  fakeService(({ args: [query] }) =>
    (query as { dept: string }).dept
      ? { ok: false, code: 'error', error: 'It takes too long.' }
      : { ok: true, data: report },
  )
  const boot = { today: '2026-12-26' } as TimeBoot
  render(
    <AppCtx value={{ go() {} } as unknown as AppContext}>
      <TimeBootContext value={{ boot, reload: async () => {}, setBoot() {} }}>
        <TooltipProvider>
          <MonthView />
        </TooltipProvider>
      </TimeBootContext>
    </AppCtx>,
  )
  await userEvent.click(await screen.findByRole('button', { name: /^Show/ }))
  await userEvent.click(await screen.findByText('Sales'))
  // Waiting for the error first matters: before it comes, the bar would be there anyway.
  await screen.findByText('It takes too long.')
  expect(screen.getByRole('button', { name: /^Show/ })).toBeTruthy()
})
