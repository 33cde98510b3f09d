/*
 * Edits the list of criteria that reviewers score by: adding, renaming, removing and dragging into
 * order. The list belongs to the caller; each action builds a new array and passes it to onChange,
 * leaving the old one untouched. Sorting goes by criterion id, which is translated to a position
 * when a drag ends or is announced.
 */
import { closestCenter, DndContext } from '@dnd-kit/core'
import { arrayMove, SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable'
import { Plus } from 'lucide-react'
import type { RubricCriterion } from '../../../../model/hiring/job'
import { SUGGESTED_CRITERIA } from '../../../../model/hiring/suggested-criteria'
import { randomId } from '../../../../model/training/blocks'
import { normText } from '../../../../model/words'
import { Button } from '../../../ui/button'
import { InfoTip } from '../../../ui/info-tip'
import { announcements, useSortSensors } from '../../../ui/sorting'
import { RubricCriterionCard } from './rubric-criterion-card'

/**
 * Reaching it hides the add buttons. A list that is already longer is still shown and can be
 * edited.
 */
const MOST = 8

interface RubricProps {
  criteria: RubricCriterion[]
  /**
   * Called with the full list in its new order.
   */
  onChange(criteria: RubricCriterion[]): void
}

/** The lines on which every reviewer scores from 1 to 5, in the order in which they see them. */
export function Rubric({ criteria, onChange }: RubricProps) {
  const sensors = useSortSensors(6)
  // Gives -1 for an id that isn't in the list; the announcement then says "this criterion".
  const placeOf = (id: unknown) => criteria.findIndex(one => one.id === id)
  // New criteria go to the end with an id of their own. Suggestions pass through here too, so the
  // same one can be added in several jobs without sharing an id.
  const add = (criterion: Omit<RubricCriterion, 'id'>) =>
    onChange([...criteria, { ...criterion, id: randomId('c') }])
  // Suggestions already in the list are left out, compared by normalised name, and the first three
  // of the rest are offered. Renaming or removing a criterion can bring its suggestion back.
  const suggested = SUGGESTED_CRITERIA.filter(
    ({ t }) => !criteria.some(one => normText(one.t) === normText(t)),
  ).slice(0, 3)
  // A drop outside every row has no target and changes nothing. Removal is offered while there are
  // at least two criteria, so one remains. A blank criterion starts with three empty anchors, one
  // for each text field on its card.
  return (
    <section data-tour="hr-rubric" className="grid gap-3">
      <header className="flex items-center gap-1">
        <h2 className="font-semibold text-base">Rubric</h2>
        <InfoTip label="About the rubric">
          Each reviewer scores every criterion from 1 to 5. The words under 1, 3 and 5 keep scores consistent
          across reviewers. Three to five criteria work best.
        </InfoTip>
        <span className="num ml-auto text-compact text-muted">{criteria.length} criteria</span>
      </header>
      <DndContext
        sensors={sensors}
        collisionDetection={closestCenter}
        accessibility={{ announcements: announcements(id => criteria[placeOf(id)]?.t || 'this criterion') }}
        onDragEnd={({ active, over }) =>
          over && onChange(arrayMove(criteria, placeOf(active.id), placeOf(over.id)))
        }
      >
        <SortableContext items={criteria} strategy={verticalListSortingStrategy}>
          <ol className="grid gap-3">
            {criteria.map((criterion, at) => (
              <RubricCriterionCard
                key={criterion.id}
                criterion={criterion}
                place={at + 1}
                onChange={next => onChange(criteria.with(at, next))}
                onRemove={criteria.length > 1 ? () => onChange(criteria.toSpliced(at, 1)) : undefined}
              />
            ))}
          </ol>
        </SortableContext>
      </DndContext>
      {criteria.length < MOST && (
        <div className="flex flex-wrap gap-2">
          <Button
            variant="outline"
            className="border-dashed"
            onClick={() => add({ t: '', anchors: ['', '', ''] })}
          >
            <Plus />
            Add a criterion
          </Button>
          {suggested.map(criterion => (
            <Button key={criterion.t} variant="ghost" onClick={() => add(criterion)}>
              <Plus />
              {criterion.t}
            </Button>
          ))}
        </div>
      )}
    </section>
  )
}
