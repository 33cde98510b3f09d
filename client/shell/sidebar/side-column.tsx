/*
 * Frames the navigation on wide screens and switches between icons and the full sidebar by the one
 * flag from useRail. The width glides between 68 and 260 px, but the content is swapped at once
 * and mounted anew, so state that must outlive a fold can't live only inside it.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { mergeClasses } from '../../ui/merge-classes'
import { NavRail } from './nav-rail'
import { useRail } from './rail'
import { Sidebar } from './sidebar'

/** Beside every page on wide screens: the sidebar, or its icons. */
export function SideColumn() {
  const { rail } = useRail()
  return (
    <aside
      data-shell="side"
      data-rail={rail || undefined}
      className={mergeClasses(
        'relative shrink-0 border-line border-r transition-[width] duration-[240ms] ease-out motion-reduce:transition-none',
        rail ? 'w-[68px]' : 'w-[260px]',
      )}
    >
      {rail ? <NavRail /> : <Sidebar />}
      <RailEdge />
    </aside>
  )
}

/** The border of the sidebar folds it. */
function RailEdge() {
  // The strip is 12 px wide and reaches 6 px past the column, so the border can be caught from
  // both sides.
  const { rail, toggle } = useRail()
  const words = rail ? 'Expand sidebar' : 'Collapse sidebar'
  // The chevron points the way the border will move.
  const Chevron = rail ? ChevronRight : ChevronLeft
  return (
    <button
      type="button"
      onClick={toggle}
      aria-label={words}
      title={`${words}  [`}
      className={mergeClasses(
        'no-hit group absolute inset-y-0 -right-1.5 z-10 w-3 outline-none',
        rail ? 'cursor-e-resize' : 'cursor-w-resize',
      )}
    >
      <span className="absolute inset-0 opacity-0 transition-opacity group-hover:opacity-100 group-focus-visible:opacity-100">
        <span className="mx-auto block h-full w-0.5 bg-violet/60" />
        <span className="absolute top-[84px] left-1/2 grid size-6 -translate-x-1/2 place-items-center rounded-full border border-line-strong bg-card text-muted shadow-raised group-focus-visible:ring-2 group-focus-visible:ring-violet">
          <Chevron className="size-3.5" />
        </span>
      </span>
    </button>
  )
}
