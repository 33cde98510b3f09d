/*
 * Checks which button has the focus when a list is left and rendered again, after a click by key
 * and after one by mouse.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { useRef } from 'react'
import { expect, test, vi } from 'vitest'
import { useFocusRestore } from './use-focus-restore'

/**
 * Two rows read the same, so the last one is remembered as the second 'Asma' (place 1), which is
 * index 2.
 */
const NAMES = ['Asma', 'Halima', 'Asma']

function List({ names }: { names: string[] }) {
  const page = useRef<HTMLDivElement>(null)
  useFocusRestore(page)
  return (
    <main ref={page} tabIndex={-1}>
      {names.map((name, place) => (
        <button type="button" key={place}>
          {name}
        </button>
      ))}
    </main>
  )
}

const focused = () => screen.queryAllByRole('button').indexOf(document.activeElement as HTMLElement)
const leaveBy = (detail: number) => {
  const { unmount } = render(<List names={NAMES} />)
  fireEvent.click(screen.getAllByRole('button')[2] as HTMLElement, { detail })
  unmount()
}

test('back in a list, keys go on from the row they opened, once it is there', async () => {
  leaveBy(0)
  const { rerender, unmount } = render(<List names={[]} />)
  // The page has tabindex -1, so the hook goes on waiting for rows although the focus is here.
  screen.getByRole('main').focus()
  rerender(<List names={NAMES} />)
  await vi.waitFor(() => expect(focused()).toBe(2))
  unmount()

  // A detail of 1 is a mouse click, which deletes what was remembered.
  leaveBy(1)
  render(<List names={NAMES} />)
  expect(focused()).toBe(-1)
})
