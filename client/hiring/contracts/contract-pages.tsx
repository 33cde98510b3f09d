import { useMemo } from 'react'
import { previewPaper } from '../../../model/hiring/contract-paper'
import type { ContractDraft, ContractLibraryData } from '../../../model/hiring/contracts'
import type { Block } from '../../../model/papers/paper'
import { PaperPages } from '../../ui/paper/paper-pages'

interface ContractPagesProps {
  contract: Pick<ContractDraft, 'name' | 'doc' | 'layout' | 'signers'>
  /** the text with what is known filled in */
  body: Block[]
  library: Pick<ContractLibraryData, 'letterhead' | 'company' | 'seal' | 'signatories'>
}

/** A contract as it prints: on the letterhead, sealed, and signed by whom it names. */
export function ContractPages({ contract, body, library }: ContractPagesProps) {
  const { name, doc, layout, signers } = contract
  const { letterhead, company, seal, signatories } = library
  const paper = useMemo(() => {
    const chosen = signers.flatMap(id => signatories.find(one => one.id === id) ?? [])
    return previewPaper({ name, doc, body, layout, signers: chosen, letterhead, company, seal })
  }, [name, doc, body, layout, signers, signatories, letterhead, company, seal])
  return <PaperPages paper={paper} />
}
