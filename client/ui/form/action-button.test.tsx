/*
 * Holds that a disabled ActionButton keeps its place in the tab order, while key presses reach
 * neither its click handler nor the form's submit.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { ActionButton } from './action-button'

test('one that is off can be reached, but neither acts nor sends its form', async () => {
  const [press, send] = [vi.fn(), vi.fn()]
  render(
    <form onSubmit={send}>
      <ActionButton type="submit" disabled onClick={press}>
        Save
      </ActionButton>
    </form>,
  )
  await userEvent.tab()
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Save' }))
  // The space after {Enter} is a key press too, as both keys click a button.
  await userEvent.keyboard('{Enter} ')
  expect(press).not.toHaveBeenCalled()
  expect(send).not.toHaveBeenCalled()
})
