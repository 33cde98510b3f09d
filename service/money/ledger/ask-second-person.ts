import type { ChangeCall } from '../../kernel/call'
import { forgetTold, notify } from '../../notify'
import { approversOf } from '../rights'
import { type MoneyRequest, Requests } from './requests'

type Asked = Omit<MoneyRequest, 'state' | 'entries' | 'at'>

/** Writes down what somebody else has to approve, and tells those who can; without a text they know already. */
export function askSecondPerson(call: ChangeCall, asked: Asked, text: string) {
  const at = call.now.toISOString()
  const request = call.records(Requests).add({ ...asked, state: 'waiting', entries: [], at })
  const to = approversOf(call, asked.kind)
  if (text) notify(call, { to, kind: 'review', event: 'money.asked', link: linkTo(request.id), text })
  return request
}

/** Once it is decided, nobody is called to it any more. */
export const forgetAsked = (call: ChangeCall, request: string) => forgetTold(call, linkTo(request))

const linkTo = (request: string) => `time.approvals?request=${request}`
