import { outranks } from '../../../model/access'
import type { ChangeCall } from '../../kernel/call'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { Channels, type Conversation } from './channel-records'
import { membershipOf, membersOf } from './conversations'

/**
 * Only those in a private channel can look after it. Where its maker is gone and no owner or People admin is in it,
 * whoever has been there longest takes over.
 */
export function keepManaged(call: ChangeCall, channel: Conversation) {
  const { id, name, by } = channel
  // nobody made what is kept of a department
  if (!by || channel.kind !== 'channel' || !channel.private) return
  const { byId } = everyone(call)
  const members = membersOf(call, channel)
  if (members.some(person => person === by || outranks(byId.get(person)?.role ?? 'guest', 'admin'))) return
  const since = (person: string) => membershipOf(call, channel, person).since ?? ''
  const [longest] = members.sort((one, other) => since(one).localeCompare(since(other)))
  if (!longest) return
  call.records(Channels).change(id, { by: longest })
  call.send(longest, { t: 'chat.channels' })
  notify(call, {
    to: longest,
    kind: 'chat',
    event: 'chat.keeper',
    text: `You look after #${name} from now on: you have been in it longest.`,
    link: `chat?c=${id}`,
  })
}

/** For channels that were left to nobody before others took over. */
export function keepAllManaged(call: ChangeCall) {
  for (const channel of call.records(Channels).find({ kind: 'channel', private: true }))
    keepManaged(call, channel)
}
