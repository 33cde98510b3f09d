/*
 * Turns a file's raw cells into person rows and sends them to the server twice: first to be
 * checked, then, for the rows that passed, to be invited. The column map and the department
 * choices decide how each row is built, and the rows are built anew on every render. A check is
 * shown only as long as both stay as they were when it was made. After the import the result goes
 * up to the parent, which replaces this view with it.
 */
import { Check, Send } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ConnectorsOverview } from '../../../model/connectors/overview'
import type { PeopleCheck, PeopleImportResult } from '../../../model/connectors/people-csv'
import { MOST_ROWS } from '../../../model/connectors/people-csv'
import { hasLostLetters } from '../../../model/decode-text'
import { plural, pluralWord } from '../../../model/words'
import { Button } from '../../ui/button'
import { NativeSelect } from '../../ui/form/native-select'
import { useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { Spinner } from '../../ui/spinner'
import { connectorsApi } from '../connectors-api'
import { SheetSection } from '../kit/sheet-section'
import { CheckedRows } from './checked-rows'
import { type ColumnMap, type FunctionChoices, matchColumns, PEOPLE_CSV_COLUMNS, personRow } from './columns'
import { resultOf } from './import-result'
import { MatchDepartments } from './match-departments'
import type { PeopleFile } from './people-file'

interface MatchColumnsProps {
  file: PeopleFile
  /** what people may do here */
  functions: string[]
  onInvited(result: PeopleImportResult): void
  onOverview(overview: ConnectorsOverview): void
}

export function MatchColumns({ file, functions, onInvited, onOverview }: MatchColumnsProps) {
  // The first guess comes from the header and is made once, when this mounts. A new file gets its
  // own guess because PeopleCsvImport goes back through ChooseFile, which unmounts this component.
  const [map, setMap] = useState(() => matchColumns(file.header))
  const [chosen, setChosen] = useState<FunctionChoices>({})
  // Belongs to the exact rows it was made from. Every change to the map or the choices must clear
  // it, or invite would send rows that differ from those shown as checked.
  const [check, setCheck] = useState<PeopleCheck>()
  const { busy, step } = useStep()
  // Keeps the order and length of file.rows. The check's row numbers count from 1 in this list, so
  // row 4 is rows[3].
  const rows = file.rows.map(cells => personRow(cells, map, chosen))
  const isTooLong = rows.length > MOST_ROWS
  // A negative place means that no column was picked. Required columns in that state block the
  // check, while optional ones may stay that way.
  const missing = PEOPLE_CSV_COLUMNS.filter(({ key, required }) => required && map[key] < 0)

  const checkRows = () => step('check', async () => setCheck(await connectorsApi.peopleCheck(rows)))
  // Takes the check as an argument, so the rows sent are those of the check on screen. flatMap
  // drops refused rows and keeps the order of the others, which resultOf needs to find their
  // numbers again. A start day from the check replaces the one in the row; an empty one spreads to
  // nothing and leaves the row's own value.
  const invite = (checked: PeopleCheck) =>
    step('import', async () => {
      // each with the day that was shown: what tells the day from the month may stand in a row that isn't sent
      const sent = checked.rows.flatMap(({ row, ok, start }) =>
        ok ? [{ ...rows[row - 1], ...(start && { start }) }] : [],
      )
      // Whatever follows runs only if the import answered. A failure here leaves the check in
      // place, with no result handed on.
      const imported = await connectorsApi.peopleImport(sent)
      // Comes before the overview is fetched, so the result doesn't wait for it. The parent then
      // stops rendering this component, but the rest of the step still runs. A failed overview is
      // ignored on purpose: the people are already invited by then.
      onInvited(resultOf(imported, checked))
      if (imported.invited) toast.success(`${plural(imported.invited, 'person', 'people')} invited.`)
      await connectorsApi.overview().then(onOverview, () => {})
    })
  // The check decides which buttons show: without one, the button that checks; with one, the
  // checked rows and the invitation. Here check.ok is a number of rows, unlike the yes or no of
  // the same name on a single row, so 0 disables the invitation.
  return (
    <>
      {file.rows.some(cells => cells.some(hasLostLetters)) && (
        <NoteBox>
          Some letters were lost when this file was saved: they read “????”. In Excel, choose File › Save As ›
          “CSV UTF-8 (Comma delimited)”, and pick that file.
        </NoteBox>
      )}
      {isTooLong && (
        <NoteBox>
          This file has {rows.length} rows. Import up to {MOST_ROWS} at a time: split it and import the rest
          after.
        </NoteBox>
      )}
      <SheetSection
        title="Match the columns"
        info={`What they'll do must be one of: ${functions.join(', ')}. Dates: 2026-11-01 or 01/11/2026.`}
      >
        <div className="grid grid-cols-1 gap-4">
          {PEOPLE_CSV_COLUMNS.map(column => (
            <ColumnChoice
              key={column.key}
              column={column}
              file={file}
              value={map[column.key]}
              disabled={Boolean(busy)}
              onChange={place => {
                // The change and the clearing of the check go together, as they do for the
                // departments below.
                setMap({ ...map, [column.key]: place })
                setCheck(undefined)
              }}
            />
          ))}
        </div>
      </SheetSection>
      <MatchDepartments
        names={map.fn < 0 || isTooLong ? [] : file.rows.map(cells => cells[map.fn] ?? '')}
        functions={functions}
        chosen={chosen}
        disabled={Boolean(busy)}
        onChange={next => {
          setChosen(next)
          setCheck(undefined)
        }}
      />
      {missing.length > 0 && (
        <p className="text-compact text-warn">
          Pick the column for {missing.map(({ label }) => label).join(' and ')}.
        </p>
      )}
      {check ? (
        <CheckedRows check={check}>
          <Button disabled={Boolean(busy) || !check.ok} onClick={() => invite(check)}>
            {busy ? <Spinner /> : <Send />}
            {check.ok ? `Invite ${plural(check.ok, 'person', 'people')}` : 'Nothing to invite yet'}
          </Button>
          <Button variant="outline" disabled={Boolean(busy)} onClick={() => setCheck(undefined)}>
            Change columns
          </Button>
        </CheckedRows>
      ) : (
        <Button
          className="justify-self-start"
          disabled={Boolean(busy) || missing.length > 0 || isTooLong}
          onClick={checkRows}
        >
          {busy ? <Spinner /> : <Check />}
          Check {rows.length} {pluralWord(rows.length, 'row')}
        </Button>
      )}
    </>
  )
}

interface ColumnChoiceProps {
  column: (typeof PEOPLE_CSV_COLUMNS)[number]
  file: PeopleFile
  /**
   * A place in the header counted from 0, or a negative number for no column.
   */
  value: ColumnMap[keyof ColumnMap]
  disabled: boolean
  onChange(place: number): void
}

function ColumnChoice({ column, file, value, disabled, onChange }: ColumnChoiceProps) {
  const { key, label, required } = column
  // Looks at the first three rows only, so blank cells there mean fewer examples. With no column
  // picked, cells[-1] is undefined, everything is filtered out and the line of examples
  // disappears.
  const examples = file.rows
    .slice(0, 3)
    .map(cells => cells[value])
    .filter(Boolean)
  // The select deals in text, so the place goes in through String and comes back through Number,
  // with "-1" standing for no column. A header cell without text is named by its position: place 2
  // reads "Column 3".
  return (
    <div className="grid gap-x-4 gap-y-1.5 sm:grid-cols-[10rem_1fr]">
      <label htmlFor={`csv-${key}`} className="pt-2.5 font-medium text-compact max-sm:pt-0">
        {label}
        {required && <span className="text-bad"> *</span>}
      </label>
      <div className="min-w-0">
        <NativeSelect
          id={`csv-${key}`}
          aria-label={label}
          value={String(value)}
          disabled={disabled}
          className={required && value < 0 ? 'border-warn' : ''}
          onChange={place => onChange(Number(place))}
        >
          <option value="-1">{required ? 'Pick a column' : 'Not in this file'}</option>
          {file.header.map((cell, place) => (
            <option key={place} value={place}>
              {cell || `Column ${place + 1}`}
            </option>
          ))}
        </NativeSelect>
        {examples.length > 0 && (
          <p className="mt-1 truncate text-muted text-xs">e.g. {examples.join(', ')}</p>
        )}
      </div>
    </div>
  )
}
