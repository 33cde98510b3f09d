import { lastTold } from '../after-answer/points-told'
import { DONE, type Turn } from '../engine'
import { CODE } from '../reading/record-codes'

/** What was done with a work item right before, as somebody reads it who saw none of this. */
export function workJustChanged({ messages }: Turn, reader: string): string | undefined {
  const done = messages.findLast(({ who }) => who === 'skill')
  const { day, status, who } = CHANGED.exec(lastTold(messages))?.groups ?? {}
  const [item, doer, due] = (done?.who === 'skill' && done.details?.split('\n')) || []
  if (item && doer && ADDED.test(lastTold(messages))) {
    const when = due && IS_DAY.test(due) ? `, due ${due}` : ''
    return doer.toLowerCase().startsWith(reader.toLowerCase())
      ? `“${item}” is on your list now${when}.`
      : `${doer} is to do this${when}: ${item}`
  }
  if (!item || !(day ?? status ?? who)) return undefined
  if (day) return `“${item}” is now due ${day}.`
  if (status) return `“${item}” is now “${status}”.`
  return who?.toLowerCase().startsWith(reader.toLowerCase())
    ? `“${item}” is yours now.`
    : `${who} has “${item}” now.`
}

/** "Give Rubel a task: …" (done), "ar nusrat keo janan" */
const ADDED = new RegExp(`^${DONE}Add “`, 'u')
const IS_DAY = /^(?:\p{Lu}\p{Ll}{2} )?\d{1,2} \p{Lu}\p{Ll}{2}/u

/** As the cards of items are called */
const CHANGED = new RegExp(
  `^${DONE}(?:Make ${CODE} due (?<day>[^.]+)|Move ${CODE} to (?<status>[^.]+)|Give ${CODE} to (?<who>[^.,]+))`,
  'iu',
)
