/*
 * The menu at the end of a company's row, with the steps that fit its status. It decides only what
 * is offered: each item passes the company to the matching function in actions, which does the
 * asking, the server call and the messages. The trigger turns into a spinner while actions.busy
 * holds this company's id.
 */
import { Check, Ellipsis, Pause, Play, Trash2, X } from 'lucide-react'
import type { OpsCompany } from '../../../model/operator/methods'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { Spinner } from '../../ui/spinner'
import { ICON_BUTTON } from '../../ui/toolbar'
import { type CompanyActions, canDelete } from './use-company-actions'

/**
 * Works from the company as last loaded, so the entries change once the lists have been read again
 * after an action.
 */
export function CompanyActionsMenu({ company, actions }: { company: OpsCompany; actions: CompanyActions }) {
  const { id, name, status, own } = company
  // nothing is done with that of those who run VexoKX; its place stays, so that the rows line up
  if (status === 'active' && own) return <span className="size-9 shrink-0" />
  // The status blocks exclude each other, and the delete entry is decided apart from them by
  // canDelete. A suspended company that may be deleted gets Switch back on, a separator and Delete
  // company; an active one gets Pause in place of the first.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`Actions for ${name}`} className={ICON_BUTTON}>
        {actions.busy === id ? <Spinner /> : <Ellipsis className="size-4" />}
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {status === 'pending' && (
          <>
            <DropdownMenuItem onSelect={() => actions.approve(company)}>
              <Check />
              Approve
            </DropdownMenuItem>
            <DropdownMenuItem onSelect={() => actions.reject(company)}>
              <X />
              Reject…
            </DropdownMenuItem>
          </>
        )}
        {status === 'active' && !own && (
          <DropdownMenuItem onSelect={() => actions.suspend(company)}>
            <Pause />
            Pause…
          </DropdownMenuItem>
        )}
        {(status === 'suspended' || status === 'closed') && (
          <DropdownMenuItem onSelect={() => actions.reactivate(company)}>
            <Play />
            Switch back on
          </DropdownMenuItem>
        )}
        {canDelete(company) && (
          <>
            <DropdownMenuSeparator />
            <DropdownMenuItem className="text-bad" onSelect={() => actions.remove(company)}>
              <Trash2 />
              Delete company…
            </DropdownMenuItem>
          </>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
