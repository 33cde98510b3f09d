/*
 * Checks how the colour choice behaves for someone using only the keyboard: where Tab stops, and
 * what the arrow keys report.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { ColorChoice } from './color-choice'

test('the colours are one stop of the Tab key, and arrows choose among them', async () => {
  const onChange = vi.fn()
  render(<ColorChoice value="violet" onChange={onChange} />)
  await userEvent.tab()
  expect(document.activeElement).toBe(screen.getByRole('radio', { checked: true }))
  await userEvent.keyboard('{ArrowRight}')
  expect(onChange).toHaveBeenCalledWith('purple')
  // One more Tab has to leave the whole palette; if the swatches weren't one radio group, it would
  // land on another swatch.
  await userEvent.tab()
  expect(document.activeElement).toBe(screen.getByLabelText('Any colour'))
})
