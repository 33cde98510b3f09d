/*
 * Renders the field and sends it single key presses, looking at two things for each: whether the
 * list was asked to open, and whether the browser's own answer to the key was held back.
 */
import { createEvent, fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { SelectField } from './select-field'

test('arrow keys open a closed list and never change what is chosen in it', () => {
  const showPicker = vi.fn()
  Object.assign(HTMLSelectElement.prototype, { showPicker })
  render(<SelectField aria-label="Owner" />)
  const press = (init: KeyboardEventInit) => {
    // One spy serves all presses, so a call from the last key would count for this one.
    showPicker.mockClear()
    // The event is made apart from its sending, so that defaultPrevented can be read afterwards.
    const event = createEvent.keyDown(screen.getByRole('combobox'), init)
    fireEvent(screen.getByRole('combobox'), event)
    return { opens: showPicker.mock.calls.length > 0, isHeldBack: event.defaultPrevented }
  }

  for (const key of ['ArrowDown', 'Home']) expect(press({ key })).toEqual({ opens: true, isHeldBack: true })
  // the browser's own
  for (const init of [
    { key: ' ' },
    { key: 's' },
    { key: 'Tab' },
    { key: 'ArrowDown', altKey: true },
    { key: 'r', ctrlKey: true },
  ])
    expect(press(init)).toEqual({ opens: false, isHeldBack: false })
})
