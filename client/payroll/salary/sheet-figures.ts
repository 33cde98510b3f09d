import { digitsOnly } from '../../../model/bangla-digits'
import { groupBy } from '../../../model/group-by'
import { plainName } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { checkSalaryLine, grossPay, isMasked, netPay, typedTaka } from '../../../model/payroll/salary-line'
import { rememberedOf } from '../../../model/remembered'
import type { WorkingLine } from './working-line'

/** What a line comes to, and what is wrong with it; worked out once for each state of a line. */
export const figuresOf = rememberedOf((line: WorkingLine): LineFigures => {
  const strict = checkSalaryLine(line, { strict: true })
  return {
    gross: grossPay(line),
    tax: typedTaka(line.tax),
    net: netPay(line),
    // what the tax office takes can be saved
    problem: strict && checkSalaryLine(line),
    strict,
  }
})

interface LineFigures {
  gross: number
  tax: number
  net: number
  /** what can't be saved like this */
  problem: string
  /** what the tax office wouldn't take */
  strict: string
}

// what follows is asked of the same list by several parts of the page, each time one of them is drawn

export const totalsOf = rememberedOf((lines: WorkingLine[]) => ({
  gross: sumOf(lines, line => figuresOf(line).gross),
  tax: sumOf(lines, line => figuresOf(line).tax),
  net: sumOf(lines, line => figuresOf(line).net),
}))

/** Whole TINs that stand on more than one of these. */
export const repeatedTins = rememberedOf((lines: { tin: string }[]) => {
  const seen = new Set<string>()
  const repeated = new Set<string>()
  for (const { tin } of lines) {
    const digits = wholeTin(tin)
    if (digits) (seen.has(digits) ? repeated : seen).add(digits)
  }
  return repeated
})

/** Names that several of these bear: their rows also show a number. */
export const repeatedNames = rememberedOf(
  (people: { name: string }[]) =>
    new Set(
      [...groupBy(people, ({ name }) => plainName(name))].flatMap(([name, them]) =>
        them.length > 1 ? [name] : [],
      ),
    ),
)

export const wholeTin = (tin: string) => {
  const digits = isMasked(tin) ? '' : digitsOnly(tin)
  return digits.length === 12 ? digits : ''
}

const SAME_TIN = 'Same TIN as another row.'

/** What keeps somebody from saving this line, in words. */
export const problemOf = (line: WorkingLine, repeated: ReadonlySet<string>) =>
  figuresOf(line).problem || (repeated.has(wholeTin(line.tin)) ? SAME_TIN : '')

export const needsFixing = (line: WorkingLine, repeated: ReadonlySet<string>) =>
  Boolean(figuresOf(line).strict) || repeated.has(wholeTin(line.tin))

export const isTinValid = (tin: string) => isMasked(tin) || wholeTin(tin) !== ''

/** By a part of the name, or of what is known of the TIN. */
export function foundBy<Person extends { name: string; tin: string }>(people: Person[], typed: string) {
  const text = typed.trim().toLowerCase()
  if (!text) return people
  const digits = digitsOnly(typed)
  return people.filter(
    ({ name, tin }) =>
      name.toLowerCase().includes(text) || (digits !== '' && digitsOnly(tin).includes(digits)),
  )
}
