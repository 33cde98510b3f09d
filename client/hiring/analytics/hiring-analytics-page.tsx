/*
 * Turns the route params into one analytics view and lays out the whole page from it: the toolbar,
 * the headline numbers and whichever of two tabs is open. The sections get slices of the same
 * figures plus the view's drill callback, which a click uses to lead on to the applicants
 * concerned. The open tab also picks the jump links, and these come from a table that has to stay
 * in step with the sections rendered below. The import without a name is there for its side
 * effects alone.
 */
import '../tours'
import { useState } from 'react'
import type { PageProps } from '../../core/client-module'
import { LinkButton } from '../../ui/form/link-button'
import { HScroll } from '../../ui/hscroll'
import { jumpTo } from '../../ui/jump-to'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { AnalyticsToolbar } from './analytics-toolbar'
import { ApplicantsSection } from './applicants-section'
import { FairnessPanel } from './fairness-panel'
import { FunnelSection } from './funnel-section'
import { HeadlineNumbers } from './headline-numbers'
import { InterviewsSection } from './interviews-section'
import { QualityOfHirePanel } from './quality-of-hire-panel'
import { ReviewersSection } from './reviewers-section'
import { ScoresPanel } from './scores-panel'
import { SourcesSection } from './sources-section'
import { SpeedSection } from './speed-section'
import { stageCount } from './stage-count'
import { StepsSection } from './steps-section'
import { type AnalyticsView, useAnalytics } from './use-analytics'

/** How hiring performs; nearly each figure leads to the applicants behind it. */
export function HiringAnalyticsPage({ params }: PageProps) {
  const view = useAnalytics(params)
  // Figures and error are independent. With neither, the loading note shows; with an error alone,
  // the full error state; with both, a compact error sits above the figures already held. A stale
  // view is only dimmed and marked busy, so its numbers stay on screen.
  const { figures, error, reload, isStale } = view
  // Kept in component state rather than in the params, so a fresh mount opens main again.
  const [part, setPart] = useState<Part>('main')
  return (
    <Page width="dash">
      <PageHeader title="Analytics" desc="Click any bar or cell to see the applicants behind it." />
      <div data-tour="ha-filters" className="sticky top-0 z-10 -mx-2 mb-5 bg-background px-2 py-2">
        <AnalyticsToolbar view={view} />
        <div className="mt-2 flex items-center gap-4">
          <Tabs
            id="ha-part"
            size="sm"
            label="Sections"
            tabs={[
              { id: 'main', label: 'Overview' },
              { id: 'depth', label: 'In depth' },
            ]}
            value={part}
            onChange={id => setPart(id as Part)}
          />
          <JumpTo part={part} />
        </div>
      </div>
      {error && <ErrorState compact={Boolean(figures)} error={error} retry={reload} />}
      {!figures && !error && <Loading label="Working out the numbers" />}
      {figures && (
        <div
          aria-busy={isStale}
          className={mergeClasses('transition-opacity [&_section]:scroll-mt-32', isStale && 'opacity-60')}
        >
          {stageCount(figures, 'started') || stageCount(figures, 'views') ? (
            <>
              <HeadlineNumbers figures={figures} drill={view.drill} />
              {part === 'main' ? <Overview view={view} /> : <InDepth view={view} />}
            </>
          ) : (
            <EmptyState title="No applicants in this period" body="Share a job's link, or widen the dates." />
          )}
        </div>
      )}
    </Page>
  )
}

/**
 * The tab ids in the page must be spelled like these keys: onChange casts the id to Part, so the
 * compiler wouldn't catch a stray one, and JumpTo would then fail mapping over undefined.
 */
type Part = keyof typeof SECTIONS
/**
 * Pairs of element id and link text, in the order Overview and InDepth render their sections.
 * Panels such as Scores hand AnalyticsSection the bare name, while the ids here carry an "a-"
 * prefix; adding or moving a section means changing both places.
 */
const SECTIONS = {
  main: [
    ['a-funnel', 'Funnel'],
    ['a-interviews', 'Interviews'],
    ['a-sources', 'Sources'],
    ['a-speed', 'Speed'],
  ],
  depth: [
    ['a-steps', 'Assessment'],
    ['a-scores', 'Scores'],
    ['a-reviewers', 'Reviewers'],
    ['a-applicants', 'Applicants'],
    ['a-fairness', 'Fairness'],
    ['a-quality', 'Quality of hire'],
  ],
} as const

const JumpTo = ({ part }: { part: Part }) => (
  <HScroll
    as="nav"
    data-tour="ha-nav"
    aria-label="Jump to a section"
    className="flex min-w-0 grow items-center gap-4 text-sm"
  >
    {SECTIONS[part].map(([id, label]) => (
      <LinkButton key={id} onClick={() => jumpTo(id)}>
        {label}
      </LinkButton>
    ))}
  </HScroll>
)

/**
 * The page renders this only once figures exist. The check is repeated because the view's type
 * still allows them to be missing, and the page's own test doesn't narrow it here.
 */
const Overview = ({ view: { figures, drill } }: { view: AnalyticsView }) =>
  figures && (
    <>
      <FunnelSection figures={figures} drill={drill} />
      <InterviewsSection figures={figures.interviews} drill={drill} />
      <SourcesSection sources={figures.sources} drill={drill} />
      <SpeedSection time={figures.time} drill={drill} />
    </>
  )

const InDepth = ({ view: { figures, drill, job } }: { view: AnalyticsView }) =>
  figures && (
    <>
      <StepsSection figures={figures} isOfOne={job !== ''} drill={drill} />
      <ScoresPanel scores={figures.scores} drill={drill} />
      <ReviewersSection reviewers={figures.reviewers} drill={drill} />
      <ApplicantsSection applicants={figures.applicants} drill={drill} />
      <FairnessPanel fairness={figures.fairness} drill={drill} />
      <QualityOfHirePanel quality={figures.quality} drill={drill} />
    </>
  )
