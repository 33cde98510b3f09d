/*
 * Draws an applicant's card from layers: the face at the bottom, a button over all of it that
 * opens the application, and a tick box on top. The card itself takes the drag, by pointer or
 * keyboard, when its column allows it. Because the layers share one area, the button and the tick
 * box stop the events that the card would otherwise take as the start of a drag. The face, the
 * button, the tick box and the held mark are exported so that other views can reuse them.
 */
import { useDraggable } from '@dnd-kit/core'
import { Pause } from 'lucide-react'
import { APPLICANT_SOURCES, type Application, shownName } from '../../../model/hiring/application'
import { scoreOutOfFive } from '../../../model/hiring/scores'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { Badge } from '../../ui/badge'
import { Checkbox } from '../../ui/checkbox'
import { mergeClasses } from '../../ui/merge-classes'
import { CandidateAvatar } from '../kit/candidate-avatar'
import { FlagCount } from '../kit/flag-count'
import { relativeDay } from '../kit/relative-day'
import { ScoreBar } from '../kit/score-bar'
import { SourceBadge } from '../kit/source-badge'
import type { Ticks } from './use-ticks'

interface CandidateCardProps {
  application: Application
  ticks: Ticks
  /**
   * Settled by the column: the board has to allow dragging and so does this application.
   */
  canDrag: boolean
}

export function CandidateCard({ application, ticks, canDrag }: CandidateCardProps) {
  const { id } = application
  // The application travels as drag data, and the board reads it back when the drag starts and
  // ends.
  const { setNodeRef, listeners, isDragging } = useDraggable({ id, data: application, disabled: !canDrag })
  const isTicked = ticks.ticked.has(id)
  // The listeners, the role, the tab stop and the label go on together, so a card that cannot be
  // moved is no extra stop for the keyboard. The tick box is hidden until hover or focus, but
  // stays visible on touch screens and on every card once anything is ticked.
  return (
    <div
      ref={setNodeRef}
      {...(canDrag && {
        ...listeners,
        role: 'group',
        tabIndex: 0,
        'aria-label': `Move ${shownName(application)}: press Space, then the arrow keys`,
      })}
      className={mergeClasses(
        'group vkx-fade-in relative rounded-md border border-line bg-card transition-shadow hover:shadow-raised',
        canDrag && 'cursor-grab touch-manipulation',
        isTicked && 'border-violet ring-1 ring-violet',
        isDragging && 'opacity-40',
      )}
    >
      <div className="p-3">
        <CardFace application={application} />
      </div>
      <OpenButton application={application} />
      <TickBox
        application={application}
        ticks={ticks}
        className={mergeClasses(
          'absolute top-3 right-3 opacity-0 focus-visible:opacity-100 group-focus-within:opacity-100 group-hover:opacity-100 pointer-coarse:opacity-100',
          ticks.ticked.size > 0 && 'opacity-100',
        )}
      />
    </div>
  )
}

/** Lies over what shows the application, so that all of it opens it. */
export function OpenButton({ application }: { application: Application }) {
  // Being absolutely positioned, the button fills its nearest positioned ancestor, so whoever uses
  // it needs a relative wrapper. Pointer presses are let through, so a drag can still begin on it.
  const { go } = useApp()
  const { id } = application
  return (
    <button
      type="button"
      aria-label={`Open ${shownName(application)}`}
      {...peekLink('hiring.candidate', { id })}
      // the keys of a card around it are for moving that
      onKeyDown={event => event.stopPropagation()}
      onClick={() => go('hiring.candidate', { id })}
      className="no-hit absolute inset-0 rounded-md"
    />
  )
}

/**
 * In a card it has to come after the open button, or that would lie over it and take its clicks.
 * Pointer and key presses stop here, so that ticking with Space does not pick the card up.
 */
export function TickBox({
  application,
  ticks,
  className,
}: {
  application: Application
  ticks: Ticks
  className?: string
}) {
  // A blind application is labelled by its id, which keeps the name from screen readers as well.
  const { id, name, blind } = application
  return (
    <Checkbox
      aria-label={`Tick ${blind ? id : name}`}
      checked={ticks.ticked.has(id)}
      onCheckedChange={() => ticks.toggle(application)}
      onPointerDown={event => event.stopPropagation()}
      onKeyDown={event => event.stopPropagation()}
      className={className}
    />
  )
}

/**
 * Has no buttons or drag hooks, so the board can draw it a second time as the copy under the
 * pointer. The row of marks is left out when it would be empty, as it would still take up a gap in
 * the grid. A review score of 0 counts as a score; null does not.
 */
export function CardFace({ application }: { application: Application }) {
  const { id, name, blind, jobTitle, held, flags, autoScore, reviewScore, source } = application
  return (
    <span className="grid gap-2.5">
      <span className="flex items-center gap-2 pr-6">
        <CandidateAvatar id={id} name={name} blind={blind} sub={jobTitle} />
      </span>
      {(held || flags > 0 || reviewScore !== null) && (
        <span className="flex flex-wrap items-center gap-1.5">
          <HeldMark held={held} />
          <FlagCount n={flags} />
          {reviewScore !== null && <Badge>{scoreOutOfFive(reviewScore)}</Badge>}
        </span>
      )}
      <ScoreBar value={autoScore} label="Auto score" />
      <span className="flex items-center gap-1.5 text-compact text-muted">
        <SourceBadge source={source} size={16} />
        <span className="truncate">{APPLICANT_SOURCES[source].label}</span>
        <span className="ml-auto shrink-0">{whereOrWhen(application)}</span>
      </span>
      {application.knockedOut && <span className="text-bad text-compact">Didn't meet a must-have</span>}
    </span>
  )
}

/**
 * Gives false when not held, which React renders as nothing.
 */
export const HeldMark = ({ held }: { held: boolean }) =>
  held && (
    <Badge tone="warn">
      <Pause aria-hidden="true" />
      On hold
    </Badge>
  )

/**
 * An application still being filled in shows its stage. Others show the day they were sent, or the
 * day they were started if no sending time is set.
 */
const whereOrWhen = ({ status, stage, submittedAt, startedAt }: Application) =>
  status === 'started' ? stage : relativeDay(submittedAt || startedAt)
