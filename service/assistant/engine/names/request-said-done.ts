import type { Turn } from '../engine'
import { itemDone } from '../messages/message-first'
import { writtenSo } from '../reading/written-so'
import { leaveIn, listTold, placesNamed, requestIn } from './item-named'

/** "What do I have to do?", "the first one is done, tick it off": what somebody asks for there is only done once it has an answer. */
export function requestSaidDone(text: string, { messages }: Turn) {
  const wish = itemDone(text)?.wish ?? text
  const [place] = placesNamed(wish)
  if (!place || !IT_IS_DONE.test(wish.replace(place.said, 'it'))) return undefined
  const point = listTold(messages.slice(0, -1)).at(place.at)
  return point && (leaveIn(point) ?? requestIn(point))
}

const IT_IS_DONE = writtenSo(
  '^(?:(?:please|pls|ok|and|ar|আর)[\\s,]+)*(?:(?:mark|set|tick|check) it(?: off)?(?: (?:as |to )?(?:done|completed?|finished))?|(?:finish|complete) it',
  '|it (?:is |has been )?(?:done|completed?|finished)|it (?:sh?esh|শেষ|ডান)(?: (?:kor|d|ho|কর|দ|হ)\\S*)*)[^\\p{L}\\p{N}]*$',
)
