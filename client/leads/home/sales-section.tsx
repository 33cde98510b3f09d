/*
 * Puts together the sales part of Home: it loads the figures and the commission for the chosen
 * period and passes them down to the cells, charts, team table and today's target. Whoever has the
 * manager role in leads gets the team's view, anyone else their own. The commission loads
 * separately and holds nothing up. Until the figures are there, placeholders or an error take the
 * place of the content.
 */
import type { LeadsFigures } from '../../../model/leads/figures'
import { useApp } from '../../core/app-context'
import { type DateRange, rangeFromPreset, rangeLabel } from '../../core/date-ranges'
import { useHomePeriod } from '../../core/home-period'
import { MyLearningCard } from '../../training'
import { ChartGrid, ChartNote, ChartSection, MoreLink } from '../../ui/charts/report-layout'
import { LinkButton } from '../../ui/form/link-button'
import { MetricBand, MetricBandSkeleton } from '../../ui/metric-band'
import { ChartSkeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { useArrival } from '../../ui/together'
import { useFigures } from '../team/use-figures'
import { managerCells, sellerCells } from './sales-cells'
import { SalesChart } from './sales-chart'
import { SalesTeamTable } from './sales-team-table'
import { TodayTarget } from './today-target'
import { useCommission } from './use-commission'

/** On Home: how selling went in the chosen period, of the whole team or of the reader. */
export function SalesSection() {
  const app = useApp()
  const { user, go } = app
  const { range, setRange, focus } = useHomePeriod()
  const { figures, shown, error, reload } = useFigures(range)
  const { commission } = useCommission(range)
  const runsSales = user.leads === 'manager'
  // Stays undefined until the figures are loaded, so "not known yet" isn't taken for "empty".
  const isEmpty = figures && !hasAnyLeads(figures)
  // For a seller this is true at once. For whoever runs sales it turns true on an error or with
  // figures, but empty figures also need a known focus, since without it the check below can't yet
  // tell whether the section goes away.
  useArrival(!runsSales || Boolean(error || (figures && (!isEmpty || focus !== undefined))))
  // a company that began with another part of VexoKX isn't selling here yet
  if (runsSales && isEmpty && focus && focus !== 'leads') return null
  const isOwner = user.role === 'owner'
  // Reads 0 both while the commission is loading and when the report has no line for the reader.
  const own = commission?.people.find(({ id }) => id === user.id)?.total ?? 0
  // The figures are tested before the error, so an error takes over only when there is nothing to
  // show. Calls and new leads are added to choose the chart: 0 calls and 2 new leads still draw
  // it, while 0 and 0 give the note instead.
  return (
    <ChartSection
      tour="dash-band"
      title={runsSales ? 'Sales' : 'Your sales'}
      desc={
        runsSales ? 'Leads, calls and customers in this period' : 'Your calls and customers in this period'
      }
      action={
        <MoreLink onClick={() => go(runsSales ? 'leads.team' : 'leads.today')}>
          {runsSales ? 'Sales team' : 'My calls'}
        </MoreLink>
      }
    >
      {figures ? (
        <>
          <MetricBand
            cells={runsSales ? managerCells(figures, { isOwner, go }) : sellerCells(figures, own, app)}
          />
          {!runsSales && (
            <ChartGrid className="[&>:only-child]:col-span-full">
              <TodayTarget day={figures.today} />
              <MyLearningCard />
            </ChartGrid>
          )}
          {figures.total + figures.funnel.in > 0 ? (
            <SalesChart figures={figures} isTeam={runsSales} />
          ) : (
            <NothingYet range={shown} hasLeads={!isEmpty} onRange={setRange} />
          )}
          {runsSales && <SalesTeamTable figures={figures} commission={commission} />}
        </>
      ) : error ? (
        <ErrorState compact error={error} retry={reload} />
      ) : (
        <>
          <MetricBandSkeleton count={4} />
          <ChartSkeleton height={280} />
        </>
      )}
    </ChartSection>
  )
}

/** Those of a former seller count for nobody in the team. */
const hasAnyLeads = ({ people, customers, funnel }: LeadsFigures) =>
  customers.paying + funnel.in > 0 || people.some(hasLeads)

/**
 * Lost leads count too, so a team that lost every lead it had isn't taken for one that never
 * began.
 */
const hasLeads = ({ open, paying, lost }: { open: number; paying: number; lost: number }) =>
  open + paying + lost > 0

interface NothingYetProps {
  range: DateRange
  hasLeads: boolean
  onRange(range: DateRange): void
}

function NothingYet({ range, hasLeads, onRange }: NothingYetProps) {
  const { go } = useApp()
  // Without any leads a longer period would show nothing either, so the note offers adding one
  // instead.
  if (!hasLeads)
    return (
      <ChartNote>
        No leads yet. <LinkButton onClick={() => go('leads.list')}>Add your first lead</LinkButton>
      </ChartNote>
    )
  // The two longest periods offer no link, because the last 90 days would show nothing more than
  // they do.
  const isLong = range.preset === '90d' || range.preset === 'all'
  return (
    <ChartNote>
      No calls or new leads in {rangeLabel(range).toLowerCase()}.{' '}
      {!isLong && (
        <LinkButton onClick={() => onRange(rangeFromPreset('90d'))}>Show the last 90 days</LinkButton>
      )}
    </ChartNote>
  )
}
