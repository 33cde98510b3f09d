/*
 * RuleList folds the rules of single persons into one row and gives each other rule a numbered row
 * of its own. Nothing is sorted here, so the order of board.rules is the order on screen. For each
 * numbered row mover works out which way the rule can go, sends the new order of its group to the
 * service and then calls onChanged. RuleRow only draws what it is handed.
 */
import { ArrowDown, ArrowUp, ChevronRight, Sparkles } from 'lucide-react'
import { useState } from 'react'
import { weekdayDate } from '../../../model/dates'
import { SCOPE_LABELS } from '../../../model/time/work-pattern'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { useStep } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { ICON_BUTTON } from '../../ui/toolbar'
import type { BoardRule, PatternsBoard } from './board'
import { EndRuleMenu } from './end-rule-menu'
import { ALL, TEMPORARY } from './pattern-filters'

interface RuleListProps {
  board: PatternsBoard
  /** a scope, the temporary ones, or all */
  kind: string
  onChanged(): void
}

/** Which rule gives whom which pattern, in the order in which they are tried. */
export function RuleList({ board, kind, onChanged }: RuleListProps) {
  const { rules, canRules } = board
  const [unfolded, setUnfolded] = useState(false)
  const { busy, step } = useStep()

  // The temporary kind cuts across scopes and takes whatever has an end date. A scope as kind
  // keeps the temporary rules of that scope too.
  const shown = rules.filter(
    ({ scope, to }) => kind === ALL || (kind === TEMPORARY ? Boolean(to) : scope === kind),
  )
  // All personal rules share the number 1, so the others count from 2 when there are any. With
  // four personal rules and two others, the rows read 1, 2 and 3.
  const personal = shown.filter(({ scope }) => scope === 'person')
  const others = shown.filter(({ scope }) => scope !== 'person')

  /** Rules of a scope that are tried one after the other. */
  const groupOf = (rule: BoardRule) =>
    rules.filter(({ scope, to }) => scope === rule.scope && Boolean(to) === Boolean(rule.to))
  // Two kinds of "can't move" come out of this: undefined means the row has no arrows at all,
  // while an object with up or down undefined means that arrow is there but disabled.
  const mover = (rule: BoardRule) => {
    // Taken from all rules, not from the shown ones, so the ids sent cover the whole group even
    // while a filter is on. The filters keep the same objects, which is why indexOf finds the rule
    // by identity.
    const group = groupOf(rule)
    const place = group.indexOf(rule)
    if (!canRules || rule.scope === 'company' || group.length < 2) return undefined
    // Takes the rule out and puts it back one place along. With ids a, b, c and b at place 1, up
    // leaves a, c and inserts at 0, giving b, a, c; down inserts at 2, giving a, c, b.
    const move = (by: 1 | -1) => {
      const ids = group.map(({ id }) => id)
      ids.splice(place, 1)
      ids.splice(place + by, 0, rule.id)
      // The list isn't reordered locally. onChanged runs only after the call has succeeded, and a
      // failed call leaves the rows in the order the board has.
      void step(rule.id, async () => {
        await rpc('time.patterns.rules.order', ids)
        onChanged()
      })
    }
    // The first rule of a group can't go up and the last can't go down, so a rule never leaves its
    // group. While a step is busy both are off, which keeps a second order from being built on the
    // old one.
    return {
      up: place > 0 && !busy ? () => move(-1) : undefined,
      down: place < group.length - 1 && !busy ? () => move(1) : undefined,
    }
  }

  return (
    <>
      <p className="mb-4 flex items-start gap-2 text-compact text-muted">
        <Sparkles className="mt-0.5 size-4 shrink-0 text-violet-ink" aria-hidden="true" />
        First match wins, from the top. Temporary hours come before every group rule; a person's own pattern
        beats them all.
      </p>
      {shown.length === 0 && <p className="text-muted text-sm">No rules of this kind.</p>}
      {shown.length > 0 && (
        <Card>
          <ol>
            {personal.length > 0 && (
              <li className="border-line border-t first:border-t-0">
                <button
                  type="button"
                  aria-expanded={unfolded}
                  onClick={() => setUnfolded(!unfolded)}
                  className="no-hit flex w-full items-center gap-3 px-4 py-3 text-left text-sm transition-colors hover:bg-hover"
                >
                  <span className="num w-5 text-muted">1</span>
                  <span className={SCOPE_COLUMN}>
                    <Badge>Person</Badge>
                  </span>
                  {plural(personal.length, 'person has', 'people have')} their own pattern
                  <ChevronRight
                    className={mergeClasses(
                      'ml-auto size-4 text-muted transition-transform',
                      unfolded && 'rotate-90',
                    )}
                    aria-hidden="true"
                  />
                </button>
                {unfolded && (
                  <ul>
                    {personal.map(rule => (
                      <RuleRow key={rule.id} board={board} rule={rule} onChanged={onChanged} indented />
                    ))}
                  </ul>
                )}
              </li>
            )}
            {others.map((rule, place) => (
              <RuleRow
                key={rule.id}
                board={board}
                rule={rule}
                number={place + (personal.length ? 2 : 1)}
                move={mover(rule)}
                onChanged={onChanged}
              />
            ))}
          </ol>
        </Card>
      )}
    </>
  )
}

