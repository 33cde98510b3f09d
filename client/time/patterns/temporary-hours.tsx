/*
 * Lists the board's current temporary rules with their pattern, dates and state. Each rule is
 * joined to its pattern by id while drawing, and EndRuleMenu appears on those that may be ended.
 * Adding is up to the parent: onAdd opens whatever it likes, and leaving it out removes the
 * button.
 */
import { Plus } from 'lucide-react'
import { weekdayDate } from '../../../model/dates'
import { patternSummary } from '../../../model/time/pattern-words'
import { onClock } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { Card } from '../../ui/layout'
import { ArrangementIcon } from './arrangement-icon'
import type { PatternsBoard } from './board'
import { EndRuleMenu } from './end-rule-menu'

interface TemporaryHoursProps {
  board: PatternsBoard
  /**
   * Its absence also decides whether an empty section is shown at all.
   */
  onAdd?(): void
  onChanged(): void
}

/** Hours between two dates, which leave everybody's own pattern alone. */
export function TemporaryHours({ board, onAdd, onChanged }: TemporaryHoursProps) {
  const { patterns, today, weekStart, names } = board
  // The function is passed bare, so it runs without the board as its this and gets the index and
  // the array as further arguments.
  const rules = board.rules.filter(board.isCurrent)
  // With nothing to list and nothing to add the heading would stand alone, so the whole section
  // goes. Someone who can add still sees it, with the text about none being planned.
  if (!rules.length && !onAdd) return null
  return (
    <section>
      <div className="mb-3 flex items-center justify-between gap-4">
        <h3 className="font-semibold text-base">Temporary hours</h3>
        {onAdd && (
          <Button variant="outline" size="sm" onClick={onAdd}>
            <Plus />
            Add temporary hours
          </Button>
        )}
      </div>
      {rules.length === 0 && (
        <p className="text-muted text-sm">
          None planned. Ramadan office hours, or a busy season, can run between two dates without touching
          anyone's own pattern.
        </p>
      )}
      {rules.length > 0 && (
        <Card>
          <ul>
            {rules.map(rule => {
              // Undefined when the board no longer lists the pattern. The row then stays, with a
              // general name and its dates, but without icon and summary.
              const pattern = patterns.find(({ id }) => id === rule.patternId)
              // Looks at the start alone, so a rule that begins today is already in force. Which
              // rules are listed at all was settled by board.isCurrent above.
              const isInForce = rule.from <= today
              return (
                <li
                  key={rule.id}
                  className="flex items-center gap-3 border-line border-t px-4 py-3 text-sm first:border-t-0"
                >
                  {pattern && <ArrangementIcon of={pattern.body} />}
                  <span className="min-w-0 grow">
                    <span className="font-medium">{pattern?.name ?? 'An archived pattern'}</span>{' '}
                    <span className={isInForce ? 'text-compact text-good' : 'text-compact text-muted'}>
                      {isInForce ? 'In force' : 'Upcoming'}
                    </span>
                    <span className="block text-compact text-muted">
                      {pattern && onClock(patternSummary(pattern.body, weekStart, names))}
                    </span>
                    <span className="num block text-compact text-muted">
                      {weekdayDate(rule.from)} to {weekdayDate(rule.to ?? '')} · {rule.label}
                    </span>
                  </span>
                  {rule.canEnd && <EndRuleMenu rule={rule} today={today} onChanged={onChanged} />}
                </li>
              )
            })}
          </ul>
        </Card>
      )}
    </section>
  )
}
