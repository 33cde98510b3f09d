/*
 * Asks what a document is to be used as in Money and then carries that out: as a draft entry, as a
 * statement, or as proof for an existing record. The route loaded for the document supplies the
 * suggested use, the choices and the records to pick from. The form keeps the answer in one
 * object, which is sent on saving. The server's reply then decides whether a draft entry opens,
 * the importer opens, or a message is all that follows.
 */
import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import { isDrafted, type PaperRoute, type PaperUse, type UsedAs } from '../../../model/money/papers'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Checkbox } from '../../ui/checkbox'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { LoadingBlock } from '../../ui/form/loading-block'
import { useSaving } from '../../ui/form/use-saving'
import { MonthInput } from '../../ui/inputs/month-input'
import { NoteBox } from '../../ui/note-box'
import { openMoneyEntry } from '../entry/open-money-entry'

interface UseInMoneyDialogProps {
  open: boolean
  document: string
  onClose(): void
  /**
   * True when something else opens in place of the document, false when the document stays in view
   * and only needs refreshing.
   */
  onDone(hasLeft: boolean): void
}

export function UseInMoneyDialog({ open, document, onClose, onDone }: UseInMoneyDialogProps) {
  const { data: route, error } = useLoaded(() => rpc('acc.docs.route.get', document), [document], {
    live: false,
  })
  // Only an error without a route counts. If the route is already there, a later error doesn't
  // close the form that somebody is filling in.
  const isRefused = error !== undefined && !route
  // Closing calls the parent, and that belongs in an effect, not in rendering. The message is
  // shown first, as the dialog that would have explained the failure goes away.
  useEffect(() => {
    if (!isRefused) return
    toast.error(error)
    onClose()
  }, [isRefused, error, onClose])
  // Can be false or undefined, so the description falls back to an empty string and doesn't print
  // those words.
  const moves = route?.moves && 'It moves into Money: from then on only people with Money access see it. '
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Use in Money"
      desc={`${moves || ''}Nothing is posted until you save the entry in Money.`}
    >
      {route ? (
        <RouteForm document={document} route={route} onClose={onClose} onDone={onDone} />
      ) : (
        <LoadingBlock />
      )}
    </FormModal>
  )
}

interface RouteFormProps extends Omit<UseInMoneyDialogProps, 'open'> {
  route: PaperRoute
}

/**
 * Mounted only once the route exists, so its first state can be taken from the suggestion.
 */
