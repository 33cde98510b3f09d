/*
 * Pastes rows into the sheet on the screen and checks what becomes of the lines in the salary
 * store. Each test opens a month of its own from a faked service, pastes through the text box and
 * button as a user would, and then reads the store again.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react'
import { toast } from 'sonner'
import { expect, test, vi } from 'vitest'
import { monthAsSent } from '../../../../model/payroll/short-names'
import { fakeScreen, fakeService } from '../../../core/testing'
import { openMonth, takeOff, useSalaryPage } from '../salary-store'
import { blankSalaryLine } from '../working-line'
import { PasteRowsSheet } from './paste-rows-sheet'

/**
 * Drops the fields that belong to the working line, so the rest can serve as a line that the
 * service sends.
 */
const { key: _key, auto: _auto, isChanged: _changed, ...empty } = blankSalaryLine()

/**
 * What a test passes as `sheet` is spread last and so replaces the defaults. The month has to be
 * opened before the paste sheet is rendered, as the rows are merged into its lines.
 */
async function openSheet(month: string, sheet: object) {
  fakeScreen()
  const answer = { fy: '2026-07', hist: {}, emps: [], files: [], saved: true, depts: [], ...sheet }
  // Only the loading of the month gets the sheet, in its short names; any other call is told of no
  // years.
  fakeService(({ args: [name] }) => ({
    ok: true,
    data: name === 'apiPayLoad' ? monthAsSent(answer as never) : { years: [] },
  }))
  await act(() => openMonth(month))
  render(<PasteRowsSheet open onClose={() => {}} />)
  // Read `current` afresh after each step: it holds the latest state, not the one at the time of
  // opening.
  return renderHook(useSalaryPage).result
}

/**
 * Cells are name, TIN, basic, then bonus. The tests leave the TIN empty, so people are found by
 * name.
 */
function paste(rows: string) {
  fireEvent.change(screen.getByLabelText('Rows from Excel'), { target: { value: rows } })
  fireEvent.click(screen.getByRole('button', { name: 'Add these rows' }))
}

test('who was taken off, or isn’t on the sheet yet, is pasted into their own line, and keeps the rest of it', async () => {
  // Each has a `rev` and `sealed` of their own, which shows later whose line was really used.
  const [rafi, lipi, nadia] = ['Rafi', 'Lipi', 'Nadia'].map((name, at) => {
    const sealed = `what ${name} is owed`
    return { ...empty, id: `EMP-${at}`, name, tin: '', tax: 700, rev: at + 1, sealed }
  })
  const salary = await openSheet('2026-11', { lines: [rafi, lipi], missing: [nadia] })
  act(() => void takeOff(salary.current.lines[0] as never))
  paste('Rafi\t\t9000\nNadia\t\t8000\nMasum\t\t7000')
  expect(salary.current.off).toEqual([])
  // Lipi wasn't pasted and stays first. Rafi returns from those taken off with his `rev` of 1,
  // Nadia comes from the missing with `rev` 0, and Masum, known to neither, has no id.
  expect(
    salary.current.lines.map(({ id, amounts, rev, sealed }) => [id, amounts.basic, rev, sealed]),
  ).toEqual([
    ['EMP-1', 0, 2, 'what Lipi is owed'],
    ['EMP-0', '9000', 1, 'what Rafi is owed'],
    ['EMP-2', '8000', 0, 'what Nadia is owed'],
    ['', '7000', 0, undefined],
  ])
  // The pasted rows end after basic, so the tax column isn't reached and the 700 stays.
  expect(salary.current.lines[1]?.tax).toBe(700)
})

test('rows of the eTDS files, which count what is paid by itself and no advance, change nobody’s bonus unseen', async () => {
  const told = vi.spyOn(toast, 'success')
  const commission = { amount: 1_950, text: '৳1,950 of commission' }
  const advance = { amounts: { ...empty.amounts, bonus: 20_000 }, bonusSplit: { adv: 20_000 } }
  const lines = [
    { name: 'Fahim', paidApart: commission },
    { name: 'Rafi', ...advance },
    { name: 'Lipi', paidApart: commission },
    { name: 'Nadia' },
    { name: 'Masum' },
  ].map((line, at) => ({ ...empty, id: `EMP-${at}`, rev: 1, ...line }))
  // last month's file told of Nadia's commission
  const hist = { 'EMP-3': { n: 1, total: 31_950, tax: 0, apart: 1_950 } }
  const salary = await openSheet('2026-12', { lines, hist })
  paste('Fahim\t\t0\t1950\nRafi\t\t0\t0\nLipi\t\t0\t2450\nNadia\t\t0\t1950\nMasum\t\t0\t500')
  // Fahim's 1,950 is just the commission paid by itself, so his bonus stays 0. Rafi's 0 doesn't
  // wipe out his advance. Lipi's 2,450 differs from her commission, and Nadia's 1,950 matches only
  // last month's, so both amounts are taken over and both are named in the message. Masum has no
  // commission, and 500 passes without remark.
  expect(salary.current.lines.map(({ amounts }) => Number(amounts.bonus))).toEqual([
    0, 20_000, 2_450, 1_950, 500,
  ])
  expect(salary.current.lines[1]?.bonusSplit).toEqual({ adv: 20_000 })
  expect(told).toHaveBeenCalledWith(expect.stringContaining('Check the bonus of Lipi and Nadia: '))
})

test('a bonus pasted on top of arrears leaves these said, or the next month would pay them once more', async () => {
  const arrears = { amounts: { ...empty.amounts, bonus: 4_000 }, bonusSplit: { other: 4_000 } }
  const lines = ['Rafi', 'Lipi'].map((name, at) => ({ ...empty, ...arrears, id: `EMP-${at}`, name, rev: 1 }))
  const salary = await openSheet('2027-02', { lines })
  paste('Rafi\t\t0\t17700\nLipi\t\t0\t3000')
  // 17,700 has room for the 4,000 of arrears, so Rafi's split stays; 3,000 hasn't, so Lipi's is
  // emptied.
  expect(salary.current.lines.map(({ bonusSplit }) => bonusSplit)).toEqual([{ other: 4_000 }, {}])
})

test('of a larger bonus that is pasted over an advance, nobody has said yet what it is', async () => {
  const advance = { amounts: { ...empty.amounts, bonus: 20_000 }, bonusSplit: { adv: 20_000 } }
  const loanBack = { amount: 20_000, text: '৳20,000 kept back beyond their loan' }
  const lines = [{ name: 'Rafi' }, { name: 'Lipi', loanBack }].map((line, at) => ({
    ...{ ...empty, ...advance, id: `EMP-${at}`, rev: 1 },
    ...line,
  }))
  const salary = await openSheet('2027-03', { lines })
  paste('Rafi\t\t0\t25200\nLipi\t\t0\t25200')
  // Both bonuses grow from 20,000 to 25,200. Rafi's split is emptied, while Lipi's `loanBack` of
  // 20,000 accounts for the advance, which stays said and leaves 5,200 open.
  expect(salary.current.lines.map(({ bonusSplit }) => bonusSplit)).toEqual([{}, { adv: 20_000 }])
})
