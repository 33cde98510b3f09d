import { notifyLevelOf } from '../../../model/chat/chat'
import { messagePreview } from '../../../model/chat/message-text'
import type { ChangeCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { isOnLeave, notify } from '../../notify'
import { everyone } from '../../people'
import { type Conversation, Memberships } from '../conversations/channel-records'
import { conversationOf, isIn, membershipOf, membersOf } from '../conversations/conversations'
import { Activities, type Message, Messages } from './message-records'
import { messageForAll } from './seen-messages'

/** Whoever has the conversation open reads it meanwhile, and needn't be told. */
const SECONDS_TO_READ = 5
const AT_ONCE = 100

/** Notes a message for those whom it concerns, and tells those who haven't read it in a moment. */
export function tellConcerned(call: ChangeCall, conversation: Conversation, message: Message) {
  const { no, mentionAll } = message
  const concerned = concernedBy(call, conversation, message)
  for (const [person, kind] of concerned) noteFor(call, message, person, kind)
  if (mentionAll) {
    const others = membersOf(call, conversation).filter(one => one !== message.author && !concerned.has(one))
    const steps = others.flatMap((_, at) =>
      at % AT_ONCE ? [] : { no, people: others.slice(at, at + AT_ONCE) },
    )
    if (steps.length) call.inSteps(noteForAll, steps, { key: String(no) })
  }
  const at = new Date(call.now.getTime() + SECONDS_TO_READ * 1000)
  call.later(tellUnread, { no }, { at, key: String(no) })
}

type Concern = 'mention' | 'reply' | 'dm'

function concernedBy(call: ChangeCall, conversation: Conversation, message: Message) {
  const { author, parent, quote, mentions } = message
  const concerned = new Map<string, Concern>()
  if (conversation.kind === 'dm') for (const person of conversation.people) concerned.set(person, 'dm')
  for (const no of [quote, parent]) {
    const answered = no ? call.records(Messages).get(String(no)) : undefined
    if (answered) concerned.set(answered.author, 'reply')
  }
  if (parent)
    for (const earlier of call.records(Messages).totals(['author'], { where: { parent } }))
      concerned.set(String(earlier.author), 'reply')
  for (const person of mentions) concerned.set(person, 'mention')
  concerned.delete(author)
  for (const person of concerned.keys()) if (!isIn(call, conversation, person)) concerned.delete(person)
  return concerned
}

const noteFor = (call: ChangeCall, { no, channel, at }: Message, person: string, kind: Concern) =>
  call.records(Activities).add({ person, channel, message: no, kind, at, isRead: false })

export const noteForAll = job('chat.everybody', {
  run(call: ChangeCall, { no, people }: { no: number; people: string[] }) {
    const message = call.records(Messages).get(String(no))
    const conversation = message && conversationOf(call, message.channel)
    if (!conversation || message.deleted) return
    // whoever has it open has read it by now
    for (const person of people)
      if (membershipOf(call, conversation, person).read < no) noteFor(call, message, person, 'mention')
  },
})

/** By what each of them chose for this conversation; whoever is on leave finds it in Activity when they are back. */
export const tellUnread = job('chat.tell', {
  run(call: ChangeCall, { no }: { no: number }) {
    const message = call.records(Messages).get(String(no))
    const conversation = message && conversationOf(call, message.channel)
    if (!conversation || message.deleted) return
    const noted = new Map(
      call
        .records(Activities)
        .find({ message: no })
        .map(({ person, isRead }) => [person, isRead]),
    )
    const listening = call
      .records(Memberships)
      .find({ channel: conversation.id, notify: 'all' })
      .map(({ person }) => person)
    const to = [...new Set([...noted.keys(), ...listening])].filter(person => {
      if (person === message.author || noted.get(person) || !isIn(call, conversation, person)) return false
      const own = membershipOf(call, conversation, person)
      const level = notifyLevelOf({ notify: own.notify, kind: conversation.kind })
      if (level === 'none' || (level !== 'all' && !noted.has(person))) return false
      return (!message.isMain || own.read < no) && !isOnLeave(call, person)
    })
    if (!to.length) return
    const place = conversation.kind === 'dm' ? '' : ` in #${conversation.name}`
    const { text } = messagePreview(messageForAll(call, message))
    notify(call, {
      ...{ to, kind: 'chat', event: 'chat.message', by: message.author },
      text: `${everyone(call).nameOf(message.author)}${place}: ${text}`,
      link: linkToMessage(message),
    })
  },
})

export const linkToMessage = ({ channel, no, parent }: Message) =>
  `chat?c=${channel}&m=${no}${parent ? `&t=${parent}` : ''}`
