import type { JobSettings } from '../../../../model/hiring/job'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { TipField } from '../../../ui/form/tip-field'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { TitledCard } from '../../../ui/titled-card'

interface TestRulesCardProps {
  settings: JobSettings
  onChange(settings: JobSettings): void
}

export function TestRulesCard({ settings, onChange }: TestRulesCardProps) {
  const { deadlineDays = 0, ...others } = settings
  return (
    <TitledCard title="Test rules">
      <div className="grid gap-4">
        <ToggleRow
          label="One go at each test"
          hint="A step closes once they leave it."
          on={Boolean(settings.oneAttempt)}
          onChange={oneAttempt => onChange({ ...settings, oneAttempt })}
        />
        <ToggleRow
          label="Log tab switches"
          hint="Shown to reviewers as a flag. Never fails anyone on its own: phones switch apps for calls."
          on={Boolean(settings.tabSwitchLog)}
          onChange={tabSwitchLog => onChange({ ...settings, tabSwitchLog })}
        />
        <TipField label="Time to finish after starting">
          <ChoicePills
            label="Time to finish"
            items={DEADLINES}
            value={deadlineDays}
            onChange={days => onChange(days ? { ...others, deadlineDays: days } : others)}
          />
        </TipField>
      </div>
    </TitledCard>
  )
}

const DEADLINES = [
  [0, 'Any'],
  [3, '3 days'],
  [5, '5 days'],
  [7, '7 days'],
] as const
