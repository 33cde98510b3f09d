import { ChevronRight, X } from 'lucide-react'
import { type CSSProperties, useEffect, useState } from 'react'
import type { StartItem, StartState } from '../../../model/shell/methods'
import { DitherBand } from '../../ui/backdrop/dither-band'
import { CheckCircle } from '../../ui/check-circle'
import { mergeClasses } from '../../ui/merge-classes'
import { StaggerItem, StaggerList } from '../../ui/motion'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Sheet, SheetContent, SheetTitle } from '../../ui/sheet'
import { touchWording } from '../../ui/touch-wording'
import { useIsDesktop } from '../../ui/use-media'
import { useApp } from '../app/app-context'
import { useStart } from './start-context'

/** First steps that tick themselves off, at the foot of the sidebar. */
export function GettingStarted({ compact = false, onOpen }: { compact?: boolean; onOpen?(): void }) {
  const { state, listOpen, setListOpen } = useStart()
  const isDesktop = useIsDesktop()
  if (!state?.items.length || (state.dismissed && !listOpen)) return null
  const done = state.items.filter(item => item.done).length
  const total = state.items.length

  return (
    <Popover open={listOpen && isDesktop} onOpenChange={setListOpen}>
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
              <span className="block font-medium text-[13.5px]">
                {done === total ? 'All set' : 'Getting started'}
              </span>
              <span className="num block text-muted text-xs">
                {done} of {total} done
              </span>
            </span>
          )}
          <Burst done={done} total={total} />
        </button>
      </PopoverTrigger>
      <PopoverContent side="right" align="end" sideOffset={14} className="w-[340px]">
        <StepList state={state} closable />
      </PopoverContent>
    </Popover>
  )
}

/** The same list from below, where there is no room beside the sidebar. */
export function GettingStartedSheet() {
  const { state, listOpen, setListOpen } = useStart()
  const isDesktop = useIsDesktop()
  if (!state) return null
  return (
    <Sheet open={listOpen && !isDesktop} onOpenChange={setListOpen}>
      <SheetContent side="bottom" className="max-h-[85dvh]" aria-describedby={undefined}>
        <SheetTitle className="sr-only">Getting started</SheetTitle>
        <StepList state={state} />
      </SheetContent>
    </Sheet>
  )
}

function StepList({ state: { items }, closable = false }: { state: StartState; closable?: boolean }) {
  const { save, setListOpen } = useStart()
  const { go, openSearch } = useApp()
  const complete = items.every(item => item.done)
  const open = ({ id, page, params }: StartItem) => {
    setListOpen(false)
    if (id === 'cmdk') openSearch()
    else if (page) go(page, params)
  }
  const dismiss = () => {
    setListOpen(false)
    void save({ dismissed: true })
  }
  return (
    <div>
      <div className="mb-3 flex items-start justify-between">
        <div>
          <p className="font-semibold text-base">{complete ? "You're all set" : 'Getting started'}</p>
          <p className="text-compact text-muted">
            {complete ? 'Nicely done.' : 'Steps tick themselves off.'}
          </p>
        </div>
        {closable && (
          <button
            type="button"
            aria-label="Close"
            onClick={() => setListOpen(false)}
            className="hit -mt-1 -mr-1 grid size-7 place-items-center rounded-full text-muted hover:bg-hover"
          >
            <X className="size-4" />
          </button>
        )}
      </div>
      <StaggerList className="-mx-2">
        {items.map(item => (
          <StaggerItem key={item.id}>
            <button
              type="button"
              disabled={item.done && !item.page}
              onClick={() => open(item)}
              className="no-hit flex w-full items-start gap-3 rounded-md p-2 text-left transition-colors enabled:hover:bg-hover"
            >
              <CheckCircle checked={item.done} outline />
              <span className="min-w-0 grow">
                <span
                  className={mergeClasses(
                    'block font-medium text-sm',
                    item.done && 'text-muted line-through',
                  )}
                >
                  {item.label}
                </span>
                <span className="block text-compact text-muted">{touchWording(item.hint)}</span>
              </span>
              {!item.done && (
                <ChevronRight className="mt-0.5 size-4 shrink-0 text-faint" aria-hidden="true" />
              )}
            </button>
          </StaggerItem>
        ))}
      </StaggerList>
      <button type="button" onClick={dismiss} className="hit mt-3 text-faint text-xs hover:text-foreground">
        Hide this list
      </button>
    </div>
  )
}

function Ring({
  done,
  total,
  size,
  showDone,
}: {
  done: number
  total: number
  size: number
  showDone: boolean
}) {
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

const CONFETTI = ['#B065FF', '#7238DA', '#0CA30C', '#E3A32B']

/** A small burst when the last step is ticked in front of somebody. */
function Burst({ done, total }: { done: number; total: number }) {
  const [last, setLast] = useState(done)
  const [bursting, setBursting] = useState(false)
  if (done !== last) {
    setLast(done)
    if (done === total && last > 0 && last < total) setBursting(true)
  }
  useEffect(() => {
    if (!bursting) return
    const timer = setTimeout(() => setBursting(false), 1_200)
    return () => clearTimeout(timer)
  }, [bursting])
  if (!bursting) return null
  return (
    <span aria-hidden="true" className="pointer-events-none absolute top-1/2 left-6">
      {Array.from({ length: 14 }, (_, piece) => {
        const [angle, distance] = [(piece / 14) * 2 * Math.PI, 34 + 12 * (piece % 3)]
        const turn = (90 + 20 * piece) * (piece % 2 ? 1 : -1)
        const to = `${Math.cos(angle) * distance}px ${Math.sin(angle) * distance}px`
        const style = {
          background: CONFETTI[piece % 4],
          '--to': to,
          '--turn': `${turn}deg`,
          animationDelay: `${piece * 12}ms`,
        }
        return (
          <span
            key={piece}
            className="vkx-confetti absolute size-[7px] rounded-[2px]"
            style={style as CSSProperties}
          />
        )
      })}
    </span>
  )
}
