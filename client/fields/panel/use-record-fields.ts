/*
 * Loads a record's fields and runs the editing of them, one open row at a time. A row is opened
 * with a draft, typing replaces the draft, and commit turns it into a value, sends it and closes
 * the row. Opening another row commits the current one first, so the two share the same checks.
 */
import { useRef, useState } from 'react'
import type { CustomFieldDef, EntityFieldValues, FieldEntity } from '../../../model/fields/custom-field'
import { isEmptyValue } from '../../../model/fields/field-value'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { errorMessage } from '../../ui/form/error-message'
import { useBriefly } from '../../ui/use-briefly'
import { reloadListedLeadFields } from '../listed-lead-fields'
import { type FieldDraft, fromFieldDraft, toFieldDraft } from '../values/field-draft'

const CHECK_MARK = 1600

interface OpenRow {
  field: string
  draft: FieldDraft
  error?: string
}

/** A record's own fields, of which one at a time is open for a change. */
export function useRecordFields(entity: FieldEntity, record: string) {
  const { data, error, failure: notLoaded, setData } = useLoaded(() => rpc('fields.get', entity, record))
  const [row, setRow] = useState<OpenRow>()
  const [saving, setSaving] = useState(false)
  const [saved, setSaved] = useBriefly<string>(CHECK_MARK)
  /** the row that was closed last: the focus goes back to it */
  const [left, setLeft] = useState('')
  // Goes up with each save and each close, and an answer counts only if its number is still the
  // current one. A save takes 1, Cancel makes it 2, and the answer to 1 then changes nothing on
  // screen.
  const attempt = useRef(0)

  /** What was typed in another row is saved first; a refusal keeps that one open. */
  async function open(field: CustomFieldDef) {
    if (saving) return
    const other = data?.defs.find(({ id }) => id === row?.field)
    if (row && other && !(await commit(other, row.draft))) return
    // The commit above closed the other row and named it in left; without this reset the focus
    // would be drawn back there.
    setLeft('')
    setRow({ field: field.id, draft: toFieldDraft(field, data?.values[field.id]) })
  }

  const close = () => {
    attempt.current++
    setLeft(row?.field ?? '')
    setRow(undefined)
  }

  /** False when it has to be tried again. */
  async function commit(field: CustomFieldDef, draft: FieldDraft) {
    if (saving) return false
    const value = fromFieldDraft(field, draft)
    const stored = data?.values[field.id]
    // Compared as JSON because a value may be a list. A stored value that is empty counts as null,
    // so a blank row left blank closes without a call.
    if (JSON.stringify(value) === JSON.stringify(isEmptyValue(stored) ? null : stored)) {
      close()
      return true
    }

    const own = ++attempt.current
    setSaving(true)
    try {
      const answer = await rpc('fields.set', entity, record, { [field.id]: value })
      if (own === attempt.current) showSaved(field.id, answer)
      return true
    } catch (failure) {
      // Puts back the draft that was sent, so the row stays open with the text and the reason.
      if (own === attempt.current) setRow({ field: field.id, draft, error: errorMessage(failure) })
      return false
    } finally {
      // Runs for a cancelled save too. Until its answer is in, open and commit refuse to start.
      setSaving(false)
    }
  }

  function showSaved(field: string, answer: EntityFieldValues) {
    setData(answer)
    close()
    setSaved(field)
    if (entity === 'lead') reloadListedLeadFields()
  }

  return {
    data,
    error,
    notLoaded,
    row,
    saving,
    saved,
    left,
    open,
    type: (draft: FieldDraft) => setRow(own => own && { ...own, draft }),
    close,
    commit,
  }
}

export type RecordFieldsStore = ReturnType<typeof useRecordFields>
