/*
 * Holds a contract as last loaded from the server together with the edits made since, and offers
 * the actions that the builder's tools call. `draft` is worked out on each render by laying
 * `edits` over `saved`, so `change` never touches the saved copy. `save` and `archive` replace
 * `saved` with what the server returns, whereas `restore` and `replaceText` only add edits that
 * still need a save.
 */
import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import { type ContractDoc, type ContractDraft, draftOf } from '../../../model/hiring/contracts'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { rpc } from '../../core/rpc'
import { useLayerHandle } from '../../ui/back-layer'
import { useStep } from '../../ui/form/use-saving'
import { saveOver } from '../kit/save-over'
import { stillUnsaved } from '../kit/still-unsaved'

export type ContractEditing = ReturnType<typeof useContractEditor>

/**
 * The Record type demands an entry for each key of ContractDraft, so a new part of the draft
 * doesn't compile until it is named here.
 */
const CONTRACT_PARTS: Record<keyof ContractDraft, string> = {
  ...{ id: '', name: 'name', kind: 'kind', summary: 'summary', doc: 'text', layout: 'layout' },
  signers: 'signers',
}

/** A contract with what was changed of it and isn't saved yet. */
export function useContractEditor(loaded: ContractDoc, canEdit: boolean, onSaved: () => void) {
  const [saved, setSaved] = useState(loaded)
  const [edits, setEdits] = useState<Partial<ContractDraft>>({})
  const [note, setNote] = useState('')
  /** the text that stood here before the assistant's */
  const [replaced, setReplaced] = useState<RichDoc>()
  const { busy, step } = useStep()
  // With a saved name 'A' and edits { name: 'B' }, the draft has name 'B' and everything else as
  // saved.
  const draft: ContractDraft = { ...draftOf(saved), ...edits }

  // Counts the parts that were touched and doesn't compare values: typing a letter and deleting it
  // again still leaves the contract dirty.
  const isDirty = Object.keys(edits).length > 0
  // the library asks before it closes, also where nothing was typed
  const layer = useLayerHandle()
  useEffect(() => {
    if (layer) layer.dirty.current = isDirty
  }, [layer, isDirty])

  // Building on `now` keeps both of two changes made before the next render. The merge is shallow,
  // so a caller passes a nested part such as `layout` whole.
  const change = (part: Partial<ContractDraft>) => setEdits(now => ({ ...now, ...part }))
  return {
    saved,
    draft,
    change,
    note,
    setNote,
    busy,
    isDirty,
    canChange: canEdit && !saved.archived,
    /** takes over what the assistant made, and the kind where it says one */
    replaceText(doc: RichDoc, kind: string) {
      // Keeps the text from before the swap, unsaved typing included, for `putBack`. That restores
      // the text alone; a changed kind stays. An empty `kind` spreads to nothing and leaves the
      // current one.
      setReplaced(draft.doc)
      change({ doc, ...(kind && { kind }) })
    },
    putBack:
      replaced &&
      (() => {
        change({ doc: replaced })
        setReplaced(undefined)
        toast('Back to your text')
      }),
    save: () =>
      step('save', async () => {
        const next = await saveOver<ContractDoc, ContractDraft>({
          ...{ saved, edits, parts: CONTRACT_PARTS },
          read: () => rpc('hiring.contract.get', saved.id),
          // These parameters hide the outer `saved` and `edits` on purpose of the call: saveOver
          // decides which copy is sent, and `rev` has to come from that same copy.
          save: (saved, edits) =>
            rpc('hiring.contract.save', { ...draftOf(saved), ...edits, rev: saved.rev, note }),
        })
        // Without a result nothing was taken over, so edits and note stay as they are.
        if (!next) return
        setSaved(next)
        // `now` may hold typing done while the save was running, while `edits` is what this call
        // started with. Clearing everything would lose that typing.
        setEdits(now => stillUnsaved(now, edits))
        setNote('')
        toast.success(
          next.version > saved.version
            ? `Saved as version ${next.version}. Contracts already sent keep theirs.`
            : 'Saved',
        )
        onSaved()
      }),
    archive: () =>
      step('archive', async () => {
        const { archived } = await rpc('hiring.contract.archive', saved.id, !saved.archived)
        // Reads the contract again, since only the `archived` flag is used from the first answer.
        // Unsaved edits are left alone.
        setSaved(await rpc('hiring.contract.get', saved.id))
        toast.success(archived ? 'Archived. It stays readable with its versions.' : 'Back in the library')
        onSaved()
      }),
    restore: (version: number) =>
      step(`version ${version}`, async () => {
        // Name, text and layout come back; kind, summary and signers keep their current values.
        // The note set below goes to the server with the next save.
        const { name, doc, layout } = await rpc('hiring.contract.version', saved.id, version)
        change({ name, doc, layout })
        setNote(`Restored version ${version}`)
        toast.success(`Version ${version} is back in the editor. Save to make it the newest.`)
      }),
  }
}
