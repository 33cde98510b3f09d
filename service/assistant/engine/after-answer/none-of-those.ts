import { everyone } from '../../../people'
import { asks, comparable, counts } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'
import { OF_THEM } from './of-them'
import { lastTold } from './points-told'
import { unlinked } from './told-again'

/** "How much do we owe suppliers?" (none waits for money), "which of them are overdue?": none, and not those who owe the company. */
export function noneOfThose(thinking: Thinking): string | undefined {
  const { call, turn, request } = thinking
  const told = justLookedUp(thinking) ? lastTold(turn.messages) : ''
  const isAsked = request.words.some(word => asks(word) || counts(word)) || ANY.test(request.text)
  if (NOBODY.test(unlinked(told)) && OF_THEIRS.test(request.text)) {
    const { list, nameOf } = everyone(call)
    const isOfNobody = !list.some(({ id }) => told.includes(nameOf(id)))
    if (isOfNobody) return `${told} So there is nobody whom I could tell you that of.`
  }
  if (!NONE.test(told) || !isAsked || !OF_THEM.test(request.text)) return undefined
  // "how many of them are late?" (nobody), "how many of them are on leave?" is still about those before
  const place = turn.messages.findLastIndex(({ who }) => who === 'skill')
  const before = turn.messages.slice(0, place).findLast(({ who }) => who === 'person')
  return OF_THEM.test(comparable(before?.text ?? '')) ? undefined : `None. ${told}`
}

/** With nothing else in it that “them” could be */
const NONE = /^(?:No|None|Nobody|Nothing)\b[^\n:]*$/
const NOBODY = /^(?:Nobody|None|No(?= ))\b[^\n:]*$/

/** "Who joined this month?" (nobody), "oder appointment letter deya hoise?" */
const OF_THEIRS = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:have|has|did|do|are|were|will) (?:they|all of them|any of them)(?![\\p{L}\\p{M}])|(?:[eo]|ta)ra(?= )|(?:এ|ও|তা)রা(?= )|(?:[eo]|ta)der (?!mod?dh?[ey]|majh?e|keu)|(?:এ|ও|তা)দের (?!মধ্যে|মাঝে|কেউ))',
)
const ANY = writtenSo('(?<![\\p{L}\\p{M}])(?:any(?:body|one)?|keu|kono|কেউ|কোনো?)(?![\\p{L}\\p{M}])')
