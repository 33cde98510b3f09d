import { latinDigits } from '../../../model/bangla-digits'
import type { ReadCall } from '../../kernel/call'
import { hashOf } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { TRAP } from './form-page'

/**
 * Thousands of phones share one address of their network, so a flood locks nobody out: whoever comes in the middle of one
 * answers a small sum.
 */
export function mustAnswer(call: ReadCall, fields: Record<string, string>) {
  const fromHere = allows(call, `from ${senderOf(call)}`, 10, 10)
  const fromAll = allows(call, 'from all', 100, 60)
  return Boolean(fields[TRAP]) || !fromHere || !fromAll
}

/** Each page has a sum of its own, which counts once. */
export function sumOf({ company }: ReadCall, mark: string) {
  const [one = 0, other = 0] = Buffer.from(hashOf(`${company.key.toString('base64')} sum ${mark}`))
  const [first, second] = [2 + (one % 8), 2 + (other % 8)]
  return { question: `How much is ${first} + ${second}?`, answer: String(first + second) }
}

export const isAnswered = (call: ReadCall, { mark = '', answer = '' }: Record<string, string>) =>
  latinDigits(answer.trim()) === sumOf(call, mark).answer

/** Asked of an enquiry that is taken otherwise: it is written down, while others' saves wait. */
export const isFirstAnswer = (call: ReadCall, { mark = '' }: Record<string, string>) =>
  allows(call, `sum ${hashOf(mark)}`, 1, 1440)

/** More than any company's customers write in a day. */
export function checkRoom(call: ReadCall) {
  if (allows(call, `a day from ${senderOf(call)}`, 300, 1440) && allows(call, 'a day', 3000, 1440)) return
  refuse('Too many enquiries came in today. Try again tomorrow, or reach us another way.', 'wait')
}

const allows = ({ office, company, now }: ReadCall, what: string, most: number, minutes: number) =>
  office.accounts.allows(`enquiries ${company.number} ${what}`, most, { minutes }, now)

const senderOf = ({ caller }: ReadCall) => (caller.way === 'link' && caller.from?.ip) || ''
