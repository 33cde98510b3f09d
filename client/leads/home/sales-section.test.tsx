/*
 * Renders the sales section against a faked service and hand-made contexts, to check what a seller
 * sees and when a manager sees nothing. The answers are keyed by the name of the call, and the
 * role and the focus of Home vary from case to case.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { rangeFromPreset } from '../../core/date-ranges'
import { HomePeriodContext } from '../../core/home-period'
import { fakeScreen, fakeService } from '../../core/testing'
import { SalesSection } from './sales-section'

beforeEach(() => fakeScreen())
afterEach(cleanup)

/**
 * With no people, nobody paying and nothing in the funnel, the section takes these figures as
 * having no leads at all.
 */
const nobody = {
  ...{ days: [], total: 0, answered: 0, funnel: { in: 0 }, people: [], meetings: { booked: 0, joined: 0 } },
  ...{ customers: { won: 0, paying: 0 }, selling: { style: 'meeting', word: 'Meeting' } },
  today: { doneToday: 0, target: 40 },
}
const ANSWERS: Record<string, unknown> = {
  'leads.figures.get': nobody,
  'leads.commission': { people: [], everyone: true, visible: [] },
  'training.mine': { assignments: [{ id: 'a1', courseId: 'c1', course: 'First calls', status: 'Assigned' }] },
}

const home = (leads: string, focus: string) => {
  // A call that isn't listed in ANSWERS succeeds with null.
  fakeService(({ fn }) => ({ ok: true, data: ANSWERS[fn] ?? null }))
  const app = { user: { id: 'rafi', role: 'manager', leads }, go() {}, allows: () => true }
  return render(
    <AppCtx value={app as unknown as AppContext}>
      <HomePeriodContext value={{ range: rangeFromPreset('7d'), setRange() {}, focus }}>
        <SalesSection />
      </HomePeriodContext>
    </AppCtx>,
  )
}

test('sellers have their courses beside the calls they are to make', async () => {
  home('caller', 'people')
  expect(await screen.findByText('Open my calls')).toBeTruthy()
  expect(await screen.findByText('First calls')).toBeTruthy()
})

test('a company that began with something else sees nothing of sales before its first lead', async () => {
  const { container } = home('manager', 'people')
  // Polled because placeholders stand there until the figures arrive; only then can the section
  // find itself empty and vanish.
  await expect.poll(() => container.innerHTML).toBe('')
  // Takes the first render away, so that the second one is alone on the screen.
  cleanup()
  home('manager', 'leads')
  expect(await screen.findByText('No leads yet.', { exact: false })).toBeTruthy()
})
