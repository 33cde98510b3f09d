import type { Turn } from '../engine'

/** "New task for Rubel, due Wednesday: clean the table" has its day where others say it, so that it is no part of what is to be done. */
export const withDueLast = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said => (said.who === 'person' ? { ...said, text: dueLast(said.text) } : said)),
})

export const dueLast = (text: string) =>
  text.replace(DUE_FIRST, '$1: $3, $2').replace(REMINDED_THEN, '$1 $3 $2')

const DUE_FIRST =
  /^([^,:;]{0,60}\b(?:task|to-?do|item)\b[^,:;]{0,60}),? \(?(due (?:on |by )?[^,:;()]{2,30})\)?: ?([^,;]+)/iu

/** "Remind the line leaders on Sunday to hand in their counts" */
const REMINDED_THEN =
  /^((?:please |pls )?remind (?:the|all|my|our|every\p{L}+)(?!\p{L})[^,:;]{0,40}?) (today|tomorrow|(?:on |this |next )\p{L}{3,6}day(?: morning)?) (to [^,;:]{3,200}?)(?=[.!\s]*$)/iu
