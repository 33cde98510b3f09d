/*
 * Translates payroll records between the worded keys used inside the program and the short keys
 * they travel under, in both directions. One table drives it: the reverse table and the key types
 * are derived from it, so a new pair is added in one place. Months build on the functions for
 * parts, which rename line by line, and other fields pass through unchanged.
 */
import type { PayProfile, PayProfiles } from './pay-profile'
import type { PayYear } from './pay-year'
import type { SalaryMonth, SheetLine, SheetLineDraft, SheetPart, SheetSave } from './salary-month'

/** Salaries travel under short names that callers rely on. What keeps them, adds them up or shows them uses words. */
const WORDS = {
  ...({ a: 'amounts', cm: 'comment', thr: 'threshold', inv: 'invested', pfe: 'employeePf' } as const),
  ...({ bs: 'bonusSplit', fs: 'fundSplit', att: 'attendance', arr: 'arrears', rec: 'recovery' } as const),
  ...({ fest: 'festival', st: 'status', desig: 'designation', sid: 'staffId', acct: 'account' } as const),
}
/**
 * The same pairs turned round, so no two short names may share a word: the later would replace the
 * earlier.
 */
const SHORT = Object.fromEntries(Object.entries(WORDS).map(([short, word]) => [word, short]))

type Words = typeof WORDS
/**
 * Does for the types what `SHORT` does at run time; it needs the literal words that `as const`
 * keeps.
 */
type Short = { [Name in keyof Words as Words[Name]]: Name }
type Renamed<T, Names> = {
  [Name in keyof T as Name extends keyof Names ? Names[Name] & string : Name]: T[Name]
}

/** A line, a profile or an answer as it travels. */
export type Sent<T> = Renamed<T, Short>

export const asSent = <T extends object>(said: T) => renamed(said, SHORT) as Sent<T>
export const inWords = <T extends object>(sent: T) => renamed(sent, WORDS) as Renamed<T, Words>

/** Without lists of its entries: a sheet has ten thousand lines. */
function renamed(record: object, names: Record<string, string>) {
  const sent: Record<string, unknown> = {}
  // `amounts` becomes `a` on the way out, while `start`, which has no entry, keeps its name. Only
  // the top level is renamed; nested values are passed on as they are.
  for (const name in record) sent[names[name] ?? name] = record[name as keyof typeof record]
  return sent
}

export interface SentProfiles extends Omit<PayProfiles, 'emps'> {
  emps: Sent<PayProfile>[]
}

export type SentSheet = Omit<SheetSave, 'lines'> & { lines: Sent<SheetLineDraft>[] }

export type SentMonth = ReturnType<typeof monthAsSent>

export const monthAsSent = ({ emps, ...sheet }: SalaryMonth) => ({
  ...partAsSent(sheet),
  emps: emps.map(asSent),
})

export const monthInWords = ({ emps, ...sheet }: SentMonth): SalaryMonth => ({
  ...partInWords(sheet),
  emps: emps.map(inWords),
})

export type SentPart = Omit<SheetPart, 'lines' | 'missing'> &
  Record<'lines', Sent<SheetLine>[]> & { missing?: Sent<SheetLine>[] }

/**
 * An absent `missing` adds no key at all, whereas an empty list stays an empty list.
 */
export const partAsSent = <Part extends SheetPart>({ lines, missing, ...part }: Part) => ({
  ...part,
  lines: lines.map(asSent),
  ...(missing && { missing: missing.map(asSent) }),
})

export const partInWords = <Part extends SentPart>({ lines, missing, ...part }: Part) => ({
  ...part,
  lines: lines.map(inWords),
  ...(missing && { missing: missing.map(inWords) }),
})

export type SentYear = ReturnType<typeof yearAsSent>

export const yearAsSent = ({ rows, emps, ...year }: PayYear) => ({
  ...year,
  rows: rows.map(asSent),
  emps: emps.map(asSent),
})
