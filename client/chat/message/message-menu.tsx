/*
 * Builds the dropdown of what can be done with one message, offering an item only where the
 * message, the reader's rights and the actions passed in allow it. Items whose action takes the
 * focus elsewhere are wrapped in `leading`, which raises a flag before it runs them. When the menu
 * closes, `close` reads that flag to decide whether the focus returns to the row, then lowers it.
 */
import { Bookmark, Copy, Forward, Info, ListPlus, Pencil, Pin, Trash2 } from 'lucide-react'
import { type ReactNode, useRef } from 'react'
import { toast } from 'sonner'
import { toClipboard } from '../../core/clipboard'
import { useVexo, useVexoReady } from '../../core/vexo'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { VexoMark } from '../../ui/vexo-mark'
import { messageAsAttachment } from './message-as-attachment'
import type { MessageRowProps } from './message-row-props'

interface MessageMenuProps extends Pick<MessageRowProps, 'm' | 'me' | 'admin' | 'canPost' | 'canPin' | 'a'> {
  onOpenChange(open: boolean): void
  onEdit(): void
  /**
   * Called when the menu closes, unless the chosen item has led the focus elsewhere.
   */
  focusRow(): void
  /** the button that opens it */
  children: ReactNode
}

export function MessageMenu(props: MessageMenuProps) {
  // `canPin` follows `canPost` only when it is undefined; an explicit false still hides the pin
  // item.
  const { m, me, admin, canPost, canPin = canPost, a, onOpenChange, onEdit, focusRow, children } = props
  // These actions are optional, and an item whose action is absent isn't drawn.
  const { info, forward, task } = a
  const mine = m.authorId === me
  const isText = m.kind === 'text'
  const vexo = useVexo()
  const isVexoReady = useVexoReady()

  // A ref, not state: it is written and read within one closing of the menu, and nothing drawn
  // depends on it.
  const leadsOn = useRef(false)
  /** for what takes the focus itself */
  const leading = (go: () => void) => () => {
    // Raised before the action, so that the closing that follows a choice already finds it.
    leadsOn.current = true
    go()
  }
  // Radix would put the focus back on the trigger button. Preventing that lets the row take it, or
  // leaves it with whatever the chosen item opened.
  const close = (event: Event) => {
    event.preventDefault()
    if (!leadsOn.current) focusRow()
    // Lowered after each closing; otherwise a later Escape would leave the focus nowhere after an
    // earlier Edit.
    leadsOn.current = false
  }
  // Forwarding needs an id above zero, so a local message with id -1 doesn't offer it. Deleting
  // one's own message passes true and lets the row take the focus; an admin deleting somebody
  // else's passes false and goes through `leading`, because a question comes up first.
  return (
    <DropdownMenu modal={false} onOpenChange={onOpenChange}>
      <DropdownMenuTrigger asChild>{children}</DropdownMenuTrigger>
      <DropdownMenuContent align="end" sideOffset={6} onCloseAutoFocus={close}>
        {mine && info && (
          <DropdownMenuItem onSelect={leading(() => info(m))}>
            <Info /> Message info
          </DropdownMenuItem>
        )}
        {mine && isText && (
          <DropdownMenuItem onSelect={leading(onEdit)}>
            <Pencil /> Edit
          </DropdownMenuItem>
        )}
        {m.body && (
          <DropdownMenuItem onSelect={() => void copyText(m.body)}>
            <Copy /> Copy text
          </DropdownMenuItem>
        )}
        {forward && isText && m.id > 0 && (
          <DropdownMenuItem onSelect={leading(() => forward(m))}>
            <Forward /> Forward
          </DropdownMenuItem>
        )}
        <DropdownMenuItem onSelect={() => a.save(m)}>
          <Bookmark /> {m.saved ? 'Remove from saved' : 'Save for later'}
        </DropdownMenuItem>
        {canPin && (
          <DropdownMenuItem onSelect={() => a.pin(m)}>
            <Pin /> {m.pinned ? 'Unpin' : 'Pin to conversation'}
          </DropdownMenuItem>
        )}
        {isVexoReady && (
          <DropdownMenuItem onSelect={leading(() => vexo?.attach(messageAsAttachment(m)))}>
            <VexoMark size={16} /> Ask Vexo about this
          </DropdownMenuItem>
        )}
        {isVexoReady && task && (
          <DropdownMenuItem onSelect={leading(() => task(m))}>
            <ListPlus /> Make it an item
          </DropdownMenuItem>
        )}
        {(mine || admin) && (
          <>
            <DropdownMenuSeparator />
            <DropdownMenuItem
              className="text-bad [&_svg]:text-bad"
              onSelect={mine ? () => a.remove(m, true) : leading(() => a.remove(m, false))}
            >
              <Trash2 /> Delete{!mine && ' (as admin)'}
            </DropdownMenuItem>
          </>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Reports both outcomes as a toast, so the caller can drop the promise with `void`.
 */
async function copyText(text: string) {
  if (await toClipboard(text)) toast.success('Copied.')
  else toast.error("Couldn't copy. Your browser blocked it.")
}
