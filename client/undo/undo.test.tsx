/*
 * Checks the undo dialog and the list of requests against a fake service, which records each call
 * and hands back a prepared reply. `openDialog` and `openRequests` render one of them and wait for
 * its first load; the tests then type and click as a person would. What counts is the call that
 * was sent, the toast that was shown and the buttons that are on offer.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { UndoPlan, UndoRequest } from '../../model/undo/methods'
import { clearReadCache } from '../core/read-cache'
import { fakeScreen, fakeService } from '../core/testing'
import { TakeBackDialog, TakeBackRequests } from '.'

/**
 * Waits 20 ms inside `act`, so that replies and the state they set are through before anything is
 * checked.
 */
const settled = () => act(() => new Promise(resolve => setTimeout(resolve, 20)))
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name })
/**
 * Lists the text of all buttons in page order, so a test also notices one that should not be
 * there.
 */
const buttons = () => screen.getAllByRole('button').map(({ textContent }) => textContent)
/**
 * The plainest plan: may be undone at once, with no question and no second approval. Tests spread
 * it and change what they are about.
 */
const PLAN: UndoPlan = { can: 'now', title: 'Salary of March', will: ['Open the month'], stays: [] }

beforeEach(() => {
  // The tests repeat the same calls with different replies, so none may be left over from the test
  // before.
  clearReadCache()
  fakeScreen()
})
afterEach(() => {
  cleanup()
  // Puts the real `toast.success` back, which several tests spy on.
  vi.restoreAllMocks()
})

async function openDialog(plan: UndoPlan) {
  // Every call but `undo.ask` gets the plan, even `undo.now`, whose reply the dialog doesn't read.
  const service = fakeService(({ fn }) => ({ ok: true, data: fn === 'undo.ask' ? { owners: 2 } : plan }))
  const onDone = vi.fn()
  render(
    <TakeBackDialog
      kind="payroll.approval"
      id="2026-03"
      label="Reopen March"
      open
      onClose={() => {}}
      onDone={onDone}
    />,
  )
  await settled()
  return { service, onDone }
}

test('a decision is undone with a reason', async () => {
  const { service, onDone } = await openDialog(PLAN)
  const said = vi.spyOn(toast, 'success')
  // Four characters, but three once trimmed, so the button stays off; the “d” makes it “abc d”,
  // which is enough.
  await userEvent.type(screen.getByLabelText('Why undo it?'), 'abc ')
  expect(button('Reopen March').disabled).toBe(true)
  await userEvent.type(screen.getByLabelText('Why undo it?'), 'd')
  await userEvent.click(button('Reopen March'))
  expect(service.sent.at(-1)).toMatchObject({
    fn: 'undo.now',
    args: ['payroll.approval', '2026-03', 'abc d'],
  })
  expect(said).toHaveBeenCalledWith('Undone: Salary of March.')
  expect(onDone).toHaveBeenCalled()
})

test('what only people know is answered before it is undone', async () => {
  const { service } = await openDialog({ ...PLAN, asks: 'Has this pay gone out?' })
  await userEvent.type(screen.getByLabelText('Why undo it?'), 'Wrong month')
  // The reason is long enough here, so only the open question can hold the button back.
  expect(button('Reopen March').disabled).toBe(true)
  await userEvent.click(screen.getByRole('radio', { name: 'No' }))
  await userEvent.click(button('Reopen March'))
  // “No” has to arrive as `false` and not be dropped as if nothing had been answered.
  expect(service.sent.at(-1)?.args).toEqual(['payroll.approval', '2026-03', 'Wrong month', false])
})

test('nobody reads that something is undone while a second person has yet to approve it', async () => {
  await openDialog({ ...PLAN, needsApproval: true })
  const said = vi.spyOn(toast, 'success')
  await userEvent.type(screen.getByLabelText('Why undo it?'), 'Wrong month')
  await userEvent.click(button('Reopen March'))
  expect(said).toHaveBeenCalledWith('Waits for a second person’s approval: Salary of March.')
})

