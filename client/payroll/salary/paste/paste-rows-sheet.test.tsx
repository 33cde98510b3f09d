import { act, fireEvent, render, renderHook, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { monthAsSent } from '../../../../model/payroll/short-names'
import { fakeScreen, fakeService } from '../../../core/testing'
import { openMonth, takeOff, useSalary } from '../salary-store'
import { newLine } from '../working-line'
import { PasteRowsSheet } from './paste-rows-sheet'

test('who was taken off, or isn’t on the sheet yet, is pasted into their own line, and keeps the rest of it', async () => {
  fakeScreen()
  const { key: _key, auto: _auto, isChanged: _changed, ...empty } = newLine()
  const [rafi, lipi, nadia] = ['Rafi', 'Lipi', 'Nadia'].map((name, at) => {
    const sealed = `what ${name} is owed`
    return { ...empty, id: `EMP-${at}`, name, tin: '', tax: 700, rev: at + 1, sealed }
  })
  const month = { fy: '2026-07', hist: {}, lines: [rafi, lipi], missing: [nadia], emps: [], files: [] }
  const answer = { ...month, saved: true, depts: [] }
  fakeService(({ args: [name] }) => ({
    ok: true,
    data: name === 'apiPayLoad' ? monthAsSent(answer as never) : { rules: [] },
  }))
  await act(() => openMonth('2026-11'))
  const { result: salary } = renderHook(useSalary)
  render(<PasteRowsSheet open onClose={() => {}} />)
  act(() => void takeOff(salary.current.lines[0] as never))
  const rows = 'Rafi\t\t9000\nNadia\t\t8000\nMasum\t\t7000'
  fireEvent.change(screen.getByLabelText('Rows from Excel'), { target: { value: rows } })
  fireEvent.click(screen.getByRole('button', { name: 'Add these rows' }))
  expect(salary.current.off).toEqual([])
  expect(
    salary.current.lines.map(({ id, amounts, rev, sealed }) => [id, amounts.basic, rev, sealed]),
  ).toEqual([
    ['EMP-1', 0, 2, 'what Lipi is owed'],
    ['EMP-0', '9000', 1, 'what Rafi is owed'],
    ['EMP-2', '8000', 0, 'what Nadia is owed'],
    ['', '7000', 0, undefined],
  ])
  expect(salary.current.lines[1]?.tax).toBe(700)
})
