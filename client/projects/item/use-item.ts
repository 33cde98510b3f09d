import { toast } from 'sonner'
import type { ItemChanges, ItemDetail } from '../../../model/projects/item'
import { plural } from '../../../model/words'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { undoToast } from '../../ui/undo-toast'
import { saveSeen } from '../data/projects-api'
import { useProjects } from '../data/use-projects'
import { canDeleteItem } from '../lib/rights'

/** One item with all there is to it, and what changes it: here, in the lists and on the service. */
export function useItem(id: string) {
  const { boot, patch, remove, bringBack, reload: reloadAll } = useProjects()
  const { data, setData, failure, reload } = useLoaded(() => rpc('projects.issue', id), [id], {
    seenAs: `pj.issue.${id}`,
  })

  /** Answers the key where the item has a new one, and nothing when it wasn't saved. */
  async function change(changes: ItemChanges) {
    if (!data) return
    const before = Object.fromEntries(
      Object.keys(changes).map(name => [name, data[name as keyof ItemDetail]]),
    ) as Partial<ItemDetail>
    const show = (fields: object) => setData(now => now && { ...now, ...fields })
    show(changes)
    const answer = (await patch([data.id], changes, () => saveSeen(data, changes))) as
      | { key?: string }
      | false
    if (!answer) {
      show(before)
      return
    }
    const isMoved = !!answer.key && answer.key !== data.key
    if (isMoved) toast.success(`Moved. It's ${answer.key} now.`)
    if (changes.priority === 1 && !data.due)
      toast("Urgent work needs a date. Set one so it doesn't slip.", { icon: '⏰' })
    void reload()
    return { key: isMoved ? answer.key : undefined }
  }

  /** It goes at once, and for good when the time to undo is up. */
  function deleteItem(leave: () => void) {
    if (!data) return
    // others' steps stay
    const steps = data.subIssues.filter(step => boot && canDeleteItem(boot, step)).length
    undoToast({
      done: `${data.key} deleted${steps ? `, with ${plural(steps, 'sub-item')}` : ''}`,
      hide() {
        remove(data.id)
        leave()
      },
      restore: () => bringBack(data.id),
      run: () => rpc('projects.issue.delete', data.id),
      onDone: () => void reloadAll(),
    })
  }

  return {
    item: data,
    error: failure === undefined ? '' : errorOr(failure, "Couldn't open it."),
    reload,
    change,
    deleteItem,
  }
}
