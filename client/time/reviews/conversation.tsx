/*
 * Draws the messages of one review as an ordered list, oldest or newest first exactly as the
 * thread arrives. Lines with the role `system` sit centred with only a day, while other messages
 * carry their author and a time. The reader's own messages go to the right in the primary colour,
 * and an empty thread gives a hint worded for the reader's side.
 */
import { useEffect, useRef } from 'react'
import { givenName } from '../../../model/names'
import type { CheckInReview } from '../../../model/time/reviews'
import { mergeClasses } from '../../ui/merge-classes'
import { isReviewer, stampDay, stampDayTime } from './review-words'

/** What a person and their reviewers wrote each other; a new message comes into sight. */
export function Conversation({ review }: { review: CheckInReview }) {
  const { thread, name } = review
  const own = isReviewer(review) ? 'reviewer' : 'person'
  const list = useRef<HTMLOListElement>(null)
  // Starts at the current length, so opening a long thread does not scroll; going from 3 messages
  // to 4 does.
  const known = useRef(thread.length)
  useEffect(() => {
    if (thread.length > known.current)
      list.current?.lastElementChild?.scrollIntoView({ behavior: 'smooth', block: 'nearest' })
    // Updated after a shrinking thread too, so the next message counts as new against the shorter
    // length.
    known.current = thread.length
  }, [thread.length])
  if (!thread.length)
    return (
      <p className="text-muted">
        {isReviewer(review)
          ? `No messages yet. Ask ${givenName(name)} for an explanation and their reply lands here.`
          : 'No messages yet. Your explanation lands here, and your reviewer answers in the same place.'}
      </p>
    )
  return (
    <ol ref={list} className="grid gap-3">
      {thread.map(({ id, role, author, at, text }) =>
        role === 'system' ? (
          <li key={id} className="num text-center text-compact text-muted">
            {text} · {stampDay(at)}
          </li>
        ) : (
          <li key={id} className={mergeClasses('grid max-w-[88%] gap-1', role === own && 'justify-self-end')}>
            <p className={mergeClasses('num text-compact text-muted', role === own && 'text-right')}>
              {author} · {stampDayTime(at)}
            </p>
            <p
              className={mergeClasses(
                'whitespace-pre-line rounded-lg border border-line px-3 py-2',
                role === own && 'border-transparent bg-primary text-on-primary',
              )}
            >
              {text}
            </p>
          </li>
        ),
      )}
    </ol>
  )
}
