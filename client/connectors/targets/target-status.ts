/*
 * Puts the state of one target, or of several behind one card, into a tone and a short text, and
 * sorts webhooks by tool.
 */
import type { ConnectorTarget } from '../../../model/connectors/targets'
import { type ConnectorStatus, connected, NOT_CONNECTED, needsAttention } from '../connector'
import { agoText } from '../times'

export function targetStatus({ state, lastError, lastOkAt, pending }: ConnectorTarget): ConnectorStatus {
  if (state === 'off') return PAUSED
  if (state === 'attention') return needsAttention(lastError || 'the last delivery failed.')
  if (state === 'ok') return connected(`Connected · last delivery ${agoText(lastOkAt)}`)
  return connected(`Connected · ${pending ? 'sending now' : 'nothing sent yet'}`)
}

/** Of a card that stands for several. */
export function targetsStatus(targets: ConnectorTarget[]): ConnectorStatus {
  if (!targets.length) return NOT_CONNECTED
  // One failing target outweighs the healthy ones, so its error is what the card shows.
  const failing = targets.find(({ state }) => state === 'attention')
  if (failing) return targetStatus(failing)
  // Paused targets don't count: with two enabled and one paused the text starts with "2
  // connected".
  const on = targets.filter(({ enabled }) => enabled)
  if (!on.length) return PAUSED
  const last = on
    .map(({ lastOkAt }) => lastOkAt)
    .sort()
    .at(-1)
  const head = on.length > 1 ? `${on.length} connected` : 'Connected'
  return connected(`${head} · ${last ? `last activity ${agoText(last)}` : 'nothing sent yet'}`)
}

const PAUSED: ConnectorStatus = { tone: 'muted', text: 'Paused', connected: false }

/** The tool that a webhook leads to, as its address tells. */
export function toolOfAddress(urlHint: string): WebhookTool {
  // The first match wins, and what matches nothing falls to 'webhook', so each address belongs to
  // exactly one tool.
  const hint = urlHint.toLowerCase()
  if (hint.includes('zapier.com')) return 'zapier'
  if (hint.includes('make.com')) return 'make'
  return hint.includes('n8n') ? 'n8n' : 'webhook'
}

export type WebhookTool = 'webhook' | 'zapier' | 'make' | 'n8n'
