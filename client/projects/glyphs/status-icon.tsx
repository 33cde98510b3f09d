/*
 * Draws the icon of a work state from two tables, one for its colour and one for its shape. The
 * shapes paint with currentColor, which the colour class on the svg sets, so a shape needs no
 * colour of its own.
 */
import { STATE_LABELS, type StateCategory } from '../../../model/projects/work'

/**
 * Being a full Record, it doesn't compile until a new category has its entry; the same goes for
 * SHAPES.
 */
const COLORS: Record<StateCategory, string> = {
  backlog: 'text-faint',
  todo: 'text-muted',
  doing: 'text-warn',
  waiting: 'text-info',
  done: 'text-good-fill',
  canceled: 'text-faint',
}

/** Each category by its shape, so that nobody needs the colours. */
export const StatusIcon = ({ cat, size = 15 }: { cat: StateCategory; size?: number }) => (
  <svg
    width={size}
    height={size}
    viewBox="0 0 16 16"
    fill="none"
    stroke="currentColor"
    strokeWidth="1.7"
    strokeLinecap="round"
    strokeLinejoin="round"
    role="img"
    aria-label={STATE_LABELS[cat]}
    className={`shrink-0 ${COLORS[cat]}`}
  >
    {SHAPES[cat]}
  </svg>
)

/**
 * Must stand before SHAPES, which reads it while the module loads. StatusIcon may stand above
 * both, as it reads SHAPES only when it renders.
 */
const RING = <circle cx="8" cy="8" r="6" />
const DISC = <circle cx="8" cy="8" r="6" fill="currentColor" />

const SHAPES: Record<StateCategory, React.ReactNode> = {
  backlog: <circle cx="8" cy="8" r="6" strokeDasharray="1.6 3.1" />,
  todo: RING,
  doing: (
    <>
      {RING}
      <path d="M8 5a3 3 0 0 1 0 6Z" fill="currentColor" />
    </>
  ),
  waiting: (
    <>
      {RING}
      <path d="M8 5v3l2 1.2" />
    </>
  ),
  done: (
    <>
      {DISC}
      <path d="m5.4 8.2 1.8 1.8 3.4-3.8" stroke="#fff" />
    </>
  ),
  canceled: (
    <>
      {DISC}
      <path d="m6 6 4 4m0-4-4 4" stroke="#fff" />
    </>
  ),
}
