/*
 * Collects the proof for an entry, as new files from the device or as links to documents that are
 * already kept. The parent owns the list, and each addition, removal or change of kind gives it a
 * new array through onChange. Both sources end up as items of one list, told apart by whether they
 * carry a file or a doc_id. If the list is empty and the parent gives a limit, a note suggests
 * adding a receipt.
 */
import { FileText, Image, Upload, X } from 'lucide-react'
import { useRef, useState } from 'react'
import { PROOF_KIND_LABELS, type ProofKind } from '../../../model/money/proof'
import { formatMoney } from '../../../model/money-text'
import type { Poisha } from '../../../model/poisha'
import { openBlob } from '../../core/open-file'
import { Button } from '../../ui/button'
import { FileInput } from '../../ui/form/file-input'
import { FormSelect } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { NoteBox } from '../../ui/note-box'
import { PickDocumentDialog } from './pick-document-dialog'
import { isPhoto, type ProofItem, proofFromFile } from './proof-item'

export const PROOF_FILES = 'image/*,application/pdf,.csv,.xlsx,.xls,.doc,.docx'
/**
 * Limits one choice of files, not the whole list: choosing 12 adds the first 10, and with 3 there
 * already the list grows to 13.
 */
const MOST_AT_ONCE = 10

interface ProofFieldProps {
  items: ProofItem[]
  onChange(items: ProofItem[]): void
  /** what new ones most likely are */
  kind: ProofKind
  /** the amount from which a receipt is expected */
  missingOver?: Poisha | undefined
}

export function ProofField({ items, onChange, kind, missingOver }: ProofFieldProps) {
  // One hidden input serves both the Upload button and the link in the note.
  const input = useRef<HTMLInputElement>(null)
  const section = useRef<HTMLDivElement>(null)
  const [picking, setPicking] = useState(false)
  // Rows are replaced and removed by comparing the objects themselves, so a change touches just
  // the one item. The copy with a new kind keeps its key, and React therefore keeps the same row.
  return (
    <div ref={section} data-tour="entry-proof" className="grid grid-cols-1 gap-3">
      <div className="flex flex-wrap items-center gap-2">
        <div className="min-w-0 grow">
          <p className="font-medium text-compact">Proof</p>
          <p className="text-compact text-muted">
            Receipt, statement or agreement. Optional, kept once in Documents.
          </p>
        </div>
        <Button variant="outline" size="sm" onClick={() => input.current?.click()}>
          <Upload />
          Upload
        </Button>
        <Button variant="outline" size="sm" onClick={() => setPicking(true)}>
          From Documents
        </Button>
      </div>
      <FileInput
        ref={input}
        hidden
        multiple
        accept={PROOF_FILES}
        onPick={files => {
          // New files go after the existing ones. The scroll waits for the next frame, because the
          // new rows are not on the page yet at this point and the section would be measured at
          // its old height.
          onChange([...items, ...files.slice(0, MOST_AT_ONCE).map(file => proofFromFile(file, kind))])
          // what was just chosen may lie below what shows
          requestAnimationFrame(() => section.current?.scrollIntoView({ block: 'nearest' }))
        }}
      />
      {items.length > 0 && (
        <ul className="divide-y divide-line rounded-lg border border-line">
          {items.map(item => (
            <ProofRow
              key={item.key}
              item={item}
              onKind={next => onChange(items.map(one => (one === item ? { ...one, kind: next } : one)))}
              onRemove={() => onChange(items.filter(one => one !== item))}
            />
          ))}
        </ul>
      )}
      {!items.length && missingOver && (
        <NoteBox>
          {formatMoney(missingOver, { decimals: 0 })} or more with no proof. Add the receipt now, or later
          from the entry. <LinkButton onClick={() => input.current?.click()}>Add proof</LinkButton>
        </NoteBox>
      )}
      <PickDocumentDialog
        open={picking}
        onClose={() => setPicking(false)}
        onPick={({ id, title }) => {
          // Closes the dialog in either case, also when the document turns out to be on the list
          // already.
          setPicking(false)
          // A document can be linked only once, which also keeps the keys unique, as they come
          // from the id: document 7 gets the key d7. Uploads have no doc_id, so the in test skips
          // them.
          if (!items.some(item => 'doc_id' in item && item.doc_id === id))
            onChange([...items, { key: `d${id}`, kind, name: title, doc_id: id }])
        }}
      />
    </div>
  )
}

interface ProofRowProps {
  item: ProofItem
  /**
   * Reports the new kind only; the parent finds the item and builds the new list.
   */
  onKind(kind: ProofKind): void
  onRemove(): void
}

/**
 * A new file can be opened from its name, since its content is at hand in the browser. A linked
 * document has only a title here, so its name is plain text. If the list of kinds gives back an
 * empty value, the item becomes other, so it is never left without a kind.
 */
function ProofRow({ item, onKind, onRemove }: ProofRowProps) {
  const { name, kind } = item
  const Icon = isPhoto(item) ? Image : FileText
  return (
    <li className="flex flex-wrap items-center gap-3 px-3 py-2">
      <Icon className="size-4 shrink-0 text-muted" aria-hidden="true" />
      <div className="min-w-0 grow basis-40">
        {'file' in item ? (
          <button
            type="button"
            aria-label={`Open ${name}`}
            className="block max-w-full truncate text-sm underline-offset-2 hover:underline"
            onClick={() => openBlob(name, item.file)}
          >
            {name}
          </button>
        ) : (
          <p className="truncate text-sm">{name}</p>
        )}
        <p className="text-compact text-muted">
          {'file' in item ? 'New, kept in Documents' : 'Linked from Documents, not copied'}
        </p>
      </div>
      <div className="w-44">
        <FormSelect
          aria-label={`What ${name} is`}
          value={kind}
          onChange={next => onKind((next || 'other') as ProofKind)}
          options={Object.entries(PROOF_KIND_LABELS)}
        />
      </div>
      <Button variant="ghost" size="icon" aria-label={`Remove ${name}`} onClick={onRemove}>
        <X />
      </Button>
    </li>
  )
}