/** names of rules stand under each other, whatever each is for */
const SCOPE_COLUMN = '@lg:w-28'

interface RuleRowProps extends Omit<RuleListProps, 'kind'> {
  rule: BoardRule
  number?: number
  /**
   * Left out, the row has no arrows; a direction left out disables its arrow.
   */
  move?: { up?: () => void; down?: () => void }
  indented?: boolean
}

/**
 * Serves both lists: an indented row shows the person's avatar and has neither number nor arrows,
 * while a numbered one shows a scope badge, which reads Temporary as soon as the rule has an end.
 */
function RuleRow({ board, rule, number, move, indented = false, onChanged }: RuleRowProps) {
  // This key is a field of the rule that seeds the avatar, not React's key, which a component
  // can't read from its props.
  const { scope, key, label, patternId, people, byName, canEnd, to } = rule
  return (
    <li
      className={mergeClasses(
        'flex flex-wrap items-center gap-x-3 gap-y-1 border-line border-t px-4 py-3 text-sm first:border-t-0',
        indented && 'pl-12',
      )}
    >
      {number && <span className="num w-5 text-muted">{number}</span>}
      {indented ? (
        <Avatar id={key} name={label} size={26} />
      ) : (
        <span className={SCOPE_COLUMN}>
          <Badge tone={to ? 'info' : 'neutral'}>{to ? 'Temporary' : SCOPE_LABELS[scope]}</Badge>
        </span>
      )}
      <span className="min-w-0 grow basis-56 @max-lg:order-1 @max-lg:basis-full">
        <span className="font-medium">{label}</span> on {board.names[patternId] ?? 'an archived pattern'}
        <span className="num block text-compact text-muted">
          {ruleDates(rule, board.today)} · {plural(people, 'person', 'people')}
          {byName && ` · by ${byName}`}
        </span>
      </span>
      <span className="ml-auto flex">
        {move && (
          <>
            <button
              type="button"
              aria-label="Move up"
              className={ICON_BUTTON}
              disabled={!move.up}
              onClick={move.up}
            >
              <ArrowUp />
            </button>
            <button
              type="button"
              aria-label="Move down"
              className={ICON_BUTTON}
              disabled={!move.down}
              onClick={move.down}
            >
              <ArrowDown />
            </button>
          </>
        )}
        {canEnd && <EndRuleMenu rule={rule} today={board.today} onChanged={onChanged} />}
      </span>
    </li>
  )
}

/**
 * An end date decides first, then a missing start reads as Always. The start is compared with
 * today as text, which follows the calendar only for zero-padded, year-first dates; a rule that
 * starts today reads Since.
 */
function ruleDates({ from, to }: BoardRule, today: string) {
  if (to) return `${weekdayDate(from)} to ${weekdayDate(to)}`
  if (!from) return 'Always'
  return `${from > today ? 'From' : 'Since'} ${weekdayDate(from)}`
}
