import type { OutreachChannel, ProviderField, VoiceAgentProvider } from '../../../model/outreach/channel'

/** A new or an existing connection to an account. */
export interface Connecting {
  kind: OutreachChannel['kind']
  /** none for WhatsApp, and where we no longer offer it */
  provider?: VoiceAgentProvider | undefined
  channel?: OutreachChannel | undefined
}

export const fieldsOf = ({ kind, provider }: Connecting) =>
  kind === 'whatsapp' ? WHATSAPP_FIELDS : (provider?.fields ?? [])

const WHATSAPP_FIELDS: ProviderField[] = [
  {
    key: 'phoneNumberId',
    label: 'Phone number ID',
    hint: 'Meta Business › WhatsApp Manager › API setup.',
  },
  {
    key: 'template',
    label: 'Approved template name',
    hint: 'Messages to people who haven’t written to you first must use an approved template.',
  },
  { key: 'language', label: 'Template language code', hint: 'For example en or bn.', optional: true },
]
