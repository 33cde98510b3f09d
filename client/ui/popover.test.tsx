/*
 * Renders two popovers, one without a label of its own and one with, opens each by its button and
 * looks the dialog up by its accessible name.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { Popover, PopoverContent, PopoverTrigger } from './popover'

test('a popover is read out under its own label, else by the name of the button that opened it', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false }))
  const user = userEvent.setup()
  render(
    ['', 'Filters'].map(label => (
      <Popover key={label}>
        <PopoverTrigger>Show {label || 'more'}</PopoverTrigger>
        <PopoverContent aria-label={label || undefined}>…</PopoverContent>
      </Popover>
    )),
  )
  // An empty label reaches the content as `undefined`, so the first case falls back to the
  // button's whole text.
  for (const [button, name] of [
    ['Show more', 'Show more'],
    ['Show Filters', 'Filters'],
  ] as const) {
    await user.click(screen.getByRole('button', { name: button }))
    expect(screen.getByRole('dialog', { name })).toBeDefined()
    // Closes this popover before the next button is looked for.
    await user.keyboard('{Escape}')
  }
})
