/*
 * Asks the questions that decide how founder money is booked, and saves the answers. TermsForm
 * copies the instrument's terms into state; the toggles, the lender choice, the note and the
 * RevenueShare fields each lay their change over that copy through set. While the answers change,
 * whatFollows tells in words what they lead to, and saving sends the whole copy to
 * acc.instrument.answer, whose reply names the account.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { accountLabel } from '../../../model/money/chart'
import {
  FOUNDER_KINDS,
  type FounderInstrument,
  type FounderKind,
  type FounderTerms,
  isShareMoney,
} from '../../../model/money/founder'
import { lowerFirst } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { NoteBox } from '../../ui/note-box'
import { AmountInput } from '../kit/amount-input'

interface FounderTermsDialogProps {
  instrument: FounderInstrument
  open: boolean
  onClose(): void
}

export const FounderTermsDialog = ({ instrument, open, onClose }: FounderTermsDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    wide
    title={translate('founder.answer')}
    desc={`${instrument.name}: ${FOUNDER_KINDS[instrument.kind].label}. Your accountant confirms the answers; Vexo never decides this.`}
  >
    <TermsForm instrument={instrument} onClose={onClose} />
  </FormModal>
)

/**
 * Maps each boolean field of FounderTerms to its own name and the others to never, which drops out
 * of the union. A question can thus only point at a yes-or-no field, and terms[key] fits a toggle.
 */
type Question = {
  [Key in keyof FounderTerms]: FounderTerms[Key] extends boolean ? Key : never
}[keyof FounderTerms]

/**
 * Used for two kinds of money, so a change here reaches both. The order is the order on screen.
 */
const SHARES: [Question, string][] = [
  ['refundable', "Refundable if shares aren't allotted"],
  ['shares_fixed', 'The number of shares is fixed'],
  ['price_fixed', 'The price per share is fixed'],
  ['signed', 'A signed application or agreement is uploaded'],
  ['foreign', 'The investor is foreign'],
]
/**
 * The Record type demands an entry for each kind, so a new kind won't compile until it has one.
 * Revenue share has an empty list because its terms are typed in as numbers.
 */
const QUESTIONS: Record<FounderKind, [Question, string][]> = {
  share_application: SHARES,
  relative_money: SHARES,
  director_loan: [
    ['interest', 'It carries interest'],
    ['defer_12m', 'A signed letter gives the right to defer repayment for 12 months or more'],
  ],
  revenue_share: [],
}

function TermsForm({ instrument, onClose }: Omit<FounderTermsDialogProps, 'open'>) {
  const { id, kind } = instrument
  // Edits stay in this copy until saving.
  const [terms, setTerms] = useState(instrument.terms)
  const saving = useSaving()
  // Each handler has to put its changes into one call. Two calls in the same event would start
  // from the same terms, and the second would undo the first.
  const set = (part: Partial<FounderTerms>) => setTerms({ ...terms, ...part })
  return (
    <DialogForm
      {...saving}
      label="Save the answers"
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.instrument.answer', id, terms),
          ({ account }) => {
            // The account comes from the reply and isn't worked out here. Its label stands
            // mid-sentence, hence the small first letter.
            toast.success(`Saved. Recorded as: ${lowerFirst(accountLabel(account))}.`)
            onClose()
          },
        )
      }
    >
      {QUESTIONS[kind].map(([key, label]) => (
        <ToggleRow key={key} label={label} on={terms[key]} onChange={on => set({ [key]: on })} />
      ))}
      {kind === 'relative_money' && (
        <Field label="Who is lending">
          <FormSelect
            value={terms.lender}
            onChange={lender => set({ lender: lender as FounderTerms['lender'] })}
            options={[
              ['director', 'The director'],
              ['relative', 'The relative directly'],
            ]}
          />
        </Field>
      )}
      {kind === 'revenue_share' && <RevenueShare terms={terms} onChange={set} />}
      <NoteBox tone="violet">{whatFollows(kind, terms)}</NoteBox>
      <Field label="Note" optional>
        <FormInput value={terms.note} maxLength={300} onChange={note => set({ note })} />
      </Field>
    </DialogForm>
  )
}

function RevenueShare({
  terms,
  onChange,
}: {
  terms: FounderTerms
  /**
   * Takes just the fields that changed; null clears one.
   */
  onChange(part: Partial<FounderTerms>): void
}) {
  // The typed text is kept apart from rev_bp, which holds hundredths of a percent: 250 shows as
  // "2.5". Were the box filled from the number, typing "2." would turn back into "2" and the point
  // would be lost.
  const [percent, setPercent] = useState(terms.rev_bp ? String(terms.rev_bp / 100) : '')
  return (
    <div className="grid gap-4 sm:grid-cols-3">
      <Field label="Share of monthly revenue (%)">
        <FormInput
          inputMode="decimal"
          value={percent}
          onChange={typed => {
            // Drops everything but digits and points, so "2.5 %" becomes "2.5".
            const next = typed.replaceAll(/[^\d.]/g, '')
            setPercent(next)
            // "2.5" becomes 250, and "150" is held at 10,000, which is 100%. An empty box gives 0
            // and "2.5.1" gives NaN; both are falsy and are stored as null.
            onChange({ rev_bp: Math.min(10_000, Math.round(Number(next) * 100)) || null })
          }}
        />
      </Field>
      <Field label="Cap (৳)">
        <AmountInput
          value={terms.cap_p ?? undefined}
          onChange={cap_p => onChange({ cap_p: cap_p ?? null })}
        />
      </Field>
      <Field label="Or for how many months">
        <FormInput
          inputMode="numeric"
          value={terms.cap_months ? String(terms.cap_months) : ''}
          onChange={typed =>
            onChange({ cap_months: Number(typed.replaceAll(/\D/g, '').slice(0, 3)) || null })
          }
        />
      </Field>
    </div>
  )
}

/**
 * Reads the answers as they stand in the form, saved or not.
 */
function whatFollows(kind: FounderKind, terms: FounderTerms) {
  // Only the deferral letter changes this text; the interest answer has no part in it.
  if (kind === 'director_loan')
    return terms.defer_12m
      ? 'Long-term: the company can wait 12 months or more before paying it back.'
      : 'Short-term: the director can ask for it back at any time.'
  if (kind === 'revenue_share')
    return "The company owes this back from its revenue. Money doesn't add the cost of this financing each month yet."
  // Share applications and a relative's money both end here, judged by their answers alone.
  return isShareMoney(terms)
    ? "This counts as share money: it can't be refunded, and the number and price of shares are fixed."
    : "Until it can't be refunded and the number and price of shares are fixed, the company owes it back."
}
