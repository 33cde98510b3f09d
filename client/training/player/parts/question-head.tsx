/*
 * Shows the question above an answer, and the list of points that a reviewer scores. QuestionHead
 * adds the situation and the customer line for a scenario alone; an empty situation loses its box
 * while the customer line stays.
 */
import { Check } from 'lucide-react'
import {
  type CourseBlock,
  HIGHEST_SCORE,
  isGateLine,
  rubricLineText,
} from '../../../../model/training/blocks'
import { Badge } from '../../../ui/badge'
import { WrittenText } from '../../../ui/written-text'

/** What is asked, and in which situation. */
export const QuestionHead = ({ part: { type, data } }: { part: CourseBlock }) => (
  <header className="grid gap-3">
    {type === 'scenario' && data.scenario && (
      <p className="whitespace-pre-line rounded-md bg-surface p-4 text-reading">
        <WrittenText>{data.scenario}</WrittenText>
      </p>
    )}
    {type === 'scenario' && <p className="text-compact text-muted">A customer says</p>}
    {data.mustKnow && (
      <p>
        <Badge tone="warn">Must know</Badge>
      </p>
    )}
    <h2 className="whitespace-pre-line font-semibold text-xl leading-snug">
      <WrittenText>{data.q}</WrittenText>
    </h2>
  </header>
)

/**
 * max is the points for each line and also the score that a gate line needs, with HIGHEST_SCORE
 * standing in when the part sets none. With a max of 4 the head says "4 points each" and a gate
 * line ends in "needs 4". Lines are keyed by place, so equal texts don't clash.
 */
export function RubricHint({ rubric = [], max = HIGHEST_SCORE }: CourseBlock['data']) {
  if (!rubric.length) return null
  return (
    <section className="rounded-md bg-surface p-4 text-sm">
      <p className="mb-2 font-medium">
        What your reviewer looks for <span className="text-muted">({max} points each)</span>
      </p>
      <ul className="grid gap-1.5">
        {rubric.map((line, at) => (
          <li key={at} className="flex items-start gap-2">
            <Check aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-muted" />
            <span>
              <WrittenText>{rubricLineText(line)}</WrittenText>
              {isGateLine(line) && <span className="text-warn"> needs {max}</span>}
            </span>
          </li>
        ))}
      </ul>
    </section>
  )
}
