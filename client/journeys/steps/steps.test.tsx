/*
 * Tests the dialog and the list through what is on screen, against a fake service: what a click
 * sends, what is said afterwards, and which buttons a reader gets. Each test starts on a fake
 * screen and ends by unmounting and dropping stubbed globals, so nothing carries over to the next.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { PlanStep } from '../../../model/journeys/plan'
import { fakeScreen, fakeService } from '../../core/testing'
import { Toaster } from '../../ui/toaster'
import { onboardingPlan, planStep } from '../testing'
import { AllStepsList } from './all-steps-list'
import { StepDoneDialog } from './step-done-dialog'

beforeEach(() => fakeScreen())
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

/**
 * Begins with an entry that is no logged time, to prove that it isn't counted: `logged(2)` holds
 * three entries, and the title still says "3 of 5".
 */
const logged = (times: number) => [
  { at: '', e: { note: 'Sent back once' } },
  ...Array.from({ length: times }, () => ({ at: '', e: { log: true as const } })),
]

// Each row gives a name, the changes to the step, then the expected dialog title, button and
// toast.
test.each<[string, Partial<PlanStep>, string, string, string]>([
  ['a step', {}, 'Read the handbook', 'Mark done', 'Done'],
  ['one that is checked', { review: true }, 'Read the handbook', 'Send for review', 'Sent for review'],
  ['somebody else’s', { owner: 'M', review: true }, 'Read the handbook', 'Mark done', 'Done'],
  ['a time of several', { count: 5, evidence: logged(2) }, 'Log one (3 of 5)', 'Log it', 'Logged 3 of 5'],
  ['the last time', { count: 5, evidence: logged(4) }, 'Log one (5 of 5)', 'Log it', 'Done'],
])('marks %s done', async (_, step, title, button, done) => {
  // The plan stays 'Active', so even the last time of a step ends in a toast and not in the
  // celebration.
  const service = fakeService(() => ({ ok: true, data: { plan: { status: 'Active' } } }))
  const onDone = vi.fn(async () => {})
  render(
    <>
      <StepDoneDialog step={planStep(step)} onClose={() => {}} onDone={onDone} />
      <Toaster />
    </>,
  )
  // Serves as a check, because `getByRole` throws when no dialog has this title.
  screen.getByRole('dialog', { name: title })
  await userEvent.click(screen.getByRole('button', { name: button }))
  // The selector narrows the search to a toast's title, so the same words elsewhere don't count.
  expect(await screen.findByText(done, { selector: '[data-title]' })).toBeTruthy()
  expect(service.sent.map(({ fn }) => fn)).toEqual(['onb.task.done'])
  expect(onDone).toHaveBeenCalledOnce()
  // sonner keeps its toasts outside the rendered tree, so unmounting alone wouldn't clear them for
  // the next row.
  toast.dismiss()
})

test('a refusal leaves what was typed', async () => {
  fakeService(() => ({ ok: false, code: 'refused', error: 'This step opens tomorrow.' }))
  const onDone = vi.fn()
  render(<StepDoneDialog step={planStep()} onClose={() => {}} onDone={onDone} />)
  await userEvent.type(screen.getByRole('textbox'), 'All read')
  await userEvent.click(screen.getByRole('button', { name: 'Mark done' }))
  expect((await screen.findByRole('alert')).textContent).toBe('This step opens tomorrow.')
  // The text survives because the form stays mounted after the error.
  expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe('All read')
  expect(onDone).not.toHaveBeenCalled()
})

test('only People admins let a checkpoint go, and nobody what is finished', () => {
  const tasks = [
    planStep({ key: 'A' }),
    planStep({ key: 'B', gate: 'W' }),
    planStep({ key: 'C', status: 'Skipped' }),
  ]
  // The manager may skip only A, the admin A and B. C is already skipped, so it has no button for
  // either.
  for (const [scope, count] of [['manager', 1] as const, ['admin', 2] as const]) {
    render(<AllStepsList plan={onboardingPlan({ scope, tasks })} onSkip={() => {}} />)
    expect(screen.getAllByRole('button', { name: 'Skip…' })).toHaveLength(count)
    // Without this the admin's pass would also count the button left from the manager's.
    cleanup()
  }
})
