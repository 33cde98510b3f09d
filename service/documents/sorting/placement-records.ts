import type { FilingPlacement, FilingTarget } from '../../../model/documents/sorting'
import { kind } from '../../kernel/store/kind'

export interface Placement {
  target: FilingTarget
  area: string
  label: string
  reason: string
  checks: FilingPlacement['checks']
  /** from 0 to 100 */
  score: number
  status: FilingPlacement['status'] | 'rejected'
  /** empty for automatic filing */
  by: string
  at: string
  /** of a place among the records of another module: which document, and which record */
  document?: string
  record?: string
}

/** Where a document belongs, by its id; what it proves besides has one for each record. */
export const Placements = kind<Placement>('document_placement', {
  area: 'documents',
  personal: ['label', 'reason', 'checks'],
  history: true,
  columns: ['status', 'at', 'by', 'document'],
  indexes: [['status', 'at'], ['document']],
})
