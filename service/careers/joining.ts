import type { JoiningState } from '../../model/careers/candidate'
import { hasStarted, type Person } from '../../model/people/person'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { makePrivateKey } from '../kernel/private-keys'
import { refuse } from '../kernel/refusal'
import { openSession } from '../kernel/sessions'
import type { Rec } from '../kernel/store/kind'
import { People, stepsDone } from '../people'
import { ownApplication } from './own-application'

/** How far somebody who was hired is on their way in; nothing while they aren't, or once they left. */
export function joiningState(call: ReadCall, personId: string): JoiningState | undefined {
  const person = personId && call.records(People).get(personId)
  if (!person || person.removed || person.status === 'Left' || person.joining.calledOff) return undefined
  const { startDate, joining } = person
  return {
    status: stageOf(person),
    step: stepsDone(call, person),
    contract: Boolean(call.modules.hire?.(call, personId)?.contract),
    start: startDate,
    sentAt: joining.submittedAt ?? '',
  }
}

function stageOf(person: Rec<Person>): JoiningState['status'] {
  if (hasStarted(person)) return 'done'
  if (person.status === 'Submitted') return 'sent'
  return person.joining.sentBack ? 'fix' : 'todo'
}

/** The joining page asks for another one when this has run out. */
const KEY_HOURS = 12

/** Lets somebody who was hired into their joining steps, as the link in an invitation does. */
export function openJoining(call: ChangeCall, uid: string) {
  const { personId, status } = ownApplication(call, uid).application
  const stage = status === 'approved' && joiningState(call, personId)?.status
  const company = companyDetails(call).name
  if (stage === 'sent')
    refuse(`Your details are with ${company} already. You get an email once they approve you.`, 'sent')
  if (stage === 'done') refuse(`You have joined ${company} already: open VexoKX.`, 'done')
  if (!stage) refuse(`There is nothing to fill in for ${company} at the moment.`)
  return { token: makePrivateKey(call, 'join', personId, { hours: KEY_HOURS }) }
}

const ENTERS_FOR = 7 * 86_400_000

/** Takes somebody who was just let in from the careers site into the app, once: after that they sign in there. */
export function enterCompany(call: ChangeCall, uid: string) {
  const { personId, email } = ownApplication(call, uid).application
  const person = call.records(People).get(personId)
  const member = call.member(personId)
  const { approvedAt = '', enteredAt } = person?.joining ?? {}
  const isFresh = call.now.getTime() - Date.parse(approvedAt) < ENTERS_FOR
  const { caller } = call
  if (
    !person ||
    !member?.signIn ||
    enteredAt ||
    !isFresh ||
    member.email !== email ||
    caller.way !== 'candidate'
  )
    return refuse('Sign in to VexoKX with your email address: we send you a code.', 'signin')
  call.records(People).change(personId, { joining: { ...person.joining, enteredAt: call.now.toISOString() } })
  return {
    token: openSession(call, personId, caller.from?.device ?? ''),
    ws: String(call.company.number),
  }
}
