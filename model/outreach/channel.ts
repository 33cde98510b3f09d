/** An account that calls or writes for the company. Its key never leaves the service. */
export interface OutreachChannel {
  id: string
  kind: 'voice' | 'whatsapp'
  /** id of the voice service, or `meta` */
  provider: string
  name: string
  enabled: boolean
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
