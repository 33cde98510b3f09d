/*
 * Loads one person's plan by the `pid` in the page's parameters and picks a screen from the state
 * of that load: waiting or failed, no plan, or the plan itself. The two screens that follow a
 * finished load write through the same `setData`. A plan that is started or changed there shows up
 * without loading the page again.
 */
import '../tours'
import type { JoinerPlan } from '../../../model/journeys/plan'
import type { PageProps } from '../../core/client-module'
import { Card } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { ErrorState } from '../../ui/states'
import { BackToJoiners } from './back-to-joiners'
import { PlanView } from './plan-view'
import { StartPlanForm } from './start-plan-form'
import { useJoinerPlan } from './use-joiner-plan'

/** Somebody's first weeks, as their manager, their buddy and People see them. */
export function JoinerPlanPage({ params: { pid = '' } }: PageProps) {
  const store = useJoinerPlan(pid)
  const { data, setData, error, reload } = store
  // An error counts only while there is no data; with data at hand it doesn't replace the page.
  if (!data)
    return (
      <Page>
        {error ? <ErrorState error={error} retry={reload} /> : <Loading label="Opening the plan" />}
      </Page>
    )
  if (!data.plan) return <NoPlanView pid={pid} joiner={data} onStarted={setData} />
  // The id as key remounts the view when a different plan arrives, for example a new one started
  // after an ended one, so open dialogs and typed text don't carry over.
  return <PlanView key={data.plan.id} pid={pid} joiner={data} plan={data.plan} store={store} />
}

interface NoPlanViewProps {
  pid: string
  joiner: JoinerPlan
  onStarted(joiner: JoinerPlan): void
}

const NoPlanView = ({ pid, joiner, onStarted }: NoPlanViewProps) => (
  <Page width="read">
    <PageHeader
      back={<BackToJoiners />}
      title="No onboarding plan"
      desc="Plans start by themselves when People approves a joiner."
    />
    {joiner.canStart && (
      <Card className="p-4 md:p-5">
        <StartPlanForm pid={pid} joiner={joiner} onStarted={onStarted} />
      </Card>
    )}
  </Page>
)
