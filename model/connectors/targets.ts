/** An address outside to which the company's events go, or a chat channel that gets its alerts. */
export interface ConnectorTarget {
  id: string
  kind: TargetKind
  name: string
  /** the address, as far as it isn't a secret */
  urlHint: string
  /** ids of events, or of kinds of alerts for a chat */
  events: string[]
  enabled: boolean
  /** `attention` once a delivery failed; `new` until one has arrived */
  state: 'off' | 'attention' | 'ok' | 'new'
  lastError: string
  lastOkAt: string
  /** something waits to go out */
  pending: boolean
  createdBy: string
}

export const TARGET_KINDS = ['webhook', 'slack', 'gchat'] as const
export type TargetKind = (typeof TARGET_KINDS)[number]

export interface WebhookEventKind {
  /** its name, as it's sent */
  id: string
  label: string
  module: string
}

export interface AlertKind {
  id: string
  label: string
}
