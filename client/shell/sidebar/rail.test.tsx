/*
 * Checks when the sidebar folds by itself, using a button that prints the state from useRail and
 * toggles it. Rerendering with another value opens or closes the assistant while the provider
 * keeps its state.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, test, vi } from 'vitest'
import { fakeScreen, fakeVexo } from '../../core/testing'
import { VexoContext } from '../../core/vexo'
import { RailProvider, useRail } from './rail'

// Toggling stores the fold on the device, and the provider reads it when it mounts.
beforeEach(() => localStorage.clear())
afterEach(() => {
  cleanup()
  vi.unstubAllGlobals()
})

function Sidebar() {
  const { rail, toggle } = useRail()
  return (
    <button type="button" onClick={toggle}>
      {rail ? 'folded' : 'open'}
    </button>
  )
}

const sidebar = (isVexoOpen: boolean) => (
  <VexoContext value={fakeVexo({ open: isVexoOpen })}>
    <RailProvider>
      <Sidebar />
    </RailProvider>
  </VexoContext>
)

test('on a small computer the sidebar gives way to the assistant, unless somebody wants both', async () => {
  fakeScreen(1280)
  const { rerender } = render(sidebar(false))
  screen.getByText('open')
  rerender(sidebar(true))
  screen.getByText('folded')
  rerender(sidebar(false))
  // The first press folds and the second unfolds. Unfolding is what records the wish for both.
  await userEvent.click(screen.getByText('open'))
  await userEvent.click(screen.getByText('folded'))
  rerender(sidebar(true))
  screen.getByText('open')
})

test('a wide screen has room for both', () => {
  fakeScreen(1600)
  render(sidebar(true))
  screen.getByText('open')
})
