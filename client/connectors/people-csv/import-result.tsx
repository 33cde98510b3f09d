/*
 * Shows how an import ended and puts the server's answer back into the file's own row numbers.
 * MatchColumns calls resultOf with the import's answer and the earlier check, PeopleCsvImport
 * keeps what comes back, and ImportResult draws it. Rows refused by the check and rows that failed
 * during the import end up in one list, so both are shown the same way.
 */
import type { PeopleCheck, PeopleImportResult } from '../../../model/connectors/people-csv'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'

interface ImportResultProps {
  result: PeopleImportResult
  onAgain(): void
}

export function ImportResult({ result: { invited, results }, onAgain }: ImportResultProps) {
  // With nothing skipped the list is left out, and only the count and the button remain.
  const skipped = results.filter(({ ok }) => !ok)
  return (
    <div className="grid grid-cols-1 justify-items-start gap-5">
      <div role="status" className="w-full rounded-lg bg-good-soft p-4">
        <p className="font-medium text-good">{plural(invited, 'person', 'people')} invited</p>
        <p className="mt-1 text-compact">
          Each one got an email to join. You'll see them in People › Joining as they fill in their details.
        </p>
      </div>
      {skipped.length > 0 && (
        <ul className="w-full divide-y divide-line rounded-md border border-line text-compact">
          {skipped.map(({ row, name, error }) => (
            <li key={row} className="wrap-anywhere px-3 py-2">
              <span className="font-medium">
                Row {row} {name || 'No name'}
              </span>{' '}
              · {error}
            </li>
          ))}
        </ul>
      )}
      <Button variant="outline" onClick={onAgain}>
        Import another file
      </Button>
    </div>
  )
}

/** What came of the whole file, in its own numbers: only rows that were checked as right had been sent. */
export function resultOf({ invited, results }: PeopleImportResult, check: PeopleCheck): PeopleImportResult {
  // The import numbers rows by their place among those sent, starting at 1. If rows 1 and 3 passed
  // the check and row 2 didn't, the import's row 2 is sent[1], which is row 3 of the file. This
  // holds only while the filter and order here match what MatchColumns sends.
  const sent = check.rows.filter(({ ok }) => ok)
  const skipped = check.rows.filter(({ ok }) => !ok)
  const numbered = results.map(result => ({ ...result, row: sent[result.row - 1]?.row ?? result.row }))
  return { invited, results: [...numbered, ...skipped].sort((one, other) => one.row - other.row) }
}
