import type { StepBlock } from '../../../model/hiring/steps'
import { sumOf } from '../../../model/numbers'
import type { StoredAnswer } from './answer-sheets'
import { numberIn } from './number-in'

/** The points that an answer gets and the most there were; nothing where a person scores it. */
export function markOf(block: StepBlock, answer: StoredAnswer['answer']): [number, number] | undefined {
  const most = block.points ?? 1
  switch (block.type) {
    case 'quiz':
    case 'scenario':
      return [shareOfChoice(block, answer) * most, most]
    case 'number':
      return [isRightNumber(block, String(answer ?? '')) ? most : 0, most]
    case 'typing':
      return typingMark(block, answer, most)
    default:
      return undefined
  }
}

/** All right ones and no others, unless answers have points of their own. */
function shareOfChoice({ options = [] }: StepBlock, answer: StoredAnswer['answer']) {
  const chosen = Array.isArray(answer) ? answer : [answer]
  const picked = options.filter(({ id }) => id && chosen.includes(id))
  const best = Math.max(0, ...options.map(({ pts = 0 }) => pts))
  if (best) return Math.min(1, sumOf(picked, ({ pts = 0 }) => pts) / best)
  return options.every(option => Boolean(option.ok) === picked.includes(option)) ? 1 : 0
}

function isRightNumber({ options = [] }: StepBlock, typed: string) {
  const [right, near] = options.map(({ t }) => numberIn(t))
  const given = numberIn(typed)
  if (right === undefined || given === undefined) return false
  // half a billionth, as 0.1 and 0.2 don't make 0.3
  return Math.abs(given - right) <= (near ?? 0) + 1e-9 * Math.max(1, Math.abs(right))
}

/** In full when both targets are met, half when both nearly are. Whoever can't type Bangla loses nothing by it. */
function typingMark(
  block: StepBlock,
  answer: StoredAnswer['answer'],
  most: number,
): [number, number] | undefined {
  const typed = typeof answer === 'object' && answer && 'text' in answer ? answer : undefined
  if (typed?.cantType) return undefined
  if (!typed?.text.trim()) return [0, most]
  const { wpm, accuracy } = typingSpeed(block.text || block.q, typed)
  const share = Math.min(wpm / (block.targetWpm ?? 25), accuracy / (block.minAccuracy ?? 90))
  return [share >= 1 ? most : share >= 0.8 ? most / 2 : 0, most]
}

/** Words a minute, and how many per cent of what was typed is as it stands in the passage. */
function typingSpeed(passage: string, { text, seconds }: { text: string; seconds: number }) {
  const wanted = wordsOf(passage)
  const typed = wordsOf(text)
  const right = typed.filter((word, at) => word === wanted[at]).length
  return {
    wpm: typed.length / (Math.max(1, seconds) / 60),
    accuracy: (right / Math.max(1, typed.length)) * 100,
  }
}

const wordsOf = (text: string) => text.trim().split(/\s+/).filter(Boolean)

/** Of a hundred; nothing while no question was marked. */
export function scoreOf(marks: ([number, number] | undefined)[]) {
  const counted = marks.filter(mark => mark !== undefined)
  const most = sumOf(counted, ([, one]) => one)
  return most ? Math.round((sumOf(counted, ([got]) => got) / most) * 100) : null
}
