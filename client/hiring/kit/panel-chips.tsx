/*
 * Lets someone choose the colleagues who sit on a call, as chips for a small team or as a picker
 * for a large one. Both ways work on the same list of ids, which the caller owns and gets back
 * whole on each change.
 */
import { Check } from 'lucide-react'
import { firstName } from '../../../model/names'
import { Field } from '../../ui/form/field'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { mergeClasses } from '../../ui/merge-classes'
import { TOOLBAR_BUTTON } from '../../ui/toolbar'
import { TeamPicker } from './team-picker'
import { useTeam } from './use-team'

interface PanelChipsProps {
  value: string[]
  onChange(ids: string[]): void
}

/** More are found faster by typing. */
const MOST_CHIPS = 40
const HINT = 'Everyone here is added to every invite and scores the call on the rubric.'

/** Which colleagues meet the applicants of a call. */
export function PanelChips({ value, onChange }: PanelChipsProps) {
  const team = useTeam()
  // A team of exactly 40 still gets chips; 41 gets the picker. An empty team falls through to the
  // chips' branch, which then says to invite people first.
  if (team.length > MOST_CHIPS)
    return (
      <Field label="Panel" hint={HINT}>
        <TeamPicker people={team} value={value} onChange={onChange} empty="Nobody yet" />
      </Field>
    )
  return (
    <LabelledField label="Panel" hint={HINT} isSmall>
      {team.length === 0 && <p className="text-muted text-sm">Invite your team in People first.</p>}
      <div className="quiet-scroll flex max-h-40 flex-wrap gap-1.5 overflow-y-auto">
        {team.map(({ id, name }) => {
          // A click on a chosen chip takes its id out, and a click on another adds its id at the
          // end, so the list keeps the order of choosing. Chips show first names only; the full
          // name is in the tooltip for colleagues who share one. An id in `value` that isn't in
          // the team has no chip, but stays in the list when others are toggled.
          const isOn = value.includes(id)
          return (
            <button
              key={id}
              type="button"
              title={name}
              aria-pressed={isOn}
              onClick={() => onChange(isOn ? value.filter(one => one !== id) : [...value, id])}
              className={mergeClasses(TOOLBAR_BUTTON, isOn && 'border-violet bg-violet-soft text-violet-ink')}
            >
              {isOn && <Check aria-hidden="true" />}
              {firstName(name)}
            </button>
          )
        })}
      </div>
    </LabelledField>
  )
}
