import type { AiAppId } from '../../model/ai-apps/ai-apps'
import type { AiAppConnection } from '../../model/ai-apps/methods'
import type { PageAsked } from '../../model/page'
import { APP_KEY } from '../kernel/app-keys'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { job } from '../kernel/job'
import { endPrivateKeysOf } from '../kernel/private-keys'
import type { Rec } from '../kernel/store/kind'
import { forgetTold } from '../notify'
import { everyone } from '../people'
import { linkTo } from './held/hold'
import { type Connection, Connections, HeldActions } from './records'

/** What the keys are for with which an app gets new ones. */
export const RENEWAL = 'ai-app-renewal'

/** What somebody connected themselves, the latest used first. */
export const ownConnections = (call: ReadCall) =>
  call
    .records(Connections)
    .find({ personId: call.me.id }, { by: 'lastUsed', down: true })
    .map(connection => connectionOf(call, connection))

/** What others connected, for whoever looks after that. */
export function othersConnections(call: ReadCall, under: AiAppId, asked: PageAsked) {
  const where = { under, personId: { not: call.me.id } }
  const { items, next } = call.seen(Connections).page({ where, by: 'lastUsed', down: true, ...asked })
  return { items: items.map(connection => connectionOf(call, connection)), next }
}

function connectionOf(call: ReadCall, { personId, ...connection }: Rec<Connection>): AiAppConnection {
  const { id, app, access, connected, lastUsed, calls } = connection
  const person = everyone(call).nameOf(personId)
  return { id, app, person, access, connected, lastUsed, calls, mine: personId === call.me.id }
}

/** Its keys open nothing from now on, and what it asked for is off the table. */
export function endConnection(call: ChangeCall, id: string) {
  for (const purpose of [APP_KEY, RENEWAL]) endPrivateKeysOf(call, purpose, id)
  for (const held of call.records(HeldActions).find({ connection: id, state: 'waiting' })) {
    call.records(HeldActions).change(held.id, { state: 'declined' })
    forgetTold(call, linkTo(held.id))
  }
  call.forget(endUnused, id)
  if (call.records(Connections).get(id)) call.records(Connections).remove(id)
}

export function endConnectionsOf(call: ChangeCall, person: string) {
  for (const { id } of call.records(Connections).find({ personId: person })) endConnection(call, id)
}

/** No key of it works any more, so nobody misses it. */
export const endUnused = job<{ connection: string }>('ai-app-unused', {
  run: (call, { connection }) => endConnection(call, connection),
})
