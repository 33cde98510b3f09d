import type { DocumentLink } from '../documents/hub'

export interface SigningEvents {
  /** `document` is the signed copy, where there is one */
  'signing.ended': {
    request: string
    link: DocumentLink | undefined
    status: 'done' | 'declined' | 'cancelled'
    document: string
  }
}
