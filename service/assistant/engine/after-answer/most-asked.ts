import { comparable } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { MOST_IN_BANGLA } from './most-in-bangla'
import { OF_THEM } from './of-them'

/** What is compared: `worth` is “best” and “worst”, `turn` whom or what to take up first. Without it, they only ask for the most. */
type By = 'size' | 'amount' | 'time' | 'lateness' | 'progress' | 'age' | 'worth' | 'turn'

export interface MostAsked {
  by?: By
  /** the smallest, the oldest, the worst */
  isLeast: boolean
  /** "Of them", "oder moddhe" */
  isOfThose: boolean
  /** it makes no sense without a list, while “who worked most?” is a question of its own */
  isOfList: boolean
  asksWho: boolean
}

/**
 * "Which of them is furthest behind?", "oder moddhe shobcheye boro ta kar", "কোনটা সবচেয়ে পুরনো": the one that stands out, in whatever
 * order it is said. With any other word, such as “beton” or “project”, it is a question about that.
 */
export function mostAsked(text: string): MostAsked | undefined {
  if (text.length > LONGEST) return undefined
  const asked = comparable(text).trim().toLowerCase()
  const isOfThose = OF_THEM.test(asked) || OF_WHAT_WAS_TOLD.test(asked)
  const said = asked.replace(OF_THEM, ' ').replace(MOST, ' most ').match(WORD) ?? []
  if (!said.length) return undefined
  const read = said.map(word => WORDS.find(([words]) => words.test(word))?.[1])
  if (!read.every(one => one !== undefined)) return undefined
  const has = (role: Role) => read.some(({ is }) => is === role)
  const kinds = new Set(read.flatMap(({ by }) => by ?? []))
  // "the most days late", "how old is the oldest"
  if (kinds.size > 1) kinds.delete('time')
  const [by, ...others] = kinds
  const isFirst = by === 'turn'
  if (others.length || isFirst !== has('to do') || (isFirst && !has('who') && !has('which'))) return undefined
  // "konta boro", "oder moddhe kar beshi"; but “oder moddhe ke notun” may be several
  const isPlain = has('plain') && ((isOfThose && by !== 'age') || (has('which') && by !== undefined))
  if (!isFirst && !has('most') && !isPlain) return undefined
  // how much somebody did is asked of everybody
  if (has('acted') && (isOfThose || !has('who'))) return undefined
  // and how old people are stands in no list
  if (has('who') && read.some(({ isOfYears }) => isOfYears)) return undefined
  const isOwn =
    has('acted') || (has('who') && (ASKED_OF_ALL.has(by) || /\b(?:most|least|fewest)\b/.test(asked)))
  return {
    ...(by && { by }),
    isLeast: read.filter(({ isLeast }) => isLeast).length % 2 === 1,
    isOfThose,
    isOfList: isOfThose || !isOwn,
    // “the oldest one, whose is it?” asks for a thing
    asksWho: has('who') && !THING_OF.test(asked),
  }
}

/** "Whom do we owe money?", "to whom most?" */
const OF_WHAT_WAS_TOLD = /^(?:and )?(?:to|by|from|for|on|with) wh/
const ASKED_OF_ALL = new Set<By | undefined>(['amount', 'time', 'lateness', 'progress'])
const THING_OF = writtenSo(
  '(?:(?: |(?<=[oaeiনোা]))(?:ta|টা) (?:kar|কার)|^whose is the (?!most|least)[\\p{L}]+(?: one)?)[^\\p{L}\\p{M}]*$',
)
const LONGEST = 100
const WORD = /[\p{L}\p{M}\p{N}]+/gu
const MOST = new RegExp(writtenSo(MOST_IN_BANGLA), 'giu')

type Role = 'who' | 'which' | 'most' | 'plain' | 'acted' | 'to do' | 'beside'
interface Read {
  is: Role
  by?: By
  isLeast?: boolean
  isOfYears?: boolean
}

const THE_ONE = '(?:t[ai]r?|ট[াি]র?)?'
const one = (words: string, read: Read) => [writtenSo(`^(?:${words})$`), read] as const
const inBangla = (words: string, read: Read) => one(`(?:${words})${THE_ONE}`, read)

