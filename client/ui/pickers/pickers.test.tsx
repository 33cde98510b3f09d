/*
 * Drives the date, day and month pickers through clicks and keys, with the clock fixed. Each test
 * renders one with `show`, which feeds the chosen value back in, and then checks both the reported
 * value and the text on the button. Elements are found by their accessible names, so those names
 * are part of what is tested.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ComponentType, useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { rangeFromPreset } from '../../core/date-ranges'
import { DateRangePicker } from './date-range-picker'
import { DayPicker } from './day-picker'
import { MonthPicker } from './month-picker'

const user = userEvent.setup()
const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name })
const options = () => screen.getAllByRole('option').map(({ textContent }) => textContent)
/**
 * The focused element's label; the calendar's days carry their full date there.
 */
const focused = () => document.activeElement?.getAttribute('aria-label')

beforeEach(() => {
  // 20:00 UTC on the 15th is already 02:00 on the 16th at UTC+6, and the tests count on today
  // being 16 March. Only `Date` is faked: with faked timers as well, the waits inside `userEvent`
  // could hang.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-15T20:00:00Z') })
  // Every media query answers no, so the range calendar shows two months, as on a wide screen.
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      /**
       * Nothing is laid out in these tests, so an observer that never reports is enough.
       */
      observe() {}
      unobserve() {}
      disconnect() {}
    },
  )
})

test('a list that looks ahead offers whole periods', async () => {
  const chosen = show(DateRangePicker, rangeFromPreset('all', undefined, true), { future: true })
  await user.click(button('Range: Any date'))
  expect(options()).toContain('This FY (Jul–Jun)')
  await user.click(screen.getByRole('option', { name: 'This month' }))
  // The range ends on the 31st though today is the 16th: with `future`, a period is whole.
  expect(chosen).toHaveBeenCalledWith({ preset: 'month', from: '2026-03-01', to: '2026-03-31', whole: true })
  expect(button('Range: This month')).toBeTruthy()
})

test('a list offers the spans it names, without unknown ones', async () => {
  // `decade` is no preset and must vanish; the other two keep the order given, not that of the
  // defaults.
  show(DateRangePicker, rangeFromPreset('week'), { presets: ['month', 'decade', 'today'] })
  await user.click(button('Range: This week'))
  expect(options()).toEqual(['This month', 'Today'])
})

test('days can be picked last one first, but none to come', async () => {
  const chosen = show(DateRangePicker, rangeFromPreset('week'))
  await user.click(button('Range: This week'))
  await user.click(button('Custom range…'))
  expect(screen.getAllByRole('heading').map(({ textContent }) => textContent)).toEqual([
    'February 2026',
    'March 2026',
  ])
  // The 17th is tomorrow, so it's shown but can't be picked.
  expect(button('Tue 17 Mar 2026').disabled).toBe(true)
  expect(button('Apply').disabled).toBe(true)

  await user.click(button('Mon 2 Mar 2026'))
  expect(screen.getByRole('status').textContent).toBe('2026-03-02 · pick an end day')
  // The second day lies before the first, so the two change places. 27 and 28 February with 1 and
  // 2 March make 4 days, both ends counted.
  await user.click(button('Fri 27 Feb 2026'))
  expect(screen.getByRole('status').textContent).toBe('2026-02-27 to 2026-03-02 · 4 days')
  await user.click(button('Apply'))
  const days = { preset: 'custom', from: '2026-02-27', to: '2026-03-02', whole: false }
  expect(chosen).toHaveBeenCalledWith(days)
  expect(button('Range: 27 Feb – 2 Mar')).toBeTruthy()
})

test('the arrow keys turn the pages of a calendar and stop at its last day', async () => {
  const chosen = show(DayPicker, '2026-03-02')
  await user.click(button('Day: Mon 2 Mar'))
  expect(focused()).toBe('Mon 2 Mar 2026')
  await user.keyboard('{ArrowUp}')
  expect(focused()).toBe('Mon 23 Feb 2026')
  // Holds the key for four presses from 23 February: 2, 9 and 16 March, while the fourth would
  // reach the 23rd, past today, and so leaves the focus where it is.
  await user.keyboard('{ArrowDown>4/}')
  expect(focused()).toBe('Mon 16 Mar 2026')
  await user.keyboard('{ArrowLeft}{Enter}')
  expect(chosen).toHaveBeenCalledWith('2026-03-15')
  expect(button('Day: Yesterday')).toBeTruthy()
})

test('a day stays within its bounds', async () => {
  // The bounds leave just two days, so one step takes the picker from its first to its last, and
  // over the turn of the year, where the label drops 2025 for 2026 without naming it.
  show(DayPicker, '2025-12-31', { min: '2025-12-31', max: '2026-01-01' })
  expect(button('Day: Wed 31 Dec 2025')).toBeTruthy()
  expect(button('Day before').disabled).toBe(true)
  await user.click(button('Next day'))
  expect(button('Next day').disabled).toBe(true)
  await user.click(button('Day: Thu 1 Jan'))
  // Today lies past `max`, so there is no shortcut to it.
  expect(screen.queryByRole('button', { name: 'Go to today' })).toBeNull()
})

test('a month outside the list stands at its end', async () => {
  show(MonthPicker, '2024-01', { back: 1, ahead: 1 })
  // January 2024 steps to December 2023, outside the three months from February to April 2026, so
  // it's added below them.
  await user.click(button('Previous month'))
  await user.click(button('Month: December 2023'))
  expect(options()).toEqual(['April 2026', 'March 2026This month', 'February 2026', 'December 2023'])
})

/** Shows a picker that keeps what it's given; the answer hears of it. */
function show<Value, Props>(
  Picker: ComponentType<Props & { value: Value; onChange(value: Value): void }>,
  initial: Value,
  props = {} as Partial<Props>,
) {
  const chosen = vi.fn()
  // The pickers are controlled, so without a parent that keeps the value, the button would go on
  // showing the first one.
  function Kept() {
    const [value, setValue] = useState(initial)
    const change = (next: Value) => {
      chosen(next)
      setValue(next)
    }
    // `value` and `onChange` come after the spread, so `props` can't replace them.
    return <Picker {...(props as Props)} value={value} onChange={change} />
  }
  render(<Kept />)
  return chosen
}
