/*
 * Shows the pay part of a level's form: how pay is set and on what basis, then band fields or a
 * step table, then the salary split with a preview. The level is not copied here: an edit goes up
 * through onChange as a partial level, and the screen follows from the level that comes back down.
 * Pay is nested, so a change to one of its fields is merged into the full pay object before it is
 * sent. Local state exists just for the two inputs that Fill steps reads. Viewers who may not see
 * amounts still get the mode, basis and split choices.
 */
import { Scale } from 'lucide-react'
import { useState } from 'react'
import type { GradeFrameworkData, GradeLevel, LevelPay as Pay } from '../../../model/grades/framework'
import { filledSteps, isLocked, previewAmount, splitOf } from '../../../model/grades/levels'
import { USUAL_PF } from '../../../model/grades/linked-pay'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormSelect } from '../../ui/form/form-entries'
import { NumberInput } from '../../ui/form/number-input'
import { gradeTaka } from '../parts/amounts'
import { SplitPreview } from '../splits/split-preview'
import { LevelBandBar } from './level-band-bar'
import type { OpenLevel } from './open-level'

interface LevelPayProps {
  level: GradeLevel
  opened: OpenLevel
  framework: GradeFrameworkData
  /** not to managers: their empty band says nothing about the level */
  showsAmounts: boolean
  /**
   * Carries just the changed fields of the level, but pay counts as one field and has to arrive
   * whole.
   */
  onChange(part: Partial<GradeLevel>): void
}

/** What the level pays, and how that divides. */
export function LevelPay({ level, opened, framework, showsAmounts, onChange }: LevelPayProps) {
  const { pay, benefits } = level
  const locked = isLocked(framework, level)
  // Lays the change over the current pay, so that setting min to 20,000 still sends the mode,
  // basis, max and steps as they were.
  const changePay = (part: Partial<Pay>) => onChange({ pay: { ...pay, ...part } })
  // May come out empty, which is why the select falls back to an empty value.
  const split = splitOf(framework, level)
  return (
    <>
      <section className="grid gap-3">
        <h3 className="font-semibold text-sm">Pay</h3>
        <div className="flex flex-wrap items-center gap-3">
          {locked ? (
            <Badge tone="warn">
              <Scale />
              Legal minimum
            </Badge>
          ) : (
            <ChoicePills
              label="How pay is set"
              size="sm"
              value={pay.mode === 'steps' ? 'steps' : 'band'}
              onChange={mode => changePay({ mode })}
              items={[
                ['band', 'Band'],
                ['steps', 'Steps'],
              ]}
            />
          )}
          <span className="text-muted text-sm">On</span>
          <ChoicePills
            label="Pay basis"
            size="sm"
            disabled={locked}
            value={pay.basis}
            onChange={basis => changePay({ basis })}
            items={[
              ['gross', 'Gross'],
              ['basic', 'Basic'],
            ]}
          />
        </div>
        {locked && <GazetteLine level={level} />}
        {!showsAmounts && <p className="text-muted text-sm">Pay bands: owners and People admins only</p>}
        {showsAmounts && pay.mode === 'steps' && (
          <StepTable pay={pay} onChange={next => onChange({ pay: next })} />
        )}
        {showsAmounts && pay.mode !== 'steps' && (
          <>
            <BandFields pay={pay} locked={locked} onChange={changePay} />
            <LevelBandBar level={level} opened={opened} framework={framework} />
          </>
        )}
      </section>
      <section className="grid gap-3">
        <Field label="Salary split">
          <FormSelect
            value={split?.key ?? ''}
            onChange={key => key && onChange({ split: key })}
            options={framework.splits.map(({ key, name }) => [key, name] as const)}
          />
        </Field>
        {previewAmount(level) ? (
          <SplitPreview
            split={split}
            amount={previewAmount(level)}
            basis={pay.basis}
            pfPct={benefits.pf ? (benefits.pfPct ?? USUAL_PF) : null}
          />
        ) : (
          showsAmounts && (
            <p className="text-muted text-sm">
              Set the band to see how its midpoint splits and what basic drives.
            </p>
          )
        )}
      </section>
    </>
  )
}

