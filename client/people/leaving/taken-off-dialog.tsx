/*
 * Lists the people who were taken off the Directory and lets each of them be brought back. A click
 * on a row's button puts that person in state, which opens the restore dialog for them. After a
 * restore both this list and the shared people data load again, because the person moves from one
 * to the other.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { RemovedPerson } from '../../../model/people/leaving'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { ListSkeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { usePeople } from '../use-people'
import { RestoreDialog } from './restore-dialog'

export function TakenOffDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  return (
    <FormModal
      open={open}
      onClose={onClose}
      size="md"
      title="Taken off the Directory"
      desc="People who left and were deleted from People, and test or duplicate records. Their records are kept."
    >
      <TakenOffList />
    </FormModal>
  )
}

function TakenOffList() {
  // Renamed because the list below has a `reload` of its own, and a restore needs both.
  const { reload: reloadPeople } = usePeople()
  const { data: people, error, reload } = useLoaded(() => rpc('people.removed'))
  const [restoring, setRestoring] = useState<RemovedPerson>()
  // The error comes before the test for missing data. The other way round, a failed first load
  // would show the skeleton for good and never offer a retry.
  if (error) return <ErrorState compact error={error} retry={reload} />
  if (!people) return <ListSkeleton rows={2} />
  return (
    <>
      {people.length === 0 && <p className="py-4 text-muted text-sm">Nobody has been taken off.</p>}
      <ul>
        {people.map(person => (
          <li
            key={person.id}
            className="flex items-center gap-3 border-line border-t py-3 text-sm first:border-t-0"
          >
            <div className="min-w-0 grow">
              <p className="font-medium">{person.name}</p>
              <p className="text-compact text-muted">{detailsOf(person)}</p>
            </div>
            <Button variant="outline" size="sm" onClick={() => setRestoring(person)}>
              Bring back
            </Button>
          </li>
        ))}
      </ul>
      <DialogFor value={restoring}>
        {(person, open) => (
          <RestoreDialog
            open={open}
            person={person}
            onClose={() => setRestoring(undefined)}
            onDone={() => {
              // Neither load is awaited, so they run side by side and the dialog doesn't wait for
              // them.
              void reload()
              void reloadPeople()
            }}
          />
        )}
      </DialogFor>
    </>
  )
}

/**
 * Empty parts drop out before the join, so no stray commas appear. A title of "Cook" and a reason
 * of "Moved away" without a last day give "Cook, Moved away".
 */
const detailsOf = ({ title, lastDay, reason }: RemovedPerson) =>
  [title, lastDay && `Last day ${shortDate(lastDay)}`, reason].filter(Boolean).join(', ')
