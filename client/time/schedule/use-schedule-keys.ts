/*
 * Turns single key presses on the window into a change of view, a step back or on, or a jump to
 * today. One listener is added at mount and hands each press to an effect event, which sees the
 * callbacks of the latest render.
 */
import { useEffect, useEffectEvent } from 'react'
import { isDialogOpen } from '../../ui/focus-restore'
import { isTypedElsewhere } from '../../ui/use-window-keys'
import { SCHEDULE_VIEWS, type ScheduleView } from './periods'

interface Moves {
  setView(view: ScheduleView): void
  step(steps: 1 | -1): void
  toToday(): void
}

/** Moves through the schedule with single keys, unless somebody is typing. */
export function useScheduleKeys({ setView, step, toToday }: Moves) {
  const onKey = useEffectEvent((event: KeyboardEvent) => {
    const { key, metaKey, ctrlKey, altKey, defaultPrevented, target } = event
    // Combinations such as Ctrl+T stay with the browser, and a press that another handler has
    // already used isn't used twice.
    if (metaKey || ctrlKey || altKey || defaultPrevented || isDialogOpen()) return
    if (isTypedElsewhere(target)) return
    // The keys of the views are looked up first, so they would win over the fixed keys below if
    // one were the same.
    const view = SCHEDULE_VIEWS.find(one => one.key === key)
    if (view) setView(view.id)
    else if (key === 't') toToday()
    else if (key === 'ArrowLeft' || key === '[') step(-1)
    else if (key === 'ArrowRight' || key === ']') step(1)
  })
  // The empty list is enough because `onKey` reads current values by itself; the cleanup must
  // remove the same `listener` that was added.
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKey(event)
    addEventListener('keydown', listener)
    return () => removeEventListener('keydown', listener)
  }, [])
}
