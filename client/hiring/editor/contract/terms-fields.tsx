/*
 * Edits the terms that a job puts into its contract and shows the monthly pay that follows from
 * them. Each input sends a patch with just its own term to setTerms, which stores it on the job
 * through the editor. Pay has two sources, the typed amounts and the offer of the job's grade, and
 * the legal minimum warning comes with the preview instead of being worked out here.
 */
import type { SplitLine } from '../../../../model/grades/split-salary'
import { CONTRACT_END_KINDS } from '../../../../model/hiring/contract-kinds'
import {
  CONTRACT_PAY_PARTS,
  type ContractTerms,
  contractPay,
  monthlyPay,
  payFromSplit,
} from '../../../../model/hiring/job-contract'
import { formatTaka } from '../../../../model/money-text'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { FormInput } from '../../../ui/form/form-entries'
import { LinkButton } from '../../../ui/form/link-button'
import { NumberInput } from '../../../ui/form/number-input'
import { TipField } from '../../../ui/form/tip-field'
import { DateInput } from '../../../ui/inputs/date-input'
import type { JobTabProps } from '../editor-tabs'
import { ContractSection } from './contract-section'
import type { JobContractEditing } from './use-job-contract'

type TermsFieldsProps = JobTabProps & { editing: JobContractEditing }

/** What the contract says of this job. */
export function TermsFields({ editor: { job }, editing }: TermsFieldsProps) {
  // terms is what is typed at this moment, while preview is requested from settled terms and
  // outlives a failed request. The low pay warning can therefore trail the amounts on screen.
  const { terms, setTerms, doc, offered, preview } = editing
  // Called as a function, not used as a component: a component made during render would be a new
  // type each time, so React would remount the input and lose the focus while typing. The limit is
  // 120 characters for department, grade and employmentClass, and 200 for the other text terms.
  const text = (term: TextTerm, label: string, placeholder: string, tip?: string) => (
    <TipField label={label} tip={tip}>
      <FormInput
        value={terms[term] ?? ''}
        maxLength={term === 'department' || term === 'grade' || term === 'employmentClass' ? 120 : 200}
        placeholder={placeholder}
        onChange={typed => setTerms({ [term]: typed })}
      />
    </TipField>
  )
  // None is 0 in the pills but undefined in the terms, so no probation is an absent term and not a
  // stored zero. The job's location is only a placeholder here and isn't copied into the terms.
  return (
    <ContractSection
      title="This job's terms"
      tip="They fill in the contract's job fields. Leave an allowance empty and its row is left out. The person's own details come from joining."
      tour="hc-terms"
    >
      <div className="grid gap-4 sm:grid-cols-2">
        {text('department', 'Department', 'e.g. Sales')}
        {text('grade', 'Grade', 'e.g. G-3')}
        <TipField
          label="Probation"
          tip="Labour Act s.4: up to 6 months for clerical work, 3 months for other work."
        >
          <ChoicePills
            label="Probation"
            dropdown={false}
            items={[
              [0, 'None'],
              [3, '3 months'],
              [6, '6 months'],
            ]}
            value={terms.probationMonths ?? 0}
            onChange={months => setTerms({ probationMonths: months || undefined })}
          />
        </TipField>
        {CONTRACT_END_KINDS.includes(doc?.kind ?? '') && (
          <TipField label="Ends on">
            <DateInput value={terms.endDate ?? ''} onChange={endDate => setTerms({ endDate })} />
          </TipField>
        )}
      </div>
      <MonthlyPay terms={terms} offered={offered} lowPay={preview?.lowPay} onChange={setTerms} />
      {text('workingHours', 'Working hours', 'e.g. 9:00 am to 6:00 pm, Saturday to Thursday')}
      <div className="grid gap-4 sm:grid-cols-2">
        {text('location', 'Place of work', job.location || 'e.g. Dhaka office')}
        {text('noticePeriod', 'Notice period', 'e.g. 60 days')}
      </div>
      {text(
        'employmentClass',
        'Class of employment',
        'From the contract',
        "Leave empty to use the contract's own (probationer while on probation, else permanent).",
      )}
    </ContractSection>
  )
}

/**
 * Keeps text() to terms held as strings; endDate is left out because it has a date input of its
 * own.
 */
type TextTerm = 'department' | 'grade' | 'workingHours' | 'location' | 'noticePeriod' | 'employmentClass'

interface MonthlyPayProps {
  terms: ContractTerms
  /** by the job's grade */
  offered: SplitLine[]
  /** by which legal minimum it is too little */
  lowPay: string | undefined
  /**
   * Takes the same patch as setTerms, with only the parts that change.
   */
  onChange(part: Parameters<JobContractEditing['setTerms']>[0]): void
}

/** What is typed here counts before the offer of the job's grade. */
function MonthlyPay({ terms, offered, lowPay, onChange }: MonthlyPayProps) {
  // Brings the offer to the same keys as the terms, so that the two can be compared part by part.
  const offer = payFromSplit(offered)
  const gross = monthlyPay(contractPay(terms, offered))
  // Goes by the total, so typed amounts that come to 0 count as nothing typed and the offer's
  // placeholders stay.
  const isTyped = monthlyPay(terms) > 0
  // One differing part is enough, and a missing amount counts as 0. If the offer is 30,000 and
  // 15,000 for two parts, typing only the 30,000 differs, as 0 is compared with 15,000; typing
  // both doesn't, and then neither sentence about the offer shows.
  const differs = isTyped && CONTRACT_PAY_PARTS.some(({ key }) => (terms[key] ?? 0) !== (offer[key] ?? 0))
  return (
    <fieldset className="grid gap-3 rounded-lg border border-line bg-card p-4 sm:grid-cols-3">
      <legend className="float-left mb-1 font-medium text-sm sm:col-span-3">Monthly pay</legend>
      {CONTRACT_PAY_PARTS.map(({ key, label }) => (
        <TipField key={key} label={label}>
          <NumberInput
            grouped
            step={1}
            placeholder={!isTyped && offer[key] ? formatTaka(offer[key]) : '৳'}
            value={terms[key] ?? null}
            onChange={amount => onChange({ [key]: amount })}
          />
        </TipField>
      ))}
      <div>
        <p className="flex min-h-6 items-center font-medium text-compact">Gross</p>
        <p className="num flex h-10 items-center font-semibold">{gross ? formatTaka(gross) : 'Not set'}</p>
      </div>
      {lowPay && (
        <p role="alert" className="text-bad text-compact sm:col-span-3">
          {lowPay}
        </p>
      )}
      {offered.length > 0 && (
        <p className="text-compact text-muted sm:col-span-3">
          {!isTyped && "From the offer of the job's grade. What you type here counts instead."}
          {differs && (
            <>
              The job's grade offers {formatTaka(monthlyPay(offer))}. What is typed here counts.{' '}
              <LinkButton onClick={() => onChange(NOTHING_TYPED)}>Use the offer</LinkButton>
            </>
          )}
        </p>
      )}
    </fieldset>
  )
}

/**
 * Names each pay part with an explicit undefined, because an empty patch would mention none of the
 * typed amounts. It may stand below its use, as it is read only on a click.
 */
const NOTHING_TYPED = Object.fromEntries(CONTRACT_PAY_PARTS.map(({ key }) => [key, undefined]))
