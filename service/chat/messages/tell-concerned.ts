import { notifyLevelOf } from '../../../model/chat/chat'
import { messagePreview } from '../../../model/chat/message-text'
import { inShares } from '../../../model/in-shares'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { correctTold, isOnLeave, notify } from '../../notify'
import { everyone } from '../../people'
import { type Conversation, Memberships } from '../conversations/channel-records'
import { conversationOf, isIn, membershipOf, membersOf } from '../conversations/conversations'
import { Activities, type Message, Messages } from './message-records'
import { hasReceipts, noteDelivered } from './reading'
import { messageForAll } from './seen-messages'
import { readsMessage } from './who-reads'

/** Whoever has the conversation open reads it meanwhile, and needn't be told. */
const SECONDS_TO_READ = 5
const AT_ONCE = 100

/** Notes a message for those whom it concerns, and tells those who haven't read it in a moment. */
export function tellConcerned(call: ChangeCall, conversation: Conversation, message: Message) {
  const { no, parent, mentionAll } = message
  const concerned = concernedBy(call, conversation, message)
  for (const [person, kind] of concerned) noteFor(call, message, person, kind)
  const answered = [...concerned].filter(([, kind]) => kind === 'reply').map(([person]) => person)
  if (answered.length)
    call.send(answered, { t: 'chat.activity', channelId: conversation.id, parentId: parent })
  if (mentionAll) {
    const others = membersOf(call, conversation).filter(one => one !== message.author && !concerned.has(one))
    const steps = inShares(others, AT_ONCE).map(people => ({ no, people }))
    call.inSteps(noteForAll, steps, { key: String(no) })
  }
  const at = new Date(call.now.getTime() + SECONDS_TO_READ * 1000)
  call.later(tellUnread, { no }, { at, key: String(no) })
}

/** Whom an edit names for the first time hears of it as if it were new, and others find the new words in their bell. */
export function tellOfEdit(call: ChangeCall, message: Message, named: string[]) {
  const { no, author } = message
  call.later(correctWords, { no, seq: call.seq() }, { key: String(no) })
  const people = named.filter(person => person !== author)
  if (!people.length) return
  const noted = new Map(
    call
      .records(Activities)
      .find({ message: no })
      .map(({ person, id }) => [person, id]),
  )
  for (const person of people) {
    const known = noted.get(person)
    if (known) call.records(Activities).remove(known)
    noteFor(call, { ...message, at: call.now.toISOString() }, person, 'mention')
  }
  call.send(people, { t: 'chat.channels' })
  const at = new Date(call.now.getTime() + SECONDS_TO_READ * 1000)
  // nobody was told of it yet, and they will be with the others
  const isNew = Date.parse(message.at) + SECONDS_TO_READ * 1000 > call.now.getTime()
  if (!isNew) call.later(tellUnread, { no, people }, { at, key: `${no}:${call.seq()}` })
}

/** In the bells of those who may still read it. */
export const correctWords = job('chat.words', {
  run(call: ChangeCall, { no, seq }: { no: number; seq: number }) {
    const message = call.records(Messages).get(String(no))
    const conversation = message && conversationOf(call, message.channel)
    if (!conversation || message.deleted) return
    const text = wordsFor(call, conversation, message)
    const isMore = correctTold(call, { link: linkToMessage(message), seq }, person =>
      readsMessage(call, conversation, message, person) ? text : undefined,
    )
    if (isMore) call.later(correctWords, { no, seq }, { key: String(no) })
  },
})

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
  for (const person of concerned.keys())
    if (!hears(call, conversation, message, person)) concerned.delete(person)
  return concerned
}

/** Whoever is in a conversation hears of what they can read there. */
const hears = (call: ReadCall, conversation: Conversation, message: Message, person: string) =>
  isIn(call, conversation, person) && readsMessage(call, conversation, message, person)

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

/**
 * By what each of them chose for this conversation; thousands in steps, each with what it says by then. Whoever is on leave
 * finds it in Activity when they are back.
 */
export const tellUnread = job('chat.tell', {
  run(call: ChangeCall, { no, people }: { no: number; people?: string[] }) {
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
    const to = (people ?? [...new Set([...noted.keys(), ...listening])]).filter(person => {
      if (person === message.author || !hears(call, conversation, message, person)) return false
      const own = membershipOf(call, conversation, person)
      const level = notifyLevelOf({ notify: own.notify, kind: conversation.kind })
      const isRead = noted.get(person) ?? (message.isMain && own.read >= no)
      return !isRead && level !== 'none' && (level === 'all' || noted.has(person)) && !isOnLeave(call, person)
    })
    if (to.length > AT_ONCE) {
      const steps = inShares(to, AT_ONCE).map(people => ({ no, people }))
      return call.inSteps(tellUnread, steps, { key: `${no}:all` })
    }
    notify(call, {
      ...{ to, kind: 'chat', event: 'chat.message', by: message.author },
      text: wordsFor(call, conversation, message),
      link: linkToMessage(message),
      ...(hasReceipts(call, conversation) && { receipt: `${SHOWN}${no}` }),
    })
  },
})

const SHOWN = 'chat message '

/** A device showed a message, though nobody has opened the app on it. */
export function noteShown(call: ChangeCall, { person, receipt }: { person: string; receipt: string }) {
  if (!receipt.startsWith(SHOWN)) return
  const message = call.records(Messages).get(receipt.slice(SHOWN.length))
  // as far as it reached counts for the conversation, of which an answer in a thread tells nothing
  if (message?.isMain) noteDelivered(call, person, [{ c: message.channel, upTo: message.no }])
}

function wordsFor(call: ChangeCall, { kind, name }: Conversation, message: Message) {
  const place = kind === 'dm' ? '' : ` in #${name}`
  const { text } = messagePreview(messageForAll(call, message))
  return `${everyone(call).nameOf(message.author)}${place}: ${text}`
}

export const linkToMessage = ({ channel, no, parent }: Message) =>
  `chat?c=${channel}&m=${no}${parent ? `&t=${parent}` : ''}`
