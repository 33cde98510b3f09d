import { changes } from '../changes'
import type { Use } from '../engine'
import { BETWEEN } from '../reading/question-alone'
import { slotsOf } from '../reading/slots-of'
import { isFreeText } from '../reading/spans'
import { tasksIn } from '../tasks/tasks-apart'
import type { Thinking } from '../thinking'
import { exceptionIn } from '../twists'
import { tellsToDo } from './message-first'
import { TASK_FOR_HIM } from './reader-named'
import { tellingsIn } from './tellings'

/**
 * "Tell Mahmud I can't come and ask Fahim to take my calls", "finish the first one and move the second to Monday": each wish by itself,
 * where all of them are understood.
 */
export function oneByOne(
  { call, turn, request, asIf }: Thinking,
  understand: (wish: Thinking) => Use[],
): Use[] {
  if (request.isQuestion) return []
  const isChange = ({ skill, values }: Use, isLast: boolean) =>
    turn.skills.some(
      one =>
        one.name === skill &&
        changes(call, one) &&
        // what somebody is to read or do may go on with any wish
        (isLast || !slotsOf(one).some(([name, slot]) => isFreeText(slot) && values[name])),
    )
  for (const [texts, isWritten] of [
    [tellingsIn(request), true],
    [tasksIn(request), true],
    [ordersIn(request.text), false],
  ] as const) {
    if (texts.length < 2 || texts.length > MOST_WISHES) continue
    // "approve Rubel's leave and add a task for him to hand over"
    const [whom, ...others] = asIf(texts[0] ?? '').request.people
    const withHim = (text: string) => (whom && !others.length ? text.replace(TASK_FOR_HIM, whom.text) : text)
    // "give PRO-9 to Shirin and make it due on Sunday" goes on with the first, and not with an earlier card
    const each = texts.map((text, place) =>
      understand(place ? { ...asIf(withHim(text)), last: undefined } : asIf(text)),
    )
    const isAll = each.every(
      (uses, place) =>
        uses.length && uses.every(use => isChange(use, isWritten || place === each.length - 1)),
    )
    if (isAll) return each.flat()
  }
  return []
}

/** "Finish MER-5, MER-9 too", "approve Sumi's leave and decline Hasina's": what is left out the second time is that of the first. */
function ordersIn(text: string) {
  const [first = '', ...others] = text.split(BETWEEN).filter(part => part.trim())
  // "Approve all leave except Sumi's and Hasina's": hers is left out as well
  if (exceptionIn(first) && others.some(part => ONLY_WHOSE.test(part) && !tellsToDo(part))) return []
  const [, verb = '', itsWhat] = /^\s*(\S+)(?:.*?['’]s (\p{L}+))?/su.exec(first) ?? []
  // "Approve Imran's and Salma's leave", "approve Imran and Salma's leave": his is leave as well, and nothing else that waits
  const lacksWhat = !itsWhat && (ONLY_WHOSE.test(first) || DECIDES_FOR_ONE.test(first))
  const [, what = ''] = lacksWhat ? (/['’]s (\p{L}.*)/su.exec(others.at(-1) ?? '') ?? []) : ['', itsWhat]
  const begin = lacksWhat && what ? `${first.replace(/(?:['’]s)?\s*$/, "'s")} ${what}` : first
  const each = others.map(part => {
    const whole = ONLY_WHOSE.test(part) ? `${part} ${what}` : part
    if (tellsToDo(part)) return whole
    return ONLY_WHOSE.test(part) || BEGINS_WITH_THING.test(part) ? `${verb} ${whole}` : ''
  })
  return each.every(Boolean) ? [begin, ...each] : []
}

const DECIDES_FOR_ONE = /^\s*(?:approve|reject|decline|accept) [\p{L}\p{M}]+(?: [\p{L}\p{M}]+)?\s*$/iu

/** "MER-9 …", "Moriom's letter" */
const BEGINS_WITH_THING = /^(?:[A-Z][A-Z\d]*-\d|(?!(?:it|that|s?he|let|wh\w+|there)['’])\p{L}+['’]s )/iu

export const MOST_WISHES = 4

/** "Approve Rafi's leave, reject Lipi's": hers is leave as well, and no application. */
export const ONLY_WHOSE = /['’]s[\s.!?]*$/
