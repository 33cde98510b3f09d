/*
 * Shows the invoices page, with the standing on top, the filtered list below it and the dialogs
 * for recording and viewing an invoice. One request brings the overview, which also tells whether
 * the user may record; another brings the list for the chosen filter, in pages. Which invoice is
 * open is kept in the page's params and not in state: a click on a row or a finished recording
 * navigates with `go`, and closing the dialog calls `back`. The first import has no names because
 * it is there for its side effects.
 */
import '../kit/tours'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { InvoiceFilter, InvoiceRow } from '../../../model/money/invoices'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { usePages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { EmptyState } from '../../ui/states'
import { SetupNotice } from '../kit/setup-notice'
import { SortButton } from '../sorting/sort-button'
import { InvoiceDetailDialog } from './invoice-detail-dialog'
import { InvoiceListItem } from './invoice-list-item'
import { InvoiceStandingPanel } from './invoice-standing'
import { RecordInvoiceDialog } from './record-invoice-dialog'

/**
 * Each pair holds a filter and the key of its text. `satisfies` checks the filter names, while `as
 * const` keeps them as literals, so the pills hand a proper `InvoiceFilter` to `setFilter`.
 */
const FILTERS = [
  ['all', 'inv.all'],
  ['owed', 'inv.unpaid'],
  ['cn', 'inv.cns'],
] as const satisfies [InvoiceFilter, string][]

/** The invoices that the company sent: what they came to, and what is still owed. */
export function InvoicesPage({ params: { id, receive } }: PageProps) {
  const { go, back } = useApp()
  // Set by the pills and also by the standing panel, where a click on owed money switches the list
  // to 'owed'.
  const [filter, setFilter] = useState<InvoiceFilter>('all')
  const [recording, setRecording] = useState(false)
  const standing = useLoaded(() => rpc('acc.invoices.overview'), [], { seenAs: 'money:invoices' })
  const list = usePages(asked => rpc('acc.invoices.list', { ...asked, filter }), { filter })
  // False until the overview has loaded, so nothing for recording shows before that. It governs
  // the button in the header, the one on late rows and the one in the empty list.
  const mayRecord = Boolean(standing.data?.can.record)
  const record = () => setRecording(true)
  // The large placeholder stays until the overview is there and the list has either items or an
  // error. From then on a failed list is reported below the pills with a retry of its own, and the
  // figures above stay in view.
  return (
    <Page>
      <PageHeader
        title={translate('inv.title')}
        desc={translate('inv.desc')}
        actions={<SortButton scope="invoices" />}
        {...(mayRecord && {
          primary: { icon: Plus, label: translate('inv.record'), tour: 'inv-record', onClick: record },
        })}
      />
      <SetupNotice />
      {!standing.data || !(list.items || list.error) ? (
        <NotLoaded
          error={standing.error}
          retry={() => void Promise.all([standing.reload(), list.reload()])}
          rows={8}
          label="Opening invoices"
        />
      ) : (
        <div className="grid grid-cols-1 gap-8">
          {standing.data.any && (
            <InvoiceStandingPanel standing={standing.data} onOwed={() => setFilter('owed')} />
          )}
          <section>
            <div data-tour="inv-filter" className="mb-4 flex">
              <ChoicePills
                label={translate('inv.title')}
                items={FILTERS.map(([key, text]) => [key, translate(text)] as const)}
                value={filter}
                onChange={setFilter}
              />
            </div>
            {!list.items ? (
              <NotLoaded error={list.error} retry={list.reload} />
            ) : list.items.length ? (
              <InvoiceList
                items={list.items}
                mayRecord={mayRecord}
                onOpen={(row, receives) =>
                  go('money.invoices', { id: row.original_id || row.id, ...(receives && { receive: '1' }) })
                }
              />
            ) : (
              <NoInvoices filter={filter} onRecord={mayRecord ? record : undefined} />
            )}
            <MoreRows next={list.next} more={list.more} />
          </section>
        </div>
      )}
      <RecordInvoiceDialog
        open={recording}
        onClose={() => setRecording(false)}
        onDone={added => go('money.invoices', { id: added })}
      />
      <InvoiceDetailDialog id={id} receives={receive === '1'} onClose={() => back('money.invoices')} />
    </Page>
  )
}

interface InvoiceListProps {
  items: InvoiceRow[]
  mayRecord: boolean
  /**
   * With `receives` the page adds `receive: '1'` to the params, and the detail dialog opens on the
   * payment form. A row with an `original_id` opens the invoice of that id instead of itself.
   */
  onOpen(row: InvoiceRow, receives?: boolean): void
}

/**
 * Without the right to record, `onReceive` is left out altogether, which is what keeps the payment
 * button off the rows.
 */
const InvoiceList = ({ items, mayRecord, onOpen }: InvoiceListProps) => (
  <ul
    data-vexo-money=""
    data-tour="inv-list"
    className="divide-y divide-line overflow-clip rounded-lg border border-line bg-card"
  >
    {items.map(row => (
      <InvoiceListItem
        key={row.id}
        row={row}
        onOpen={() => onOpen(row)}
        {...(mayRecord && { onReceive: () => onOpen(row, true) })}
      />
    ))}
  </ul>
)

/**
 * 'all' is excluded because `NoInvoices` treats it apart. Any other filter added to
 * `InvoiceFilter` needs its text here, or this no longer compiles.
 */
const NOTHING: Record<Exclude<InvoiceFilter, 'all'>, string> = {
  owed: 'Nobody owes anything on an invoice',
  cn: 'No credit notes recorded yet',
}

/**
 * An empty filter doesn't mean that there are no invoices, so it gets a short line without a
 * button. The early return also narrows `filter` to the keys of `NOTHING`. Only the unfiltered
 * list, when empty, offers to record an invoice, and only to a user who may.
 */
function NoInvoices({ filter, onRecord }: { filter: InvoiceFilter; onRecord: (() => void) | undefined }) {
  if (filter !== 'all') return <EmptyState compact title={NOTHING[filter]} />
  return (
    <EmptyState
      title={translate('inv.none')}
      body={translate('inv.noneBody')}
      action={onRecord && <Button onClick={onRecord}>{translate('inv.record')}</Button>}
    />
  )
}
