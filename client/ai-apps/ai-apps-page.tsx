import './tour'
import { useState } from 'react'
import { AI_APPS, pageOfApp } from '../../model/ai-apps/ai-apps'
import type { AiOverview } from '../../model/ai-apps/methods'
import { useApp } from '../core/app-context'
import type { PageProps } from '../core/client-module'
import { rpc } from '../core/rpc'
import { useLoaded } from '../core/use-loaded'
import { DitherBand } from '../ui/backdrop/dither-band'
import { Card, Section } from '../ui/layout'
import { NotLoaded } from '../ui/not-loaded'
import { Page } from '../ui/page'
import { BackButton, PageHeader } from '../ui/page-header'
import { Tabs } from '../ui/tabs'
import { Activity } from './activity'
import { AppIcon } from './app-icon'
import { CompanyLimits } from './company-limits'
import { AppSetupSteps } from './connecting/app-setup-steps'
import { ConnectionList } from './connection-list'
import { OthersConnections } from './others-connections'
import { WaitingActions } from './waiting/waiting-actions'

/** How to use VexoKX from Claude and other AI apps, and what they may do. */
export function ClaudePage({ params }: PageProps) {
  const { go, allows } = useApp()
  const named = AI_APPS.find(({ id }) => id === params.app)
  const [picked, pick] = useState<string>(AI_APPS[0].id)
  const app = named ?? AI_APPS.find(({ id }) => id === picked) ?? AI_APPS[0]
  const { data: overview, error, reload } = useLoaded(() => rpc('ai.overview'))
  if (error && !overview)
    return (
      <Page width="read">
        <PageHeader title="AI apps" />
        <NotLoaded error={error} retry={reload} />
      </Page>
    )

  const back = allows('settings.connectors') && (
    <BackButton label="Connectors" onClick={() => go('settings.connectors')} />
  )
  const mine = overview?.connections.filter(connection => pageOfApp(connection.app) === app.id)
  return (
    <Page width="read">
      <PageHeader
        title={app.name}
        desc={app.ready ? `Use VexoKX from ${app.shortName}, with your own access.` : 'Not available yet.'}
        back={back}
        actions={<AppIcon app={app.name} size="lg" />}
      />
      {!('app' in params) && (
        <div data-tour="ai-apps" className="mb-8">
          <Tabs
            label="Which app"
            value={app.id}
            onChange={pick}
            tabs={AI_APPS.map(({ id, shortName }) => ({ id, label: shortName }))}
          />
        </div>
      )}
      {overview && <WaitingActions waiting={overview.waiting} onAnswered={reload} />}
      <Section tour="ai-connect">
        <Card className="group/dz relative isolate p-5">
          <DitherBand />
          <Connect overview={overview} app={app.id} />
        </Card>
      </Section>
      {app.ready && (
        <Section title="Your connections" tour="ai-mine">
          {mine ? (
            <ConnectionList connections={mine} onEnded={reload} />
          ) : (
            <NotLoaded rows={1} error={undefined} retry={reload} />
          )}
        </Section>
      )}
      {overview?.owner && (
        <>
          <CompanyLimits overview={overview} onSaved={reload} />
          {Boolean(overview.others[app.id]) && <OthersConnections app={app.id} onEnded={reload} />}
        </>
      )}
      <Activity app={app.id} showsPeople={Boolean(overview?.owner)} />
    </Page>
  )
}

function Connect({
  overview,
  app,
}: {
  overview: AiOverview | undefined
  app: (typeof AI_APPS)[number]['id']
}) {
  if (overview?.blocked) return <p className="max-w-md text-sm text-warn">{overview.blocked}</p>
  return <AppSetupSteps app={app} url={overview?.url ?? ''} isOwner={Boolean(overview?.owner)} />
}
