/*
 * Drives the whole builder page as a user would, against a fake service that keeps one journey in
 * memory. Each test opens the page, acts through roles and labels, and then checks both the screen
 * and the saves that were sent. The replies can be swapped in the middle of a test, which is how a
 * refused save is played out. The cases cover conflicts, undo, role tracks, stage limits and
 * read-only use.
 */
import { render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Journey, JourneyStep } from '../../../model/journeys/journey'
import type { JourneySave, JourneysAnswer } from '../../../model/journeys/methods'
import { newStep } from '../../../model/journeys/new-step'
import { DEFAULT_STAGES } from '../../../model/journeys/vocabulary'
import type { RpcAnswer } from '../../../model/rpc'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { hasUnsavedChanges } from '../../ui/leave-guard'
import { TooltipProvider } from '../../ui/tooltip'
import { JourneyBuilderPage } from './journey-builder-page'

/**
 * A task on Day 1 for everyone, unless more says otherwise: it's spread last, so its track or due
 * wins.
 */
const step = (key: string, t: string, more: Partial<JourneyStep> = {}) => ({
  ...newStep('task', { stage: 'day1', track: 'all', stages: DEFAULT_STAGES, taken: [] }),
  ...{ key, t, ...more },
})
const SALES = {
  ...{ id: 'sales', t: 'Sales', icon: 'phone', family: 'sales', from: '' },
  ...{ functions: ['Sales'], titles: [], mistakes: [] },
}
/**
 * Step b waits for a, and s belongs to the sales track alone, so there are two steps for everyone
 * and one for Sales.
 */
const JOURNEY: Journey = {
  ...{ id: 'j1', name: 'Joining', version: 1, canDesign: true, archived: false, isDefault: false },
  ...{ jobs: [], people: [] },
  data: {
    stages: DEFAULT_STAGES,
    tasks: [
      step('a', 'Sign the contract'),
      step('b', 'Meet the team', { deps: ['a'] }),
      step('s', 'Call a customer', { track: 'sales', due: 4 }),
    ],
    roles: [SALES],
  },
}
/**
 * The limit of seven stages leaves room for exactly one more than the six defaults.
 */
const answerWith = (...templates: Journey[]): JourneysAnswer => ({
  ...{ templates, canCreate: true, courses: [], jobs: [], maxStages: 7, leads: false, functions: ['Sales'] },
})
const LIBRARY = { roles: [], families: [], suggested: [], essentials: { t: 'Legal essentials', steps: [] } }

// Does nothing, but lets components that capture the pointer run where the test DOM has no such
// method.
Element.prototype.setPointerCapture = () => {}
// Keeps what one test stored in the browser from reaching the next.
beforeEach(() => localStorage.clear())

/** The service keeps what it's sent as the next version, unless a test has it say something else. */
function open(journey = JOURNEY, params = {}) {
  fakeScreen()
  // Answers yes to min-width queries and no to others such as reduced motion, so the page lays
  // itself out for a wide screen.
  vi.stubGlobal('matchMedia', (query: string) => ({
    ...{ matches: query.includes('min-width'), addEventListener() {}, removeEventListener() {} },
  }))
  // Changed by each accepted save, so a later read of the journeys gives the saved state.
  let kept = journey
  const replies: Record<string, (...args: never[]) => RpcAnswer> = {
    'onb.templates': () => ({ ok: true, data: answerWith(kept) }),
    'onb.library': () => ({ ok: true, data: LIBRARY }),
    'onb.template.save': ({ name, data }: JourneySave) => {
      // Raises the version as it stores the data: the first save turns version 1 into 2.
      kept = { ...kept, name, version: kept.version + 1, data: data as Journey['data'] }
      return { ok: true, data: { ...answerWith(kept), saved: kept.id } }
    },
  }
  // Looks the reply up at the time of each call, so a test can replace one after the page is open.
  // Calls without an entry get an empty list of people.
  const service = fakeService(
    ({ fn, args }) => replies[fn]?.(...(args as never[])) ?? { ok: true, data: { people: [] } },
  )
  const go = vi.fn()
  render(
    <AppCtx value={{ go, route: { page: 'training.templates', params: {} } } as unknown as AppContext}>
      <TooltipProvider>
        <JourneyBuilderPage page="training.templates" params={{ id: 'j1', ...params }} />
        <Toaster duration={Number.POSITIVE_INFINITY} />
      </TooltipProvider>
    </AppCtx>,
  )
  // Collects the saves sent so far, refused ones included, so it has to be called again after each
  // click.
  const saves = () =>
    service.sent.flatMap(({ fn, args }) => (fn === 'onb.template.save' ? (args as [JourneySave]) : []))
  return { user: userEvent.setup(), go, replies, saves }
}
/**
 * Matches part of the region's name, and limits later queries to that stage.
 */
const stage = (name: string) => within(screen.getByRole('region', { name: new RegExp(name) }))
const saveButton = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Save the journey' })