function RouteForm({ document, route, onClose, onDone }: RouteFormProps) {
  const { suggested, found, options, places, proves, importable, ai } = route
  const { go } = useApp()
  // With suggested 'invoice' and a found id, the form starts as { as: 'invoice', invoice_id: id }.
  // A use without a record list starts with the use alone. Picking another use later replaces the
  // whole object, so no id, account or month of the earlier use is sent along.
  const [use, setUse] = useState<UsedAs>(() => ({ as: suggested, ...(found && chosen(suggested, found)) }))
  // Starts ticked where reading is possible. Where it isn't, the box is disabled and this stays
  // false.
  const [reads, setReads] = useState(ai.can)
  const saving = useSaving()
  // Merges into the answer of the current render, so changes that belong together should go into
  // one call; of two calls in the same handler the second would win.
  const set = (changes: Partial<UsedAs>) => setUse({ ...use, ...changes })
  const { as, place_id = '', month = '' } = use
  // A draft may name any of the places or leave the account empty. Other uses that ask for an
  // account are offered only the places with sends.
  const isDraft = isDrafted(as)
  // Set for the uses that point at one record, and saving then waits for that record's id. A
  // statement has no list: it needs an account and a month, or just the account if it is
  // importable, since the importer reads the dates.
  const list = RECORDS[as]
  const submit = () =>
    saving.save(
      () => rpc('acc.docs.use', document, isDraft ? { ...use, read: reads } : use),
      ({ draft, read, import: to, evidence }) => {
        onClose()
        // A draft counts as leaving, and so does an import target for an importable statement.
        // With neither, the caller stays on the document and refreshes it.
        onDone(Boolean(draft ?? (to && importable)))
        if (draft) {
          if (read?.note) toast(read.note)
          // The draft's dir becomes the mode of the entry form; all its other fields are passed on
          // unchanged as starting values.
          const { dir, ...start } = draft
          openMoneyEntry({ mode: dir, ...start })
        } else if (to && importable) {
          toast.success(
            evidence
              ? 'Kept as the month’s statement. Now import its lines.'
              : 'Opening the importer with this statement.',
          )
          go('money.import', { document, place: to.place_id })
        } else toast.success('Linked in Money.')
      },
    )
  return (
    <DialogForm
      {...saving}
      label={isDraft ? 'Make the draft' : 'Use it'}
      busyLabel="Using it…"
      disabled={list ? !use[list.field] : as === 'statement' && !(place_id && (month || importable))}
      onSave={submit}
      onClose={onClose}
    >
      {proves.length > 0 && <NoteBox>It is linked to {proves.join(' and ')} already.</NoteBox>}
      <Field label="It is">
        <FormSelect
          value={as}
          onChange={next => next && setUse({ as: next as PaperUse })}
          options={options.map(({ as, label }) => [as, label])}
        />
      </Field>
      {list && route[list.from].length > 0 && (
        <Field label={list.label}>
          <FormSelect
            value={use[list.field] ?? ''}
            onChange={id => set({ [list.field]: id })}
            options={route[list.from].map(({ id, label }) => [id, label])}
            placeholder="Pick…"
          />
        </Field>
      )}
      {list && !route[list.from].length && <p className="text-muted text-sm">{list.none}</p>}
      {!list && (
        <Field label={isDraft ? 'Paid from or into' : 'Account'} optional={isDraft}>
          <FormSelect
            value={place_id}
            onChange={id => set({ place_id: id })}
            options={places.flatMap(({ id, label, sends }) =>
              isDraft || sends ? [[id, label] as const] : [],
            )}
            placeholder="Pick…"
          />
        </Field>
      )}
      {as === 'statement' && (
        <Field label="Month" hint={importable ? 'Optional: the importer reads its dates.' : undefined}>
          <MonthInput value={month} onChange={next => set({ month: next || undefined })} />
        </Field>
      )}
      {isDraft && (
        <label htmlFor="paper-read" className="flex items-start gap-2.5 text-sm">
          <Checkbox
            id="paper-read"
            className="mt-0.5"
            checked={reads}
            disabled={!ai.can}
            onCheckedChange={next => setReads(next === true)}
          />
          <span>
            Read the vendor, date, amount and VAT with AI.{' '}
            <span className="text-muted">
              {ai.why || 'Only figures printed on it are used; anything unclear is left for you to type.'}
            </span>
          </span>
        </label>
      )}
    </DialogForm>
  )
}

/**
 * Uses that are tied to an existing record. A use that is absent here gets the account field
 * instead. The none text replaces the select when the route has no records to offer, and saving
 * stays disabled unless an id is already set.
 */
const RECORDS: { [Use in PaperUse]?: RecordList } = {
  entry: {
    ...{ field: 'journal_id', from: 'entries', label: 'Entry' },
    none: 'No entry is waiting for a receipt. Open the entry in Money to attach it there.',
  },
  invoice: {
    ...{ field: 'invoice_id', from: 'invoices', label: 'Invoice' },
    none: 'No invoice is recorded yet.',
  },
  instrument: {
    ...{ field: 'instrument_id', from: 'instruments', label: translate('founder.title') },
    none: 'No founder money is recorded yet.',
  },
}

/**
 * field names the id in the answer that is sent, and from names the list in the route that its
 * options come from. The two must belong together, or the id of one kind of record would be sent
 * as another.
 */
interface RecordList {
  field: 'journal_id' | 'invoice_id' | 'instrument_id'
  from: 'entries' | 'invoices' | 'instruments'
  label: string
  none: string
}

/**
 * Turns a found id into the matching part of the answer, or into an empty object for a use without
 * a record list, so the result can be spread either way.
 */
const chosen = (as: PaperUse, id: string) => {
  const field = RECORDS[as]?.field
  return field ? { [field]: id } : {}
}
