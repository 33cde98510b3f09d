import { fiscalYearOf } from '../dates'
import { sumOf } from '../numbers'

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
type TaxRuleEdits = Pick<TaxRules, 'fy'> & Partial<TaxRules>

/** The tax office with its yearly circular, the Income Tax Act's section on the rebate, and the Finance Act of 2026. */
const PUBLISHED = [
  'https://nbr.gov.bd',
  'http://bdlaws.minlaw.gov.bd/act-1429/section-51908.html',
  'http://bdlaws.minlaw.gov.bd/act-1725.html',
]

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
    sources: [...PUBLISHED],
    unverified: ['exemption.cap', 'minTax'],
  },
  '2026-27': enacted(2026, 400_000),
  '2027-28': enacted(2027, 450_000),
  '2028-29': enacted(2028, 450_000),
  '2029-30': enacted(2029, 500_000),
}

/** As the Finance Act of 2026 sets the coming years: they differ in what is free, and from 2027-28 on in a highest rate. */
function enacted(first: number, general: number): TaxRules {
  const shared = [
    [300_000, 0.1],
    [400_000, 0.15],
    [500_000, 0.2],
    [2_000_000, 0.25],
  ] as const
  // all income above three crore
  const highest = [
    [30_000_000 - general - sumOf(shared, ([width]) => width), 0.3],
    [null, 0.35],
  ] as const
  return {
    ...yearOf(first),
    thresholds: {
      general,
      womenSenior: general + 50_000,
      disabledThirdGender: general + 125_000,
      freedomFighter: general + 150_000,
    },
    slabs: [...shared, ...(first < 2027 ? [[null, 0.3] as const] : highest)],
    exemption: { fraction: 1 / 3, cap: 500_000 },
    rebate: { incomeRate: 0.03, investRate: 0.1, cap: 750_000 },
    minTax: { dhakaCtg: 5000, otherCity: 5000, elsewhere: 5000 },
    sources: [...PUBLISHED],
    unverified: [],
  }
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
