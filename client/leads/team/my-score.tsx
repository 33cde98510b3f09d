/*
 * Puts together a seller's own page: today's calls against the target, the figures and charts of a
 * period, their open leads by phase and their commission. Two sources feed it. The leads data
 * gives today's count and the open leads at once, while useFigures works on the chosen range and
 * may still be loading or have failed, so just the figures and charts give way to NotLoaded and
 * the other cards stay.
 */
import type { ReactNode } from 'react'
import type { LeadsFigures } from '../../../model/leads/figures'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { type DateRange, previousPeriodWord } from '../../core/date-ranges'
import { deltaOf } from '../../ui/charts/delta'
import { StatTiles } from '../../ui/charts/stat-tiles'
import { NotLoaded } from '../../ui/not-loaded'
import { PageHeader } from '../../ui/page-header'
import { useLeads } from '../data/leads-data'
import { PhaseCard } from '../phases/phase-bar'
import { lastOpenPhaseText, phaseCounts } from '../phases/phase-counts'
import { CommissionCard } from './commission-card'
import { TargetMeter } from './target-meter'
import { TeamCharts } from './team-charts'
import { useFigures } from './use-figures'

/** How somebody does themselves: today's calls against the target, and what came of a period. */
export function MyScore({ range, period }: { range: DateRange; period: ReactNode }) {
  const { boot, me, leads, journey } = useLeads()
  // The cards below get shown, not range, so their wording goes with the figures that the hook
  // hands back.
  const { figures, shown, error, reload } = useFigures(range)
  // Drops below zero once the target is passed: 43 calls against 40 gives -3, which the text below
  // treats as hit, the same as 0.
  const left = boot.target - boot.doneToday
  const open = leads.filter(({ closed, owner }) => !closed && owner === me.id)
  // The number of paying customers comes with the figures, so it is undefined until they arrive.
  const counts = phaseCounts(journey, open, figures?.customers.paying)
  const target = left > 0 ? `${plural(left, 'call')} to today’s target.` : 'Target hit today.'
  return (
    <>
      <PageHeader title="My score" desc={`${target} Your calls, leads and commission.`} actions={period} />
      <div className="grid gap-5 *:min-w-0 *:mt-0!">
        <div data-tour="score-target" className="rounded-lg border border-line bg-card p-4 md:p-5">
          <TargetMeter day={boot} />
        </div>
        {figures ? (
          <>
            <MyFigures figures={figures} range={shown} customersSub={lastOpenPhaseText(journey, counts)} />
            <TeamCharts figures={figures} range={shown} />
          </>
        ) : (
          <NotLoaded rows={6} label="Working out the numbers" error={error} retry={reload} />
        )}
        <PhaseCard title="Your journey" journey={journey} counts={counts} />
        <CommissionCard title="Your commission" person={me.id} />
      </div>
    </>
  )
}

interface MyFiguresProps {
  figures: LeadsFigures
  range: DateRange
  customersSub: string
}

function MyFigures({ figures, range, customersSub }: MyFiguresProps) {
  const { go } = useApp()
  const { boot, journey } = useLeads()
  const { total, totalBefore, people, customers } = figures
  // The first row is taken as the person's own. If there is none, the tiles show zeros instead of
  // failing.
  const { open = 0, late = 0, demos = 0, demosDone = 0 } = people[0] ?? {}
  // Calls are compared with the previous period, except for the preset 'all', which has none
  // before it. The meetings tile is left out for a company that holds no meetings.
  return (
    <div data-tour="team-kpis">
      <StatTiles
        items={[
          {
            ...{ label: 'Calls', value: total, sub: `Target ${boot.target} a day` },
            delta:
              range.preset === 'all'
                ? undefined
                : deltaOf(total, totalBefore, { vs: previousPeriodWord(range) }),
          },
          {
            ...{ label: 'Overdue now', value: late, sub: `of ${plural(open, 'open lead')}` },
            ...(late > 0 && { tone: 'bad' as const }),
            onClick: () => go('leads.today'),
          },
          ...(journey.meets
            ? [
                {
                  ...{ label: journey.Ws, value: demos },
                  sub: `${demosDone} ${journey.hasTrial ? 'joined' : 'held'} (all time)`,
                },
              ]
            : []),
          { label: 'Customers', value: customers.paying, sub: customersSub },
        ]}
      />
    </div>
  )
}
