/*
 * Draws one stop on the wide road. Its outer box has no size of its own: it sits at the point
 * layoutTrack gave, and the mark, title, flag and pill are placed absolutely around that point, so
 * half the mark's size recurs in their offsets. The parent owns which card is open and passes that
 * in, and hovering only reports back through onCard. A click goes straight to onOpen with the
 * node, whether the card is showing or not.
 */
import type { ComponentProps } from 'react'
import { HoverCard, HoverCardContent, HoverCardTrigger } from '../../ui/hover-card'
import { mergeClasses } from '../../ui/merge-classes'
import { CHECKPOINT_LOOK } from '../step-looks'
import { StopCard } from './stop-card'
import { HerePill, StopMark } from './stop-mark'
import { ROAD_MIDDLE, type TrackStop } from './track-layout'
import { isAhead, STOP_STATE_WORDS, type TrackProps } from './track-node'

interface DesktopStopProps {
  stop: TrackStop
  /**
   * The number of stops over all stages, needed only for the spoken name.
   */
  count: number
  /**
   * The button spreads these first, so its own type, label, click, class and style win over props
   * of the same name.
   */
  buttonProps: ComponentProps<'button'>
  onOpen: TrackProps['onOpen']
  isCardOpen: boolean
  onCard(isOpen: boolean): void
}

/** A stop with its title, its flag or pill, and the card that tells more. */
export function DesktopStop({ stop, count, buttonProps, onOpen, isCardOpen, onCard }: DesktopStopProps) {
  // The entry delay grows by 0.035s a stop and stops growing at place 32, so a long journey has no
  // stop that starts later than 1.4s.
  const { node, place, x, y, label } = stop
  // Half of this is taken off left and top to centre the mark on the road: 23px for a checkpoint,
  // 20px for a step.
  const size = node.gate ? 46 : 40
  // y grows downwards, so a stop at or under the middle of the road opens its card upwards, and
  // one higher up opens it downwards.
  const isAbove = y >= ROAD_MIDDLE
  return (
    <div
      className="absolute motion-safe:animate-[track-pop_0.45s_cubic-bezier(0.34,1.56,0.64,1)_backwards]"
      style={{ left: x, top: y, animationDelay: `${0.3 + Math.min(1.1, place * 0.035)}s` }}
    >
      {node.gate && <CheckpointFlag text={node.gateLabel || 'Checkpoint'} isAhead={isAhead(node)} />}
      <HoverCard open={isCardOpen} onOpenChange={onCard} openDelay={60} closeDelay={140}>
        <HoverCardTrigger asChild>
          <button
            {...buttonProps}
            type="button"
            aria-label={stopName(stop, count)}
            aria-current={node.state === 'current' ? 'step' : undefined}
            onClick={() => onOpen?.(node)}
            className={mergeClasses(
              'hover:-translate-y-[3px] absolute transition-transform motion-reduce:translate-y-0',
              node.gate ? 'rounded-[14px]' : 'rounded-full',
            )}
            style={{ left: -size / 2, top: -size / 2 }}
          >
            <StopMark node={node} size={size} />
          </button>
        </HoverCardTrigger>
        <HoverCardContent
          side={isAbove ? 'top' : 'bottom'}
          sideOffset={cardDistance(stop, isAbove)}
          className="w-59 p-3"
        >
          <StopCard node={node} onOpen={onOpen} />
        </HoverCardContent>
      </HoverCard>
      {node.state === 'current' && (
        <HerePill
          className="-translate-x-1/2 pointer-events-none absolute left-0"
          style={{ top: -size / 2 - 30 - (node.gate ? 48 : 0) }}
        />
      )}
      <p
        aria-hidden="true"
        className={mergeClasses(
          '-translate-x-1/2 pointer-events-none absolute text-center font-medium text-xs',
          isAhead(node) && 'text-muted',
        )}
        style={{
          width: label.width,
          [label.side === 'below' ? 'top' : 'bottom']: size / 2 + 8,
        }}
      >
        <span className="line-clamp-3">{node.title}</span>
      </p>
    </div>
  )
}

/** Clear of the flag, and of the title. */
function cardDistance({ node, label }: TrackStop, isAbove: boolean) {
  // The title is in the way only if it lies on the side to which the card opens.
  const hasTitle = label.side === (isAbove ? 'above' : 'below')
  // The flag counts only upwards, because it stands above the mark. A checkpoint has its title
  // below, so its card sits 10 + 48 = 58px away when above and 10 + 50 = 60px when below.
  return 10 + (hasTitle ? 50 : 0) + (isAbove && node.gate ? 48 : 0)
}

/**
 * The visible title and flag are hidden from screen readers, so this name has to carry all that
 * they show.
 */
function stopName({ node, place, stageTitle }: TrackStop, count: number) {
  const { title, gate, state, who, due } = node
  // An empty who or due and a false gate drop out here; otherwise each would leave a lone full
  // stop in the name. With an empty due it reads "Step 1 of 2, Stage one: Sign. Done. Joiner."
  const more = [gate && 'Checkpoint', STOP_STATE_WORDS[state], who, due].filter(Boolean)
  return [`Step ${place + 1} of ${count}, ${stageTitle}: ${title}`, ...more].map(text => `${text}.`).join(' ')
}

/**
 * The pole starts 18px above the stop's point, behind the upper part of the mark. The "here" pill
 * is raised by a further 48px at a checkpoint to clear it, so a change in the flag's height also
 * concerns that offset and the one in cardDistance.
 */
const CheckpointFlag = ({ text, isAhead }: { text: string; isAhead: boolean }) => (
  <span
    aria-hidden="true"
    className="pointer-events-none absolute bottom-[18px] left-0 h-11 border-line-strong border-l-2 motion-safe:animate-[track-rise_0.4s_0.5s_backwards]"
  >
    <span
      className={mergeClasses(
        'block max-w-30 truncate rounded-r-sm px-1.5 font-medium text-2xs leading-5',
        isAhead ? 'bg-surface text-muted' : CHECKPOINT_LOOK,
      )}
    >
      {text}
    </span>
  </span>
)
