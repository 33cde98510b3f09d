/*
 * Draws how far a message got as a small icon, named by the same label for screen readers and on
 * hover. The state alone picks label, glyph and colour, and the Record types force an entry for
 * each state.
 */
import type { ReactNode } from 'react'
import { mergeClasses } from '../../ui/merge-classes'
import type { TickState } from './message-actions'

export const TICK_LABELS: Record<TickState, string> = {
  sending: 'Sending',
  failed: 'Not sent',
  sent: 'Sent',
  delivered: 'Delivered',
  read: 'Read',
}

const CHECK = 'M4.5 5.8 7 8.3 12 2.7'
/**
 * Shared by delivered and read, which therefore differ only in label and colour.
 */
const TWO_CHECKS = (
  <>
    <path d="M1.5 5.8 4 8.3 9 2.7" />
    <path d="m7.2 7.4.9.9L13.6 2.7" />
  </>
)
/**
 * These are drawn for the 16 by 11 viewBox in Ticks and inherit its stroke. The failed one fills
 * its circle, so its mark needs the card's colour to stand out.
 */
const GLYPHS: Record<TickState, ReactNode> = {
  sending: (
    <>
      <circle cx="8" cy="5.5" r="4.2" />
      <path d="M8 3.2v2.5l1.5.9" />
    </>
  ),
  failed: (
    <>
      <circle cx="8" cy="5.5" r="4.8" fill="currentColor" />
      <path d="M8 3v2.8M8 7.9v.1" className="stroke-card" />
    </>
  ),
  sent: <path d={CHECK} />,
  delivered: TWO_CHECKS,
  read: TWO_CHECKS,
}

/** How far a message got. */
export function Ticks({ state, className }: { state: TickState; className?: string }) {
  const label = TICK_LABELS[state]
  return (
    <span
      role="img"
      aria-label={label}
      title={label}
      data-ticks={state}
      className={mergeClasses(
        'inline-flex shrink-0 text-faint',
        state === 'failed' && 'text-bad',
        state === 'read' && 'text-violet-ink',
        className,
      )}
    >
      <svg
        viewBox="0 0 16 11"
        width="16"
        height="11"
        fill="none"
        stroke="currentColor"
        strokeWidth="1.4"
        strokeLinecap="round"
        strokeLinejoin="round"
        aria-hidden="true"
      >
        {GLYPHS[state]}
      </svg>
    </span>
  )
}
