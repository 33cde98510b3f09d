/** An account that calls or writes for the company. Its key never leaves the service. */
export interface OutreachChannel {
  id: string
  kind: 'voice' | 'whatsapp'
  /** id of the voice service, or `meta` */
  provider: string
  name: string
  /** plans call and write through it: nothing it needs is missing */
  enabled: boolean
  /** names of the fields that must still be filled in */
  missing: string[]
  /** what isn't secret, by the fields' keys */
  config: Record<string, string>
  /** by which people know the stored key again; empty when none is stored */
  keySet: string
  hookSecretSet: boolean
  /** where a voice service sends what came of a call */
  hook: string
}

export interface VoiceAgentProvider {
  id: string
  label: string
  site: string
  /** how to connect it */
  setup: string
  keyLabel?: string | undefined
  /** its agents and numbers can be listed */
  lists: boolean
  fields: ProviderField[]
}

export interface ProviderField {
  key: string
  label: string
  hint: string
  optional?: boolean | undefined
  /** written, never read */
  secret?: boolean | undefined
  /** which of the service's lists offers its values */
  list?: string | undefined
  choices?: Choice[] | undefined
}

export interface Choice {
  id: string
  label: string
}

export const WHATSAPP_FIELDS: ProviderField[] = [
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
