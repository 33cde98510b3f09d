import { useSyncExternalStore } from 'react'
import { listeners } from '../core/listeners'

let deletedDrafts: ReadonlySet<string> = new Set()
const changes = listeners()

/** Ids of drafts that lists leave out while Undo can still bring them back. */
export const useDeletedDrafts = () => useSyncExternalStore(changes.add, () => deletedDrafts)

export const hideDraft = (id: string) => change(new Set([...deletedDrafts, id]))
export const showDraft = (id: string) => change(new Set([...deletedDrafts].filter(other => other !== id)))

function change(next: ReadonlySet<string>) {
  deletedDrafts = next
  changes.tell()
}
