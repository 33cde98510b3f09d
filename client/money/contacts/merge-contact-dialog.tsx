/*
 * Merges one contact into another after showing what the result would look like. The contact that
 * goes is fixed by the caller; the one that stays may be suggested and can be changed in the form.
 * Each choice asks the server for a preview, and the merge can be sent only with a current,
 * unblocked preview and a written reason. The preview sets both contacts and their combination
 * side by side.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { type MergePreview, type Party, partyRolesText } from '../../../model/money/party'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { usePreview } from '../../ui/form/use-preview'
import { useSaving } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { PartyBalanceList } from './contact-sheet'

/**
 * An undefined start means closed. The parties serve twice: to find the name for the title and to
 * fill the select.
 */
interface MergeContactDialogProps {
  start: { from: string; into: string } | undefined
  parties: Party[]
  onClose(): void
}

/** Two contacts that are one real customer, supplier or person become one. */
export const MergeContactDialog = ({ start, parties, onClose }: MergeContactDialogProps) => (
  <DialogFor value={start}>
    {(pair, open) => (
      <FormModal
        open={open}
        onClose={onClose}
        size="lg"
        title={`Merge ${parties.find(({ id }) => id === pair.from)?.name ?? 'this contact'}`}
        desc="Two contacts that are one real customer, supplier or person become one. Posted entries are not changed: they keep the contact they named and count under the one that stays. Finance can unmerge."
      >
        <MergeForm key={pair.from} pair={pair} parties={parties} onClose={onClose} />
      </FormModal>
    )}
  </DialogFor>
)

/**
 * The pair is a starting point: from is used as given throughout, while into only seeds the form's
 * own state.
 */
interface MergeFormProps {
  pair: { from: string; into: string }
  parties: Party[]
  onClose(): void
}

/**
 * Mounted with from as its key, so another contact to merge starts with a fresh target and reason
 * instead of those typed for the one before.
 */
function MergeForm({ pair, parties, onClose }: MergeFormProps) {
  // Seeded from the pair, then owned by the select. The options leave out from itself, so a
  // contact cannot be picked as its own target.
  const [into, setInto] = useState(pair.into)
  // Needs four characters after trimming: "  ok  " counts as 2 and keeps Merge disabled.
  const [reason, setReason] = useState('')
  const saving = useSaving()
  // With no target there is nothing to ask, so undefined is passed in place of a pair. Merge waits
  // for isCurrent as well as for a preview, so that what is confirmed belongs to the target now
  // chosen. A blocked text in the preview also stops it.
  const { preview, error, isCurrent } = usePreview(
    into ? { from: pair.from, into } : undefined,
    asked => rpc('acc.party.mergePreview', asked.from, asked.into),
    0,
  )
  return (
    <DialogForm
      {...saving}
      label="Merge"
      disabled={!into || !isCurrent || !preview || Boolean(preview.blocked) || reason.trim().length < 4}
      onClose={onClose}
      onSave={() =>
        saving.save(
          () => rpc('acc.party.merge', pair.from, into, reason.trim()),
          () => {
            // The names come from the preview, which the disabled rule requires before a save can
            // start.
            toast.success(`${preview?.from.name} merged into ${preview?.into.name}`)
            onClose()
          },
        )
      }
    >
      <Field label="Merge into" error={error}>
        <FormSelect
          placeholder="Pick the contact that stays"
          value={into}
          onChange={setInto}
          options={parties
            .filter(({ id }) => id !== pair.from)
            .map(party => [party.id, `${party.name} · ${partyRolesText(party)}`])}
        />
      </Field>
      {into && preview && <Preview preview={preview} />}
      <Field label="Why" hint="Kept with the record, for the audit trail.">
        <FormInput
          value={reason}
          maxLength={300}
          placeholder="The same person, recorded twice"
          onChange={setReason}
        />
      </Field>
    </DialogForm>
  )
}

/**
 * Draws three cards from one preview. The blocked text, when there is one, stands above them, and
 * the cards still show so the reader can see which two contacts it concerns.
 */
function Preview({ preview: { from, into, combined, blocked } }: { preview: MergePreview }) {
  // Name and note come after the spread so that they win over fields of the same name. The
  // combined note is false for an unrelated contact; filter(Boolean) then drops it, and the line
  // reads roles and line count with no empty gap between separators.
  const sides = [
    { ...from, note: 'goes' },
    { ...into, note: 'stays' },
    { ...combined, name: `Combined: ${combined.name}`, note: combined.related && 'related party' },
  ]
  return (
    <div data-vexo-money="" className="grid grid-cols-1 gap-3">
      {blocked && <NoteBox tone="bad">{blocked}</NoteBox>}
      <div className="grid gap-3 md:grid-cols-3">
        {sides.map(({ name, note, lines, balances, ...side }, place) => (
          <div key={place} className="grid grid-cols-1 content-start gap-2 rounded-lg border border-line p-3">
            <p className="font-medium text-sm">{name}</p>
            <p className="text-compact text-muted">
              {[partyRolesText(side), note, plural(lines, 'line')].filter(Boolean).join(' · ')}
            </p>
            <PartyBalanceList balances={balances} />
          </div>
        ))}
      </div>
    </div>
  )
}
