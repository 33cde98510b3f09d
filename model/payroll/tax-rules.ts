import { fiscalYearOf } from '../dates'

/** Income tax on salaries in one income year, which runs from July to June; amounts in taka, rates as fractions. */
export interface TaxRules {
  /** "2025-26" */
  fy: string
  from: string
  to: string
  /** income that stays free of tax */
  thresholds: {
    general: number
    /** women, and everybody from 65 on */
    womenSenior: number
    disabledThirdGender: number
    freedomFighter: number
  }
  /** one after the other, above the threshold; the last one has no width and takes the rest */
  slabs: (readonly [width: number | null, rate: number])[]
  /** that part of the salary is free of tax, up to the cap of a year */
  exemption: { fraction: number; cap: number }
  /** the lowest of the three is taken off: a share of taxable income, one of what was invested, and the cap */
  rebate: { incomeRate: number; investRate: number; cap: number }
  minTax: Record<TaxArea, number>
  /** addresses of the reports that the values come from */
  sources: string[]
  /** dotted names of values, or of whole groups, that nobody held against the gazette yet */
  unverified: string[]
  /** the year has no rules of its own yet and goes by those of an earlier one */
  assumed?: true
  editedBy?: string
  editedAt?: string
}

export type TaxArea = 'dhakaCtg' | 'otherCity' | 'elsewhere'

/** What a company changed of a year. */
export type TaxRuleEdits = Pick<TaxRules, 'fy'> & Partial<TaxRules>

export const FY_TAX_RULES: Record<string, TaxRules> = {
  '2025-26': {
    ...yearOf(2025),
    thresholds: {
      general: 350_000,
      womenSenior: 400_000,
      disabledThirdGender: 475_000,
      freedomFighter: 500_000,
    },
    slabs: [
      [100_000, 0.05],
      [400_000, 0.1],
      [500_000, 0.15],
      [500_000, 0.2],
      [2_000_000, 0.25],
      [null, 0.3],
    ],
    exemption: { fraction: 1 / 3, cap: 500_000 },
    rebate: { incomeRate: 0.03, investRate: 0.15, cap: 1_000_000 },
    minTax: { dhakaCtg: 5000, otherCity: 4000, elsewhere: 3000 },
    sources: [],
    unverified: ['exemption.cap', 'minTax'],
  },
  '2026-27': {
    ...yearOf(2026),
    thresholds: {
      general: 400_000,
      womenSenior: 450_000,
      disabledThirdGender: 525_000,
      freedomFighter: 550_000,
    },
    slabs: [
      [300_000, 0.1],
      [400_000, 0.15],
      [500_000, 0.2],
      [2_000_000, 0.25],
      [null, 0.3],
    ],
    exemption: { fraction: 1 / 3, cap: 500_000 },
    rebate: { incomeRate: 0.03, investRate: 0.1, cap: 750_000 },
    minTax: { dhakaCtg: 5000, otherCity: 5000, elsewhere: 5000 },
    sources: [],
    unverified: [
      'thresholds.womenSenior',
      'thresholds.disabledThirdGender',
      'thresholds.freedomFighter',
      'slabs',
      'minTax',
    ],
  },
}

/** "2025-26" of a day or month from July 2025 to June 2026 */
export const fyOfMonth = (month: string) => yearOf(fiscalYearOf(month)).fy

/** Of the income year in which a day or month lies. */
export const taxRulesFor = (month: string, edits?: TaxRuleEdits[]) => taxRulesForYear(fyOfMonth(month), edits)

/** A year's rules, with what the company changed of them; a year that isn't known yet goes by the last one that is. */
export function taxRulesForYear(fy: string, edits: TaxRuleEdits[] = []): TaxRules {
  const rules = structuredClone(FY_TAX_RULES[fy]) ?? assumedRules(fy)
  const edit = edits.find(one => one.fy === fy && one.editedAt)
  if (!edit) return rules
  const { thresholds, slabs, exemption, rebate, minTax, editedBy, editedAt } = structuredClone(edit)
  return {
    ...rules,
    thresholds: { ...rules.thresholds, ...thresholds },
    slabs: slabs?.length ? slabs : rules.slabs,
    exemption: { ...rules.exemption, ...exemption },
    rebate: { ...rules.rebate, ...rebate },
    minTax: { ...rules.minTax, ...minTax },
    ...(editedBy && { editedBy }),
    ...(editedAt && { editedAt }),
  }
}

function assumedRules(fy: string): TaxRules {
  const known = Object.keys(FY_TAX_RULES).sort()
  const nearest = known.findLast(year => year <= fy) ?? known[0]
  const rules = structuredClone(FY_TAX_RULES[nearest as string]) as TaxRules
  return { ...rules, ...yearOf(Number(fy.slice(0, 4))), assumed: true }
}

function yearOf(first: number) {
  const next = first + 1
  return { fy: `${first}-${String(next).slice(-2)}`, from: `${first}-07-01`, to: `${next}-06-30` }
}
