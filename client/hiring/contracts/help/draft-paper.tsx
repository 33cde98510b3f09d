/*
 * Shows a proposed text through `ContractPages` by swapping it for `doc` in a copy of the
 * contract, which itself stays as it was.
 */
import { useMemo } from 'react'
import { draftBody } from '../../../../model/hiring/contract-paper'
import type { ContractDraft, ContractLibraryData } from '../../../../model/hiring/contracts'
import type { RichDoc } from '../../../../model/rich/rich-doc'
import { ContractPages } from '../contract-pages'

interface DraftPaperProps {
  doc: RichDoc
  contract: ContractDraft
  library: ContractLibraryData
}

/** A text that isn't in the contract yet, on its pages. */
export function DraftPaper({ doc, contract, library }: DraftPaperProps) {
  // Built again only when `doc` is a different object, so callers should keep the same one between
  // renders.
  const body = useMemo(() => draftBody(doc), [doc])
  return <ContractPages contract={{ ...contract, doc }} body={body} library={library} />
}
