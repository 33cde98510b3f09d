/*
 * Splits one bar among segments in proportion to their counts, with a tip for the segment under
 * the pointer and a key below. The segments' pointer handlers store the segment and its x through
 * usePointed, and the tip is built from what is stored. Bar, tip and key take their colours from
 * one helper, and tip and key their percentages from another, so they can't disagree.
 */
import { percentOf, sumOf } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import { ChartTip } from './chart-tip'
import { type StatusTone, statusColor } from './colors'
import { placeIn, usePointed } from './use-pointed'
import { useWidth } from './use-width'

export interface ShareSegment {
  /**
   * Serves as the React key both in the bar and in the list below it, so it must be unique among
   * the segments.
   */
  key: string
  label: string
  count: number
  color?: string
  status?: StatusTone
  onClick?(): void
  hint?: string
}

interface ShareBarProps {
  segs: ShareSegment[]
  /** leaves what counts nothing out of the key */
  hideZero?: boolean
  showShare?: boolean
  size?: 'md' | 'sm'
  className?: string
}

/** One bar split by how many there are of each, with its key below. */
export function ShareBar({ segs, hideZero = true, showShare = true, size = 'md', className }: ShareBarProps) {
  // The same ref serves the width, the pointer state and the placing of the pointer, so it has to
  // stay on the positioned element that holds both the bar and the tip.
  const [box, width] = useWidth()
  const { pointed, point, leaving } = usePointed<{ seg: ShareSegment; x: number }>(box)
  // Counts all segments, including those that aren't drawn. At 0 the bar gets the look of an empty
  // track and the key leaves out its percentages.
  const total = sumOf(segs, ({ count }) => count)
  const shareOf = ({ count }: ShareSegment) => percentOf(count, total)
  // Zeros must go before drawing, as the minimum width would still show them as slivers. The rest
  // grow by their count from a basis of 0, so counts of 3 and 1 split the room about 3 to 1.
  const drawn = segs.filter(({ count }) => count > 0)
  // A count of 0 can thus appear in the key but not in the bar.
  const listed = hideZero ? drawn : segs

  // To a screen reader the bar is a single image, read out as counts with labels, such as "3 open,
  // 1 done".
  return (
    <div className={className}>
      <div ref={box} className="relative" {...leaving}>
        <div
          role="img"
          aria-label={drawn.map(({ count, label }) => `${count} ${label}`).join(', ') || 'Nothing yet'}
          className={mergeClasses(
            'flex overflow-clip rounded-sm',
            size === 'md' ? 'h-3' : 'h-2',
            !total && 'viz-track',
          )}
        >
          <div className="vkx-grow-x flex grow gap-0.5">
            {drawn.map(seg => (
              // biome-ignore lint/a11y/noStaticElementInteractions: the key below holds the same as buttons
              // biome-ignore lint/a11y/useKeyWithClickEvents: the key below holds the same as buttons
              <div
                key={seg.key}
                className={mergeClasses(
                  'h-full min-w-1 transition-opacity hover:opacity-80',
                  seg.onClick && 'cursor-pointer',
                )}
                style={{ flex: `${seg.count} 1 0`, background: colorOf(seg) }}
                onClick={seg.onClick}
                onPointerEnter={event => point({ seg, x: placeIn(box.current, event).x })}
                onPointerMove={event => point({ seg, x: placeIn(box.current, event).x })}
              />
            ))}
          </div>
        </div>
        <ChartTip
          width={width}
          tip={
            pointed && {
              x: pointed.x,
              y: 26,
              title: pointed.seg.label,
              rows: [
                {
                  color: colorOf(pointed.seg),
                  value: pointed.seg.count,
                  label: `${shareOf(pointed.seg)}% of ${total}`,
                },
              ],
            }
          }
        />
      </div>
      {listed.length > 0 && (
        <ul className="mt-3 flex flex-wrap gap-x-5 gap-y-1.5 text-compact">
          {listed.map(seg => (
            <li key={seg.key} title={seg.hint}>
              <KeyEntry seg={seg} share={showShare && total > 0 ? shareOf(seg) : undefined} />
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}

/**
 * Shows the same content with or without a button around it. The button is the way to a segment's
 * action by keyboard, since the segment in the bar reacts only to the pointer. A share of 0 is
 * still shown; only undefined hides it.
 */
function KeyEntry({ seg, share }: { seg: ShareSegment; share?: number }) {
  const { label, count, onClick } = seg
  const content = (
    <>
      <span
        aria-hidden="true"
        className="mr-1.5 inline-block size-2 rounded-xs ring-1 ring-line ring-inset"
        style={{ background: colorOf(seg) }}
      />
      <span className="text-muted">{label}&nbsp;·&nbsp;</span>
      <b className="num font-semibold">{count}</b>
      {share !== undefined && <span className="num text-faint"> ({share}%)</span>}
    </>
  )
  if (!onClick) return content
  return (
    <button type="button" onClick={onClick} className="text-left underline-offset-4 hover:underline">
      {content}
    </button>
  )
}

/**
 * A given colour wins over the status, and a segment with neither counts as neutral.
 */
const colorOf = ({ color, status = 'neutral' }: ShareSegment) => color ?? statusColor(status)
