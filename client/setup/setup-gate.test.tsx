/*
 * Runs the setup gate as a user would meet it, from the questions to the page behind them, against
 * a fake server. The `state` variable is that server's data: tests change it directly, and answers
 * sent by the client change it through `answer`. A change made behind the client's back has to be
 * followed by announceChange, which makes the client read again. Each test starts with a new
 * identity and a fresh state.
 */
import { cleanup, render, screen, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { OnboardState, SetupSectionId, SetupStep } from '../../model/setup/setup'
import { type AppContext, AppCtx } from '../core/app-context'
import { announceChange } from '../core/changed-areas'
import { setToken } from '../core/identity'
import { fakeScreen, fakeService } from '../core/testing'
import { SetupGate } from './setup-gate'

let state: OnboardState
let people = 0
/**
 * Leaves `state` out entirely if there's no answer, which is how an open question looks to the
 * flow.
 */
const step = (id: string, answer?: SetupStep['state']): SetupStep => ({
  ...{ id, required: true, data: {} },
  ...(answer && { state: answer }),
})
/**
 * The progress is a fixed 50 whatever the steps say; the tests here don't check it.
 */
const section = (steps: SetupStep[] = [], open = false) => ({ open, progress: 50, why: '' as const, steps })

beforeEach(() => {
  // what somebody else saw is forgotten
  setToken(`person ${people++}`)
  fakeScreen()
  state = {
    sections: {
      basics: section([step('identity', 'done')], true),
      money: section(),
      compliance: section(),
      documents: section([step('ai', 'done'), step('access')]),
    },
    company: { name: 'Meghna', fields: {} },
    options: { legal_forms: [], year_ends: [], licence_from: [] },
    today: '2026-12-01',
    can: { answer: ['basics', 'documents'], open_anyway: true },
    file: [],
  }
  // Each call gets the whole state back, whichever function it names; only "onboard.step" changes
  // it first. The reply is a clone, so that later changes to `state` don't reach into what the
  // client already holds. The flow compares the state before and after an answer to see that the
  // module has just opened.
  fakeService(({ fn, args }) => {
    if (fn === 'onboard.step') answer(...(args as [SetupSectionId, string, SetupStep['state']]))
    return { ok: true, data: structuredClone(state) }
  })
})
afterEach(cleanup)

/**
 * Plays the server's part in saving an answer. The section opens with any answer, even if other
 * steps are still without one.
 */
function answer(of: SetupSectionId, id: string, kind: SetupStep['state']) {
  const { steps } = state.sections[of]
  const answered = steps.map(one => (one.id === id ? step(id, kind) : one))
  state.sections[of] = section(answered, true)
}

/**
 * Draws the gate around a plain text, "The page", so seeing that text means the gate let the user
 * through. The context holds just a user, a route and a spy for navigation.
 */
function openPage(page: string) {
  const app = { go: vi.fn(), user: {}, route: { page, params: {} } } as unknown as AppContext
  const drawn = (page: string) => (
    <AppCtx value={app}>
      <SetupGate page={page}>The page</SetupGate>
    </AppCtx>
  )
  const { rerender, unmount } = render(drawn(page))
  return { go: app.go, unmount, move: (to: string) => rerender(drawn(to)) }
}

// Both ways out of the flow in one run: first the answer that opens the module, then the one that
// leaves nothing to do.
test('the last answer opens the module, which keeps saying what was left for later', async () => {
  const { go } = openPage('documents.hub')
  await screen.findByText('Who should see each shelf?')
  // Three rows: identity under basics, then ai and access under documents. The first two have an
  // answer.
  expect(screen.getByText('2 of 3 answered')).toBeTruthy()
  await userEvent.click(screen.getByRole('button', { name: 'Later' }))
  await screen.findByText('Documents is ready.')
  expect(screen.getByText(/1 thing you left for later waits on Documents' home/)).toBeTruthy()
  await userEvent.click(screen.getByRole('button', { name: 'Open Documents' }))
  expect(go).toHaveBeenCalledWith('documents.hub')
  expect(screen.getByText('The page')).toBeTruthy()
  expect(screen.getByText(/1 thing left for later/)).toBeTruthy()

  // Back in the flow the module is already open, so this answer skips the "ready" screen. With
  // each step done, it leads straight to the page, and the reminder is gone.
  await userEvent.click(screen.getByRole('button', { name: 'Continue setup' }))
  await userEvent.click(await screen.findByRole('button', { name: 'Use these' }))
  await screen.findByText('The page')
  expect(screen.queryByText(/left for later/)).toBeNull()
})

test('a module that was opened elsewhere since the last visit shows its page', async () => {
  const { unmount } = openPage('documents.hub')
  await screen.findByText('Who should see each shelf?')
  unmount()
  // Changes the server's data while nothing is on screen, as if a colleague had answered. The
  // announcement keeps the second visit from relying on what the first one read.
  answer('documents', 'access', 'later')
  announceChange(['setup'])
  openPage('documents.hub')
  await screen.findByText('The page')
  expect(screen.queryByText('Who should see each shelf?')).toBeNull()
})

// Two of the four steps are marked "later" in a module that's already open, and both are put off
// again. After the second there's no further row, so the flow enters the page instead of starting
// over with the first.
test('what was left for later is gone through once, and then the module is back', async () => {
  state.sections.money = section([step('invoices', 'later'), step('places', 'done')], true)
  state.sections.money.steps.push(step('statements', 'later'), step('accountant', 'na'))
  // The default state allows answers for basics and documents only, so money has to be added for
  // its questions to appear.
  state.can.answer = ['basics', 'money']
  openPage('money.home')
  await userEvent.click(await screen.findByRole('button', { name: 'Continue setup' }))
  await userEvent.click(await screen.findByRole('button', { name: "We'll add them in Money" }))
  await userEvent.click(await screen.findByRole('button', { name: "I'll upload them next" }))
  await screen.findByText('The page')
  expect(screen.getByText(/2 things left for later/)).toBeTruthy()
})

// Typed text isn't saved with the server until the question is answered, so it has to survive in
// the client while another question is shown.
test('what was typed is still there after a look at another question', async () => {
  state.sections.basics = section([step('identity', 'done'), step('contact')])
  openPage('documents.hub')
  await userEvent.type(await screen.findByLabelText('Phone'), '01711')
  await userEvent.click(screen.getByRole('button', { name: 'Back' }))
  await screen.findByRole('textbox', { name: 'Legal name' })
  // A role query skips hidden elements, so this says that the field is out of reach, not that it's
  // gone from the page.
  expect(screen.queryByRole('textbox', { name: 'Phone' })).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: /Contact/ }))
  const phone = await screen.findByRole('textbox', { name: 'Phone' })
  // The same text as typed above, with no answer sent in between.
  expect((phone as HTMLInputElement).value).toBe('01711')
})

