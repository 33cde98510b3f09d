import { useEffect, useSyncExternalStore } from 'react'
import type { ItemDetail } from '../../../model/projects/item'
import type { RichDoc } from '../../../model/rich/rich-doc'
import {
  descriptionDraft,
  descriptionOf,
  dropDescription,
  onDescriptionDrafts,
  saveDescription,
  writeDescription,
} from './description-drafts'

/** A text that saves itself while somebody writes. What isn't saved yet is what shows, also on coming back to it. */
export function useDescription(item: ItemDetail, reload: () => Promise<void>) {
  const { id } = item
  const draft = useSyncExternalStore(onDescriptionDrafts, () => descriptionDraft(id))
  const doc = draft ?? descriptionOf(item)
  const write = (next: RichDoc) => writeDescription(id, next, doc, reload)
  const flush = () => saveDescription(id)

  useEffect(() => {
    void saveDescription(id)
    return () => void saveDescription(id)
  }, [id])

  return {
    doc,
    write,
    flush,
    /** a change that either is saved at once or didn't happen */
    async change(next: RichDoc) {
      write(next)
      if (await flush()) return
      if (draft) write(draft)
      else dropDescription(id)
    },
  }
}
