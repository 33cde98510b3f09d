/*
 * Drives the plan editor as a user would, against a faked service, and checks what is sent and
 * what stays on screen. The cases cover the defaults of added steps, the conversion of waits
 * between units, and a save that the service refuses. They lean on accessible names such as “Step
 * 1 wait”, so a changed label in the editor breaks them.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { OutreachPlan } from '../../../model/outreach/plan'
import { READY_PLANS } from '../../../model/outreach/ready-plans'
import { fakeScreen, fakeService } from '../../core/testing'
import { aBoot, aPlan } from '../testing'
import { OutreachPlanEditor } from './plan-editor'

beforeEach(() => fakeScreen())
afterEach(cleanup)

/**
 * Hands back the spy for closing, so that a test can tell whether the editor asked to be closed.
 */
function open(plan: OutreachPlan) {
  const onClose = vi.fn()
  render(<OutreachPlanEditor open plan={plan} boot={aBoot()} onClose={onClose} onSaved={async () => {}} />)
  return onClose
}
const press = (name: string) => userEvent.click(screen.getByRole('button', { name }))
const save = () => screen.getByRole<HTMLButtonElement>('button', { name: 'Save plan' })

test('steps of an empty plan start as those before them ask for', async () => {
  const service = fakeService()
  // The last of the ready plans has to be the blank one: the test expects it to lack both a name
  // and steps.
  open(READY_PLANS.at(-1)?.plan as OutreachPlan)
  screen.getByText('Name the plan to save it.')
  await userEvent.type(screen.getByLabelText('Name'), 'Mine')
  screen.getByText('Add at least one step to save it.')
  expect(save().disabled).toBe(true)
  for (const via of ['WhatsApp', 'AI call', 'Email']) await press(via)
  // The email already holds its greeting, yet it still counts as unwritten. Typing adds to that
  // text and lifts the block.
  screen.getByText('Write the email of step 3 to save it.')
  await userEvent.type(screen.getByLabelText('Text of step 3'), 'we are hiring.')
  await userEvent.click(save())
  await waitFor(() => expect(service.sent).toHaveLength(1))
  // WhatsApp comes first and so waits 0 minutes. The call has no call before it and stays at
  // always; only the email stands below a call and starts as not_reached.
  expect(service.sent[0]?.args).toMatchObject([
    {
      steps: [
        { channel: 'whatsapp', waitMin: 0, onlyIf: 'always', params: ['{first}'] },
        { channel: 'call', waitMin: 60, onlyIf: 'always' },
        { channel: 'email', waitMin: 60, onlyIf: 'not_reached' },
      ],
    },
  ])
})

test.each([
  ['5', 300],
  ['1.5', 90],
  ['', 0],
])('of a wait of 3 hours, “%s” in its place makes %i minutes', async (typed, waitMin) => {
  // The plan's first step is shown in hours, so 1.5 is sent as 1.5 × 60 = 90 minutes, and an
  // emptied field is sent as 0.
  const service = fakeService()
  open(aPlan())
  const entry = screen.getByLabelText('Step 1 wait')
  await userEvent.clear(entry)
  if (typed) await userEvent.type(entry, typed)
  await userEvent.click(save())
  await waitFor(() => expect(service.sent[0]?.args).toMatchObject([{ rev: 4, steps: [{ waitMin }] }]))
})

test('minutes stay minutes while they are typed, and read in hours once they are left', async () => {
  const service = fakeService()
  open(aPlan({ steps: [{ id: 's1', channel: 'email', waitMin: 5, onlyIf: 'always' }] }))
  const entry = screen.getByLabelText<HTMLInputElement>('Step 1 wait')
  await userEvent.clear(entry)
  // On the way to 1205 the field holds 120, which would read as 2 hours. If the unit changed while
  // typing, the last digit would land in a different number.
  await userEvent.type(entry, '1205')
  expect(entry.value).toBe('1205')
  await userEvent.clear(entry)
  await userEvent.type(entry, '120')
  // Moves the focus out of the wait entry, the moment at which 120 minutes may turn into 2 hours.
  await userEvent.click(screen.getByLabelText('Name'))
  expect([entry.value, screen.getByLabelText<HTMLSelectElement>('Step 1 wait unit').value]).toEqual([
    '2',
    'hours',
  ])
  // Changing a wait touches only the draft; nothing is sent before a save.
  expect(service.sent).toEqual([])
})

test('a plan that a colleague changed meanwhile stays open, with what was typed', async () => {
  const error = 'Somebody else changed this while you had it open.'
  // Each call is answered with a refusal, as when the revision sent is no longer the current one.
  fakeService(() => ({ ok: false, code: 'stale', error }))
  const onClose = open(aPlan())
  await userEvent.type(screen.getByLabelText('Name'), ' of today')
  await userEvent.click(save())
  await screen.findByText(error)
  // The typed words follow the old name, which shows that the draft survived the refusal.
  expect(screen.getByLabelText<HTMLInputElement>('Name').value).toBe('New leads of today')
  expect(onClose).not.toHaveBeenCalled()
})
