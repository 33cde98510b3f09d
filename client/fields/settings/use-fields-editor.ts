/*
 * Holds the unsaved fields for each kind of record and the actions that change them.
 * useEditorState is the single owner of this state; components below the context reach it through
 * useFieldsEditor. Edits go through `update`, which replaces only the draft of the entity on show,
 * and nothing reaches the server until `save`. Selection, mistakes and the open picker are shared
 * between the entities, so switching or undoing clears the first two.
 */
import { createContext, useContext, useState } from 'react'
import { toast } from 'sonner'
import type { FieldEntity, FieldTypeKey } from '../../../model/fields/custom-field'
import { fieldMistakes, inUse, MAX_ACTIVE_FIELDS } from '../../../model/fields/limits'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import type { FieldExampleSet } from './example-sets'
import {
  asSent,
  type DraftField,
  draftAfterSave,
  draftOf,
  type FieldDraftState,
  fieldsFromExample,
  isChanged,
  isFull,
  newField,
  orderedFields,
  typeChange,
  withChange,
  withFieldBack,
  withFields,
  withoutField,
  withSection,
} from './field-drafts'

/**
 * An entity may be absent; readers then fall back to an empty draft.
 */
export type FieldDrafts = { [Entity in FieldEntity]?: FieldDraftState }

const SAVED: Record<FieldEntity, string> = {
  person: 'Custom fields saved. Everyone sees them on profiles now.',
  lead: 'Custom fields saved. Your team sees them on every lead now.',
}

/** The drafts of all kinds of record, of which one is shown, and what can be done with it. */
export function useEditorState(loaded: FieldDrafts) {
  // `loaded` is only the starting value; passing other drafts later doesn't replace what is being
  // edited.
  const [drafts, setDrafts] = useState(loaded)
  const [entity, setEntity] = useState<FieldEntity>('person')
  const [selectedId, select] = useState<string>()
  const [mistakes, setMistakes] = useState<Record<string, string>>({})
  const [picking, pick] = useState<'add' | 'change'>()
  const [saving, setSaving] = useState(false)

  const draft = drafts[entity] ?? draftOf([])
  // Looked up among the fields in use, so an id that was archived or removed simply means no
  // selection.
  const selected = inUse(draft.fields).find(({ id }) => id === selectedId)
  // Works on the latest drafts, yet keeps the entity of the render it was made in. A late call,
  // such as Undo in a toast or the end of a save, therefore still changes the right record kind
  // after a switch.
  const update = (change: (draft: FieldDraftState) => FieldDraftState) =>
    setDrafts(all => ({ ...all, [entity]: change(all[entity] ?? draftOf([])) }))

  const change = (patch: Partial<DraftField>) => {
    if (!selected) return
    update(own => withChange(own, selected.id, patch))
    // Any edit drops the field's mistake at once; it is checked again on the next save.
    setMistakes(({ [selected.id]: _mended, ...others }) => others)
  }

  function add(type: FieldTypeKey) {
    if (isFull(draft.fields)) {
      toast.error(`You can have up to ${MAX_ACTIVE_FIELDS} fields in use. Archive one to add another.`)
      return
    }
    // The new field joins the section of the selected one, or the first section if none is
    // selected.
    const field = newField({ type, section: selected?.section ?? draft.sections[0] })
    update(own => withFields(own, [field]))
    select(field.id)
    pick(undefined)
  }

  /** Removes the selected field, or archives it. */
  function drop() {
    if (!selected) return
    // Taken before the removal, so that Undo can put the field back at its old position.
    const place = draft.fields.indexOf(selected)
    const { label, fresh } = selected
    update(own => withoutField(own, selected))
    select(undefined)
    toast(fresh ? `Removed "${label || 'new field'}"` : `Archived "${label}". Its values are kept.`, {
      action: { label: 'Undo', onClick: () => update(own => withFieldBack(own, selected, place)) },
    })
  }

  function restore(field: DraftField) {
    if (isFull(draft.fields)) {
      toast.error(`You can have up to ${MAX_ACTIVE_FIELDS} fields in use. Archive one first.`)
      return
    }
    // Passing the section to withSection as well covers the case where it left the list while the
    // field was archived.
    update(own => withSection(withChange(own, field.id, { archived: false }), field.section))
    select(field.id)
  }

  function takeExample(set: FieldExampleSet) {
    // A set is taken whole or not at all. Landing exactly on the limit is allowed: 3 added fields
    // fit when 3 places are free, but not when 2 are.
    const added = fieldsFromExample(draft, set)
    const [first] = added
    pick(undefined)
    if (!first) toast('These fields are already in your list.')
    else if (inUse(draft.fields).length + added.length > MAX_ACTIVE_FIELDS)
      toast.error(`That would be more than ${MAX_ACTIVE_FIELDS} fields. Archive some first.`)
    else {
      update(own => withFields(own, added))
      select(first.id)
      toast.success(`Added ${plural(added.length, 'field')} from ${set.name}. Save to keep them.`)
    }
  }

  function undo() {
    // Rebuilds the draft from the saved fields and sections it carries, so no request is needed.
    update(({ saved, savedSections }) => draftOf(saved, savedSections))
    setMistakes({})
    select(undefined)
  }

  async function save() {
    if (saving) return
    const found = fieldMistakes(draft.fields)
    // Replaces the old mistakes, so an empty result clears them. Otherwise the first one is
    // selected and explained, and nothing is sent.
    setMistakes(Object.fromEntries(found.map(([{ id }, sentence]) => [id, sentence])))
    const [first] = found
    if (first) {
      select(first[0].id)
      toast.error(first[1])
      return
    }
    // Kept in a variable because the answer is matched to it by position below.
    const ordered = orderedFields(draft)
    setSaving(true)
    try {
      const { defs } = await rpc('fields.save', entity, ordered.map(asSent))
      update(own => draftAfterSave(own, defs))
      // Finds the selected field again by its place: if it was sent third, the third definition in
      // the answer gives its id. With no match findIndex gives -1, and the selection is cleared.
      select(own => defs[ordered.findIndex(({ id }) => id === own)]?.id)
      toast.success(SAVED[entity])
    } catch (error) {
      toast.error(errorMessage(error))
    } finally {
      setSaving(false)
    }
  }

  return {
    entity,
    entities: Object.keys(drafts) as FieldEntity[],
    draft,
    selected,
    mistakes,
    picking,
    saving,
    countOf: (one: FieldEntity) => inUse(drafts[one]?.fields ?? []).length,
    isChanged: (one = entity) => isChanged(drafts[one] ?? draftOf([])),
    show(next: FieldEntity) {
      setEntity(next)
      select(undefined)
      setMistakes({})
    },
    select,
    pick,
    change,
    changeType(type: FieldTypeKey) {
      // typeChange works out the patch, which then goes through `change` like any other edit and
      // so clears the mistake too.
      if (selected) change(typeChange(selected, type))
      pick(undefined)
    },
    add,
    drop,
    restore,
    reorder: (fields: DraftField[]) => update(own => ({ ...own, fields })),
    addSection: (section: string) => update(own => withSection(own, section)),
    takeExample,
    undo,
    save,
  }
}

/**
 * The default is undefined so that use outside a provider can be noticed and reported.
 */
export const FieldsEditorContext = createContext<ReturnType<typeof useEditorState> | undefined>(undefined)

/** The draft that the page edits. */
export function useFieldsEditor() {
  const editor = useContext(FieldsEditorContext)
  if (!editor) throw new Error('This belongs on the page of custom fields')
  return editor
}
