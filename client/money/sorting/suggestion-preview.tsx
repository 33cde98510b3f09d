/*
 * Shows what approving one suggestion would do before anybody does it: the entries with their
 * lines, the checks behind it and the document it rests on. acc.sort.preview works out the entries
 * for the item's id, while the title and the document come from the item and show during loading.
 * The Approve and Not this actions are handed in by the list, so a decision here runs the same
 * code as one made in the row.
 */
import { shortDate } from '../../../model/dates'
import type { SortPreview, SortSuggestion } from '../../../model/money/sorting'
import { formatMoney } from '../../../model/money-text'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { DocumentPreview } from '../../ui/files/document-preview'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { LinkButton } from '../../ui/form/link-button'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { NoteBox } from '../../ui/note-box'
import { SuggestionChecks } from './suggestion-checks'
import { suggestionTitle } from './suggestion-rows'
import type { RowSteps } from './use-approving'

interface SuggestionPreviewProps {
  item: SortSuggestion
  /**
   * Either action may be undefined; with both missing the sheet has no footer buttons.
   */
  steps: RowSteps
  open: boolean
  onClose(): void
}

/** What approving would do, down to its debits and credits, beside the paper that it rests on. */
export function SuggestionPreview({ item, steps, open, onClose }: SuggestionPreviewProps) {
  // Two failures are kept apart: error means that the preview couldn't be loaded and is shown as
  // an alert, while data.error is a loaded answer saying that the suggestion can't be approved,
  // which disables Approve but leaves Not this usable.
  const { data, error } = useLoaded(() => rpc('acc.sort.preview', item.id), [item.id], { live: false })
  const { busy, onApprove, onReject } = steps
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      wide
      head={<p className="text-compact text-muted">Preview</p>}
      title={<span data-vexo-money="">{suggestionTitle(item)}</span>}
      desc="Nothing happens until you approve."
      footer={
        (onApprove || onReject) && (
          <div className="flex justify-end gap-2">
            {onReject && (
              <Button variant="outline" disabled={Boolean(busy)} onClick={onReject}>
                Not this
              </Button>
            )}
            {onApprove && (
              <Button disabled={Boolean(busy || data?.error)} onClick={onApprove}>
                Approve
              </Button>
            )}
          </div>
        )
      }
    >
      <div data-vexo-money="" className="grid grid-cols-1 gap-6 pt-5 text-sm">
        {error && <p role="alert">{error}</p>}
        {!data && !error && <p className="text-muted">Working out exactly what happens…</p>}
        {data && <Effects item={item} preview={data} />}
        <Evidence document={item.document} />
      </div>
    </PanelSheet>
  )
}

/**
 * An empty entries array is explained only for a sort_line without an error, since linking to
 * something already in the books posts nothing. A proof gets its own sentence, naming the document
 * and the target it links to.
 */
const Effects = ({ item, preview }: { item: SortSuggestion; preview: SortPreview }) => (
  <section className="grid grid-cols-1 gap-3">
    <div>
      <h3 className="text-compact text-muted">What happens</h3>
      <p className="font-medium">{item.view.what}</p>
      <p className="text-muted">{item.target}</p>
    </div>
    {preview.error && <NoteBox>Can't be approved as it stands: {preview.error}</NoteBox>}
    {preview.entries.map(entry => (
      <Entry key={entry.no} entry={entry} />
    ))}
    {!preview.error && !preview.entries.length && item.kind === 'sort_line' && (
      <p>Nothing is posted: the line is linked to what is in the books already.</p>
    )}
    {item.kind === 'proof' && (
      <p>
        Links {item.document?.title} to {item.target}.
      </p>
    )}
    <div className="grid gap-1 text-compact">
      <p className="text-muted">Checks · {item.reason}</p>
      <SuggestionChecks checks={item.checks} />
    </div>
  </section>
)

/**
 * A line with dc 'D' reads In and any other value reads Out, so the word comes from dc and not
 * from the sign of amount_p. Rows are keyed by position because two lines may share label, party
 * and amount.
 */
const Entry = ({ entry: { no, date, waits, lines } }: { entry: SortPreview['entries'][number] }) => (
  <div className="rounded-lg border border-line">
    <p className="border-line border-b px-4 py-2.5 font-medium">
      Entry {no} · {shortDate(date)}
      {waits && (
        <span className="block text-compact text-warn">Waits for somebody else's approval first</span>
      )}
    </p>
    <table className="w-full">
      <tbody>
        {lines.map(({ label, party, dc, amount_p }, place) => (
          <tr key={place} className="border-line border-t first:border-t-0">
            <td className="px-4 py-2">
              {label}
              {party && <span className="block text-compact text-muted">{party}</span>}
            </td>
            <td className="num whitespace-nowrap px-4 py-2 text-right">
              <span className="text-muted">{dc === 'D' ? 'In' : 'Out'}</span> {formatMoney(amount_p)}
            </td>
          </tr>
        ))}
      </tbody>
    </table>
  </div>
)

function Evidence({ document }: Pick<SortSuggestion, 'document'>) {
  // The hook has to run before the return for a missing document, or the number of hooks could
  // change between renders.
  const { open, busy } = useDocumentViewer()
  if (!document) return <p className="text-muted">No document: the bank line itself is the evidence.</p>
  return (
    <section className="grid grid-cols-1 gap-3">
      <DocumentPreview document={document} />
      <p>
        <LinkButton disabled={Boolean(busy)} onClick={() => open(document.id)}>
          Open full
        </LinkButton>
      </p>
    </section>
  )
}
