/*
 * Shows the VAT registers of a picked month: deadline, profile, counts, downloads, purchases and
 * sales. The outer component checks Money access, MonthOfRegisters picks the month and loads its
 * book, and Registers lays the book out and keeps which sheet is open. Saving in any of the sheets
 * calls the one reload, which reads the same month again. Registers is keyed by month, so picking
 * another one also drops an open record or a half-filled purchase.
 */
import { useState } from 'react'
import { monthLater, monthYear, todayBd } from '../../../model/dates'
import { registerOf, type VatBook, type VatRecord } from '../../../model/money/vat'
import { hasMoneyAccess } from '../../core/access'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { EmptyState } from '../../ui/states'
import { useCompliance } from '../data/use-compliance'
import { GroupHeading } from '../kit/group-heading'
import { AddPurchaseSheet } from './add-purchase-sheet'
import { DownloadAll, RegisterDownloads } from './register-downloads'
import { useRegisterFiles } from './use-register-files'
import { VatCounts } from './vat-counts'
import { VatDeadlineStrip } from './vat-deadline-strip'
import { VatProfileCard } from './vat-profile-card'
import { VatRecordList } from './vat-record-list'
import { VatRecordSheet } from './vat-record-sheet'

/**
 * How many months the picker offers, the running one included: in May 2026 it goes back to
 * December 2024.
 */
const CHOICES = 18

/** The purchase and sales registers of a month, as the VAT office wants them. */
export function VatRegistersPage() {
  const { user } = useApp()
  // The check stands in a component of its own, so the hooks below and their call for the book
  // don't run for somebody without access.
  if (hasMoneyAccess(user, 'lead')) return <MonthOfRegisters />
  return (
    <Page>
      <PageHeader title="VAT registers" />
      <EmptyState
        title="Money access needed"
        body="The VAT registers are kept by Money from the books. Ask an owner for Money access (Bookkeeper or above)."
      />
    </Page>
  )
}

function MonthOfRegisters() {
  // Newest first: index 0 is the running month and index 1 the one before it, which the page opens
  // on.
  const months = Array.from({ length: CHOICES }, (_, back) => monthLater(todayBd(), -back))
  // the return of the one before the running month is due next
  const [month, setMonth] = useState(months[1] as string)
  // The month travels with its book, because the data at hand may still be from the month picked
  // before. The comparison below then leaves the book undefined, and the page shows the loading
  // state instead of the wrong records. The month is in the seenAs key as well, so each month is
  // remembered under its own name.
  const { data, error, reload } = useLoaded(
    async () => ({ month, book: await rpc('acc.vat.book', month) }),
    [month],
    { seenAs: `compliance:vat:${month}` },
  )
  // the records of another month never stand under this one's name
  const book = data?.month === month ? data.book : undefined
  // Busy is passed down as opening, and the chips compare it with their proof ids to place the
  // spinner.
  const { open, busy } = useDocumentViewer()
  // The download button in the header and the downloads in the body get this same object, so both
  // work on the picked month.
  const files = useRegisterFiles(month)
  return (
    <Page>
      <PageHeader
        title="VAT registers"
        desc="This month's purchase and sales VAT registers (Mushak), filled from Money. Add what's missing, then download them or attach them to the VAT return."
        actions={
          <>
            <div data-tour="vat-month">
              <FilterPicker
                label="Month"
                value={month}
                options={months.map(id => ({ id, label: monthYear(id) }))}
                onChange={setMonth}
              />
            </div>
            <DownloadAll files={files} disabled={!book?.registers.length} />
          </>
        }
      />
      {book ? (
        <Registers
          key={month}
          month={month}
          book={book}
          files={files}
          openProof={open}
          opening={busy}
          reload={reload}
        />
      ) : (
        <NotLoaded
          error={error}
          retry={reload}
          rows={8}
          label="Bringing the month's records in from the books…"
        />
      )}
    </Page>
  )
}

interface RegistersProps {
  month: string
  book: VatBook
  files: ReturnType<typeof useRegisterFiles>
  openProof(id: string): void
  /** the proof that is on its way */
  opening: string
  reload(): void
}

function Registers({ month, book, files, openProof, opening, reload }: RegistersProps) {
  const { openTask } = useCompliance()
  // Holds the record as it was when clicked, not its id, so a reload doesn't change what an open
  // sheet was given.
  const [record, setRecord] = useState<VatRecord>()
  const [isAdding, setAdding] = useState(false)
  // This kind is the month's own, not the one in the profile, so the headings name the registers
  // that were kept then. The deadline can be null: a click on the strip then does nothing, and the
  // return counts as not filed.
  const { docs, kind, registers, deadline } = book
  const proofs = { openProof, opening }
  // Splits the month's records by side and keeps those with the status open; others may be in the
  // book but aren't listed.
  const sideOf = (side: VatRecord['side']) => docs.filter(one => one.side === side && one.status === 'open')
  // Without registers there is nothing to list or download, so the profile card stands alone and
  // its text gives the reason. The return must stay below the hooks, which have to run on each
  // render.
  if (!registers.length) return <VatProfileCard book={book} onSaved={reload} />
  return (
    <div className="grid grid-cols-1 gap-6">
      <VatDeadlineStrip
        deadline={deadline}
        month={month}
        onOpen={() => deadline && openTask(deadline.task_id, 'docs')}
      />
      <VatProfileCard book={book} onSaved={reload} />
      <VatCounts book={book} month={month} />
      <RegisterDownloads registers={registers} files={files} />
      <section>
        <GroupHeading
          tour="vat-buys"
          title={`Purchases (Mushak-${registerOf(kind, 'purchase')})`}
          aside={
            <Button variant="outline" size="sm" onClick={() => setAdding(true)}>
              Add a purchase
            </Button>
          }
        />
        <VatRecordList
          records={sideOf('purchase')}
          empty="No purchases in the books this month."
          onOpen={setRecord}
          {...proofs}
        />
      </section>
      <section>
        <GroupHeading tour="vat-sales" title={`Sales (Mushak-${registerOf(kind, 'sale')})`} />
        <VatRecordList
          records={sideOf('sale')}
          empty="No sales with VAT in the books this month."
          onOpen={setRecord}
          {...proofs}
        />
      </section>
      {record && (
        <VatRecordSheet
          record={record}
          kind={kind}
          filed={Boolean(deadline?.filed)}
          onClose={() => setRecord(undefined)}
          onSaved={reload}
          {...proofs}
        />
      )}
      {isAdding && <AddPurchaseSheet kind={kind} onClose={() => setAdding(false)} onSaved={reload} />}
    </div>
  )
}
