import type { FolderStanding } from '../../../../model/money/audit-folders'
import type { ReadCall } from '../../../kernel/call'
import type { Rec } from '../../../kernel/store/kind'
import { AuditLinks, type StoredFolder } from './folder-records'
import { packFolder } from './pack-folder'

/** Where a folder stands: its archive is there, on its way, or was given up after some tries. */
export function standingOf(
  call: ReadCall,
  { id, file }: Pick<Rec<StoredFolder>, 'id' | 'file'>,
): FolderStanding {
  if (file) return 'ready'
  return call.progress(packFolder, id)?.failed === 0 ? 'making' : 'failed'
}

export const liveLinks = (call: ReadCall, which: { folder: string } | { by: string }) =>
  call
    .records(AuditLinks)
    .find(which)
    .filter(({ stopped, expiresAt }) => !stopped && expiresAt > call.now.toISOString())
