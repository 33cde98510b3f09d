/*
 * Lists the months in which a place had entries, newest first, with a badge that tells how well
 * they are proven. The evidence grid is loaded as a whole, this place's row is picked out of it,
 * and pressing a month opens the evidence sheet for that place and month. Until the grid has
 * arrived, nothing is rendered.
 */
import { useState } from 'react'
import { monthYear } from '../../../model/dates'
import { type EvidenceSquare, type EvidenceState, lacksEvidence } from '../../../model/money/evidence'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { Badge } from '../../ui/badge'
import { Card, Row, Section } from '../../ui/layout'
import { EvidenceMonthSheet } from './evidence-month-sheet'

/** What proves a director's own account, month by month. */
export function EvidenceByMonth({ place }: { place: string }) {
  // The request doesn't name the place, so the answer covers the rows of the grid and the right
  // one is looked up below.
  const { data } = useLoaded(() => rpc('acc.evidence.grid.get'), [], { seenAs: 'money:evidence' })
  const [month, setMonth] = useState<string>()
  if (!data) return null
  // A place without a row gets an empty list and ends up at "No activity yet."
  const cells = data.rows.find(({ id }) => id === place)?.cells ?? []
  // Months and cells belong together by position, so they have to be paired before any month is
  // dropped. With 2, 0 and 5 entries in January, February and March, the result is March, then
  // January. flatMap returns a new array, so reversing it in place leaves the loaded data alone.
  const active = data.months
    .flatMap((month, at) => {
      const square = cells[at]
      return square?.n ? [{ month, square }] : []
    })
    .reverse()
  return (
    <Section
      title={translate('place.evidence')}
      tour="money-place-evidence"
      info="Each month with activity needs the account's statement, or for each entry the supplier's invoice or receipt and the card slip or bank advice. Finance may close with entries unsupported only by acknowledging them with a reason; they go on the close report."
    >
      {active.length ? (
        <Card>
          {active.map(({ month, square }) => (
            <Row key={month} onClick={() => setMonth(month)}>
              <span className="min-w-0 grow text-sm">
                {monthYear(month)}
                <span className="block text-compact text-muted">{plural(square.n, 'entry', 'entries')}</span>
              </span>
              <MonthBadge square={square} />
            </Row>
          ))}
        </Card>
      ) : (
        <p className="text-muted text-sm">No activity yet.</p>
      )}
      <EvidenceMonthSheet square={month ? { place, month } : undefined} onClose={() => setMonth(undefined)} />
    </Section>
  )
}

/**
 * Lacking evidence is tested first and shows how many entries miss it. What remains is looked up
 * in PROVEN, where 'explained' gets a different tone because a reason was accepted in place of
 * evidence.
 */
function MonthBadge({ square: { s, missing } }: { square: EvidenceSquare }) {
  if (lacksEvidence(s)) return <Badge tone="warn">{missing} without evidence</Badge>
  return <Badge tone={s === 'explained' ? 'info' : 'good'}>{PROVEN[s]}</Badge>
}

/**
 * Partial, because states for which lacksEvidence is true don't get this far. A new state that
 * counts as proven needs a text here, or its badge stays empty.
 */
const PROVEN: Partial<Record<EvidenceState, string>> = {
  statement: 'Statement stored',
  documents: 'Every entry has evidence',
  explained: translate('ev.acknowledged'),
}
