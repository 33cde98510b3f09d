import type { KeyboardEvent } from 'react'

const MOVES = ['ArrowUp', 'ArrowDown', 'ArrowLeft', 'ArrowRight', 'Home', 'End', 'PageUp', 'PageDown']

/**
 * A closed select takes each value that arrow keys pass, and many are saved at once: they open its list first, where only
 * the one picked counts. What is typed names one, and is the browser's own. Safari does so itself, and has no `showPicker`.
 */
export function openListByKeys(event: KeyboardEvent<HTMLSelectElement>) {
  const { key, altKey, ctrlKey, metaKey, currentTarget: select } = event
  if (altKey || ctrlKey || metaKey || !MOVES.includes(key) || !('showPicker' in select)) return
  event.preventDefault()
  select.showPicker()
}
