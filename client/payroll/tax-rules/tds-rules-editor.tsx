/*
 * Lets someone change the figures of one year's tax rules. The rules are turned into texts, keyed
 * by paths such as "rebate.cap", and the inputs edit those texts. On each render the texts are
 * read back into rules, and saving is possible only while that succeeds. After a save or a reset,
 * the answer is kept for the other views and the form closes.
 */
import { Fragment, useState } from 'react'
import { toast } from 'sonner'
import { latinDigits } from '../../../model/bangla-digits'
import type { TaxRulesAnswer } from '../../../model/payroll/methods'
import type { TaxRules } from '../../../model/payroll/tax-rules'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormError } from '../../ui/form/form-error'
import { LinkButton } from '../../ui/form/link-button'
import { useSaving } from '../../ui/form/use-saving'
import { keepTaxRules } from './use-tds-rules'

/** The numbers of one year; how many slabs there are stays. */
export function TdsRulesEditor({ rules: newest, onClose }: { rules: TaxRules; onClose(): void }) {
  // what is typed belongs to these, also when a colleague saves others meanwhile
  const [rules] = useState(newest)
  // Keeps what was typed as text, so a half-typed "7." isn't changed under the cursor.
  const [typed, setTyped] = useState(() => typedRules(rules))
  const { busy, error, save } = useSaving()
  // Undefined while a field can't be read, which disables the button and shows the hint below the
  // fields.
  const next = readRules(rules, typed)
  // Shared by saving and resetting. The answer is kept before the form closes, so the view behind
  // it already has the new rules.
  const keep = (work: () => Promise<TaxRulesAnswer>, said: string) =>
    save(work, answer => {
      keepTaxRules(answer)
      toast.success(said)
      onClose()
    })
  // key must be one that typedRules fills in, or the input starts empty and its text isn't read
  // back.
  const entry = (key: string, label: string) => (
    <Field label={label}>
      <FormInput
        inputMode="decimal"
        value={typed[key] ?? ''}
        onChange={text => setTyped(now => ({ ...now, [key]: text }))}
      />
    </Field>
  )
  const { fy } = rules
  return (
    <form
      noValidate
      className="grid gap-4 rounded-lg border border-line bg-card p-4"
      onSubmit={event => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault()
        if (next) void keep(() => rpc('payroll.tds.rules.save', fy, next), `FY ${fy} rules saved.`)
      }}
    >
      <div className="grid gap-3 sm:grid-cols-2">
        {entry('thresholds.general', 'Threshold (৳)')}
        {entry('thresholds.womenSenior', 'Women and 65+')}
        {entry('thresholds.disabledThirdGender', 'Disability, third gender')}
        {entry('thresholds.freedomFighter', 'Freedom fighters')}
      </div>
      <h3 className="font-semibold text-sm">Slabs above the threshold</h3>
      <div className="grid grid-cols-2 gap-3">
        {rules.slabs.map(([width], place) => (
          <Fragment key={place}>
            {width === null ? (
              <Field label="All the rest">
                <FormInput disabled value="—" onChange={() => {}} />
              </Field>
            ) : (
              entry(`width.${place}`, 'Next (৳)')
            )}
            {entry(`rate.${place}`, 'Rate %')}
          </Fragment>
        ))}
      </div>
      <div className="grid gap-3 sm:grid-cols-2">
        {entry('exemption.cap', 'Tax-free salary cap (৳)')}
        {entry('rebate.incomeRate', 'Rebate: % of income')}
        {entry('rebate.investRate', 'Rebate: % of investment')}
        {entry('rebate.cap', 'Rebate cap (৳)')}
        {entry('minTax.dhakaCtg', 'Minimum tax, Dhaka/Ctg')}
        {entry('minTax.otherCity', 'Other cities')}
        {entry('minTax.elsewhere', 'Elsewhere')}
      </div>
      <FormError error={error || (next ? '' : 'Every field needs a number. Type 0 where nothing applies.')} />
      <div className="flex flex-wrap items-center gap-2">
        <Button type="submit" disabled={busy || !next}>
          Save FY {fy}
        </Button>
        <Button variant="ghost" disabled={busy} onClick={onClose}>
          Cancel
        </Button>
        {rules.editedBy && (
          <span className="ml-auto text-compact">
            <LinkButton
              disabled={busy}
              onClick={() =>
                keep(() => rpc('payroll.tds.rules.reset', fy), `FY ${fy} is back to VexoKX's rules.`)
              }
            >
              Back to VexoKX's rules
            </LinkButton>
          </span>
        )}
      </div>
    </form>
  )
}

