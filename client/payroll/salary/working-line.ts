import { digitsOnly } from '../../../model/bangla-digits'
import { sumOf } from '../../../model/numbers'
import type { PayProfile } from '../../../model/payroll/pay-profile'
import {
  BONUS_KINDS,
  type BonusKind,
  isMasked,
  ofEachHead,
  PAY_HEAD_KEYS,
  PAY_HEADS,
  type PayHead,
  type SalaryLine,
  typedTaka,
} from '../../../model/payroll/salary-line'
import type { SheetLine, SheetLineDraft } from '../../../model/payroll/salary-month'
import { masked } from '../../../model/people/payout'
import { rememberedOf } from '../../../model/remembered'

/** A line while somebody works on it. */
export interface WorkingLine extends SheetLine {
  /** names it on the screen, also before it has an id */
  key: string
  /** its tax follows the suggestion */
  auto: boolean
  isChanged: boolean
  /** the line as somebody else saved it meanwhile */
  theirs?: SheetLine
}

export type LineField =
  PayHead | 'name' | 'tin' | 'tax' | 'comment' | 'threshold' | 'invested' | 'start' | 'employeePf' | 'loan'

/** What the tax to withhold depends on. */
const TAXED: LineField[] = [...PAY_HEAD_KEYS, 'threshold', 'invested', 'start']

/** The same one each time: what thousands of lines come to is worked out only for those that changed. */
export const workingLine = (line: SheetLine, auto = false) => (auto ? following : standing)(line)

const workingWith = (auto: boolean) =>
  rememberedOf((line: SheetLine): WorkingLine => ({ ...line, key: line.id, auto, isChanged: false }))
const [following, standing] = [workingWith(true), workingWith(false)]

type Suggest = (line: WorkingLine) => number

/** A line after somebody typed into one of its fields. */
export function typedInto(line: WorkingLine, field: LineField, value: string, suggest: Suggest): WorkingLine {
  const { fundSplit, ...next }: WorkingLine = { ...line, isChanged: true }
  if (field in PAY_HEADS) next.amounts = { ...line.amounts, [field]: value }
  else Object.assign(next, { [field]: value })
  // what it was said to be made of no longer fits into it
  if (field === 'bonus' && unsplitBonus(next) < 0) next.bonusSplit = {}
  if (field === 'tax') return { ...next, ...(fundSplit && { fundSplit }), auto: false }
  const taxed = next.auto && TAXED.includes(field) ? withSuggestedTax(next, suggest) : next
  return fundSplit && field !== 'pf' ? { ...taxed, fundSplit } : taxed
}

/** The same for what a bonus is made of. */
export function splitInto(line: WorkingLine, kind: BonusKind, value: string, suggest: Suggest): WorkingLine {
  const next = { ...line, isChanged: true, bonusSplit: { ...line.bonusSplit, [kind]: value } }
  return next.auto ? withSuggestedTax(next, suggest) : next
}

export const withSuggestedTax = (line: WorkingLine, suggest: Suggest): WorkingLine => ({
  ...line,
  tax: suggest(line),
  auto: true,
  isChanged: true,
})

/** The part of the bonus of which nobody has said what it was. */
export const unsplitBonus = ({ amounts, bonusSplit }: Pick<SalaryLine, 'amounts' | 'bonusSplit'>) =>
  typedTaka(amounts.bonus) - sumOf(Object.values(bonusSplit), typedTaka)

let lastNew = 0

export function blankSalaryLine(profile?: PayProfile): WorkingLine {
  const {
    id = '',
    name = '',
    tin = '',
    threshold = '',
    invested = '',
    start = '',
    employeePf = 0,
    loan = 0,
  } = profile ?? {}
  return {
    ...{ id, name, tin, threshold, invested, start, employeePf, loan },
    key: id || `new-${++lastNew}`,
    amounts: { ...NOTHING_PAID, ...profile?.amounts },
    tax: 0,
    comment: 'Paid',
    bonusSplit: {},
    etds: profile?.etds ?? false,
    dept: '',
    rev: 0,
    auto: Boolean(profile),
    isChanged: true,
  }
}

const NOTHING_PAID: SalaryLine['amounts'] = ofEachHead(() => 0)

/** As it is sent. */
export const lineDraft = (line: SheetLine): SheetLineDraft => ({
  id: line.id,
  name: line.name,
  tin: line.tin,
  amounts: line.amounts,
  tax: line.tax,
  comment: line.comment,
  threshold: line.threshold,
  invested: line.invested,
  start: line.start,
  employeePf: line.employeePf || 0,
  loan: line.loan || 0,
  bonusSplit: Object.fromEntries(
    Object.keys(BONUS_KINDS).flatMap(kind => {
      const amount = typedTaka(line.bonusSplit[kind as keyof typeof BONUS_KINDS] ?? 0)
      return amount ? [[kind, amount]] : []
    }),
  ),
  rev: line.rev,
  ...(line.fundSplit && { fundSplit: line.fundSplit }),
  ...(line.sealed && { sealed: line.sealed }),
})

/**
 * The sheet after the service told how it stands. What somebody changed here and hasn't saved stays; where others
 * changed the same line, both versions are known.
 */
export function broughtUpToDate(
  lines: WorkingLine[],
  saved: SheetLine[],
  off: ReadonlySet<string>,
  auto: boolean,
) {
  const own = lines.filter(({ isChanged }) => isChanged)
  const settled = new Set<WorkingLine>()
  const known = saved
    .filter(({ id }) => !off.has(id))
    .map(line => {
      // a new one has no id here when nobody heard whether it was saved
      const mine =
        own.find(one => one.id === line.id) ?? own.find(one => !settled.has(one) && isNewAs(one, line))
      if (mine) settled.add(mine)
      if (!mine || saysTheSame(mine, line)) return workingLine(line, auto)
      return mine.rev === line.rev ? mine : { ...mine, theirs: line }
    })
  return [...known, ...own.filter(line => !settled.has(line))]
}

/** The line that somebody's own became once it was saved; a new one is known by what it says. */
export const savedAs = (line: WorkingLine | undefined, saved: SheetLine[]) =>
  line && saved.find(one => (line.id ? one.id === line.id : isNewAs(line, one)))

/** Whether a new line became this one: who is known by their TIN is called as the company knows them. */
const isNewAs = (line: WorkingLine, saved: SheetLine) =>
  !line.id && saysTheSame(line.tin ? { ...line, name: saved.name } : line, saved)

const saysTheSame = (one: SheetLine, other: SheetLine) => said(one) === said(other)

/** As the service keeps it, whichever way it was typed. */
function said(line: SheetLine) {
  const {
    name,
    tin,
    amounts,
    tax,
    comment,
    threshold,
    invested,
    start,
    employeePf,
    loan,
    bonusSplit,
    fundSplit,
  } = lineDraft(line)
  const digits = digitsOnly(tin)
  return JSON.stringify([
    name.trim(),
    isMasked(tin) ? tin.trim() : masked(digits),
    PAY_HEAD_KEYS.map(head => typedTaka(amounts[head])),
    [tax, employeePf, loan].map(typedTaka),
    [threshold, invested].map(typed => String(typed).trim() && typedTaka(typed)),
    [comment.trim() || 'Paid', start, bonusSplit, fundSplit?.gf],
  ])
}
