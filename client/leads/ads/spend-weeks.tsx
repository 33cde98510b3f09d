/*
 * Lists the weeks with a bar for how each compares with the costliest one in view, and opens a
 * week to show its lines. The list holds only which week is open; removing a line is passed up
 * through onRemove, and the change comes back as new weeks. Lines with a from value are marked as
 * coming from Meta and cannot be removed here.
 */
import { ChevronDown, X } from 'lucide-react'
import { useState } from 'react'
import type { AdSpendLine } from '../../../model/leads/ad-spend'
import type { WorkWeek } from '../../../model/leads/work-week'
import { formatTaka } from '../../../model/money-text'
import { Badge } from '../../ui/badge'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Collapse } from '../../ui/motion'
import { ICON_BUTTON } from '../../ui/toolbar'
import { type SpendWeek, weekSpan } from './spend-figures'

interface SpendWeeksProps {
  weeks: SpendWeek[]
  workWeek: WorkWeek
  /**
   * Left out for people who may not write; the lines then have neither the button nor the space
   * kept for it.
   */
  onRemove?: (line: AdSpendLine) => void
}

/** Week by week; one at a time opens to show its lines. */
export function SpendWeeks({ weeks, workWeek, onRemove }: SpendWeeksProps) {
  // Holds the first day of the open week, so opening one closes another. The empty string matches
  // no week, and so all start closed.
  const [opened, setOpened] = useState('')
  // The floor of 1 keeps the bars from dividing by zero when every total is 0. Against a most of
  // 20,000, a week of 5,000 gets a bar of 25%, and one of 100 gets 2% instead of 0.5%, so that it
  // can still be seen.
  const most = Math.max(1, ...weeks.map(({ total }) => total))
  return (
    <Card tour="ads-list">
      {weeks.map(({ week, lines, total }) => {
        const isOpen = week === opened
        return (
          <div key={week} className="border-line border-t first:border-t-0">
            <button
              type="button"
              aria-expanded={isOpen}
              onClick={() => setOpened(isOpen ? '' : week)}
              className="no-hit flex w-full items-center gap-4 px-4 py-3 text-left text-sm transition-colors hover:bg-hover"
            >
              <span className="num grow font-medium sm:w-36 sm:grow-0">{weekSpan(week, workWeek)}</span>
              <span aria-hidden="true" className="h-2 grow rounded-full max-sm:hidden">
                <span
                  className="block h-full rounded-full bg-violet"
                  style={{ width: `${Math.max(2, (total / most) * 100)}%` }}
                />
              </span>
              <span className="num shrink-0 text-right sm:w-24">{formatTaka(total)}</span>
              <ChevronDown
                aria-hidden="true"
                className={mergeClasses(
                  'size-4 shrink-0 text-faint transition-transform',
                  isOpen && 'rotate-180',
                )}
              />
            </button>
            <Collapse open={isOpen}>
              <ul className="px-4 pb-2">
                {lines.map(line => (
                  <SpendLine key={line.row} line={line} {...(onRemove && { onRemove })} />
                ))}
              </ul>
            </Collapse>
          </div>
        )
      })}
    </Card>
  )
}

function SpendLine({ line, onRemove }: { line: AdSpendLine } & Pick<SpendWeeksProps, 'onRemove'>) {
  // from decides two things below: the badge in place of the person's name, and the missing remove
  // button. The button's narrow column stays even then, so the amounts of all lines keep to one
  // edge.
  const { source, adform, by, from, spend } = line
  return (
    <li className="flex min-h-10 items-center gap-3 border-line border-t py-1 text-sm">
      <span className="min-w-0 grow break-words">
        <span className="font-medium">{source}</span>
        {adform && ` · ${adform}`}
      </span>
      {from ? (
        <Badge tone="info">From Meta</Badge>
      ) : (
        <span className="shrink-0 text-compact text-muted max-sm:hidden">{by}</span>
      )}
      <span className="num shrink-0">{formatTaka(spend)}</span>
      {onRemove && (
        <span className="w-9 shrink-0">
          {!from && (
            <button
              type="button"
              aria-label={`Remove ${source}`}
              onClick={() => onRemove(line)}
              className={ICON_BUTTON}
            >
              <X aria-hidden="true" />
            </button>
          )}
        </span>
      )}
    </li>
  )
}
