/*
 * Puts together the page of one AI app: how to connect it, the reader's connections, actions that
 * wait for an answer and the log. The app comes from the page's parameters, or from tabs when the
 * parameters name none. A single 'ai.overview' answer is handed down to the sections, and those
 * that change something get its reload, so that after a change they all show the same new state.
 * Company limits show to owners alone.
 */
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
  // Undefined when the parameter is missing or matches no app.
  const named = AI_APPS.find(({ id }) => id === params.app)
  // The tab's choice lives here and not in the address, so it starts at the first app each time
  // the page mounts.
  const [picked, pick] = useState<string>(AI_APPS[0].id)
  // The parameter goes before the tab, and the first app closes the chain, so app is always set
  // for the code below.
  const app = named ?? AI_APPS.find(({ id }) => id === picked) ?? AI_APPS[0]
  const { data: overview, error, reload } = useLoaded(() => rpc('ai.overview'))
  // The error takes over the page only while there is no overview. If a later reload fails, what
  // was loaded stays on screen.
  if (error && !overview)
    return (
      <Page width="read">
        <PageHeader title="AI apps" />
        <NotLoaded error={error} retry={reload} />
      </Page>
    )

  // Becomes false for those who may not open the connectors' settings, which leaves the header
  // without a back button.
  const back = allows('settings.connectors') && (
    <BackButton label="Connectors" onClick={() => go('settings.connectors')} />
  )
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
      {overview ? (
        <AiApp app={app} overview={overview} reload={reload} />
      ) : (
        <NotLoaded rows={5} error={undefined} retry={reload} />
      )}
    </Page>
  )
}

interface AiAppProps {
  app: (typeof AI_APPS)[number]
  overview: AiOverview
  /**
   * Loads the overview anew. The sections wait for it after a change, so their buttons needn't
   * keep a copy of the data.
   */
  reload(): Promise<void>
}

/**
 * The waiting actions come first and aren't narrowed to this app, as they get the whole overview.
 * The reader's connections are filtered by page, and other people's show only when the count for
 * this id is above zero.
 */
function AiApp({ app: { id, ready }, overview, reload }: AiAppProps) {
  // A filled blocked text replaces the setup steps with the reason. The sections below it stay, so
  // existing connections can still be ended.
  const { blocked, url, owner, connections, others } = overview
  return (
    <>
      <WaitingActions overview={overview} onAnswered={reload} />
      <Section tour="ai-connect">
        <Card className="group/dz relative isolate p-5">
          <DitherBand width="42%" />
          {blocked ? (
            <p className="max-w-md text-sm text-warn">{blocked}</p>
          ) : (
            <AppSetupSteps app={id} url={url} isOwner={owner} />
          )}
        </Card>
      </Section>
      {ready && (
        <Section title="Your connections" tour="ai-mine">
          <ConnectionList
            connections={connections.filter(({ app }) => pageOfApp(app) === id)}
            onEnded={reload}
          />
        </Section>
      )}
      {owner && <CompanyLimits overview={overview} onSaved={reload} />}
      {Boolean(others[id]) && <OthersConnections app={id} onEnded={reload} />}
      <Activity app={id} showsPeople={owner} />
    </>
  )
}
