import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { PayrollRun } from '../../../model/payroll/payroll-run'
import { fakeScreen, fakeService } from '../../core/testing'
import { newLine } from '../salary/working-line'
import { ApprovePayrollDialog } from './approve-payroll-dialog'

beforeEach(() => fakeScreen())

test('a month is approved as its answers left it, and not at all where somebody came between', async () => {
  const service = fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'payroll.classify' ? { seq: 8 } : { self: false },
  }))
  const run = {
    ...{ seq: 7, fundsKind: '', depts: [], can: { allowed: true } },
    blockers: [{ kind: 'bonus', emp: 'EMP-1', name: 'Rafi' }],
    totals: { people: 1, cash: 5000, tax: 0, net: 5000, pfe: 0, loan: 0 },
  } as unknown as PayrollRun
  const line = { ...newLine(), id: 'EMP-1', name: 'Rafi' }
  const lines = [{ ...line, a: { ...line.a, bonus: 5000 } }]
  const done = vi.fn()
  render(
    <ApprovePayrollDialog
      open
      month="2026-11"
      run={run}
      lines={lines}
      emps={[]}
      onClose={() => {}}
      onDone={done}
    />,
  )
  const approve = screen.getByRole<HTMLButtonElement>('button', { name: 'Save answers and approve' })
  expect(approve.disabled).toBe(true)
  fireEvent.change(screen.getByLabelText('Commission'), { target: { value: '5,000' } })
  fireEvent.click(approve)
  await waitFor(() => expect(done).toHaveBeenCalledWith('November 2026 is approved and locked.'))
  expect(service.sent.map(({ fn, args }) => [fn, ...args])).toEqual([
    ['payroll.classify', '2026-11', [{ id: 'EMP-1', bs: { comm: 5000 } }], '', 7],
    ['payroll.approve', '2026-11', 8],
  ])
})
