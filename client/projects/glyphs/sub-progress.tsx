/**
 * Draws a small ring that fills clockwise from the top with the share of finished sub-items, with
 * the count next to it. The ring turns green when all are done.
 */
const RADIUS = 5
/**
 * The ring's circumference, about 31.4: with 1 of 4 done, the dash is 7.85 long and the gap hides
 * the rest.
 */
const LENGTH = 2 * Math.PI * RADIUS

/** How many of an item's steps are done. */
export function SubProgress({ done, total }: { done: number; total: number }) {
  // Without this, an item with no sub-items would divide by zero below.
  if (!total) return null
  const circle = { cx: 7, cy: 7, r: RADIUS, fill: 'none', strokeWidth: 2.4 }
  return (
    <span
      title={`${done} of ${total} sub-items done`}
      className="num inline-flex shrink-0 items-center gap-1 text-muted text-xs"
    >
      <svg width="14" height="14" viewBox="0 0 14 14" aria-hidden="true">
        <circle {...circle} stroke="hsl(var(--chart-track))" />
        <circle
          {...circle}
          stroke={done === total ? '#30A46C' : 'var(--c1)'}
          strokeDasharray={`${(LENGTH * done) / total} ${LENGTH}`}
          transform="rotate(-90 7 7)"
        />
      </svg>
      {done}/{total}
    </span>
  )
}
