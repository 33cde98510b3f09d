/*
 * Shows the top of an open contract: its editable name, its version and saved state, notes on why
 * it can't be changed, and its buttons. Everything it shows comes from the editing object, which
 * holds the unsaved draft beside the last saved contract. Typing a name goes through change() into
 * the draft, while saving and archiving call functions of the same object. Picking, copying and
 * going back are left to the parent's callbacks.
 */
import { Archive, ArchiveRestore, Copy, Ellipsis, Eye } from 'lucide-react'
import { useState } from 'react'
import { kindBeside } from '../../../model/hiring/contract-kinds'
import type { ContractDoc, ContractLibraryData } from '../../../model/hiring/contracts'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { BackButton } from '../../ui/page-header'
import { Spinner } from '../../ui/spinner'
import { useIsPhone } from '../../ui/use-media'
import { ContractPreviewDialog } from './contract-preview-dialog'
import { ContractHelp } from './help/contract-help'
import type { ContractEditing } from './use-contract-editor'

interface ContractHeaderProps {
  editing: ContractEditing
  library: ContractLibraryData
  /**
   * Undefined leaves out the back button, as when the list stands beside the contract.
   */
  onBack: (() => void) | undefined
  onCopy(): void
  /**
   * Gets the saved contract, not the draft, so unsaved edits are not part of what is picked.
   * Undefined means no job is waiting for a choice, and the button is left out.
   */
  onPick: ((contract: ContractDoc) => void) | undefined
}

/** What the contract is called, where it stands, and what can be done with all of it. */
export function ContractHeader({ editing, library, onBack, onCopy, onPick }: ContractHeaderProps) {
  // Name and kind are read from the draft, so they follow the typing. Version, archived state and
  // the saved line come from the saved contract and stay put until that changes.
  const { draft, saved, change, canChange, isDirty } = editing
  // The preview is mounted only while this is true, and it shows the draft, unsaved edits
  // included.
  const [isPreviewed, setPreviewed] = useState(false)
  return (
    <header className="grid gap-2 border-line border-b px-4 py-3 md:px-6">
      {onBack && <BackButton label="All contracts" onClick={onBack} />}
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
        <div className="min-w-0 grow basis-64">
          <input
            aria-label="Contract name"
            value={draft.name}
            maxLength={120}
            disabled={!canChange}
            onChange={event => change({ name: event.target.value })}
            className="w-full truncate rounded-sm bg-transparent font-semibold text-lg outline-none focus-visible:ring-3 focus-visible:ring-violet/20"
          />
          <p className="text-compact text-muted">
            {[kindBeside(draft), `Version ${saved.version}`].filter(Boolean).join(' · ')}
            {' · '}
            {isDirty ? <span className="text-warn">Unsaved changes</span> : savedText(saved)}
          </p>
        </div>
        <Actions
          editing={editing}
          library={library}
          onPreview={() => setPreviewed(true)}
          onCopy={onCopy}
          onPick={onPick}
        />
      </div>
      {saved.archived && (
        <p className="text-compact text-warn">
          Archived: it can't be picked for a job. Bring it back to use or change it.
        </p>
      )}
      {!library.canEdit && (
        <p className="text-compact text-muted">
          Owners and People admins change contracts. You can read them and pick one for your jobs.
        </p>
      )}
      {isPreviewed && (
        <ContractPreviewDialog draft={draft} library={library} onClose={() => setPreviewed(false)} />
      )}
    </header>
  )
}

/**
 * Names two jobs at most: with jobs A, B and C and no updatedBy it gives "Saved · Used on A, B and
 * more", and with two jobs "and more" is left out. With no jobs, jobs.length is 0 and the filter
 * drops it, so no "0" is printed.
 */
const savedText = ({ updatedBy, jobs }: ContractDoc) =>
  [
    updatedBy ? `Saved by ${updatedBy}` : 'Saved',
    jobs.length &&
      `Used on ${jobs
        .slice(0, 2)
        .map(({ title }) => title)
        .join(', ')}${jobs.length > 2 ? ' and more' : ''}`,
  ]
    .filter(Boolean)
    .join(' · ')

interface ActionsProps extends Pick<ContractHeaderProps, 'editing' | 'library' | 'onCopy' | 'onPick'> {
  onPreview(): void
}

/**
 * At most one of the two main buttons is filled. With changes it is Save, and "Use on this job"
 * becomes an outline; without changes it is the other way round if a job is waiting. Save is
 * disabled when nothing changed, while something is busy, or when the name is only spaces. It
 * reads "Save" for changes at version 0 and "Save new version" from version 1 on.
 */
function Actions({ editing, library, onPreview, onCopy, onPick }: ActionsProps) {
  const { saved, canChange, isDirty, busy, save, archive } = editing
  // Copying and archiving follow the right to edit the library, not canChange. They stay on offer
  // when this one contract can't be changed, which "Bring back" on an archived one relies on.
  const { canEdit: canCopy } = library
  const isPhone = useIsPhone()
  const ArchiveIcon = saved.archived ? ArchiveRestore : Archive
  const archiveLabel = saved.archived ? 'Bring back' : 'Archive'
  // On a phone with a job waiting, an unchanged contract shows no "Saved" button, leaving room for
  // "Use on this job". The first edit brings Save in. In the other cases it stays visible,
  // disabled while there is nothing to save.
  const showsSave = canChange && (isDirty || !isPhone || !onPick)
  return (
    <div className="flex flex-wrap items-center gap-2">
      {canChange && <ContractHelp editing={editing} library={library} />}
      {isPhone ? (
        <DropdownMenu>
          <DropdownMenuTrigger asChild>
            <Button variant="outline" size="icon" aria-label="More">
              <Ellipsis />
            </Button>
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem onSelect={onPreview}>
              <Eye />
              Preview
            </DropdownMenuItem>
            {canCopy && (
              <DropdownMenuItem onSelect={onCopy}>
                <Copy />
                Copy as a new contract
              </DropdownMenuItem>
            )}
            {canCopy && (
              <DropdownMenuItem onSelect={archive}>
                <ArchiveIcon />
                {archiveLabel}
              </DropdownMenuItem>
            )}
          </DropdownMenuContent>
        </DropdownMenu>
      ) : (
        <>
          <Button variant="outline" onClick={onPreview}>
            <Eye />
            Preview
          </Button>
          {canCopy && (
            <Button
              variant="ghost"
              size="icon"
              title="Copy as a new contract"
              aria-label="Copy"
              onClick={onCopy}
            >
              <Copy />
            </Button>
          )}
          {canCopy && (
            <Button
              variant="ghost"
              size="icon"
              title={archiveLabel}
              aria-label={archiveLabel}
              disabled={Boolean(busy)}
              onClick={archive}
            >
              <ArchiveIcon />
            </Button>
          )}
        </>
      )}
      {onPick && !saved.archived && (
        <Button variant={isDirty ? 'outline' : 'default'} onClick={() => onPick(saved)}>
          Use on this job
        </Button>
      )}
      {showsSave && (
        <Button
          variant={onPick && !isDirty ? 'outline' : 'default'}
          disabled={!isDirty || Boolean(busy) || !editing.draft.name.trim()}
          onClick={save}
        >
          {busy === 'save' && <Spinner />}
          {isDirty ? (saved.version ? 'Save new version' : 'Save') : 'Saved'}
        </Button>
      )}
    </div>
  )
}
