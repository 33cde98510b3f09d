import type { ComponentType } from 'react'
import type { GcalState } from '../../model/connectors/google-calendar'
import type { ConnectorModule, ConnectorsOverview } from '../../model/connectors/overview'
import type { AdConnection } from '../../model/leads/connections'
import type { LeadIntakeStatus, WebsiteForm } from '../../model/leads/intake'
import type { LogoId } from './kit/connector-logo'

/** A tool that the company can be connected to: its card, and the sheet that opens from it. */
export interface ConnectorEntry {
  id: string
  group: (typeof CONNECTOR_GROUPS)[number]
  title: string
  blurb: string
  logo: LogoId
  /** the part of the product it belongs to */
  module: ConnectorModule
  /** other words people look for it by */
  keywords: string
  status(known: Connections): ConnectorStatus
  /** none for the one whose sheet the page has apart */
  Sheet?: ComponentType<ConnectorSheetProps>
}

/** From top to bottom. */
export const CONNECTOR_GROUPS = [
  'Get leads in',
  'Send data out',
  'Calendars and alerts',
  'Import and export',
] as const

/** All that the page reads; what isn't there didn't come yet, or not at all. */
export interface Connections {
  overview?: ConnectorsOverview | undefined
  gcal?: GcalState | undefined
  meta?: AdConnection | undefined
  form?: WebsiteForm | undefined
  intake?: LeadIntakeStatus | undefined
  /** what couldn't be read: it may be connected all the same */
  unread?: readonly ConnectionPart[]
}

export type ConnectionPart = 'gcal' | 'meta' | 'form' | 'intake'

export interface ConnectorSheetProps {
  /** of the connector, for a sheet that several share */
  id: string
  open: boolean
  onClose(): void
  known: Connections
  overview: ConnectorsOverview
  /** takes over what a change answered */
  onOverview(overview: ConnectorsOverview): void
  onForm(form: WebsiteForm): void
}

export interface ConnectorStatus {
  /** `auto` is always there */
  tone: 'good' | 'warn' | 'auto' | 'muted'
  text: string
  /** counts as connected at the top of the page */
  connected: boolean
}

export const NOT_CONNECTED: ConnectorStatus = { tone: 'muted', text: 'Not connected', connected: false }

/** Of what the page doesn't know yet, or couldn't find out. */
export const unknownStatus = ({ unread = [] }: Connections, part: ConnectionPart): ConnectorStatus => ({
  ...NOT_CONNECTED,
  text: unread.includes(part) ? "Couldn't be checked just now" : 'Checking…',
})

export const connected = (text: string): ConnectorStatus => ({ tone: 'good', text, connected: true })
export const needsAttention = (why: string): ConnectorStatus => ({
  tone: 'warn',
  text: `Needs attention: ${why}`,
  connected: true,
})

/** What was typed stands in it as it is, in one piece. */
export const isFoundBy = (
  typed: string,
  { title, blurb, keywords }: Pick<ConnectorEntry, 'title' | 'blurb' | 'keywords'>,
) => `${title} ${blurb} ${keywords}`.toLowerCase().includes(typed.trim().toLowerCase())
