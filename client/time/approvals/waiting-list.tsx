import { type ReactNode, useState } from 'react'
import { CountBadge } from '../../ui/badge'
import { Card, Section } from '../../ui/layout'
import { EmptyState } from '../../ui/states'

interface WaitingListProps {
  title: string
  tour?: string
  count: number
  /** stands there while nothing waits */
  empty?: { title: string; body: string }
  children: ReactNode
  /** stands below the rows */
  foot?: ReactNode
}

/**
 * One sort of thing that waits for the reader, with how many there are. Where nothing did from the start it stands below
 * the others; one that is answered to its end stays where it is, so that nothing moves under the finger.
 */
export function WaitingList({ title, tour, count, empty, children, foot }: WaitingListProps) {
  const isEmpty = Boolean(empty) && !count
  const [beganEmpty] = useState(isEmpty)
  return (
    <div className={beganEmpty ? 'order-last' : ''}>
      <Section
        tour={tour}
        title={
          <span className="flex items-center gap-2">
            {title} <CountBadge n={count} />
          </span>
        }
      >
        {empty && !count ? (
          <EmptyState compact {...empty} />
        ) : (
          <Card>
            <ul>{children}</ul>
          </Card>
        )}
        {foot}
      </Section>
    </div>
  )
}
