/*
 * Shows an item's files and, unless it is read-only, lets people add and remove them. Uploads run
 * through useAttachments, and when none is busy any more, the new ids are joined to the present
 * ones and saved. Adding and removing share one save, which sends the complete list of ids and
 * then reloads the item.
 */
import { X } from 'lucide-react'
import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import type { ItemDetail } from '../../../model/projects/item'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { MessageFiles } from '../../ui/files/message-files'
import { useAttachments } from '../../ui/form/use-attachments'
import { OutsideText } from '../../ui/outside-text'
import { ItemSection } from './item-section'

/**
 * Names no item: a file is tied to one only when save sends its id.
 */
export const uploadForWork = (content: string, name: string, mime: string) =>
  rpc('projects.upload', content, name, mime)

interface ItemAttachmentsProps {
  item: ItemDetail
  readOnly: boolean
  reload(): Promise<void>
}

/** Files are part of the item as soon as the last of them is up. */
export function ItemAttachments({ item, readOnly, reload }: ItemAttachmentsProps) {
  const attachments = useAttachments(uploadForWork)
  const { files: added, busy, clear } = attachments
  const kept = item.files.map(({ id }) => id)

  const save = async (files: string[]) => {
    try {
      await rpc('projects.issue.save', { id: item.id, files, seen: { files: kept } })
      await reload()
    } catch (error) {
      toast.error(errorOr(error, 'Not saved.'))
    }
  }
  // As an effect event it reads the latest `kept` and `added` without making them dependencies.
  // Clearing first is fine for the ids, since `added` is still the list of this render.
  const attach = useEffectEvent(() => {
    if (!added.length) return
    clear()
    void save([...kept, ...added.map(({ id }) => id)])
  })
  // Turns true once for each batch. Clearing the list makes it false again, which readies the
  // effect for the next batch; without that, later uploads wouldn't be saved.
  const isUp = !busy && added.length > 0
  useEffect(() => {
    if (isUp) attach()
  }, [isUp])

  if (readOnly && !item.files.length) return null
  return (
    <div {...(!readOnly && attachments.drop)}>
      <ItemSection
        title="Attachments"
        aside={!readOnly && <span className="ml-auto">{attachments.picker}</span>}
      >
        {attachments.chips}
        <MessageFiles files={item.files} />
        {!readOnly && item.files.length > 0 && (
          <div className="mt-2 flex flex-wrap gap-1">
            {item.files.map(({ id, name }) => (
              <button
                key={id}
                type="button"
                title={`Remove ${name}`}
                onClick={() => void save(kept.filter(other => other !== id))}
                className="flex max-w-[200px] items-center gap-1 rounded-sm px-1.5 py-1 text-muted text-xs hover:bg-hover"
              >
                <X className="size-3 shrink-0" aria-hidden="true" />
                <OutsideText className="truncate">{name}</OutsideText>
              </button>
            ))}
          </div>
        )}
        {!readOnly && !item.files.length && !attachments.any && (
          <p className="text-muted text-xs">
            Drop files here or use the clip: documents, pictures, voice notes, videos.
          </p>
        )}
      </ItemSection>
    </div>
  )
}
