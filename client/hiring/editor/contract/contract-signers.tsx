/*
 * Shows who signs a job's contract for the company and whether each of them has a signature.
 * Nothing is changed here: the link opens the contract in the library, where signers are picked.
 */
import { LinkButton } from '../../../ui/form/link-button'
import { ContractSection } from './contract-section'
import type { JobContractEditing } from './use-job-contract'

interface ContractSignersProps {
  editing: JobContractEditing
  onOpen(id?: string): void
}

export const ContractSigners = ({ editing, onOpen }: ContractSignersProps) => {
  // `doc` can be undefined, in which case the explaining line is left out and `onOpen` gets no id.
  // The line also needs at least one signer, since an automatic pick that found nobody has nothing
  // to explain.
  const { signers, doc } = editing
  return (
    <ContractSection
      title="Signed for the company by"
      line={
        doc?.signersAuto &&
        signers.length > 0 &&
        "Picked from the company's signatories. Change it under Amend contract, then Signing."
      }
    >
      <ul className="grid gap-1 text-sm">
        {signers.map(({ id, name, title, hasImage }) => (
          <li key={id}>
            {[name, title].filter(Boolean).join(', ')}{' '}
            <span className={hasImage ? 'text-good' : 'text-warn'}>
              {hasImage ? 'Signature set' : 'No signature yet'}
            </span>
          </li>
        ))}
        {!signers.length && <li className="text-warn">Nobody yet.</li>}
      </ul>
      <p className="text-compact">
        <LinkButton onClick={() => onOpen(doc?.id)}>
          {signers.length ? 'Change who signs' : 'Pick who signs'}
        </LinkButton>
      </p>
    </ContractSection>
  )
}