function GazetteLine({ level: { code, floor } }: { level: GradeLevel }) {
  // Without a floor there is no amount to quote, so a locked level then shows its badge alone.
  if (!floor) return null
  return (
    <p className="text-sm">
      The gazette's minimum for {code}: <b className="font-semibold">{gradeTaka(floor.gross)} gross</b>
      {floor.basic !== null && (
        <>
          , <b className="font-semibold">{gradeTaka(floor.basic)} basic</b>
        </>
      )}
      {floor.ref && ` (${floor.ref})`}. Pay below it is refused.
    </p>
  )
}

interface BandFieldsProps {
  pay: Pay
  locked: boolean
  /**
   * Takes just the amounts that changed; changePay above fills in the rest of pay.
   */
  onChange(part: Partial<Pay>): void
}

/**
 * An emptied input reports undefined, which is stored as null, so "not set" has one form in pay
 * and a typed 0 stays 0.
 */
function BandFields({ pay, locked, onChange }: BandFieldsProps) {
  const { min, mid, max } = pay
  // True only with both ends set and no midpoint: 20,000 to 30,000 with an empty Mid shows the
  // hint, meaning 25,000. The midpoint itself stays null in pay; nothing is written for it here.
  const isHalfway = mid === null && min !== null && max !== null
  const entry = { grouped: true, step: 1, placeholder: '৳', disabled: locked } as const
  return (
    <div className="grid grid-cols-3 gap-3">
      <Field label="Min">
        <NumberInput {...entry} value={min} onChange={amount => onChange({ min: amount ?? null })} />
      </Field>
      <Field label="Mid" hint={isHalfway && 'Halfway, if left empty'}>
        <NumberInput {...entry} value={mid} onChange={amount => onChange({ mid: amount ?? null })} />
      </Field>
      <Field label="Max">
        <NumberInput {...entry} value={max} onChange={amount => onChange({ max: amount ?? null })} />
      </Field>
    </div>
  )
}

/**
 * Replaces pay as a whole. A new percentage is stored at once, yet the listed steps stay as they
 * are until Fill steps is pressed, which builds them from pay, the first step and the count.
 */
function StepTable({ pay, onChange }: { pay: Pay; onChange(pay: Pay): void }) {
  const { steps, stepPct, min, max } = pay
  // Read once, when the table mounts: the first stored step, else the band's minimum, else empty.
  // Later changes to pay don't overwrite what is typed here.
  const [first, setFirst] = useState(steps[0] ?? min ?? undefined)
  // Uses || so that a length of 0 also falls through to 10; with ?? an empty table would begin at
  // 0 steps. If the input is emptied, the button passes 0.
  const [count, setCount] = useState<number | undefined>(steps.length || 10)
  return (
    <>
      <div className="grid grid-cols-3 items-end gap-3 sm:grid-cols-[minmax(0,1.4fr)_minmax(0,1fr)_minmax(0,1fr)_auto]">
        <Field label="First step">
          <NumberInput grouped step={1} placeholder="৳" value={first} onChange={setFirst} />
        </Field>
        <Field label="Step %">
          <NumberInput
            max={100}
            placeholder="5"
            value={stepPct}
            onChange={percent => onChange({ ...pay, stepPct: percent ?? null })}
          />
        </Field>
        <Field label="Steps">
          <NumberInput step={1} value={count} onChange={setCount} />
        </Field>
        <Button
          variant="outline"
          className="h-10 max-sm:col-span-3"
          disabled={!first}
          onClick={() => first && onChange(filledSteps(pay, first, count ?? 0))}
        >
          Fill steps
        </Button>
      </div>
      {steps.length > 0 ? (
        <ol className="flex flex-wrap gap-1.5">
          {steps.map((amount, at) => (
            <li key={at} className="num rounded-sm bg-surface px-2 py-1 text-xs">
              <span className="text-faint">{at + 1}</span> {gradeTaka(amount)}
            </li>
          ))}
        </ol>
      ) : (
        <p className="text-muted text-sm">
          {min !== null && `Scale ${gradeTaka(min)}${max === null ? '' : ` to ${gradeTaka(max)}`}. `}
          Type the first step from your own table (or the gazette) and Fill steps; check each against the
          source.
        </p>
      )}
    </>
  )
}
