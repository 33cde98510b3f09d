/*
 * Draws parts of a whole as a ring with a key beside or below it. Donut drops what isn't above 0
 * and totals the rest, so arcs and percentages rest on the same slices. The key of the pointed
 * slice is state shared by ring and list: both report the pointer through the same handlers. Donut
 * answers by thickening that arc, fading the others and showing the slice's value and label in the
 * middle.
 */
import { type ReactNode, useState } from 'react'
import { percentOf, sumOf } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import { ChartNumber } from './chart-number'
import { Pickable } from './pickable'
import { useFirstFrame } from './use-first-frame'

interface DonutSlice {
  /**
   * Has to be unique among the slices, as it is the React key and also what tells which slice is
   * pointed at.
   */
  key: string
  label: string
  value: number
  color: string
  sub?: ReactNode
  onClick?(): void
}

interface DonutProps {
  slices: DonutSlice[]
  size?: number
  /** in the middle, in place of the total */
  center?: ReactNode
  centerLabel?: string
  legend?: boolean
  /** puts the key under the ring */
  stack?: boolean
  className?: string
}

export function Donut({
  slices,
  size = 150,
  center,
  centerLabel,
  legend = true,
  stack = false,
  className,
}: DonutProps) {
  const [pointed, setPointed] = useState<string>()
  // A negative value would shrink the total and move the following arcs backwards, and a 0 would
  // leave an entry in the key without an arc.
  const drawn = slices.filter(({ value }) => value > 0)
  const total = sumOf(drawn, ({ value }) => value)
  // Looked up afresh on each render, so when the pointed slice disappears or falls to 0 the middle
  // goes back to its usual content and no arc stays faded.
  const shown = drawn.find(({ key }) => key === pointed)
  // Spread on both the arc and its entry in the key, so that pointing at either one highlights the
  // slice in both places.
  const pointing = (key: string) => ({
    onPointerEnter: () => setPointed(key),
    onPointerLeave: () => setPointed(undefined),
  })

  return (
    <div className={mergeClasses('flex items-center gap-5', stack ? 'flex-col' : 'flex-wrap', className)}>
      <div className="relative shrink-0" style={{ width: size, height: size }}>
        <Ring slices={drawn} total={total} size={size} pointed={shown?.key} pointing={pointing} />
        <div
          className="pointer-events-none absolute inset-0 m-auto grid h-fit justify-items-center text-center"
          style={{ maxWidth: size - 2 * BAND * size - 10 }}
        >
          <span className="num max-w-full truncate font-semibold text-xl">
            {shown ? shown.value.toLocaleString('en-IN') : (center ?? <ChartNumber value={total} />)}
          </span>
          {(shown || centerLabel) && (
            <span className="line-clamp-2 text-2xs text-muted">{shown?.label ?? centerLabel}</span>
          )}
        </div>
      </div>
      {legend && (
        <ul className={mergeClasses('min-w-[180px] text-compact', stack ? 'w-full' : 'flex-1')}>
          {drawn.map(slice => (
            <KeyEntry
              key={slice.key}
              slice={slice}
              share={percentOf(slice.value, total)}
              {...pointing(slice.key)}
            />
          ))}
          {!drawn.length && <li className="text-faint">Nothing yet.</li>}
        </ul>
      )}
    </div>
  )
}

/** How wide the ring is, of its size. */
const BAND = 0.14

interface RingProps {
  slices: DonutSlice[]
  total: number
  size: number
  pointed?: string
  pointing(key: string): object
}

/**
 * Each slice is a full circle whose stroke is a single dash as long as its share, pushed along by
 * the shares before it. The drawing is turned back a quarter because a circle's stroke begins at
 * three o'clock and the first slice belongs at the top.
 */
function Ring({ slices, total, size, pointed, pointing }: RingProps) {
  const hasGrown = useFirstFrame()
  const band = BAND * size
  // Half of a stroke lies outside its radius, and the 4 leaves 2 px free on each side. At size 150
  // the band is 21 and the radius 62.5, so the ring reaches 73 of 75 px, and 74.5 when a pointed
  // arc is 3 px wider.
  const radius = (size - band - 4) / 2
  const around = 2 * Math.PI * radius
  // One slice alone gets no gap, so that its ring closes. At size 150 the way around is about 393
  // px and the gap 3.9 px.
  const gap = slices.length > 1 ? Math.min(4, 0.01 * around) : 0
  const circle = { cx: size / 2, cy: size / 2, r: radius, fill: 'none', strokeWidth: band }
  // Moved on inside the map below, so the arcs depend on being drawn in order, and it has to start
  // from 0 in each render.
  let end = 0
  return (
    <svg
      role="img"
      aria-label={slices.map(({ label, value }) => `${label} ${value}`).join(', ') || 'Nothing yet'}
      width={size}
      height={size}
      className="-rotate-90 overflow-visible"
    >
      <circle {...circle} stroke="hsl(var(--chart-track))" />
      {slices.map(({ key, value, color, onClick }) => {
        const start = end
        // Slices of 3 and 1 at size 150 get about 295 and 98 px, the second starting at 295. The
        // gap is taken off the dash but not off this share, so later arcs keep their true start. A
        // share smaller than the gap ends as a dash of 0, as a negative length isn't valid.
        const share = (value / total) * around
        end += share
        return (
          // biome-ignore lint/a11y/noStaticElementInteractions: the key holds the same as buttons
          <circle
            key={key}
            {...circle}
            {...pointing(key)}
            onClick={onClick}
            stroke={color}
            strokeWidth={band + (pointed === key ? 3 : 0)}
            strokeDasharray={`${hasGrown ? Math.max(0, share - gap) : 0} ${around}`}
            strokeDashoffset={-start}
            className={mergeClasses(
              'transition-[stroke-dasharray,stroke-width,opacity] duration-[700ms,150ms,150ms] ease-out',
              onClick && 'cursor-pointer',
              pointed && pointed !== key && 'opacity-40',
            )}
          />
        )
      })}
    </svg>
  )
}

interface KeyEntryProps {
  slice: DonutSlice
  share: number
  onPointerEnter(): void
  onPointerLeave(): void
}

/**
 * The pointer handlers sit on the list item and not on Pickable, so the whole row highlights its
 * arc whether or not the slice can be clicked.
 */
function KeyEntry({ slice, share, ...pointing }: KeyEntryProps) {
  const { label, sub, value, color, onClick } = slice
  return (
    <li {...pointing}>
      <Pickable onClick={onClick} className="flex w-full items-baseline gap-2 py-1">
        <span aria-hidden="true" className="size-2.5 shrink-0 rounded-[3px]" style={{ background: color }} />
        <span className="min-w-0 grow">
          <span className="line-clamp-2" title={label}>
            {label}
          </span>
          {sub && <span className="block truncate text-muted text-xs">{sub}</span>}
        </span>
        <b className="num font-semibold">{value.toLocaleString('en-IN')}</b>
        <span className="num w-9 shrink-0 text-right text-muted">{share}%</span>
      </Pickable>
    </li>
  )
}
