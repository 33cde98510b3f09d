/*
 * Checks when the date field hands over a day: at once from a desktop calendar, but on an iPhone
 * only when the field is left or "Set" is pressed.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { DueDateMenu } from './due-date-picker'

const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) AppleWebKit/605.1.15'

/**
 * Opens the menu with no day chosen and presses on the field, as one does to open its calendar.
 * `choose` stands for the browser changing the date.
 */
function entry() {
  fakeScreen()
  const onPick = vi.fn()
  render(<DueDateMenu today="2027-02-04" onPick={onPick} />)
  const field = screen.getByLabelText('Pick a date')
  fireEvent.pointerDown(field)
  return { onPick, field, choose: (value: string) => fireEvent.change(field, { target: { value } }) }
}

test('a day from the calendar is taken at once', () => {
  const { onPick, choose } = entry()
  choose('2027-02-12')
  expect(onPick.mock.calls).toEqual([['2027-02-12']])
})

test('today, which iPhones put there as their calendar opens, is not', () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(IPHONE)
  const { onPick, field, choose } = entry()
  choose('2027-02-04')
  fireEvent.blur(field)
  expect(onPick).not.toHaveBeenCalled()
  // Turning the calendar to another month also changes the field. Only the day it holds when it
  // loses focus may be reported, hence a single call.
  choose('2027-03-04')
  choose('2027-03-12')
  fireEvent.blur(field)
  expect(onPick.mock.calls).toEqual([['2027-03-12']])
  // Today can still be chosen on purpose, with the button.
  choose('2027-02-04')
  fireEvent.click(screen.getByText('Set'))
  expect(onPick).toHaveBeenLastCalledWith('2027-02-04')
})
