import { kind } from '../../../kernel/store/kind'

export interface StoredFolder {
  asOf: string
  reason: 'close' | 'hand'
  by: string
  at: string
  /** the archive; none while it is being made */
  file: string
  files: number
  missing: number
}

export const AuditFolders = kind<StoredFolder>('acc_audit_folder', {
  area: 'money',
  history: true,
  columns: ['at'],
  indexes: [['at']],
})

/** A way in for an auditor; its key is kept nowhere but with them. */
export const AuditLinks = kind<{
  folder: string
  label: string
  expiresAt: string
  stopped: boolean
  downloads: number
  /** who made it, or took it over from them */
  by: string
}>('acc_audit_link', {
  area: 'money',
  history: true,
  columns: ['folder', 'by'],
  indexes: [['folder'], ['by']],
})