test('whoever may not undo it asks the owners', async () => {
  await openDialog({ ...PLAN, can: 'ask' })
  const said = vi.spyOn(toast, 'success')
  expect(screen.getByRole('heading', { name: 'Ask an owner to undo' })).toBeTruthy()
  await userEvent.type(screen.getByLabelText('Why should it be undone?'), 'Wrong month')
  await userEvent.click(button('Ask an owner'))
  // The 2 comes from the fake reply to `undo.ask`.
  expect(said).toHaveBeenCalledWith("Sent to the 2 owners. You'll hear when they answer.")
})

// Each row gives a name, what differs from `PLAN`, the note to expect and the buttons in order.
// The footer brings the first “Close” and the withdrawal; the last “Close” comes from outside it.
test.each<[string, Partial<UndoPlan>, RegExp, string[]]>([
  ['blocked', { blocked: 'April is approved.' }, /^April is approved/, ['Close', 'Close']],
  [
    'asked for by somebody else',
    { waiting: { id: '1', mine: false, by: 'Rafi', reason: 'Typo' } },
    /^Rafi asked an owner to undo this: “Typo”/,
    ['Close', 'Close'],
  ],
  [
    'asked for before',
    { waiting: { id: '1', mine: true, by: 'Me', reason: 'Typo' } },
    /^You asked/,
    ['Close', 'Withdraw my request', 'Close'],
  ],
])('nothing more can be done about one that is %s', async (_, change, note, offered) => {
  await openDialog({ ...PLAN, can: 'ask', ...change })
  expect(screen.getByText(note)).toBeTruthy()
  expect(screen.queryByRole('textbox')).toBeNull()
  expect(buttons()).toEqual(offered)
})

/**
 * A waiting request of somebody else, unless `change` says otherwise.
 */
const request = (id: string, change: Partial<UndoRequest>): UndoRequest => ({
  id,
  title: `Month ${id}`,
  area: 'payroll',
  by: 'Rafi',
  mine: false,
  reason: 'Typo',
  status: 'waiting',
  decidedBy: '',
  answer: '',
  ...change,
})

async function openRequests(items: UndoRequest[], owner: boolean) {
  const service = fakeService(() => ({ ok: true, data: { items, owner } }))
  render(<TakeBackRequests />)
  await settled()
  return service
}

test('an owner declines with a reason that is told', async () => {
  const service = await openRequests([request('1', { plan: PLAN })], true)
  const said = vi.spyOn(toast, 'success')
  await userEvent.click(button('Decline with a reason'))
  // The field takes the focus by itself, which the typing below relies on, as it goes to whatever
  // has the focus.
  expect(document.activeElement).toBe(screen.getByLabelText('Why not?'))
  await userEvent.keyboard('Nah{Enter}')
  // “Nah” is too short, so Enter sends nothing and the one call is still the loading of the list.
  expect(service.sent).toHaveLength(1)
  await userEvent.keyboard(', it is right{Enter}')
  await settled()
  // Picked by its place and not as the last call, since the list is loaded again after an answer.
  expect(service.sent[1]).toMatchObject({ fn: 'undo.decline', args: ['1', 'Nah, it is right'] })
  expect(said).toHaveBeenCalledWith('Declined. Rafi is told why.')
  // The fake list never changes, so the same request is back, with its buttons in place of the
  // form.
  expect(button('Approve and undo')).toBeTruthy()
})

test('what somebody asked for shows with its answer, the last five of them', async () => {
  // Six answered ones, one more than the list keeps, so five texts are expected below. The seventh
  // still waits and brings the only button.
  const answered = [1, 2, 3, 4, 5, 6].map(id =>
    request(String(id), { mine: true, status: 'declined', decidedBy: 'Ayesha', answer: 'It is right' }),
  )
  await openRequests([...answered, request('7', { mine: true })], false)
  expect(screen.getAllByText(/declined by Ayesha: “It is right”/)).toHaveLength(5)
  expect(buttons()).toEqual(['Withdraw'])
})
