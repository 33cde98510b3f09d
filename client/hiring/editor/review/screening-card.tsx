import { DEFAULT_MIN_AGE, DEFAULT_TRIES, type JobSettings } from '../../../../model/hiring/job'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { NativeSelect } from '../../../ui/form/native-select'
import { TipField } from '../../../ui/form/tip-field'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { TitledCard } from '../../../ui/titled-card'

interface SettingsProps {
  settings: JobSettings
  onChange(settings: JobSettings): void
}

/** What decides whose application is read first, and who is asked what. */
export function ScreeningCard({ settings, ownTries, onChange }: SettingsProps & { ownTries: number }) {
  const { autoPassMark = 0, minAge = DEFAULT_MIN_AGE, attempts = DEFAULT_TRIES } = settings
  const choosePassMark = (mark: number) => {
    const { autoPassMark: _mark, ...others } = settings
    onChange(mark ? { ...others, autoPassMark: mark } : others)
  }
  return (
    <div data-tour="hr-screening">
      <TitledCard title="Screening">
        <div className="grid gap-4">
          <TipField
            label="Auto score to recommend"
            tip="Applicants at or above it go to review first. Below it they wait, ranked by score."
          >
            <ChoicePills
              label="Auto score to recommend"
              items={PASS_MARKS}
              value={autoPassMark}
              onChange={choosePassMark}
            />
          </TipField>
          <ToggleRow
            label="Turn down automatically"
            hint="Knock-outs and low scores get the kind email 24 hours after they send it, so you can step in first."
            on={Boolean(settings.autoReject)}
            onChange={autoReject => onChange({ ...settings, autoReject })}
          />
          <TipField
            label="AI tools"
            tip="Shown to applicants in one line before each step. “Spelling help” allows spell-checkers and translation of the question only. “Say if used” asks them to declare any AI help."
          >
            <NativeSelect
              value={settings.aiPolicy ?? 'spelling'}
              onChange={policy =>
                onChange({ ...settings, aiPolicy: policy as NonNullable<JobSettings['aiPolicy']> })
              }
            >
              <option value="none">Not allowed</option>
              <option value="spelling">Spelling help only</option>
              <option value="declared">Allowed if they say so</option>
            </NativeSelect>
          </TipField>
          <div className="grid grid-cols-2 gap-4">
            <TipField label="Minimum age">
              <NativeSelect
                value={Math.max(minAge, DEFAULT_MIN_AGE)}
                onChange={age => onChange({ ...settings, minAge: Number(age) })}
              >
                {[18, 21, 25].map(age => (
                  <option key={age}>{age}</option>
                ))}
              </NativeSelect>
            </TipField>
            <TipField
              label="Recording tries"
              tip="The job's default for video and voice answers. A question can set its own on the Steps tab. Only the last try is kept."
            >
              <NativeSelect
                value={attempts}
                onChange={tries => onChange({ ...settings, attempts: Number(tries) })}
              >
                {[1, 2, 3].map(tries => (
                  <option key={tries}>{tries}</option>
                ))}
              </NativeSelect>
            </TipField>
          </div>
          {ownTries > 0 && (
            <p className="text-compact text-muted">
              {ownTries} question{ownTries === 1 ? ' sets its' : 's set their'} own tries.
            </p>
          )}
          <ToggleRow
            label="Ask gender (optional)"
            hint="Only for the fairness numbers. Reviewers never see it."
            on={Boolean(settings.askGender)}
            onChange={askGender => onChange({ ...settings, askGender })}
          />
        </div>
      </TitledCard>
    </div>
  )
}

const PASS_MARKS = [
  [0, 'None'],
  [50, '50%'],
  [60, '60%'],
  [70, '70%'],
] as const
