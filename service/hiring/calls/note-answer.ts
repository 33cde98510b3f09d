import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { noteEvent, Trail } from '../applications/trail'

const DAY = 86_400_000
/** Each time the whole panel hears of it, also by mail and on their phones. Nobody changes their mind more often. */
const MOST_A_DAY = 10

/** Writes down what an applicant said about an interview. */
export function noteAnswer(call: ChangeCall, application: string, kind: 'call' | 'interview', text: string) {
  const from = new Date(call.now.getTime() - DAY).toISOString()
  const today = call.records(Trail).find({ application, at: { from } })
  if (today.filter(said => said.by === 'applicant' && said.kind === kind).length >= MOST_A_DAY)
    refuse(
      'You changed this many times today. Change it again tomorrow, or tell the company directly.',
      'wait',
    )
  noteEvent(call, application, { kind, text, by: 'applicant' })
}
