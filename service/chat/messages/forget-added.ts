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
    for (const { id, channel, body } of items.filter(message => message.body.includes(name)))
      tellChanged(
        call,
        call.records(Channels).need(channel),
        messages.change(id, { body: body.replaceAll(name, () => called) }),
      )
    after = next
  } while (after)
}
