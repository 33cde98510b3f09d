/*
 * Lists the uploaded statement files page by page and lets finance users take an imported one
 * back. Clicking a row opens its stored document, except for a quarantined file, which leads to
 * the page for statements kept aside. One dialog serves the whole list: the menu of a row puts its
 * item into `taking`, which fills the dialog, and closing clears it again.
 */
import { Ellipsis } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { IMPORT_STATUS_LABELS, type UploadedStatement } from '../../../model/money/bank-statement'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'
import { mergeClasses } from '../../ui/merge-classes'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { useMoneyRights } from '../kit/money-section'
import { periodText } from './period-text'

const PAGE = 30

/** Every file that came in, newest first; one that is in the books can be taken back. */
export function UploadedStatements() {
  // `items` is undefined until the first page is there, which is a different case from an empty
  // list. The two checks below depend on that.
  const { items, next, more, error, reload } = usePages(
    asked => rpc('acc.import.list', { limit: PAGE, ...asked }),
    null,
  )
  // The file that somebody is about to take back; undefined while nobody is.
  const [taking, setTaking] = useState<UploadedStatement>()
  // An empty list hides the heading too. While nothing has loaded the section stays, so that an
  // error and its retry have a place to appear.
  if (items && !items.length) return null
  return (
    <section className="mt-4">
      <h2 className="mb-3 font-semibold text-base">Uploaded statements</h2>
      {!items && <NotLoaded error={error} retry={reload} rows={3} compact />}
      {items && (
        <ul className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card">
          {items.map(item => (
            <StatementRow key={item.id} item={item} onTakeBack={() => setTaking(item)} />
          ))}
        </ul>
      )}
      <MoreRows next={next} more={more} ask="Show older ones" />
      <DialogFor value={taking}>
        {(item, open) => <TakeBack item={item} open={open} onClose={() => setTaking(undefined)} />}
      </DialogFor>
    </section>
  )
}

function StatementRow({ item, onTakeBack }: { item: UploadedStatement; onTakeBack(): void }) {
  const {
    id,
    status,
    place_name,
    file_name,
    period_from,
    period_to,
    new_lines,
    by_name,
    doc_id,
    missing,
    coming,
  } = item
  const { go } = useApp()
  // The menu needs both this right and the status 'imported', as only a file that is in the books
  // can be taken back. Anybody who sees the row can still open it.
  const { finance } = useMoneyRights()
  const { open, busy } = useDocumentViewer()
  // Files that no longer count stay in the list, struck through, and their documents can still be
  // opened.
  const isOver = status === 'superseded' || status === 'discarded'
  // Decides both the click and the colour of the badge: a quarantined file goes to its own page,
  // where the others open in the viewer.
  const isKept = status === 'quarantined'
  // Entries that don't apply are false or an empty text and are filtered out before joining, so no
  // stray dots appear. An imported file with 12 new lines and 2 missing shows its period, the 12,
  // "2 still coming in" if `coming` is set, and who uploaded it. A discarded one shows just the
  // period and the name.
  const facts = [
    periodText(period_from, period_to),
    status === 'imported' && plural(new_lines, 'new line'),
    status === 'imported' && missing > 0 && `${missing} ${coming ? 'still coming in' : 'didn’t come in'}`,
    by_name,
  ]
  // The menu stands beside the large button and not inside it, because HTML allows no button
  // within a button.
  return (
    <li className="flex items-center gap-2 pr-2 hover:bg-hover">
      <button
        type="button"
        disabled={Boolean(busy)}
        onClick={() => (isKept ? go('money.statement', { id }) : open(doc_id))}
        className="flex min-w-0 grow flex-wrap items-center gap-x-3 gap-y-1 px-4 py-3 text-left text-sm"
      >
        <span className="min-w-0 grow basis-52">
          <span className={mergeClasses('block truncate', isOver && 'text-muted line-through')}>
            {place_name} · <OutsideText>{file_name}</OutsideText>
          </span>
          <span className="block text-compact text-muted">{facts.filter(Boolean).join(' · ')}</span>
        </span>
        <Badge tone={isKept ? 'warn' : 'neutral'}>{IMPORT_STATUS_LABELS[status]}</Badge>
      </button>
      {finance && status === 'imported' && (
        <DropdownMenu>
          <DropdownMenuTrigger asChild>
            <Button variant="ghost" size="icon" aria-label={`More for ${file_name}`}>
              <Ellipsis />
            </Button>
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem onSelect={() => open(doc_id)}>Open the statement</DropdownMenuItem>
            <DropdownMenuItem onSelect={onTakeBack}>Take this file back…</DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      )}
    </li>
  )
}

interface TakeBackProps {
  item: UploadedStatement
  open: boolean
  onClose(): void
}

/**
 * The text depends on how many lines are already sorted: 1 gives "is" and "it", 3 gives "are" and
 * "them", and 0 explains what happens to the waiting lines. The form can be sent in each case,
 * since another statement may hold the sorted lines too, and the server has the last word.
 */
const TakeBack = ({ item: { id, sorted }, open, onClose }: TakeBackProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Take this file back?"
    desc={
      sorted
        ? `${plural(sorted, 'line')} from it ${sorted === 1 ? 'is' : 'are'} already sorted. Undo ${sorted === 1 ? 'it' : 'them'} first, unless another statement has ${sorted === 1 ? 'it' : 'them'} too.`
        : 'Its lines still waiting in To review are left out of the books with your reason, unless another statement has them too. The file is marked taken back. The file and its lines are kept. Upload the right file any time.'
    }
  >
    <ReasonForm
      placeholder="For example: uploaded to the wrong account"
      label="Take it back"
      destructive
      maxLength={300}
      run={reason => rpc('acc.import.withdraw', id, reason)}
      onDone={() => toast.success('File taken back.')}
      onClose={onClose}
    />
  </FormModal>
)