const WORDS = [
  one('by|from|for|on', { is: 'beside' }),
  one('kish?e|কিসে|কীসে', { is: 'which' }),
  one('who[ms]?|whose|ke|kake|kader|কে|কাকে|কাদের', { is: 'who' }),
  inBangla('which|whats?|kon|কোন', { is: 'which' }),
  inBangla('kar|কার', { is: 'who' }),

  one('most(?:ly)?|nearly|almost|top|highest|furthest|farthest|closest|nearest', { is: 'most' }),
  one('least|lowest|fewest', { is: 'most', isLeast: true }),
  inBangla('besh?i|বেশি|বেশী', { is: 'plain' }),
  inBangla('kom|কম', { is: 'plain', isLeast: true }),

  one('biggest|largest|greatest', { is: 'most', by: 'size' }),
  one('smallest', { is: 'most', by: 'size', isLeast: true }),
  inBangla('boro|বড়ো?', { is: 'plain', by: 'size' }),
  inBangla('chh?oto|ছোটো?', { is: 'plain', by: 'size', isLeast: true }),

  one('cheapest', { is: 'most', by: 'amount', isLeast: true }),
  inBangla('worth|valuable|expensive|costs?|money|amount|dam[ir]?|mullo|taka|tk|দাম(?:ি|ী|ের)?|মূল্য|টাকা', {
    is: 'beside',
    by: 'amount',
  }),

  one('longest', { is: 'most', by: 'time' }),
  one('shortest', { is: 'most', by: 'time', isLeast: true }),
  inBangla('lomba|লম্বা', { is: 'plain', by: 'time' }),
  one('days?|din(?:er)?|দিন(?:ের)?', { is: 'beside', by: 'time' }),

  one('slowest', { is: 'most', by: 'lateness' }),
  inBangla(
    'late|behind|overdue|delayed|pic?h?h?(?:iy?e|e|one)|pec?h?h?one|der[iy]|পিছিয়ে|পিছনে|পেছনে|দেরি|দেরী|লেট',
    { is: 'beside', by: 'lateness' },
  ),
  inBangla('done|complete|finished|ahead|along|[ea]giye|এগিয়ে', { is: 'beside', by: 'progress' }),

  one('newest|latest', { is: 'most', by: 'age' }),
  one('oldest|earliest', { is: 'most', by: 'age', isLeast: true, isOfYears: true }),
  one('recent', { is: 'beside', by: 'age' }),
  inBangla('notun|নতুন', { is: 'plain', by: 'age' }),
  inBangla('pur[ao](?:no?|ton)|পুর(?:ান|ানো|াতন|নো|োনো)', { is: 'plain', by: 'age', isLeast: true }),

  one('best', { is: 'most', by: 'worth' }),
  one('worst', { is: 'most', by: 'worth', isLeast: true }),
  inBangla('bh?alo|valo|ভালো?', { is: 'beside', by: 'worth' }),
  inBangla('kharap|খারাপ', { is: 'beside', by: 'worth', isLeast: true }),

  one('first|age|আগে', { is: 'beside', by: 'turn' }),
  one(
    'call|ring|phone|ask|remind|chase|contact|write|visit|talk|start|deal|handle|pay|d(?:i|ibo|ebo)|kor(?:i|bo|a)|bolbo|dhorbo|দ(?:িব|েব|ি)ো?|কর(?:ব|ি|া)ো?|বলবো?|ধরবো?',
    { is: 'to do' },
  ),

  // "what ate most of it?"
  one('ate|eats?|eaten|eating|swallow(?:s|ed)|takes|took|of|it', { is: 'beside' }),
  one('worked|stayed|came|made|got|gets|pays|paid|lost|loses', { is: 'acted' }),
  one(
    'and|so|ok|the|ones?|s|is|are|was|were|has|have|had|do|does|did|how|old|to|i|we|should|shall|must|can|with',
    { is: 'beside' },
  ),
  one(
    'ar|t[ai]r?|jon|koto|ka[cs]h?h?e|hate|ach?h?e|ase|ami|amra|sh?obar|fone|phon|uchit|dorkar|আর|ট[াি]র?|জন|কত|কাছে|হাতে|আছে|আমি|আমরা|সবার|কল|ফোন|উচিত|দরকার',
    { is: 'beside' },
  ),
]
