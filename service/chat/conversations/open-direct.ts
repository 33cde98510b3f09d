/*
 * Opens a direct message or group between the caller and others, and writes down who joins a
 * conversation. openDirect checks the choice first, then looks for a conversation of exactly these
 * people, and only makes one and joins everybody when there is none.
 */
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { hiddenUpTo } from '../messages/who-reads'
import { chats, isAddable, mayGroup } from '../rights'
import { Channels, type Conversation, Memberships, membershipId } from './channel-records'
import { membershipOf, newChannel } from './conversations'

export function openDirect(call: ChangeCall, others: string[]) {
  // The set drops duplicates and a caller who named themselves; sorting makes the key independent
  // of who opens it. Both "b" writing to "a" and "a" writing to "b" give "a b".
  const people = [...new Set([call.me.id, ...others])].sort()
  const { byId } = everyone(call)
  const chosen = people.flatMap(id => (id === call.me.id ? [] : [byId.get(id)]))
  if (!chosen.length || !chosen.every(person => person && chats(person)))
    refuse('Choose people who work here and sign in.')
  if (chosen.length > 1) {
    if (!mayGroup(call)) refuse('Managers start groups. Message one person.', 'forbidden')
    const above = chosen.flatMap(person => (person && !isAddable(call, person.role) ? person.id : []))
    // One person whom the caller may not add is let through; a second one is refused by name.
    checkAddable(call, above.slice(1))
  }
  const peopleKey = people.join(' ')
  const known = call.records(Channels).first({ peopleKey })
  if (known) return { id: known.id }
  const made = call.records(Channels).add({
    ...newChannel({ kind: 'dm', private: true, by: call.me.id, people }),
    peopleKey,
  })
  for (const person of people) join(call, made, person)
  call.send(people, { t: 'chat.channels' })
  return { id: made.id }
}

export function checkAddable(call: ChangeCall, people: string[]) {
  const { byId, nameOf } = everyone(call)
  for (const id of people) {
    const person = byId.get(id)
    if (!person || !chats(person)) refuse('Choose people who work here and sign in.')
    else if (!isAddable(call, person.role))
      refuse(`${nameOf(id)} is added by somebody above them.`, 'forbidden')
  }
}

export function join(call: ChangeCall, conversation: Conversation, person: string) {
  const own = membershipOf(call, conversation, person)
  // what was said before isn't news, also where it is there to be read
  const upToDate = { read: conversation.lastId, place: conversation.count, own: 0 }
  const privateUpTo = hiddenUpTo(call, conversation, person)
  // Joining again while already joined keeps the reading place and since. Only a first or renewed
  // joining starts with everything read.
  call.records(Memberships).put({
    ...{ ...own, id: membershipId(conversation.id, person), joined: true },
    ...(!own.joined && { ...upToDate, since: call.now.toISOString(), privateUpTo }),
  })
}
