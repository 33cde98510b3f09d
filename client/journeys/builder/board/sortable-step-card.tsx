/*
 * Makes a step's card sortable, and gives it a drag handle and a menu for those who can design.
 * The component is memoised, so it doesn't take the builder as a prop: its actions pass a function
 * to `act`, which calls it with the builder of that moment. The sorting hook's `item` props go on
 * the list entry, while its `handle` props go to the grip and, for a mouse, to the card's body.
 */
import { Ellipsis, GripVertical } from 'lucide-react'
import { type ComponentProps, memo } from 'react'
import type { JourneyStage, JourneyStep } from '../../../../model/journeys/journey'
import type { JourneysAnswer } from '../../../../model/journeys/methods'
import { type StepKind, stepKindOf } from '../../../../model/journeys/vocabulary'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { mergeClasses } from '../../../ui/merge-classes'
import { useSorted } from '../../../ui/sorting'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { KindIcon } from '../../../ui/workplace/palette'
import { stepLook } from '../step-kinds'
import type { JourneyBuilder } from '../use-journey-builder'
import { StepCard } from './step-card'
import { cardId } from './use-board-drag'

interface SortableStepCardProps {
  step: JourneyStep
  /**
   * Compared by identity, like `courses` and `step`: a new array with the same contents redraws
   * each card that gets it.
   */
  stages: JourneyStage[]
  courses: JourneysAnswer['courses']
  canDesign: boolean
  isShared: boolean
  /**
   * A plain answer for this card, not the key of the open step. When step A closes and step B
   * opens, this prop changes for those two, and the others can skip the redraw.
   */
  isOpen: boolean
  isAwaited: boolean
  tour: string | undefined
  /**
   * Gets the step's key as the pointer enters and an empty string as it leaves. It has to stay the
   * same function between renders too, or the memo is lost.
   */
  onHover(key: string): void
  /** always the same function, which hands over the builder as it is by then */
  act(work: (builder: JourneyBuilder) => void): void
}

/** Drawn anew for its own changes alone: a journey can have hundreds, and somebody types beside them. */
export const SortableStepCard = memo(function SortableStepCard({
  step,
  stages,
  canDesign,
  tour,
  onHover,
  act,
  ...look
}: SortableStepCardProps) {
  // `cardId` adds the prefix by which the board tells cards from stages, so the id here must be
  // made the same way as those in the column's list.
  const { item, handle, isDragging } = useSorted({
    id: cardId(step.key),
    disabled: !canDesign,
  })
  // The entry keeps its place at 30% opacity while it is dragged. Without the right to design,
  // `handle` and `menu` are false, and the card falls back to its plain icon.
  return (
    <li
      {...item}
      data-item=""
      data-tour={tour}
      onPointerEnter={() => onHover(step.key)}
      onPointerLeave={() => onHover('')}
      className={mergeClasses('vkx-fade-in', isDragging && 'opacity-30')}
    >
      <StepCard
        {...look}
        step={step}
        onOpen={() =>
          act(({ show, guide }) => {
            // `show` and `guide` come from the argument, not from a prop, so a card that hasn't
            // been redrawn for a while still works on the current builder.
            show({ openStep: step.key })
            guide.tick('open')
          })
        }
        // a finger scrolls the stage, and drags by the handle alone
        onPointerDown={event => event.pointerType === 'mouse' && handle.onPointerDown?.(event)}
        handle={canDesign && <DragHandle kind={stepKindOf(step)} {...handle} />}
        menu={canDesign && <StepMenu step={step} stages={stages} act={act} />}
      />
    </li>
  )
})

/** The icon of its kind, which shows a grip while the pointer is over the card. */
const DragHandle = ({ kind, ...rest }: ComponentProps<'button'> & { kind: StepKind }) => (
  <button
    {...rest}
    type="button"
    aria-label="Drag to move"
    title="Drag to move"
    className="hit relative z-10 cursor-grab touch-none"
  >
    <KindIcon {...stepLook(kind)} />
    <span
      aria-hidden="true"
      className="absolute inset-0 grid place-items-center rounded-md bg-surface text-muted opacity-0 transition-opacity group-hover:opacity-100 pointer-coarse:hidden"
    >
      <GripVertical className="size-4" />
    </span>
  </button>
)

/**
 * The step's actions, each run through `act` for the same reason as opening. The step's present
 * stage is listed under "Move to" but disabled, so the list matches the board and a move leads
 * somewhere else.
 */
function StepMenu({ step, stages, act }: Pick<SortableStepCardProps, 'step' | 'stages' | 'act'>) {
  // The trigger's `z-10` lifts it above the layer that the card's title button stretches over the
  // whole card. Without it a click here would open the step.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        aria-label={`Step options: ${step.t || 'untitled'}`}
        className={mergeClasses(ICON_BUTTON, 'relative z-10 -mr-1.5 size-8')}
      >
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => act(({ show }) => show({ openStep: step.key }))}>
          Edit
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => act(({ copyStep }) => copyStep(step))}>Duplicate</DropdownMenuItem>
        <DropdownMenuSub>
          <DropdownMenuSubTrigger>Move to</DropdownMenuSubTrigger>
          <DropdownMenuSubContent>
            {stages.map(({ id, t }) => (
              <DropdownMenuItem
                key={id}
                disabled={id === step.stage}
                onSelect={() => act(({ moveStepTo }) => moveStepTo(step, id))}
              >
                {t}
              </DropdownMenuItem>
            ))}
          </DropdownMenuSubContent>
        </DropdownMenuSub>
        <DropdownMenuSeparator />
        <DropdownMenuItem className="text-bad" onSelect={() => act(({ deleteStep }) => deleteStep(step))}>
          Delete
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
