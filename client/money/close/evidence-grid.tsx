/*
 * Loads a map of accounts and months and draws it as a table whose cells are coloured by how far
 * each account's month is backed by evidence. The load feeds three things: the count above the
 * table, the table itself and the legend below it. Squares that lack evidence are buttons and the
 * rest are plain images, and one shared test decides both that split and the count. Tapping a
 * button stores its account and month as the open square, which the month sheet then shows until
 * closing it clears the value again.
 */
import { useLayoutEffect, useRef, useState } from 'react'
import { monthAbbr, periodText } from '../../../model/dates'
import {
  EVIDENCE_STATES,
  type EvidenceMap,
  type EvidenceSquare,
  type EvidenceState,
  lacksEvidence,
} from '../../../model/money/evidence'
import { sumOf } from '../../../model/numbers'
import { plural, pluralWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { mergeClasses } from '../../ui/merge-classes'
import { Skeleton } from '../../ui/skeletons'
import { EvidenceMonthSheet, type Square } from './evidence-month-sheet'

/**
 * Keyed by EvidenceState, so a state added to the model fails type checking until it has a colour
 * here. The squares and the legend both read this map, which keeps the legend true to the table.
 */
const COLOURS: Record<EvidenceState, string> = {
  statement: 'bg-[#1f9d47] text-white',
  documents: 'bg-[#62bb76] text-white',
  explained: 'bg-[#5b8def] text-white',
  partial: 'bg-[#e5a22e] text-[#241700]',
  missing: 'bg-[#e0574c] text-[#2a0500]',
  quiet: 'bg-surface',
}

/** One square for each account and month, as green as its papers are complete. */
export function EvidenceGrid({ current }: { current?: string }) {
  const { data, error } = useLoaded(() => rpc('acc.evidence.grid.get'), [], { seenAs: 'money:evidence' })
  const [open, setOpen] = useState<Square>()
  // The skeleton shows only while there is neither data nor an error; once a load has failed,
  // control goes on to the next check.
  if (!data && !error) return <Skeleton className="mb-10 h-96 w-full rounded-lg" />
  // A failed load without data ends here too, so the whole section disappears, just as it does for
  // a map with no accounts or no months.
  if (!data?.rows.length || !data.months.length) return null
  const squares = data.rows.flatMap(({ cells }) => cells)
  const lacking = squares.filter(({ s }) => lacksEvidence(s)).length
  return (
    <section data-tour="close-evidence" aria-label="Evidence by account and month" className="mb-10">
      <h2 className="font-semibold text-base">Evidence, month by month</h2>
      <p className="mt-1 mb-3 text-muted text-sm">
        {lacking
          ? `${lacking} ${pluralWord(lacking, 'square needs', 'squares need')} evidence (one square is one account in one month). Tap a red or amber square to add what's missing.`
          : 'Every month with money moving has its evidence.'}
      </p>
      <Grid map={data} current={current} onOpen={setOpen} />
      <Legend squares={squares} />
      <EvidenceMonthSheet square={open} onClose={() => setOpen(undefined)} />
    </section>
  )
}

interface GridProps {
  map: EvidenceMap
  /**
   * Written like the entries of map.months, for example 2026-11, because the two are compared as
   * strings. With undefined no column is marked.
   */
  current: string | undefined
  onOpen(square: Square): void
}

function Grid({ map: { months, rows }, current, onOpen }: GridProps) {
  const scroller = useRef<HTMLDivElement>(null)
  // A layout effect moves the scroller before the browser paints, so the table doesn't first
  // appear at its oldest month and then jump. The browser clamps scrollLeft to the furthest
  // position it can reach. Since only the number of months is watched, fresh data with the same
  // number leaves the reader's scroll position alone.
  useLayoutEffect(() => {
    const box = scroller.current
    // the newest month stands at the right end
    if (box && months.length) box.scrollLeft = box.scrollWidth
  }, [months.length])
  // The year stands over the first column and over each January: for 2026-11 to 2027-02 it reads
  // 2026 over November and 2027 over January, with nothing over the other two.
  return (
    <div ref={scroller} className="quiet-scroll overflow-x-auto rounded-lg border border-line bg-card p-3">
      <table className="border-separate border-spacing-1 text-sm">
        <thead>
          <tr>
            <th className="sticky left-0 bg-card">
              <span className="sr-only">Account</span>
            </th>
            {months.map((month, place) => (
              <th key={month} scope="col" className="min-w-9 text-center align-bottom font-normal text-2xs">
                {(!place || month.endsWith('-01')) && (
                  <span className="num block text-faint">{month.slice(0, 4)}</span>
                )}
                <span
                  className={mergeClasses(
                    'inline-block rounded-sm px-1 text-muted',
                    month === current && 'bg-foreground text-background',
                  )}
                >
                  {monthAbbr(month)}
                </span>
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map(({ id, name, cells }) => (
            <tr key={id}>
              <th
                scope="row"
                title={name}
                className="sticky left-0 max-w-36 truncate bg-card pr-3 text-left font-normal sm:max-w-56"
              >
                {name}
              </th>
              {cells.map((square, place) => {
                // Cells carry no month of their own and are matched to the header by position, so
                // cells[3] belongs to months[3]. The two lists must keep the same order and
                // length.
                const month = months[place] ?? ''
                return (
                  <td
                    key={month}
                    className="vkx-fade-in p-0"
                    style={{ animationDelay: `${place * 28}ms`, animationFillMode: 'backwards' }}
                  >
                    <SquareOf
                      square={square}
                      label={`${name} · ${periodText(month)}: ${wordsOf(square)}`}
                      isCurrent={month === current}
                      onOpen={() => onOpen({ place: id, month })}
                    />
                  </td>
                )
              })}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  )
}

interface SquareProps {
  square: EvidenceSquare
  label: string
  isCurrent: boolean
  onOpen(): void
}

function SquareOf({ square: { s, missing }, label, isCurrent, onOpen }: SquareProps) {
  const look = mergeClasses(
    'no-hit num grid h-8 w-full place-items-center rounded-sm font-medium text-2xs',
    COLOURS[s],
    isCurrent && 'ring-2 ring-line-strong',
  )
  // The number is hidden from screen readers because the label already tells the whole story in
  // words. A square that lacks nothing has no action, so it is an image with a name instead of a
  // button.
  return lacksEvidence(s) ? (
    <button type="button" title={label} className={look} onClick={onOpen}>
      <span className="sr-only">{label}</span>
      <span aria-hidden="true">{missing}</span>
    </button>
  ) : (
    <span role="img" title={label} aria-label={label} className={look} />
  )
}

/**
 * With no entries only the state's own words are given. With n = 5 and missing = 2 the words are
 * followed by the 5 entries and the 2 without evidence; with missing = 0 that last part drops out.
 */
function wordsOf({ s, n, missing }: EvidenceSquare) {
  if (!n) return EVIDENCE_STATES[s]
  return `${EVIDENCE_STATES[s]} (${plural(n, 'entry', 'entries')}${missing ? `, ${missing} without evidence` : ''})`
}

function Legend({ squares }: { squares: EvidenceSquare[] }) {
  const total = sumOf(squares, ({ missing }) => missing)
  return (
    <div className="mt-3 flex flex-wrap gap-x-4 gap-y-1 text-compact text-muted">
      {(Object.keys(EVIDENCE_STATES) as EvidenceState[]).map(state => {
        // The legend follows the key order of EVIDENCE_STATES and skips a state that no square
        // has. Comparing with zero matters, since React would print a bare 0.
        const count = squares.filter(({ s }) => s === state).length
        return (
          count > 0 && (
            <span key={state} className="flex items-center gap-1.5">
              <span
                aria-hidden="true"
                className={mergeClasses('size-3 rounded-xs border border-line', COLOURS[state])}
              />
              {EVIDENCE_STATES[state]} <span className="num">{count}</span>
            </span>
          )
        )
      })}
      {total > 0 && (
        <span className="basis-full">
          Numbers on squares are payments still without evidence, {total} in all.
        </span>
      )}
    </div>
  )
}
