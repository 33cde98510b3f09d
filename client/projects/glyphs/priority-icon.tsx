/*
 * Draws a priority from 0 to 4 as a small icon whose spoken name comes from priorityName. The
 * number picks one of three pictures: a red mark for 1, bars for 2 to 4, and three faint dots for
 * whatever else comes.
 */
import { priorityName } from '../../../model/projects/work'

/** How many of three bars are strong: urgent work has a mark of its own, and what has no priority shows none. */
export function PriorityIcon({ priority, size = 15 }: { priority: number; size?: number }) {
  // Priority 2 gives 3 strong bars, 3 gives 2 and 4 gives 1. It's used only for those three, where
  // bars with a place below it are opaque.
  const strong = 5 - priority
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 16 16"
      fill="currentColor"
      role="img"
      aria-label={priorityName(priority)}
      className="shrink-0 text-muted"
    >
      {priority === 1 && (
        <>
          <rect x="1.5" y="1.5" width="13" height="13" rx="3.5" fill="#E5484D" />
          <path d="M8 4.6v4" stroke="#fff" strokeWidth="1.9" strokeLinecap="round" />
          <circle cx="8" cy="11.4" r="1.1" fill="#fff" />
        </>
      )}
      {priority > 1 && priority < 5
        ? [6, 9, 12].map((height, bar) => (
            <rect
              key={height}
              x={2 + bar * 4.5}
              y={14 - height}
              width="3"
              height={height}
              rx="1"
              opacity={bar < strong ? 1 : 0.25}
            />
          ))
        : priority !== 1 &&
          [3.5, 8, 12.5].map(place => <circle key={place} cx={place} cy="8" r="1.1" opacity="0.6" />)}
    </svg>
  )
}
