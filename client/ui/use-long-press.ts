import { type MouseEvent, type PointerEvent, useEffect, useRef } from 'react'

interface LongPressOptions {
  /** ms */
  after?: number
  enabled?: boolean
}

/** px that a resting finger trembles */
const TREMBLE = 8

/** Handlers for what can be pressed long; the click that ends such a press does nothing more. */
export function useLongPress(action: () => void, { after = 450, enabled = true }: LongPressOptions = {}) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const start = useRef({ x: 0, y: 0 })
  const fired = useRef(false)
  const latest = useRef(action)
  useEffect(() => {
    latest.current = action
  })
  useEffect(() => () => clearTimeout(timer.current), [])
  if (!enabled) return {}

  const cancel = () => clearTimeout(timer.current)
  const fire = () => {
    cancel()
    if (fired.current) return
    fired.current = true
    endWithoutClick()
    latest.current()
  }
  return {
    onPointerDown: ({ button, clientX: x, clientY: y }: PointerEvent) => {
      cancel()
      fired.current = false
      start.current = { x, y }
      if (button === 0) timer.current = setTimeout(fire, after)
    },
    onPointerMove: ({ clientX, clientY }: PointerEvent) => {
      const { x, y } = start.current
      if (Math.hypot(clientX - x, clientY - y) > TREMBLE) cancel()
    },
    onPointerUp: cancel,
    onPointerCancel: cancel,
    onPointerLeave: cancel,
    // phones bring their own menu up by a long press
    onContextMenu: (event: MouseEvent) => {
      event.preventDefault()
      fire()
    },
  }
}

/** Also where something opened under the finger meanwhile, which the click would go to. */
function endWithoutClick() {
  const over = new AbortController()
  const options = { capture: true, signal: over.signal }
  const swallow = (event: Event) => {
    event.stopPropagation()
    event.preventDefault()
    over.abort()
  }
  document.addEventListener('click', swallow, options)
  // many phones send none after a long press: the next one is meant
  for (const type of ['pointerdown', 'keydown']) document.addEventListener(type, () => over.abort(), options)
}
