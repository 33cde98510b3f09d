import { recordOnPage } from '../../../../model/assistant/record-on-page'
import { isDone, lastUses, usesIn } from '../after-answer/how-it-stands'
import { lastSkill } from '../after-answer/last-used'
import { changes } from '../changes'
import { DONE, isOfCard, type Turn, type Use } from '../engine'
import { comparable } from '../reading/read-words'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Asked, Thinking } from '../thinking'
import { doneWithIt, keyToldIn } from './item-named'

/** "Tell Nusrat machine 4 is down", "delete it": the message, or its card. */
export function meansTheLast({ text, page, task }: Asked, { messages, skills }: Turn) {
  const said = doneWithIt(text)
  const last = messages.findLast(({ who }) => who === 'skill')
  const uses = usesIn(messages)
  if (
    last &&
    lastUses(messages).length === 1 &&
    uses.at(-1)?.skill === 'item_add' &&
    DROPS_TASK.test(comparable(text).trim())
  )
    return last.text.startsWith(DONE) || isOfCard(last)
  if (!last || !(said?.drops || said?.dropped) || task || (page && recordOnPage(page))) return false
  const shown = skills.find(({ name }) => name === uses.at(-1)?.skill)
  return last.text.startsWith(DONE)
    ? !keyToldIn(messages)
    : isOfCard(last) || shown?.cancelledBy !== undefined
}

/** "Tell Shirin to check line 2 and remind me of the needles" (done), "take the reminder back": the message stays. */
export function dropsOnlyTask({ text }: Asked, { messages }: Turn) {
  const added = usesIn(messages).filter(use => use.skill === 'item_add' && isDone(use, messages))
  const isAll = lastUses(messages).every(use => added.includes(use))
  return added.length > 0 && !isAll && DROPS_TASK.test(comparable(text).trim())
}

/** "Remind me on Sunday to call the bank", "cancel that reminder"; "note that we need needles", "delete that note" */
const DROPS_TASK = writtenSo(
  '^(?:(?:please|pls|ok|okay|now|no|actually|sorry|na|না)[\\s,]+)*(?:',
  '(?:delete|remove|erase|cancel|drop|undo|take(?: back)?) (?:that|this|the|my) (?:last |new )?(?:reminder|task|note|(?:work )?item|to-?do)(?: (?:back|again|please|pls|now|then))*',
  '|(?:(?:[eo]i|[eo]ta|oita|sh?ei|ager|amar|[এও]ই|সেই|আগের|আমার) )?(?:reminder|task|note|kaj|রিমাইন্ডার|টাস্ক|নোট|কাজ) ?(?:ta|ti|টা|টি)? (?:delete|remove|cancel|much?h?e|batil|baa?d|ডিলিট|মুছে|বাতিল|ক্যান্সেল|বাদ)(?: (?:kor|d|fel|কর|দ|ফেল)[\\p{L}\\p{M}]*)+',
  ')[^\\p{L}\\p{N}]*$',
)

/** "My leave", "delete it": no task is offered for that, however few somebody has. */
export function notWhatWasSaid(thinking: Thinking, [use]: Use[]) {
  const { call, turn, request, asked } = thinking
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  const before = lastSkill(thinking)
  const isOpen = slotsOf(skill).every(([name, { kind }]) => kind === 'choice' || !use?.values[name])
  const isOther = before && (!skill || (before.module !== skill.module && changes(call, skill)))
  return doneWithIt(asked.text) && isOther && isOpen && !request.record
    ? 'I can’t do that with what we just spoke of, so I changed nothing. If you mean something else, tell me its name.'
    : undefined
}
