/*
 * Shows one queue item in a form modal and loads the work behind it. DialogFor hands the item to
 * Review, which fetches the work and then picks the checklist form for mock calls or the scoring
 * form for the rest. Until the work arrives, the body is a loading line, or an error with a retry.
 */
import type { ReviewQueueItem, ReviewWork } from '../../../model/training/review'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { Loading } from '../../ui/loading'
import { ErrorState } from '../../ui/states'
import { MockCallReview } from './mock-call-review'
import { ScoredReview } from './scored-review'

interface AnswerReviewDialogProps {
  item: ReviewQueueItem | undefined
  onClose(): void
  onDone(): void
}

/** Somebody's answers, to be scored, or calls that they practised. */
export const AnswerReviewDialog = ({ item, ...steps }: AnswerReviewDialogProps) => (
  <DialogFor value={item}>{(shown, open) => <Review item={shown} open={open} {...steps} />}</DialogFor>
)

function Review({
  item,
  open,
  onClose,
  onDone,
}: AnswerReviewDialogProps & { item: ReviewQueueItem; open: boolean }) {
  // The item's id and its lesson together name the work, so a change in either one loads again.
  const {
    data: work,
    error,
    reload,
  } = useLoaded(() => rpc('training.reviewItem', item.id, item.lesson), [item.id, item.lesson], {
    live: false,
  })
  const Content = item.kind === 'mock' ? MockCallReview : ScoredReview
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="lg"
      title={item.lessonTitle || item.title}
      desc={aboutText(item, work)}
    >
      {work && <Content item={item} work={work} onDone={onDone} />}
      {!work &&
        (error ? <ErrorState compact error={error} retry={reload} /> : <Loading label="Loading answers" />)}
    </FormModal>
  )
}

/**
 * Runs before the work has loaded too, falling back to the assignment's own attempts and leaving
 * out the limit. With 2 tries, a limit of 3 and 1 extra it gives "try 2 of 4"; 0 tries read as
 * "try 1". The course title is added only for a lesson, whose own title can already head the
 * dialog.
 */
function aboutText({ name, title, lesson, assignment }: ReviewQueueItem, work?: ReviewWork) {
  const { tries = assignment.attempts, extra = 0 } = work?.lesson?.state ?? {}
  const most = work?.rules.maxAttempts
  const about = `try ${Math.max(1, tries)}${most ? ` of ${most + extra}` : ''}`
  return [name, lesson && title, about].filter(Boolean).join(' · ')
}
