/*
 * Shows a money figure in a sheet and lets the reader walk down from it: first the total split
 * into rows, then the journal lines behind one row or the whole figure, then the entry a line
 * belongs to. The sheet's state decides the level: with no lines chosen it renders the breakdown,
 * and pressing a row hands over that row's own spec to list. Both levels load over rpc when they
 * mount. The entry opens from within the same sheet, so closing it leaves the loaded lines in
 * place.
 */
import { ArrowLeft, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import type { DrillBy, DrillPage, DrillSpec } from '../../../model/money/drill'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { useBackLayer } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { ChoicePills } from '../../ui/form/choice-pills'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { useStep } from '../../ui/form/use-saving'
import { NotLoaded } from '../../ui/not-loaded'
import { EntrySheet } from '../entry/entry-sheet'
import { MoneyAmount } from '../kit/money-amount'

export interface DrillStart {
  title: string
  /**
   * Sent to the server as it is. Its label stays as the sheet's description on both levels, while
   * the title changes.
   */
  spec: DrillSpec
  /**
   * The split to begin with; left out, the breakdown begins by account. The lines level doesn't
   * read it.
   */
  by?: DrillBy
}

interface DrillSheetProps {
  /** nothing while it's closed */
  start: DrillStart | undefined
  onClose(): void
}

/** From a figure to what it adds up, and on to each entry. */
export const DrillSheet = ({ start, onClose }: DrillSheetProps) => (
  <DialogFor value={start}>
    {(shown, open) => <Levels key={JSON.stringify(shown)} start={shown} open={open} onClose={onClose} />}
  </DialogFor>
)

/**
 * DrillSheet keys this by the whole start as JSON, so a different figure mounts it afresh and no
 * chosen lines, entry or loaded pages carry over from the last one.
 */
function Levels({ start, open, onClose }: { start: DrillStart; open: boolean; onClose(): void }) {
  // Undefined means that the breakdown is showing; a value means that its lines are, under its
  // title.
  const [lines, setLines] = useState<DrillStart>()
  const [entry, setEntry] = useState<string>()
  // Registered only while the sheet is open on the lines level, and does the same as the button in
  // the head: clears the lines, which brings the breakdown back.
  useBackLayer(open && Boolean(lines), () => setLines(undefined))
  return (
    <PanelSheet
      open={open}
      onClose={onClose}
      title={lines?.title ?? start.title}
      desc={start.spec.label}
      head={
        lines && (
          <Button variant="ghost" size="sm" className="-ml-2 mb-1" onClick={() => setLines(undefined)}>
            <ArrowLeft />
            {start.title}
          </Button>
        )
      }
    >
      <div data-vexo-money="" className="pt-5">
        {lines ? (
          <DrillLines spec={lines.spec} onEntry={setEntry} />
        ) : (
          <DrillBreakdown start={start} onLines={setLines} />
        )}
      </div>
      <EntrySheet id={entry} onClose={() => setEntry(undefined)} />
    </PanelSheet>
  )
}

/**
 * In the order the pills appear. The const assertion keeps the keys as literals, so a picked one
 * fits DrillBy.
 */
const SPLITS = [
  ['account', 'Account'],
  ['party', 'Who'],
  ['month', 'Month'],
] as const

function DrillBreakdown({ start, onLines }: { start: DrillStart; onLines(lines: DrillStart): void }) {
  const { spec } = start
  // Start gives only the first value. This component unmounts while lines are showing, so coming
  // back begins from start.by again: begun by party and switched to month, it returns by party.
  const [by, setBy] = useState<DrillBy>(start.by ?? 'account')
  // Loads again when the split changes. The spec can be left out of the dependencies because a
  // different start remounts the whole sheet body.
  const { data, error, reload } = useLoaded(() => rpc('acc.drill.summary', spec, by), [by])
  return (
    <div className="grid grid-cols-1 gap-4">
      <ChoicePills label="Split by" size="sm" items={SPLITS} value={by} onChange={setBy} />
      {!data && <NotLoaded error={error} retry={reload} rows={5} compact />}
      {data && (
        <>
          <MoneyAmount p={data.total_p} strong className="text-3xl" />
          <ul className="divide-y divide-line rounded-lg border border-line">
            {data.rows.map(({ key, label, n, value_p, drill }) => (
              <li key={key}>
                <button
                  type="button"
                  onClick={() => onLines({ title: label, spec: drill })}
                  className="flex w-full items-center gap-3 px-4 py-3 text-left text-sm hover:bg-hover"
                >
                  <span className="min-w-0 grow">
                    <span className="line-clamp-2">{label}</span>
                    <span className="block text-compact text-muted">{plural(n, 'line')}</span>
                  </span>
                  <MoneyAmount p={value_p} />
                  <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
                </button>
              </li>
            ))}
            {!data.rows.length && <li className="px-4 py-3 text-muted text-sm">Nothing posted here.</li>}
          </ul>
          {data.rows.length > 0 && (
            <Button variant="outline" onClick={() => onLines({ title: 'All lines', spec })}>
              See every line
            </Button>
          )}
        </>
      )}
    </div>
  )
}

function DrillLines({ spec, onEntry }: { spec: DrillSpec; onEntry(id: string): void }) {
  // A null cursor asks for the first page. The empty dependencies hold because another spec can
  // only be reached through the breakdown, which unmounts this list.
  const { data: first, error, reload } = useLoaded(() => rpc('acc.drill.page', spec, null), [])
  // Pages after the first, in the order they were fetched. The total and the count are read from
  // the first page alone.
  const [older, setOlder] = useState<DrillPage[]>([])
  const { busy, step } = useStep()
  // Has to stay below the hooks, which must run in the same order on every render.
  if (!first) return <NotLoaded error={error} retry={reload} rows={6} compact />
  const pages = [first, ...older]
  const lines = pages.flatMap(page => page.lines)
  // The cursor of the last page fetched; the button goes when it is empty. With 50 lines on the
  // first page and 20 on the next, the text says 70 of the first page's count.
  const next = pages.at(-1)?.next
  // Adds to the pages seen at the click, which is why the button is disabled while busy: two
  // overlapping runs would each extend the same list and one page would be lost. If the call
  // fails, the list and cursor stay as they were, so another press asks for the same page.
  const more = () =>
    step('more', async () => setOlder([...older, await rpc('acc.drill.page', spec, next ?? null)]))
  return (
    <div className="grid grid-cols-1 gap-4">
      <div>
        <MoneyAmount p={first.total_p} strong className="text-3xl" />
        <p className="text-compact text-muted">
          Showing {lines.length} of {first.count}
        </p>
      </div>
      <ul className="divide-y divide-line rounded-lg border border-line">
        {lines.map(({ journal_id, line_no, party, text, entry_date, no, account, value_p }) => (
          <li key={`${journal_id}:${line_no}`}>
            <button
              type="button"
              onClick={() => onEntry(journal_id)}
              className="flex w-full items-center gap-3 px-4 py-2.5 text-left text-sm hover:bg-hover"
            >
              <span className="min-w-0 grow">
                <span className="block truncate">{party || text || account}</span>
                <span className="block truncate text-compact text-muted">
                  {[shortDate(entry_date), no, account].join(' · ')}
                </span>
              </span>
              <MoneyAmount p={value_p} decimals={2} />
            </button>
          </li>
        ))}
      </ul>
      {next && (
        <Button variant="outline" disabled={Boolean(busy)} onClick={more}>
          {busy ? 'Loading…' : 'Show more'}
        </Button>
      )}
    </div>
  )
}
