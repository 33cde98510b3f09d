/*
 * Holds the looks shared by both tracks: the mark of a stop and the pill at the current one. A
 * mark gets its look from the state first; only a plain stop is coloured by its tone or as a
 * checkpoint. The caller sets the size, and the icon scales with it.
 */
import { Check, Hourglass, Lock, type LucideIcon, Wrench } from 'lucide-react'
import type { ComponentProps } from 'react'
import { mergeClasses } from '../../ui/merge-classes'
import { TONES } from '../../ui/tones'
import { CHECKPOINT_LOOK, STEP_LOOKS } from '../step-looks'
import type { StopState, TrackNode } from './track-node'

/** How a stop looks on the road; checkpoints have corners. */
export function StopMark({ node, size }: { node: TrackNode; size: number }) {
  const { gate, icon, state, tone } = node
  const Icon = STATE_ICONS[state] ?? (gate ? STEP_LOOKS.gate.icon : icon)
  // Used for the halo as well, so that it follows the mark's corners.
  const shape = gate ? 'rounded-[14px]' : 'rounded-full'
  return (
    <span aria-hidden="true" className="relative grid shrink-0" style={{ width: size, height: size }}>
      {state === 'current' && (
        <span
          className={mergeClasses(
            'absolute motion-safe:inset-0 motion-safe:animate-[track-halo_1.8s_ease-out_infinite] motion-safe:bg-violet',
            'motion-reduce:-inset-[7px] motion-reduce:border-4 motion-reduce:border-violet/20',
            shape,
          )}
        />
      )}
      <span
        className={mergeClasses(
          'relative grid place-items-center border [&>svg]:size-[46%]',
          shape,
          state === 'plain'
            ? gate
              ? mergeClasses('border-0', CHECKPOINT_LOOK)
              : mergeClasses('border-line-strong', TONES[tone])
            : STATE_LOOKS[state],
        )}
      >
        <Icon strokeWidth={state === 'done' ? 3 : 2} />
      </span>
    </span>
  )
}

/**
 * Partial on purpose: a state left out keeps the icon of the stop itself.
 */
const STATE_ICONS: Partial<Record<StopState, LucideIcon>> = {
  done: Check,
  waiting: Hourglass,
  fix: Wrench,
  locked: Lock,
}

/**
 * Plain is excluded because its look depends on the node. The others must all be listed, so a new
 * state fails type checking until it has a look here.
 */
const STATE_LOOKS: Record<Exclude<StopState, 'plain'>, string> = {
  done: `border-0 ${CHECKPOINT_LOOK}`,
  current: 'border-[3px] border-violet bg-card text-violet-ink',
  waiting: 'border-2 border-info bg-card text-info',
  fix: 'border-2 border-warn bg-card text-warn',
  todo: 'border-line-strong bg-surface text-muted',
  locked: 'border-line-strong bg-surface text-muted opacity-70',
}

/**
 * Classes from the caller are merged with its own instead of replacing them, which lets the wide
 * track position it while the phone leaves it in the line of text.
 */
export const HerePill = ({ className, ...rest }: ComponentProps<'span'>) => (
  <span
    {...rest}
    className={mergeClasses(
      'whitespace-nowrap rounded-full bg-violet px-2 font-medium text-2xs text-on-violet leading-5',
      className,
    )}
  >
    You are here
  </span>
)
