import { outranks } from '../../model/access'
import type { AiLimits } from '../../model/ai-apps/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import type { Member } from '../kernel/caller'
import { companyDetails } from '../kernel/company-details'
import { endConnection, endConnectionsOf } from './connections'
import { aiLimits, Connections } from './records'

/** Whether the company lets somebody use outside AI apps. */
export function mayConnect(call: ReadCall, { role, signIn }: Member) {
  const { access } = aiLimits.get(call)
  return signIn && access !== 'off' && (access === 'everyone' || outranks(role, 'manager'))
}

/** Why the caller can't connect an app now; empty where they can. */
export function connectObstacle(call: ReadCall) {
  const { name } = companyDetails(call)
  if (call.caller.way === 'member' && call.caller.viewer)
    return 'You are only looking. End “view as” to connect an AI app.'
  if (aiLimits.get(call).access === 'off')
    return `${name} has switched AI apps off. Ask an owner if you need them.`
  return mayConnect(call, call.me)
    ? ''
    : `At ${name}, managers and up connect AI apps. Ask an owner if you need one.`
}

/** Whoever may no longer connect loses what they connected, at once. */
export function saveLimits(call: ChangeCall, limits: AiLimits) {
  aiLimits.save(call, limits)
  if (limits.access === 'everyone') return
  for (const { id, personId } of call.records(Connections).find()) {
    const person = call.member(personId)
    if (!person || !mayConnect(call, person)) endConnection(call, id)
  }
}

/** For somebody whose rights are others now. */
export function endUnlessAllowed(call: ChangeCall, id: string) {
  const person = call.member(id)
  if (!person || !mayConnect(call, person)) endConnectionsOf(call, id)
}
