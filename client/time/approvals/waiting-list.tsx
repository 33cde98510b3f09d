import type { ReactNode } from 'react'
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

/** One sort of thing that waits for the reader, with how many there are; where nothing does, it stands below the others. */
export function WaitingList({ title, tour, count, empty, children, foot }: WaitingListProps) {
  return (
    <div className={empty && !count ? 'order-last' : ''}>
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
