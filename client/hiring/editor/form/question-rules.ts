/*
 * Reads the conditions of rules, which are stored as short strings, and puts them into words.
 */
import type { JobQuestion, QuestionKind, QuestionRule } from '../../../../model/hiring/job'

/** Older questions kept their only rule by itself. */
export const rulesOf = ({ rules, knockout }: JobQuestion): QuestionRule[] =>
  rules ?? (knockout ? [knockout] : [])

export const NUMBER_OPERATORS = {
  '<': 'Under',
  '<=': 'At most',
  '>': 'Over',
  '>=': 'At least',
  '=': 'Exactly',
} as const
type Operator = keyof typeof NUMBER_OPERATORS

export const limitOf = (when: string) => {
  // The two-character signs come first, or "<=5" would be read as "<" with the value "=5". Text
  // without a sign gives an undefined sign and an empty value.
  const [, sign, value = ''] = /^(<=|>=|<|>|=)\s*(.*)$/.exec(when) ?? []
  return { sign: sign as Operator | undefined, value }
}

/** When a rule applies, in words. */
export function ruleSentence({ when }: QuestionRule, kind: QuestionKind) {
  if (when === 'empty') return 'If left empty'
  // "any:A|B" becomes "If A or B" and "none:A|B" becomes "If none of A, B".
  const [, how, list = ''] = /^(any|none):(.*)$/s.exec(when) ?? []
  if (how)
    return how === 'any' ? `If ${list.split('|').join(' or ')}` : `If none of ${list.split('|').join(', ')}`
  if (kind === 'yesno') return when === 'no' ? 'If “No”' : 'If “Yes”'
  const { sign, value } = limitOf(when)
  if (kind === 'number' && sign) return `If ${NUMBER_OPERATORS[sign].toLowerCase()} ${value}`
  return kind === 'multi' ? `If they pick “${when}”` : `If “${when}”`
}

export const firstCondition = ({ kind, options = [] }: JobQuestion) => {
  if (kind === 'yesno') return 'no'
  if (kind === 'number') return '<1'
  // The last choice with text, so ["A", "B", ""] gives "B". With none filled in, the condition
  // stays blank until one is chosen.
  if (kind === 'select' || kind === 'multi') return options.findLast(option => option.trim()) ?? ''
  return 'empty'
}