/**
 * Paths of the figures in taka, each a group and a key within it. A new input needs its path here
 * or in SHARES, as both filling in and reading back go through these lists.
 */
const AMOUNTS = [
  ...['general', 'womenSenior', 'disabledThirdGender', 'freedomFighter'].map(key => `thresholds.${key}`),
  'exemption.cap',
  'rebate.cap',
  ...['dhakaCtg', 'otherCity', 'elsewhere'].map(key => `minTax.${key}`),
]
/**
 * Kept as fractions but typed as percentages: 0.1 is shown as 10.
 */
const SHARES = ['rebate.incomeRate', 'rebate.investRate']

/**
 * Lets a path reach into the rules. The casts to it switch off type checks, so a misspelt path
 * isn't caught when compiling and reads as 0.
 */
type Groups = Record<string, Record<string, number>>

const numberAt = (rules: TaxRules, path: string) => {
  const [group = '', key = ''] = path.split('.')
  return (rules as unknown as Groups)[group]?.[key] ?? 0
}

/**
 * Rounding removes the noise of binary fractions: 0.07 * 100 is 7.000000000000001 and becomes "7".
 * Number then drops the zeros at the end, so 0.075 gives "7.5" and not "7.5000".
 */
const percentText = (share: number) => String(Number((share * 100).toFixed(4)))

/**
 * Slabs have no names, so their place is in the key: width.0 and rate.0 are the first. The open
 * slab has a width of null, which becomes an empty text that isn't read back.
 */
function typedRules(rules: TaxRules): Record<string, string> {
  return Object.fromEntries([
    ...AMOUNTS.map(path => [path, String(numberAt(rules, path))]),
    ...SHARES.map(path => [path, percentText(numberAt(rules, path))]),
    ...rules.slabs.flatMap(([width, rate], place) => [
      [`width.${place}`, String(width ?? '')],
      [`rate.${place}`, percentText(rate)],
    ]),
  ])
}

/** Nothing while one of the fields is empty or holds no number: read as 0, it would tax everybody anew. What wasn't touched stays as exact as it was. */
function readRules(rules: TaxRules, typed: Record<string, string>): TaxRules | undefined {
  // Made by the same function as the first texts, so a field nobody touched compares as equal.
  const before = typedRules(rules)
  let isReadable = true
  const read = (path: string, was: number, divisor = 1) => {
    // Reading the rounded text back would lose digits: 0.1234567 is shown as 12.3457 and would
    // return as 0.123457.
    if (typed[path] === before[path]) return was
    // Bangla digits become Latin ones, then commas, signs and spaces go: "৪,০০,০০০" ends as
    // "400000".
    const figure = latinDigits(typed[path] ?? '').replaceAll(/[,৳%\s]/g, '')
    // Tested before Number, which would turn an empty text into 0. "5", "5." and ".5" pass; ".",
    // "-1" and "1.2.3" don't. One failure spoils the whole result, whatever the other fields hold.
    if (!/^(\d+\.?\d*|\.\d+)$/.test(figure)) isReadable = false
    return Number(figure) / divisor
  }
  // A copy, so the rules that the form compares with stay unchanged. What has no field, such as
  // exemption.fraction, goes along as it is.
  const next = structuredClone(rules)
  const groups = next as unknown as Groups
  for (const path of [...AMOUNTS, ...SHARES]) {
    const [group = '', key = ''] = path.split('.')
    const target = groups[group]
    // Shares are divided by 100, so a typed 10 is kept as 0.1; amounts are kept as typed.
    if (target) target[key] = read(path, numberAt(rules, path), SHARES.includes(path) ? 100 : 1)
  }
  // The open slab keeps its null, while its rate can be changed like the others.
  next.slabs = rules.slabs.map(([width, rate], place) => [
    width === null ? null : read(`width.${place}`, width),
    read(`rate.${place}`, rate, 100),
  ])
  return isReadable ? next : undefined
}
