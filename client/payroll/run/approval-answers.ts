import { sumOf } from '../../../model/numbers'
import type { FundKind, PayrollRun, RunAnswer } from '../../../model/payroll/payroll-run'
import { type BonusKind, parseAmount, typedTaka } from '../../../model/payroll/salary-line'
import type { SheetLine } from '../../../model/payroll/salary-month'

/** What somebody answered of a month's questions, as typed. */
export interface ApprovalAnswers {
  /** the colleague who somebody is, or `others` */
  person: Record<string, string>
  bonus: Record<string, Partial<Record<BonusKind, string>>>
  /** what of somebody's contribution goes into the gratuity fund */
  gratuity: Record<string, string>
  fund: FundKind | ''
  dept: Record<string, string>
}

/** Begins with what their lines say already. */
export const firstApprovalAnswers = (
  { blockers, fundsKind }: PayrollRun,
  lines: ReadonlyMap<string, SheetLine>,
): ApprovalAnswers => ({
  person: {},
  bonus: Object.fromEntries(
    blockers
      .filter(({ kind }) => kind === 'bonus')
      .map(({ emp }) => [
        emp,
        Object.fromEntries(
          Object.entries(lines.get(emp)?.bonusSplit ?? {}).map(([kind, part]) => [kind, String(part)]),
        ),
      ]),
  ),
  gratuity: {},
  fund: fundsKind,
  dept: {},
})

export const bonusLeft = (line: SheetLine | undefined, parts: ApprovalAnswers['bonus'][string] = {}) =>
  typedTaka(line?.amounts.bonus ?? 0) - sumOf(Object.values(parts), part => typedTaka(part ?? ''))

/** How many questions are open, and whether an answer can't be true. */
export function judgeAnswers(
  { blockers }: PayrollRun,
  { person, bonus, gratuity, fund, dept }: ApprovalAnswers,
  lines: ReadonlyMap<string, SheetLine>,
) {
  const left = (emp: string) => bonusLeft(lines.get(emp), bonus[emp])
  const open = blockers.filter(({ kind, emp }) => {
    if (kind === 'person') return !person[emp]
    if (kind === 'bonus') return left(emp) !== 0
    return kind === 'funds' ? !fund && !gratuity[emp]?.trim() : !dept[emp]
  }).length
  const isWrong = blockers.some(({ kind, emp }) => {
    if (kind === 'bonus') return left(emp) < 0
    const typed = gratuity[emp]?.trim()
    if (kind !== 'funds' || !typed) return false
    const amount = parseAmount(typed)
    return !(amount >= 0 && amount <= typedTaka(lines.get(emp)?.amounts.pf ?? 0))
  })
  return { open, isWrong }
}

/**
 * By how much the month's tax changes with what bonuses were: an advance is taxed with the pay that it is kept back from. What
 * somebody withholds by hand stays.
 */
export const taxChange = (
  { blockers }: PayrollRun,
  { bonus }: ApprovalAnswers,
  lines: ReadonlyMap<string, SheetLine>,
  suggest: (line: SheetLine) => number,
) =>
  sumOf(blockers, ({ kind, emp }) => {
    const line = lines.get(emp)
    if (kind !== 'bonus' || !line) return 0
    const before = suggest(line)
    return typedTaka(line.tax) === before ? suggest({ ...line, bonusSplit: bonus[emp] ?? {} }) - before : 0
  })

/** Says of all that is left of the bonuses what it was, as in the month of a festival. */
export function restOfBonusesAs(
  kind: BonusKind,
  { blockers }: PayrollRun,
  { bonus }: ApprovalAnswers,
  lines: ReadonlyMap<string, SheetLine>,
): ApprovalAnswers['bonus'] {
  const asked = blockers.filter(blocker => blocker.kind === 'bonus')
  return Object.fromEntries(
    asked.map(({ emp }) => {
      const parts = bonus[emp] ?? {}
      const left = bonusLeft(lines.get(emp), parts)
      return [emp, left > 0 ? { ...parts, [kind]: String(typedTaka(parts[kind] ?? '') + left) } : parts]
    }),
  )
}

/** As they are sent, once for each person of whom something was said. */
export function answersToSend({ blockers }: PayrollRun, { person, bonus, gratuity, dept }: ApprovalAnswers) {
  return [...new Set(blockers.map(({ emp }) => emp))].flatMap((id): RunAnswer[] => {
    const parts = Object.entries(bonus[id] ?? {}).flatMap(([kind, part]) => {
      const amount = typedTaka(part ?? '')
      return amount ? [[kind, amount]] : []
    })
    const typed = gratuity[id]?.trim()
    const said = {
      ...(person[id] && { person: person[id] }),
      ...(bonus[id] && { bonusSplit: Object.fromEntries(parts) }),
      ...(typed && { fundSplit: { gf: typedTaka(typed) } }),
      ...(dept[id] && { dept: dept[id] }),
    }
    return Object.keys(said).length ? [{ id, ...said }] : []
  })
}
