import { cleanup, render, screen } from '@testing-library/react'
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
const step = (id: string, answer?: SetupStep['state']): SetupStep => ({
  ...{ id, required: true, data: {} },
  ...(answer && { state: answer }),
})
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
  fakeService(({ fn, args }) => {
    if (fn === 'onboard.step') answer(...(args as [SetupSectionId, string, SetupStep['state']]))
    return { ok: true, data: structuredClone(state) }
  })
})
afterEach(cleanup)

function answer(of: SetupSectionId, id: string, kind: SetupStep['state']) {
  const { steps } = state.sections[of]
  const answered = steps.map(one => (one.id === id ? step(id, kind) : one))
  state.sections[of] = section(answered, true)
}

function openPage(page: string) {
  const app = { go: vi.fn(), user: {}, route: { page, params: {} } } as unknown as AppContext
  const drawn = (page: string) => (
    <AppCtx value={app}>
      <SetupGate page={page}>The page</SetupGate>
    </AppCtx>
  )
  const { rerender } = render(drawn(page))
  return { go: app.go, move: (to: string) => rerender(drawn(to)) }
}

test('the last answer opens the module, which keeps saying what was left for later', async () => {
  const { go } = openPage('documents.hub')
  await screen.findByText('Who should see each shelf?')
  expect(screen.getByText('2 of 3 answered')).toBeTruthy()
  await userEvent.click(screen.getByRole('button', { name: 'Later' }))
  await screen.findByText('Documents is ready.')
  expect(screen.getByText(/1 thing you left for later waits on Documents' home/)).toBeTruthy()
  await userEvent.click(screen.getByRole('button', { name: 'Open Documents' }))
  expect(go).toHaveBeenCalledWith('documents.hub')
  expect(screen.getByText('The page')).toBeTruthy()
  expect(screen.getByText(/1 thing left for later/)).toBeTruthy()

  await userEvent.click(screen.getByRole('button', { name: 'Continue setup' }))
  await userEvent.click(await screen.findByRole('button', { name: 'Use these' }))
  await screen.findByText('The page')
  expect(screen.queryByText(/left for later/)).toBeNull()
})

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

test('a failed read keeps nobody out', async () => {
  fakeService(() => ({ ok: false, code: 'error', error: 'No' }))
  openPage('money.home')
  await screen.findByText('The page')
})
