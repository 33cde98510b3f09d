/*
 * Edits a role's target: its name, unit, full daily number and the share of it asked for in each
 * week. It is fully controlled, so each change sends a complete new target to onChange and the new
 * values come back as props. Weeks can't be added or removed here, only their shares moved.
 */
import type { RoleTarget } from '../../../../model/journeys/journey'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { NumberInput } from '../../../ui/form/number-input'

interface TargetEditorProps {
  target: RoleTarget
  hasLeads: boolean
  disabled?: boolean
  onChange(target: RoleTarget): void
}

/** A number a day, and the share of it that is asked for week by week. */
export function TargetEditor({ target, hasLeads, disabled = false, onChange }: TargetEditorProps) {
  // With 'leads' as the source, base isn't editable and a sentence says where the number comes
  // from; name, unit and ramp remain open to change.
  const { name, unit, base, source, ramp } = target
  const set = (part: Partial<RoleTarget>) => onChange({ ...target, ...part })
  return (
    <div className="grid grid-cols-1 gap-4">
      <div className="grid grid-cols-2 gap-3">
        <Field label="Target name">
          <FormInput disabled={disabled} value={name} maxLength={40} onChange={next => set({ name: next })} />
        </Field>
        <Field label="Unit">
          <FormInput disabled={disabled} value={unit} maxLength={20} onChange={next => set({ unit: next })} />
        </Field>
      </div>
      {source === 'leads' ? (
        <p className="text-compact text-muted">
          Full target: Leads › Calls per person per day{!hasLeads && ' (Leads is off)'}. Starts when “Ready
          for live leads” is signed.
        </p>
      ) : (
        <Field label="Full target">
          <NumberInput
            step={1}
            emptyAs={0}
            disabled={disabled}
            max={100_000}
            value={base}
            suffix={unit}
            onChange={(next = 0) => set({ base: next })}
          />
        </Field>
      )}
      <ul className="grid gap-2">
        {ramp.map(({ week, pct }, at) => {
          // Shares are stored as fractions but shown in percent: 0.75 gives 75, and moving the
          // slider to 80 stores 0.8. Rounding removes floating point residue, as 0.55 * 100 is
          // slightly more than 55. The change handler uses ramp.with, which copies the array;
          // writing into it would also alter FIRST_TARGET, whose ramp a newly switched on target
          // shares.
          const share = Math.round(pct * 100)
          return (
            <li key={week} className="num flex items-center gap-3 text-sm">
              <span className="w-16 shrink-0">
                Week {week}
                {at === ramp.length - 1 && '+'}
              </span>
              <input
                type="range"
                aria-label={`Week ${week}`}
                min={0}
                max={100}
                step={5}
                disabled={disabled}
                value={share}
                onChange={({ target }) =>
                  set({ ramp: ramp.with(at, { week, pct: Number(target.value) / 100 }) })
                }
                className="min-w-0 grow accent-violet disabled:opacity-60"
              />
              <span className="w-12 shrink-0 text-right text-muted">{share}%</span>
            </li>
          )
        })}
      </ul>
    </div>
  )
}
