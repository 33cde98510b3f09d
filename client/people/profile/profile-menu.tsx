/*
 * Builds the menu of actions on a whole person and draws nothing when none applies. The rights in
 * profile.can, the status and who is looking are first turned into flags, which the items below
 * read. Some actions run at once as a step; the others open a dialog, ask for confirmation or go
 * to another page. Reopening and rehiring read the profile again afterwards, so the flags follow
 * the new state.
 */
import { Ellipsis } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { firstName } from '../../../model/names'
import { hasStarted, isInvited } from '../../../model/people/person'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useStep } from '../../ui/form/use-saving'
import { toastEmailed } from '../../ui/toast-emailed'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { deletionOf, notRealRemovalOf } from '../leaving/removals'
import { RestoreDialog } from '../leaving/restore-dialog'
import { usePeople } from '../use-people'
import { RenameEverywhereDialog } from './rename-everywhere-dialog'
import { useProfile } from './use-profile'

/** What can be done with the whole person; nothing for whoever doesn't see all of them. */
export function ProfileMenu() {
  const { back, go } = useApp()
  const { boot, reload: reloadPeople } = usePeople()
  const { profile, seesAll, isOwn, reload: reloadProfile } = useProfile()
  const [rehiring, setRehiring] = useState(false)
  const [renaming, setRenaming] = useState(false)
  const removal = useConfirmDelete()
  const { step } = useStep()
  const { id, status, role, can } = profile

  const isWaitingForThem = isInvited(profile)
  // Nobody removes themselves here, and an owner can't be removed; both red items rest on this.
  const mayRemove = !isOwn && role !== 'owner'
  // Somebody who has started must have left before they can be deleted; somebody who hasn't can be
  // deleted at any status.
  const canDelete = mayRemove && (status === 'Left' || !hasStarted(profile))
  // Covers people at work, whom canDelete refuses once they have started. With status "Leaving", a
  // person who has started gets neither of the two items.
  const canBeUnreal = mayRemove && boot.isOwner && (status === 'Active' || status === 'On leave')
  const canRunLeaving = can?.offboard && status !== 'Left'
  // The same right as above, split by status, so a person is offered the leaving checklist or the
  // rehire, not both.
  const canRehire = can?.offboard && status === 'Left'
  // Stands for the items that call for a dividing line above the red ones. Rehire isn't counted
  // in, so the check below asks for it by itself.
  const hasFirst = can?.rename || isWaitingForThem || canRunLeaving || can?.reopen
  // Has to stay below the hooks, since React needs the same hooks to run on each render.
  if (!seesAll || !(hasFirst || canRehire || canDelete || canBeUnreal)) return null

  const resend = () =>
    step('resend', async () => {
      // The address comes from the answer, so the message names the one the server used.
      const { sentTo } = await rpc('people.resend', id)
      toastEmailed(`New invite sent to ${sentTo}.`)
    })
  const reopen = () =>
    step('reopen', async () => {
      await rpc('legacy:apiTeamLink', id)
      toast.success(`${firstName(profile.name)} can sign in again.`)
      // Waited for inside the step, so the step lasts until the rights are read anew and the menu
      // can drop this item.
      await reloadProfile()
    })
  // Gives back a function, to be run when the removal is done. Its page is picked before that,
  // while the profile still tells whether they had started. Just the people are read again, since
  // this profile is being left.
  const leaveTo = (page: string) => () => {
    void reloadPeople()
    back(page)
  }

  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="outline" size="icon" aria-label="More" title="More" data-tour="profile-menu">
            <Ellipsis />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          {can?.rename && (
            <DropdownMenuItem onSelect={() => setRenaming(true)}>Rename everywhere…</DropdownMenuItem>
          )}
          {isWaitingForThem && <DropdownMenuItem onSelect={resend}>Send a new invite link</DropdownMenuItem>}
          {can?.reopen && <DropdownMenuItem onSelect={reopen}>Switch their sign-in on</DropdownMenuItem>}
          {canRunLeaving && (
            <DropdownMenuItem onSelect={() => go('people.offboard', { id })}>
              {status === 'Leaving' ? 'Leaving checklist' : 'Start leaving checklist…'}
            </DropdownMenuItem>
          )}
          {canRehire && <DropdownMenuItem onSelect={() => setRehiring(true)}>Rehire…</DropdownMenuItem>}
          {(canDelete || canBeUnreal) && hasFirst && <DropdownMenuSeparator />}
          {canDelete && (
            <DropdownMenuItem
              className="text-bad"
              onSelect={() =>
                removal.ask({
                  ...deletionOf(profile),
                  onDone: leaveTo(hasStarted(profile) ? 'people.directory' : 'people.joining'),
                })
              }
            >
              Delete…
            </DropdownMenuItem>
          )}
          {canBeUnreal && (
            <DropdownMenuItem
              className="text-bad"
              onSelect={() =>
                removal.ask({ ...notRealRemovalOf(profile), onDone: leaveTo('people.directory') })
              }
            >
              Test or duplicate record…
            </DropdownMenuItem>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
      <RenameEverywhereDialog open={renaming} onClose={() => setRenaming(false)} />
      <RestoreDialog
        open={rehiring}
        person={profile}
        rehire
        onClose={() => setRehiring(false)}
        onDone={() => {
          // The directory entries and this profile both carry a status, so both are read again
          // after a rehire; neither is waited for.
          void reloadPeople()
          void reloadProfile()
        }}
      />
      {removal.dialog}
    </>
  )
}
