/*
 * Draws the pictures for the welcome slides out of plain spans and a few icons. Each scene is a
 * `Frame` filled with `Bar`s in place of text and, in two of them, `Tick`s. Where pieces follow
 * one another, `after` sets the delay, mostly a start plus the index times a step. The scenes take
 * no props and hold no state, so the slide show can render them as they are.
 */
import { Check, Phone, Search } from 'lucide-react'
import type { CSSProperties, ReactNode } from 'react'
import { mergeClasses } from '../../ui/merge-classes'

/** Small looping pictures of the app, drawn from bars and cards; each piece enters after its own delay. */
function Frame({ children, className }: { children: ReactNode; className?: string }) {
  // Hidden from screen readers as a whole, so the sample search text isn't read out; the slide's
  // title and body carry the meaning.
  return (
    <div
      aria-hidden="true"
      className={mergeClasses(
        'mx-auto flex aspect-[16/10] w-full max-w-[460px] overflow-clip rounded-xl border border-line bg-card shadow-dialog',
        className,
      )}
    >
      {children}
    </div>
  )
}

/**
 * An inline style, since the delays are worked out from an index. `more` is spread last; the
 * columns use it for their height.
 */
const after = (seconds: number, more?: CSSProperties) => ({ animationDelay: `${seconds}s`, ...more })
const Bar = ({ className, style }: { className?: string; style?: CSSProperties }) => (
  <span className={mergeClasses('block h-2 rounded-full bg-line-strong', className)} style={style} />
)

/**
 * The sidebar rows have delays from 0 to 2.4 seconds, the cards from 0.3 to 1.08 and the columns
 * from 1.4 to 1.88, so the three overlap. Heights serve as React keys too, so no two columns may
 * have the same one. Index 5, the tallest at 92%, is the one in full violet.
 */
export function AppFrame() {
  return (
    <Frame>
      <div className="flex w-1/4 flex-col gap-2.5 border-line border-r p-3">
        {[0, 1, 2, 3, 4, 5].map(row => (
          <span key={row} className="vkx-light flex items-center gap-1.5" style={after(row * 0.48)}>
            <span className="size-3 rounded-[4px] bg-violet" />
            <Bar className="grow" />
          </span>
        ))}
      </div>
      <div className="grow p-4">
        <div className="grid grid-cols-4 gap-2">
          {[0, 1, 2, 3].map(card => (
            <span
              key={card}
              className="vkx-popup space-y-1.5 rounded-md border border-line p-2"
              style={after(0.3 + card * 0.26)}
            >
              <Bar className="w-2/3" />
              <Bar className="h-3 w-1/2 bg-foreground" />
            </span>
          ))}
        </div>
        <div className="mt-4 flex h-24 items-end gap-2">
          {[40, 62, 48, 80, 56, 92, 70].map((height, index) => (
            <span
              key={height}
              className={mergeClasses(
                'vkx-grow grow rounded-t-[4px]',
                index === 5 ? 'bg-violet' : 'bg-violet/30',
              )}
              style={after(1.4 + index * 0.08, { height: `${height}%` })}
            />
          ))}
        </div>
      </div>
    </Frame>
  )
}

/**
 * The results wait 1.2, 1.32 and 1.44 seconds, which leaves the search text above them a head
 * start. The first is tinted as the chosen one.
 */
export function SearchBox() {
  return (
    <Frame className="items-center justify-center bg-surface p-8">
      <div className="vkx-popup w-full rounded-lg border border-line bg-card shadow-float">
        <div className="flex items-center gap-2 border-line border-b p-3">
          <Search className="size-4 text-faint" />
          <span className="vkx-type font-medium text-sm">nusrat</span>
          <span className="ml-auto rounded-sm border border-line px-1.5 text-2xs text-faint">⌘K</span>
        </div>
        {[0, 1, 2].map(row => (
          <span
            key={row}
            className={mergeClasses(
              'vkx-popup m-1 flex items-center gap-2 rounded-md p-2',
              row === 0 && 'bg-violet-soft',
            )}
            style={after(1.2 + row * 0.12)}
          >
            <span className="size-5 rounded-full bg-line-strong" />
            <Bar className="w-1/2" />
          </span>
        ))}
      </div>
    </Frame>
  )
}

