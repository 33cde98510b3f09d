/*
 * Walks somebody through an import in three views: choosing a file, matching and checking it, and
 * seeing the result. Which view shows follows from two pieces of state, the file and the result,
 * with no separate step counter. ChooseFile hands over a file that has been read, MatchColumns
 * hands over the result, and starting again clears both.
 */
import { ArrowLeft, FileSpreadsheet } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ConnectorsOverview } from '../../../model/connectors/overview'
import type { PeopleCsvOverview, PeopleImportResult } from '../../../model/connectors/people-csv'
import { CSV_MARK } from '../../../model/csv'
import { pluralWord } from '../../../model/words'
import { downloadBlob } from '../../core/open-file'
import { Button } from '../../ui/button'
import { errorMessage } from '../../ui/form/error-message'
import { LinkButton } from '../../ui/form/link-button'
import { useFilePicker } from '../../ui/form/use-file-picker'
import { mergeClasses } from '../../ui/merge-classes'
import { useDropping } from '../../ui/use-dropping'
import { SheetSection } from '../kit/sheet-section'
import { StepList } from '../kit/step-list'
import { agoText } from '../times'
import { ImportResult } from './import-result'
import { MatchColumns } from './match-columns'
import { PEOPLE_CSV_TEMPLATE, type PeopleFile, readPeopleFile } from './people-file'

interface PeopleCsvImportProps extends PeopleCsvOverview {
  onOverview(overview: ConnectorsOverview): void
}

/** From a file to invited people: choose it, match its columns, check its rows, see what came of them. */
export function PeopleCsvImport({ people, onOverview }: PeopleCsvImportProps) {
  // Set only after readPeopleFile has succeeded, so the matching view can count on a header and at
  // least one row.
  const [file, setFile] = useState<PeopleFile>()
  const [result, setResult] = useState<PeopleImportResult>()
  // Both have to go. With the file left in place, "Import another file" would lead back to
  // matching the old one.
  const startAgain = () => {
    setFile(undefined)
    setResult(undefined)
  }

  // The result is looked at first because the file is still set when the result arrives. In the
  // other order the matching view would stay on screen after the invitations went out.
  if (result) return <ImportResult result={result} onAgain={startAgain} />
  if (!file) return <ChooseFile people={people} onFile={setFile} />
  // This view has a file but no result yet. "Another file" drops the column map, the choices and
  // the check as well, because they live inside MatchColumns and go when it unmounts.
  return (
    <div className="grid grid-cols-1 gap-6">
      <p className="flex min-w-0 items-center gap-2 text-compact text-muted">
        <Button variant="ghost" size="sm" className="-ml-3" onClick={startAgain}>
          <ArrowLeft />
          Another file
        </Button>
        <span className="truncate">
          · {file.name} · {file.rows.length} {pluralWord(file.rows.length, 'row')}
        </span>
      </p>
      <MatchColumns
        file={file}
        functions={people.options.functions}
        onOverview={onOverview}
        onInvited={setResult}
      />
    </div>
  )
}

function ChooseFile({ people, onFile }: PeopleCsvOverview & { onFile(file: PeopleFile): void }) {
  // The picker and the drop area share this, so both go through the same reading and the same
  // errors. The file may be undefined, for instance when something other than a file is dropped,
  // and then nothing happens.
  const take = (file?: File) => {
    // A refused file ends as a toast with the message from readPeopleFile. No state has changed by
    // then, so the view stays ready for another try.
    if (file) readPeopleFile(file).then(onFile, fault => toast.error(errorMessage(fault)))
  }
  // The list of types applies to the picker's dialog. readPeopleFile looks at the name and type
  // again, which also covers files that are dropped.
  const { pick, picker } = useFilePicker('.csv,text/csv', take)
  // Only the first of several dropped files is taken; the others are ignored without a message.
  const { isOver, on } = useDropping(([file]) => take(file))
  return (
    <>
      <SheetSection title="Set it up" tour="csv-steps">
        <StepList
          items={[
            <>
              Put one person per row with at least <b>Name</b>, <b>Email</b> and <b>What they'll do</b>{' '}
              (Sales, Operations…).
            </>,
            'Upload the file and check that each column landed in the right place.',
            'VexoKX checks every row first, then emails each person their joining link.',
          ]}
        />
      </SheetSection>
      <button
        {...on}
        type="button"
        data-tour="csv-file"
        onClick={pick}
        className={mergeClasses(
          'no-hit mt-6 flex w-full flex-col items-center gap-1 rounded-lg border border-line-strong border-dashed px-4 py-8 text-sm transition-colors hover:bg-hover',
          isOver && 'border-violet bg-violet-soft',
        )}
      >
        <FileSpreadsheet aria-hidden="true" className="mb-1 size-6 text-muted" />
        <span className="font-medium">Choose a CSV file</span>
        <span className="text-compact text-muted">or drop it here · up to 100 people at a time</span>
      </button>
      {picker}
      <p className="mt-3 flex flex-wrap items-center justify-between gap-x-4 gap-y-2 text-compact">
        <span data-tour="csv-template">
          <LinkButton onClick={downloadTemplate}>Download a template</LinkButton>
        </span>
        {people.lastImport && (
          <span className="text-muted">
            Last import {agoText(people.lastImport)} · {people.lastImportN} invited
          </span>
        )}
      </p>
    </>
  )
}

/**
 * CSV_MARK has to come first in the blob, ahead of the header line. The template is put together
 * in the browser, so no request is made for it.
 */
const downloadTemplate = () =>
  downloadBlob(
    'vexokx-people-template.csv',
    new Blob([CSV_MARK, PEOPLE_CSV_TEMPLATE], { type: 'text/csv;charset=utf-8' }),
  )
