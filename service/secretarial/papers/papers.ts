import type { BookPaper, PaperKind } from '../../../model/secretarial/book'
import { kind } from '../../kernel/store/kind'

/** What the company folder knows of a paper beside its document, whose id it has. */
export interface StoredPaper extends Pick<BookPaper, 'kind' | 'title' | 'ref' | 'date' | 'sentTo' | 'void'> {
  /** empty for what belongs to none */
  eventId: string
  /** one of the folder's sections */
  section: string
  at: string
  by: string
  /** asks others to sign it; nothing once they have */
  request?: string
}

export const Papers = kind<StoredPaper>('cosec_paper', {
  area: 'secretarial',
  history: true,
  columns: ['eventId', 'request'],
  indexes: [['eventId'], ['request']],
})

/** How the papers of each kind lie among the company's documents. */
export const FILED_AS: Record<PaperKind, 'minutes' | 'resolution' | 'share_paper' | 'other'> = {
  notice: 'resolution',
  circular: 'resolution',
  proxy: 'resolution',
  consent: 'resolution',
  minutes: 'minutes',
  extract: 'resolution',
  allotment: 'share_paper',
  certificate: 'share_paper',
  letter: 'other',
  application: 'other',
  'official-notice': 'other',
  register: 'share_paper',
  signed: 'minutes',
  upload: 'other',
}
