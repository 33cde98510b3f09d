/*
 * Asks for the facts that decide a company's filings and sends them in one call. A single answers
 * object holds everything; the parts of the form are controlled, getting that object and handing
 * back partial changes, which are merged into it. The same form serves the first setup and later
 * edits: earlier answers bring up the note on what a change affects, and a Cancel button appears
 * only if the caller passes onCancel.
 */
import { useState } from 'react'
import type { ComplianceBoot } from '../../../model/compliance/boot'
import {
  BUSINESS_TYPES,
  firstAnswers,
  LICENCE_ISSUERS,
  type SetupAnswers,
  YEAR_END_LABELS,
  type YearEnd,
} from '../../../model/compliance/setup'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { FormRow } from '../../ui/form/form-row'
import { InfoPopover } from '../../ui/form/info-popover'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { useLeaveGuard } from '../../ui/leave-guard'
import { saved } from '../data/save'

interface SetupQuestionnaireProps extends Pick<ComplianceBoot, 'setup' | 'today'> {
  /** of the step that saves them */
  label: string
  /**
   * Gets the answers exactly as they were sent, so the caller can use them without asking the
   * server; ComplianceSetupGate takes trackFrom from them for its message.
   */
  onDone(answers: SetupAnswers): void
  onCancel?(): void
}

/**
 * Carries only the fields that change. Several may go in one call, as when switching VAT off also
 * empties the BIN.
 */
type Change = (change: Partial<SetupAnswers>) => void

export function SetupQuestionnaire({ setup, today, label, onDone, onCancel }: SetupQuestionnaireProps) {
  // Later spreads win: defaults first, then what is already known, then answers given before. If
  // the known facts say 12 employees and the earlier answers say 15, the form starts with 15. Held
  // in state without a setter, this start stays fixed while the form is mounted, so fresh boot
  // data doesn't overwrite what is being typed.
  const [before] = useState<SetupAnswers>(() => ({
    ...firstAnswers(today),
    ...setup.known,
    ...setup.answers,
  }))
  const [answers, setAnswers] = useState(before)
  // Compares the objects, not their contents. Both start as the same object and each change makes
  // a new one, so typing a letter and deleting it again still counts as changed.
  useLeaveGuard(answers !== before)
  // Merges into the latest answers and not those of this render, so two changes in quick
  // succession both survive. The tracking date can't become empty this way: its field sends today
  // when it is cleared.
  const change: Change = next => setAnswers(now => ({ ...now, ...next }))
  const { busy, error, save } = useSaving()
  return (
    <form
      noValidate
      onSubmit={event => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault()
        void save(
          () => saved(rpc('legacy:apiKxSetup', answers)),
          () => onDone(answers),
        )
      }}
    >
      <Kind answers={answers} today={today} onChange={change} />
      <Tax answers={answers} onChange={change} />
      <Pays answers={answers} onChange={change} />
      <FormRow
        label="Start tracking from"
        htmlFor="su-from"
        tour="su-from"
        info="Deadlines from this date on are added. Nothing before it."
        hint={
          answers.trackFrom < today &&
          'Deadlines from this date on are added, so ones already past will show as late.'
        }
      >
        <DateInput
          settled
          id="su-from"
          value={answers.trackFrom}
          onChange={day => change({ trackFrom: day || today })}
        />
      </FormRow>
      {setup.answers && (
        <p className="mt-5 text-compact text-muted">
          Changing an answer switches the obligations it decides. Ones you switched on or off yourself stay as
          they are. VAT returns change with the next quarter, and an income year that is over keeps its days;
          an answer that you change within 30 days counts as if you had never given it.
        </p>
      )}
      <FormError error={error} />
      <div className="mt-6 flex gap-2">
        <Button type="submit" data-tour="su-save" disabled={busy || !answers.type}>
          {busy ? 'Saving…' : label}
        </Button>
        {onCancel && (
          <Button variant="outline" onClick={onCancel}>
            Cancel
          </Button>
        )}
      </div>
    </form>
  )
}

/**
 * The parts keep no state of their own, so a value lives in one place and what is shown is what
 * gets sent.
 */
interface PartProps {
  answers: SetupAnswers
  onChange: Change
}

/**
 * The kind of business is the one answer the form insists on: the save button stays disabled while
 * it is empty. The date may be left out, but can't be picked later than today. The casts are
 * needed because the select hands back a plain string and Object.entries forgets the key type.
 */
