/*
 * Asks for the due days of several suggestions in one form and reports them in a single call.
 * Choices gather in a map by suggestion id, which holds only the rows somebody changed.
 */
import { useState } from 'react'
import { fitsFrequency } from '../../../model/compliance/due-code'
import type { Suggestion } from '../../../model/compliance/suggestion'
import { DueRulePicker } from './due-rule-picker'
import type { DueDays } from './overlay'
import { PanelForm } from './panel-form'

interface DueDaysPanelProps {
  suggestions: Suggestion[]
  /** how many are approved with them, as their day is known */
  others: number
  onSaid(days: DueDays): void
  onClose(): void
}

/** Many licences run from the day on which a company got its own, which only the paper tells. */
export function DueDaysPanel({ suggestions, others, onSaid, onClose }: DueDaysPanelProps) {
  const [days, setDays] = useState<DueDays>({})
  // Changed rows count only if their rule fits the frequency: with 3 others and two changed rows,
  // one of them fitting, the button reads "Approve 4". At 0 it is disabled.
  const count =
    others + Object.values(days).filter(({ repeats, rule }) => fitsFrequency(repeats, rule)).length
  return (
    <PanelForm
      title="When are these due?"
      desc="The day stands on the paper you have. What you leave empty stays on the list."
      busy={false}
      error=""
      disabled={!count}
      label={`Approve ${count}`}
      busyLabel=""
      onSave={() => {
        // Closing comes first, so that an overlay opened from onSaid wouldn't be closed again at
        // once.
        onClose()
        onSaid(days)
      }}
      onClose={onClose}
    >
      {suggestions.map(({ id, title, repeats, due_rule }) => {
        // An untouched row shows the suggestion's own values but has no entry, so it isn't
        // counted.
        const { repeats: rep, rule } = days[id] ?? { repeats, rule: due_rule }
        return (
          <DueRulePicker
            key={id}
            compact
            label={title}
            rep={rep}
            rule={rule}
            onChange={(repeats, rule) => setDays({ ...days, [id]: { repeats, rule } })}
          />
        )
      })}
    </PanelForm>
  )
}
