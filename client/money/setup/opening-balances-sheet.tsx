/*
 * Lets a user enter what each place held when the books start, and say where that money came from.
 * The sheet has two modes: one takes balances and a source, the other just the source of balances
 * already there. The form is mounted after its data has arrived, so its starting state can be read
 * from that data. Edits collect as signed amounts per place and go out in a single call, which
 * either saves them or sends them for approval.
 */
import { useId, useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { canBeOverdrawn } from '../../../model/money/place'
import { isRate } from '../../../model/money/rates'
import {
  OPENING_SOURCES,
  type OpeningLine,
  type OpeningSource,
  type OpeningState,
} from '../../../model/money/setup'
import { exchanged, type Poisha, poisha } from '../../../model/poisha'
import { isReason } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Checkbox } from '../../ui/checkbox'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { AmountInput } from '../kit/amount-input'
import { MoneyAmount } from '../kit/money-amount'
import { useSetup } from '../kit/use-setup'

interface OpeningBalancesSheetProps {
  open: boolean
  onClose(): void
  onSaved?(): void
  /** only says where the money came from that is there already */
  confirms?: boolean
}

/** What each place held on the day the books start. */
export function OpeningBalancesSheet({
  open,
  onClose,
  onSaved,
  confirms = false,
}: OpeningBalancesSheetProps) {
  // Supplies the date in the description and the final state; the balances themselves are loaded
  // further down.
  const { data: setup } = useSetup()
  return (
    <FormModal
      open={open}
      onClose={onClose}
      wide
      title={confirms ? 'Where the opening money came from' : 'Opening money'}
      desc={
        confirms
          ? undefined
          : `What each place held on ${shortDate(setup?.books_from)}, the day your books start.`
      }
    >
      <OpeningLoader
        confirms={confirms}
        isFinal={setup?.state === 'final'}
        onClose={onClose}
        onSaved={onSaved}
      />
    </FormModal>
  )
}

interface FormProps {
  confirms: boolean
  /** setup is finished: somebody else approves what is changed */
  isFinal: boolean
  onClose(): void
  onSaved: (() => void) | undefined
}

function OpeningLoader(props: FormProps) {
  const { data, error, reload } = useLoaded(
    async () => {
      // Both calls run side by side; if either fails, the load fails as a whole.
      const [opening, { items }] = await Promise.all([rpc('acc.opening.get'), rpc('acc.parties.list')])
      return { opening, directors: items.filter(({ roles }) => roles.includes('director')) }
    },
    [],
    { live: false },
  )
  if (!data) return <NotLoaded error={error} retry={reload} rows={4} compact />
  // A waiting correction blocks new balances but not the confirming mode, which sends no lines.
  if (data.opening.waits && !props.confirms)
    return (
      <p className="text-muted text-sm">
        A correction of the opening balances waits for approval. Once it is decided, in Approvals, they can be
        changed again.
      </p>
    )
  return <OpeningForm {...props} {...data} />
}

function OpeningForm({
  confirms,
  isFinal,
  onClose,
  onSaved,
  opening,
  directors,
}: FormProps & { opening: OpeningState; directors: { id: string; name: string }[] }) {
  // Holds the places the user has touched, by id, so editing one again replaces its line. With
  // three places and one edited, one line is sent. A place stays in here even when its old amount
  // is typed back.
  const [changed, setChanged] = useState<Record<string, OpeningLine>>({})
  // The confirming mode doesn't start from the stored source, which may be 'not_sure', a choice it
  // leaves out.
  const [source, setSource] = useState<OpeningSource>(confirms ? 'shares' : opening.source)
  const [director, setDirector] = useState(opening.director)
  const [why, setWhy] = useState('')
  const saving = useSaving()
  const lines = Object.values(changed)
  const needsWhy = isFinal && !confirms
  const sources = Object.entries(OPENING_SOURCES).filter(([key]) => !confirms || key !== 'not_sure')
  // Saving waits for a changed place, except when confirming; for a director when the source is a
  // loan; and for a reason when balances change after setup is final. A director picked earlier
  // stays in state when the source changes, but an empty string is sent instead.
  return (
    <DialogForm
      {...saving}
      label={needsWhy ? 'Send for approval' : 'Save'}
      disabled={
        (!confirms && !lines.length) || (source === 'loan' && !director) || (needsWhy && !isReason(why))
      }
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.setup.opening', lines, source, source === 'loan' ? director : '', why.trim()),
          ({ no, waits }) => {
            toast.success(
              waits
                ? 'Sent for approval. Someone else with Finance approves it in Approvals, and it posts then.'
                : `Opening balances saved (${no})`,
            )
            onClose()
            // Runs for a saved change and for one that waits for approval alike, so onSaved
            // doesn't mean the balances are posted.
            onSaved?.()
          },
        )
      }
    >
      {!confirms &&
        opening.places.map(place => (
          <PlaceBalance
            key={place.id}
            place={place}
            held={changed[place.id] ?? heldBefore(place)}
            onChange={line => setChanged({ ...changed, [place.id]: line })}
          />
        ))}
      <div>
        <p className="mb-1.5 font-medium text-compact">{translate('setup.opening')}</p>
        <ChoicePills
          label={translate('setup.opening')}
          dropdown
          items={sources.map(
            ([key, { label }]) =>
              [key as OpeningSource, key === 'not_sure' ? translate('money.notSure') : label] as const,
          )}
          value={source}
          onChange={setSource}
        />
      </div>
      {source === 'loan' && (
        <Field
          label="Which director"
          hint={
            directors.length
              ? undefined
              : 'Add the director as a contact first, in Owed and owing › Contacts.'
          }
        >
          <FormSelect
            value={director}
            onChange={setDirector}
            options={directors.map(({ id, name }) => [id, name])}
          />
        </Field>
      )}
      {source === 'not_sure' && (
        <p className="text-compact text-muted">
          The total goes to "Opening balances to confirm" (3060): it warns on the Overview and blocks only the
          year-end close.
        </p>
      )}
      {needsWhy && (
        <Field label="Why it changes" hint="The approver reads this.">
          <FormInput
            value={why}
            onChange={setWhy}
            maxLength={300}
            placeholder="e.g. The audited balance is higher"
          />
        </Field>
      )}
    </DialogForm>
  )
}

