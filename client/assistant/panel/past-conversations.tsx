/*
 * Lists earlier conversations in a popover, where one can be opened, renamed or deleted. The list
 * and the current thread come from the assistant context; the component adds whether the popover
 * is open, which thread is loading and which rows are hidden. Opening the popover asks for a fresh
 * list, and so does a rename once it has gone through. A failed load or rename is told in a toast.
 */
import { Clock, Pencil, Trash2 } from 'lucide-react'
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useVexo } from '../../core/vexo'
import { useOwnKeys } from '../../ui/form/use-own-keys'
import { mergeClasses } from '../../ui/merge-classes'
import { ignoreToasts } from '../../ui/panel-parts'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Spinner } from '../../ui/spinner'
import { ICON_BUTTON } from '../../ui/toolbar'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'

export function PastConversations() {
  const vexo = useVexo()
  const [isOpen, setOpen] = useState(false)
  // The id of the conversation being loaded, empty when there is none. While it is set no row can
  // be opened, so two loads can't overtake each other.
  const [coming, setComing] = useState('')
  const { gone, hide, show } = useHiddenSet()
  if (!vexo) return null
  const { boot, thread, running, refreshBoot, loadThread, removeThread } = vexo
  // Hidden rows are filtered out at each render, as boot may still contain them, also after a
  // refresh.
  const threads = boot?.threads.filter(({ id }) => !gone.has(id)) ?? []

  const open = (next: boolean) => {
    setOpen(next)
    if (next) refreshBoot()
  }
  const load = async (id: string) => {
    setComing(id)
    // Passing tell as the second argument settles a failure here: the popover stays open, the
    // await doesn't throw, and the next line still frees the rows.
    await loadThread(id).then(() => setOpen(false), tell)
    setComing('')
  }
  // The list is read again after the rename, since the title shown comes from boot and not from
  // what was typed.
  const rename = (id: string, name: string) =>
    rpc('vexo.thread.rename', id, name).then(refreshBoot).catch(tell)
  // These are three separate steps: hide takes the row out of sight, restore brings it back, and
  // run does the deletion itself. When each one happens is up to undoToast.
  const remove = (id: string) =>
    undoToast({
      done: 'Conversation deleted',
      hide: () => hide(id),
      restore: () => show(id),
      run: () => removeThread(id),
    })

  return (
    // modal, as the sheet around it would keep the list from scrolling
    <Popover modal open={isOpen} onOpenChange={open}>
      <PopoverTrigger aria-label="Past conversations" title="Past conversations" className={ICON_BUTTON}>
        <Clock />
      </PopoverTrigger>
      <PopoverContent
        align="end"
        onInteractOutside={ignoreToasts}
        className="flex w-[min(300px,100vw-16px)] flex-col p-1"
      >
        <h3 className="px-2 py-1.5 font-medium text-muted text-xs">Conversations</h3>
        {threads.length ? (
          <ul className="quiet-scroll max-h-[min(340px,50dvh)] overflow-y-auto overscroll-contain">
            {threads.map(({ id, title }) => (
              <PastConversation
                key={id}
                id={id}
                title={title}
                isCurrent={id === thread}
                isComing={id === coming}
                isHeld={running || Boolean(coming)}
                onOpen={() => load(id)}
                onRename={name => rename(id, name)}
                onDelete={() => remove(id)}
              />
            ))}
          </ul>
        ) : (
          <p className="px-2 pb-2 text-muted text-sm">Nothing yet.</p>
        )}
      </PopoverContent>
    </Popover>
  )
}

const tell = (error: unknown) => toast.error(errorOrRetry(error))

interface PastConversationProps {
  id: string
  title: string
  isCurrent: boolean
  /** it was chosen, and is on its way */
  isComing: boolean
  /** another one can't be opened now */
  isHeld: boolean
  onOpen(): void
  onRename(name: string): void
  onDelete(): void
}

function PastConversation({
  id,
  title,
  isCurrent,
  isComing,
  isHeld,
  onOpen,
  onRename,
  onDelete,
}: PastConversationProps) {
  const [isNaming, setNaming] = useState(false)
  // Both ways out of the field come through here. An empty name means that somebody gave up or
  // cleared the field, and the old title stays.
  const endNaming = (name: string) => {
    setNaming(false)
    if (name) onRename(name)
  }
  return (
    <li
      data-item=""
      className={mergeClasses(
        'group flex min-h-9 items-center rounded-sm hover:bg-hover coarse:min-h-11',
        isCurrent && 'bg-violet-soft text-violet-ink hover:bg-violet-soft',
      )}
    >
      {isNaming ? (
        <NameField name={title} onEnd={endNaming} />
      ) : (
        <>
          <button
            type="button"
            data-focus={id}
            aria-current={isCurrent || undefined}
            disabled={isHeld}
            title={title}
            onClick={onOpen}
            className="-outline-offset-2 min-w-0 flex-1 self-stretch truncate px-2 text-left text-sm disabled:opacity-50"
          >
            {title || 'Conversation'}
          </button>
          {isComing && <Spinner className="mr-2 size-4 shrink-0" />}
          <button
            type="button"
            aria-label="Rename conversation"
            title="Rename conversation"
            onClick={() => setNaming(true)}
            className={ROW_BUTTON}
          >
            <Pencil />
          </button>
          <button
            type="button"
            aria-label="Delete conversation"
            title="Delete conversation"
            onClick={onDelete}
            className={ROW_BUTTON}
          >
            <Trash2 />
          </button>
        </>
      )}
    </li>
  )
}

/**
 * Where the device can hover, the buttons show once the row is hovered or holds the focus;
 * elsewhere the rule doesn't apply and they stay visible.
 */
const ROW_BUTTON = mergeClasses(
  ICON_BUTTON,
  'size-8 coarse:size-10 [@media(hover:hover)]:not-group-hover:not-group-focus-within:opacity-0',
)

/** Ends with the new name, or with none. */
function NameField({ name, onEnd }: { name: string; onEnd(name: string): void }) {
  // Lets Enter blur the field, so that the name is handed over in one place, by onBlur, just as
  // when somebody clicks elsewhere. Escape ends with an empty name, which changes nothing.
  const field = useRef<HTMLInputElement>(null)
  useOwnKeys(true, field, { Enter: () => field.current?.blur(), Escape: () => onEnd('') })
  return (
    <input
      ref={field}
      // biome-ignore lint/a11y/noAutofocus: somebody just pressed Rename
      autoFocus
      aria-label="Conversation name"
      maxLength={90}
      defaultValue={name}
      onBlur={({ target }) => onEnd(target.value.trim())}
      className="m-0.5 h-8 min-w-0 flex-1 rounded-sm border border-violet bg-card px-1.5 text-foreground text-sm outline-none coarse:h-10 coarse:text-base"
    />
  )
}
