/*
 * Lists what waits for review and opens the right dialog for each entry. One request brings the
 * whole queue, which is split into journey steps and answers, each with its own section and its
 * own piece of state for the opened item. Setting that state opens the matching dialog; a decision
 * clears it and loads the queue again. The tours import is there for its side effect of
 * registering the tours, one of which points at the two sections here.
 */
import '../tours'
import { CircleCheck, Flag, Headphones, Phone } from 'lucide-react'
import { useState } from 'react'
import type { StepToReview } from '../../../model/journeys/plan'
import type { ReviewQueueItem } from '../../../model/training/review'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { StepReviewDialog } from '../../journeys'
import { Avatar } from '../../ui/avatar'
import { Card, Row, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { AnimatedList } from '../../ui/motion'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { AnswerReviewDialog } from './answer-review-dialog'

/** What waits for the caller's judgement. */
export function ReviewsPage() {
  // An error takes the page's place only while there are no items, so a list that is already there
  // stays visible if a later load fails.
  const { data, error, reload } = useLoaded(() => rpc('training.queue'), [], { seenAs: 'training.queue' })
  const [scored, setScored] = useState<ReviewQueueItem>()
  const [checked, setChecked] = useState<StepToReview>()
  const items = data?.items
  // Both lists stay undefined until the data is there, and Queue draws nothing for undefined or
  // empty. An empty queue therefore shows the EmptyState alone.
  const steps = items?.filter(isStep)
  const answers = items?.filter(item => !isStep(item))
  // Clears both states, so the two dialogs can share it: only one of them has an item at a time,
  // and clearing the other changes nothing.
  const close = () => {
    setScored(undefined)
    setChecked(undefined)
  }
  // Closes first and doesn't wait for the reload, so the dialog goes away at once and the list
  // catches up afterwards.
  const decided = () => {
    close()
    void reload()
  }
  const late = items?.filter(({ overdue }) => overdue).length ?? 0
  return (
    <Page>
      <PageHeader
        title="Reviews"
        desc="Steps and answers waiting for you."
        info="Joiners and learners can't move on until you review. Aim for within 2 working days."
      />
      {!items && (error ? <ErrorState error={error} retry={reload} /> : <Loading label="Loading reviews" />)}
      {items?.length === 0 && (
        <EmptyState title="Nothing waiting" body="New ones show here, with a notification." />
      )}
      {late > 0 && (
        <NoteBox tone="bad" className="mb-6">
          {late} waiting longer than their course allows.
        </NoteBox>
      )}
      <Queue title="Steps and sign-offs" tour="rev-steps" items={steps} onOpen={setChecked} />
      <Queue title="Answers to score" tour="rev-answers" items={answers} onOpen={setScored} />
      <StepReviewDialog item={checked} onClose={close} onDone={decided} />
      <AnswerReviewDialog item={scored} onClose={close} onDone={decided} />
    </Page>
  )
}

type QueueItem = ReviewQueueItem | StepToReview

/**
 * Tells the two halves of the union apart by kind. The page's split and the row's second line both
 * rely on it, so a new kind of journey step has to be added here.
 */
const isStep = (item: QueueItem): item is StepToReview => item.kind === 'task' || item.kind === 'gate'

interface QueueProps<Item> {
  title: string
  tour: string
  items: Item[] | undefined
  /**
   * NoInfer makes the items alone decide the type. The page passes state setters, which also take
   * undefined or an updater function, and those shouldn't count towards Item.
   */
  onOpen(item: NoInfer<Item>): void
}

/**
 * The row key joins id, kind and lesson, so entries that share an id but differ in kind or lesson
 * stay separate rows.
 */
function Queue<Item extends QueueItem>({ title, tour, items, onOpen }: QueueProps<Item>) {
  if (!items?.length) return null
  return (
    <Section title={title} aside={items.length} tour={tour}>
      <Card>
        <AnimatedList
          items={items}
          keyOf={item => `${item.id} ${item.kind} ${'lesson' in item ? item.lesson : ''}`}
          itemClassName="border-line border-t first:border-t-0"
          render={item => <ReviewRow item={item} onOpen={() => onOpen(item)} />}
        />
      </Card>
    </Section>
  )
}

/**
 * Needs an entry for each kind in the queue, because ReviewRow takes the text and icon straight
 * out of the lookup.
 */
const REVIEW_KIND_LABELS = {
  task: { text: 'Step', icon: CircleCheck },
  gate: { text: 'Sign-off', icon: Flag },
  assignment: { text: 'Score answers', icon: Headphones },
  lesson: { text: 'Score a lesson', icon: Headphones },
  mock: { text: 'Mock call', icon: Phone },
}

function ReviewRow({ item, onOpen }: { item: QueueItem; onOpen(): void }) {
  const { kind, name, pid, title, overdue, waitedH } = item
  const { text, icon: Icon } = REVIEW_KIND_LABELS[kind]
  // A step reads as stage, then title; an answer as "course › lesson", or just its title when it
  // has no lesson title. Empty parts are dropped before joining, so no stray dot is left.
  const where = isStep(item)
    ? [item.stage, title]
    : [item.lessonTitle ? `${title} › ${item.lessonTitle}` : title]
  return (
    <Row onClick={onOpen}>
      <Avatar name={name} id={pid} />
      <span className="min-w-0 grow">
        <span className="block font-medium text-reading">{name}</span>
        <span className="line-clamp-2 text-compact text-muted">
          <Icon aria-hidden="true" className="mr-1 inline size-3.5 align-[-2px]" />
          {[text, ...where].filter(Boolean).join(' · ')}
        </span>
      </span>
      <span
        className={mergeClasses(
          'num shrink-0 text-right text-compact text-muted',
          overdue && 'font-semibold text-bad',
        )}
      >
        {overdue && (
          <span className="max-sm:block">
            Overdue<span className="max-sm:hidden"> · </span>
          </span>
        )}
        {waitedLabel(waitedH)}
      </span>
    </Row>
  )
}

/**
 * Hours up to 47 are shown as they are; from 48 on they become whole days, rounded down: 48 and 71
 * both read "waited 2 days".
 */
function waitedLabel(hours: number) {
  if (hours < 1) return 'just now'
  return hours < 48 ? `waited ${hours}h` : `waited ${Math.floor(hours / 24)} days`
}
