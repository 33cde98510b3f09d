/*
 * Puts one figure into a titled card, with a link to more in its header and any detail below it.
 * While `loading` is set, placeholders stand in for both figure and detail, but the title and the
 * link stay usable. Numbers and strings are animated; any other node is rendered as it comes.
 */
import type { ReactNode } from 'react'
import { AnimatedNumber } from './animated-number'
import { mergeClasses } from './merge-classes'
import { MoreLinkButton } from './more-link-button'
import { Skeleton } from './skeletons'
import { TitledCard } from './titled-card'

interface MetricCardProps {
  title: string
  /** the words of the link to more */
  link: string
  to(): void
  headline?: ReactNode
  caption?: ReactNode
  tone?: 'good' | 'bad'
  loading?: boolean
  children?: ReactNode
}

/** A card of a dashboard: one figure that matters, and what stands behind it. */
export function MetricCard({ title, link, to, loading = false, children, ...figure }: MetricCardProps) {
  // `figure` gathers every prop not picked out above, now `headline`, `caption` and `tone`, and
  // goes to `Headline` as a whole.
  return (
    <TitledCard
      className="h-full"
      title={title}
      action={<MoreLinkButton onClick={to}>{link}</MoreLinkButton>}
    >
      {loading ? (
        <div role="status" aria-label="Loading" className="space-y-3">
          <Skeleton className="h-9 w-24" />
          <Skeleton className="h-3 w-40" />
          <Skeleton className="h-16 w-full" />
        </div>
      ) : (
        <>
          <Headline {...figure} />
          {children}
        </>
      )}
    </TitledCard>
  )
}

const TONES = { good: 'text-good', bad: 'text-bad' }

/**
 * A headline of 0 still shows, as only undefined leaves it out.
 */
function Headline({ headline, caption, tone }: Pick<MetricCardProps, 'headline' | 'caption' | 'tone'>) {
  const rolls = typeof headline === 'number' || typeof headline === 'string'
  return (
    <p className="mb-3 flex flex-wrap items-baseline gap-x-2.5">
      {headline !== undefined && (
        <span className={mergeClasses('num font-semibold text-[30px] leading-9', tone && TONES[tone])}>
          {rolls ? <AnimatedNumber value={headline} /> : headline}
        </span>
      )}
      {caption && <span className="text-compact text-muted">{caption}</span>}
    </p>
  )
}
