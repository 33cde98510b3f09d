/*
 * Draws the contract that a job's hires are sent from data the editing object has already loaded;
 * it fetches and stores nothing itself. Without a doc it shows a dashed notice, with a doc but no
 * preview a skeleton, and with both the contract's pages under notes on what isn't filled in. Its
 * one action is to open the details tab when 'Reports to' is among the gaps.
 */
import type { ContractLibraryData } from '../../../../model/hiring/contracts'
import { LinkButton } from '../../../ui/form/link-button'
import { NoteBox } from '../../../ui/note-box'
import { Skeleton } from '../../../ui/skeletons'
import { ContractPages } from '../../contracts/contract-pages'
import type { JobTabProps } from '../editor-tabs'
import type { JobContractEditing } from './use-job-contract'

interface JobContractPreviewProps extends JobTabProps {
  editing: JobContractEditing
  library: ContractLibraryData
}

/**
 * How many joining details the violet note names before it turns the rest into a count. With 8 of
 * them it lists 6 and adds "and 2 more"; with exactly 6 it adds nothing.
 */
const SHOWN = 6

/** The contract as somebody hired for this job gets it. */
export function JobContractPreview({ editor, editing, library }: JobContractPreviewProps) {
  // Both lists are sorted out of the preview's missing fields. Before a preview arrives they are
  // worked out from an empty list, so they are read only where preview is set: no gaps would
  // otherwise look like a finished contract.
  const { doc, preview, gaps, fromJoining } = editing
  return (
    <aside aria-label="Contract preview" className="grid grid-cols-1 gap-3 xl:sticky xl:top-20">
      {doc ? (
        <>
          <h2 className="font-medium text-compact text-muted">As it will be sent, on your letterhead</h2>
          {preview ? (
            <>
              {gaps.length > 0 && (
                <NoteBox>
                  Not filled in yet: {gaps.join(', ')}.{' '}
                  {gaps.includes('Reports to') && (
                    <LinkButton onClick={() => editor.openTab('details')}>
                      Set who they report to in Details
                    </LinkButton>
                  )}
                </NoteBox>
              )}
              {fromJoining.length > 0 && (
                <NoteBox tone="violet">
                  From their joining details: {fromJoining.slice(0, SHOWN).join(', ')}
                  {fromJoining.length > SHOWN && ` and ${fromJoining.length - SHOWN} more`}.
                </NoteBox>
              )}
              <div className="quiet-scroll overflow-y-auto rounded-md bg-surface p-3 xl:max-h-[calc(100dvh-260px)]">
                <ContractPages contract={doc} body={preview.body} library={library} />
              </div>
            </>
          ) : (
            <Skeleton className="h-[640px] rounded-md" />
          )}
        </>
      ) : (
        <div className="grid gap-1 rounded-lg border border-line-strong border-dashed p-8 text-center">
          <p className="font-medium">No contract on this job</p>
          <p className="text-muted text-sm">
            Joining ends with the standard agreement, signed with an email code. Pick a contract to have them
            read and sign their own.
          </p>
        </div>
      )}
    </aside>
  )
}
