/*
 * Takes a CSV of attendance from choice of file to result, and offers to undo it. ImportAttendance
 * shows FilePicker until there is a result and Imported from then on. A short import is answered
 * at once; a long one comes back with coming set, and Imported follows it by its batch. Tab
 * storage keeps that batch, so a dialog opened again picks up the import under way instead of
 * asking for a file.
 */
import { FileSpreadsheet } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { AttendanceImport, PunchRow, UndoImportResult } from '../../../model/time/attendance'
import { onClock } from '../../core/own-clock'
import { personalTabStorage } from '../../core/personal-storage'
import { rpc } from '../../core/rpc'
import { useFollowed } from '../../core/use-followed'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { FileInput } from '../../ui/form/file-input'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { ScrollRegion } from '../../ui/scroll-region'
import { StepsDone } from '../../ui/steps-done'
import { readPunches } from './read-punches'

/** Attendance kept elsewhere comes in from a file. */
export function ImportAttendanceDialog({ open, onClose }: { open: boolean; onClose(): void }) {
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title="Import attendance"
      desc="A CSV with: who (email, name or People ID), date, in, out. Fingerprint machine exports work."
    >
      <ImportAttendance onClose={onClose} />
    </FormModal>
  )
}

/** A long import that somebody closed the dialog over: it shows again until they saw how it ended. */
const UNDER_WAY = 'attendance-import'

function ImportAttendance({ onClose }: { onClose(): void }) {
  // The rows are read from the file in the browser and kept here; nothing is sent until the import
  // button is pressed.
  const [file, setFile] = useState<{ name: string; rows: PunchRow[] }>()
  // Read once, when the dialog's content mounts. A stored import counts as a result, so the picker
  // is skipped.
  const [result, setResult] = useState(() => personalTabStorage.get<AttendanceImport>(UNDER_WAY))
  const { busy, step } = useStep()
  // Before a file is chosen, and for a file without rows, this is empty and the import button
  // stays disabled.
  const rows = file?.rows ?? []
  const send = () =>
    step('import', async () => {
      const imported = await rpc('time.attendance.import', rows)
      setResult(imported)
      // With coming set, the count isn't final yet, so no toast claims that the days are saved.
      if (!imported.coming) toast.success(`${imported.saved} days saved.`)
    })
  return (
    <>
      {result ? <Imported first={result} /> : <FilePicker file={file} onRead={setFile} />}
      <DialogFooter>
        <Button variant="outline" onClick={onClose}>
          Close
        </Button>
        {!result && (
          <Button disabled={Boolean(busy) || !rows.length} onClick={send}>
            {busy ? 'Importing…' : rows.length ? `Import ${rows.length} rows` : 'Import rows'}
          </Button>
        )}
      </DialogFooter>
    </>
  )
}

interface FilePickerProps {
  file: { name: string; rows: PunchRow[] } | undefined
  onRead(file: { name: string; rows: PunchRow[] }): void
}

function FilePicker({ file, onRead }: FilePickerProps) {
  const picker = useRef<HTMLInputElement>(null)
  // The first row is shown as it was understood, so columns read in the wrong order can be noticed
  // before sending. A file without rows has no first and shows just its name.
  const [first] = file?.rows ?? []
  return (
    <>
      <FileInput
        ref={picker}
        hidden
        accept=".csv,text/csv,text/plain"
        onPick={async ([picked]) => onRead({ name: picked.name, rows: readPunches(await picked.text()) })}
      />
      <button
        type="button"
        onClick={() => picker.current?.click()}
        className="no-hit flex items-center justify-center gap-3 rounded-lg border border-line-strong border-dashed px-4 py-8 font-medium text-sm transition-colors hover:bg-hover"
      >
        <FileSpreadsheet aria-hidden="true" className="size-5 text-muted" />
        {file?.name ?? 'Choose a CSV file'}
      </button>
      {first && (
        <p className="num text-muted text-sm">
          {file?.rows.length} rows. First: {first.who}, {first.day}, {onClock(first.in) || '—'} to{' '}
          {onClock(first.out) || '—'}
        </p>
      )}
    </>
  )
}

function Imported({ first }: { first: AttendanceImport }) {
  // Only an import with a batch can be undone: the button below is left out without one.
  const { batch = '' } = first
  const readAgain = () => rpc('time.attendance.import.get', batch)
  // state starts as first and is what gets shown from here on; undo replaces it through setState.
  const { state, setState, refusal } = useFollowed(first, readAgain)
  const { saved, skipped, coming, undone } = state
  const { busy, step } = useStep()
  // Runs again when coming or refusal changes, so the stored entry follows the import. Once it has
  // ended or was refused, a falsy value takes its place and the next dialog starts with the
  // picker. The stored saved and skipped are mere fillers, as readAgain needs just the batch.
  useEffect(() => {
    const isUnderWay = coming && !refusal
    personalTabStorage.set(UNDER_WAY, isUnderWay && { saved: 0, skipped: [], batch, coming })
  }, [batch, coming, refusal])
  async function undo() {
    const isSure = await ask({
      title: `Undo this import of ${saved} days?`,
      body: 'Each day goes back to what it was before. A day corrected or checked in since is kept as it is.',
      confirm: 'Undo import',
      tone: 'danger',
    })
    if (!isSure) return
    await step('undo', async () => {
      // coming and undone are new names here that shadow those of the state; undone gathers what
      // is left of the answer, the restored and kept counts.
      const { coming, ...undone } = await rpc('time.attendance.import.undo', batch)
      // saved and skipped are carried over because the answer to an undo replaces the whole state.
      // A coming set here turns the view back to progress, and the effect above stores it, so a
      // long undo also outlives a closed dialog.
      setState({ saved, skipped, coming, undone })
      if (!coming) toast.success(undoneText(undone))
    })
  }
  // Has to stay below the hooks, which must run in the same order on each render.
  if (coming) return <StepsDone {...coming} unit="days" refusal={refusal} />
  return (
    <>
      <p className="text-sm">
        <strong className="font-semibold">{saved}</strong> days saved.{undone && ' Then undone.'}
      </p>
      {undone && undone.kept > 0 && <p className="text-muted text-sm">{undoneText(undone)}</p>}
      {batch && !undone && (
        <Button variant="outline" className="justify-self-start" disabled={Boolean(busy)} onClick={undo}>
          Undo this import
        </Button>
      )}
      {skipped.length > 0 && (
        <ScrollRegion aria-label="Rows left out" className="max-h-60">
          <ul className="num grid gap-1 text-compact text-muted">
            {skipped.map(({ row, why }) => (
              <li key={row}>
                Row {row}: {onClock(why)}
              </li>
            ))}
          </ul>
        </ScrollRegion>
      )}
    </>
  )
}

/**
 * With 12 restored and 2 kept it reads "Undone: 12 days back as they were, 2 changed since and
 * kept."; with 0 kept the second half is dropped.
 */
const undoneText = ({ restored, kept }: UndoImportResult) =>
  `Undone: ${restored} days back as they were${kept ? `, ${kept} changed since and kept` : ''}.`
