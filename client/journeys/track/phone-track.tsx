/*
 * Draws the journey as a list with the road winding down a strip at its left. layoutPhoneTrack
 * gives each stage head a top and each stop the height of its row's centre, and both rows and road
 * use these, so a mark lands on the road beside its text. There is no hover here: a press opens a
 * card under the stop, and one id in state says which. The keys walk the stops through the props
 * from useStopKeys, which end up on each row's button.
 */
import { type ComponentProps, type MouseEvent, useMemo, useState } from 'react'
import { plural } from '../../../model/words'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { STEP_LOOKS } from '../step-looks'
import { Road } from './road'
import { StageNumber } from './stage-number'
import { StopCard } from './stop-card'
import { HerePill, StopMark } from './stop-mark'
import {
  finishedStretches,
  layoutPhoneTrack,
  PHONE_ROW,
  phoneRoad,
  phoneRoadX,
  startingStop,
} from './track-layout'
import { isAhead, type TrackNode, type TrackProps } from './track-node'
import { useStopKeys } from './use-stop-keys'

/** On phones the road runs down beside a list. */
export function PhoneTrack({ stages, nodes, label, onOpen, preview = false }: TrackProps) {
  // A stop's at is the middle of its row, so the row is placed PHONE_ROW / 2 = 36px higher. A new
  // size for the row must come from that constant, or marks and road part.
  const { heads, stops, height } = useMemo(() => layoutPhoneTrack({ stages, nodes }), [stages, nodes])
  // The id of the stop whose card is open; a single value, so opening one closes another.
  const [open, setOpen] = useState<string>()
  // A preview has nobody on the road, so no stop is named as the start.
  const propsOf = useStopKeys(
    stops.map(({ node }) => node.id),
    preview ? undefined : startingStop(nodes)?.id,
  )
  // Browsers give a click made by key a detail of 0, while pointer clicks count from 1. So a tap
  // on an open stop closes its card, but Enter on it calls onOpen. A stop with neither action nor
  // note has no card to open, and pressing it still closes the one that was open elsewhere.
  const press = (node: TrackNode) => (event: MouseEvent) => {
    // by key, a second press does what the card's button does
    if (open === node.id && event.detail === 0) onOpen?.(node)
    else setOpen(open !== node.id && (node.action || node.note) ? node.id : undefined)
  }
  return (
    <div role="group" aria-label={label} data-tour="track" className="relative" style={{ height }}>
      <Road
        width={64}
        height={height}
        pointsOf={phoneRoad}
        end={height}
        stretches={finishedStretches(preview ? [] : stops, height)}
        bands={{ edge: 20, surface: 16, gap: 10 }}
        time={{ road: 1, stretch: 0.6, from: 0.7, each: 0.06 }}
      />
      {heads.map(({ id, t, count, top }, index) => (
        <p
          key={id}
          className="absolute right-0 left-17 flex h-12 items-center gap-2 font-semibold text-sm"
          style={{ top }}
        >
          <StageNumber n={index + 1} />
          <span className="min-w-0 grow truncate">{t}</span>
          <span className="num shrink-0 font-normal text-muted text-xs">
            {count ? plural(count, 'step') : 'none for you'}
          </span>
        </p>
      ))}
      {stops.map(({ node, at }, place) => (
        <div
          key={node.id}
          className={mergeClasses('absolute inset-x-0', open === node.id && 'z-10')}
          style={{ top: at - PHONE_ROW / 2 }}
        >
          <PhoneStop
            node={node}
            roadX={phoneRoadX(at)}
            delay={Math.min(0.9, 0.2 + place * 0.03)}
            {...propsOf(node.id)}
            aria-expanded={node.action || node.note ? open === node.id : undefined}
            onClick={press(node)}
          />
          {open === node.id && (
            <div className="vkx-pop absolute top-[66px] right-2 left-16 rounded-lg border border-line bg-card p-3 shadow-float">
              <StopCard node={node} onOpen={onOpen} />
            </div>
          )}
        </div>
      ))}
    </div>
  )
}

/**
 * Whatever else a button takes passes through to it, which is how the key handling, aria-expanded
 * and the click arrive.
 */
interface PhoneStopProps extends ComponentProps<'button'> {
  node: TrackNode
  /**
   * The road's x at this row's height, in px from the left edge; phoneRoadX keeps it between 20
   * and 44.
   */
  roadX: number
  /** seconds until it comes in */
  delay: number
}

/**
 * The rest is spread first, so the row's own type, aria-current, class and style cannot be
 * replaced by a caller.
 */
function PhoneStop({ node, roadX, delay, ...rest }: PhoneStopProps) {
  const { title, state, gate, gateLabel, who, due } = node
  // The mark is pushed right by roadX less half of this, so its centre meets the road. For a
  // checkpoint that is between 20 - 19 = 1px and 44 - 19 = 25px, so the mark never sticks out on
  // the left, and its right edge ends at 63px at most, inside the strip.
  const size = gate ? 38 : 34
  // Needs a capital letter, since JSX takes a lowercase name for an HTML tag.
  const Flag = STEP_LOOKS.gate.icon
  return (
    <button
      {...rest}
      type="button"
      aria-current={state === 'current' ? 'step' : undefined}
      className="no-hit flex w-full animate-[track-slide_0.3s_backwards] items-center rounded-md text-left"
      style={{ height: PHONE_ROW, animationDelay: `${delay}s` }}
    >
      <span className="flex w-17 shrink-0">
        <span style={{ marginLeft: roadX - size / 2 }}>
          <StopMark node={node} size={size} />
        </span>
      </span>
      <span className="min-w-0 grow">
        <OutsideText
          className={mergeClasses(
            'line-clamp-3 font-medium text-sm leading-4.5',
            isAhead(node) && 'text-muted',
          )}
        >
          {title}
        </OutsideText>
        <span className="flex items-center gap-1.5 overflow-hidden whitespace-nowrap text-muted text-xs">
          {state === 'current' && <HerePill />}
          {gate && (
            <span className="flex items-center gap-1 text-violet-ink">
              <Flag aria-hidden="true" className="size-3.5" />
              {gateLabel || 'Checkpoint'}
            </span>
          )}
          <MetaLine items={[who, due]} className="truncate text-xs" />
        </span>
      </span>
    </button>
  )
}
