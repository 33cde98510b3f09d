/*
 * Checks which sentence the today card shows when nobody is away, with attendance recorded.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { DayOverview } from '../../../model/time/attendance'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen } from '../../core/testing'
import { TodayCard } from './today-card'

// Set up before each render, as the card's parts may ask for the screen.
beforeEach(() => fakeScreen())
afterEach(cleanup)

// In the first two rows somebody is missing; in the third, 4 on holiday equal all 4 people. In the
// last, both checks fail.
test.each([
  ['who hadn’t to check in on the day it began', { present: 1, none: 3 }, 'Nobody is on leave.'],
  ['who is still to come', { present: 3, upcoming: 1 }, 'Nobody is on leave.'],
  ['whoever has the day off, where that is all', { holiday: 4 }, 'Nobody is on leave.'],
  ['nobody', { present: 3, late: 1 }, 'Everyone is here.'],
])('everyone is here but for %s', (_, counts, text) => {
  // Holds just the fields the card reads, hence the cast.
  const overview = { counts, away: [], late: [] } as unknown as DayOverview
  render(
    <AppCtx value={{ go() {}, role: 'owner', allows: () => true } as unknown as AppContext}>
      <TodayCard today="2026-12-24" overview={overview} failed={false} retry={() => {}} recorded />
    </AppCtx>,
  )
  expect(screen.getByText(text)).toBeTruthy()
})
