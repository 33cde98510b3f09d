/*
 * Builds a journal by hand in a dialog and sends it as a draft for someone else to approve. The
 * form keeps the date, kind, memo and a list of lines in its own state, and each line row reports
 * its edits upward as partial fields. Both side totals are worked out again from the lines on each
 * render and drive the send button, the balance note and the side given to a new line. Amounts are
 * held in poisha, so equality between the sides is an exact comparison of whole numbers. A
 * successful save shows a message and then closes the dialog.
 */
import { Plus, X } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { todayBd } from '../../../model/dates'
import { CHART, isHeldInPlaces, isOwedByName } from '../../../model/money/chart'
import { JOURNAL_KINDS, type JournalDraftLine, type JournalKind } from '../../../model/money/close'
import type { Party } from '../../../model/money/party'
import { type Poisha, poisha, totalOf } from '../../../model/poisha'
import { isReason } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { ContactField } from '../entry/party-field'
import { AmountInput } from '../kit/amount-input'
import { MoneyAmount } from '../kit/money-amount'
import { useMoneyRights } from '../kit/money-section'
import { useEntryOptions } from '../kit/use-entry-options'

/** An entry that comes from no payment: written by one person, posted once another approves it. */
export const ManualJournalDialog = ({ open, onClose }: { open: boolean; onClose(): void }) => (
  <FormModal
    open={open}
    onClose={onClose}
    size="lg"
    title="New journal"
    desc="For accruals, depreciation, year-end adjustments and corrections, opening balances included. It posts once someone else with Finance approves it."
  >
    <JournalForm onClose={onClose} />
  </FormModal>
)

/**
 * A draft line as it is being typed. The amount may be undefined, which is how an empty field
 * differs from a typed zero, and the key gives React a stable identity when lines are removed.
 */
interface Line extends Omit<JournalDraftLine, 'amount_p'> {
  key: number
  amount_p: Poisha | undefined
}

/**
 * Account and contact start as empty strings because the form inputs need a value; both count as
 * not chosen in the checks below.
 */
const emptyLine = (key: number, dc: Line['dc']): Line => ({
  key,
  dc,
  account_id: '',
  party_id: '',
  amount_p: undefined,
  text: '',
})

/**
 * Accounts that are held in places are left out, so they can't be picked for a manual line. Each
 * entry is a value and its text, the code coming first in both, as FormSelect takes them.
 */
const ACCOUNTS = CHART.filter(({ code }) => !isHeldInPlaces(code)).map(
  ({ code, label }) => [code, `${code} ${label}`] as const,
)

function JournalForm({ onClose }: { onClose(): void }) {
  const { finance } = useMoneyRights()
  const [date, setDate] = useState(todayBd())
  const [kind, setKind] = useState<JournalKind>('manual')
  const [memo, setMemo] = useState('')
  // Starts with one line on each side, the least a balanced journal can have. Lines can't be
  // removed once only two are left.
  const [lines, setLines] = useState([emptyLine(1, 'D'), emptyLine(2, 'C')])
  const { data: options, error: missing } = useEntryOptions()
  const saving = useSaving()
  // Derived on each render instead of stored, so the totals can't drift from the lines.
  const [debits, credits] = [sideOf(lines, 'D'), sideOf(lines, 'C')]
  // Equal sides alone aren't enough, since an untouched form has 0 on both; hence debits > 0. Each
  // line also needs an account and an amount other than zero, and a contact when its account is
  // owed by name. Debits of 50,000 against credits of 40,000 poisha keep the button off until one
  // side changes.
  const isReady =
    debits > 0 &&
    debits === credits &&
    isReason(memo) &&
    lines.every(
      ({ account_id, amount_p, party_id }) =>
        account_id && amount_p && (party_id || !isOwedByName(account_id)),
    )
  // Works from the lines of the current render and replaces the whole list, so fields that change
  // together belong in one call.
  const change = (key: number, fields: Partial<Line>) =>
    setLines(lines.map(line => (line.key === key ? { ...line, ...fields } : line)))
  // New keys go on the end and removal keeps the order, so the last key is the highest and adding
  // 1 can't clash with a line still shown. The new line takes the lighter side: with debits of 500
  // and credits of 400 it is a credit, and with equal sides a debit.
  const add = () =>
    setLines([...lines, emptyLine((lines.at(-1)?.key ?? 0) + 1, debits > credits ? 'C' : 'D')])
  // An error from saving is shown before one from loading the contacts. The fallback of zero for
  // an amount only satisfies the type, since the button stays off until each line has one. An
  // empty contact is sent as undefined and not as an empty string. The kind "adjusting" is offered
  // only to those with the finance right.
  return (
    <DialogForm
      {...saving}
      error={saving.error || (missing ?? '')}
      label="Send for approval"
      busyLabel="Sending…"
      disabled={!isReady}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () =>
            rpc('acc.manual.draft', {
              ...{ date, kind, memo: memo.trim() },
              lines: lines.map(({ account_id, party_id, dc, amount_p = poisha(0), text }) => ({
                ...{ account_id, dc, amount_p, text: text.trim(), party_id: party_id || undefined },
              })),
            }),
          () => {
            toast.success(
              'Sent for approval. Someone else with Finance approves it in Approvals, and it posts then.',
            )
            onClose()
          },
        )
      }
      aside={<Balance debits={debits} credits={credits} />}
    >
      <div className="grid gap-4 sm:grid-cols-2">
        <Field label="Kind">
          <FormSelect
            value={kind}
            onChange={next => setKind((next || 'manual') as JournalKind)}
            options={Object.entries(JOURNAL_KINDS).filter(([key]) => finance || key !== 'adjusting')}
          />
        </Field>
        <Field label="Date">
          <DateInput value={date} max={todayBd()} onChange={setDate} />
        </Field>
      </div>
      <Field label="What it is for" hint="The approver reads this.">
        <FormInput
          value={memo}
          onChange={setMemo}
          maxLength={500}
          placeholder="October rent accrued, paid in November"
        />
      </Field>
      {lines.map((line, place) => (
        <JournalLine
          key={line.key}
          line={line}
          parties={options?.parties ?? []}
          number={place + 1}
          canRemove={lines.length > 2}
          onChange={fields => change(line.key, fields)}
          onRemove={() => setLines(lines.filter(({ key }) => key !== line.key))}
        />
      ))}
      <Button variant="outline" size="sm" className="justify-self-start" onClick={add}>
        <Plus />
        Add a line
      </Button>
    </DialogForm>
  )
}

