/*
 * Turns dnd-kit's drag events into changes of the draft. What is dragged is told from its id
 * alone: a card, a column or a palette tile. A step changes stage while it is still moving, in
 * `onDragOver`, and gets its final place in `onDragEnd`; stages and tiles wait for the drop.
 * `dragged` holds the id in between, and what the board shows as lifted is derived from it.
 */
import type { DndContextProps, UniqueIdentifier } from '@dnd-kit/core'
import { useReducedMotion } from 'motion/react'
import { useState } from 'react'
import { STEP_KINDS, type StepKind } from '../../../../model/journeys/vocabulary'
import { announcements, DROP, useSortSensors } from '../../../ui/sorting'
import { boardCollision, columnIn } from '../../../ui/workplace/board-drag'
import { kindOfTile } from '../../../ui/workplace/palette'
import { dragStepInto, dropStepOn } from '../change-steps'
import type { JourneyBuilder } from '../use-journey-builder'

/**
 * Keeps cards apart from columns and tiles, which share one drag context: `c:abc` gives `abc`, and
 * an id without the prefix gives undefined.
 */
const CARD = 'c:'
export const cardId = (step: string) => CARD + step
const cardIn = (id?: UniqueIdentifier) =>
  String(id).startsWith(CARD) ? String(id).slice(CARD.length) : undefined

/** Stages change places, steps go from stage to stage, and tiles become steps where they are dropped. */
export function useBoardDrag({ draft, change, addStep, dropStageOn, guide }: JourneyBuilder) {
  const { stages, tasks } = draft
  const [dragged, setDragged] = useState<UniqueIdentifier>()
  const still = useReducedMotion()
  const stepAt = (id?: UniqueIdentifier) => tasks.find(({ key }) => key === cardIn(id))
  // The pointer may be over a column or over a card in it, and both lead to the same stage: a card
  // by way of its step.
  const stageAt = (id?: UniqueIdentifier) =>
    stages.find(stage => stage.id === (columnIn(id) ?? stepAt(id)?.stage))
  const kindAt = (id?: UniqueIdentifier) => kindOfTile(id) as StepKind | undefined

  const nameOf = (id: UniqueIdentifier) => {
    const kind = kindAt(id)
    if (kind) return STEP_KINDS[kind].label
    return (cardIn(id) ? stepAt(id) : stageAt(id))?.t || 'the untitled step'
  }
  const dragging: DndContextProps = {
    sensors: useSortSensors(6),
    collisionDetection: boardCollision,
    // the board runs on only close to its edges: what lies there can be reached as well
    autoScroll: { threshold: { x: 0.08, y: 0.15 } },
    accessibility: { announcements: announcements(nameOf) },
    onDragStart: ({ active }) => setDragged(active.id),
    onDragCancel: () => setDragged(undefined),
    // a step enters another stage as soon as it is over it
    onDragOver({ active, over }) {
      const step = stepAt(active.id)
      const to = stageAt(over?.id)
      // Skipped within the step's own stage, so the draft isn't changed again with each card
      // passed there.
      if (step && to && step.stage !== to.id)
        change(now => ({ tasks: dragStepInto(now, step.key, to.id, cardIn(over?.id)) }))
    },
    onDragEnd({ active, over }) {
      setDragged(undefined)
      const to = stageAt(over?.id)
      if (!over || !to) return
      const kind = kindAt(active.id)
      // Dropped on a card, a tile passes that card's key along; dropped on the column itself, it
      // passes undefined.
      if (kind) return addStep(kind, to.id, cardIn(over.id))
      const [step, stage] = [cardIn(active.id), columnIn(active.id)]
      if (stage && stage !== to.id) return dropStageOn(stage, to.id)
      if (!step) return
      // Over a column instead of a card there is no other key, so the step's own stands in. `now`
      // is the draft at the time of the change, which by then includes the move to this stage.
      change(now => ({ tasks: dropStepOn(now.tasks, step, cardIn(over.id) ?? step) }))
      guide.tick('drag')
    },
  }
  // A tile counts as a step here: anything dragged that isn't a column does. An `id` of undefined
  // finds nothing, so all of `lifted` is undefined between drags.
  return {
    dragging,
    isDraggingStep: dragged !== undefined && !columnIn(dragged),
    lifted: {
      kind: kindAt(dragged),
      step: stepAt(dragged),
      stage: columnIn(dragged) ? stageAt(dragged) : undefined,
    },
    dropAnimation: still ? null : DROP,
  }
}
