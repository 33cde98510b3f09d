/*
 * Draws one field as a label and value, and turns it into an editor while the store says that its
 * row is open. The row keeps no draft of its own: typing, saving and cancelling all go to the
 * store shared by the panel's rows. When the store closes a row, the row that was left takes the
 * focus back.
 */
import { Check, Pencil, X } from 'lucide-react'
import { type ReactNode, useEffect, useId, useRef } from 'react'
import type { CustomFieldDef, FieldEntity, FieldValue } from '../../../model/fields/custom-field'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FormError } from '../../ui/form/form-error'
import { Spinner } from '../../ui/spinner'
import { FieldValueEditor } from '../values/field-value-editor'
import { FieldValueView } from '../values/field-value-view'
import type { RecordFieldsStore } from './use-record-fields'

/** For those who only read it. */
export const ValueRow = ({ field, value }: { field: CustomFieldDef; value?: FieldValue }) => (
  <Row field={field}>
    <FieldValueView f={field} v={value} />
  </Row>
)

interface EditableValueRowProps {
  entity: FieldEntity
  field: CustomFieldDef
  /**
   * The same store for each row of a panel; one with its own could be open beside another.
   */
  store: RecordFieldsStore
  /** may add choices */
  manages: boolean
}

export function EditableValueRow({ entity, field, store, manages }: EditableValueRowProps) {
  const { data, row, saving, saved, left } = store
  const id = useId()
  const button = useRef<HTMLButtonElement>(null)
  const isOpen = row?.field === field.id
  useEffect(() => {
    // As an effect it runs once the closed row is drawn, when the Edit button exists again. Only
    // the row closed last matches left, so no other one takes the focus.
    if (!isOpen && left === field.id) button.current?.focus()
  }, [isOpen, left, field.id])
  // The Edit button is laid over the whole closed row, so a click anywhere on it opens the editor.
  // The row has to stay "relative", or the button would spread over a larger ancestor.
  if (!isOpen)
    return (
      <Row field={field} className="group relative -mx-2 rounded-md px-2 hover:bg-hover">
        <span className="flex items-start gap-2">
          <span className="min-w-0 grow">
            <FieldValueView f={field} v={data?.values[field.id]} />
          </span>
          {saved === field.id ? (
            <Check role="img" aria-label="Saved" className="mt-0.5 size-4 shrink-0 text-good" />
          ) : (
            <Pencil
              aria-hidden="true"
              className="mt-0.5 size-3.5 shrink-0 text-faint opacity-0 transition-opacity group-focus-within:opacity-100 group-hover:opacity-100 coarse:opacity-60"
            />
          )}
        </span>
        <button
          ref={button}
          type="button"
          aria-label={`Edit ${field.label}`}
          onClick={() => store.open(field)}
          className="no-hit absolute inset-0 rounded-md"
        />
      </Row>
    )

  const { draft, error } = row
  // The editor may pass a draft that the store does not hold yet; otherwise the current one is
  // saved. Save calls this through an arrow function, or the click event would be taken for a
  // draft. A refusal comes back as the row's error, so the promise can be ignored.
  const commit = (given = draft) => void store.commit(field, given)
  // Save is disabled during a save but Cancel is not: closing then makes the store ignore the
  // answer, though the service may already have kept the value.
  return (
    <Row field={field} htmlFor={id}>
      <FieldValueEditor
        autoFocus
        id={id}
        f={field}
        draft={draft}
        setDraft={store.type}
        onCommit={commit}
        onCancel={store.close}
        addOption={
          manages ? async text => (await rpc('fields.option.add', entity, field.id, text)).option : undefined
        }
      />
      {field.help && <p className="mt-1.5 text-compact text-muted">{field.help}</p>}
      <FormError error={error} />
      <div className="mt-2 flex flex-wrap items-center gap-x-1.5 gap-y-2">
        <Button size="sm" disabled={saving} onClick={() => commit()}>
          {saving ? <Spinner /> : <Check />}
          Save
        </Button>
        <Button size="sm" variant="ghost" onClick={store.close}>
          <X />
          Cancel
        </Button>
        <span className="px-1 text-faint text-xs max-lg:hidden">Enter to save · Esc to cancel</span>
      </div>
    </Row>
  )
}

interface RowProps {
  field: CustomFieldDef
  /**
   * Given only while the editor is open; a closed row has no input for a label to point to.
   */
  htmlFor?: string
  className?: string
  children: ReactNode
}

/**
 * Yields a dt and a dd, so it belongs inside a dl such as the panel's. The label takes 40% of the
 * width, or 160px once the surrounding container is wide enough.
 */
function Row({ field: { label, required }, htmlFor, className = '', children }: RowProps) {
  return (
    <div
      className={`grid grid-cols-[40%_minmax(0,1fr)] gap-x-4 py-2 @md:grid-cols-[160px_minmax(0,1fr)] ${className}`}
    >
      <dt className="break-words text-muted">
        {htmlFor ? <label htmlFor={htmlFor}>{label}</label> : label}
        {required && (
          <span role="img" aria-label="required" className="text-bad">
            {' *'}
          </span>
        )}
      </dt>
      <dd className="min-w-0">{children}</dd>
    </div>
  )
}