test('what a colleague saved meanwhile is refused, and the own changes stay to be saved', async () => {
  const { user, replies, saves } = open()
  await user.click(await screen.findByRole('button', { name: /^To-do: Sign the contract/ }))
  const name = screen.getByRole('textbox', { name: 'What happens' })
  await user.clear(name)
  await user.type(name, 'Sign it')
  // Kept aside so that the second attempt can go through with the normal reply.
  const save = replies['onb.template.save']
  replies['onb.template.save'] = () => ({ ok: false, error: 'Someone saved this journey.', code: 'stale' })
  await user.click(saveButton())
  expect(await screen.findByText('Someone saved this journey.')).toBeTruthy()
  // A refused save must leave the draft alone: still marked unsaved, still guarding against
  // leaving, and still showing the new name.
  expect(screen.getByText(/unsaved/)).toBeTruthy()
  expect(hasUnsavedChanges()).toBe(true)
  expect(stage('Day 1').getByText('Sign it')).toBeTruthy()

  replies['onb.template.save'] = save as () => RpcAnswer
  await user.click(saveButton())
  // The button is disabled once nothing is left to save, which shows that the answer has arrived.
  await waitFor(() => expect(saveButton().disabled).toBe(true))
  expect(hasUnsavedChanges()).toBe(false)
  // Both attempts carry version 1, as the refusal didn't move the draft on to another version.
  expect(saves().map(({ version }) => version)).toEqual([1, 1])
  expect(saves()[1]?.data.tasks[0]?.t).toBe('Sign it')
  expect(stage('Day 1').getByText('Sign it')).toBeTruthy()
})

test('Undo brings a deleted step back, and keeps what was done since', async () => {
  const { user, saves } = open()
  await user.click(await screen.findByRole('button', { name: 'Step options: Sign the contract' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Delete' }))
  expect(screen.queryByText('Sign the contract')).toBeNull()
  // A second change between the deletion and Undo. Going back to an old copy of the draft would
  // lose this move.
  await user.click(screen.getByRole('button', { name: 'Stage options: Week 1' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Move right' }))
  await user.click(screen.getByRole('button', { name: 'Undo' }))
  await user.click(saveButton())
  await waitFor(() => expect(saves()).toHaveLength(1))
  const data = saves()[0]?.data
  // The whole list has to match: the deleted step is first again, and b still depends on it.
  expect(data?.tasks).toEqual(JOURNEY.data.tasks)
  // Week 1 has changed places with cert, so the move outlived the Undo.
  expect(data?.stages?.map(({ id }) => id)).toEqual(['pre', 'day1', 'cert', 'week1', 'live', 'review'])
})

test('a step that was asked for opens on the track it belongs to', async () => {
  const { user } = open(JOURNEY, { step: 's' })
  expect(await screen.findByRole('textbox', { name: 'What happens' })).toHaveProperty(
    'value',
    'Call a customer',
  )
  // The step's track is sales, so the page switches to Sales without anyone picking the role.
  expect(screen.getByText('Sales joiners get these 1 step plus the 2 for everyone.')).toBeTruthy()
  expect(screen.getByText('3 steps · about 5 working days')).toBeTruthy()
  // Steps for everyone count in the totals above but stay off the board until the switch is turned
  // on.
  expect(stage('Day 1').queryByText('Meet the team')).toBeNull()
  await user.click(screen.getByRole('switch', { name: 'Show the steps for everyone too' }))
  expect(stage('Day 1').getByText('Meet the team')).toBeTruthy()
})

test('a stage is added up to the limit, and one with steps hands them on before it goes', async () => {
  const { user, saves } = open()
  await user.click(await screen.findByRole('button', { name: 'Add stage' }))
  // Typed without clicking into a box, so adding a stage has to put the focus in its name field.
  await user.keyboard('Probation{Enter}')
  expect(stage('Stage 7: Probation')).toBeTruthy()
  // Six default stages and Probation make seven, the limit given in the answer; the button then
  // says so and is disabled.
  expect(screen.getByRole('button', { name: '7 stages is the most' })).toHaveProperty('disabled', true)
  await user.click(screen.getByRole('button', { name: 'Stage options: Day 1' }))
  await user.click(await screen.findByRole('menuitem', { name: 'Delete stage' }))
  // Counts the sales step too, so the steps of every track move, not just those for everyone.
  expect(
    screen.getByText("Its 3 steps (every role's) move to another stage first. Nothing is lost."),
  ).toBeTruthy()
  await user.selectOptions(screen.getByRole('combobox', { name: 'Move the steps to' }), 'Week 1')
  await user.click(screen.getByRole('button', { name: 'Delete stage, move 3' }))
  await user.click(saveButton())
  await waitFor(() => expect(saves()).toHaveLength(1))
  // All three steps end up in the chosen stage, and none is lost with Day 1.
  expect(saves()[0]?.data.tasks.map(one => one.stage)).toEqual(['week1', 'week1', 'week1'])
})

test('whoever may not design it reads everything, and changes nothing', async () => {
  const { user } = open({ ...JOURNEY, canDesign: false })
  await user.click(await screen.findByRole('button', { name: /^To-do: Meet the team/ }))
  expect(screen.getByRole('textbox', { name: 'What happens' })).toHaveProperty('disabled', true)
  await user.click(screen.getByRole('button', { name: /^More options/ }))
  // What the step depends on can be read here but not changed.
  expect(screen.getByRole('button', { name: 'Sign the contract' })).toHaveProperty('disabled', true)
  // Controls that would change the journey are absent altogether, not just disabled; the text
  // names must match in full.
  for (const name of ['Save the journey', 'Add stage', 'Drag to move', 'Delete', 'Duplicate', /^Add a To-do/])
    expect(screen.queryByRole('button', { name })).toBeNull()
})
