import type { ComplianceFile } from '../../../model/compliance/boot'
import { kind } from '../../kernel/store/kind'

export interface TaskFile extends Omit<ComplianceFile, 'id'> {
  /** under which it lies in the company's documents */
  document: string
  /** what left with its filing in Documents comes back with it */
  removed?: { by: string; at: string; why: string; withFiling?: boolean }
  isRemoved: boolean
}

export const TaskFiles = kind<TaskFile>('compliance_file', {
  area: 'compliance',
  history: true,
  columns: ['task', 'isRemoved'],
  indexes: [['task', 'isRemoved']],
  personal: ['name'],
})
