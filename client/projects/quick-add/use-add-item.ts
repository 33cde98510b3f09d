/*
 * Saves a quickly typed item while the list already shows it. A temporary row goes in first, the
 * server call follows, and the row is then swapped for the saved one or taken out again. A ref
 * carries the attempt across calls, so a repeated title can use the same idempotency key. For a
 * child item, one whose defaults have a parentId, no row is drawn, and onAdded is how the caller
 * learns of it.
 */
import { useRef } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { errorOr } from '../../core/error-texts'
import { findById } from '../../core/find-by-id'
import { rpc, withIdem } from '../../core/rpc'
import { uuid } from '../../core/uuid'
import { isUnsettledSave } from '../../ui/use-idempotent-submit'
import { useProjects } from '../data/use-projects'
import type { QuickAddResult } from '../lib/quick-add'
import type { ItemDefaults } from './item-defaults'
import { itemRowOf, newItem, temporaryItem } from './new-item'

interface AddItem {
  defaults: ItemDefaults
  teamId: string | undefined
  onAdded?(added: { id: string; key?: string }): void
}

/** Adds what was typed: it shows at once, and answers false when it has to be typed again. */
export function useAddItem(boot: ProjectsBoot, { defaults, teamId, onAdded }: AddItem) {
  const { add, replace, remove } = useProjects()
  // a retry of the same title, while nobody knows whether the first one counts, must not make a second item
  const inFlight = useRef<{ title: string; key: string; busy: boolean }>(undefined)

  async function addItem(typed: QuickAddResult) {
    const { title } = typed
    const before = inFlight.current?.title === title ? inFlight.current : undefined
    if (before?.busy) return true
    // An attempt left unsettled lends its key to the retry, so the server can recognise the two as
    // one save. Another title gets a fresh key.
    const own = { title, key: before?.key ?? uuid(), busy: true }
    inFlight.current = own

    const request = newItem(typed, defaults, teamId)
    const row = temporaryItem(boot, teamId ? findById(boot.teams, teamId) : undefined, request)
    if (!defaults.parentId) add(row)
    try {
      const added = await withIdem(own.key, () => rpc('projects.issue.save', request))
      if (inFlight.current === own) inFlight.current = undefined
      // A failed read here must not look like a failed save: the item exists by now, so the error
      // becomes undefined and replace gets no row.
      const detail = await rpc('projects.issue', added.id).catch(() => undefined)
      if (!defaults.parentId) replace(row.id, detail && itemRowOf(detail))
      onAdded?.(added)
      toast.success(`${added.key} added.`, {
        action: { label: 'Undo', onClick: () => void undo(added.id) },
      })
      return true
    } catch (error) {
      // Only the latest attempt may write the ref. With A still saving and B started, the end of A
      // leaves B's record alone.
      if (inFlight.current === own)
        inFlight.current = isUnsettledSave(error) ? { ...own, busy: false } : undefined
      remove(row.id)
      toast.error(errorOr(error, "That didn't save."))
      return false
    }
  }

  async function undo(id: string) {
    try {
      await rpc('projects.issue.delete', id)
      remove(id)
      if (defaults.parentId) onAdded?.({ id })
    } catch (error) {
      toast.error(errorOr(error, "That didn't work. Try again."))
    }
  }

  return addItem
}
