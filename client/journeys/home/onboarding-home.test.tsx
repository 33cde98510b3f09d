import { render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { OwnTraining } from '../../../model/training/methods'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { onboardingPlan } from '../testing'
import { OnboardingHome } from './onboarding-home'

beforeEach(() => fakeScreen())
// Removes stubbed globals, so that they don't reach the next test.
afterEach(() => vi.unstubAllGlobals())

test('whoever is new reads why their target stays where it is, and why they keep set hours', async () => {
  const metric = {
    name: 'Calls a day',
    unit: 'calls',
    base: 40,
    ramp: [],
    started: true,
    liveWeek: 2,
    pct: 0.5,
  }
  // The page shows `target` as given and doesn't work it out from `base` and `pct`. `held` brings
  // in the metric's note.
  const plan = onboardingPlan({
    metric: { ...metric, target: 20, held: true, note: 'Write better notes first' },
    workingHours: {
      on: true,
      from: '10:00',
      to: '18:00',
      days: 'Sunday to Thursday',
      note: 'Team call at 11',
    },
  })
  // Any request made while rendering gets an empty list.
  fakeService(() => ({ ok: true, data: [] }))
  const own = { plan, next: [], assignments: [], reviewCount: 0 } as unknown as OwnTraining
  render(
    <AppCtx value={{ go() {}, allows: () => true, user: {} } as unknown as AppContext}>
      <OnboardingHome own={own} plan={plan} reload={async () => {}} />
    </AppCtx>,
  )
  // `textContent` includes text in nested elements, so the notes are compared too, however
  // `OutsideText` wraps them. The order counts: target first, then hours.
  const told = screen.getAllByText(/Today's target|Your working hours/).map(line => line.textContent)
  expect(told).toEqual([
    "Today's target: 20 calls · week 2. It stays there for now: Write better notes first",
    'Your working hours: 10:00 to 18:00 · Sunday to Thursday. Team call at 11',
  ])
})
