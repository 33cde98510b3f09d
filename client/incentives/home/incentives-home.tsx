/*
 * Loads the home data of one month and shows it as an overview for those who may edit schemes or
 * as a personal page for others. Picking a month, in the toolbar or in a chart, goes through
 * setMonth, and the view is dimmed while its data is stale.
 */
import './tour'
import { outranks } from '../../../model/access'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { MonthToolbar } from '../month-toolbar'
import { currentMonthBd, useByMonth } from '../use-by-month'
import { AttentionList } from './attention-list'
import { EarnerHeader, RunnerHeader } from './home-headers'
import { IncentivesOverview } from './incentives-overview'
import { MyIncentives } from './my-incentives'

/** Incentives at a glance: of everybody for those who design schemes, of the reader for all others. */
export function IncentivesHome({ params }: PageProps) {
  const { role } = useApp()
  const { month, setMonth, data, isStale, error, reload } = useByMonth({
    keptAs: 'inc.home.month',
    asked: params.month,
    usual: currentMonthBd(),
    // The month is stored with its data, so the view can label what it shows even when another
    // month has been picked since.
    load: async month => ({ ...(await rpc('inc.home', month)), month }),
  })
  // Before data arrives the role decides on header and width; after that canEdit does, also when
  // it is false, since ?? passes over just null and undefined.
  const runs = data?.canEdit ?? outranks(role, 'admin')
  const view = data && { home: data, month: data.month, onMonth: setMonth }
  // The toolbar also shows after an error, so that another month can be tried.
  return (
    <Page width={runs ? 'dash' : 'read'}>
      {runs ? <RunnerHeader month={month} /> : <EarnerHeader month={month} />}
      {runs && data && <AttentionList home={data} />}
      {(data || error) && (
        <MonthToolbar month={month} onMonth={setMonth} tour="inc-month">
          {data?.locked && <Badge tone="info">Approved</Badge>}
        </MonthToolbar>
      )}
      {view ? (
        <div aria-busy={isStale} className="transition-opacity aria-busy:opacity-60">
          {runs ? <IncentivesOverview {...view} /> : <MyIncentives {...view} />}
        </div>
      ) : (
        <NotLoaded rows={8} label="Loading incentives" error={error} retry={reload} />
      )}
    </Page>
  )
}
