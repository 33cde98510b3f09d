/*
 * Lists documents as rows with checkboxes, in a card that shows more columns as it gets wider. The
 * caller owns the selection: the table reads a set of ids and hands back a new one on each change.
 * Opening is the caller's too, by id. Where a narrow card hides the type and owner columns, the
 * second line of a row tells them instead.
 */
import { FileText, Star } from 'lucide-react'
import { shortDate } from '../../../model/dates'
import type { DocumentItem } from '../../../model/documents/hub'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { Checkbox } from '../../ui/checkbox'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { ValidityBadge } from './validity-badge'

interface DocumentTableProps {
  documents: DocumentItem[]
  /**
   * Ids of the selected documents. It is read-only here, so changes go out through onSelect as a
   * new set.
   */
  selected: ReadonlySet<string>
  onSelect(ids: ReadonlySet<string>): void
  onOpen(id: string): void
}

/** Columns come as there is room for them. */
const COLUMNS = {
  type: 'hidden w-36 shrink-0 truncate @[560px]:block',
  owner: 'hidden w-36 shrink-0 truncate @[700px]:block',
  status: 'hidden w-36 shrink-0 @[820px]:block',
  added: 'hidden w-24 shrink-0 text-right @[900px]:block',
}

export function DocumentTable({ documents, selected, onSelect, onOpen }: DocumentTableProps) {
  // Worked out on each render, so the box in the header cannot disagree with the rows. That box
  // replaces the whole selection: it clears everything when all rows are selected, and otherwise
  // selects exactly the documents listed here. An empty list would count as whole, but HubList
  // draws the table only when there are items.
  const isWhole = documents.every(({ id }) => selected.has(id))
  const toggle = (id: string) => {
    // A copy, because React skips a redraw when state is set to the same object.
    const next = new Set(selected)
    // Set.delete tells whether the id was there, so one call both tests and removes. From a and b,
    // toggling b leaves a, while toggling c gives a, b and c.
    if (!next.delete(id)) next.add(id)
    onSelect(next)
  }
  return (
    <Card className="@container text-sm">
      <div className="flex h-10 items-center gap-3 border-line border-b px-4 text-muted text-xs">
        <Checkbox
          aria-label="Select all"
          checked={isWhole}
          onCheckedChange={() => onSelect(new Set(isWhole ? [] : documents.map(({ id }) => id)))}
        />
        <span className="grow">Document</span>
        <span className={COLUMNS.type}>Type</span>
        <span className={COLUMNS.owner}>Belongs to</span>
        <span className={COLUMNS.status}>Status</span>
        <span className={COLUMNS.added}>Added</span>
      </div>
      <ul>
        {documents.map(document => (
          <DocumentRow
            key={document.id}
            document={document}
            selected={selected.has(document.id)}
            onToggle={() => toggle(document.id)}
            onOpen={() => onOpen(document.id)}
          />
        ))}
      </ul>
    </Card>
  )
}

interface DocumentRowProps {
  document: DocumentItem
  selected: boolean
  onToggle(): void
  onOpen(): void
}

/**
 * The title button stretches an invisible layer over the whole row, so a click nearly anywhere
 * opens the document. The row must stay positioned to hold that layer, and the checkbox is raised
 * above it to take its own clicks.
 */
function DocumentRow({ document, selected, onToggle, onOpen }: DocumentRowProps) {
  const { id, title, typeLabel, module, moduleLabel, file, links, star, personId, personName, at } = document
  // Leaves a person's own name off the narrow second line. The owner column still shows it.
  const isOwn = personId === useApp().user.id
  // The first link that is not a person, since the person's name has its own place in the row.
  const link = links.find(({ kind }) => kind !== 'person')
  // Missing parts vanish together with their dots. A document of the hub itself with the file
  // scan.pdf and no such link gives just "scan.pdf"; one from another module starts with that
  // module's label.
  const source = [module !== 'hub' && moduleLabel, file?.name, link?.label].filter(Boolean).join(' · ')
  // On a narrow card the type ends in a dot only if a source follows: "Letter · " before a file
  // name, "Letter" alone.
  return (
    <li
      className={mergeClasses(
        'relative flex items-center gap-3 border-line border-t px-4 py-2.5 transition-colors first:border-t-0 hover:bg-hover',
        selected && 'bg-violet-soft hover:bg-violet-soft',
      )}
      {...peekLink('documents.hub', { id })}
    >
      <Checkbox
        aria-label={`Select ${title}`}
        checked={selected}
        onCheckedChange={onToggle}
        className="z-1"
      />
      <FileText className="size-5 shrink-0 text-muted" strokeWidth={1.6} aria-hidden="true" />
      <div className="min-w-0 grow">
        <div className="flex items-center gap-1.5">
          <button
            type="button"
            onClick={onOpen}
            className="no-hit min-w-0 truncate text-left font-medium after:absolute after:inset-0"
          >
            <OutsideText>{title}</OutsideText>
          </button>
          {star && (
            <Star role="img" aria-label="Starred" className="size-3.5 shrink-0 fill-current text-warn" />
          )}
        </div>
        <p className="truncate text-compact text-muted">
          {personName && !isOwn && <span className="@[700px]:hidden">{personName} · </span>}
          <span className="@[560px]:hidden">{[typeLabel, source && ' '].filter(Boolean).join(' ·')}</span>
          <OutsideText>{source}</OutsideText>
        </p>
      </div>
      <span className={COLUMNS.type}>{typeLabel}</span>
      <span className={COLUMNS.owner}>{personName || 'Company'}</span>
      <span className={COLUMNS.status}>
        <ValidityBadge {...document} />
      </span>
      <span className={mergeClasses('num text-muted', COLUMNS.added)}>{shortDate(at)}</span>
    </li>
  )
}