// Two sources meet in the checklist: the file on the server and the user's own ticks. New data for
// one paper must not wipe the tick on another.
test('a paper that was read meanwhile shows in the checklist, beside what was ticked', async () => {
  state.sections.documents = section([step('ai', 'done'), step('checklist')])
  state.file = [
    { key: 'tin', have: false },
    { key: 'lease', have: false },
  ]
  openPage('documents')
  // Each paper has radios with the same names, so they're looked up within their group. Looking
  // them up anew each time also avoids holding on to an element that a redraw replaced.
  const choice = async (paper: string, name: string) =>
    within(await screen.findByRole('radiogroup', { name: paper })).getByRole('radio', { name })
  await userEvent.click(await choice('Office lease', 'N/A'))
  // Only the tax certificate turns up. The lease is still missing, so its "N/A" can come from
  // nowhere but the earlier click.
  state.file = [
    { key: 'tin', have: true },
    { key: 'lease', have: false },
  ]
  announceChange(['documents'])
  // Waits until the new file has been drawn; without it the checks below could run on the old one.
  await screen.findByText('in Documents')
  expect((await choice('e-TIN certificate', 'Have it')).getAttribute('aria-checked')).toBe('true')
  expect((await choice('Office lease', 'N/A')).getAttribute('aria-checked')).toBe('true')
})

// An empty `can.answer` makes this user one who waits. There's no button to press, so the page can
// appear only because the client reads the state again.
test('whoever waits gets in as soon as it opens', async () => {
  state.can.answer = []
  state.sections.documents = section()
  openPage('documents.hub')
  await screen.findByText('Documents is being set up')
  expect(screen.queryByRole('button')).toBeNull()
  state.sections.documents.open = true
  announceChange(['setup'])
  await screen.findByText('The page')
})

// Replaces the fake server from beforeEach before anything is drawn, so that even the first read
// fails. The gate then shows the page itself instead of an error.
test('a failed read keeps nobody out', async () => {
  fakeService(() => ({ ok: false, code: 'error', error: 'No' }))
  openPage('money.home')
  await screen.findByText('The page')
})
