/** Whether somebody lets what is theirs go to the company's AI providers. */
export interface VexoConsent {
  /** only "allowed" counts; "changed" was given for other providers than those of now */
  status: 'allowed' | 'changed' | 'none'
  providers: AiProvider[]
  grantedAt?: string
  /** the privacy policy */
  url?: string
}

export interface AiProvider {
  id: string
  name: string
  /** what is used there */
  what: string
}
