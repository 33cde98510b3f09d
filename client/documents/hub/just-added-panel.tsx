/*
 * Lists fresh uploads with what became of each one, and offers to undo, link or sort them. The
 * added list gives ids and file names, and useLanded supplies the matching documents, so a row
 * starts with its name and a spinner and fills in once its document is there and read. Mark and
 * whereabouts turn that state into an icon and a sentence, while Landed draws the links and
 * proposals with their buttons. Each successful action in a row ends in the same refresh, which
 * reloads the landed documents and tells the parent.
 */
import { BookOpen, FileText, X } from 'lucide-react'
import { toast } from 'sonner'
import type { DocumentsBoot } from '../../../model/documents/hub'
import { shortPlace } from '../../../model/documents/sorting'
import { type LandedDocument, recordPage } from '../../../model/money/papers'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { PercentBadge } from '../../money'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'
import { SortWithVexo } from './sorting/sort-with-vexo'
import type { AddedDocument } from './use-add-documents'
import { useLanded } from './use-landed'

interface JustAddedPanelProps {
  added: AddedDocument[]
  boot: DocumentsBoot
  onOpen(id: string): void
  /** shows what waits in To sort */
  onSort(): void
  onClose(): void
  onChanged(): void
}

/** Where each upload of this visit went, and the way back. */
export function JustAddedPanel({ added, boot, onOpen, onSort, onClose, onChanged }: JustAddedPanelProps) {
  const { landed, isGone, canLink, reload } = useLanded(added.map(({ id }) => id))
  // Uploads reported as gone lose their row and no longer count in the heading.
  const left = added.filter(({ id }) => !isGone(id))
  // Two sources need refreshing: the landed documents held by useLanded and whatever the parent
  // shows. The reload isn't awaited, so the parent hears of the change at once.
  const changed = () => {
    void reload()
    onChanged()
  }
  // With no rows left the whole panel disappears, heading and Close button included.
  if (!left.length) return null
  return (
    <section aria-label="Just added" className="mt-4">
      <div className="mb-2 flex items-center justify-between">
        <h2 className="font-medium text-sm">Just added · {left.length}</h2>
        <Button variant="ghost" size="icon" aria-label="Close" onClick={onClose}>
          <X />
        </Button>
      </div>
      <Card className="divide-y divide-line">
        {left.map(({ id, name }) => {
          // Undefined until useLanded has an entry for this id. Until then the uploaded file name
          // stands in for the title, and neither links nor sorting are offered.
          const document = landed.get(id)
          return (
            <div key={id} className="flex gap-3 px-4 py-3 text-sm">
              <Mark document={document} />
              <div className="grid min-w-0 grow gap-2">
                <p>
                  <button
                    type="button"
                    onClick={() => onOpen(id)}
                    className="max-w-full truncate text-left font-medium underline-offset-4 hover:underline"
                  >
                    {document?.title ?? name}
                  </button>
                  <span className="block text-compact text-muted">{whereabouts(document)}</span>
                </p>
                {document && <Landed document={document} canLink={canLink} onChanged={changed} />}
                {document?.status === 'review' && !document.reading && (
                  <p className="flex flex-wrap gap-2">
                    <SortWithVexo ids={[id]} boot={boot} size="sm" label="Sort it" onDone={changed} />
                    <Button variant="ghost" size="sm" onClick={onSort}>
                      To sort
                    </Button>
                  </p>
                )}
              </div>
            </div>
          )
        })}
      </Card>
    </section>
  )
}

/**
 * A missing document and one still being read look the same here, as they do in whereabouts, so
 * icon and sentence agree.
 */
function Mark({ document }: { document: LandedDocument | undefined }) {
  if (!document || document.reading) return <Spinner className="mt-0.5 size-4" />
  const Icon = document.in_money ? BookOpen : FileText
  return (
    <Icon
      className={`mt-0.5 size-4 shrink-0 ${document.in_money ? 'text-good' : 'text-muted'}`}
      aria-hidden="true"
    />
  )
}

/**
 * The order of the tests matters. Reading comes first because the other fields are used only once
 * it has ended, and Money comes before status so that a document filed there names that place
 * whatever its status.
 */
