/*
 * Shows the connectors as cards and opens a sheet for the one that is clicked. `useConnections`
 * reads what is known, `connectorCatalogue` picks the connectors that apply, the search narrows
 * them, and each works out its own status from `known`. `opened` holds the id of the open sheet,
 * with an empty string for none. Sheets hand their changes back through setters, so the cards
 * follow at once, and closing one reads everything again.
 */
import './tour'
import { useState } from 'react'
import { pluralWord } from '../../model/words'
import { AiAppCards } from '../ai-apps'
import type { PageProps } from '../core/client-module'
import { AnimatedCount } from '../ui/animated-number'
import { Badge } from '../ui/badge'
import { Button } from '../ui/button'
import { CardGrid, ConnectorCard, ConnectorCards } from '../ui/connector-card'
import { DialogFor } from '../ui/dialog-for'
import { HeldPlace } from '../ui/held-place'
import { Page } from '../ui/page'
import { PageHeader } from '../ui/page-header'
import { SearchField } from '../ui/search-field'
import { Skeleton } from '../ui/skeletons'
import { EmptyState, ErrorState } from '../ui/states'
import { StatusDot } from '../ui/status-dot'
import { connectorCatalogue } from './catalogue'
import {
  CONNECTOR_GROUPS,
  type Connections,
  type ConnectorEntry,
  type ConnectorStatus,
  isFoundBy,
} from './connector'
import { GoogleCalendarSheet } from './google-calendar/google-calendar-sheet'
import { useGoogleReturn } from './google-calendar/use-google-return'
import { ConnectorLogo } from './kit/connector-logo'
import { OutreachCards, useOutreachChannels } from './outreach/outreach-cards'
import { useConnections } from './use-connections'

/** Every tool outside that the company works with, and how each of them is connected. */
export function ConnectorsPage({ params }: PageProps) {
  // Only `csv` can be opened from the address; any other value opens nothing. It is read for the
  // first render alone, so a later change of the parameter has no effect.
  const [opened, open] = useState(params.open === 'csv' ? 'csv' : '')
  const [typed, search] = useState('')
  // The AI cards do their own filtering and report through `onShown` how many are left. The page
  // needs the number to tell whether the search found nothing at all.
  const [aiApps, countAiApps] = useState(0)
  const connections = useConnections({ holdsStill: opened !== '' })
  const { known, error, reload, setOverview, setForm, setGcal } = connections
  const outreach = useOutreachChannels(typed)
  const { overview } = known
  // Outreach channels that are missing are still loading, while an empty list is an answer: none
  // of them fit the search.
  const isLoading = !outreach || connections.isLoading
  const close = () => {
    open('')
    void reload()
  }
  // The sheet opens with or without a state. After a failed return there is none to take over, and
  // the sheet then offers the button to connect.
  useGoogleReturn(params, state => {
    if (state) setGcal(state)
    open('gcal')
  })

  // Stands below all the hooks, because React needs the same ones to run in every render, also
  // when this returns early.
  if (error)
    return (
      <Page>
        <Heading />
        <ErrorState title="Connectors didn't load" error={error} retry={reload} />
      </Page>
    )
  const catalogue = connectorCatalogue(known)
  const found = catalogue.filter(connector => isFoundBy(typed, connector))
  // The heading counts the whole catalogue, so searching doesn't change its numbers. `Catalogue`
  // has the typed text as its key and is therefore mounted anew with every change of it. The
  // message for no results needs all three sources to be empty: connectors, outreach and AI apps.
  // A sheet from the catalogue is drawn only with an overview, which its props require.
  return (
    <Page>
      <Heading statuses={isLoading ? undefined : catalogue.map(({ status }) => status(known))} />
      <SearchField
        label="Search connectors"
        clearLabel="Clear search"
        value={typed}
        onChange={search}
        tour="con-search"
      />
      {isLoading ? (
        <Placeholders />
      ) : (
        <>
          <AiAppCards typed={typed} onShown={countAiApps} />
          <OutreachCards channels={outreach} />
          <Catalogue key={typed} connectors={found} known={known} onOpen={open} />
          {!found.length && !outreach.length && !aiApps && (
            <NothingFound typed={typed} onClear={() => search('')} />
          )}
        </>
      )}
      <GoogleCalendarSheet open={opened === 'gcal'} onClose={close} known={known} onState={setGcal} />
      <DialogFor value={overview && catalogue.find(({ id }) => id === opened)}>
        {({ id, Sheet }, isOpen) =>
          overview &&
          Sheet && (
            <Sheet
              id={id}
              open={isOpen}
              onClose={close}
              known={known}
              overview={overview}
              onOverview={setOverview}
              onForm={setForm}
            />
          )
        }
      </DialogFor>
    </Page>
  )
}

