/*
 * Shows the insights page, or an empty state for somebody who leads nobody. The dashboard gets one
 * view object from `useInsights` and hands it to the toolbar, which changes the filters, while the
 * sections read the resulting insights. Sections whose data is missing are left out, together with
 * their jump links. Importing the tour at the top registers it as a side effect, so that import is
 * needed though it binds no name.
 */
import './insights-tour'
import type { PeopleInsights } from '../../model/insights/people-insights'
import { useApp } from '../core/app-context'
import { useAuth } from '../core/auth'
import { showYearReview, useYearToTell } from '../core/year-review'
import { Button } from '../ui/button'
import { LinkButton } from '../ui/form/link-button'
import { HScroll } from '../ui/hscroll'
import { jumpTo } from '../ui/jump-to'
import { Loading } from '../ui/loading'
import { mergeClasses } from '../ui/merge-classes'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { EmptyState, ErrorState } from '../ui/states'
import { AttendanceSection } from './attendance-section'
import { InsightsToolbar } from './insights-toolbar'
import { leadsNobody } from './leads-nobody'
import { LeaveSection } from './leave-section'
import { OverviewSection } from './overview-section'
import { PaySection } from './pay-section'
import { TalentSection, talentTitle } from './talent-section'
import { useInsights } from './use-insights'
import { WorkforceSection } from './workforce-section'

/** The company's people in numbers, or for managers those of their team. */
export function InsightsPage() {
  const { role } = useApp()
  const boot = useAuth()?.boot
  // The dashboard is a component of its own so that its hooks, and with them its loading, don't
  // start for somebody without a team.
  if (!leadsNobody(role, boot)) return <InsightsDashboard />
  return (
    <Page>
      <PageHeader title="People insights" />
      <EmptyState title="No team yet" body="Your team's numbers show here once someone reports to you." />
    </Page>
  )
}

function InsightsDashboard() {
  const view = useInsights()
  // `insights` can be there together with an error or while stale; the page then keeps the old
  // numbers on screen instead of going blank.
  const { insights, spans, dates, setDates, isStale, error, reload, lacksDates } = view
  // When just the attendance dates are lacking, the rest of the page is still right, so it isn't
  // dimmed.
  const isFaded = isStale && !lacksDates
  // Built once and placed in one of two spots: in the attendance section when its dates are
  // lacking, else above the sections. It is compact when there are numbers to leave room for.
  const failure = error && <ErrorState compact={Boolean(insights)} error={error} retry={reload} />
  const hasYear = useYearToTell()
  // The ids of sections without data, used to filter the jump links. Conditions that don't hold
  // put `false` into the set, which does no harm as it is asked for ids. Talent is absent only if
  // both hiring and training are, so training alone keeps it.
  const absent = new Set([
    !spans && 'i-attendance',
    !insights?.pay && 'i-pay',
    !insights?.hiring && !insights?.training && 'i-talent',
  ])
  return (
    <Page width="dash">
      <PageHeader
        title="People insights"
        desc={scopeText(insights)}
        actions={
          hasYear && (
            <Button variant="outline" onClick={showYearReview}>
              Year in review
            </Button>
          )
        }
      />
      <InsightsToolbar view={view} />
      {!lacksDates && failure}
      {!insights && !error && <Loading label="Working out the numbers" />}
      {insights && (
        <div
          aria-busy={isFaded}
          className={mergeClasses('transition-opacity *:scroll-mt-16', isFaded && 'opacity-60')}
        >
          <JumpTo
            sections={[...INSIGHT_SECTIONS, ['i-talent', talentTitle(insights)] as const].filter(
              ([id]) => !absent.has(id),
            )}
          />
          <OverviewSection insights={insights} spans={spans} />
          <WorkforceSection insights={insights} />
          {insights.attendance && spans && (
            <AttendanceSection
              attendance={insights.attendance}
              spans={spans}
              dates={dates}
              isStale={isStale}
              failure={lacksDates && failure}
              onDates={setDates}
            />
          )}
          <LeaveSection insights={insights} />
          {insights.pay && <PaySection pay={insights.pay} />}
          {!absent.has('i-talent') && <TalentSection hiring={insights.hiring} training={insights.training} />}
        </div>
      )}
    </Page>
  )
}

/**
 * Names just what the page holds: pay is mentioned once it is there, and "hiring" becomes
 * "onboarding" when loaded insights have none. Before loading it reads "hiring" without pay.
 */
function scopeText(insights?: PeopleInsights) {
  if (insights?.scope === 'team') return 'Your team, across people, attendance, leave and onboarding.'
  const talent = insights && !insights.hiring ? 'onboarding' : 'hiring'
  return `Your whole company, across people, attendance, leave${insights?.pay ? ', pay' : ''} and ${talent}.`
}

/**
 * In the order in which the sections stand on the page. Talent is added at render, since its title
 * depends on the insights, and comes last like its section.
 */
const INSIGHT_SECTIONS = [
  ['i-overview', 'Overview'],
  ['i-workforce', 'Workforce'],
  ['i-attendance', 'Attendance'],
  ['i-leave', 'Leave'],
  ['i-pay', 'Pay'],
] as const

/**
 * The ids are handed to `jumpTo`, so they must match those the sections carry.
 */
const JumpTo = ({ sections }: { sections: (readonly [id: string, label: string])[] }) => (
  <HScroll as="nav" aria-label="Jump to" className="mb-5 flex items-center gap-4 text-sm">
    <span aria-hidden="true" className="shrink-0 text-muted">
      Jump to
    </span>
    {sections.map(([id, label]) => (
      <LinkButton key={id} onClick={() => jumpTo(id)}>
        {label}
      </LinkButton>
    ))}
  </HScroll>
)
