/*
 * Draws the scoring grid: one row of number buttons per line, the running average and the rule for
 * passing. It keeps no state itself; a click builds a new scores object and hands it up through
 * onChange, and the new scores come back as props. The warnings and averages are guidance worked
 * out from those props, and nothing is saved here.
 */
import { sumOf } from '../../../model/numbers'
import type { LineScores, ScoredLine } from '../../../model/training/marking'
import type { ReviewWork } from '../../../model/training/review'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'

interface ScoreLinesProps {
  lines: ScoredLine[]
  scores: LineScores
  onChange(scores: LineScores): void
  work: ReviewWork
}

export function ScoreLines({ lines, scores, onChange, work }: ScoreLinesProps) {
  // The highest number named in the heading. The 2 keeps it sensible for an empty list, where
  // Math.max would otherwise give -Infinity; lines with a max of 4 and 5 give 5.
  const top = Math.max(2, ...lines.map(({ max }) => max))
  // The average covers only lines scored so far: 3 and 4 give 3.5 even if a third line is still
  // open, and no scores at all show a dash.
  const chosen = Object.values(scores)
  // A gate line must reach its full max. One without a score isn't counted as missed yet, so the
  // warning appears only after a low pick: 3 on a gate with max 4 triggers it.
  const missed = lines.filter(({ name, max, isGate }) => isGate && scores[name] && scores[name] < max)
  return (
    <section>
      <h3 className="font-semibold text-sm">
        Your score <span className="font-normal text-muted">(1 = not there, {top} = excellent)</span>
      </h3>
      <ul className="mt-2">
        {lines.map(line => (
          <ScoreLine
            key={line.name}
            line={line}
            score={scores[line.name]}
            onPick={score => onChange({ ...scores, [line.name]: score })}
          />
        ))}
      </ul>
      <p className="num mt-2 text-compact text-muted">
        Average {chosen.length ? (sumOf(chosen) / chosen.length).toFixed(1) : '–'}. {passText(work)}
      </p>
      {missed.length > 0 && (
        <p role="status" className="mt-1 text-bad text-sm">
          {missed.map(({ name }) => name).join(', ')} under {missed[0]?.max}: this try won't pass.
        </p>
      )}
    </section>
  )
}

interface ScoreLineProps {
  line: ScoredLine
  /**
   * Undefined until the reviewer picks; then from 1 to the line's max.
   */
  score: number | undefined
  onPick(score: number): void
}

/**
 * Scores count from 1 and levels from 0, so score 3 takes its wording from levels[2]. A chosen 1
 * is coloured as bad and any other chosen score in violet.
 */
const ScoreLine = ({ line: { name, max, isGate, levels }, score, onPick }: ScoreLineProps) => (
  <li className="flex flex-wrap items-center gap-x-4 gap-y-2 border-line border-t py-2.5 first:border-t-0">
    <div className="min-w-0 grow basis-48 text-sm">
      <span className="mr-2">{name}</span>
      {isGate && (
        <span title={`Anything under ${max} fails this try, whatever the average.`}>
          <Badge tone="warn">Must be {max}</Badge>
        </span>
      )}
      {score && levels[score - 1] && (
        <span className="block text-compact text-muted">{levels[score - 1]}</span>
      )}
    </div>
    <div role="radiogroup" aria-label={name} className="flex gap-1.5">
      {Array.from({ length: max }, (_score, at) => at + 1).map(own => (
        <button
          key={own}
          type="button"
          role="radio"
          aria-checked={own === score}
          title={levels[own - 1] || undefined}
          onClick={() => onPick(own)}
          className={mergeClasses(
            'num size-9 rounded-md border border-line-strong text-sm transition-colors hover:bg-hover',
            own === score &&
              (own === 1
                ? 'border-bad bg-bad-soft text-bad'
                : 'border-violet bg-violet text-on-violet hover:bg-violet'),
          )}
        >
          {own}
        </button>
      ))}
    </div>
  </li>
)

/** What a pass asks for, as far as the course says it. */
function passText({ rules, reviews, attempt }: ReviewWork) {
  // Shows 3 as the average and 1 as the number of reviewers when the course sets neither. With
  // passAvg 3, noBelow 2, minReviewers 2 and one review in, the text is "Passes at 3, with no line
  // under 2. Needs 2 reviewers (1 scored so far)."
  const { passAvg = 3, eachReviewer, noBelow, minReviewers = 1 } = rules
  // Only reviews of the current attempt count; those of earlier tries carry another _attempt.
  const scored = reviews.filter(({ scores }) => scores._attempt === attempt).length
  return [
    `Passes at ${passAvg}`,
    eachReviewer && ' from each reviewer',
    noBelow && `, with no line under ${noBelow}`,
    '.',
    minReviewers > 1 && ` Needs ${minReviewers} reviewers (${scored} scored so far).`,
  ]
    .filter(Boolean)
    .join('')
}
