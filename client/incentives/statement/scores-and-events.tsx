/*
 * Lists a month's hand-entered scores and events, with a form for adding one and a button for
 * removing one. The rows are the statement's entries less the adjustments and less the ids held in
 * the hidden set. Removing works through that set: an entry is hidden by id and can be shown again
 * by id, while the statement itself changes only through `onChange`, which both the form and the
 * removal receive.
 */
import { dayOfMoment, periodText, shortDay } from '../../../model/dates'
import type { IncentiveEntry } from '../../../model/incentives/statement'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Card, Section } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import { undoToast, useHiddenSet } from '../../ui/undo-toast'
import type { EntriesProps } from './entries-props'
import { RecordEntry } from './record-entry'

/** What the month's rules are told by hand: scores, and counts of events. */
export function ScoresAndEvents({ statement, onChange }: EntriesProps) {
  // `canEnter` opens the form, and only if there are inputs to enter. Removal is decided per entry
  // by its own `canRemove`, so a reader without the form can still see a Remove button.
  const { month, inputs, entries, canEnter } = statement
  const { gone, hide, show } = useHiddenSet()
  // corrections are lines of the statement
  const shown = entries.filter(({ id, kind }) => kind !== 'adjustment' && !gone.has(id))
  // Hiding and restoring touch just the local set. `run` makes the actual removal call and passes
  // its reply to `onChange`.
  const remove = ({ id }: IncentiveEntry) =>
    undoToast({
      done: 'Entry removed',
      hide: () => hide(id),
      restore: () => show(id),
      run: async () => onChange(await rpc('inc.entry.remove', id)),
    })
  // Scheme and part must both match, since the name belongs to the pair. An entry whose pair is
  // not among the inputs is still listed, as "Entry".
  const nameOf = ({ scheme, part }: IncentiveEntry) =>
    inputs.find(input => input.scheme === scheme && input.part === part)?.name ?? 'Entry'
  return (
    <Section title="Scores and events" aside={canEnter && 'Entered by an owner or their manager'}>
      <Card>
        {canEnter && inputs.length > 0 && <RecordEntry statement={statement} onChange={onChange} />}
        {shown.map(entry => (
          <div
            key={entry.id}
            data-item=""
            className="flex items-start gap-4 border-line border-t px-4 py-3 first:border-t-0"
          >
            <div className="min-w-0 grow">
              <p className="break-words">
                {nameOf(entry)}: <span className="num font-medium">{entry.value}</span>
                {entry.note && <OutsideText> · {entry.note}</OutsideText>}
              </p>
              <p className="text-compact text-muted">
                by {entry.by}, {shortDay(dayOfMoment(entry.at))}
              </p>
            </div>
            {entry.canRemove && (
              <Button variant="ghost" size="sm" data-focus={entry.id} onClick={() => remove(entry)}>
                Remove
              </Button>
            )}
          </div>
        ))}
        {!shown.length && (
          <p className="border-line border-t px-4 py-3 text-muted text-sm first:border-t-0">
            Nothing recorded for {periodText(month)} yet.
          </p>
        )}
      </Card>
    </Section>
  )
}
