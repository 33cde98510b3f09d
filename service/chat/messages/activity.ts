import type { ChatActivityItem } from '../../../model/chat/chat'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { conversationOf, mayRead } from '../conversations/conversations'
import { Activities, Messages } from './message-records'
import { readable } from './read-messages'
import { seenMessages } from './seen-messages'
import { hiddenUpTo } from './who-reads'

const DAYS = 30
const MOST = 200

/** What is older concerns nobody any more. */
const sinceWhen = ({ now }: ReadCall) => new Date(now.getTime() - DAYS * 86_400_000).toISOString()

/** Without what stands in conversations that they can no longer open: nobody could ever mark it as seen. */
export function countUnseen(call: ReadCall) {
  const unseen = { person: call.me.id, isRead: false, at: { from: sinceWhen(call) } }
  const activities = call.records(Activities)
  return activities.totals(['channel'], { where: unseen }).reduce((sum, { channel, count }) => {
    const conversation = conversationOf(call, String(channel))
    if (!conversation || !mayRead(call, conversation)) return sum
    const hidden = hiddenUpTo(call, conversation)
    if (!hidden) return sum + count
    return sum + activities.count({ ...unseen, channel, message: { from: hidden + 1 } })
  }, 0)
}

/** The mentions that a conversation's badge counts. */
export const countedMentions = (person: string) =>
  ({ person, isRead: false, isPassed: { not: true }, kind: 'mention' }) as const

/** What concerned somebody in the last weeks, newest first. */
export function activityOf(call: ReadCall, view: 'unread' | 'all'): ChatActivityItem[] {
  const { id: person } = call.me
  const items = call
    .records(Activities)
    .find(
      { person, at: { from: sinceWhen(call) }, ...(view === 'unread' && { isRead: false }) },
      { by: 'at', down: true, limit: MOST },
    )
  const messages = items.flatMap(({ message }) => call.records(Messages).get(String(message)) ?? [])
  const seen = new Map(seenMessages(call, readable(call, messages)).map(message => [message.id, message]))
  return items.flatMap(({ id, kind, isRead: read, channel, message: no }) => {
    const message = seen.get(no)
    const conversation = conversationOf(call, channel)
    if (!message || !conversation) return []
    const { kind: sort, name } = conversation
    return [{ id, kind, read, channel: { id: channel, kind: sort, name }, message }]
  })
}

export function markSeen(call: ChangeCall, ids: string[]) {
  const { id: person } = call.me
  for (const id of ids) {
    const item = call.records(Activities).get(id)
    if (item?.person === person && !item.isRead) call.records(Activities).change(id, { isRead: true })
  }
  call.send(person, { t: 'chat.channels' })
}

/** To mark something waits for whoever saves just then, and most who read a thread have nothing unseen. */
export const hasUnseen = (call: ReadCall) =>
  Boolean(call.records(Activities).first({ person: call.me.id, isRead: false }))

/** Whoever reads a thread has seen what concerned them in it. */
export function markThreadSeen(call: ChangeCall, root: number) {
  const first = call.records(Messages).get(String(root))
  if (!first) return
  const unseen = call
    .records(Activities)
    .find({ person: call.me.id, isRead: false, channel: first.channel })
    .filter(({ message }) => call.records(Messages).get(String(message))?.parent === root)
  for (const { id } of unseen) call.records(Activities).change(id, { isRead: true })
}
