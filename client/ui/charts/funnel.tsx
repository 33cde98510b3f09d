/*
 * Draws stages as centred bars with their numbers inside and the share that moved on between them.
 * Three comparisons are at work: a bar's width is set against the largest stage, the percentage at
 * the right against the first, and the one between two bars against the stage before. Bars start
 * equally narrow and widen by a CSS transition once useFirstFrame says so.
 */
import { type CSSProperties, Fragment } from 'react'
import { percentOf } from '../../../model/numbers'
import { mergeClasses } from '../merge-classes'
import { ChartNumber } from './chart-number'
import type { FunnelStage } from './funnel-bars'
import { useFirstFrame } from './use-first-frame'

interface FunnelProps {
  /**
   * The colour is required here, unlike in FunnelBars, as there is no fallback by position.
   */
  stages: (FunnelStage & { color: string })[]
  /** what those who reach the next stage did */
  moved?: string
  className?: string
}

/** Centred stages that narrow, with the share that reached each next one between them. */
export function Funnel({ stages, moved = 'moved on', className }: FunnelProps) {
  const hasGrown = useFirstFrame()
  const top = Math.max(1, ...stages.map(({ value }) => value))
  // Kept apart from the largest value, since a later stage may exceed the first: with 100 and 200
  // the second bar has the full width and the first is 61% wide, yet the percentages still start
  // from 100.
  const first = stages[0]?.value ?? 0
  // A single stage with onClick makes the whole a group, because the contents of an image role are
  // hidden from assistive technology, buttons included.
  const hasButtons = stages.some(({ onClick }) => onClick)

  return (
    // biome-ignore lint/a11y/useAriaPropsSupportedByRole: both roles take a name
    <div
      // A picture has no buttons inside.
      role={hasButtons ? 'group' : 'img'}
      aria-label={stages.map(({ label, value }) => `${label} ${value}`).join(', ')}
      className={mergeClasses(
        'grid grid-cols-[minmax(84px,max-content)_1fr_40px] gap-x-3 text-compact',
        className,
      )}
    >
      {stages.map(({ key, label, value, color, onClick }, index) => {
        // Where the present stage is 0 the line to the next one stays but is empty, which keeps
        // the spacing even and avoids a division by 0.
        const next = stages[index + 1]
        // A stage without onClick stays a div, so the keyboard doesn't stop at something that does
        // nothing.
        const Row = onClick ? 'button' : 'div'
        // The base of 22% leaves room for the number inside, so widths aren't in proportion: 50
        // against a largest of 200 is 22 + 0.25 × 78 = 41.5%. The starting 14% is also the width
        // of the thin track that stands for 0.
        const share = hasGrown ? 22 + (value / top) * 78 : 14
        return (
          <Fragment key={key}>
            <Row
              {...(onClick && { type: 'button' })}
              onClick={onClick}
              className="no-hit group col-span-full grid grid-cols-subgrid items-center rounded-[10px] text-left"
            >
              <span className="truncate">{label}</span>
              <span className="grid h-9 place-items-center">
                {value ? (
                  <span
                    className="viz-filled num grid h-full place-items-center rounded-[10px] font-semibold transition-[width,filter] duration-700 ease-out group-hover:brightness-110"
                    style={{ width: `${share}%`, '--fill': color } as CSSProperties}
                  >
                    <ChartNumber value={value} />
                  </span>
                ) : (
                  <span className="viz-track h-[3px] w-[14%] rounded-full" />
                )}
              </span>
              <span className="num text-right text-muted">{percentOf(value, first)}%</span>
            </Row>
            {next && (
              <p
                className={mergeClasses(
                  'col-start-2 my-1 h-[19px] justify-self-center whitespace-nowrap rounded-full px-2 text-2xs text-muted leading-[19px]',
                  value > 0 && 'bg-surface',
                )}
              >
                {value > 0 && (
                  <>
                    ↓ <b className="num font-semibold text-foreground">{percentOf(next.value, value)}%</b>{' '}
                    {moved}
                  </>
                )}
              </p>
            )}
          </Fragment>
        )
      })}
    </div>
  )
}
