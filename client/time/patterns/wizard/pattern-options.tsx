/*
 * Draws the finer settings of a work pattern: day thresholds, overtime, weekly tolerance, a
 * monthly minimum and the checks to run. The arrangement in `body` decides which of them appear.
 * Nothing is held here: values are read from `body` and edits leave through `set` as a partial
 * change, so the caller has to merge that change and pass the new body back in.
 */
import {
  type Arrangement,
  CHECK_KINDS,
  checksFor,
  type EditedPattern,
  isCheckOn,
} from '../../../../model/time/work-pattern'
import { FilterChip } from '../../../ui/form/filter-chip'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { DurationInput } from '../../../ui/inputs/number-inputs'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { Tabs } from '../../../ui/tabs'

interface PatternOptionsProps {
  body: EditedPattern
  set(change: Partial<EditedPattern>): void
}

/**
 * `flex_day` is in both lists, so it gets the day thresholds as well as the weekly tolerance and
 * the pay switch; `fixed` and `rotating` get just the thresholds, `weekly` just the other two.
 */
const DAILY: Arrangement[] = ['fixed', 'rotating', 'flex_day']
const FREE: Arrangement[] = ['flex_day', 'weekly']

/** What has a sensible default, for who wants to change it. */
export function PatternOptions({ body, set }: PatternOptionsProps) {
  const { arrangement, halfDayMin, fullDayMin, overtime, weekGraceMin, shortCostsPay, monthMin, checks } =
    body
  // These two leave before any input is drawn, so overtime, the monthly minimum and the checks are
  // offered to the other arrangements alone.
  if (arrangement === 'output' || arrangement === 'none')
    return <p className="text-muted text-sm">No more options for this arrangement.</p>
  // Whichever threshold is edited gives way to the other, 30 minutes apart: with a full day of
  // 480, asking for a half day of 470 stores 450; with a half day of 240, asking for a full day of
  // 250 stores 270. The monthly switch writes the minimum (4800 minutes, 80 hours) and the
  // `shortMonth` check in one change, so turning it off also stops the check.
  return (
    <div className="grid gap-5">
      {DAILY.includes(arrangement) && (
        <div className="grid gap-5 sm:grid-cols-2">
          <LabelledField label="Half day at least">
            <DurationInput
              label="Half day"
              min={60}
              max={600}
              value={halfDayMin}
              onChange={minutes => set({ halfDayMin: Math.min(minutes, fullDayMin - 30) })}
            />
          </LabelledField>
          <LabelledField label="Full day at least">
            <DurationInput
              label="Full day"
              min={120}
              max={720}
              value={fullDayMin}
              onChange={minutes => set({ fullDayMin: Math.max(minutes, halfDayMin + 30) })}
            />
          </LabelledField>
        </div>
      )}
      <LabelledField label="Overtime counts">
        <Tabs
          role="radiogroup"
          label="Overtime counts"
          size="sm"
          tabs={[
            { id: 'day', label: 'Beyond the day' },
            { id: 'week', label: 'Beyond the week' },
            { id: 'off', label: "Don't count" },
          ]}
          value={overtime}
          onChange={id => set({ overtime: id as typeof overtime })}
        />
      </LabelledField>
      {FREE.includes(arrangement) && (
        <>
          <LabelledField label="Weekly tolerance" hint="How far under the week's hours before it's flagged.">
            <DurationInput
              label="Weekly tolerance"
              unit="minutes"
              max={240}
              step={15}
              value={weekGraceMin}
              onChange={minutes => set({ weekGraceMin: minutes })}
            />
          </LabelledField>
          <ToggleRow
            label="Short hours cost pay"
            hint="Off: a short week is only a review. On: the missing share comes off pay."
            on={shortCostsPay === 'prorata'}
            onChange={on => set({ shortCostsPay: on ? 'prorata' : 'off' })}
          />
        </>
      )}
      <ToggleRow
        label="A monthly minimum"
        hint="For retainers: the month's hours are checked on the 1st."
        on={Boolean(monthMin)}
        onChange={on => set({ monthMin: on ? 4800 : null, checks: { ...checks, shortMonth: on } })}
      >
        <DurationInput
          label="Monthly minimum"
          min={600}
          max={18_000}
          step={600}
          value={monthMin ?? 4800}
          onChange={minutes => set({ monthMin: minutes })}
        />
      </ToggleRow>
      <LabelledField label="What's checked" hint="Each one that's on can open a review.">
        <div className="flex flex-wrap gap-2">
          {checksFor(arrangement).map(check => {
            // The click negates this answer, not the raw entry in `checks`: if a check counts as
            // on while its entry is missing, one click stores `false`. The other entries are
            // spread back in because `set` replaces `checks` as a whole.
            const isOn = isCheckOn(body, check)
            return (
              <FilterChip
                key={check}
                on={isOn}
                onClick={() => set({ checks: { ...checks, [check]: !isOn } })}
              >
                {CHECK_KINDS[check].label}
              </FilterChip>
            )
          })}
        </div>
      </LabelledField>
    </div>
  )
}