/**
 * An empty amount counts as zero, so the totals and the difference can be shown while lines are
 * half filled.
 */
const sideOf = (lines: Line[], dc: Line['dc']) =>
  totalOf(
    lines.filter(line => line.dc === dc),
    ({ amount_p }) => amount_p ?? poisha(0),
  )

interface JournalLineProps {
  line: Line
  parties: Party[]
  number: number
  canRemove: boolean
  /**
   * Takes only the fields that changed; the form merges them into the line with this key.
   */
  onChange(fields: Partial<Line>): void
  onRemove(): void
}

function JournalLine({ line, parties, number, canRemove, onChange, onRemove }: JournalLineProps) {
  // A contact created here is stored on the line by id alone, so the name is kept beside it for
  // the field to show.
  const [newcomer, setNewcomer] = useState<string>()
  // The contact is marked optional by the same isOwedByName test that the form uses to hold back
  // sending, so the two must stay alike. Account 1210 asks for a customer, and any other for a
  // supplier.
  return (
    <fieldset className="grid gap-3 rounded-lg border border-line p-4">
      <div className="flex items-end gap-2">
        <div className="min-w-0 grow">
          <Field label={`Line ${number}`}>
            <FormSelect
              value={line.account_id}
              onChange={account_id => onChange({ account_id })}
              placeholder="Pick an account"
              options={ACCOUNTS}
            />
          </Field>
        </div>
        <Button
          variant="ghost"
          size="icon"
          aria-label={`Remove line ${number}`}
          disabled={!canRemove}
          onClick={onRemove}
        >
          <X />
        </Button>
      </div>
      <div className="grid items-end gap-3 sm:grid-cols-[auto_1fr]">
        <ChoicePills
          label={`Line ${number}: debit or credit`}
          items={[
            ['D', 'Debit'],
            ['C', 'Credit'],
          ]}
          value={line.dc}
          onChange={dc => onChange({ dc })}
        />
        <Field label="Amount (৳)">
          <AmountInput
            value={line.amount_p}
            placeholder="0.00"
            onChange={amount_p => onChange({ amount_p })}
          />
        </Field>
      </div>
      <div className="grid gap-3 sm:grid-cols-2">
        <ContactField
          label="Contact"
          optional={!isOwedByName(line.account_id)}
          role={line.account_id === '1210' ? 'customer' : 'supplier'}
          parties={parties}
          value={line.party_id}
          newcomer={newcomer}
          onChange={(party_id, name) => {
            setNewcomer(name)
            onChange({ party_id })
          }}
        />
        <Field label="Words" optional>
          <FormInput value={line.text} maxLength={300} onChange={text => onChange({ text })} />
        </Field>
      </div>
    </fieldset>
  )
}

/**
 * Silent until either side has an amount. The difference is shown without its sign, so it reads
 * the same whichever side is heavier: 50,000 against 40,000 poisha gives ৳100.00.
 */
function Balance({ debits, credits }: { debits: Poisha; credits: Poisha }) {
  if (!debits && !credits) return null
  return (
    <p className="mr-auto self-center text-compact">
      {debits === credits ? (
        <span className="text-muted">Debits equal credits.</span>
      ) : (
        <span className="text-warn">
          Debits and credits differ by <MoneyAmount p={poisha(Math.abs(debits - credits))} decimals={2} />.
        </span>
      )}
    </p>
  )
}
