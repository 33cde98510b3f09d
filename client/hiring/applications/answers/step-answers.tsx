/*
 * Pairs a step's blocks with the applicant's answers by block id and lists them in the step's
 * order, numbered from 1.
 */
import type { ApplicationDetail } from '../../../../model/hiring/review'
import type { JobStep, StepBlock } from '../../../../model/hiring/steps'
import { StaggerItem, StaggerList } from '../../../ui/motion'
import { QuestionCard } from './question-card'

/** Every question of a step, answered or not. */
export function StepAnswers({ review, step }: { review: ApplicationDetail; step: JobStep }) {
  const answers = review.answers.filter(({ stepId }) => stepId === step.id)
  // One answer is enough to bring up the whole list, where a block without an answer still gets
  // its card, with `answer` undefined. With none at all, the text tells an application still at
  // "started" from one that simply has nothing here.
  if (!answers.length)
    return (
      <p className="text-muted text-sm">
        {review.row.status === 'started' ? "They haven't reached this step yet." : 'No answers in this step.'}
      </p>
    )
  return (
    <StaggerList as="ol" className="grid gap-4">
      {(step.blocks as StepBlock[]).map((block, place) => (
        <StaggerItem key={block.id} as="li">
          <QuestionCard
            block={block}
            place={place + 1}
            answer={answers.find(({ blockId }) => blockId === block.id)}
          />
        </StaggerItem>
      ))}
    </StaggerList>
  )
}
