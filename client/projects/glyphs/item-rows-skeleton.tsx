/*
 * Draws n placeholder rows, each with a dot, two bars and a round end piece, inside one status
 * region that is read out as Loading.
 */
import { Skeleton } from '../../ui/skeletons'

/**
 * Widths in percent of each row's longest bar, used in turn: row 7 takes place 7 % 6 = 1, so 62%.
 */
const WIDTHS = [46, 62, 38, 70, 54, 42]

/** Stands in for a list of items until it's there. */
export const ItemRowsSkeleton = ({ n = 6 }: { n?: number }) => (
  <div role="status" aria-busy="true" aria-label="Loading" className="rounded-lg border border-line">
    {Array.from({ length: n }, (_, row) => (
      <div key={row} className="flex h-11 items-center gap-3 border-line border-t px-3 first:border-t-0">
        <Skeleton className="size-3.5 rounded-full" />
        <Skeleton className="h-2.5 w-12 opacity-60" />
        <Skeleton className="h-3" style={{ width: `${WIDTHS[row % WIDTHS.length]}%` }} />
        <Skeleton className="ml-auto size-5 rounded-full" />
      </div>
    ))}
  </div>
)
