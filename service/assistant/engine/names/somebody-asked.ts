import { changes } from '../changes'
import type { Use } from '../engine'
import { tellsToDo } from '../messages/message-first'
import { saysHim } from '../reading/read-request'
import { asks, saysMuch } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { isAmong } from '../reading/spans'
import type { Thinking } from '../thinking'
import { slotFor, takersOf, thingsIn } from './called-by-name'
import { isOfSomebody } from './of-somebody'
import { strangerHandled } from './stranger-handled'

/**
 * "Did Fahim call Anando Kids?", "is she worth the effort?": where nothing else was understood of a question about a lead or an
 * applicant, how they stand is the nearest. What is only told of a lead, as in “Golam wants a better price”, can be noted there.
 */
export async function somebodyAskedAfter(thinking: Thinking): Promise<Use | undefined> {
  const { call, turn, asked, request } = thinking
  if (tellsToDo(request.text)) return undefined
  const isNamed = (await thingsIn(thinking)).find(({ kind }) => isOfSomebody(kind))
  const isAsked = request.isQuestion || request.words.some(asks)
  const called = isNamed?.text ?? (request.words.some(saysHim) ? strangerHandled(turn, undefined) : undefined)
  const kinds = isNamed ? [isNamed.kind] : (['leads', 'candidates'] as const)
  if (!called) return undefined
  for (const kind of kinds) {
    const [skill] = isAsked
      ? takersOf(thinking, kind)
      : turn.skills.filter(one => changes(call, one) && slotFor(one, kind) && one.takes.note?.question)
    const slot = skill && slotFor(skill, kind)
    const isFound = slot && (await call.ask('search.all', called, { only: kind, limit: 1 })).groups.length > 0
    if (!isFound) continue
    if (isAsked) return toUse(skill, { [slot]: called })
    const at = isNamed ? request.text.indexOf(isNamed.typed) : -1
    const name = { at, end: at + (isNamed?.typed.length ?? 0) }
    const told = request.words.filter(word => saysMuch(word) && !isAmong([name], word))
    return told.length > 1
      ? { ...toUse(skill, { [slot]: called, note: asked.text }), isGuess: true }
      : undefined
  }
  return undefined
}
