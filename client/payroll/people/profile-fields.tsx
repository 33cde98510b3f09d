/*
 * Draws the entry fields of a pay profile in four groups: details, usual pay, bank with
 * deductions, and tax. Nothing is stored here: each entry shows a value from `profile` and reports
 * what was typed through `onChange`, as a part that holds just the changed fields. Plain entries
 * go through `TextField`, while pay heads and the tax-free threshold have their own handling,
 * because one sits inside `amounts` and the other depends on the chosen group. What may be typed
 * also depends on the user's role and on whether the profile is linked to a person.
 */
import type { ReactNode } from 'react'
import { todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { PAY_HEADS, type PayHead, typedTaka } from '../../../model/payroll/salary-line'
import { TAX_GROUPS, type TaxGroup, taxFreeOf } from '../../../model/payroll/tax-free'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import { useApp } from '../../core/app-context'
import { Disclosure } from '../../ui/form/disclosure'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { InfoPopover } from '../../ui/form/info-popover'
import { MonthInput } from '../../ui/inputs/month-input'
import { enteredAmount } from '../entered-amount'
import { useTdsRules } from '../tax-rules/use-tds-rules'
import type { WorkingProfile } from './profile-edits'

interface FieldsProps {
  profile: WorkingProfile
  /**
   * Gets whole top-level fields, with amounts still as the text that was typed, such as `{ loan:
   * '500' }`.
   */
  onChange(part: Partial<WorkingProfile>): void
}

/**
 * The name is locked once the profile has both a number and a linked person, as it then comes from
 * People. The email row is shown just for those without a linked person, and only an owner can
 * type in it.
 */
export function DetailFields(fields: FieldsProps) {
  const { role } = useApp()
  // Both are empty strings, not undefined, on a blank new profile, so the checks below compare
  // with '' or rely on it being falsy.
  const { id, person } = fields.profile
  return (
    <>
      <SheetHeading tour="pr-details">Details</SheetHeading>
      <div className="-mt-3 grid gap-x-4 sm:grid-cols-2">
        <TextField
          {...fields}
          field="name"
          label="Name"
          disabled={person !== '' && id !== ''}
          hint={person && id && 'As it stands in People.'}
        />
        <TextField {...fields} field="tin" label="TIN (12 digits)" inputMode="numeric" />
        <TextField {...fields} field="designation" label="Designation" placeholder="e.g. Sales Executive" />
        <TextField {...fields} field="start" label="Joined (month)" isMonth />
        {!person && (
          <TextField
            {...fields}
            field="email"
            label="Email"
            type="email"
            placeholder="name@example.com"
            disabled={role !== 'owner'}
            hint="Pay slips go here."
          />
        )}
        <TextField
          {...fields}
          field="staffId"
          label="Staff ID (optional)"
          placeholder={id}
          hint={`Printed on documents instead of ${id || 'the EMP number'}.`}
        />
      </div>
    </>
  )
}

/**
 * The order here is the order on the screen. A head in neither list would have no entry in this
 * form.
 */
const CASH: PayHead[] = ['basic', 'hra', 'med', 'conv', 'oth', 'bonus']
const OTHER: PayHead[] = ['nacc', 'nconv', 'noth', 'pf', 'np']

/**
 * Cash heads are in plain view and the rest fold away, unless one of them already holds an amount
 * that would otherwise go unnoticed.
 */
export function PayFields({ profile, onChange }: FieldsProps) {
  // Counts amounts above zero: with `noth` at 500 and `pf` at 2000 the title ends in "· 2 set" and
  // the section starts open. At 0 the title has no count and it starts closed.
  const set = OTHER.filter(head => typedTaka(profile.amounts[head]) > 0).length
  // Each change sends a full copy of `amounts` with one head replaced. A part with the typed head
  // alone would lose the other heads as soon as it is spread over the profile.
  const inputs = (heads: PayHead[]) => (
    <div className="-mt-3 grid gap-x-4 sm:grid-cols-3">
      {heads.map(head => (
        <FormRow
          key={head}
          label={head === 'bonus' ? 'Bonus etc. (usually 0)' : PAY_HEADS[head].label}
          htmlFor={`${profile.key}-${head}`}
        >
          <FormInput
            id={`${profile.key}-${head}`}
            title={PAY_HEADS[head].etds}
            inputMode="decimal"
            placeholder="0"
            value={enteredAmount(profile.amounts[head])}
            onChange={typed => onChange({ amounts: { ...profile.amounts, [head]: typed } })}
          />
        </FormRow>
      ))}
    </div>
  )
  return (
    <>
      <SheetHeading tour="pr-pay">Usual monthly pay (৳)</SheetHeading>
      {inputs(CASH)}
      <Disclosure
        card
        className="mt-4"
        title={`Non-cash benefits and employer PF${set ? ` · ${set} set` : ''}`}
        defaultOpen={set > 0}
      >
        {inputs(OTHER)}
      </Disclosure>
    </>
  )
}

/**
 * Bank and account are disabled rather than hidden for those who aren't owners, and a note below
 * tells them why. PF and loan stay open to them.
 */
export function BankFields(fields: FieldsProps) {
  const isOwner = useApp().role === 'owner'
  return (
    <>
      <SheetHeading tour="pr-tax">Bank and deductions</SheetHeading>
      <div className="-mt-3 grid gap-x-4 sm:grid-cols-2">
        <TextField
          {...fields}
          field="bank"
          label="Bank and branch"
          placeholder="e.g. City Bank, Tongi"
          disabled={!isOwner}
        />
        <TextField
          {...fields}
          field="account"
          label="Account number"
          inputMode="numeric"
          disabled={!isOwner}
        />
        <TextField
          {...fields}
          field="employeePf"
          label="PF (employee, ৳)"
          inputMode="decimal"
          placeholder="0"
        />
        <TextField {...fields} field="loan" label="Loan repayment (৳)" inputMode="decimal" placeholder="0" />
      </div>
      {!isOwner && (
        <p className="mt-3 text-compact text-muted">
          Only an owner can change the bank, account number or email here. Bank details for a team member come
          from People › payout account.
        </p>
      )}
    </>
  )
}

/**
 * The threshold comes first and takes the full width, as it may need a second entry for an amount
 * of their own.
 */
export function TaxFields(fields: FieldsProps) {
  return (
    <>
      <SheetHeading>Tax</SheetHeading>
      <div className="-mt-3 grid gap-x-4 sm:grid-cols-2">
        <TaxFreeField {...fields} />
        <TextField
          {...fields}
          field="invested"
          label="Investment for the rebate (৳)"
          inputMode="decimal"
          placeholder="0"
        />
        <TextField {...fields} field="comment" label="Comment in the eTDS file" placeholder="Paid" />
      </div>
    </>
  )
}

/** The group that somebody belongs to: its amount follows the law. */
function TaxFreeField({ profile, onChange }: FieldsProps) {
  // Today's date picks the rules, so the amounts in the labels are those in force now. Until the
  // rules have loaded, `taxRulesFor` gets undefined for the years.
  const { thresholds } = taxRulesFor(todayBd(), useTdsRules()?.years)
  // A profile without a group counts as general.
  const { key, taxGroup = 'general', threshold } = profile
  const label = (group: TaxGroup) => `${TAX_GROUPS[group]}: ${formatTaka(thresholds[group])}`
  // General is left out of the options because the select shows it as the placeholder, with '' as
  // its value.
  const { general: _general, ...others } = TAX_GROUPS
  return (
    <FormRow
      className="sm:col-span-2"
      label="Tax-free threshold (৳)"
      htmlFor={`${key}-group`}
      hint={
        taxGroup === 'own' &&
        'Their amount for this income year. It rises when the law raises what everybody has free.'
      }
    >
      <FormSelect
        id={`${key}-group`}
        value={taxGroup === 'general' ? '' : taxGroup}
        placeholder={label('general')}
        options={[
          ...(Object.keys(others) as TaxGroup[]).map(group => [group, label(group)] as const),
          ['own', 'Another amount'],
        ]}
        onChange={group => {
          // Turns the placeholder's '' back into 'general', the reverse of what `value` does
          // above.
          const chosen = (group || 'general') as WorkingProfile['taxGroup'] & string
          // Group and threshold go up in one change, so the profile is never seen with a new group
          // beside the old group's amount.
          onChange({ taxGroup: chosen, threshold: taxFreeOf({ taxGroup: chosen, threshold }, thresholds) })
        }}
      />
      {taxGroup === 'own' && (
        <FormInput
          aria-label="Their tax-free threshold (৳)"
          className="mt-2"
          inputMode="decimal"
          placeholder={formatTaka(thresholds.general).slice(1)}
          value={String(threshold)}
          onChange={typed => onChange({ threshold: typed })}
        />
      )}
    </FormRow>
  )
}

/**
 * The fields that one plain entry can edit. `amounts` and `threshold` are missing because
 * `PayFields` and `TaxFreeField` write them.
 */
type TextKey =
  | 'name'
  | 'tin'
  | 'designation'
  | 'start'
  | 'email'
  | 'staffId'
  | 'bank'
  | 'account'
  | 'employeePf'
  | 'loan'
  | 'invested'
  | 'comment'

interface TextFieldProps extends FieldsProps {
  field: TextKey
  label: string
  hint?: string | false
  type?: 'email'
  isMonth?: boolean
  inputMode?: 'numeric' | 'decimal'
  placeholder?: string
  disabled?: boolean
}

/**
 * Whatever isn't taken out by name here, such as `placeholder`, `type` or `disabled`, goes on to
 * the entry as it is.
 */
function TextField({ profile, onChange, field, label, hint, isMonth, ...input }: TextFieldProps) {
  // Built on `key`, not on the profile's number: several new people would all have an empty
  // number, and their labels would point to the same entry.
  const id = `${profile.key}-${field}`
  const Entry = isMonth ? MonthInput : FormInput
  return (
    <FormRow label={label} htmlFor={id} hint={hint}>
      <Entry
        {...input}
        id={id}
        value={enteredAmount(profile[field])}
        onChange={typed => onChange({ [field]: typed })}
      />
    </FormRow>
  )
}

interface SheetHeadingProps {
  /**
   * Becomes `data-tour`, the name by which a tour step's `at` refers to this heading.
   */
  tour?: string
  info?: ReactNode
  /**
   * Has to be plain text, as it is also lower-cased into the popover's label: "Tax" gives "About
   * tax".
   */
  children: string
}

export const SheetHeading = ({ tour, info, children }: SheetHeadingProps) => (
  <h3 data-tour={tour} className="mt-7 mb-3 flex items-center gap-1 font-semibold text-sm first:mt-0">
    {children}
    {info && <InfoPopover label={`About ${children.toLowerCase()}`}>{info}</InfoPopover>}
  </h3>
)
