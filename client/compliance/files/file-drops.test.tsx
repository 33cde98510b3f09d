/*
 * Renders one drop zone and a paragraph outside it, then checks which drops reach the taker.
 */
import { createEvent, fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { dropZone, useFileDrops, useTakesDrops } from './file-drops'

const take = vi.fn()

function Page() {
  useFileDrops()
  return (
    <>
      <li {...dropZone}>
        Trade licence <Upload />
      </li>
      <p>Elsewhere</p>
    </>
  )
}
const Upload = () => <button type="button" {...useTakesDrops(take)} />

test('a file may be dropped anywhere on a row, and beside one it goes nowhere', () => {
  render(<Page />)
  // Fires a drop of the named files at the element with this text, and returns whether the
  // browser's own handling was prevented.
  const drop = (text: RegExp, ...names: string[]) => {
    const place = screen.getByText(text)
    const files = names.map(name => new File(['%PDF'], name))
    const event = createEvent.drop(place, { dataTransfer: { types: ['Files'], files } })
    fireEvent(place, event)
    return event.defaultPrevented
  }
  expect(drop(/Trade licence/, 'licence.pdf')).toBe(true)
  expect(take.mock.calls).toMatchObject([[{ name: 'licence.pdf' }]])
  // Prevented here too, as the browser would otherwise open the file in place of the page.
  expect(drop(/Elsewhere/, 'other.pdf')).toBe(true)
  // Two files at once are refused together, so the taker stays at its one call.
  expect(drop(/Trade licence/, 'one.pdf', 'two.pdf')).toBe(true)
  expect(take).toHaveBeenCalledOnce()
})
