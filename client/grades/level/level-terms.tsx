/*
 * Edits a level's terms and benefits as a controlled form that keeps no state of its own. A term
 * goes up as a one-field partial level, while a benefit goes up as the full benefits object with
 * one entry changed. The new values show once the parent passes the level back down.
 */
import {
  type GradeLevel,
  type LevelBenefits,
  WORKER_CLASSES,
  type WorkerClass,
} from '../../../model/grades/framework'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { NumberInput } from '../../ui/form/number-input'
import { ToggleSwitch } from '../../ui/form/toggle-switch'

interface LevelTermsProps {
  level: GradeLevel
  /** the framework's, for levels that set none */
  defaultIncrement: number | null
  /**
   * Gets just the field that changed; the parent has to lay it over the level.
   */
  onChange(part: Partial<GradeLevel>): void
}

/** What holds for whoever is on the level, beside their pay. */
export function LevelTerms({ level, defaultIncrement, onChange }: LevelTermsProps) {
  // Number inputs turn an emptied field into null, meaning the level sets nothing. Since ?? is
  // used, a typed 0 is kept: an increment of 0 is the level's own figure, while null leaves room
  // for the framework's default.
  return (
    <div className="grid gap-6">
      <section className="grid gap-4">
        <h3 className="font-semibold text-sm">Terms</h3>
        <Field label="Probation (months)" hint="Labour Act: up to 3 for workers, 6 for clerical work">
          <NumberInput
            step={1}
            value={level.probationMonths}
            onChange={months => onChange({ probationMonths: months ?? null })}
          />
        </Field>
        <Field label="Notice by them (days)" hint="60 for a permanent worker">
          <NumberInput
            step={1}
            value={level.noticeEmployee}
            onChange={days => onChange({ noticeEmployee: days ?? null })}
          />
        </Field>
        <Field label="Notice by you (days)" hint="120 for a permanent monthly-rated worker">
          <NumberInput
            step={1}
            value={level.noticeEmployer}
            onChange={days => onChange({ noticeEmployer: days ?? null })}
          />
        </Field>
        <Field
          label="Yearly increment (% of basic)"
          hint={
            defaultIncrement === null ? 'Leave empty for none set' : `Framework default ${defaultIncrement}%`
          }
        >
          <NumberInput
            max={100}
            value={level.incrementPct}
            onChange={percent => onChange({ incrementPct: percent ?? null })}
          />
        </Field>
        <Field label="Class of worker">
          <FormSelect
            value={level.workerClass}
            placeholder="Not set"
            options={WORKER_CLASSES}
            onChange={next => onChange({ workerClass: next as WorkerClass | '' })}
          />
        </Field>
        {level.description && <p className="text-muted text-sm">{level.description}</p>}
      </section>
      <Benefits benefits={level.benefits} onChange={benefits => onChange({ benefits })} />
    </div>
  )
}

interface BenefitsProps {
  benefits: LevelBenefits
  /**
   * Expects all the benefits, not just the changed one.
   */
  onChange(benefits: LevelBenefits): void
}

/**
 * Switching the provident fund off hides its percentage but doesn't clear it: with 10 set, off
 * sends pf false and pfPct 10, and switching it on again shows 10.
 */
const Benefits = ({ benefits, onChange }: BenefitsProps) => (
  <section>
    <h3 className="mb-1 font-semibold text-sm">Benefits</h3>
    {BENEFITS.map(([key, label, hint]) => (
      <div key={key} className="flex items-center gap-3 border-line border-t py-2.5 first-of-type:border-t-0">
        <div className="min-w-0 grow">
          <p className="text-sm">{label}</p>
          {hint && <p className="text-compact text-muted">{hint}</p>}
        </div>
        {key === 'pf' && benefits.pf && (
          <NumberInput
            label="Provident fund percent of basic"
            max={100}
            width={84}
            placeholder="8"
            suffix="%"
            value={benefits.pfPct}
            onChange={percent => onChange({ ...benefits, pfPct: percent ?? null })}
          />
        )}
        <ToggleSwitch
          label={label}
          on={benefits[key]}
          onChange={() => onChange({ ...benefits, [key]: !benefits[key] })}
        />
      </div>
    ))}
  </section>
)

/**
 * Sets the order on screen. The key type leaves out pfPct because each key here is flipped as a
 * boolean, and pfPct is a number with an input of its own. The hints are text for the reader; no
 * amount is worked out from them.
 */
const BENEFITS: [key: Exclude<keyof LevelBenefits, 'pfPct'>, label: string, hint?: string][] = [
  ['pf', 'Provident fund', 'Mandatory with 100+ permanent workers when two thirds ask (s.264)'],
  ['gratuity', 'Gratuity', "30 days' basic a year, 45 after 10 years"],
  ['festival', 'Festival bonus', 'Two a year after a year, each up to basic'],
  ['overtime', 'Overtime', 'Twice the basic hourly rate (s.108)'],
  ['car', 'Car or fuel'],
  ['phone', 'Mobile allowance'],
  ['insurance', 'Group insurance'],
]
