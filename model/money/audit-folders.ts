import type { FileRef } from '../kernel/files'
import type { Traits } from '../traits'

export const AUDITOR_LINK_DAYS = [7, 30, 90] as const

/** Of those that people save themselves; the oldest that nobody shares makes room for the next. */
export const MOST_SAVED = 12

export type FolderStanding = 'making' | 'ready' | 'failed'

/** Everything an auditor asks for about the books up to a day. */
export interface AuditFolder {
  id: string
  as_of: string
  standing: FolderStanding
  files: number
  /** entries without evidence */
  missing: number
  reason: 'close' | 'hand'
  by_name: string
  /** those that work */
  links: FolderLink[]
}

export interface FolderLink {
  id: string
  /** who it is for */
  label: string
  /** who made it, or took it over from them */
  by_name: string
  expires_at: string
  downloads: number
}

/** What an auditor sees behind their link. */
export interface SharedFolder {
  company: string
  as_of: string
  files: number
  size: number
  expires_at: string
}

export interface AuditFolderMethods {
  /** newest first */
  'acc.folders.list'(): { items: AuditFolder[] }
  /** put together in the background */
  'acc.folder.make'(): void
  /** once more, where it couldn't be put together */
  'acc.folder.remake'(id: string): void
  'acc.folder.zip'(id: string): FileRef
  /** the address is told only now */
  'acc.folder.link'(id: string, link: { label: string; days: number }): { url: string }
  'acc.folder.unlink'(link: string): void
  'acc.audit.get'(token: string): SharedFolder
  'acc.audit.open'(token: string): FileRef
}

export const auditFolderTraits = {
  'acc.folder.zip': 'read anew',
} as const satisfies Traits<AuditFolderMethods>
