import { type Compared, type Filled, wordIn } from './fill-slots'
import type { Request } from './read-request'
import { asks, denies, isNot, isOwn, meansAll, meansOther, saysLittle, type Word } from './read-words'
import { daysSaid } from './skill-index'
import { inSpan, isAmong } from './spans'

/** What somebody, some days or a number tell: as much as a word that several skills know. */
export const SPAN = 0.3

interface Explained {
  /** what belongs to the phrase, or to what it takes */
  fits?: number
  /** what is left, and means something else */
  misses?: number
  /** what is left and hardly matters */
  little?: number
}

/** How much of a request one way of asking for a skill accounts for. */
export function explain(compared: Compared, { explained }: Filled): Required<Explained> {
  const { request, phrase } = compared
  const words = request.words.filter(word => !isAmong(explained, word) && !inSpan(request, word))
  // "Who is late today?" tells nothing of today once it was asked about "yesterday and today"
  const isOfOther = request.days.some(day => isAmong(explained, day))
  const spans = [...request.people, ...request.days, ...request.numbers, ...request.things]
  const parts: Explained[] = [
    { fits: SPAN * explained.length },
    ...words.map(word => explainWord(compared, word)),
    ...spans
      .filter(span => !isAmong(explained, span))
      .map(({ text }) =>
        !isOfOther && phrase.days.includes(daysSaid(text)) ? { fits: SPAN } : { misses: 2 * SPAN },
      ),
  ]
  const all = { fits: 0, misses: 0, little: 0 }
  for (const { fits = 0, misses = 0, little = 0 } of parts) {
    all.fits += fits
    all.misses += misses
    all.little += little
  }
  return all
}

function explainWord(compared: Compared, word: Word): Explained {
  const { index, request, meant, phrase } = compared
  const meanings = meant.get(word) ?? []
  const weight = index.weightOf(word, meanings[0])
  // "earned leave" is nothing that somebody earns
  if (isKindOfLeave(request, word)) return phrase.stems.has('leav') ? {} : { misses: 1 }
  if (wordIn(compared, word)) return { fits: weight }
  // "hasn't", "has not"
  if (denies(word) && phrase.words.some(denies)) return {}
  if (turns(word)) return { misses: 1 }
  // "chuti ki monjur hoyeche?" only asks whether
  if (asks(word)) return { misses: /^(?:ki|কি)$/.test(word.typed) ? weight / 2 : weight }
  if (meanings.some(stem => index.wordsOf.get(phrase.skill)?.has(stem))) return { fits: weight / 2 }
  if (isOwn(word)) return phrase.words.some(isOwn) ? {} : { little: weight + 2 * SPAN }
  // "everybody's overtime" asks who did how much
  if (meansAll(word) && phrase.words.some(({ stem }) => stem === 'who' || stem === 'whos')) return {}
  return saysLittle(word) ? { little: weight } : { misses: weight }
}

/** "Approve Karim's sick leave": they ask about leave, of whatever kind. */
const isKindOfLeave = ({ text, words }: Request, { at }: Word) =>
  words.length > 2 && KIND_OF_LEAVE.test(text.slice(at))

const KIND_OF_LEAVE = /^(?:sick|casual|earned|annual|medical|unpaid|maternity) leave\b/i

/** Who isn't off, who would be if it rained, or why they are, is another question than whether they are. */
export const turns = (word: Word) =>
  isNot(word) || meansOther(word) || word.stem === 'who' || LIMITS.has(word.typed)

const LIMITS = new Set(
  `every each if unless except only but or until without instead more most less least why keno কেন kivabe kibhabe কিভাবে
  কীভাবে`
    .normalize('NFKC')
    .split(/\s+/),
)
