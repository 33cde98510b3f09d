/*
 * Draws a step as a card and knows nothing of sorting: the handle, the menu and the pointer events
 * are passed in, so the same card serves in a column and under the pointer. A step of kind `gate`
 * becomes a checkpoint, with what it opens and who signs it; others show their owner and a row of
 * chips. The title is a button whose `after` layer covers the whole card, so other controls on it
 * must be raised above that layer.
 */
import { Clock } from 'lucide-react'
import type { PointerEvent, ReactNode } from 'react'
import type { JourneyStep } from '../../../../model/journeys/journey'
import type { JourneysAnswer } from '../../../../model/journeys/methods'
import { stepDueText } from '../../../../model/journeys/step-words'
import {
  type OwnerLetter,
  ownerLabel,
  REVIEWER_CHOICES,
  STEP_KINDS,
  stepKindOf,
  unlockLabel,
} from '../../../../model/journeys/vocabulary'
import { Badge } from '../../../ui/badge'
import { mergeClasses } from '../../../ui/merge-classes'
import { TONES, type Tone } from '../../../ui/tones'
import { KindIcon } from '../../../ui/workplace/palette'
import { stepLook } from '../step-kinds'
import { LegalChip } from './legal-chip'

interface StepCardProps {
  step: JourneyStep
  courses: JourneysAnswer['courses']
  /** a step for everybody, among those of a role */
  isShared?: boolean
  /** the card under the pointer waits for it */
  isAwaited?: boolean
  /** it follows the pointer */
  isLifted?: boolean
  /** what it's dragged by, in place of the icon of its kind */
  handle?: ReactNode
  menu?: ReactNode
  isOpen?: boolean
  /**
   * Left out for a card that can't be opened, such as the lifted one; its title button then leaves
   * the tab order.
   */
  onOpen?(): void
  /**
   * Set on the title button, whose layer covers the card. The handle and the menu stand beside
   * that button, so a press on them doesn't come through here.
   */
  onPointerDown?(event: PointerEvent): void
}

/**
 * `state` gathers the flags that alter the look. They may be combined: a shared step can be open
 * as well.
 */
export function StepCard({ step, courses, handle, menu, onOpen, onPointerDown, ...state }: StepCardProps) {
  const { t, count } = step
  const kind = stepKindOf(step)
  const isCheckpoint = kind === 'gate'
  const { label } = STEP_KINDS[kind]
  // A `count` of 3 adds "×3" after the label and 0 adds nothing; a checkpoint leaves it out. On
  // small screens the kind's label is kept for screen readers alone, except on a checkpoint.
  return (
    <div
      className={mergeClasses(
        'group relative rounded-md border border-line bg-card p-2.5',
        isCheckpoint && 'border-2 border-violet/35',
        !t && 'border-line-strong border-dashed',
        state.isShared && 'bg-transparent text-muted [&_svg]:opacity-60',
        state.isOpen && 'border-violet ring-3 ring-violet/20',
        state.isAwaited && 'ring-2 ring-violet',
        state.isLifted && 'rotate-2 shadow-float',
        state.isLifted && !isCheckpoint && 'w-66',
      )}
    >
      <div className="flex items-center gap-1.5">
        {handle || <KindIcon {...stepLook(kind)} />}
        <span className="min-w-0 grow truncate text-muted text-xs">
          <span className={isCheckpoint ? undefined : 'max-sm:sr-only'}>{label}</span>
          {!isCheckpoint && count > 0 && ` ×${count}`}
        </span>
        {!isCheckpoint && <OwnerChip step={step} />}
        {menu}
      </div>
      <button
        type="button"
        data-focus={step.key}
        aria-label={nameOf(step, isCheckpoint, label)}
        tabIndex={onOpen ? undefined : -1}
        onClick={onOpen}
        onPointerDown={onPointerDown}
        className="mt-1.5 w-full text-left after:absolute after:inset-0 after:rounded-md"
      >
        <span className={mergeClasses('line-clamp-3 text-sm', !t && 'text-muted')}>
          {t || (isCheckpoint ? 'Untitled checkpoint' : 'Name this step')}
        </span>
      </button>
      {isCheckpoint ? (
        <p className="mt-1.5 text-muted text-xs">
          Opens: {unlockLabel(step.gate, step.unlocks)}
          <br />
          Signed by {reviewerLabel(step)}
        </p>
      ) : (
        <Chips step={step} courses={courses} isShared={state.isShared} />
      )}
    </div>
  )
}

function Chips({ step, courses, isShared }: Pick<StepCardProps, 'step' | 'courses' | 'isShared'>) {
  const { owner, review, course, optional } = step
  // Undefined in two cases: the step names no course, or it names one that isn't in the list. The
  // badges tell them apart by testing `course` as well, and the second case reads "Course
  // missing".
  const linked = courses.find(({ id }) => id === course)
  // The reviewer's badge needs owner `J`, a review and no course. With a course the course badge
  // takes its place, and any status but `Published` counts as a draft.
  return (
    <div className="mt-2 flex flex-wrap gap-1">
      <Badge>
        <Clock aria-hidden="true" />
        {stepDueText(step)}
      </Badge>
      {owner === 'J' && review && !course && <Badge>{reviewerLabel(step)} checks</Badge>}
      {course && !linked && <Badge tone="warn">Course missing</Badge>}
      {linked && <Badge>{linked.status === 'Published' ? 'Course' : 'Draft course'}</Badge>}
      <LegalChip step={step} />
      {isShared && <Badge>Everyone</Badge>}
      {optional && <Badge>Optional</Badge>}
    </div>
  )
}

/**
 * Typed by `OwnerLetter`, so a letter added there won't compile until it has a tone here.
 */
const OWNER_TONES: Record<OwnerLetter, Tone> = {
  ...{ J: 'violet', M: 'good', A: 'warn', B: 'info', O: 'info', Sys: 'neutral' },
}

function OwnerChip({ step: { owner, ownerLabel: own } }: Pick<StepCardProps, 'step'>) {
  // The step's own wording comes before the general label. An own label of "Buddy" gives a circle
  // with "B" and the name "Buddy" beside it.
  const name = own || ownerLabel(owner)
  // An owner with no tone of its own takes the one of `J`. The circle is hidden from screen
  // readers, as its letter merely repeats the start of the name.
  return (
    <span
      title={`Done by: ${ownerLabel(owner, own)}`}
      className="flex min-w-0 max-w-[55%] shrink-0 items-center gap-1 text-muted text-xs"
    >
      <span
        aria-hidden="true"
        className={mergeClasses(
          'grid size-5 shrink-0 place-items-center rounded-full font-medium text-2xs',
          TONES[OWNER_TONES[owner] ?? OWNER_TONES.J],
        )}
      >
        {name[0]}
      </span>
      <span className="truncate">{name}</span>
    </span>
  )
}

/**
 * A reviewer that isn't among the choices is shown as `M`, so the text never reads "undefined".
 */
const reviewerLabel = ({ reviewer }: JourneyStep) => REVIEWER_CHOICES[reviewer] ?? REVIEWER_CHOICES.M

/**
 * The spoken name of the title button. An `aria-label` replaces the button's text, so the title is
 * repeated here, and the kind, owner and due time are added because they stand outside the button.
 */
function nameOf(step: JourneyStep, isCheckpoint: boolean, label: string) {
  const name = `${label}: ${step.t || 'untitled'}`
  return isCheckpoint ? name : `${name}. ${ownerLabel(step.owner)}. ${stepDueText(step)}.`
}
