/*
 * Shows who owns a lead and offers a menu to change that. Giving it to somebody opens the assign
 * sheet with the lead and the chosen person filled in, so the change isn't made here. Removing the
 * owner calls the lead action straight from the menu.
 */
import { ChevronDown } from 'lucide-react'
import type { Lead } from '../../../../model/leads/lead'
import { Avatar } from '../../../ui/avatar'
import { Button } from '../../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { useLeads } from '../../data/leads-data'
import { useLeadActions } from '../../data/use-lead-actions'
import { AwayUntil } from '../../kit/away-until'
import { useSheets } from '../../sheets/use-sheets'
import { useOwnerName } from './use-owner-name'

/** Who works a lead, for those who hand leads out. */
export function OwnerCard({ lead }: { lead: Lead }) {
  const { me } = useLeads()
  const { removeOwner } = useLeadActions()
  const { open } = useSheets()
  // May be empty, in which case the card reads No owner.
  const name = useOwnerName(lead)
  // The current owner is left out of the team list, since giving them the lead would change
  // nothing. Without an owner the whole team is listed, the avatar is dashed, and the remove item
  // goes together with its separator.
  return (
    <section
      aria-label="Owner"
      data-tour="lead-owner"
      className="flex items-center gap-3 rounded-lg border border-line bg-card p-4"
    >
      <Avatar id={lead.owner} name={name} size={40} dashed={!lead.owner} />
      <div className="min-w-0 grow">
        <p className="text-muted text-xs">Owner</p>
        <p className="truncate font-medium text-sm">{name || 'No owner'}</p>
      </div>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="outline" size="sm">
            Change
            <ChevronDown />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          {me.team.map(
            person =>
              person.id !== lead.owner && (
                <DropdownMenuItem
                  key={person.id}
                  onSelect={() => open({ k: 'assign', id: lead.id, to: person.id })}
                >
                  Give to {person.name}
                  <AwayUntil awayUntil={person.awayUntil} />
                </DropdownMenuItem>
              ),
          )}
          {lead.owner && (
            <>
              <DropdownMenuSeparator />
              <DropdownMenuItem onSelect={() => void removeOwner(lead)}>Remove the owner</DropdownMenuItem>
            </>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
    </section>
  )
}
