/*
 * Draws a small coloured dot that is hidden from screen readers, so what it means must also stand
 * in words nearby.
 */
import { mergeClasses } from './merge-classes'

/**
 * StatusTone is made from these keys.
 */
const COLORS = { good: 'bg-good', warn: 'bg-warn', auto: 'bg-info', muted: 'bg-line-strong' }

export type StatusTone = keyof typeof COLORS

export const StatusDot = ({ tone, className }: { tone: StatusTone; className?: string }) => (
  <span
    aria-hidden="true"
    className={mergeClasses('inline-block size-2 shrink-0 rounded-full', COLORS[tone], className)}
  />
)
