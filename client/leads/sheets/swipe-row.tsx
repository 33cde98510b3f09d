/*
 * Lets a finger or pen draw a row sideways to open the contact sheet or the one for calling later.
 * `start` holds the gesture under way and `moved` the distance drawn: `begin` fills the first,
 * `follow` decides whether it is a swipe and updates the second, and `release` acts on it. `moved`
 * is reset a moment after the release, so that `swallow` still sees it when the click arrives.
 */
import { type MouseEvent, type PointerEvent, type ReactNode, useRef, useState } from 'react'
import type { Lead } from '../../../model/leads/lead'
import { clamp } from '../../../model/numbers'
import { mergeClasses } from '../../ui/merge-classes'
import { useSheets } from './use-sheets'

/**
 * All three are pixels: a drag counts as a swipe beyond 10, acts on release beyond 90, and draws
 * the row no farther than 150.
 */
const ENGAGES = 10
const TRIGGERS = 90
const FARTHEST = 150

interface SwipeRowProps {
  lead: Lead
  enabled: boolean
  children: ReactNode
}

/** A row that a finger draws aside: to the right to call, to the left to call later. */
export function SwipeRow({ lead, enabled, children }: SwipeRowProps) {
  const { open } = useSheets()
  const [moved, setMoved] = useState(0)
  const start = useRef<{ x: number; y: number; isSwipe: boolean }>(undefined)
  const isBeyond = Math.abs(moved) > TRIGGERS

  const begin = ({ pointerType, clientX, clientY }: PointerEvent) => {
    if (enabled && pointerType !== 'mouse') start.current = { x: clientX, y: clientY, isSwipe: false }
  }
  const follow = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent) => {
    const from = start.current
    if (!from) return
    const [across, down] = [clientX - from.x, Math.abs(clientY - from.y)]
    if (!from.isSwipe) {
      if (down > ENGAGES) start.current = undefined
      // Waits until the movement is clearly sideways: 9 across and 4 down changes nothing yet, 12
      // across and 4 down starts the swipe.
      if (Math.abs(across) <= ENGAGES || Math.abs(across) <= down) return
      from.isSwipe = true
      // Keeps the move and up events coming to this row even when the finger slides off it.
      currentTarget.setPointerCapture(pointerId)
    }
    setMoved(clamp(across, -FARTHEST, FARTHEST))
  }
  const release = () => {
    start.current = undefined
    // Exactly 90 does nothing; 91 opens the contact sheet for a call, and -91 the one for later.
    if (moved > TRIGGERS) open({ k: 'msg', id: lead.id, m: 'wa', call: true })
    if (moved < -TRIGGERS) open({ k: 'later', id: lead.id })
    // the click that follows belongs to the swipe
    setTimeout(() => setMoved(0))
  }
  const swallow = (event: MouseEvent) => {
    // Runs in the capture phase, before the row's own links and buttons get the click. A plain tap
    // leaves `moved` at 0 and passes through.
    if (!moved) return
    event.preventDefault()
    event.stopPropagation()
  }

  return (
    <div
      className="relative touch-pan-y overflow-x-clip"
      onPointerDown={begin}
      onPointerMove={follow}
      onPointerUp={release}
      onPointerCancel={() => {
        // A cancelled gesture, such as one the browser takes over for scrolling, puts the row back
        // without opening a sheet.
        start.current = undefined
        setMoved(0)
      }}
      onClickCapture={swallow}
    >
      {moved !== 0 && (
        <span
          aria-hidden="true"
          className={mergeClasses(
            'absolute inset-0 flex items-center px-5 font-medium text-sm',
            moved > 0 ? 'bg-good-soft text-good' : 'justify-end bg-warn-soft text-warn',
          )}
        >
          {moved > 0 ? (isBeyond ? 'Release to call' : 'Call') : isBeyond ? 'Release for later' : 'Later'}
        </span>
      )}
      <div
        className={mergeClasses('relative bg-card', !moved && 'transition-transform duration-200')}
        style={moved ? { transform: `translateX(${moved}px)` } : undefined}
      >
        {children}
      </div>
    </div>
  )
}
