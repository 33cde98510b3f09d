/*
 * Arranges the field list, the form and the preview according to the room there is: three columns,
 * two columns with the preview under the form, or the list alone with a dialog over it. The parts
 * don't pass the chosen field to each other; they meet in selected, which the shared editor state
 * holds. While a save runs, the grid doesn't react to input.
 */
import { Plus } from 'lucide-react'
import { inUse } from '../../../model/fields/limits'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { mergeClasses } from '../../ui/merge-classes'
import { PagePreview } from '../../ui/page-preview'
import { useHasRoom } from '../../ui/page-room'
import { useMedia } from '../../ui/use-media'
import { FieldForm } from './field-form'
import { FieldList } from './field-list'
import { FieldPreview } from './field-preview'
import { useFieldsEditor } from './use-fields-editor'

/** The fields, and beside them the chosen one; on narrow screens it opens over them. */
export function EditingColumns() {
  // The list is keyed by entity and the form by field id, so a switch mounts them anew. Local
  // state, such as a half-typed section name, can't carry over to another field or tab.
  const { entity, selected, saving } = useFieldsEditor()
  const isDesktop = useHasRoom('lg')
  const hasRoom = useHasRoom('xl')
  // The 300px third column needs both tests to pass. If one fails while there is still lg room,
  // the preview goes beneath the form.
  const isWide = useMedia('(min-width: 1360px)') && hasRoom
  // Built once and placed in one of two spots, so there is one preview at a time. It is sticky
  // only in a column of its own.
  const preview = (
    <div data-tour="cf-preview" className={isWide ? 'sticky top-6' : undefined}>
      <FieldPreview />
    </div>
  )
  return (
    // what is typed while a save runs would be overwritten by its answer
    <div
      inert={saving}
      className={mergeClasses(
        'grid items-start gap-6',
        isWide ? 'grid-cols-[minmax(0,1fr)_minmax(0,1fr)_300px]' : 'lg:grid-cols-2',
      )}
    >
      <FieldList key={entity} />
      {isDesktop ? (
        <>
          <div data-tour="cf-editor" className="grid gap-6">
            {selected ? <FieldForm key={selected.id} field={selected} /> : <NothingSelected />}
            {!isWide && preview}
          </div>
          {isWide && preview}
        </>
      ) : (
        <FieldDialog />
      )}
    </div>
  )
}

/**
 * The selection is the open state, with no flag beside it: closing clears selected, which closes
 * the dialog. Done has nothing to store, since each change is already in the draft.
 */
function FieldDialog() {
  const { selected, select } = useFieldsEditor()
  const close = () => select(undefined)
  return (
    <FormModal
      open={Boolean(selected)}
      onClose={close}
      title={selected?.label || 'New field'}
      wide
      guard={false}
      footer={<Button onClick={close}>Done</Button>}
    >
      {selected && (
        <>
          <FieldForm key={selected.id} field={selected} />
          <FieldPreview />
        </>
      )}
    </FormModal>
  )
}

function NothingSelected() {
  const { draft, pick } = useFieldsEditor()
  // Archived fields don't count, so a draft with nothing but archived ones gets the text for an
  // empty list.
  const isEmpty = !inUse(draft.fields).length
  return (
    <div className="flex flex-col items-center rounded-lg border border-line-strong border-dashed px-6 py-10 text-center">
      <PagePreview className="mb-4" />
      <p className="font-semibold text-reading">
        {isEmpty ? 'No custom fields yet' : 'Pick a field to edit it'}
      </p>
      <p className="mt-1 max-w-[42ch] text-muted text-sm">
        {isEmpty
          ? 'Add your first one, or start from an example above. Nothing is shown to your team until you save.'
          : 'Click a field on the left, or drag it to change the order.'}
      </p>
      <Button variant={isEmpty ? 'default' : 'outline'} className="mt-4" onClick={() => pick('add')}>
        <Plus />
        Add a field
      </Button>
    </div>
  )
}
