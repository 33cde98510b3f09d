import {
  type OutreachChannel,
  type VoiceAgentProvider,
  WHATSAPP_FIELDS,
} from '../../../model/outreach/channel'

/** A new or an existing connection to an account. */
export interface Connecting {
  kind: OutreachChannel['kind']
  /** none for WhatsApp, and where we no longer offer it */
  provider?: VoiceAgentProvider | undefined
  channel?: OutreachChannel | undefined
}

export const fieldsOf = ({ kind, provider }: Connecting) =>
  kind === 'whatsapp' ? WHATSAPP_FIELDS : (provider?.fields ?? [])
