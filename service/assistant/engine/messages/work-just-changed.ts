import { lastTold } from '../after-answer/points-told'
import { DONE, type Turn } from '../engine'
import { CODE } from '../reading/record-codes'

/** What was done with a work item right before, as somebody reads it who saw none of this. */
export function workJustChanged({ messages }: Turn, reader: string): string | undefined {
  const done = messages.findLast(({ who }) => who === 'skill')
  const { day, status, who } = CHANGED.exec(lastTold(messages))?.groups ?? {}
  const [item] = (done?.who === 'skill' && done.details?.split('\n')) || []
  if (!item || !(day ?? status ?? who)) return undefined
  if (day) return `“${item}” is now due ${day}.`
  if (status) return `“${item}” is now “${status}”.`
  return who?.toLowerCase().startsWith(reader.toLowerCase())
    ? `“${item}” is yours now.`
    : `${who} has “${item}” now.`
}

/** As the cards of items are called */
const CHANGED = new RegExp(
  `^${DONE}(?:Make ${CODE} due (?<day>[^.]+)|Move ${CODE} to (?<status>[^.]+)|Give ${CODE} to (?<who>[^.,]+))`,
  'iu',
)
