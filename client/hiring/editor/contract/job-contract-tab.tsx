/*
 * Loads the contract library, then lets those who may edit the job choose and fill in its
 * contract. One editing object is made from the job and the library and handed to each section and
 * the preview, so they read and change the same contract. The sections that open a contract share
 * one state, which mounts ContractLibrary.
 */
import { useState } from 'react'
import type { ContractLibraryData } from '../../../../model/hiring/contracts'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { BlockedNote } from '../../../ui/blocked-note'
import { SectionSkeleton } from '../../../ui/skeletons'
import { ErrorState } from '../../../ui/states'
import { ContractLibrary } from '../../contracts/contract-library'
import type { JobTabProps } from '../editor-tabs'
import { ContractChoice } from './contract-choice'
import { ContractSigners } from './contract-signers'
import { ContractSummaryBar } from './contract-summary-bar'
import { ExtraDocuments } from './extra-documents'
import { JobContractPreview } from './job-contract-preview'
import { TermsFields } from './terms-fields'
import { useExtraChecks } from './use-extra-checks'
import { useJobContract } from './use-job-contract'

/** What people hired for this job read and sign before they join. */
export function JobContractTab({ editor }: JobTabProps) {
  // Stands above the early return because React needs the same hooks in the same order on each
  // render.
  const { data, error, reload } = useLoaded(() => rpc('hiring.contracts'), [], { live: false })
  if (!editor.canEdit)
    return (
      <BlockedNote text="The contract of this job is for its hiring manager, owners and People admins." />
    )
  // Data is tested before the error, so when both are set the tab stays mounted and keeps its
  // state.
  if (data) return <LoadedTab editor={editor} library={data} reload={reload} />
  return error ? <ErrorState error={error} retry={reload} /> : <SectionSkeleton rows={6} />
}

interface LoadedTabProps extends JobTabProps {
  library: ContractLibraryData
  reload(): Promise<unknown>
}

/**
 * As a component of its own it can give its hooks a library that is sure to be loaded.
 */
function LoadedTab({ editor, library, reload }: LoadedTabProps) {
  const editing = useJobContract(editor, library)
  // extra decides what a pick does below: if the library was opened on a further document, picking
  // leaves the main contract as it is.
  const { contract, extra } = editing
  const readinessOf = useExtraChecks(editor, library)
  // Undefined means closed; an object without an id means open at no particular contract.
  const [opened, setOpened] = useState<{ id?: string | undefined }>()
  const open = (id?: string) => setOpened({ id })
  // Clearing the state first closes the library without waiting for the requests. Both reloads are
  // needed, as an edited contract keeps its id and so wouldn't be fetched again by itself.
  const close = async () => {
    setOpened(undefined)
    await Promise.all([reload(), editing.reload()])
  }
  return (
    <>
      <ContractSummaryBar
        editor={editor}
        editing={editing}
        library={library}
        readinessOf={readinessOf}
        onOpen={open}
      />
      <div className="grid items-start gap-8 pt-5 xl:grid-cols-[minmax(0,1fr)_minmax(0,620px)]">
        <div className="grid grid-cols-1 gap-8">
          <ContractChoice editing={editing} library={library} onOpen={open} />
          {contract && (
            <ExtraDocuments editing={editing} library={library} readinessOf={readinessOf} onOpen={open} />
          )}
          {contract && <TermsFields editor={editor} editing={editing} />}
          {contract && <ContractSigners editing={editing} onOpen={open} />}
        </div>
        <JobContractPreview editor={editor} editing={editing} library={library} />
      </div>
      {opened && (
        <ContractLibrary
          open
          startId={opened.id}
          onClose={close}
          onPick={one => !(opened.id && extra.includes(opened.id)) && editing.choose(one)}
        />
      )}
    </>
  )
}
