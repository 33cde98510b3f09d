import { type KeyboardEvent, useRef, useState } from 'react'
import { clamp } from '../../../model/numbers'

/** Tab comes to one of the stops, arrows go from there to the others. */
export function useStopKeys(ids: string[], start: string | undefined) {
  const [reached, setReached] = useState(start)
  const buttons = useRef(new Map<string, HTMLButtonElement>())
  const entry = reached && ids.includes(reached) ? reached : ids[0]

  return (id: string) => ({
    tabIndex: id === entry ? 0 : -1,
    ref(button: HTMLButtonElement | null) {
      if (button) buttons.current.set(id, button)
      else buttons.current.delete(id)
    },
    onFocus: () => setReached(id),
    onKeyDown(event: KeyboardEvent) {
      const next = ids[placeOnRoad(event.key, ids.indexOf(id), ids.length)]
      if (!next) return
      event.preventDefault()
      buttons.current.get(next)?.focus()
    },
  })
}

/** A road has ends: unlike in a menu, nobody comes round to its start. */
function placeOnRoad(key: string, place: number, count: number) {
  if (key === 'ArrowRight' || key === 'ArrowDown') return clamp(place + 1, 0, count - 1)
  if (key === 'ArrowLeft' || key === 'ArrowUp') return clamp(place - 1, 0, count - 1)
  if (key === 'Home') return 0
  return key === 'End' ? count - 1 : -1
}
