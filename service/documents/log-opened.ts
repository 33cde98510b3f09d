import type { ChangeCall } from '../kernel/call'
import { logDisclosure } from '../people'
import { Documents } from './documents'

/** Somebody's identity papers lie in their record too: whoever else opens them there is noted as well. */
export function logOpened(call: ChangeCall, id: string, download = false) {
  const { type, title, personId } = call.records(Documents).need(id)
  if (type === 'id_scan' && call.actor?.id !== personId)
    logDisclosure(call, personId, title, download ? 'Saved from their record' : 'Opened in their record')
}
