import type { OuterCall } from '../kernel/outer-call'
import { refuse } from '../kernel/refusal'
import { callerOf } from '../shell'

/** Who of those who run VexoKX calls; refuses everybody else. */
export function operatorOf(call: OuterCall) {
  const { person, company, proved } = callerOf(call)
  return call.office.settings.operators.includes(proved)
    ? { name: person.name, email: proved, company }
    : refuse('Only those who run VexoKX can do this.', 'forbidden')
}
