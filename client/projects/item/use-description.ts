import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { ItemDetail } from '../../../model/projects/item'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { pending } from '../../ui/pending-changes'

const SAVE_AFTER = 3000

/**
 * A text that saves itself while somebody writes. What was written counts as saved once the service says so; until
 * then it is what shows, and it leaves with the page.
 */
export function useDescription({ id, doc, body }: ItemDetail, reload: () => Promise<void>) {
  const [draft, setDraft] = useState<RichDoc>()
  const unsaved = useRef<RichDoc>(undefined)
  const saving = useRef<Promise<boolean>>(undefined)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const shown = draft ?? doc ?? (body ? textToRichDoc(body) : undefined)

  const write = (next: RichDoc) => {
    if (JSON.stringify(next) === JSON.stringify(shown)) return
    setDraft(next)
    unsaved.current = next
    pending.add(flush)
    clearTimeout(timer.current)
    timer.current = setTimeout(flush, SAVE_AFTER)
  }

  /** Saves what isn't saved yet, one after the other; false when that failed. */
  async function flush(): Promise<boolean> {
    clearTimeout(timer.current)
    const next = unsaved.current
    // saved at once where nothing else is on its way: the page may be closing
    if (!saving.current && next) saving.current = save(next)
    const isSaved = (await saving.current) ?? true
    return isSaved && unsaved.current ? flush() : isSaved
  }

  async function save(next: RichDoc) {
    try {
      unsaved.current = undefined
      await rpc('projects.issue.save', { id, doc: next })
      await reload()
      setDraft(now => (now === next ? undefined : now))
      return true
    } catch (error) {
      // the next change, or Done, tries again with all of it
      unsaved.current ??= next
      toast.error(errorOr(error, "The description didn't save."))
      return false
    } finally {
      saving.current = undefined
      if (!unsaved.current) pending.delete(flush)
    }
  }

  const leave = useRef(flush)
  useEffect(() => {
    leave.current = flush
  })
  useEffect(() => () => void leave.current(), [])

  return {
    doc: shown,
    write,
    flush,
    /** gives up what a failed save left behind */
    takeBack() {
      unsaved.current = undefined
      setDraft(undefined)
    },
  }
}
