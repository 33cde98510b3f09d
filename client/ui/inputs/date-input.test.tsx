/*
 * Drives the day and month fields as a person would, by typing, leaving, pressing and picking, and
 * checks both what they display and what they tell their owner. `show` mounts a field in a small
 * owner that writes each told value back. Today is frozen, because readings without a year, the
 * examples in messages and the calendar's first view depend on it.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ComponentType, useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { Button } from '../button'
import { DateInput } from './date-input'
import { MonthInput } from './month-input'

const user = userEvent.setup()
const entry = () => screen.getByRole<HTMLInputElement>('textbox')

beforeEach(() => {
  // Only `Date` is faked: user-event waits on real timers between its actions and would hang
  // otherwise.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-23T08:00:00Z') })
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  )
})

// No year is typed; the expected 2026 comes from the frozen day. Only the last call is checked,
// since a field without `settled` may tell days while they are half typed.
test('a day is written in any way, also in Bangla digits, and reads as all days do', async () => {
  const told = show(DateInput, '')
  await user.type(entry(), '২৪/১২')
  expect(told).toHaveBeenLastCalledWith('2026-12-24')
  await user.tab()
  expect(entry().value).toBe('24 Dec 2026')
  // The arrow steps from the day just accepted, one day on from the 24th.
  fireEvent.keyDown(entry(), { key: 'ArrowUp' })
  expect(entry().value).toBe('25 Dec 2026')
  await user.clear(entry())
  expect(told).toHaveBeenLastCalledWith('')
})

test("what can't be taken says why, and the day before it stays", async () => {
  const told = show(DateInput, '2026-12-20', { max: '2026-12-23' })
  await user.type(entry(), '24 Dec{Enter}')
  expect(screen.getByRole('alert').textContent).toBe('23 Dec 2026 at the latest.')
  expect(entry().value).toBe('20 Dec 2026')
  await user.type(entry(), 'soon{Enter}')
  expect(screen.getByRole('alert').textContent).toBe('Write a day, like 23 Dec 2026.')
  expect(told).not.toHaveBeenCalled()
  // 2 Jan, until its 5 is typed
  await user.type(entry(), '02/15/2026{Enter}')
  // Whatever `02/1` was read as on the way doesn't stick: the refusal goes back to the day from
  // before the typing.
  expect(entry().value).toBe('20 Dec 2026')
})

test('the press on Save that leaves a refused day saves nothing, the next one does', async () => {
  const save = vi.fn()
  show(DateInput, '2026-12-20')
  // Rendered as a React tree of its own, so what holds the press back can't rely on a parent
  // shared with the field.
  render(<Button onClick={save}>Save</Button>)
  const press = () => user.click(screen.getByRole('button', { name: 'Save' }))
  await user.type(entry(), '31.02.2026')
  // This press is also what takes the focus from the field. The refusal appears with it, and the
  // click isn't passed on to `save`.
  await press()
  expect(screen.getByRole('alert').textContent).toBe('Write a day, like 23 Dec 2026.')
  expect(save).not.toHaveBeenCalled()
  await press()
  expect(save).toHaveBeenCalledOnce()

  // Leaving by Tab doesn't use up the held press: the first one afterwards still saves nothing, so
  // the count stays at one.
  await user.clear(entry())
  await user.type(entry(), '31.02.2026{Tab}')
  await press()
  expect(save).toHaveBeenCalledOnce()
  await press()
  expect(save).toHaveBeenCalledTimes(2)
})

test('what is saved at once hears of a finished day only', async () => {
  const told = show(DateInput, '2026-12-20', { settled: true })
  await user.clear(entry())
  await user.type(entry(), '1/12/2025')
  expect(told).not.toHaveBeenCalled()
  await user.tab()
  await user.clear(entry())
  await user.tab()
  // The whole list of calls is compared, so a half-typed day told in between would fail here. The
  // day comes first: 1/12 is 1 December.
  expect(told.mock.calls).toEqual([['2025-12-01'], ['']])
})

test('a month is typed or picked, and none is told half-written', async () => {
  const told = show(MonthInput, '2027-01', { settled: true })
  await user.type(entry(), 'Nov 2026{Enter}')
  expect(entry().value).toBe('Nov 2026')
  await user.type(entry(), 'Nov 20x{Enter}')
  expect(screen.getByRole('alert').textContent).toBe('Write a month, like Dec 2026.')
  await user.click(screen.getByRole('button', { name: 'Open the calendar' }))
  // The refused text left November 2026 in place, so the calendar opens on 2026 and one step back
  // shows 2025.
  await user.click(screen.getByRole('button', { name: 'Earlier year' }))
  await user.click(screen.getByRole('button', { name: 'February 2025' }))
  expect(told.mock.calls).toEqual([['2026-11'], ['2025-02']])
})

// With no value the calendar starts at the frozen today. Choosing 1998 stays in December, which
// puts the 4th within one click.
test('a birthday is a year and a day away', async () => {
  const told = show(DateInput, '')
  await user.click(screen.getByRole('button', { name: 'Open the calendar' }))
  await user.selectOptions(screen.getByRole('combobox', { name: 'Year' }), '1998')
  await user.click(screen.getByRole('button', { name: 'Fri 4 Dec 1998' }))
  expect(told).toHaveBeenCalledWith('1998-12-04')
  // The year list is gone because a pick closes the popover.
  expect(screen.queryByRole('combobox')).toBeNull()
})

/**
 * The fields are controlled, so the owner has to keep what it's told, or they would fall back to
 * `first`. `told` sees each value before it's stored.
 */
function show<Props extends { value: string; onChange(value: string): void }>(
  Entry: ComponentType<Props>,
  first: string,
  rest = {},
) {
  const told = vi.fn()
  function Screen() {
    const [value, setValue] = useState(first)
    const change = (next: string) => {
      told(next)
      setValue(next)
    }
    return <Entry {...({ ...rest, value, onChange: change } as unknown as Props)} />
  }
  render(<Screen />)
  return told
}
