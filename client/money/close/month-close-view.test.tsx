/*
 * Drives the close view and the journal dialog the way a user would, against a fake service that
 * answers by function name. The close tests start from one November month that is ready to close
 * and override only the fields they are about. The journal test fills in the form step by step and
 * then checks what was sent. The app context is mocked for the whole file, and the screen and read
 * cache are reset before each test.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { CloseMonth } from '../../../model/money/close'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { ManualJournalDialog } from './manual-journal-dialog'
import { MonthCloseView } from './month-close-view'

// Vitest lifts this call above the imports, so the components receive the mocked context. The user
// is a member with admin rights in accounting, which the buttons under test depend on.
vi.mock('../../core/app-context', () => ({
  useApp: () => ({ user: { role: 'member', rules: { areas: { accounting: 'admin' } } }, go: vi.fn() }),
}))
// Clearing the cache keeps a month read in one test from answering the read of the next, since
// they all ask for the same id.
beforeEach(() => {
  fakeScreen()
  clearReadCache()
})

const period = { starts_on: '2026-11-01', ends_on: '2026-11-30', tb_hash: '', closes_again: '' }
/**
 * The baseline has no blockers, no earlier month and the right to close, so whatever holds a
 * button back in a test comes from that test's override.
 */
const november: CloseMonth = {
  period: { id: '2026-11', label: 'November 2026', status: 'open', ...period },
  ...{ readiness: 'ready', blockers: 0, items: [], more: 0, late: null, in_setup: false, earlier: null },
  releases: [],
  checks: [{ monitor: 'M1', ok: true, problems: [] }],
  can: { close: true, reopen_alone: false, approve_reopen: true },
  ...{ pending_reopen: [], notes: [], acks: [], history: [] },
}

async function open(month: Partial<CloseMonth>) {
  // The month is the baseline with the override laid on top. The close itself is refused in its
  // data, which is different from a call that fails.
  const answers: Record<string, unknown> = {
    'acc.close.get': { ...november, ...month },
    'acc.close.run': { ok: false, problems: [{ monitor: 'M1', problems: ['They differ by ৳5.'] }] },
  }
  // Functions without an answer here get an error reply, so a call the tests don't expect fails at
  // once and doesn't hang.
  const service = fakeService(({ fn }) =>
    fn in answers ? { ok: true, data: answers[fn] } : { ok: false, code: 'error', error: 'Not now.' },
  )
  render(
    <TooltipProvider>
      <MonthCloseView id="2026-11" />
    </TooltipProvider>,
  )
  // Waits until the month has loaded, so callers can look for buttons straight away.
  await screen.findByText('Done for you at close')
  return service
}

/**
 * Throws when no button has exactly this name, so isOn can't report a button that isn't there as
 * disabled.
 */
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name })
const isOn = (name: string) => !button(name).disabled

test('a refused close says what stands in its way', async () => {
  await open({})
  await userEvent.click(button('Close November 2026'))
  expect((await screen.findByRole('alert')).textContent).toBe(
    'Not closed yetThe books balance: They differ by ৳5.',
  )
})

// Each row holds the start of the reason shown, the override, and whether Close and Lock should be
// on. The first row is the one that separates them: 5 blockers stop the close but still let staff
// be locked out.
test.each<[string, Partial<CloseMonth>, close: boolean, lock: boolean]>([
  ['5 things to do first: see Do these first below.', { blockers: 5, readiness: 'not_ready' }, false, true],
  ['Close October 2026 first. Months close in order.', { earlier: { label: 'October 2026' } }, false, false],
  ['It can close once it is over, after 30 Nov 2026.', { readiness: 'month_running' }, false, false],
  ['Finish setup first', { in_setup: true, readiness: 'ready_in_setup' }, false, false],
])('%s', async (why, month, close, lock) => {
  // The reason goes into a pattern tied to the start of the text, so a row may give just its
  // opening words.
  await open(month)
  await screen.findByText(new RegExp(`^${why}`))
  expect([isOn('Close November 2026'), isOn('Lock for staff')]).toEqual([close, lock])
})

test('a journal is sent once its sides are equal and it says what it is for', async () => {
  const service = fakeService(({ fn }) => ({
    ...{ ok: true, data: fn === 'acc.party.add' ? { id: 'mill' } : null },
  }))
  render(<ManualJournalDialog open onClose={() => {}} />)
  const type = (label: string, text: string, at = 0) =>
    userEvent.type(screen.getAllByLabelText(label)[at] as HTMLElement, text)
  // The pair is chosen for the contact rule: 6020 can go without a contact, while 2010 needs one
  // before the journal can be sent.
  await userEvent.selectOptions(screen.getByLabelText('Line 1'), '6020')
  await userEvent.selectOptions(screen.getByLabelText('Line 2'), '2010')
  await type('Amount (৳)', '500')
  await type('Amount (৳)', '400', 1)
  expect(screen.getByText(/^Debits and credits differ by/).textContent).toContain('৳100.00')
  // Adding a third line is what makes removal possible, as two lines are the least the form keeps.
  await userEvent.click(button('Add a line'))
  expect(screen.getAllByLabelText('Amount (৳)')).toHaveLength(3)
  await userEvent.click(button('Remove line 3'))
  await userEvent.clear(screen.getAllByLabelText('Amount (৳)')[1] as HTMLElement)
  await type('Amount (৳)', '500', 1)
  await type('What it is for', 'Ren ')
  expect(isOn('Send for approval')).toBe(false)
  await type('What it is for', 'ted')
  // a supplier is paid by name
  expect(isOn('Send for approval')).toBe(false)
  // The contact is created through the form, and the fake service answers with the id "mill",
  // which must then turn up on the credit line.
  await userEvent.selectOptions(screen.getByLabelText('Contact'), 'Someone new…')
  await type('Their name', 'Meghna Mills')
  await userEvent.click(button('Add'))
  await userEvent.click(button('Send for approval'))
  // Amounts are typed in taka and sent in poisha, so 500 becomes 50,000. toMatchObject ignores
  // fields it doesn't name, such as the date, which would change from day to day.
  expect(service.sent.at(-1)).toMatchObject({
    fn: 'acc.manual.draft',
    args: [
      {
        memo: 'Ren ted',
        lines: [
          { account_id: '6020', dc: 'D', amount_p: 50_000 },
          { account_id: '2010', party_id: 'mill', dc: 'C', amount_p: 50_000 },
        ],
      },
    ],
  })
})
