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

/** One message to a target, as its log shows it. */
export interface TargetDelivery {
  id: string
  event: string
  test: boolean
  /** `waiting` for another try */
  status: 'ok' | 'failed' | 'sending' | 'waiting'
  canSendAgain: boolean
  /** what the receiver answered, as HTTP says it; 0 without an answer */
  code: number
  ms: number
  attempts: number
  /** a moment, or empty */
  nextAt: string
  error: string
  at: string
}

export interface TargetSave extends Pick<ConnectorTarget, 'kind' | 'name' | 'events' | 'enabled'> {
  id?: string | undefined
  /** without one, the stored address stays */
  url?: string | undefined
}

export interface TargetTest {
  ok: boolean
  code: number
  ms: number
  error: string
}
