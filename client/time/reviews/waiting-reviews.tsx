/*
 * Loads waiting reviews page by page and shows a short list that a link unfolds. One dialog serves
 * all the rows: WaitingReviews holds the opened id, and a row just reports its click. The list is
 * reloaded by the area refresh and after a change in the dialog.
 */
import { useState } from 'react'
import { reviewedTimeText, type WaitingReview } from '../../../model/time/reviews'
import { onClock } from '../../core/own-clock'
import { useAreaRefresh } from '../../core/page-areas'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Avatar } from '../../ui/avatar'
import { Badge, CountBadge } from '../../ui/badge'
import { Card, Row, Section } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { useFoldedList } from '../../ui/use-folded-list'
import { ReviewDialog } from './review-dialog'
import { REVIEW_STATES } from './review-words'

/**
 * Also the test for an unfolded list: 6 rows shown bring no MoreRows, 7 do.
 */
const MOST_SHOWN = 6

/** Days, weeks and months of the reader's people that broke a rule and aren't settled; nothing while there are none. */
export function WaitingReviews() {
  // The defaults cover the time before the first page arrives and keep the section hidden. The
  // fields not named here go to MoreRows.
  const {
    items: reviews = [],
    total = 0,
    reload,
    ...rest
  } = usePages(asked => rpc('time.reviews.list', asked), '')
  useAreaRefresh(reload)
  // The link uses `total`, not the number of loaded rows: with 20 of 40 loaded it reads "Show all
  // 40".
  const { shown, link } = useFoldedList(reviews, MOST_SHOWN, `Show all ${total}`)
  // The id of the opened review; an empty string means no dialog.
  const [opened, setOpened] = useState('')
  // The dialog stands outside the list's condition, so a reload that empties the list doesn't
  // close it.
  return (
    <>
      {reviews.length > 0 && (
        <Section
          title={
            <span className="flex items-center gap-2">
              Check-in reviews <CountBadge n={total} />
            </span>
          }
        >
          <Card>
            {shown.map(review => (
              <ReviewRow key={review.id} review={review} onOpen={() => setOpened(review.id)} />
            ))}
            {shown.length > MOST_SHOWN && <MoreRows {...rest} />}
          </Card>
          {link && <p className="mt-3 text-sm">{link}</p>}
        </Section>
      )}
      {opened && <ReviewDialog id={opened} onClose={() => setOpened('')} onChanged={() => void reload()} />}
    </>
  )
}

function ReviewRow({ review, onOpen }: { review: WaitingReview; onOpen(): void }) {
  const { personId, name, status, reason } = review
  return (
    <Row onClick={onOpen}>
      <Avatar id={personId} name={name} size={32} className="self-start" />
      <span className="num min-w-0 grow text-sm">
        <span className="font-medium">{name}</span> · {reviewedTimeText(review)}
        <span className="mt-0.5 block text-compact text-muted">{onClock(reason)}</span>
      </span>
      <Badge tone={status === 'asked' ? 'neutral' : 'warn'}>{REVIEW_STATES[status]}</Badge>
    </Row>
  )
}
