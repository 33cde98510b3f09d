import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { ItemDetail } from '../../../model/projects/item'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { errorOr } from '../../core/error-texts'
import { personalTabStorage } from '../../core/personal-storage'
import { rpc } from '../../core/rpc'
import { pending } from '../../ui/pending-changes'

const SAVE_AFTER = 3000

/** What is unsaved of each item, on the page where somebody wrote last: one they left must not write over it. */
const newest = new Map<string, object>()

/**
 * A text that saves itself while somebody writes. What was written counts as saved once the service says so; until
 * then it is what shows, also to those who left the page and come back.
 */
export function useDescription({ id, doc, body }: ItemDetail, reload: () => Promise<void>) {
  const kept = `pj.doc.${id}`
  const [left] = useState(() => personalTabStorage.get<RichDoc>(kept))
  const [draft, setDraft] = useState(left)
  const unsaved = useRef(left)
  const saving = useRef<Promise<boolean>>(undefined)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const shown = draft ?? doc ?? (body ? textToRichDoc(body) : undefined)

  const write = (next: RichDoc) => {
    if (JSON.stringify(next) === JSON.stringify(shown)) return
    setDraft(next)
    unsaved.current = next
    personalTabStorage.set(kept, next)
    pending.add(flush)
    clearTimeout(timer.current)
    timer.current = setTimeout(flush, SAVE_AFTER)
  }

  /** Saves what isn't saved yet, one after the other; false when that failed. */
  async function flush(): Promise<boolean> {
    clearTimeout(timer.current)
    if (newest.get(kept) !== unsaved) unsaved.current = undefined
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
      if (!unsaved.current) personalTabStorage.set(kept, undefined)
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
  useEffect(() => {
    newest.set(kept, unsaved)
    return () => void leave.current()
  }, [kept])

  return {
    doc: shown,
    /** it was left behind unsaved, to be gone on with */
    isLeft: !!left,
    write,
    flush,
    /** gives up what a failed save left behind */
    takeBack() {
      unsaved.current = undefined
      personalTabStorage.set(kept, undefined)
      setDraft(undefined)
    },
  }
}
