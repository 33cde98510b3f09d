/*
 * Draws the top of a stage's column: its number, name, hint, step count, guide button and menu.
 * What is merely shown changes through `show`, while moving, adding and deleting stages go to the
 * builder's own methods. Renaming sets `view.renamed`, upon which the column puts the naming form
 * here. Focus then travels from the closing menu to the form's field, and back to the menu's
 * trigger by its `data-focus` once the form is gone.
 */
import { BookOpen, Ellipsis } from 'lucide-react'
import type { ComponentProps } from 'react'
import type { JourneyStage } from '../../../../model/journeys/journey'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { focusByKey } from '../../../ui/focus-restore'
import { mergeClasses } from '../../../ui/merge-classes'
import { ICON_BUTTON } from '../../../ui/toolbar'
import type { JourneyBuilder } from '../use-journey-builder'
import { nameKey } from './stage-naming'

interface StageHeadProps {
  stage: JourneyStage
  /**
   * Counted from 0: the stage at 0 is shown as 1, and is the one that can't move left.
   */
  at: number
  /** steps on the screen */
  count: number
  builder: JourneyBuilder
  /** what makes its number the place to drag it by */
  handle: ComponentProps<'button'>
}

/**
 * Shared by the drag button and the plain number, so a stage looks alike whether or not it can be
 * moved.
 */
const NUMBER =
  'num grid size-7 shrink-0 place-items-center rounded-full bg-violet-soft font-semibold text-compact text-violet-ink'

export function StageHead({ stage, at, count, builder, handle }: StageHeadProps) {
  const { id, t, hint } = stage
  const { canDesign, show } = builder
  // The tour's `jb-stage-head` mark goes on the first stage alone, as 0 is the one falsy `at`. A
  // double click on the name starts renaming too, if the person can design.
  return (
    <div data-tour={`stg-${id}-head`}>
      <header data-tour={at ? undefined : 'jb-stage-head'} className="flex items-start gap-2">
        {canDesign ? (
          <button
            type="button"
            {...handle}
            aria-label={`Drag to move stage ${t}`}
            // drawn by the style: as text it would belong to the button's name
            data-number={at + 1}
            className={mergeClasses(NUMBER, 'hit cursor-grab touch-none before:content-[attr(data-number)]')}
          />
        ) : (
          <span className={NUMBER}>{at + 1}</span>
        )}
        <div className="min-w-0 grow pt-1">
          <h2
            title={t}
            onDoubleClick={() => canDesign && show({ renamed: id })}
            className="line-clamp-2 font-semibold text-sm"
          >
            {t}
          </h2>
          {hint && <p className="truncate text-muted text-xs">{hint}</p>}
        </div>
        <span className="num pt-1 text-compact text-muted">{count}</span>
        <button
          type="button"
          aria-label={`Guide for ${t}`}
          title="Guide for this stage"
          className={`${ICON_BUTTON} -mx-1 -my-1`}
          onClick={() => show({ guided: id })}
        >
          <BookOpen />
        </button>
        {canDesign && <StageMenu stage={stage} at={at} builder={builder} />}
      </header>
    </div>
  )
}

function StageMenu({ stage, at, builder }: Pick<StageHeadProps, 'stage' | 'at' | 'builder'>) {
  const { draft, view, show, moveStage, addStage, deleteStage } = builder
  const { id, t } = stage
  // Stages in the whole draft, not steps. With 3 stages, the one at 2 can't move right. With a
  // single stage both moves and the deletion are disabled, so the menu can't leave a journey
  // without stages.
  const count = draft.stages.length
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        data-focus={id}
        aria-label={`Stage options: ${t}`}
        className={`${ICON_BUTTON} -my-1 -mr-1`}
      >
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent
        align="end"
        onCloseAutoFocus={event => {
          // The menu closed for some other reason, so its usual return of focus to the trigger may
          // go ahead.
          if (!view.renamed) return
          // Otherwise the menu would give focus to its trigger, taking it from the name field that
          // is replacing this head.
          event.preventDefault()
          // The field belongs to another component, so it is found by its `data-focus`: stage `s1`
          // gives `name:s1`, the key the naming form sets on it.
          focusByKey(nameKey(view.renamed))
        }}
      >
        <DropdownMenuItem onSelect={() => show({ renamed: id })}>Rename</DropdownMenuItem>
        <DropdownMenuItem disabled={at === 0} onSelect={() => moveStage(id, -1)}>
          Move left
        </DropdownMenuItem>
        <DropdownMenuItem disabled={at === count - 1} onSelect={() => moveStage(id, 1)}>
          Move right
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => addStage(id)}>Add a stage after</DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem disabled={count === 1} className="text-bad" onSelect={() => deleteStage(stage)}>
          Delete stage
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
