/*
 * Lets the user search the documents already kept and pick one to link. The typed text and the
 * chosen shelf together form the request, and a change of either loads the list again. A click on
 * a row passes the id and title to the parent, which decides what to do with them and when to
 * close.
 */
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormModal } from '../../ui/form/form-modal'
import { NotLoaded } from '../../ui/not-loaded'
import { SearchField } from '../../ui/search-field'
import { useSettled } from '../../ui/use-settled'

interface PickDocumentDialogProps {
  open: boolean
  onClose(): void
  /**
   * Only the id and the title are handed over, enough to link the document and name it; no file
   * content is fetched here.
   */
  onPick(document: { id: string; title: string }): void
}

/** One of the documents that the company keeps already. */
export const PickDocumentDialog = ({ open, onClose, onPick }: PickDocumentDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Pick from Documents"
    desc="Linked where it is, never copied. A document from Documents becomes Money's: only people with Money access see it. One that everyone can read stays open to them."
    guard={false}
  >
    <Choices onPick={onPick} />
  </FormModal>
)

/**
 * The empty value stands for no filter, and the request then leaves the shelf out.
 */
const SHELVES = [
  ['', 'Everything'],
  ['finance', 'Bills, invoices, statements'],
] as const

function Choices({ onPick }: Pick<PickDocumentDialogProps, 'onPick'>) {
  const [typed, setTyped] = useState('')
  const [shelf, setShelf] = useState<'' | 'finance'>('')
  // The box follows each key through typed, but requests use this settled copy, so that not every
  // letter asks the server. Because of the trim, a space at the end starts no new search.
  const q = useSettled(typed.trim(), 250)
  // Spreading an empty string adds no key, so unused filters are not sent: a search for rent on
  // the first shelf sends view, sort and q only. Both values must stay in the dependencies, or the
  // list would keep showing the previous answer.
  const { data, error, reload } = useLoaded(
    () => rpc('documents.list', { view: 'all', sort: 'added', ...(q && { q }), ...(shelf && { shelf }) }),
    [q, shelf],
    { live: false },
  )
  // An empty result reads differently with a filter than without one, so that a failed search is
  // not taken for an empty store. In a row's second line the module's name is left out for hub,
  // and filter(Boolean) removes the gap, so no stray dot remains between the type and the date.
  return (
    <div className="grid gap-3 pb-6">
      <SearchField
        autoFocus
        label="Search documents"
        placeholder="Search by name, supplier or number"
        value={typed}
        onChange={setTyped}
        className="max-w-none"
      />
      <ChoicePills label="Show" size="sm" items={SHELVES} value={shelf} onChange={setShelf} />
      {!data && <NotLoaded error={error} retry={reload} rows={4} compact />}
      {data && (
        <ul className="quiet-scroll max-h-[50vh] overflow-y-auto rounded-lg border border-line">
          {data.items.map(({ id, title, typeLabel, module, moduleLabel, at }) => (
            <li key={id}>
              <button
                type="button"
                onClick={() => onPick({ id, title })}
                className="w-full px-4 py-2.5 text-left hover:bg-hover"
              >
                <span className="block truncate text-sm">{title}</span>
                <span className="block text-compact text-muted">
                  {[typeLabel, module !== 'hub' && moduleLabel, shortDate(at)].filter(Boolean).join(' · ')}
                </span>
              </button>
            </li>
          ))}
          {!data.items.length && (
            <li className="px-4 py-3 text-muted text-sm">
              {q || shelf ? 'Nothing matches.' : 'No documents yet.'}
            </li>
          )}
        </ul>
      )}
    </div>
  )
}
