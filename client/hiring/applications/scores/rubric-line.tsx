/*
 * Draws one criterion as a group of five radio buttons that work by click and by keyboard, with
 * the anchor words under them. It keeps no score itself: the value comes in from the caller, and
 * each choice goes out through onChange.
 */
import type { KeyboardEvent } from 'react'
import type { RubricCriterion } from '../../../../model/hiring/job'
import { mergeClasses } from '../../../ui/merge-classes'
import { placeAfter } from '../../../ui/place-after'

interface RubricLineProps {
  line: RubricCriterion
  value: number | undefined
  onChange(score: number): void
}

const SCORES = [1, 2, 3, 4, 5]

/** One to five on a line of the rubric, with the words that keep reviewers alike. */
export function RubricLine({ line: { t, anchors }, value, onChange }: RubricLineProps) {
  const [low, middle, high] = anchors
  // Only 1, 3 and 5 have words, so 2 and 4 are labelled with the bare number.
  const wordsOf: Record<number, string> = { 1: low, 3: middle, 5: high }
  const move = (event: KeyboardEvent<HTMLButtonElement>, score: number) => {
    // Scores start at 1 and places at 0, hence the minus one. If the place isn't in the list, next
    // is undefined and the key keeps its usual effect.
    const next = SCORES[placeAfter(event.key, score - 1, SCORES.length)]
    if (!next) return
    event.preventDefault()
    // The buttons are the only children of the group and stand in the order of SCORES, so the
    // child at next - 1 is the one for next. Any other element in the group would shift the focus.
    const buttons = event.currentTarget.parentElement?.children as HTMLCollectionOf<HTMLElement> | undefined
    buttons?.[next - 1]?.focus()
    onChange(next)
  }
  // Tab reaches one button only: the chosen one, or the first while nothing is chosen. The text
  // below rounds outwards, so 2 shows the low words and 4 the high ones.
  return (
    <div>
      <p className="font-medium text-sm">{t}</p>
      <div role="radiogroup" aria-label={t} className="mt-2 flex gap-1.5">
        {SCORES.map(score => (
          <button
            key={score}
            type="button"
            role="radio"
            aria-checked={score === value}
            aria-label={wordsOf[score] ? `${score}: ${wordsOf[score]}` : String(score)}
            title={wordsOf[score]}
            tabIndex={score === (value ?? 1) ? 0 : -1}
            onClick={() => onChange(score)}
            onKeyDown={event => move(event, score)}
            className={mergeClasses(
              'num h-10 grow rounded-md border border-line-strong text-sm transition-colors hover:bg-hover max-sm:h-11',
              value !== undefined && score < value && 'border-violet/30 bg-violet-soft text-violet-ink',
              score === value && 'border-violet bg-violet font-semibold text-on-violet hover:bg-violet',
            )}
          >
            {score}
          </button>
        ))}
      </div>
      <p aria-live="polite" className="mt-1.5 text-compact text-muted">
        {value === undefined ? `1 ${low} · 5 ${high}` : value < 3 ? low : value > 3 ? high : middle}
      </p>
    </div>
  )
}