type OpeningPlace = OpeningState['places'][number]

/**
 * The line shown for a place nobody has edited; it enters changed with the first edit.
 */
const heldBefore = ({ id, amount, rate }: OpeningPlace): OpeningLine => ({
  ...{ place_id: id, amount_p: poisha(amount), rate },
})

interface PlaceBalanceProps {
  place: OpeningPlace
  held: OpeningLine
  onChange(held: OpeningLine): void
}

/** A foreign balance is in the books in taka too, at the rate of that day. */
function PlaceBalance({ place: { name, kind, currency }, held, onChange }: PlaceBalanceProps) {
  const { amount_p, rate = '' } = held
  const label = kind === 'personal' ? `${name} (personal)` : name
  // Kept apart from the amount because zero has no sign: the box can be ticked before an amount is
  // typed.
  const [isOwed, setIsOwed] = useState(amount_p < 0)
  // The size comes in as a positive number and the sign from the box: 5000 with the box ticked is
  // held as -5000.
  const hold = (size: number, owed: boolean) => onChange({ ...held, amount_p: poisha(owed ? -size : size) })
  const size = Math.abs(amount_p)
  const box = useId()
  // Zero shows as an empty field, and a cleared field comes back as zero.
  const amount = (
    <AmountInput
      value={size ? poisha(size) : undefined}
      onChange={(next = poisha(0) as Poisha) => hold(next, isOwed)}
    />
  )
  const overdrawn = canBeOverdrawn(kind) && (
    <label htmlFor={box} className="mt-2 flex items-center gap-2 text-compact">
      <Checkbox
        id={box}
        checked={isOwed}
        onCheckedChange={next => {
          // Anything but true counts as unticked. The new value is also handed to hold directly,
          // because isOwed keeps its old value until the next render.
          setIsOwed(next === true)
          // Without an amount there is nothing to sign, so a tick alone adds no line.
          if (size) hold(size, next === true)
        }}
      />
      Overdrawn: the company owed this
    </label>
  )
  if (currency === 'BDT')
    return (
      <div>
        <Field label={label}>{amount}</Field>
        {overdrawn}
      </div>
    )
  // The taka value shows once there is an amount and a valid rate; 100 USD at 122.50 is 12,250
  // taka. Rate and amount belong to the same line, so a change to one spreads held first to keep
  // the other.
  return (
    <div className="grid items-start gap-3 sm:grid-cols-2">
      <div>
        <Field label={`${label}, in ${currency}`}>{amount}</Field>
        {overdrawn}
      </div>
      <Field
        label={`Taka for one ${currency} that day`}
        hint={
          amount_p !== 0 && isRate(rate) ? (
            <>
              In the books: <MoneyAmount p={exchanged(amount_p, rate)} decimals={2} />
            </>
          ) : undefined
        }
      >
        <FormInput
          inputMode="decimal"
          value={rate}
          placeholder="122.50"
          onChange={next => onChange({ ...held, rate: next })}
        />
      </Field>
    </div>
  )
}
