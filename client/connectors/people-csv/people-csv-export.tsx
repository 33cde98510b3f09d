/*
 * Lets somebody pick columns and download the team as CSV, Excel or PDF. Ordinary and sealed
 * columns are ticked in separate lists, then joined into the one list that all three downloads
 * send along with the reason. A sealed column holds every download back until a reason is
 * accepted. One step runs at a time, and its name tells which button shows the spinner.
 */
import { ChevronDown, Download, FileSpreadsheet, FileText, LockKeyhole } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ConnectorsOverview } from '../../../model/connectors/overview'
import type { PeopleCsvOverview } from '../../../model/connectors/people-csv'
import { isReason, plural } from '../../../model/words'
import { downloadBlob, downloadFileData, openFileData } from '../../core/open-file'
import { BlockedNote } from '../../ui/blocked-note'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { Fold } from '../../ui/form/fold'
import { FormInput } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { Spinner } from '../../ui/spinner'
import { connectorsApi } from '../connectors-api'
import { CheckRow } from '../kit/check-row'
import { SheetSection } from '../kit/sheet-section'
import { agoText } from '../times'

interface PeopleCsvExportProps extends PeopleCsvOverview {
  onOverview(overview: ConnectorsOverview): void
}

/** The team as a file, with the columns that somebody picks. */
export function PeopleCsvExport({ people, onOverview }: PeopleCsvExportProps) {
  // count is the people on the team and joining those still on their way in. plain and sensitive
  // are the full lists of columns on offer, and defaults is what starts out ticked.
  const { count, joining, plain, sensitive, defaults, lastExport } = people
  // Read from defaults on the first render only. The fresh overview that comes after a CSV
  // download therefore leaves the ticks as they are.
  const [ticked, tick] = useState(defaults)
  // Starts empty rather than from defaults, so a sealed column gets into a file only after
  // somebody ticks it here.
  const [sealed, pick] = useState<string[]>([])
  const [reason, setReason] = useState('')
  const { busy, step } = useStep()
  // Filters the offered lists instead of using the ticks themselves, so columns keep the offered
  // order however they were ticked. With plain as Name, Email, Phone and ticks made as Phone, then
  // Name, the file gets Name, Phone. Sealed columns come after the ordinary ones.
  const columns = [
    ...plain.filter(one => ticked.includes(one)),
    ...sensitive.filter(one => sealed.includes(one)),
  ]
  // Three things hold the buttons back: a running step, no column at all, or a sealed column
  // without a reason that isReason accepts. With ordinary columns alone, the reason isn't looked
  // at.
  const isOff = Boolean(busy) || !columns.length || (sealed.length > 0 && !isReason(reason))
  // Compares lengths only, so it relies on ticked holding nothing but columns from plain, each of
  // them once. It also decides whether the link offers "All" or goes back to the defaults under
  // "Fewer".
  const hasAll = ticked.length === plain.length

  // The file is built in the browser from the text in the answer. Its name and the number of
  // people come from the same answer, so the message tells what was really given, even if the
  // count on screen is older.
  const getCsv = () =>
    step('csv', async () => {
      const { filename, csv, count: given } = await connectorsApi.peopleExport(columns, reason)
      downloadBlob(filename, new Blob([csv], { type: 'text/csv;charset=utf-8' }))
      toast.success(`Downloaded ${plural(given, 'person', 'people')}.`)
      // Brings the new time of the last download into the line above the buttons. It comes last
      // and swallows its own failure, because the file has already been handed over by then.
      await connectorsApi.overview().then(onOverview, () => {})
    })
  // The PDF is opened and the Excel file is saved, both from file data in the answer. They take
  // the same columns and reason as the CSV, so the same conditions apply to all three.
  const getPdf = () => step('pdf', async () => openFileData(await connectorsApi.peoplePdf(columns, reason)))
  const getExcel = () =>
    step('xlsx', async () => downloadFileData(await connectorsApi.peopleExcel(columns, reason)))

  // People who are still joining are enough to show the form: a count of 0 with 3 joining goes on,
  // and only 0 with 0 stops here. The return has to stay below the hooks, since React needs them
  // to run in the same order on every render.
  if (!count && !joining)
    return (
      <BlockedNote text="No one is on the team yet. Invite people first (or import them), then download the list here." />
    )
  return (
    <div className="grid grid-cols-1 gap-6">
      <SheetSection
        title="Columns"
        tour="csv-cols"
        aside={
          <LinkButton onClick={() => tick(hasAll ? defaults : plain)}>{hasAll ? 'Fewer' : 'All'}</LinkButton>
        }
      >
        <div className="grid overflow-clip rounded-md border border-line sm:grid-cols-2">
          {plain.map(column => (
            <CheckRow
              key={column}
              label={column}
              checked={ticked.includes(column)}
              onChange={isOn => tick(toggled(ticked, column, isOn))}
            />
          ))}
        </div>
      </SheetSection>
      <div data-tour="csv-sealed">
        <Fold
          className="rounded-md border border-line"
          buttonClassName="w-full gap-3 rounded-md px-4 py-3 hover:bg-hover"
          contentClassName="grid gap-3 px-4 pb-4"
          head={
            <>
              <LockKeyhole aria-hidden="true" className="size-4 shrink-0 text-muted" />
              <span className="min-w-0 grow text-sm">
                <span className="font-medium">Sealed details</span>
                <span className="block text-compact text-muted">
                  NID, bank and wallet numbers, TIN, date of birth… Off unless you pick them.
                </span>
              </span>
              {sealed.length > 0 && (
                <span className="shrink-0 text-compact text-warn">{sealed.length} picked</span>
              )}
              <ChevronDown
                aria-hidden="true"
                className="size-4 shrink-0 text-faint transition-transform group-aria-expanded:rotate-180"
              />
            </>
          }
        >
          <NoteBox>
            Only pick these if you truly need them. Each value you download is logged on that person's profile
            with your reason, and the file is not protected once it leaves VexoKX. Take Excel for account
            numbers: spreadsheets change long ones in a CSV.
          </NoteBox>
          <div className="grid sm:grid-cols-2">
            {sensitive.map(column => (
              <CheckRow
                key={column}
                label={column}
                checked={sealed.includes(column)}
                onChange={isOn => pick(toggled(sealed, column, isOn))}
              />
            ))}
          </div>
          {sealed.length > 0 && (
            <Field label="Why do you need them?" hint="For example: bank account opening for payroll.">
              <FormInput maxLength={200} value={reason} onChange={setReason} />
            </Field>
          )}
        </Fold>
      </div>
      <div className="flex flex-wrap items-center gap-2 sm:justify-end">
        <p className="w-full text-compact text-muted">
          {plural(count, 'person', 'people')}
          {joining > 0 && ` and ${joining} joining`}
          {lastExport && ` · last download ${agoText(lastExport)}`}
        </p>
        <Button variant="outline" disabled={isOff} onClick={getPdf}>
          {busy === 'pdf' ? <Spinner /> : <FileText />}
          PDF
        </Button>
        <Button variant="outline" disabled={isOff} onClick={getExcel}>
          {busy === 'xlsx' ? <Spinner /> : <FileSpreadsheet />}
          Excel
        </Button>
        <Button disabled={isOff} onClick={getCsv}>
          {busy === 'csv' ? <Spinner /> : <Download />}
          Download CSV
        </Button>
      </div>
    </div>
  )
}

/**
 * Returns a new list and leaves the old one alone, as React state needs. Turning Email off in
 * Name, Email gives Name. Turning on appends without looking for a duplicate, so it must only be
 * called for a column that isn't in the list yet; hasAll counts on that.
 */
const toggled = (list: string[], one: string, isOn: boolean) =>
  isOn ? [...list, one] : list.filter(other => other !== one)
