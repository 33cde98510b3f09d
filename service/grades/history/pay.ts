import type { PayBasis } from '../../../model/grades/framework'
import type { PayBand } from '../../../model/grades/grade-change'
import type { GradeCheck } from '../../../model/grades/grade-check'
import { bandPosition, rangeOf, splitOf } from '../../../model/grades/levels'
import { type SplitLine, splitSalary } from '../../../model/grades/split-salary'
import { formatTaka } from '../../../model/money-text'
import type { Standing } from '../frameworks/frameworks'
import { formerFloor } from '../presets'
import type { GradeState } from './entries'

export interface Pay {
  gross: number
  basic: number
  /** how it divided when it was set: splits change later, and a level has another one than the next */
  lines: SplitLine[]
}

export const NO_PAY = { gross: null, basic: null, lines: [] }

export const payOf = ({ gross, basic, lines }: Pick<GradeState, 'gross' | 'basic' | 'lines'>): Pay | null =>
  gross === null ? null : { gross, basic: basic ?? gross, lines }

type OnLevel = Pick<Standing, 'framework' | 'level'>

/** A month's pay on a level, from its gross or from its basic. */
export function payOn({ framework, level }: OnLevel, amount: number, basis: PayBasis): Pay {
  const split = splitOf(framework.data, level)
  if (!split) return { gross: amount, basic: amount, lines: [] }
  const { gross, basic, lines } = splitSalary(split, amount, basis)
  return { basic, gross: basis === 'gross' ? amount : gross, lines }
}

export const bandOf = ({ pay }: Standing['level']): PayBand => ({ basis: pay.basis, ...rangeOf(pay) })

export const NO_BAND = { min: null, max: null }

export const isInBand = ({ level }: OnLevel, pay: Pay) => {
  const { basis, min, max } = bandOf(level)
  return (bandPosition(pay[basis], min, max) ?? 'in') === 'in'
}

/** A level as the law had it on a day, which may be before the gazette that its framework follows. */
export function levelOn({ framework, level }: OnLevel, day: string): OnLevel {
  const { floor: now, code, pay } = level
  if (!framework.data.legal || !now || day >= framework.effectiveFrom) return { framework, level }
  const floor = formerFloor(framework.presetKey, now.of ?? code, day)
  const min = pay.mode === 'statutory' ? (floor?.[pay.basis] ?? null) : pay.min
  return { framework, level: { ...level, floor, pay: { ...pay, min } } }
}

/** What is to be known of this pay on this level; `block` stands for what the law forbids. */
export function payChecks({ framework, level }: OnLevel, pay: Pay): GradeCheck[] {
  const checks: GradeCheck[] = []
  const legal = underLegalMinimum({ framework, level }, pay)
  if (legal) checks.push({ level: 'block', code: 'floor', text: legal })
  const { basis, min, max } = bandOf(level)
  const position = bandPosition(pay[basis], min, max)
  if (position && position !== 'in' && !legal)
    checks.push({
      level: 'warn',
      code: 'band',
      text: `${formatTaka(pay[basis])} ${basis} is ${position} the band of ${level.code}, which ${
        position === 'below' ? `begins at ${formatTaka(min)}` : `ends at ${formatTaka(max)}`
      }.`,
    })
  const split = splitOf(framework.data, level)
  if (!split) return checks
  const { over, missing } = splitSalary(split, pay.gross, 'gross')
  if (missing.length)
    checks.push({
      level: 'warn',
      code: 'split',
      text: `The split “${split.name}” has no figure yet for ${missing.join(', ')}: this pay is divided without it.`,
    })
  if (over)
    checks.push({
      level: 'warn',
      code: 'split',
      text: `The parts of the split “${split.name}” come to more than ${formatTaka(pay.gross)}.`,
    })
  if (pay.basic < (pay.gross * split.basicMinPct) / 100)
    checks.push({
      level: 'warn',
      code: 'basic_share',
      text: `Basic is under ${split.basicMinPct} percent of gross. Provident fund, gratuity and bonuses are worked out on it.`,
    })
  return checks
}

/** The same pay, or the least that the law lets a level pay. */
export function lawfulPay(on: OnLevel, pay: Pay): Pay {
  const { floor } = on.level
  if (!floor || !underLegalMinimum(on, pay)) return pay
  const lifted = payOn(on, Math.max(pay.gross, floor.gross), 'gross')
  return floor.basic !== null && lifted.basic < floor.basic ? payOn(on, floor.basic, 'basic') : lifted
}

/** Says by which minimum this pay is too low; nothing where the law is kept. */
export function underLegalMinimum({ framework, level }: OnLevel, pay: Pick<Pay, 'gross' | 'basic'>) {
  const { floor } = level
  if (!framework.data.legal || !floor) return undefined
  if (pay.gross < floor.gross)
    return `${formatTaka(pay.gross)} is under the legal minimum of ${level.code}, ${formatTaka(floor.gross)} gross.`
  if (floor.basic !== null && pay.basic < floor.basic)
    return `With this pay, basic is ${formatTaka(pay.basic)}: under the legal minimum of ${level.code}, ${formatTaka(floor.basic)} basic.`
  return undefined
}
