/*
 * Asks the server where a document is now and, if it has left the sorting list, offers to undo
 * that, to go on editing or to leave it. The three outcomes go to the parent through separate
 * callbacks, and the note changes nothing by itself except through the undo call.
 */
import { toast } from 'sonner'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { useStep } from '../../../ui/form/use-saving'

interface MovedNoteProps {
  id: string
  canEdit: boolean
  onReclaimed(): void
  onKeepSorting(): void
  onLeave(): void
}

/** Says where a document went while somebody was sorting it, and lets them have it back. */
export function MovedNote({ id, canEdit, onReclaimed, onKeepSorting, onLeave }: MovedNoteProps) {
  const { data, error } = useLoaded(() => rpc('documents.sort.hold', { ids: [id] }), [id])
  const { busy, step } = useStep()
  // One id goes in, so only the first item counts; an empty answer leaves found undefined, which
  // still shows the note.
  const [found] = data?.items ?? []
  const filed = found?.filed || undefined
  const undo = () =>
    step('undo', async () => {
      // Must succeed before the toast and callback, so a refused undo leaves the note standing.
      await rpc('documents.sort.reclaim', id)
      toast.success("Undone. It's back in To sort.")
      onReclaimed()
    })
  // it may only be on another page of the list, or not match what is searched for
  const stillWaits = found && !filed
  // Silent while loading, too. After an error the note does appear, with the general sentence and
  // no undo.
  if (stillWaits || (!data && !error)) return null
  return (
    <div role="status" className="grid gap-3 rounded-md bg-violet-soft px-4 py-3 text-sm">
      <p>
        <b className="font-semibold">Vexo just filed this while you were sorting.</b>{' '}
        {filed?.label ?? 'It left To sort.'}
      </p>
      <div className="flex flex-wrap gap-2">
        {filed?.undo && (
          <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={undo}>
            Undo
          </Button>
        )}
        {canEdit && (
          <Button variant="ghost" size="sm" onClick={onKeepSorting}>
            Keep sorting
          </Button>
        )}
        <Button variant="ghost" size="sm" onClick={onLeave}>
          Leave it there
        </Button>
      </div>
    </div>
  )
}
