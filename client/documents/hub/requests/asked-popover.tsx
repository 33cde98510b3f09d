/*
 * Shows a button with the number of open requests and a popover in which each can be cancelled.
 * Cancelling goes through undoToast, which gets the means to hide the row, bring it back and make
 * the call. Hidden ids are kept locally by useHiddenSet, so the list can change before the parent
 * passes in a new one.
 */
import { Inbox } from 'lucide-react'
import { shortDay } from '../../../../model/dates'
import type { DocumentRequest } from '../../../../model/documents/hub'
import { rpc } from '../../../core/rpc'
import { Button } from '../../../ui/button'
import { Popover, PopoverContent, PopoverTrigger } from '../../../ui/popover'
import { undoToast, useHiddenSet } from '../../../ui/undo-toast'

interface AskedPopoverProps {
  asked: DocumentRequest[]
  onDone(): void
}

/** What the reader asked others for and still waits on. */
export function AskedPopover({ asked, onDone }: AskedPopoverProps) {
  const { gone, hide, show } = useHiddenSet()
  // Both the number on the button and the rows come from this filtered list, so they agree while a
  // cancellation can still be undone.
  const waiting = asked.filter(({ id }) => !gone.has(id))
  // Hiding the last request takes away the button and the popover together; restoring it brings
  // the button back.
  if (!waiting.length) return null
  const cancel = ({ id, title, personName }: DocumentRequest) =>
    undoToast({
      done: `Cancelled: ${title} from ${personName}`,
      hide: () => hide(id),
      restore: () => show(id),
      // Handed over as a function, so choosing Cancel doesn't itself make the call; undoToast
      // decides when it runs.
      run: () => rpc('documents.ask.cancel', id),
      onDone,
    })
  return (
    <Popover>
      <PopoverTrigger asChild>
        <Button variant="outline">
          <Inbox />
          Asked
          <span className="num text-muted">{waiting.length}</span>
        </Button>
      </PopoverTrigger>
      <PopoverContent align="end" className="w-[min(340px,calc(100vw-16px))] p-0">
        <h2 className="px-4 pt-3 pb-2 font-medium text-sm">Waiting for people to upload</h2>
        <ul className="quiet-scroll max-h-[min(340px,50vh)] overflow-y-auto pb-2">
          {waiting.map(request => (
            <li key={request.id} className="flex items-center gap-3 px-4 py-2 text-sm">
              <span className="min-w-0 grow">
                <span className="block truncate">{request.title}</span>
                <span className="block truncate text-compact text-muted">
                  {request.personName}
                  {request.due && `, by ${shortDay(request.due)}`}
                </span>
              </span>
              <Button variant="ghost" size="sm" onClick={() => cancel(request)}>
                Cancel
              </Button>
            </li>
          ))}
        </ul>
      </PopoverContent>
    </Popover>
  )
}
