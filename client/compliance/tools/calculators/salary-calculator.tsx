/*
 * Estimates one employee's income tax for a financial year and spreads what is still owed over the
 * salary payments left. The year picks the rules, from the loaded set where there is one; the
 * rules and the typed amounts go to yearSalaryTax, and its result fills the rows. The same year is
 * handed to the rules view below the result, so that view and the calculation speak of one year.
 */
import type { ReactNode } from 'react'
import { mayIn } from '../../../../model/compliance/boot'
import { formatTakaGrouped } from '../../../../model/money-text'
import { yearSalaryTax } from '../../../../model/payroll/salary-tax'
import { FY_TAX_RULES, fyOfMonth, type TaxArea } from '../../../../model/payroll/tax-rules'
import { useApp } from '../../../core/app-context'
import { rulesOfYear, TdsRulesView, useTdsRules } from '../../../payroll'
import { Button } from '../../../ui/button'
import { useCompliance } from '../../data/use-compliance'
import { CalcAmount, CalcChoice, CalcResult, Calculator, useCalcInputs } from './calculator'

const AREAS: [TaxArea, string][] = [
  ['dhakaCtg', 'Dhaka or Chattogram'],
  ['otherCity', 'Other city'],
  ['elsewhere', 'Elsewhere'],
]

type Input = 'fy' | 'area' | 'mg' | 'mo' | 'bon' | 'inv' | 'thr' | 'left' | 'paid'

export function SalaryCalculator({ back }: { back: ReactNode }) {
  const { boot } = useCompliance()
  const { go } = useApp()
  const { today } = boot
  const known = useTdsRules()
  // Until known has a value, the year is derived from today's date and the list of years from the
  // built-in FY_TAX_RULES.
  const thisYear = known?.current ?? fyOfMonth(today)
  // The set adds this year to the built-in ones without listing it twice, so the starting year is
  // among the choices even if FY_TAX_RULES has no entry for it.
  const years =
    known?.years.map(({ fy }) => fy) ?? [...new Set([...Object.keys(FY_TAX_RULES), thisYear])].sort()
  // The threshold starts from the general one of the year being opened, as text like the other
  // fields. It stays editable because some employees have a higher one.
  const inputs = useCalcInputs<Input>(({ fy = thisYear }) => ({
    fy,
    area: 'dhakaCtg',
    mg: '80000',
    mo: '12',
    bon: '0',
    inv: '0',
    thr: String(rulesOfYear(fy, known).thresholds.general),
    left: '8',
    paid: '0',
  }))
  const fy = inputs.text('fy')
  const rules = rulesOfYear(fy, known)
  // Used twice: for the tax, and to compare with the taxable income. The note about one extra taka
  // appears when the two are exactly equal.
  const threshold = inputs.number('thr')
  // The cast holds because the choices come from AREAS. The field is hidden when Dhaka and
  // elsewhere have the same minimum tax, but its value still goes into the calculation.
  const area = inputs.text('area') as TaxArea
  const monthly = inputs.number('mg')
  // The starting values give a gross of 80,000 × 12 + 0 = 960,000. The exemption and the rebate
  // come back as amounts to take off, which is why their rows put a minus sign before them.
  const year = yearSalaryTax(
    {
      gross: monthly * inputs.number('mo') + inputs.number('bon'),
      threshold,
      invest: inputs.number('inv'),
      area,
    },
    rules,
  )
  // Tax still to deduct, per payment left. With a tax of 30,000, 6,000 already deducted and 8
  // payments left it is 3,000. With 0 payments left the divisor becomes 1, so the whole remainder
  // shows and nothing is divided by zero. If more was deducted than is due, the result is 0, not a
  // negative deduction.
  const each = Math.max(0, (year.tax - inputs.number('paid')) / Math.max(1, inputs.number('left')))
  const { minTax } = rules
  return (
    <Calculator
      tour="salary"
      title="Tax on a salary"
      desc="For one employee, income year July to June."
      back={back}
      result={
        <CalcResult
          how={`The rules for FY ${fy} are below. Women and 65+, persons with disability and others have a higher threshold: change it above. Minimum tax applies once income is above the threshold (a first-time filer pays less).`}
          rows={[
            ['Gross for the year', year.gross],
            ['Tax-free one-third', -year.exempt],
            ['Taxable income', year.taxable],
            ['Tax at the slab rates', year.slab],
            ['Investment rebate', -year.rebate],
            ['Minimum tax applies', year.minApplied ? `Yes, ${formatTakaGrouped(year.minTax)}` : 'No'],
            ['Tax for the year', year.tax, true],
            ['Deduct from each payment', each, true],
            ['Take-home each month', monthly - each],
          ]}
        />
      }
      note={
        year.taxable === threshold &&
        `Exactly on the threshold: one extra taka of income costs ${formatTakaGrouped(minTax[area])}.`
      }
      more={
        <>
          <TdsRulesView fy={fy} />
          {mayIn(boot, 'payroll') && (
            <Button
              variant="outline"
              data-tour="calc-go"
              className="mt-4"
              onClick={() => go('compliance.salary')}
            >
              Monthly salary sheet and eTDS file
            </Button>
          )}
        </>
      }
    >
      <CalcChoice
        inputs={inputs}
        name="fy"
        label="Financial year"
        items={years.map(year => [year, `FY ${year}`] as const)}
      />
      {minTax.dhakaCtg !== minTax.elsewhere && (
        <CalcChoice inputs={inputs} name="area" label="Where the employee works" items={AREAS} />
      )}
      <div className="grid gap-x-4 sm:grid-cols-2">
        <CalcAmount inputs={inputs} name="mg" label="Monthly gross salary (৳)" />
        <CalcAmount inputs={inputs} name="mo" label="Months paid this year" />
        <CalcAmount inputs={inputs} name="bon" label="Bonuses this year (৳)" />
        <CalcAmount
          inputs={inputs}
          name="inv"
          label="Eligible savings/investment (৳)"
          placeholder="DPS, sanchayapatra, shares…"
        />
        <CalcAmount inputs={inputs} name="thr" label="Tax-free threshold (৳)" />
        <CalcAmount inputs={inputs} name="left" label="Salary payments left this year" />
        <CalcAmount inputs={inputs} name="paid" label="TDS already deducted (৳)" />
      </div>
    </Calculator>
  )
}
