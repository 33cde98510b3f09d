/*
 * Tells the details of one stop, for the hover card on the wide track and the pop-up on the phone.
 * It keeps no state, and its button hands the node back through onOpen.
 */
import { ArrowRight } from 'lucide-react'
import { Button } from '../../ui/button'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { CHECKPOINT_LOOK, STEP_LOOKS } from '../step-looks'
import { STOP_STATE_WORDS, type TrackNode, type TrackProps } from './track-node'

/** What there is to know of a stop. */
export function StopCard({ node, onOpen }: { node: TrackNode; onOpen: TrackProps['onOpen'] }) {
  // Gate, note and action each add a line only when present. A checkpoint without a gateLabel gets
  // no "Opens" line here, and an action without an onOpen shows no button.
  const { title, who, due, state, gate, gateLabel, note, action } = node
  // The same icon that marks a checkpoint on the road, so card and mark match.
  const Flag = STEP_LOOKS.gate.icon
  return (
    <div className="grid justify-items-start gap-1.5">
      <p className="font-semibold text-sm">{title}</p>
      <MetaLine items={[who, due, STOP_STATE_WORDS[state]]} />
      {gate && gateLabel && (
        <span
          className={mergeClasses(
            'inline-flex items-center gap-1 rounded-sm px-2 py-0.5 font-medium text-xs',
            CHECKPOINT_LOOK,
          )}
        >
          <Flag aria-hidden="true" className="size-3.5 shrink-0" />
          Opens {gateLabel}
        </span>
      )}
      {note && <p className="text-compact text-warn">{note}</p>}
      {action && onOpen && (
        // the stop itself does the same by key
        <Button size="sm" variant="outline" tabIndex={-1} className="mt-1" onClick={() => onOpen(node)}>
          {action} <ArrowRight aria-hidden="true" />
        </Button>
      )}
    </div>
  )
}
