import type { Piece } from '../engine'
import { comparable } from '../reading/read-words'
import { CODE } from '../reading/record-codes'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'
import { LINK, lastTold, pointsTold } from './points-told'

/**
 * "How is the Nordhem order going?" (one item is late), "who has the late one?": that item, and nobody who came late today. Of several,
 * “which ones are late?” asks for those alone.
 */
export function lateOneTold(thinking: Thinking): Piece[] {
  const { turn, request, asked } = thinking
  // “the late one” may have been read as what stands there as “Late: …”
  const isAsked = [request.text, comparable(asked.text).trim()].some(text => LATE_ONE.test(text))
  const skill = turn.skills.find(({ name }) => name === 'item_standing')
  if (!skill || !isAsked || justLookedUp(thinking)?.skill.module !== 'projects') return []
  const late = lastTold(turn.messages)
    .split('\n')
    .filter(line => WAS_DUE.test(line) && KEY_TOLD.test(line))
  const [only = '', ...others] = late
  if (others.length)
    return [
      { text: [`${late.length} are late:`, ...late.map(line => line.replaceAll(LINK, '$1'))].join('\n') },
    ]
  const [, item] = KEY_TOLD.exec(only) ?? []
  if (item) return [{ use: toUse(skill, { item }) }]
  return pointsTold(lastTold(turn.messages)).some(line => KEY_TOLD.test(line))
    ? [{ text: 'None of those is late.' }]
    : []
}

const KEY_TOLD = new RegExp(`\\[(${CODE}) `, 'i')
const WAS_DUE = /\bwas due\b/

const LATE = '(?:late|overdue|delayed|deri|লেট|দেরি)'
const WORK = '(?:ones?|items?|tasks?|jobs?|work)'
const IN_BANGLA = `${LATE} ?(?:(?:kaj|item|task|কাজ|আইটেম|টাস্ক) ?)?(?:ta|ti|gul[aoi]|টা|টি|গুল[োাি])(?:r|র)?`
const WHO_HAS =
  '(?:(?:ekhon|এখন) )?(?:(?:kar|ka[dt]er|কার|কাদের)(?: (?:ka[sc]h?h?e|hate|কাছে|হাতে))?|(?:ke|কে) (?:kor|dekh|কর|দেখ)[\\p{L}\\p{M}]+)(?: (?:ach?h?e|ase|আছে))?'
const LATE_ONE = writtenSo(
  `^(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:${[
    `(?:who(?:['’]?s| is| has| does)?(?: (?:got|on|doing|handling|responsible for|working on))*|whose(?: is)?|which is|what(?:['’]?s| is)) (?:the|that) ${LATE} ${WORK}(?: with| now)?`,
    `which(?: ones?| of (?:them|those|these))?(?: is| are) (?:already |now )?${LATE}`,
    `(?:kon(?: ?(?:ta|gul[ao]))?(?: kon ?ta)?|কোন(?: ?(?:টা|গুল[োা]))?(?: কোন ?টা)?) ${LATE}`,
    `${IN_BANGLA} ${WHO_HAS}`,
    `${WHO_HAS} ${IN_BANGLA}`,
  ].join('|')})[^\\p{L}\\p{N}]*$`,
)
