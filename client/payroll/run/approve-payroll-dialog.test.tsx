/*
 * Presses the real dialog's buttons against a fake service and checks which calls go out, in which
 * order and with which sequence number. That number ties an approval to the state of the month
 * that somebody looked at, so the tests follow it through a saved answer, a conflict and an answer
 * that holds the approval back.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { PayrollRun } from '../../../model/payroll/payroll-run'
import { fakeScreen, fakeService } from '../../core/testing'
import { blankSalaryLine } from '../salary/working-line'
import { ApprovePayrollDialog } from './approve-payroll-dialog'

beforeEach(() => fakeScreen())

test('a month is approved as its answers left it, and not at all where somebody came between', async () => {
  // Saving the answers moves the month from 7 to 8, which the approval has to take up.
  const service = fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'payroll.classify' ? { seq: 8 } : { self: false },
  }))
  // The cast allows a run with just the fields that the dialog reads here.
  const run = {
    ...{ seq: 7, fundsKind: '', depts: [], can: { allowed: true } },
    blockers: [{ kind: 'bonus', emp: 'EMP-1', name: 'Rafi' }],
    totals: { people: 1, cash: 5000, tax: 0, net: 5000, pfe: 0, loan: 0 },
  } as unknown as PayrollRun
  const line = { ...blankSalaryLine(), id: 'EMP-1', name: 'Rafi' }
  const left = { day: '2026-11-20', pay: 20_000 }
  const lines = [{ ...line, amounts: { ...line.amounts, bonus: 5000 }, left }]
  const done = vi.fn()
  render(
    <ApprovePayrollDialog
      {...{ open: true, month: '2026-11', run, lines, suggestTax: () => 0 }}
      onClose={() => {}}
      onDone={done}
    />,
  )
  const approve = screen.getByRole<HTMLButtonElement>('button', { name: 'Save answers and approve' })
  // The bonus of 5000 isn't explained yet, so one question is open.
  expect(approve.disabled).toBe(true)
  expect(screen.getByRole('note').textContent).toContain('Rafi (last day 20 Nov, ৳20,000 until then)')
  // Typed with a comma, as people do; it is sent as the number 5000.
  fireEvent.change(screen.getByLabelText('Commission'), { target: { value: '5,000' } })
  fireEvent.click(approve)
  await waitFor(() => expect(done).toHaveBeenCalledWith('November 2026 is approved and locked.'))
  // The approval carries 8, the number that came back with the answers. With the run's own 7 it
  // would ask for a state that is already past.
  expect(service.sent.map(({ fn, args }) => [fn, ...args])).toEqual([
    ['payroll.classify', '2026-11', [{ id: 'EMP-1', bs: { comm: 5000 } }], '', 7],
    ['payroll.approve', '2026-11', 8],
  ])
})

test('where somebody changed the month meanwhile, the next press is for how it looks now', async () => {
  // Only the approval is refused, each time; whatever else is asked for succeeds.
  const service = fakeService(({ fn }) =>
    fn === 'payroll.approve'
      ? { ok: false, code: 'conflict', error: 'Look at it again.' }
      : { ok: true, data: {} },
  )
  // The same month at another sequence number. Without blockers a press goes straight to the
  // approval.
  const dialog = (seq: number) => {
    const run = {
      seq,
      blockers: [],
      depts: [],
      can: { allowed: true },
      totals: { people: 1 },
    } as unknown as PayrollRun
    const rest = { month: '2026-11', lines: [], suggestTax: () => 0, onClose() {}, onDone() {} }
    return <ApprovePayrollDialog open run={run} {...rest} />
  }
  const { rerender } = render(dialog(7))
  const press = async () => {
    // The message of an earlier press may still be on the screen, so waiting for the text alone
    // could end too soon. A grown count shows that this press sent something.
    const before = service.sent.length
    fireEvent.click(screen.getByRole('button', { name: 'Approve and lock' }))
    await waitFor(() => expect(service.sent.length).toBeGreaterThan(before))
    await screen.findByText('Look at it again.')
  }
  // a change that comes to the screen by itself was not looked at yet
  rerender(dialog(9))
  await press()
  await press()
  // The first press still sends 7 though 9 is on the screen. Its conflict makes 9 count as seen,
  // and the second press sends that.
  expect(service.sent.filter(({ fn }) => fn === 'payroll.approve').map(({ args }) => args[1])).toEqual([7, 9])
})

test('a month isn’t approved with the answer that two people are one, as their line changes with it', async () => {
  const service = fakeService(() => ({ ok: true, data: { seq: 8 } }))
  const run = {
    ...{ seq: 7, fundsKind: '', depts: [], can: { allowed: true }, totals: { people: 2 } },
    blockers: [
      { kind: 'person', emp: 'EMP-1', name: 'Rafi', colleagues: [{ id: 'rafi', name: 'Rafi Islam' }] },
    ],
  } as unknown as PayrollRun
  // Called although nothing is approved, as saving the answers is a success of its own.
  const done = vi.fn()
  const rest = { month: '2026-11', lines: [], suggestTax: () => 0, onClose() {}, onDone: done }
  render(<ApprovePayrollDialog open run={run} {...rest} />)
  fireEvent.change(screen.getByLabelText('Rafi: who they are'), { target: { value: 'rafi' } })
  fireEvent.click(screen.getByRole('button', { name: 'Save answers' }))
  await waitFor(() => expect(done).toHaveBeenCalled())
  // Two calls would mean that the month was locked with a line nobody has looked at.
  expect(service.sent.map(({ fn, args }) => [fn, args[1]])).toEqual([
    ['payroll.classify', [{ id: 'EMP-1', person: 'rafi' }]],
  ])
})
