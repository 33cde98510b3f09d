/*
 * Asks for the parts of a bonus and shows how much of it is still unexplained. The panel holds no
 * state: amounts come in through `line`, each keystroke goes out through `onChange` as raw text,
 * and the remainder is worked out again on the next render. The inputs and the remainder message
 * are exported separately, with their wording and ids passed in, so they can be used without the
 * panel around them.
 */
import { formatTaka } from '../../../model/money-text'
import { BONUS_KINDS, type BonusKind, type SalaryLine, typedTaka } from '../../../model/payroll/salary-line'
import { FormInput } from '../../ui/form/form-entries'
import { FormRow } from '../../ui/form/form-row'
import { InfoPopover } from '../../ui/form/info-popover'
import { unsplitBonus } from '../salary/working-line'

interface BonusSplitPanelProps {
  id: string
  line: Pick<SalaryLine, 'amounts' | 'bonusSplit'>
  disabled: boolean
  onChange(kind: BonusKind, typed: string): void
}

/** Asks what a bonus was: the accounts keep its kinds apart. */
export function BonusSplitPanel({ id, line, disabled, onChange }: BonusSplitPanelProps) {
  // An empty or zero bonus has nothing to split, so the whole panel stays away rather than asking
  // about 0.
  const bonus = typedTaka(line.amounts.bonus)
  if (!bonus) return null
  return (
    <div className="mt-4 rounded-lg bg-surface px-4 py-3">
      <p className="flex items-center gap-1 font-medium text-sm">
        What was the {formatTaka(bonus)}?
        <InfoPopover label="Why this is asked">
          Festival bonus, commission and a salary advance are kept in different places in the accounts, so the
          month can't be approved until all of it is said.
        </InfoPopover>
      </p>
      <BonusKindInputs id={id} parts={line.bonusSplit} disabled={disabled} onChange={onChange} />
      <BonusLeft
        left={unsplitBonus(line)}
        over="The parts are {} more than the bonus."
        missing="{} not said yet. The month can't be approved until it is."
      />
    </div>
  )
}

interface BonusKindInputsProps extends Pick<BonusSplitPanelProps, 'id' | 'disabled' | 'onChange'> {
  parts: SalaryLine['bonusSplit']
}

/**
 * The fields follow the key order of BONUS_KINDS, so a kind added there gets an input here too. A
 * part that isn't set shows as empty, with the 0 only as placeholder. `id` has to be unique on the
 * page, because it ties each label to its input.
 */
export const BonusKindInputs = ({ id, parts, disabled, onChange }: BonusKindInputsProps) => (
  <div className="grid gap-x-4 sm:grid-cols-3">
    {(Object.keys(BONUS_KINDS) as BonusKind[]).map(kind => (
      <FormRow key={kind} label={BONUS_KINDS[kind].label} htmlFor={`${id}-${kind}`}>
        <FormInput
          id={`${id}-${kind}`}
          title={BONUS_KINDS[kind].hint}
          inputMode="decimal"
          placeholder="0"
          disabled={disabled}
          value={String(parts[kind] ?? '')}
          onChange={typed => onChange(kind, typed)}
        />
      </FormRow>
    ))}
  </div>
)

interface BonusLeftProps {
  left: number
  /** with `{}` for the amount */
  over: string
  missing: string
}

/**
 * The sign of `left` picks the message: -2000 shows `over` with 2000, 2000 shows `missing` with
 * 2000, and exactly 0 says that all is said.
 */
export function BonusLeft({ left, over, missing }: BonusLeftProps) {
  // The minus sign is dropped because the wording already tells the direction. Only the first `{}`
  // in a text is filled in.
  const said = (text: string) => text.replace('{}', formatTaka(Math.abs(left)))
  if (left < 0) return <p className="mt-3 text-bad text-compact">{said(over)}</p>
  if (left > 0) return <p className="mt-3 text-compact text-warn">{said(missing)}</p>
  return <p className="mt-3 text-compact text-good">All of it is said.</p>
}
