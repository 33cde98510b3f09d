import { useSyncExternalStore } from 'react'
import { listeners } from '../core/listeners'

let deleted: ReadonlySet<string> = new Set()
const changes = listeners()

/** Ids of drafts that lists leave out while Undo can still bring them back. */
export const useDeletedDrafts = () => useSyncExternalStore(changes.add, () => deleted)

export const hideDraft = (id: string) => change(new Set([...deleted, id]))
export const showDraft = (id: string) => change(new Set([...deleted].filter(other => other !== id)))

function change(next: ReadonlySet<string>) {
  deleted = next
  changes.tell()
}
