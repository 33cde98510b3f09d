/*
 * Lists the voided runs of a month, each folded to its reason, who voided it and when, and opening
 * to the struck-through lines it held. The data arrives complete through `voids`, so opening a run
 * loads nothing. The only state is which run is open, and everything here is for reading: no line
 * can be changed or brought back.
 */
import { useState } from 'react'
import { dayOfMoment, shortDate } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import type { VoidedRun } from '../../../model/payroll/payroll-run'
import { plural, pluralWord } from '../../../model/words'
import { Badge } from '../../ui/badge'

/** Lines that were saved by mistake: kept, and counted nowhere. */
export function VoidedRunsList({ voids }: { voids: VoidedRun[] }) {
  // Holds a run number rather than a flag per row, so opening run 2 closes run 1, and undefined
  // means that all are closed. The number is also the React key, so it has to be unique within the
  // list.
  const [opened, setOpened] = useState<number>()
  return (
    <section aria-label="Voided runs" className="mt-8">
      <h3 className="mb-2 text-compact text-muted">
        Voided {pluralWord(voids.length, 'run')} · kept for the record, counted nowhere
      </h3>
      <ul className="divide-y divide-line overflow-clip rounded-lg border border-line">
        {voids.map(({ run, reason, by, at, lines }) => {
          // Drives the button's `aria-expanded`, the Show or Hide word and the list of lines
          // together, so they can't disagree. Clicking the open run sets undefined, which folds it
          // again.
          const isOpen = opened === run
          return (
            <li key={run}>
              <button
                type="button"
                aria-expanded={isOpen}
                onClick={() => setOpened(isOpen ? undefined : run)}
                className="no-hit flex w-full items-center gap-3 px-4 py-3 text-left text-sm hover:bg-hover"
              >
                <Badge tone="bad">Void</Badge>
                <span className="min-w-0 grow">
                  <span className="block">
                    Run {run}: “{reason}”
                  </span>
                  <span className="block text-compact text-muted">
                    By {by || 'someone'} on {shortDate(dayOfMoment(at))} · {plural(lines.length, 'line')}
                  </span>
                </span>
                <span className="text-compact text-muted">{isOpen ? 'Hide' : 'Show'}</span>
              </button>
              {isOpen && (
                <ul className="num border-line border-t px-4 py-2 text-compact text-muted line-through">
                  {lines.map(({ name, total, tax }, place) => (
                    <li key={place} className="flex justify-between gap-3 py-1">
                      <span>{name}</span>
                      <span>
                        {formatTaka(total)} · TDS {formatTaka(tax)}
                      </span>
                    </li>
                  ))}
                </ul>
              )}
            </li>
          )
        })}
      </ul>
    </section>
  )
}
