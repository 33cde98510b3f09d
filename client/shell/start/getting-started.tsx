/*
 * Shows progress through the first steps as a button with a ring, and opens the step list in one
 * of two places. GettingStarted holds a popover for desktop and GettingStartedSheet a bottom sheet
 * for smaller screens. Both read the same checklist flag from useStart and test isDesktop in
 * opposite ways, so at most one is open, and a list left open moves to the other when the width
 * changes.
 */
import { DitherBand } from '../../ui/backdrop/dither-band'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Sheet, SheetContent, SheetTitle } from '../../ui/sheet'
import { useIsDesktop } from '../../ui/use-media'
import { Burst } from './burst'
import { useStart } from './start-context'
import { StepList } from './step-list'

/** First steps that tick themselves off, at the foot of the sidebar. */
export function GettingStarted({ compact = false, onOpen }: { compact?: boolean; onOpen?(): void }) {
  const { state, checklist, setChecklist } = useStart()
  const isDesktop = useIsDesktop()
  // A dismissed list still renders while checklist is true, because the popover needs its trigger
  // on the page. Returning null for an empty list also keeps total above zero for the division in
  // Ring.
  if (!state?.items.length || (state.dismissed && !checklist)) return null
  const done = state.items.filter(item => item.done).length
  const total = state.items.length

  return (
    <div className="relative">
      <Popover open={checklist && isDesktop} onOpenChange={setChecklist}>
        <PopoverTrigger asChild>
          <button
            type="button"
            data-tour="start"
            onClick={onOpen}
            aria-label={compact ? `Getting started, ${done} of ${total} done` : undefined}
            title={compact ? `Getting started · ${done} of ${total}` : undefined}
            className={mergeClasses(
              'no-hit relative isolate overflow-clip text-left transition-colors hover:bg-hover',
              compact
                ? 'grid size-10 place-items-center rounded-lg'
                : 'flex w-full items-center gap-3 rounded-lg border border-line p-2.5',
            )}
          >
            {!compact && <DitherBand />}
            <Ring done={done} total={total} size={compact ? 28 : 32} showDone={compact} />
            {!compact && (
              <span className="leading-tight">
                <span className="block font-medium text-compact">
                  {done === total ? 'All set' : 'Getting started'}
                </span>
                <span className="num block text-muted text-xs">
                  {done} of {total} done
                </span>
              </span>
            )}
          </button>
        </PopoverTrigger>
        <PopoverContent side="right" align="end" sideOffset={14} className="w-[340px]">
          <StepList state={state} closable />
        </PopoverContent>
      </Popover>
      <Burst done={done} total={total} />
    </div>
  )
}

/** The same list from below, where there is no room beside the sidebar. */
export function GettingStartedSheet() {
  // Unlike the sidebar button, this does not look at dismissed or at the number of items:
  // checklist alone opens it on a small screen.
  const { state, checklist, setChecklist } = useStart()
  const isDesktop = useIsDesktop()
  if (!state) return null
  return (
    <Sheet open={checklist && !isDesktop} onOpenChange={setChecklist}>
      <SheetContent side="bottom" className="max-h-[85dvh]" aria-describedby={undefined}>
        <SheetTitle className="sr-only">Getting started</SheetTitle>
        <StepList state={state} />
      </SheetContent>
    </Sheet>
  )
}

/**
 * total must be above zero. The drawing uses a 32-unit box, so size scales the ring and its number
 * together.
 */
interface RingProps {
  done: number
  total: number
  size: number
  showDone: boolean
}

function Ring({ done, total, size, showDone }: RingProps) {
  // The circumference for radius 13, about 81.7. With 3 of 5 done the dash is about 49 long, and
  // the gap of a full length keeps a second dash from showing. The rotation by -90 degrees starts
  // the arc at the top. At zero done the arc is made transparent, since its round cap could still
  // paint a dot.
  const length = 2 * Math.PI * 13
  return (
    <svg viewBox="0 0 32 32" width={size} height={size} aria-hidden="true" className="shrink-0">
      <circle cx="16" cy="16" r="13" fill="none" strokeWidth="3.5" stroke="hsl(var(--chart-track))" />
      <circle
        cx="16"
        cy="16"
        r="13"
        fill="none"
        strokeWidth="3.5"
        stroke="var(--c1)"
        strokeLinecap="round"
        strokeDasharray={`${(length * done) / total} ${length}`}
        opacity={done ? 1 : 0}
        transform="rotate(-90 16 16)"
        style={{ transition: 'stroke-dasharray 0.7s' }}
      />
      {showDone && (
        <text
          x="16"
          y="20.5"
          textAnchor="middle"
          fontSize="13"
          fontWeight="600"
          className="num fill-foreground"
        >
          {done}
        </text>
      )}
    </svg>
  )
}
