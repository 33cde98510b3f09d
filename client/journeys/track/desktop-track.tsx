/*
 * Lays the whole journey out on one wide, scrolling drawing: stage columns at the back, the road
 * over them, and the stops on top. layoutTrack turns stages and nodes into pixel positions once,
 * and columns, road and stops all draw from that result, so they stay aligned. The stage in view
 * is shared between the scroller and the bar above it: scrolling marks a tab, and a tab or arrow
 * asks for a stage to be shown. A preview has the same layout but no starting stop and no finished
 * stretches.
 */
import { useMemo, useState } from 'react'
import { HScroll } from '../../ui/hscroll'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { StepButton } from '../../ui/step-button'
import { DesktopStop } from './desktop-stop'
import { Road } from './road'
import { StageNumber } from './stage-number'
import { StageTabs } from './stage-tabs'
import {
  desktopRoad,
  finishedStretches,
  layoutTrack,
  startingStop,
  TRACK_HEIGHT,
  type TrackStop,
} from './track-layout'
import type { TrackProps } from './track-node'
import { useStageInView } from './use-stage-in-view'
import { useStopKeys } from './use-stop-keys'

/** Where there is room: the stages side by side, and the road winding through them. */
export function DesktopTrack({ stages, nodes, label, onOpen, preview = false }: TrackProps) {
  // Worked out again only when stages or nodes is another array, so opening a card does not lay
  // out the track anew.
  const { columns, stops, width } = useMemo(() => layoutTrack({ stages, nodes }), [stages, nodes])
  // Undefined in a preview, and also when no stop is current or done; both hooks below then get no
  // starting point.
  const start = preview ? undefined : startingStop(nodes)
  // The ids that come out as inView and go into show are those of the columns, which are the
  // stages' own.
  const { inView, show, scroller } = useStageInView(columns, start?.stage)
  // One id for all stops, so at most one card is open. A closing card clears it only while the id
  // is still its own: when the pointer goes from one stop to the next, the second may open before
  // the first reports its delayed close, and that late report must not shut the second.
  const [open, setOpen] = useState<string>()
  // The ids go in by the order of the stops along the road, stage by stage, which can differ from
  // the order of nodes.
  const propsOf = useStopKeys(
    stops.map(({ node }) => node.id),
    start?.id,
  )
  return (
    <div data-tour="track">
      <StageBar columns={columns} stops={stops} preview={preview} inView={inView} onShow={show} />
      <Card>
        <HScroll {...scroller} snap={false} fade={EDGES} className="snap-x">
          <div className="relative" style={{ width, height: TRACK_HEIGHT }}>
            {columns.map((column, index) => (
              <div
                key={column.id}
                className={mergeClasses(
                  'absolute inset-y-0 snap-start border-line border-dashed px-4 pt-3',
                  index > 0 && 'border-l',
                  index % 2 === 1 && 'bg-surface/50',
                )}
                style={{ left: column.left, width: column.width }}
              >
                <p className="flex items-center gap-2 font-semibold text-sm">
                  <StageNumber n={index + 1} />
                  <span className="truncate">{column.t}</span>
                </p>
                <p className="truncate text-muted text-xs">{column.hint}</p>
                {column.isEmpty && <p className="mt-1 text-faint text-xs">No steps for you here</p>}
              </div>
            ))}
            <Road
              width={width}
              height={TRACK_HEIGHT}
              pointsOf={desktopRoad}
              end={width}
              stretches={finishedStretches(
                preview ? [] : stops.map(({ node, x }) => ({ node, at: x })),
                width,
              )}
              bands={{ edge: 26, surface: 22, gap: 12 }}
              time={{ road: 1.1, stretch: 0.7, from: 0.85, each: 0.08 }}
              isPreview={preview}
            />
            <div role="group" aria-label={label}>
              {stops.map(stop => (
                <DesktopStop
                  key={stop.node.id}
                  stop={stop}
                  count={stops.length}
                  buttonProps={propsOf(stop.node.id)}
                  onOpen={onOpen}
                  isCardOpen={open === stop.node.id}
                  onCard={isOpen =>
                    setOpen(was => (isOpen ? stop.node.id : was === stop.node.id ? undefined : was))
                  }
                />
              ))}
            </div>
          </div>
        </HScroll>
      </Card>
    </div>
  )
}

/**
 * Kept outside the component so that HScroll gets the same array at each render.
 */
const EDGES = [12, 40] as const

interface StageBarProps {
  columns: { id: string; t: string }[]
  stops: TrackStop[]
  preview: boolean
  /**
   * Undefined, or an id that no column has, means that no tab is selected.
   */
  inView: string | undefined
  onShow(id: string): void
}

/**
 * Holds no state: the arrows and the tabs both end in onShow, and the selection changes only when
 * a new inView comes back.
 */
function StageBar({ columns, stops, preview, inView, onShow }: StageBarProps) {
  // This is -1 when no column matches. Previous is then disabled, and Next leads to place 0, the
  // first stage.
  const place = columns.findIndex(({ id }) => id === inView)
  const step = (by: number) => {
    // A step past either end finds no column and does nothing.
    const column = columns[place + by]
    if (column) onShow(column.id)
  }
  return (
    <div data-tour="track-stages" className="mb-2 flex items-center gap-1">
      <StepButton back label="Previous stage" disabled={place <= 0} onClick={() => step(-1)} />
      <StageTabs
        className="min-w-0"
        value={inView}
        onChange={onShow}
        stages={columns.map(({ id, t }, index) => {
          // The bar counts the stops itself from the laid out list, so a node whose stage is not
          // among the columns is not counted.
          const own = stops.filter(({ node }) => node.stage === id)
          const done = own.filter(({ node }) => node.state === 'done').length
          // Two of three stops done fill 0.67 of the bar. An empty stage divides by 1 instead of
          // 0, which gives 0 and not NaN. A preview fills every bar.
          return {
            id,
            label: `${index + 1}. ${t}`,
            fill: preview ? 1 : done / (own.length || 1),
            isCurrent: own.some(({ node }) => node.state === 'current'),
          }
        })}
      />
      <StepButton label="Next stage" disabled={place >= columns.length - 1} onClick={() => step(1)} />
    </div>
  )
}
