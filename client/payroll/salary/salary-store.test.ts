import { renderHook } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { SalaryMonth, SheetLine } from '../../../model/payroll/salary-month'
import { fakeService } from '../../core/testing'
import { changeLine, openMonth, refresh, saveMonth, takeOff, useSalary } from './salary-store'

const line = (id: string) =>
  ({
    id,
    name: id,
    tin: '',
    a: {},
    tax: 0,
    cm: 'Paid',
    bs: {},
    dept: '',
    etds: true,
    rev: 0,
  }) as unknown as SheetLine

test('whoever was taken off a month that isn’t saved yet stays off when others change something', async () => {
  let filledAt = '2026-12-01T04:00:00.000Z'
  const service = fakeService(() => {
    const lines = [line('Rafi'), line('Lipi')]
    const data: SalaryMonth = {
      ...{ fy: '2026-07', hist: {}, lines, emps: [], files: [], depts: [] },
      saved: false,
      from: true,
      filledAt,
    }
    return { ok: true, data }
  })
  const { result } = renderHook(useSalary)
  await openMonth('2026-11')
  const [rafi, lipi] = result.current.lines
  if (!rafi || !lipi) throw new Error('Nobody is there')
  takeOff(rafi)
  changeLine(lipi.key, one => ({ ...one, cm: 'Corrected', isChanged: true }))
  filledAt = '2026-12-02T04:00:00.000Z'
  await refresh()
  expect(result.current.lines.map(({ id }) => id)).toEqual(['Lipi'])

  await saveMonth()
  // a line that was worked on knows no raise since
  expect(service.sent.at(-1)?.args[2]).toMatchObject({ filledAt: '2026-12-01T04:00:00.000Z' })
})
