/*
 * Lets somebody enter the opening balance of each place and say where that money first came from
 * or, with confirms set, only the second part. The outer component supplies the modal and its
 * wording; the inner form loads places and parties, keeps the typed amounts by place id, and sends
 * lines, source and director in one acc.setup.opening call. The success callback reports the
 * returned number and then closes the dialog.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { shortDate } from '../../../model/dates'
import { OPENING_SOURCES, type OpeningSource } from '../../../model/money/setup'
import type { Poisha } from '../../../model/poisha'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ChoicePills } from '../../ui/form/choice-pills'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { AmountInput } from '../kit/amount-input'
import { useSetup } from '../kit/use-setup'

interface OpeningDialogProps {
  open: boolean
  onClose(): void
  /** only says where the money came from that is there already */
  confirms?: boolean
}

/** What each place held on the day the books start. */
export function OpeningDialog({ open, onClose, confirms = false }: OpeningDialogProps) {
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
      <OpeningForm confirms={confirms} onClose={onClose} />
    </FormModal>
  )
}

/**
 * In confirms mode the amount fields are not drawn, so amounts stays empty and the call goes out
 * with an empty lines array.
 */
function OpeningForm({ confirms, onClose }: { confirms: boolean; onClose(): void }) {
  const {
    data: options,
    error,
    reload,
  } = useLoaded(() => rpc('acc.entry.options'), [], {
    seenAs: 'money:options',
    live: false,
  })
  // Keyed by place id; a place nobody has touched has no key, so its input gets undefined.
  const [amounts, setAmounts] = useState<Record<string, Poisha | undefined>>({})
  // Starts on a value that the pills can show: not_sure is filtered out below when confirms is
  // set, so that mode has to begin elsewhere.
  const [source, setSource] = useState<OpeningSource>(confirms ? 'shares' : 'not_sure')
  const [director, setDirector] = useState('')
  const saving = useSaving()
  // Must stay below the hooks above: React needs the same hooks in the same order on each render,
  // loaded or not.
  if (!options) return <NotLoaded error={error} retry={reload} rows={4} compact />
  // Drops cleared and zero amounts, so { a: 500000, b: 0, c: undefined } becomes one line, for a.
  // An empty result also keeps the form disabled unless confirms is set.
  const lines = Object.entries(amounts).flatMap(([place_id, amount_p]) =>
    amount_p ? [{ place_id, amount_p }] : [],
  )
  const directors = options.parties.filter(({ roles }) => roles.includes('director'))
  const sources = Object.entries(OPENING_SOURCES).filter(([key]) => !confirms || key !== 'not_sure')
  // A loan needs a director in both modes; the need for at least one amount applies only where
  // amounts are asked for.
  return (
    <DialogForm
      {...saving}
      disabled={(!confirms && !lines.length) || (source === 'loan' && !director)}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.setup.opening', lines, source, director),
          ({ no }) => {
            toast.success(`Opening balances saved (${no})`)
            onClose()
          },
        )
      }
    >
      {!confirms &&
        options.places.map(({ id, name, kind, currency }) => (
          <Field
            key={id}
            label={kind === 'personal' ? `${name} (personal)` : name}
            hint={
              currency === 'BDT' ? undefined : 'A foreign-currency opening is entered by your accountant.'
            }
          >
            <AmountInput
              disabled={currency !== 'BDT'}
              value={amounts[id]}
              onChange={amount => setAmounts({ ...amounts, [id]: amount })}
            />
          </Field>
        ))}
      <div>
        <p className="mb-1.5 font-medium text-compact">How did money first come into the company?</p>
        <ChoicePills
          label="How did money first come into the company?"
          dropdown
          items={sources.map(([key, { label }]) => [key as OpeningSource, label] as const)}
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
    </DialogForm>
  )
}
