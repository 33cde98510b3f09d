import { type Part, wordMarks } from './marks'
import { counts, isMereVerb, isNot, saysMuch } from './reading/read-words'
import { writtenSo } from './reading/written-so'

/** What makes another question of a word: “not started”, “before Eid”, “approve na korle” */
export interface Turned {
  how: keyof typeof TURNS
  /** the word itself, or what stands for somebody or something that they named */
  of: Part
  at: number
  end: number
}

export function turnedIn(parts: Part[]): Turned[] {
  return parts.flatMap((part, place) => {
    if (typeof part === 'string') return []
    return HOW.flatMap(how => {
      // “only” is either
      const isBehind =
        TURNS[how].behind.test(part.typed) && !(TURNS[how].before.test(part.typed) && parts[place + 1])
      const isTurn = isBehind || TURNS[how].before.test(part.typed) || (how === 'not' && isNot(part))
      if (!isTurn || saysNoTurn(parts, place, how)) return []
      const near = isBehind
        ? parts.slice(Math.max(0, place - FEW), place).reverse()
        : parts.slice(place + 1, place + 1 + FEW)
      const of = near.find(tells) ?? near[0]
      if (!of) return []
      const ends = [part, of].filter(one => typeof one !== 'string')
      return {
        how,
        of,
        at: Math.min(...ends.map(({ at }) => at)),
        end: Math.max(...ends.map(({ end }) => end)),
      }
    })
  })
}

/** So near stands what it turns. */
const FEW = 3

/** In English it stands before its word, in Bangla mostly behind it. */
const TURNS = {
  not: {
    before: writtenSo('^(?:without|nobody|noone|none|unable|neither|excluding|except)$'),
    behind: writtenSo(
      '^(?:na|nai|ni|nei|noy|chh?ara|baa?de|না|নাই|নি|নেই|নয়|ছাড়া|বাদে|[\\p{L}\\p{M}]+(?:[িে]|য়)নি)$',
    ),
  },
  before: { before: writtenSo('^(?:before|until)$'), behind: writtenSo('^(?:age|agei|আগে|আগেই)$') },
  after: { before: writtenSo('^(?:after|since)$'), behind: writtenSo('^(?:por|pore|পর|পরে)$') },
  than: { before: writtenSo('^than$'), behind: writtenSo('^(?:cheye|চেয়ে)$') },
  if: {
    before: writtenSo('^(?:if|unless|jodi|যদি)$'),
    behind: writtenSo('^(?:(?:ho|ge|ni|di|kor|pe|thak)le|(?:হ|গে|নি|দি|কর|পে|থাক)লে)$'),
  },
  only: { before: writtenSo('^(?:only|sh?udhu|শুধু)$'), behind: writtenSo('^only$') },
}
const HOW = Object.keys(TURNS) as Turned['how'][]

const tells = (part: Part) =>
  typeof part === 'string' ||
  (saysMuch(part) && !counts(part) && !isMereVerb(part.typed) && !JOINS.test(part.typed))
const JOINS = writtenSo('^(?:kintu|tobu|কিন্তু|তবু)$')

/** "Hoise ki na", "whether or not", "no, …", “phone no 3”, "average age", "check if …", "boi pore": none of these turns anything. */
function saysNoTurn(parts: Part[], place: number, how: Turned['how']) {
  const typed = (at: number) => {
    const part = parts[at]
    return typeof part === 'object' ? part.typed : (part ?? '')
  }
  const [before, word, next] = [place - 1, place, place + 1].map(typed)
  if (how === 'not')
    return /^(?:no|না|na)$/.test(word ?? '') && !before
      ? true
      : /^(?:ki|or|naki|why|কি|কী)$/.test(before ?? '') || (word === 'no' && next === '{number}')
  if (how === 'if') return /^(?:know|see|check|tell|me|say|sure|wonder|ask|look|out)$/.test(before ?? '')
  const isBehind = TURNS[how].behind.test(word ?? '')
  return (how === 'before' || how === 'after') && isBehind && !OF_IT.test(before ?? '')
}

/** "Eid er", "ashar", "{who}", though not “our age” */
const OF_IT = writtenSo(
  '^(?:\\{\\w+\\}|(?!(?:our|her|your|their|year|under|over|worker|average)$)[\\p{L}\\p{M}]*(?:r|র))$',
)

/** All that sentences turn around, and how: where many do, that is what they ask for, whichever verb stands there. */
export function turnsSaid(sentences: Part[][]) {
  const each = sentences.map(turnedIn)
  const often = HOW.filter(
    how => each.filter(all => all.some(one => one.how === how)).length > OFTEN * each.length,
  )
  return new Set([...each.flat().flatMap(turnMarks), ...often])
}
const OFTEN = 0.05

/** By what the word means and how it sounds; what is short sounds like much else. */
export const turnMarks = ({ how, of }: Turned) =>
  wordMarks(of)
    .filter(mark => mark[0] !== '=' || mark.length > 3)
    .map(mark => `${how} ${mark}`)

/** Whether it is turned around by a word that says nothing of what: “ashe nai” */
export const isOfVerb = ({ of }: Pick<Turned, 'of'>) => !tells(of)
