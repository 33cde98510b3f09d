/*
 * Edits one tax rule in a dialog and saves the new setting with the day it starts, its source and
 * whether it was checked. TaxRuleEditor is the frame, and RuleForm holds what is typed until it is
 * saved. The unit of the rule decides the input: a choice of periods for a word, otherwise a text
 * field with a hint. Rates are shown as percentages but kept in hundredths of a percent, so they
 * are converted on the way in and out.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { nextQuarter, shortDate, todayBd } from '../../../model/dates'
import { readPercent, TAX_RULES, type TaxRule, taxRuleValue } from '../../../model/money/tax-rules'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { Checkbox } from '../../ui/checkbox'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'

interface TaxRuleEditorProps {
  rule: TaxRule
  open: boolean
  onClose(): void
}

export const TaxRuleEditor = ({ rule, open, onClose }: TaxRuleEditorProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    wide
    title={TAX_RULES[rule.key].label}
    desc={translate('tax.rules.desc')}
  >
    <RuleForm rule={rule} onClose={onClose} />
  </FormModal>
)

const PERIODS = [
  ['month', 'Every month'],
  ['quarter', 'Every quarter'],
] as const

function RuleForm({ rule: { key, now, history }, onClose }: Omit<TaxRuleEditorProps, 'open'>) {
  const { unit } = TAX_RULES[key]
  const isRate = unit === 'bp'
  // The starting text is worked out once, when the form mounts, so a later change of the rule
  // doesn't overwrite what is being typed. A rate kept as 1500 appears as 15, and one of 750 as
  // 7.5.
  const [typed, setTyped] = useState(() => (isRate ? String(Number(now.setting) / 100) : now.setting))
  const turnsWithQuarter = key === 'vat_period'
  // The VAT period can change only at the start of a quarter, so its day is fixed to the next one
  // and the date input is disabled. Other rules start today unless another day is chosen.
  const [day, setDay] = useState(() => (turnsWithQuarter ? nextQuarter(todayBd()) : todayBd()))
  const [source, setSource] = useState('')
  const [verified, setVerified] = useState(false)
  const { busy, error, save } = useSaving()
  // Undefined or empty means that there is nothing to save, and the form stays disabled. The
  // number is turned into text before that test, so a rate of 0 becomes "0", which counts as
  // filled in and can be saved.
  const setting = isRate ? readPercent(typed)?.toString() : typed.trim()
  // Saving also needs a day and a source of more than spaces. The history appears from two entries
  // on, and its rows use their place as the React key because two of them can start on the same
  // day.
  return (
    <DialogForm
      busy={busy}
      error={error}
      disabled={!setting || !day || !source.trim()}
      onClose={onClose}
      onSave={() =>
        save(
          () =>
            rpc('acc.tax.ruleSave', {
              ...{ key, effective_from: day, source, verified },
              setting: setting ?? '',
            }),
          () => {
            toast.success('Saved')
            onClose()
          },
        )
      }
    >
      <div className="grid gap-4 sm:grid-cols-2">
        {unit === 'word' ? (
          <Field label={translate('tax.setting')}>
            <FormSelect value={typed} onChange={setTyped} options={PERIODS} />
          </Field>
        ) : (
          <Field label={translate('tax.setting') + (isRate ? ' (%)' : '')} hint={HINTS[unit]}>
            <FormInput
              inputMode={unit === 'list' ? 'text' : 'decimal'}
              maxLength={200}
              value={typed}
              onChange={setTyped}
            />
          </Field>
        )}
        <Field
          label={translate('tax.from')}
          hint={
            turnsWithQuarter &&
            'With the next quarter, here and in Compliance. A wrong answer there is put right there.'
          }
        >
          <DateInput value={day} onChange={setDay} disabled={turnsWithQuarter} />
        </Field>
      </div>
      <Field label={translate('tax.source')}>
        <FormInput
          maxLength={300}
          placeholder="The Act, an SRO, your VAT adviser's letter"
          value={source}
          onChange={setSource}
        />
      </Field>
      <label htmlFor="rule-checked" className="flex items-center gap-2.5 text-sm">
        <Checkbox id="rule-checked" checked={verified} onCheckedChange={next => setVerified(next === true)} />
        {translate('tax.ticked')}
      </label>
      {history.length > 1 && (
        <div>
          <h3 className="font-medium text-compact">History</h3>
          <ul className="mt-1 grid gap-1 text-compact text-muted">
            {history.map(({ effective_from, setting, by_name, verified }, place) => (
              <li key={place}>
                {shortDate(effective_from)}: {taxRuleValue(key, setting)} · {by_name}
                {verified && ' · checked'}
              </li>
            ))}
          </ul>
        </div>
      )}
    </DialogForm>
  )
}

/**
 * The unit word has no hint because RuleForm shows a select for it and never looks it up here. A
 * new unit that is typed in needs a line of its own.
 */
const HINTS = {
  bp: 'As a percentage, like 15.',
  list: 'Section numbers, like 89, 90, 91.',
  months: 'A number of months.',
}
