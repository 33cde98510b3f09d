/*
 * Tells which rules of a question an answer meets. The answer and the values that a rule names are
 * normalised the same way, digits included, before they are compared. Where a number question has
 * a rule that compares sizes, the answer must first read as a plain number; if it doesn't, one
 * flag for reviewers comes back in place of the rules.
 */
import { latinDigits } from '../../../model/bangla-digits'
import type { JobQuestion, QuestionRule } from '../../../model/hiring/job'
import { normText } from '../../../model/words'
import { numberIn } from './number-in'

/**
 * An empty list of rules still wins over the knockout, since ?? passes on only null and undefined.
 */
const rulesOf = ({ rules, knockout }: JobQuestion): QuestionRule[] => rules ?? (knockout ? [knockout] : [])

/** Which rules of a question an answer meets. A number that can't be told turns nobody down: reviewers see it. */
export function metRules(question: JobQuestion, answer: string | string[] | undefined): QuestionRule[] {
  const given = [answer ?? []].flat().map(plain).filter(Boolean)
  const [text] = given
  const isCompared = question.kind === 'number' && rulesOf(question).some(({ when }) => COMPARED.test(when))
  if (text && isCompared && numberFor(question, text) === undefined)
    return [
      { when: '', flag: true, reason: `“${text.slice(0, 60)}” isn’t a plain number: compare it yourself` },
    ]
  return rulesOf(question).filter(({ when }) => isMet(when, question, given))
}

const COMPARED = /^(<=|>=|<|>|=)\s*(-?[\d.]+)$/

function isMet(when: string, question: JobQuestion, given: string[]) {
  if (when === 'empty') return given.length === 0
  const [text] = given
  // Stands before the lists, so a question left unanswered doesn't meet a “none:” rule either,
  // though nothing on its list was given.
  if (!text) return false
  const [, sign, limit] = COMPARED.exec(when) ?? []
  if (question.kind === 'number' && sign)
    return compare(numberFor(question, text) ?? Number.NaN, sign, Number(limit))
  const [, how, list = ''] = /^(any|none):(.*)$/s.exec(when) ?? []
  const named = how ? list.split('|').map(plain) : [plain(when)]
  const isAmong = given.some(one => named.includes(one))
  return how === 'none' ? !isAmong : isAmong
}

/** "5 years" is 5 where years are asked for; "6 months" isn't 6 there, nor is "25k" 25. */
function numberFor({ label, bn = '' }: JobQuestion, text: string) {
  const asked = new Set([...wordsOf(`${label} ${bn}`), 'tk', 'taka', 'bdt'])
  // A bare number has no words and passes, and so does “500 tk” whatever the label says.
  return wordsOf(text).every(word => asked.has(word)) ? numberIn(text) : undefined
}

/**
 * Bangla writes vowel signs as marks, so without \p{M} its words would break apart at them. One
 * final s goes on both sides: “1 year” fits a label that says “Years”.
 */
const wordsOf = (text: string) =>
  (plain(text).match(/[\p{L}\p{M}]+/gu) ?? []).map(word => word.replace(/s$/, ''))

function compare(value: number, sign: string, limit: number) {
  if (sign === '<') return value < limit
  if (sign === '<=') return value <= limit
  if (sign === '>') return value > limit
  return sign === '>=' ? value >= limit : value === limit
}

const plain = (text: string) => latinDigits(normText(text))
