/*
 * Lists the payroll months saved for one person, newest first, each with the tax taken and a
 * button that downloads its eTDS file. The months come from two yearly reads joined into one list.
 * A press on a month's name goes up to the parent through `onMonth`; a press on Download fetches
 * that month's file and hands it to the browser. The buttons share one busy step, so a second
 * download waits for the first.
 */
import { toast } from 'sonner'
import { monthLater, periodText, todayBd } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { fyStartMonth } from '../../../model/payroll/suggest-month-tds'
import { downloadFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { isTinValid } from '../salary/sheet-figures'

const MOST_SHOWN = 24

interface PersonEtdsFilesProps {
  id: string
  tin: string
  onMonth(month: string): void
}

/** One file for each month that was saved, of this income year and the last. */
export function PersonEtdsFiles({ id, tin, onMonth }: PersonEtdsFilesProps) {
  const { busy, step } = useStep()
  const { data, error, reload } = useLoaded(async () => {
    // The year is picked by last month, not today: in July 2026 that is June 2026, so the two
    // years read begin in July 2025 and July 2024.
    const july = fyStartMonth(monthLater(todayBd(), -1))
    const years = await Promise.all(
      [july, monthLater(july, -12)].map(year => rpc('legacy:apiPayYear', year, id)),
    )
    // `flatMap` makes a new array, so sorting in place leaves the answers alone. The cut comes
    // after the sort, so it is the oldest months that fall away.
    return years
      .flatMap(({ rows }) => rows)
      .sort((one, other) => other.m.localeCompare(one.m))
      .slice(0, MOST_SHOWN)
  }, [id])
  if (!data) return <NotLoaded error={error} retry={reload} rows={3} compact />
  if (!data.length)
    return (
      <p className="text-muted text-sm">
        No month saved for them yet. Their eTDS file appears here as soon as a month with them is saved.
      </p>
    )
  // The month names the step, which is how `busy === m` finds the row that shows "Making…".
  const download = (month: string) =>
    step(
      month,
      async () => {
        const file = await rpc('legacy:apiPayEtds', id, month)
        downloadFileData(file)
        toast.success(`Downloaded ${file.name}.`)
      },
      'Not downloaded',
    )
  return (
    <>
      {!isTinValid(tin) && (
        <p className="mb-2 text-bad text-compact">Add their 12-digit TIN and save to download.</p>
      )}
      <ul className="max-h-72 divide-y divide-line overflow-y-auto rounded-lg border border-line">
        {data.map(({ m, tax }) => (
          <li key={m} className="flex items-center gap-3 py-1.5 pr-2 pl-4 text-sm">
            <LinkButton onClick={() => onMonth(m)}>{periodText(m)}</LinkButton>
            <span className="num min-w-0 grow text-muted">
              {tax ? `TDS ${formatTaka(tax)}` : 'No TDS, declared at ৳0'}
            </span>
            <Button
              size="sm"
              variant="ghost"
              aria-label={`Download the eTDS file for ${periodText(m)}`}
              disabled={busy !== '' || !isTinValid(tin)}
              onClick={() => download(m)}
            >
              {busy === m ? 'Making…' : 'Download'}
            </Button>
          </li>
        ))}
      </ul>
    </>
  )
}
