/*
 * Runs TimeInput inside a small form and compares what the entry shows with what the form keeps.
 * The kept time stays 24-hour whatever clock is set, and unreadable text never replaces it.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test } from 'vitest'
import { setClockFormat } from '../../core/own-clock'
import { TimeInput } from './time-input'

/**
 * An output has the role status, which is how the tests read the kept time.
 */
function Form() {
  const [time, setTime] = useState('17:00')
  return (
    <>
      <TimeInput aria-label="Came in" value={time} onChange={setTime} />
      <output>{time}</output>
    </>
  )
}

test("a time is entered and shown on the person's clock, and kept as it always is", () => {
  setClockFormat('12')
  render(<Form />)
  const entry = screen.getByRole<HTMLInputElement>('textbox')
  expect(entry.value).toBe('5:00 pm')
  // Bangla digits are turned into Latin ones before the time is read.
  fireEvent.change(entry, { target: { value: '৯:৪২ pm' } })
  fireEvent.blur(entry)
  expect(entry.value).toBe('9:42 pm')
  expect(screen.getByRole('status').textContent).toBe('21:42')
  setClockFormat('24')
  // An emptied entry hands on '' at once, without a blur.
  fireEvent.change(entry, { target: { value: '' } })
  expect(screen.getByRole('status').textContent).toBe('')
  expect(entry.placeholder).toBe('09:00')
})

test.each(['17:75', '25:80', '1765', '5.70pm', '9x'])(
  '%s is no time, whatever it begins with',
  async typed => {
    render(<Form />)
    const time = screen.getByRole('status')
    await userEvent.type(screen.getByRole('textbox'), typed)
    expect(time.textContent).toBe('17:00')
    // The sentence on what to write appears only when the entry is left.
    await userEvent.tab()
    expect(screen.getByRole('alert').textContent).toMatch('Write a time')
    expect(time.textContent).toBe('17:00')
  },
)
