/*
 * Manages the further documents that hires accept together with the contract: their order, their
 * state and which ones can be added. The job's editing state holds them as a list of template ids,
 * and each action here builds a new list and passes it to `setExtra`. Rows look up their template
 * in the library by id and get their state from `readinessOf`. The picker offers what isn't in use
 * yet, and writing a new document leads over to the library.
 */
import { ArrowDown, ArrowUp, Check, Plus, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { kindLabel, SIDE_KINDS } from '../../../../model/hiring/contract-kinds'
import type { ContractLibraryData, ContractSummary } from '../../../../model/hiring/contracts'
import { MOST_EXTRA } from '../../../../model/hiring/job-contract'
import { plural } from '../../../../model/words'
import { Button } from '../../../ui/button'
import { ActionButton } from '../../../ui/form/action-button'
import { LinkButton } from '../../../ui/form/link-button'
import { ContractSection } from './contract-section'
import type { Readiness } from './use-extra-checks'
import type { JobContractEditing } from './use-job-contract'

interface ExtraDocumentsProps {
  editing: JobContractEditing
  library: ContractLibraryData
  readinessOf(id: string): Readiness
  onOpen(id?: string): void
}

/** More papers to accept in the same step, in the order in which they are read. */
export function ExtraDocuments({ editing, library, readinessOf, onOpen }: ExtraDocumentsProps) {
  const { extra, setExtra } = editing
  const [isAdding, setAdding] = useState(false)
  // Takes the id out and puts it back at its new place. With ['a', 'b', 'c'], move(0, 1) leaves
  // ['b', 'c'] and inserts 'a' at 1, giving ['b', 'a', 'c']. `to` must lie within the list, as -1
  // would make splice count from the end; the rows see to that by disabling Up on the first and
  // Down on the last.
  const move = (from: number, to: number) => {
    // Filters by position and copies at the same time, so the splice below doesn't alter the list
    // held in the editing state.
    const next = extra.filter((_id, at) => at !== from)
    next.splice(to, 0, extra[from] as string)
    setExtra(next)
  }
  return (
    <ContractSection
      title="Also to read and sign"
      tip="More documents they accept with the contract, in the same step: an NDA, an IP assignment, a policy. One acceptance covers them all; each is signed and kept as its own PDF."
      line={
        extra.length
          ? `${plural(extra.length + 1, 'document')}, one acceptance, in this order.`
          : 'An NDA, an IP assignment or a policy, signed in the same step.'
      }
      tour="hc-extra"
    >
      {extra.length > 0 && (
        <ol className="grid gap-2">
          {extra.map((id, at) => (
            <ExtraDocumentRow
              key={id}
              place={at + 2}
              template={library.templates.find(one => one.id === id)}
              readiness={readinessOf(id)}
              canWrite={library.canEdit}
              isFirst={at === 0}
              isLast={at === extra.length - 1}
              onOpen={() => onOpen(id)}
              onMove={by => move(at, at + by)}
              onRemove={() => setExtra(extra.filter(one => one !== id))}
            />
          ))}
        </ol>
      )}
      {isAdding ? (
        <DocumentPicker
          editing={editing}
          library={library}
          onPick={id => {
            // The ids also serve as React keys and as the handle for removal, so each may occur
            // once. The picker keeps to that by not offering ids already in the list.
            setExtra([...extra, id])
            // Closing after each pick brings back the check against MOST_EXTRA, which guards the
            // button for adding and not the picker itself.
            setAdding(false)
          }}
          onWrite={() => {
            // The library is opened without an id here, since the document doesn't exist yet.
            setAdding(false)
            onOpen()
          }}
          onClose={() => setAdding(false)}
        />
      ) : (
        extra.length < MOST_EXTRA && (
          <Button variant="outline" className="justify-self-start" onClick={() => setAdding(true)}>
            <Plus />
            Add a document to sign
          </Button>
        )
      )}
    </ContractSection>
  )
}

interface ExtraDocumentRowProps {
  /**
   * Place in the whole reading order, counted from 1. The contract is number 1, so the first extra
   * document, at index 0, shows 2. The count in the section's line includes the contract in the
   * same way.
   */
  place: number
  /**
   * Undefined when the library has no template with this id. The row then shows a substitute name
   * and has no button to open it, but can still be moved and removed.
   */
  template: ContractSummary | undefined
  readiness: Readiness
  canWrite: boolean
  isFirst: boolean
  isLast: boolean
  onOpen(): void
  onMove(by: 1 | -1): void
  onRemove(): void
}

/**
 * Tones without an entry get no class of their own and keep the muted colour of the line around
 * them.
 */
const INKS: Partial<Record<Readiness['tone'], string>> = {
  good: 'text-good',
  warn: 'text-warn',
  bad: 'text-bad',
}

/**
 * The callbacks are gathered in `does`, apart from the values that the row displays.
 */
function ExtraDocumentRow({
  place,
  template,
  readiness,
  canWrite,
  isFirst,
  isLast,
  ...does
}: ExtraDocumentRowProps) {
  const { text, tone } = readiness
  const name = template?.name ?? 'A document no longer in the library'
  return (
    <li className="flex flex-wrap items-center gap-x-3 gap-y-2 rounded-lg border border-line bg-card px-4 py-3">
      <span className="num text-muted">{place}</span>
      <div className="min-w-0 grow basis-48">
        <p className="font-medium text-sm">{name}</p>
        <p className="flex items-center gap-1 text-compact text-muted [&>svg]:size-3.5">
          {tone === 'good' && <Check aria-hidden="true" className="text-good" />}
          {(tone === 'warn' || tone === 'bad') && <TriangleAlert aria-hidden="true" className={INKS[tone]} />}
          <span className={INKS[tone]}>{text}</span>
          {template && ` · ${kindLabel(template.kind)}`}
        </p>
      </div>
      {template && <ActionButton onClick={does.onOpen}>{canWrite ? 'Edit' : 'Open'}</ActionButton>}
      <div className="flex items-center gap-1">
        <Button
          variant="ghost"
          size="icon"
          aria-label={`Move ${name} up`}
          disabled={isFirst}
          onClick={() => does.onMove(-1)}
        >
          <ArrowUp />
        </Button>
        <Button
          variant="ghost"
          size="icon"
          aria-label={`Move ${name} down`}
          disabled={isLast}
          onClick={() => does.onMove(1)}
        >
          <ArrowDown />
        </Button>
        <Button variant="ghost" size="sm" onClick={does.onRemove}>
          Remove
        </Button>
      </div>
    </li>
  )
}

/**
 * Takes its two data props from ExtraDocumentsProps, so their types can't drift apart.
 */
interface DocumentPickerProps extends Pick<ExtraDocumentsProps, 'editing' | 'library'> {
  onPick(id: string): void
  /** begins one in the library */
  onWrite(): void
  onClose(): void
}

function DocumentPicker({ editing, library, onPick, onWrite, onClose }: DocumentPickerProps) {
  const { contract, extra } = editing
  // Used for sorting and not for excluding: side documents come first, yet other contracts can be
  // added as well.
  const isSide = ({ kind }: ContractSummary) => SIDE_KINDS.includes(kind)
  // Leaves out archived templates, the job's own contract and what is already on the list, since
  // the same paper would otherwise be signed twice in one step. Without a contract the id
  // comparison is against undefined and excludes nothing.
  const free = library.templates.filter(
    ({ id, archived }) => !archived && id !== contract?.templateId && !extra.includes(id),
  )
  return (
    <div className="grid gap-1 rounded-lg border border-line bg-card p-2">
      <ul aria-label="Documents to add" className="quiet-scroll grid max-h-72 overflow-y-auto">
        {[...free.filter(isSide), ...free.filter(one => !isSide(one))].map(({ id, name, kind }) => (
          <li key={id}>
            <button
              type="button"
              onClick={() => onPick(id)}
              className="no-hit w-full rounded-md px-3 py-2 text-left transition-colors hover:bg-hover"
            >
              <span className="block font-medium text-sm">{name}</span>
              <span className="block text-muted text-xs">{kindLabel(kind)}</span>
            </button>
          </li>
        ))}
      </ul>
      <p className="flex justify-between gap-4 px-3 py-2 text-compact">
        {library.canEdit && <LinkButton onClick={onWrite}>Write a new one in the library</LinkButton>}
        <LinkButton quiet onClick={onClose}>
          Cancel
        </LinkButton>
      </p>
    </div>
  )
}
