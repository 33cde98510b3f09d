import { eachNamed } from '../../../kernel/each-named'
import { namedIn, WITHOUT } from '../../../kernel/left-out'
import type { Piece, Use } from '../engine'
import { cantLeaveOut } from '../left-out'
import { stemsIn } from '../reading/choices'
import { toUse } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import { slotApart } from '../several-figures'
import type { Thinking } from '../thinking'
import { askedNext, nextOf } from './asked-next'
import { isJustBefore, lastUses } from './how-it-stands'

/** "Without salaries": worked out anew, where the skill that told it can, and for each of several that were added up. */
export function withoutSome(thinking: Thinking): Piece[] {
  const { turn, last, request } = thinking
  const [without] = WITHOUT.exec(request.text) ?? []
  if (!without) return []
  const lessOf = (uses: Use[]) => uses.filter(({ values }) => values.without).map(use => ({ use }))
  const each = lastUses(turn.messages)
  const slot = slotApart(each)
  const skill = turn.skills.find(({ name }) => name === each[0]?.skill)
  const kind = slot && skill?.takes[slot]?.kind
  if (!skill || !kind || !isJustBefore(turn, last)) return lessOf(askedNext(thinking))
  // "Costs in December?", "and in November?", "together", "without salaries"
  if (isTime(kind)) return lessOf(each.flatMap(use => nextOf(thinking, [use])))
  // "Rent in December?", "and electricity?", "and delivery?", "together", "without delivery"
  const named = eachNamed(namedIn(without)).map(stemsIn)
  const isNamed = (value: unknown) => {
    const stems = ` ${stemsIn(String(value))} `
    return named.some(name => stems.includes(` ${name} `))
  }
  const left = each.filter(({ values }) => !isNamed(values[slot]))
  if (left.length < each.length) return left.map(({ values }) => ({ use: toUse(skill, values) }))
  // the last of them alone would pass for the answer
  return lessOf(askedNext(thinking)).length ? [{ text: cantLeaveOut(namedIn(without)) }] : []
}
