import type { StepBlock } from './steps'

/** What a block still needs, each to follow "This block". */
export function stepBlockProblems({ type, q, text, options = [] }: StepBlock): string[] {
  const isTyping = type === 'typing'
  const isChoice = type === 'quiz' || type === 'scenario'
  return [
    isBlank(q) && !(isTyping && !isBlank(text)) && 'has no question',
    isTyping && isBlank(text || q) && 'has no passage',
    isChoice && !options.some(({ ok, pts = 0 }) => ok || pts > 0) && 'has no right answer',
    isChoice && options.filter(({ t }) => !isBlank(t)).length < 2 && 'needs two answers',
    // one that reads as no number would fail every applicant
    type === 'number' && !isNumber(options[0]?.t) && 'has no right answer',
  ].filter(problem => typeof problem === 'string')
}

const isBlank = (text = '') => !text.trim()
const isNumber = (text = '') => !isBlank(text) && Number.isFinite(Number(text))
