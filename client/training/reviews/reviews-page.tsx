import '../tours'
import { Headphones, Phone } from 'lucide-react'
import { useState } from 'react'
import type { ReviewQueueItem } from '../../../model/training/review'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { Card, Row, Section } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { AnswerReviewDialog } from './answer-review-dialog'

/** What waits for the caller's judgement. */
export function ReviewsPage() {
  const { data, error, reload } = useLoaded(() => rpc('training.queue'), [], { seenAs: 'training.queue' })
  const [opened, setOpened] = useState<ReviewQueueItem>()
  const items = data?.items
  const late = items?.filter(({ overdue }) => overdue).length ?? 0
  return (
    <Page>
      <PageHeader
        title="Reviews"
        desc="Answers waiting for you."
        info="Learners wait for your word before they can move on. Aim for within 2 working days."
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
      {items && items.length > 0 && (
        <Section title="Answers to score" aside={items.length} tour="rev-answers">
          <Card>
            {items.map(item => (
              <ReviewRow
                key={`${item.id} ${item.kind} ${item.lesson}`}
                item={item}
                onOpen={() => setOpened(item)}
              />
            ))}
          </Card>
        </Section>
      )}
      <AnswerReviewDialog
        item={opened}
        onClose={() => setOpened(undefined)}
        onDone={() => {
          setOpened(undefined)
          void reload()
        }}
      />
    </Page>
  )
}

const KINDS: Record<ReviewQueueItem['kind'], string> = {
  assignment: 'Score answers',
  lesson: 'Score a lesson',
  mock: 'Mock call',
}

function ReviewRow({ item, onOpen }: { item: ReviewQueueItem; onOpen(): void }) {
  const { kind, name, pid, title, lessonTitle, overdue, waitedH } = item
  const Icon = kind === 'mock' ? Phone : Headphones
  return (
    <Row onClick={onOpen}>
      <Avatar name={name} id={pid} />
      <span className="min-w-0 grow">
        <span className="block font-medium text-reading">{name}</span>
        <span className="line-clamp-2 text-compact text-muted">
          <Icon aria-hidden="true" className="mr-1 inline size-3.5 align-[-2px]" />
          {KINDS[kind]} · {title}
          {lessonTitle && ` › ${lessonTitle}`}
        </span>
      </span>
      <span
        className={mergeClasses(
          'num shrink-0 text-right text-compact text-muted',
          overdue && 'font-semibold text-bad',
        )}
      >
        {overdue && 'Overdue · '}
        {waitedText(waitedH)}
      </span>
    </Row>
  )
}

function waitedText(hours: number) {
  if (hours < 1) return 'just now'
  return hours < 48 ? `waited ${hours}h` : `waited ${Math.floor(hours / 24)} days`
}
