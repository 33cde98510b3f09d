/*
 * Keeps a step's less used settings in a fold: its role, what it waits for, how its days are
 * counted and why it matters. A one-line summary stands in the head while the fold is closed. Each
 * control sends just its own field through `set`, and all are locked for those who can't design.
 */
import { ChevronDown } from 'lucide-react'
import { EVERYONE_TRACK, type JourneyRole, type JourneyStep } from '../../../../model/journeys/journey'
import { toggled } from '../../../core/toggled'
import { FilterChip } from '../../../ui/form/filter-chip'
import { Fold } from '../../../ui/form/fold'
import { FormTextArea } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { TipField } from '../../../ui/form/tip-field'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { possibleDeps } from './change-step'
import type { StepFieldsProps } from './step-fields-props'

export function MoreStepOptions({ step, builder, set }: StepFieldsProps) {
  const { draft, canDesign } = builder
  // `why` may be absent from a step; the empty string gives the text area a value from the start.
  const { track, deps, unit, why = '' } = step
  const disabled = !canDesign
  // The chips come from possibleDeps, which leaves out the step itself and, for a step of a role,
  // the steps of other roles. Changing who it's for therefore changes which chips are offered. A
  // click sends the whole new list of keys, not just the one that was toggled.
  return (
    <Fold
      className="border-line border-t pt-2"
      buttonClassName="w-full gap-2 rounded-sm py-1 text-sm"
      contentClassName="grid grid-cols-1 gap-4 pt-3 pb-1"
      head={
        <>
          <span className="min-w-0 grow">
            <span className="block font-medium">More options</span>
            <span className="block truncate text-compact text-muted group-aria-expanded:hidden">
              {moreOptionsSummary(step, draft.roles)}
            </span>
          </span>
          <ChevronDown
            aria-hidden="true"
            className="size-4 shrink-0 text-faint transition-transform duration-200 group-aria-expanded:rotate-180"
          />
        </>
      }
    >
      <TipField label="Who it's for">
        <NativeSelect disabled={disabled} value={track} onChange={next => set({ track: next })}>
          <option value={EVERYONE_TRACK}>Everyone</option>
          {draft.roles.map(({ id, t }) => (
            <option key={id} value={id}>
              {t}
            </option>
          ))}
        </NativeSelect>
      </TipField>
      <TipField
        label="Opens after"
        tip="The step stays locked until these are done (and checked). Hover a card on the board to see what it waits for."
      >
        <div
          role="group"
          aria-label="Opens after"
          className="quiet-scroll flex max-h-[180px] flex-wrap gap-1.5 overflow-y-auto p-0.5"
        >
          {possibleDeps(draft.tasks, step).map(({ key, t }) => (
            <FilterChip
              key={key}
              on={deps.includes(key)}
              disabled={disabled}
              className="max-w-full"
              onClick={() => set({ deps: toggled(deps, key) })}
            >
              <span className="truncate">{t || 'Untitled'}</span>
            </FilterChip>
          ))}
        </div>
      </TipField>
      <ToggleRow
        label="Count calendar days"
        on={unit === 'cal'}
        disabled={disabled}
        onChange={on => set({ unit: on ? 'cal' : 'work' })}
      />
      <TipField label="Why it matters (shown to the joiner)">
        <FormTextArea
          rows={2}
          maxLength={300}
          disabled={disabled}
          value={why}
          onChange={next => set({ why: next })}
        />
      </TipField>
    </Fold>
  )
}

/**
 * Takes the step and roles as plain values, so it can be called without the form. A step for
 * everyone with two keys in `deps` reads "Everyone · waits for 2 · working days".
 */
export function moreOptionsSummary({ track, deps, unit }: JourneyStep, roles: JourneyRole[]) {
  // A track without a matching role shows its bare id, so the line isn't left with a gap. Any unit
  // but `cal` reads as working days, in line with the toggle, which is on for `cal` alone.
  return [
    track === EVERYONE_TRACK ? 'Everyone' : (roles.find(({ id }) => id === track)?.t ?? track),
    deps.length ? `waits for ${deps.length}` : 'opens straight away',
    unit === 'cal' ? 'calendar days' : 'working days',
  ].join(' · ')
}
