import { asks, counts, saysLittle } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'
import { LINK, lastTold, pointsTold, THAT_IS } from './points-told'

/** "Who holds the shares?", "how many has Ayesha?": the line with her name, where what told it knows of nobody alone. */
export function lineOfOne(thinking: Thinking): string | undefined {
  const { turn, request } = thinking
  const [who, ...others] = request.people
  const before = justLookedUp(thinking)
  // why it is that much, his own statement may tell
  if (
    !who ||
    others.length ||
    !before ||
    WHY.test(request.text) ||
    slotsOf(before.skill).some(([, { kind }]) => kind === 'person')
  )
    return undefined
  const isAll = request.words.every(
    word => isAmong([who], word) || saysLittle(word) || asks(word) || counts(word) || HAS.test(word.typed),
  )
  // “and Ayesha?” may have a skill of its own
  if (!isAll || !request.words.some(word => asks(word) || counts(word))) return undefined
  const lines = pointsTold(lastTold(turn.messages)).map(line =>
    line.replaceAll(LINK, '$1').replaceAll('**', ''),
  )
  const [line, ...more] = lines.filter(one => one.startsWith(`${who.text}:`))
  return line && !more.length ? `${THAT_IS} ${line}` : undefined
}

const WHY = writtenSo('(?<![\\p{L}\\p{M}])(?:why|keno|কেন)(?![\\p{L}\\p{M}])')
const HAS = /^(?:ha[sd]|have|holds?|gets?|got|owns?|ach?h?e|ase|pa[iy]\p{L}*|আছে|পা\S*)$/iu
