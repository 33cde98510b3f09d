/*
 * Lets a job have one contract from the library or none, as a group of radio cards. The list
 * offers a limited number of templates and adds the chosen one where the limit or the filter left
 * it out. A click passes the template to `choose` in the job's editing state, and the link
 * underneath opens the library at the chosen contract.
 */
import { kindBeside, SIDE_KINDS } from '../../../../model/hiring/contract-kinds'
import type { ContractLibraryData } from '../../../../model/hiring/contracts'
import { LinkButton } from '../../../ui/form/link-button'
import { RadioCard } from '../../../ui/form/radio-card'
import { ContractSection } from './contract-section'
import type { JobContractEditing } from './use-job-contract'

interface ContractChoiceProps {
  editing: JobContractEditing
  library: ContractLibraryData
  onOpen(id?: string): void
}

/**
 * Limits the offered cards; the chosen contract may come on top as a seventh.
 */
const MOST = 6

export function ContractChoice({ editing, library, onOpen }: ContractChoiceProps) {
  const { contract, choose } = editing
  const { templates, canEdit } = library
  // Undefined without a contract, so no template card is on and "No contract" is. Clicking the
  // card that is already on does nothing, which avoids choosing the same template again.
  const id = contract?.templateId
  const offered = templates
    .filter(({ archived, kind }) => !archived && !SIDE_KINDS.includes(kind))
    .slice(0, MOST)
  // An archived choice isn't looked up, so it gets no card. "No contract" stays off too, because
  // the job still refers to a contract.
  const chosen = templates.find(one => one.id === id && !one.archived)
  // Both lists hold the same objects from `templates`, so `includes` can compare by reference. If
  // the chosen one is eighth in the library, the six offered cards are followed by it.
  const shown = chosen && !offered.includes(chosen) ? [...offered, chosen] : offered
  return (
    <ContractSection
      title="Contract"
      tip="Once you approve someone, they fill in their joining details and then read this contract in their portal, filled in with their own details. They tick what they accept and press Accept and sign. The signed PDF goes to their documents."
      line="What people approved for this job read and sign before they join."
    >
      <div
        role="radiogroup"
        aria-label="Contract for this job"
        data-tour="hc-pick"
        className="grid gap-2 md:grid-cols-2"
      >
        <RadioCard
          on={!contract}
          onClick={() => choose()}
          title="No contract"
          desc={!contract && 'They sign the standard joining agreement with an email code.'}
        />
        {shown.map(one => (
          <RadioCard
            key={one.id}
            on={one.id === id}
            onClick={() => one.id !== id && choose(one)}
            title={
              <>
                {one.name}
                <span className="font-normal text-muted text-xs">v{one.version}</span>
              </>
            }
            desc={[kindBeside(one), one.id === id && one.summary].filter(Boolean).join(' · ')}
          />
        ))}
      </div>
      <p data-tour="hc-library" className="text-compact">
        <LinkButton onClick={() => onOpen(id)}>
          Contract library{canEdit && ': write, amend or copy'}
        </LinkButton>
      </p>
    </ContractSection>
  )
}
