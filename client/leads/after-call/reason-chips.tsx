/*
 * Draws the chips for why a lead said no or doesn't fit and, below them, the choice of when to ask
 * again. Nothing is kept here: a tap hands `onChange` a copy of the form with one field changed,
 * and the chips light up from the form that comes back. The second row hangs on `asksAgain`, so it
 * goes away once another reason is tapped.
 */
import { addDays, isoDate } from '../../../model/dates'
import { nowBd } from '../../core/bd-clock'
import { Field } from '../../ui/form/field'
import { DateInput } from '../../ui/inputs/date-input'
import { useLeads } from '../data/leads-data'
import { LeadChoiceChip } from '../kit/lead-choice-chip'
import { REVISIT_PICKS, type RevisitPick } from './call-times'
import { Chips } from './chips'
import type { FormProps } from './form-props'
import { asksAgain, reasonLabel, reasonsFor } from './reasons'

export function Reasons({ form, onChange }: FormProps) {
  const { lists } = useLeads().boot
  return (
    <div className="mt-4 grid gap-4">
      <Chips label="Reason">
        {reasonsFor(form, lists.lost).map(reason => (
          <LeadChoiceChip
            key={reason}
            on={form.reason === reason}
            onClick={() => onChange({ ...form, reason })}
          >
            {reasonLabel(reason)}
          </LeadChoiceChip>
        ))}
      </Chips>
      {asksAgain(form) && <AskAgain {...{ form, onChange }} />}
    </div>
  )
}

/**
 * Tapping another reason leaves `revisit` as it was, so the choice made here is still lit when
 * this row comes back. The date field shows for 'pick' alone, and its earliest day is tomorrow by
 * `nowBd`.
 */
function AskAgain({ form, onChange }: Omit<FormProps, 'lead'>) {
  return (
    <div className="grid gap-2">
      <p className="text-compact text-muted">Ask again</p>
      <Chips label="Ask again">
        {(Object.keys(REVISIT_PICKS) as RevisitPick[]).map(revisit => (
          <LeadChoiceChip
            key={revisit}
            on={form.revisit === revisit}
            onClick={() => onChange({ ...form, revisit })}
          >
            {REVISIT_PICKS[revisit].label}
          </LeadChoiceChip>
        ))}
      </Chips>
      {form.revisit === 'pick' && (
        <Field label="Ask again on">
          <DateInput
            value={form.revisitDay}
            min={addDays(isoDate(nowBd()), 1)}
            onChange={revisitDay => onChange({ ...form, revisitDay })}
          />
        </Field>
      )}
    </div>
  )
}
