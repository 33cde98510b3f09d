/*
 * One card of the rubric: a criterion's name, a handle to drag it by, and a text for what a poor,
 * good and excellent answer looks like. The card keeps no copy of the text; each keystroke sends a
 * whole new criterion up, and the list around it decides on order and removal.
 */
import { GripVertical, X } from 'lucide-react'
import type { RubricCriterion } from '../../../../model/hiring/job'
import { ordinalColor } from '../../../ui/charts/colors'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import { mergeClasses } from '../../../ui/merge-classes'
import { useSorted } from '../../../ui/sorting'
import { ICON_BUTTON } from '../../../ui/toolbar'

/**
 * Matched to a criterion's anchors by position: index 0 describes score 1, index 1 score 3, index
 * 2 score 5. Reordering these would put saved texts under the wrong score. Scores 2 and 4 have no
 * text of their own.
 */
const ANCHOR_LEVELS = [
  { score: 1, word: 'Poor', placeholder: 'What a weak answer looks like' },
  { score: 3, word: 'Good', placeholder: 'What a solid answer looks like' },
  { score: 5, word: 'Excellent', placeholder: 'What an outstanding answer looks like' },
]

interface RubricCriterionCardProps {
  criterion: RubricCriterion
  /** from 1 */
  place: number
  /**
   * Receives a copy with one field changed and the id kept, as the list uses the id for keys and
   * for sorting.
   */
  onChange(criterion: RubricCriterion): void
  /** nothing for the last one: reviewers need something to score */
  onRemove: (() => void) | undefined
}

/**
 * The name field takes focus on mounting when it is empty, so a criterion just added can be typed
 * into at once, while a suggested one leaves the focus alone.
 */
export function RubricCriterionCard({ criterion, place, onChange, onRemove }: RubricCriterionCardProps) {
  // The anchors need an entry at all three positions: `with` copies the array but throws a
  // RangeError for an index past its end.
  const { id, t, anchors } = criterion
  // Needs the sorting context that the rubric sets up. The item props go on the whole row and the
  // handle props on the grip button, which leaves the text fields free for selecting and typing.
  const { item, handle, isDragging } = useSorted({ id })
  return (
    <li
      {...item}
      data-tour={place === 1 ? 'hr-criterion' : undefined}
      className={mergeClasses(
        'rounded-lg border border-line bg-card p-3',
        isDragging && 'relative z-10 opacity-40 shadow-float',
      )}
    >
      <div className="flex items-center gap-2">
        <button
          type="button"
          {...handle}
          aria-label={`${place}: drag to reorder ${t || 'this criterion'}`}
          className="hit flex shrink-0 cursor-grab touch-none items-center text-compact text-faint"
        >
          <GripVertical className="size-4" />
          <span className="num">{place}</span>
        </button>
        <FormInput
          value={t}
          autoFocus={!t}
          maxLength={60}
          placeholder="e.g. Communication"
          aria-label={`Criterion ${place}`}
          onChange={next => onChange({ ...criterion, t: next })}
        />
        {onRemove && (
          <button
            type="button"
            aria-label={`Remove ${t || 'criterion'}`}
            onClick={onRemove}
            className={ICON_BUTTON}
          >
            <X />
          </button>
        )}
      </div>
      <div className="mt-3 grid gap-3 sm:grid-cols-3">
        {ANCHOR_LEVELS.map(({ score, word, placeholder }, at) => (
          <div key={score} className="grid gap-1.5">
            <span className="flex items-center gap-1.5 text-compact text-muted">
              <span
                className="num grid size-5 place-items-center rounded-sm font-semibold text-white text-xs"
                style={{ background: ordinalColor(3, at) }}
              >
                {score}
              </span>
              {word}
            </span>
            <FormTextArea
              rows={3}
              maxLength={140}
              value={anchors[at] ?? ''}
              placeholder={placeholder}
              aria-label={`${t || 'Criterion'}: ${word.toLowerCase()}`}
              onChange={text => onChange({ ...criterion, anchors: anchors.with(at, text) as typeof anchors })}
            />
          </div>
        ))}
      </div>
    </li>
  )
}