/**
 * `pathLength` 1 makes the circle count as one unit long, so a dash of 1 covers exactly the whole
 * ring and nobody has to work out the circumference. A circle's path starts at three o'clock; the
 * turn by -90 degrees puts the start at the top. The ticks follow at 0.5, 1.2, 1.9 and 2.6
 * seconds.
 */
export function ChecklistRing() {
  return (
    <Frame className="items-center justify-center bg-surface p-8">
      <div className="w-full max-w-[280px] rounded-lg border border-line bg-card p-4 shadow-float">
        <svg viewBox="0 0 32 32" aria-hidden="true" className="mx-auto mb-4 size-16">
          <circle cx="16" cy="16" r="13" fill="none" strokeWidth="3.5" stroke="hsl(var(--chart-track))" />
          <circle
            cx="16"
            cy="16"
            r="13"
            fill="none"
            strokeWidth="3.5"
            stroke="var(--c1)"
            strokeLinecap="round"
            pathLength="1"
            strokeDasharray="1"
            transform="rotate(-90 16 16)"
            className="vkx-draw"
          />
        </svg>
        {[0, 1, 2, 3].map(row => (
          <span key={row} className="flex items-center gap-2 py-1.5">
            <Tick delay={0.5 + row * 0.7} />
            <Bar className="grow" />
          </span>
        ))}
      </div>
    </Frame>
  )
}

/**
 * Cards enter 0.14 seconds apart. Row 0 is falsy, which gives the first phone alone the green,
 * pulsing look.
 */
export function CallQueue() {
  return (
    <Frame className="flex-col justify-center gap-2 bg-surface p-8">
      {[0, 1, 2, 3].map(row => (
        <span
          key={row}
          className="vkx-popup flex items-center gap-3 rounded-lg border border-line bg-card p-3"
          style={after(row * 0.14)}
        >
          <span
            className={mergeClasses(
              'grid size-7 place-items-center rounded-full',
              row ? 'bg-surface text-faint' : 'animate-pulse bg-good-soft text-good',
            )}
          >
            <Phone className="size-3.5" />
          </span>
          <Bar className="w-1/3" />
          <Bar className="ml-auto w-12" />
        </span>
      ))}
    </Frame>
  )
}

/**
 * The violet line lies on the grey one, and `origin-left` keeps its left end in place when it is
 * scaled. Both come before the ticks in the markup, so the ticks are painted over them. The ticks
 * follow 0.52 seconds apart, from 0.7 to 2.78.
 */
export function Journey() {
  return (
    <Frame className="flex-col justify-center gap-8 bg-surface p-8">
      <div className="relative flex justify-between">
        <span className="absolute top-1/2 right-2 left-2 h-0.5 bg-line-strong" />
        <span className="vkx-line absolute top-1/2 right-2 left-2 h-0.5 origin-left bg-violet" />
        {[0, 1, 2, 3, 4].map(point => (
          <Tick key={point} delay={0.7 + point * 0.52} />
        ))}
      </div>
      <div className="grid grid-cols-3 gap-3">
        {[0, 1, 2].map(card => (
          <span
            key={card}
            className="vkx-popup space-y-2 rounded-lg border border-line bg-card p-3"
            style={after(0.5 + card * 0.3)}
          >
            <Bar className="w-2/3 bg-violet/50" />
            <Bar />
            <Bar className="w-3/4" />
          </span>
        ))}
      </div>
    </Frame>
  )
}

/**
 * The ring has no animation of its own; the filled disc enters on top of it. `relative` on the
 * ring is what the disc's `absolute inset-0` measures against.
 */
function Tick({ delay }: { delay: number }) {
  return (
    <span className="relative grid size-6 place-items-center rounded-full border border-line-strong bg-card">
      <span
        className="vkx-popup absolute inset-0 grid place-items-center rounded-full bg-violet text-white"
        style={after(delay)}
      >
        <Check className="size-3.5" strokeWidth={3} />
      </span>
    </span>
  )
}
