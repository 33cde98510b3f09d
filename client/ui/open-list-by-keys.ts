import type { KeyboardEvent } from 'react'

const MOVES = ['ArrowUp', 'ArrowDown', 'ArrowLeft', 'ArrowRight', 'Home', 'End', 'PageUp', 'PageDown']

/**
 * A closed select takes each value that the keyboard passes, and many are saved at once: keys open its list first, where
 * only the one picked counts. Safari does so itself, and has no `showPicker`.
 */
export function openListByKeys(event: KeyboardEvent<HTMLSelectElement>) {
  const { key, altKey, ctrlKey, metaKey, currentTarget: select } = event
  const moves = MOVES.includes(key)
  // a letter isn't held back: the open list looks for it
  const isLetter = key.length === 1 && key !== ' '
  if (altKey || ctrlKey || metaKey || !(moves || isLetter) || !('showPicker' in select)) return
  if (moves) event.preventDefault()
  select.showPicker()
}
