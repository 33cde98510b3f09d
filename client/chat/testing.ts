/*
 * Builds complete chat data for tests, so that a test names only the fields it cares about. Those
 * fields are spread last and win over the defaults; bootOf takes whole lists instead.
 */
import type { ChatBoot, ChatChannel, ChatMessage, ChatPerson } from '../../model/chat/chat'

export const somebody = (id: string, fields: Partial<ChatPerson> = {}): ChatPerson => ({
  ...{ id, name: id, title: '', away: false, addable: true },
  ...fields,
})

export const conversation = (id: string, fields: Partial<ChatChannel> = {}): ChatChannel => ({
  ...{ id, kind: 'channel', name: id, about: '', private: false, member: true, canManage: false },
  ...{ archived: false, starred: false, notify: 'default', others: [], members: 2 },
  ...{ unread: 0, mentions: 0, lastId: 0, lastRead: 0 },
  ...fields,
})

/**
 * The reader is put first among the people, so callers pass only the others.
 */
export const bootOf = (channels: ChatChannel[], people: ChatPerson[] = [], groups = true): ChatBoot => ({
  me: { id: 'me', name: 'Ayesha Rahman', admin: false, groups },
  ...{ channels, people: [somebody('me', { name: 'Ayesha Rahman' }), ...people], activity: 0, meet: false },
})

/**
 * The author's id doubles as the name. The id is 1 unless given, so a list of several messages
 * needs an id for each.
 */
export const messageFrom = (author: string, fields: Partial<ChatMessage> = {}): ChatMessage => ({
  ...{ id: 1, clientId: 'c', channelId: 'general', authorId: author, author, kind: 'text', body: 'Hello' },
  ...{ mentions: [], mentionAll: false, files: [], reactions: [], cards: [], quote: null, parentId: null },
  ...{ alsoChannel: false, replies: 0, lastReplyAt: null, edited: false, deleted: false },
  ...{ pinned: false, saved: false, at: '2026-12-01T04:00:00Z' },
  ...fields,
})
