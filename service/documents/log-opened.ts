import type { ChangeCall, ReadCall } from '../kernel/call'
import { logDisclosure } from '../people'
import { folderOf } from './document-kinds'
import { Documents } from './documents'
import { seenAmong } from './reach'

/** Somebody's identity papers lie in their record too: whoever else opens them there is noted as well. */
export function logOpened(call: ChangeCall, id: string, download = false) {
  const { title, module } = call.records(Documents).need(id)
  if (module === 'payroll') call.tell('payroll.filesOpened', { document: id })
  if (!wasIdentityPaper(call, id)) return
  const reason = download ? 'Saved from their record' : 'Opened in their record'
  for (const person of everyoneItWasOf(call, id))
    if (person !== call.actor?.id) logDisclosure(call, person, title, reason)
}

/** Also those out of whose record somebody moved it, to open it elsewhere. */
function everyoneItWasOf(call: ReadCall, id: string) {
  const documents = call.records(Documents)
  const earlier = documents.past(id).map(({ changes }) => changes.personId?.[0])
  return new Set([documents.need(id).personId, ...earlier].flatMap(person => person || []))
}

export function logPacked(call: ChangeCall, ids: string[]) {
  for (const { id } of seenAmong(call, ids)) logOpened(call, id, true)
}

/** Also what waits to be filed as one, or is called something else just now. */
function wasIdentityPaper(call: ReadCall, id: string) {
  const { type, suggest } = call.records(Documents).need(id)
  const earlier = call
    .records(Documents)
    .past(id)
    .flatMap(({ changes }) => changes.type ?? [])
  return [type, suggest?.type, ...earlier].some(type => type && folderOf(type) === 'id_scans')
}
