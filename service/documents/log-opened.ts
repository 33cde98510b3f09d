import type { ChangeCall } from '../kernel/call'
import { logDisclosure } from '../people'
import { folderOf } from './document-kinds'
import { Documents } from './documents'
import { seenAmong } from './reach'

/** Somebody's identity papers lie in their record too: whoever else opens them there is noted as well. */
export function logOpened(call: ChangeCall, id: string, download = false) {
  const { type, title, personId } = call.records(Documents).need(id)
  if (folderOf(type) === 'id_scans' && call.actor?.id !== personId)
    logDisclosure(call, personId, title, download ? 'Saved from their record' : 'Opened in their record')
}

export function logPacked(call: ChangeCall, ids: string[]) {
  for (const { id } of seenAmong(call, ids)) logOpened(call, id, true)
}
