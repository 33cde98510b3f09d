import { latinDigits } from '../../../model/bangla-digits'
import type { JobQuestion, QuestionRule } from '../../../model/hiring/job'
import { normText } from '../../../model/words'

export const rulesOf = ({ rules, knockout }: JobQuestion): QuestionRule[] =>
  rules ?? (knockout ? [knockout] : [])

/** Which rules of a question an answer meets. */
export const metRules = (question: JobQuestion, answer: string | string[] | undefined) =>
  rulesOf(question).filter(({ when }) =>
    isMet(when, question, [answer ?? []].flat().map(plain).filter(Boolean)),
  )

function isMet(when: string, { kind }: JobQuestion, given: string[]) {
  if (when === 'empty') return given.length === 0
  if (!given.length) return false
  const [, sign, limit] = /^(<=|>=|<|>|=)\s*(-?[\d.]+)$/.exec(when) ?? []
  if (kind === 'number' && sign) return compare(Number(given[0]?.replaceAll(',', '')), sign, Number(limit))
  const [, how, list = ''] = /^(any|none):(.*)$/s.exec(when) ?? []
  const named = how ? list.split('|').map(plain) : [plain(when)]
  const isAmong = given.some(one => named.includes(one))
  return how === 'none' ? !isAmong : isAmong
}

function compare(value: number, sign: string, limit: number) {
  if (sign === '<') return value < limit
  if (sign === '<=') return value <= limit
  if (sign === '>') return value > limit
  return sign === '>=' ? value >= limit : value === limit
}

const plain = (text: string) => latinDigits(normText(text))
