/*
 * Shows the contracts in a side list with a search field, one shelf for each kind, and a switch
 * between current and archived ones. The search text and the switch are its own state, while the
 * chosen contract belongs to the parent. Choosing a row or a kind for a new contract only calls
 * back; the parent loads, creates and asks about unsaved changes.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { CONTRACT_KINDS, kindBeside } from '../../../model/hiring/contract-kinds'
import type { ContractSummary } from '../../../model/hiring/contracts'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { LinkButton } from '../../ui/form/link-button'
import { mergeClasses } from '../../ui/merge-classes'
import { SearchField } from '../../ui/search-field'

interface ContractListProps {
  templates: ContractSummary[]
  /**
   * Marks the row with this id. An id that no contract has marks none, which the parent uses where
   * the list stands alone.
   */
  chosen: string
  /**
   * Disables only the "New contract" button; rows can still be chosen.
   */
  busy: boolean
  onChoose(id: string): void
  /** begins one of a kind, for those who may */
  onNew: ((kind: string) => void) | undefined
}

/** All contracts of the company, by kind. */
export function ContractList({ templates, chosen, busy, onChoose, onNew }: ContractListProps) {
  const [typed, setTyped] = useState('')
  const [showsArchived, setShowsArchived] = useState(false)
  // Shows either archived or current contracts, not both. The search ignores case and outer spaces
  // and looks through name and summary as one text: " staff pro " finds "Field staff" with the
  // summary "Probation 3 months". An empty search matches all of them.
  const found = templates.filter(
    ({ archived, name, summary }) =>
      archived === showsArchived && `${name} ${summary}`.toLowerCase().includes(typed.trim().toLowerCase()),
  )
  // Shelves follow the order of CONTRACT_KINDS, and contracts keep their given order within a
  // shelf. A kind has to stay in that list for its contracts to appear. Empty shelves are dropped,
  // so they add no gaps.
  return (
    <nav
      aria-label="Contracts"
      className="quiet-scroll flex w-full shrink-0 flex-col gap-3 border-line bg-card p-4 md:w-[300px] md:border-r lg:overflow-y-auto"
    >
      <SearchField label="Find a contract" value={typed} onChange={setTyped} />
      {onNew && <NewContractMenu busy={busy} onNew={onNew} />}
      {CONTRACT_KINDS.map(({ id }) => found.filter(({ kind }) => kind === id))
        .filter(shelf => shelf.length)
        .map(shelf => (
          <ul key={shelf[0]?.kind} className="grid gap-0.5">
            {shelf.map(contract => (
              <li key={contract.id}>
                <button
                  type="button"
                  aria-current={contract.id === chosen || undefined}
                  onClick={() => onChoose(contract.id)}
                  className={mergeClasses(
                    'no-hit w-full rounded-md px-3 py-2 text-left transition-colors hover:bg-hover',
                    contract.id === chosen && 'bg-violet-soft hover:bg-violet-soft',
                  )}
                >
                  <span className="block font-medium text-sm">{contract.name}</span>
                  <span className="block text-muted text-xs">{detailsOf(contract)}</span>
                </button>
              </li>
            ))}
          </ul>
        ))}
      {!found.length && (
        <p className="py-2 text-muted text-sm">
          {showsArchived && !typed ? 'Nothing archived.' : 'No contracts match.'}
        </p>
      )}
      <p className="mt-auto pt-2 text-compact">
        <LinkButton quiet onClick={() => setShowsArchived(!showsArchived)}>
          {showsArchived ? 'Back to the library' : 'Archived contracts'}
        </LinkButton>
      </p>
    </nav>
  )
}

/**
 * The filter drops empty parts, among them a job count of 0, which would otherwise be printed.
 * Version 3 without jobs ends in "v3", with nothing after it.
 */
const detailsOf = (contract: ContractSummary) =>
  [
    kindBeside(contract),
    `v${contract.version}`,
    contract.jobs.length && `on ${plural(contract.jobs.length, 'job')}`,
  ]
    .filter(Boolean)
    .join(' · ')

/**
 * Hands over only the kind's id; the parent decides whether to copy a seeded contract or begin
 * empty. It is disabled while busy, so a second one isn't begun before the first is done.
 */
const NewContractMenu = ({ busy, onNew }: { busy: boolean; onNew(kind: string): void }) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <Button variant="outline" disabled={busy}>
        <Plus />
        New contract
      </Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent align="start" className="max-h-[70dvh] w-[290px] overflow-y-auto">
      {CONTRACT_KINDS.map(({ id, label, hint }) => (
        <DropdownMenuItem key={id} onSelect={() => onNew(id)}>
          <span>
            <span className="block font-medium">{label}</span>
            <span className="block text-muted text-xs">{hint}</span>
          </span>
        </DropdownMenuItem>
      ))}
    </DropdownMenuContent>
  </DropdownMenu>
)
