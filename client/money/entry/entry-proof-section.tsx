/*
 * Lists the documents attached to a saved entry and lets those allowed add or remove them. New
 * proof comes from an upload or from Documents; both are turned into proof items and go through
 * one attach step. The list itself is not kept here: it comes with the entry, so after each change
 * onChanged tells the parent, and the rows change when a new entry is passed in. Removing asks for
 * a reason first and takes away the link to the entry.
 */
import { FileText, Upload, X } from 'lucide-react'
import { useRef, useState } from 'react'
import { toast } from 'sonner'
import type { EntryDetail, EntryDocument } from '../../../model/money/entry'
import { defaultProofKind, PROOF_KIND_LABELS } from '../../../model/money/proof'
import { formatMoney } from '../../../model/money-text'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { FileInput } from '../../ui/form/file-input'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { ReasonForm } from '../../ui/form/reason-form'
import { useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { attachProofs } from './attach-proofs'
import { PickDocumentDialog } from './pick-document-dialog'
import { PROOF_FILES } from './proof-field'
import { type ProofItem, proofFromFile } from './proof-item'

/** The papers that prove an entry: seen, added and taken off. */
export function EntryProofSection({ entry, onChanged }: { entry: EntryDetail; onChanged(): void }) {
  // The rights in can.evidence cover adding and removing alike; without them the documents can
  // still be opened.
  const { id, documents, can, intent, dir, amount_p, receipt_over_p, undone_by } = entry
  // The file input is hidden, and both the Upload button and the "Add proof" link open it by
  // clicking it through this ref.
  const input = useRef<HTMLInputElement>(null)
  const [picking, setPicking] = useState(false)
  // The document waiting for a reason, not a flag, because the dialog names it and its id goes
  // into the call.
  const [removing, setRemoving] = useState<EntryDocument>()
  const { busy, step } = useStep()
  // Here busy is the id of the document being opened, so just that row pulses. The other busy
  // belongs to attaching and disables the two add buttons.
  const { open, busy: opening } = useDocumentViewer()
  // Each paper added here gets this kind, worked out from the entry's purpose and direction.
  const kind = defaultProofKind(intent, dir)
  // All four must hold: not a move, not undone, no documents, and an amount at or over the limit.
  // With a limit of 500000, an entry of exactly 500000 without papers gets the warning, one of
  // 499999 the plain line. A single document of whatever kind ends it.
  const isMissing = dir !== 'move' && !undone_by && !documents.length && amount_p >= receipt_over_p
  const attach = (items: ProofItem[]) =>
    step('attach', async () => {
      // The count of items attached. Failures are caught and reported one by one inside, so with
      // two of three done both the success and one error message appear; with none done there is
      // no success message.
      if (await attachProofs(id, items)) toast.success('Proof attached')
      // Runs even when nothing was attached.
      onChanged()
    })
  return (
    <section className="grid grid-cols-1 gap-3">
      <header className="flex flex-wrap items-center gap-2">
        <h3 className="grow font-semibold text-sm">
          Proof{documents.length > 0 && ` (${documents.length})`}
        </h3>
        {can.evidence && (
          <>
            <Button
              variant="outline"
              size="sm"
              disabled={Boolean(busy)}
              onClick={() => input.current?.click()}
            >
              <Upload />
              {busy === 'attach' ? 'Adding…' : 'Upload'}
            </Button>
            <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={() => setPicking(true)}>
              From Documents
            </Button>
          </>
        )}
      </header>
      <FileInput
        ref={input}
        hidden
        multiple
        accept={PROOF_FILES}
        onPick={files => attach(files.map(file => proofFromFile(file, kind)))}
      />
      {documents.length ? (
        <ul className="divide-y divide-line rounded-lg border border-line">
          {documents.map(document => (
            <li key={document.id} className="flex items-center gap-3 px-4 py-2.5">
              <FileText className="size-4 shrink-0 text-muted" aria-hidden="true" />
              <button
                type="button"
                aria-busy={opening === document.id}
                className="min-w-0 grow text-left text-sm hover:underline aria-busy:animate-pulse"
                onClick={() => open(document.id)}
              >
                <span className="block truncate">{document.title}</span>
                <span className="block text-compact text-muted">
                  {PROOF_KIND_LABELS[document.kind]}, {document.by}
                </span>
              </button>
              {can.evidence && (
                <Button
                  variant="ghost"
                  size="icon"
                  aria-label={`Remove ${document.title}`}
                  onClick={() => setRemoving(document)}
                >
                  <X />
                </Button>
              )}
            </li>
          ))}
        </ul>
      ) : isMissing ? (
        <NoteBox>
          {formatMoney(receipt_over_p, { decimals: 0 })} or more with no proof.{' '}
          {can.evidence && <LinkButton onClick={() => input.current?.click()}>Add proof</LinkButton>}
        </NoteBox>
      ) : (
        <p className="text-muted text-sm">No receipt, statement or agreement yet.</p>
      )}
      <PickDocumentDialog
        open={picking}
        onClose={() => setPicking(false)}
        onPick={({ id: doc_id, title }) => {
          // Closes the picker before attaching begins, so progress shows on the buttons behind it.
          setPicking(false)
          // Having a doc_id is what makes attachProofs link the stored document and not upload a
          // file. The id also serves as the item's key.
          void attach([{ key: doc_id, kind, name: title, doc_id }])
        }}
      />
      <DialogFor value={removing}>
        {(document, open) => (
          <FormModal open={open} onClose={() => setRemoving(undefined)} title={`Remove ${document.title}?`}>
            <ReasonForm
              question="Why remove it?"
              placeholder="Wrong document"
              label="Remove"
              maxLength={300}
              run={why => rpc('acc.docs.unlink', `acc_journal:${id}`, document.id, why)}
              onDone={() => {
                // Reached once the unlink call has gone through with the typed reason; that call
                // names the entry with the acc_journal prefix before its id.
                toast.success('Removed from the entry. It stays in Documents.')
                onChanged()
              }}
              onClose={() => setRemoving(undefined)}
            />
          </FormModal>
        )}
      </DialogFor>
    </section>
  )
}