function whereabouts(document: LandedDocument | undefined) {
  if (!document || document.reading) return 'Reading it to see what it proves…'
  const { in_money, status, read_as } = document
  // Builds the middle of a sentence: Receipt becomes “ as a receipt”, giving “Filed in Money as a
  // receipt.”
  const as = read_as && ` as a ${read_as.toLowerCase()}`
  if (in_money) return `Filed in Money${as}. Find it under Money in Documents.`
  if (status !== 'review') return 'Filed. Find it in All documents.'
  // Only documents in review get this far. The wording depends on whether reading came up with a
  // kind.
  return read_as
    ? `Read${as}. Nothing to link yet: it waits in To sort.`
    : 'Waiting in To sort for you to check and file.'
}

interface LandedProps {
  document: LandedDocument
  canLink: boolean
  onChanged(): void
}

/** What it is linked to, and what it may prove. */
function Landed({ document, canLink, onChanged }: LandedProps) {
  // Three separate things are drawn from the document: links are existing records to open, auto
  // holds links that can be undone one by one, and proposed holds suggestions to accept or turn
  // down.
  const { id, can_undo, links, auto, proposed } = document
  const { go, allows } = useApp()
  const { busy, step } = useStep()
  // Wraps one button's work in a named step. The success message and the refresh come after the
  // awaited call, so a failed call skips both. While busy is set, the buttons that change
  // something are disabled, and those that open a linked record stay usable.
  const act = (name: string, done: string, work: () => Promise<unknown>) =>
    step(name, async () => {
      await work()
      toast.success(done)
      onChanged()
    })
  // Takes the first four links, then drops those with no page or with a page the reader may not
  // open. With six links and one of the first four barred, three buttons show. Returning an empty
  // array from flatMap removes an entry, and the page found is kept for the click.
  const shown = links.slice(0, MOST_LINKS).flatMap(link => {
    const to = recordPage(link)
    return to && allows(to.page) ? [{ ...link, to }] : []
  })
  return (
    <>
      {shown.length > 0 && (
        <p className="flex flex-wrap gap-2">
          {shown.map(({ kind, ref, label, to }) => (
            <button
              key={kind + ref}
              type="button"
              className="rounded-full bg-surface px-3 py-1 text-compact hover:bg-hover"
              onClick={() => go(to.page, to.params)}
            >
              {label}
            </button>
          ))}
        </p>
      )}
      {auto.map(({ id: placement, label }) => (
        <p key={placement} className="flex items-center gap-2 text-compact">
          <span className="min-w-0 grow">Linked to {shortPlace(label)}</span>
          {canLink && (
            <Button
              variant="ghost"
              size="sm"
              disabled={Boolean(busy)}
              onClick={() =>
                act(placement, 'Undone. The link is recorded as removed.', () =>
                  rpc('documents.router.undo', placement),
                )
              }
            >
              Undo
            </Button>
          )}
        </p>
      ))}
      {proposed.slice(0, MOST_PROPOSED).map(({ record, label, reason, confidence }) => (
        <div key={record} className="flex flex-wrap items-center gap-2 text-compact">
          <p className="min-w-0 grow basis-60">
            Looks like proof for {shortPlace(label)}
            <span className="block text-muted">{reason}</span>
          </p>
          <PercentBadge confidence={confidence} />
          <Button
            size="sm"
            disabled={Boolean(busy)}
            onClick={() => act(record, 'Linked', () => rpc('acc.docs.link', record, { doc_id: id }))}
          >
            Link
          </Button>
          <Button
            variant="ghost"
            size="sm"
            disabled={Boolean(busy)}
            onClick={() =>
              act(record, "It won't be suggested again", () =>
                rpc('acc.docs.link.reject', record, id, 'Not this one'),
              )
            }
          >
            Not this
          </Button>
        </div>
      ))}
      {can_undo && (
        <p>
          <Button
            variant="outline"
            size="sm"
            disabled={Boolean(busy)}
            onClick={() =>
              act('undo', "Undone. It's back in To sort.", () => rpc('documents.router.undo', id))
            }
          >
            Undo filing
          </Button>
        </p>
      )}
    </>
  )
}

/**
 * Limits the links looked at, before permissions are applied, so fewer buttons may appear.
 */
const MOST_LINKS = 4
/**
 * Limits the suggestions in one row; a fourth isn't drawn until the list that comes in no longer
 * has one of the first three.
 */
const MOST_PROPOSED = 3
