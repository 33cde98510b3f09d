/*
 * Lists what follows once a decision is issued: first the effects that the decided items put into
 * words themselves, then the filings with their due dates and the law behind them. Nothing shows
 * while the draft is undecided, or when both lists are empty.
 */
import { CalendarClock, Check } from 'lucide-react'
import type { ReactNode } from 'react'
import { isDecided } from '../../../../model/secretarial/issue/draft'
import { filingsDue } from '../../../../model/secretarial/issue/filings-due'
import type { IssuePack } from '../../../../model/secretarial/issue/pack'
import { paperDate } from '../../../../model/secretarial/phrases'
import { StepSection } from '../../../ui/step-section'

/** What these decisions bring about by themselves. */
export function AfterIssue({ pack: { draft, context } }: { pack: IssuePack }) {
  if (!isDecided(draft)) return null
  // Only an explicit false drops an item, so one whose passed is still undefined counts. Items
  // without an effects function add nothing.
  const effects = context.items
    .filter(({ passed }) => passed !== false)
    .flatMap(({ spec, answers }) => spec.effects?.(answers, context.C) ?? [])
  // Filings are worked out from the whole context, not from the items filtered above.
  const filings = filingsDue(context)
  if (!effects.length && !filings.length) return null
  return (
    <StepSection title="After it's issued" hint="What VexoKX does for you once the documents are filed.">
      <ul className="grid gap-2 text-sm">
        {effects.map((effect, place) => (
          <Line key={`effect ${place}`} icon={<Check className="text-good" />}>
            {effect}
          </Line>
        ))}
        {filings.map(({ title, due, law }, place) => (
          <Line key={`filing ${place}`} icon={<CalendarClock className="text-muted" />}>
            {title}, by {paperDate(due)} ({law}). Added to Compliance tasks.
          </Line>
        ))}
      </ul>
    </StepSection>
  )
}

const Line = ({ icon, children }: { icon: ReactNode; children: ReactNode }) => (
  <li className="flex items-start gap-2 [&>svg]:mt-0.5 [&>svg]:size-4 [&>svg]:shrink-0">
    {icon}
    <span className="min-w-0">{children}</span>
  </li>
)
