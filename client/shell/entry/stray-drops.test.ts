/*
 * Checks that a file dragged over plain content has both its events cancelled, while a file input
 * and dragged words keep the browser's own handling. The listeners sit on window, and events sent
 * to an element reach them by bubbling.
 */
import { createEvent, fireEvent } from '@testing-library/react'
import { expect, test } from 'vitest'
import { catchStrayDrops } from './stray-drops'

test('a file that nothing takes doesn’t open in the browser, and what takes it gets it', () => {
  catchStrayDrops()
  document.body.innerHTML = '<p>Home</p><input type="file"><textarea></textarea>'
  const isStopped = (place: string, types: string[]) => {
    const target = document.querySelector(place) as Element
    // Both events are made before they are sent, because defaultPrevented is read from them
    // afterwards.
    const over = createEvent.dragOver(target, { dataTransfer: { types } })
    const drop = createEvent.drop(target, { dataTransfer: { types } })
    fireEvent(target, over)
    fireEvent(target, drop)
    return [over.defaultPrevented, drop.defaultPrevented]
  }
  expect(isStopped('p', ['Files'])).toEqual([true, true])
  expect(isStopped('input', ['Files'])).toEqual([false, false])
  // words that are dragged into a field
  expect(isStopped('textarea', ['text/plain'])).toEqual([false, false])
})
