/*
 * Offers what can be done with an application, as a button and menus. `actions` governs it: with
 * `mayDecide` there is an Approve button and a menu with the other decisions, and without it a
 * menu of the later actions that are present. Picking an item only calls a handler that was passed
 * in, so nothing is saved here.
 */
import { MoreHorizontal } from 'lucide-react'
import type { ReactNode } from 'react'
import type { Application } from '../../../model/hiring/application'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import type { ApplicationActions } from './use-application-actions'

interface MenuProps {
  row: Application
  actions: ApplicationActions
  /** where no button of its own offers an interview */
  invite?: (() => void) | undefined
  /**
   * Only changes the wording of the invite item, so it has no effect without `invite`.
   */
  isInvited?: boolean
}

/** Approving, with the other decisions behind it, or what can be done with an application that was decided. */
export const DecisionMenus = ({ row, actions, invite, isInvited }: MenuProps) =>
  actions.mayDecide ? (
    <>
      <Button onClick={() => actions.decide('approve')}>Approve</Button>
      <MoreMenu label="More decisions">
        {invite && (
          <>
            <DropdownMenuItem onSelect={invite}>
              {isInvited ? 'Update the interview' : 'Invite to an interview'}
            </DropdownMenuItem>
            <DropdownMenuSeparator />
          </>
        )}
        {row.status === 'submitted' && (
          <DropdownMenuItem onSelect={() => actions.decide('next')}>Move to review</DropdownMenuItem>
        )}
        <DropdownMenuItem onSelect={() => actions.decide('hold')}>
          {row.held ? 'Release the hold' : 'Hold'}
        </DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem className="text-bad" onSelect={() => actions.decide('reject')}>
          Turn down
        </DropdownMenuItem>
      </MoreMenu>
    </>
  ) : (
    <LaterMenu {...actions} />
  )

/**
 * Whether a handler is there decides whether its item is. With none of them there is no menu at
 * all instead of an empty one, and the separator needs an item on both sides: `erase` alone comes
 * without it.
 */
function LaterMenu({ reopen, withdrawOffer, erase }: ApplicationActions) {
  if (!reopen && !withdrawOffer && !erase) return null
  return (
    <MoreMenu label="More for this application">
      {reopen && <DropdownMenuItem onSelect={reopen}>Reopen…</DropdownMenuItem>}
      {withdrawOffer && <DropdownMenuItem onSelect={withdrawOffer}>Withdraw the offer…</DropdownMenuItem>}
      {erase && (reopen || withdrawOffer) && <DropdownMenuSeparator />}
      {erase && (
        <DropdownMenuItem className="text-bad" onSelect={erase}>
          Remove personal data…
        </DropdownMenuItem>
      )}
    </MoreMenu>
  )
}

/**
 * Lets the header leave out the wrapper when the menus would show nothing. It has to match their
 * conditions, so a new later action belongs both here and in the first check of `LaterMenu`.
 */
export const hasDecisions = ({ mayDecide, reopen, withdrawOffer, erase }: ApplicationActions) =>
  Boolean(mayDecide || reopen || withdrawOffer || erase)

/**
 * The trigger is a bare icon, so `label` is what names it for screen readers.
 */
const MoreMenu = ({ label, children }: { label: string; children: ReactNode }) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <Button variant="outline" size="icon" aria-label={label}>
        <MoreHorizontal />
      </Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">{children}</DropdownMenuContent>
  </DropdownMenu>
)