const Kind = ({ answers, today, onChange }: PartProps & { today: string }) => (
  <div data-tour="su-kind">
    <FormRow label="Kind of business" htmlFor="su-type">
      <FormSelect
        id="su-type"
        placeholder="Pick one"
        options={BUSINESS_TYPES}
        value={answers.type}
        onChange={type => onChange({ type: type as SetupAnswers['type'] })}
      />
    </FormRow>
    <FormRow label="Income year">
      <ChoicePills
        label="Income year"
        items={Object.entries(YEAR_END_LABELS) as [YearEnd, string][]}
        value={answers.yearEnd}
        onChange={yearEnd => onChange({ yearEnd })}
      />
    </FormRow>
    <FormRow
      label="Incorporated or registered on"
      htmlFor="su-incorporated"
      info="Leave it empty if you're not sure."
    >
      <DateInput
        id="su-incorporated"
        max={today}
        value={answers.incorporated}
        onChange={incorporated => onChange({ incorporated })}
      />
    </FormRow>
    <FormRow label="Trade licence from" htmlFor="su-licence">
      <FormSelect
        id="su-licence"
        placeholder="Pick one"
        options={LICENCE_ISSUERS}
        value={answers.licenceFrom}
        onChange={licenceFrom => onChange({ licenceFrom })}
      />
    </FormRow>
  </div>
)

/**
 * Words for the boolean vat, as the pills work with text values. The const assertion keeps 'yes'
 * and 'no' as literal types and doesn't widen them to string.
 */
const YES_OR_NO = [
  ['yes', 'Yes'],
  ['no', 'No'],
] as const

/**
 * Switching VAT off empties the BIN in the same change, since its field disappears and an old
 * number would otherwise still be sent; vatReturns stays, so switching back on shows the former
 * choice. If vatReturns is unset, 'quarterly' is only displayed and isn't stored until a pill is
 * picked. The number of employees is cleaned as it is typed: 12.6 becomes 13, -4 and unreadable
 * text become 0, and 2,000,000 is cut to 1,000,000.
 */
const Tax = ({ answers, onChange }: PartProps) => (
  <div data-tour="su-tax">
    <FormRow label="Registered for VAT?">
      <ChoicePills
        label="Registered for VAT?"
        items={YES_OR_NO}
        value={answers.vat ? 'yes' : 'no'}
        onChange={choice => onChange(choice === 'yes' ? { vat: true } : { vat: false, bin: '' })}
      />
    </FormRow>
    {answers.vat && (
      <>
        <FormRow
          label="VAT returns"
          info="Since 1 July 2026 the return is quarterly unless you chose monthly. Ask your VAT adviser if unsure."
          hint={
            answers.vatReturns !== 'monthly' &&
            'By one reading of the law, everybody files every month again since 1 October 2026. Ask before you rely on quarters.'
          }
        >
          <ChoicePills
            label="VAT returns"
            items={[
              ['quarterly', 'Every quarter'],
              ['monthly', 'Every month'],
            ]}
            value={answers.vatReturns ?? 'quarterly'}
            onChange={vatReturns => onChange({ vatReturns })}
          />
        </FormRow>
        <FormRow label="VAT BIN (optional)" htmlFor="su-bin">
          <FormInput
            id="su-bin"
            inputMode="numeric"
            maxLength={20}
            placeholder="000123456-0101"
            value={answers.bin}
            onChange={bin => onChange({ bin })}
          />
        </FormRow>
      </>
    )}
    <FormRow label="e-TIN (optional)" htmlFor="su-tin">
      <FormInput
        id="su-tin"
        inputMode="numeric"
        maxLength={12}
        placeholder="12 digits"
        value={answers.tin}
        onChange={tin => onChange({ tin })}
      />
    </FormRow>
    <FormRow label="Number of employees" htmlFor="su-employees">
      <FormInput
        id="su-employees"
        type="number"
        min={0}
        max={1_000_000}
        value={String(answers.employees)}
        onChange={typed =>
          onChange({ employees: Math.min(1_000_000, Math.max(0, Math.round(Number(typed) || 0))) })
        }
      />
    </FormRow>
  </div>
)

/**
 * The first entry of each pair is the name of a yes-or-no field in the answers. The const
 * assertion keeps these names exact, so they can index the answers; one more pair adds a switch
 * without touching Pays.
 */
const PAID = [
  ['salaries', 'Salaries to staff'],
  ['rent', 'Rent for an office, shop or warehouse'],
  ['suppliers', 'Suppliers or contractors'],
] as const

/**
 * Each switch sends the opposite of the value it shows, under its own key. With rent off, a tap
 * sends rent as true, and the merge leaves salaries and suppliers as they were.
 */
const Pays = ({ answers, onChange }: PartProps) => (
  <fieldset data-tour="su-pays" className="mt-6">
    <legend className="flex items-center gap-1.5 font-medium text-compact">
      Who does the business pay?
      <InfoPopover label="About who the business pays">
        This switches salary, tax-deduction and withholding filings on or off.
      </InfoPopover>
    </legend>
    {PAID.map(([key, label]) => (
      <div key={key} className="flex min-h-11 items-center justify-between gap-4 text-sm">
        {label}
        <ToggleSwitch label={label} on={answers[key]} onChange={() => onChange({ [key]: !answers[key] })} />
      </div>
    ))}
  </fieldset>
)
