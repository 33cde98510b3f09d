import { renameInList } from '../../../model/names'
import type { ChangeCall } from '../../kernel/call'
import { People } from '../../people'
import { Channels } from '../conversations/channel-records'
import { tellChanged } from './change-message'
import { Messages } from './message-records'

/** Lines that say who was added to a channel name them; what people wrote to each other stays as it is. */
export function forgetAdded(call: ChangeCall, person: string, called: string) {
  const messages = call.records(Messages)
  const { name } = call.records(People).need(person)
  let after: string | undefined
  do {
    const { items, next } = messages.search(name, { where: { kind: 'system' }, after })
    for (const { id, channel, body: before } of items) {
      const body = renameInList(before, name, called)
      if (body !== before)
        tellChanged(call, call.records(Channels).need(channel), messages.change(id, { body }))
    }
    after = next
  } while (after)
}
