/*
 * Tests the statements page against a fake service, and the spreadsheet table directly. `person`
 * and `aMonth` build an approved month that each test bends with its own overrides, and `open`
 * renders the page for it as an owner. The tests then act through roles and labels as a user
 * would, and look at what is on screen or what was sent.
 */
import { cleanup, render, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { IncentiveMonth, MonthOfPerson } from '../../../model/incentives/statement'
import { AppCtx } from '../../core/app-context'
import { setToken } from '../../core/identity'
import { fakeScreen, fakeService, type Reply } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { IncentiveStatements } from './incentive-statements'
import { monthTable } from './month-table'

let session = 0
beforeEach(() => {
  fakeScreen()
  // somebody else each time: what the one before saw is forgotten
  setToken(`session ${++session}`)
})
afterEach(cleanup)

/**
 * Overrides come last and win. The whole total is put under `s1` unless `byScheme` is given too,
 * and the id is the name in lower case, which is why a call for Salma is expected to carry
 * "salma".
 */
const person = (name: string, total: number, more: Partial<MonthOfPerson> = {}): MonthOfPerson => ({
  ...{ id: name.toLowerCase(), name, total, byScheme: { s1: total }, status: 'Approved' },
  ...{ paidRef: '', openQuestions: 0, ...more },
})
/**
 * The total stays 900 unless overridden; it isn't added up from the people. 600 and 300 happen to
 * match it, while 0 and -300 don't.
 */
const aMonth = (people: MonthOfPerson[], more: Partial<IncentiveMonth> = {}): IncentiveMonth => ({
  ...{ month: '2026-11', total: 900, ended: true, locked: true, canApprove: true, payWithSalary: false },
  ...{ approvedBy: 'Ayesha', approvedAt: '2026-12-02T04:00:00.000Z', approvedAlone: false, people },
  salariesApproved: false,
  ...{ schemes: { s1: 'Commission', s2: 'Contest', '': 'Other' }, ...more },
})

/**
 * `reply` can answer chosen calls. Where it gives undefined, the call succeeds with the same
 * month, whatever function was asked for.
 */
function open(
  month: IncentiveMonth,
  reply: (fn: string, args: unknown[]) => Reply | undefined = () => undefined,
) {
  const service = fakeService(({ fn, args }) => reply(fn, args) ?? { ok: true, data: month })
  render(
    <AppCtx value={{ go() {}, role: 'owner', user: { id: 'ayesha' }, allows: () => true } as never}>
      <TooltipProvider>
        <IncentiveStatements page="incentives.statements" params={{ month: month.month }} />
      </TooltipProvider>
    </AppCtx>,
  )
  return service
}

test('what one person’s transfer was called is never sent for another', async () => {
  const service = open(aMonth([person('Rafi', 600), person('Salma', 300)]))
  const [first, second] = await screen.findAllByRole('button', { name: 'Mark paid' })
  await userEvent.click(first as HTMLElement)
  await userEvent.type(screen.getByLabelText('Transfer reference'), 'RAFI-1')
  await userEvent.click(screen.getByRole('button', { name: 'Cancel' }))
  // A query gives null instead of throwing, so the test passes through whether or not leaving a
  // typed form has to be confirmed.
  const discard = screen.queryByRole('button', { name: 'Discard' })
  if (discard) await userEvent.click(discard)
  // The first dialog has to be gone before the second opens, or the lookups could find the wrong
  // one.
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  await userEvent.click(second as HTMLElement)
  const dialog = screen.getByRole('dialog', { name: 'Mark Salma paid' })
  // Searched inside the dialog, because the buttons in the list have the same name.
  await userEvent.click(within(dialog).getByRole('button', { name: 'Mark paid' }))
  await waitFor(() =>
    expect(service.sent.find(({ fn }) => fn === 'inc.paid')?.args).toEqual(['2026-11', 'salma', '']),
  )
})

test.each([
  ['nothing is owed', aMonth([person('Rafi', 0), person('Salma', -300)])],
  ['the month is paid with salary', aMonth([person('Rafi', 600)], { payWithSalary: true })],
  ['it isn’t approved', aMonth([person('Rafi', 600, { status: 'Open' })], { locked: false })],
  ['somebody only looks', aMonth([person('Rafi', 600)], { canApprove: false })],
])('nobody is marked paid where %s', async (_, month) => {
  open(month)
  // Waits for the loaded list first. Without this, the missing button would prove nothing, as it
  // is also missing while the page loads.
  expect(await screen.findByText('Rafi')).toBeTruthy()
  expect(screen.queryByRole('button', { name: 'Mark paid' })).toBeNull()
})

test('once somebody is paid, the month can’t move to the salaries', async () => {
  open(aMonth([person('Rafi', 600, { status: 'Paid' }), person('Salma', 300)]))
  expect((await screen.findByRole<HTMLButtonElement>('checkbox')).disabled).toBe(true)
})

test('a month that doesn’t come isn’t replaced by the one before', async () => {
  // Only October fails. November still gets the usual reply, so there is a loaded month to leave.
  open(aMonth([person('Rafi', 600)]), (fn, [month]) =>
    fn === 'inc.statements' && month === '2026-10'
      ? { ok: false, code: 'error', error: 'No luck.' }
      : undefined,
  )
  await screen.findByText('Rafi')
  await userEvent.click(screen.getByRole('button', { name: 'Previous month' }))
  expect(await screen.findByText('No luck.')).toBeTruthy()
  expect(screen.queryByText('Rafi')).toBeNull()
})

test('the file has a column for each scheme that anybody earned from', () => {
  const people = [
    person('Rafi', 600),
    person('Salma', -300, { byScheme: { s2: 100, '': -400 }, status: 'Paid', paidRef: 'TX9' }),
  ]
  // Columns follow the order in which scheme ids first turn up: `s1` from Rafi, then `s2` and the
  // empty id from Salma. A scheme somebody has nothing from gives 0, and Salma's 100 and -400 make
  // her -300.
  expect(monthTable(aMonth(people))).toEqual([
    ['Person', 'Commission', 'Contest', 'Other', 'Total', 'Status', 'Paid ref'],
    ['Rafi', 600, 0, 0, 600, 'Approved', ''],
    ['Salma', 0, 100, -400, -300, 'Paid', 'TX9'],
  ])
})