/**
 * Missing statuses mean that the page is still loading, which is different from an empty list;
 * `HeldPlace` is given them as they are, and the counts inside fall back to none.
 */
const Heading = ({ statuses }: { statuses?: ConnectorStatus[] | undefined }) => (
  <PageHeader
    title="Connectors"
    desc="Connect the tools you already use."
    info="Owners manage connectors; People admins can connect Google Calendar. Keys stay on the server and never come back to the browser."
    actions={
      <HeldPlace until={statuses}>
        <Standing statuses={statuses ?? []} />
      </HeldPlace>
    }
  />
)

/**
 * A connector that needs attention counts as connected as well. Three good ones and one with a
 * warning give "4 connected" and "1 needs attention", not three and one.
 */
function Standing({ statuses }: { statuses: ConnectorStatus[] }) {
  const connected = statuses.filter(status => status.connected).length
  const attention = statuses.filter(({ tone }) => tone === 'warn').length
  return (
    <p data-tour="con-status" className="flex gap-2">
      <Badge>
        <StatusDot tone={connected ? 'good' : 'muted'} />
        <span>
          <AnimatedCount value={connected} /> connected
        </span>
      </Badge>
      {attention > 0 && (
        <Badge tone="warn">
          <StatusDot tone="warn" />
          {attention} {pluralWord(attention, 'needs', 'need')} attention
        </Badge>
      )}
    </p>
  )
}

interface CatalogueProps {
  connectors: ConnectorEntry[]
  known: Connections
  onOpen(id: string): void
}

/**
 * Groups follow the order of `CONNECTOR_GROUPS`, and one that the search has emptied loses its
 * title too. The tour's `con-card` is compared with the first of all connectors, not of each
 * group, so that it isn't repeated in every group.
 */
const Catalogue = ({ connectors, known, onOpen }: CatalogueProps) =>
  CONNECTOR_GROUPS.map(group => {
    const own = connectors.filter(connector => connector.group === group)
    return (
      own.length > 0 && (
        <ConnectorCards key={group} title={group} tour={group === 'Send data out' ? 'con-out' : undefined}>
          {own.map(({ id, logo, status, title, blurb }) => (
            <ConnectorCard
              key={id}
              icon={<ConnectorLogo id={logo} />}
              title={title}
              blurb={blurb}
              status={status(known)}
              tour={id === connectors[0]?.id ? 'con-card' : undefined}
              onClick={() => onOpen(id)}
            />
          ))}
        </ConnectorCards>
      )
    )
  })

/**
 * The place can serve as key since the six never move or change.
 */
const Placeholders = () => (
  <div role="status" aria-busy="true" aria-label="Loading connectors" className="mt-8">
    <CardGrid>
      {Array.from({ length: 6 }, (_, place) => (
        <Skeleton key={place} className="h-37 rounded-lg" />
      ))}
    </CardGrid>
  </div>
)

/**
 * The text is trimmed as it is for the search itself, so the quotes hold what was really looked
 * for.
 */
const NothingFound = ({ typed, onClear }: { typed: string; onClear(): void }) => (
  <div className="mt-8">
    <EmptyState
      title={`Nothing matches "${typed.trim()}"`}
      body="Try Zapier, Slack, calendar or CSV."
      action={
        <Button variant="outline" onClick={onClear}>
          Show all connectors
        </Button>
      }
    />
  </div>
)
