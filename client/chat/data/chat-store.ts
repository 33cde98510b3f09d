import { useSyncExternalStore } from 'react'
import {
  type ChatBoot,
  type ChatChannel,
  type ChatMessage,
  type ChatPerson,
  type MessagePage,
  MOST_WITH_RECEIPTS,
  notifyLevelOf,
} from '../../../model/chat/chat'
import { messagePreview } from '../../../model/chat/message-text'
import type { LiveEvent, LiveEvents } from '../../../model/live-events'
import type { ArgsOf } from '../../../model/rpc'
import { mayFetchAhead } from '../../core/device'
import { errorOr } from '../../core/error-texts'
import { getToken, onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { startLiveSync } from '../../core/live'
import { playDing } from '../../core/notify-sound'
import { personalKey } from '../../core/personal-storage'
import { rpc } from '../../core/rpc'
import { sessionCacheGet, sessionCacheSet } from '../../core/session-cache'
import { hasNews } from '../lists/listed-conversations'
import { mergeMessage } from './merge-message'
import { messageCache } from './message-cache'
import { sendLeft } from './post-message'

/** The conversations of whoever is signed in, kept up to date while the app is open. */
interface Chat {
  boot?: ChatBoot
  error: string
}

/** What screens of chat hear: what the service tells, and `resync` once something may have been missed. */
export type ChatStreamEvent = Extract<LiveEvent, { t: `chat.${string}` }> | { t: 'resync' }

const KEPT = 'chat.boot'
const PEOPLE_FRESH = 600_000
/** Nobody tells of what follows from people, such as a new department's channel: that is seen with the next screen. */
const FRESH = 60_000
const CACHED = 50

const { dropMessages, ...cache } = messageCache((channel: string) => readMessages(channel, {}))
export const { cachedMessages, storeMessages, loadMessages, prefetchMessages } = cache

let chat: Chat = { error: '' }
let people: { list: ChatPerson[]; at: number } | undefined
let loadedAt = 0
let started = false
let isListening = false
let active = ''
let activeThread = 0
const changes = listeners()
const events = listeners<[ChatStreamEvent]>()

onIdentityChange(() => {
  people = undefined
  loadedAt = 0
  isListening = false
  active = ''
  activeThread = 0
  if (started) show({ error: '' })
})

export const useChat = () => useSyncExternalStore(subscribe, () => chat)

function subscribe(listener: () => void) {
  start()
  return changes.add(listener)
}

function start() {
  if (!started) {
    started = true
    const kept = sessionCacheGet<ChatBoot>(KEPT)
    if (kept) chat = { boot: kept, error: '' }
    startLiveSync()
    addEventListener('vkx:live', event => hear((event as CustomEvent<LiveEvent>).detail))
  }
  if (!chat.error && !reloading && Date.now() - loadedAt > FRESH) void reloadChat()
}

function show(next: Chat) {
  chat = next
  changes.tell()
}

let reloading: Promise<void> | undefined
let again = false
/** what was said while they are read: the answer may have been put together before it */
let meanwhile: ChatMessage[] = []

/** A page of a conversation, with what was said while it was on its way. */
export async function readMessages(channel: string, where: ArgsOf<'chat.messages'>[1]): Promise<MessagePage> {
  const said: ChatMessage[] = []
  const stop = events.add(event => {
    if (event.t === 'chat.message' && event.channelId === channel && isMain(event.message))
      said.push(event.message)
  })
  try {
    const page = await rpc('chat.messages', channel, where)
    if (page.newer) return page
    return { ...page, messages: said.reduce((list, message) => mergeMessage(list, message), page.messages) }
  } finally {
    stop()
  }
}

/** Reads the conversations anew; it never fails, but says in `error` what went wrong. */
export function reloadChat(): Promise<void> {
  if (reloading) {
    again = true
    return reloading
  }
  reloading = load().finally(() => {
    reloading = undefined
  })
  return reloading
}

async function load() {
  do {
    again = false
    meanwhile = []
    const reader = personalKey('')
    try {
      const fresh = people && Date.now() - people.at < PEOPLE_FRESH ? people.list : undefined
      const [start, list] = await Promise.all([rpc('chat.boot'), fresh ?? rpc('chat.people')])
      if (reader !== personalKey('')) {
        again = Boolean(getToken())
        continue
      }
      const isFirst = !loadedAt
      loadedAt = Date.now()
      if (!fresh) people = { list, at: loadedAt }
      const boot = meanwhile.reduce(withMessage, { ...start, people: list })
      sessionCacheSet(KEPT, boot, true)
      show({ boot: keepingSame(chat.boot, boot), error: '' })
      if (isFirst && mayFetchAhead()) readAhead(boot, reader)
    } catch (error) {
      if (reader === personalKey('')) show({ ...chat, error: errorOr(error, "Chat couldn't load.") })
      else again = Boolean(getToken())
    }
  } while (again)
}

const READ_AHEAD = 4

/** Once the app stands, the conversations that its reader opens first: what waits for them, then the latest. */
function readAhead({ channels }: ChatBoot, reader: string) {
  const likely = channels
    .filter(({ member, lastId }) => member && lastId > 0)
    .sort((one, other) => Number(hasNews(other)) - Number(hasNews(one)) || other.lastId - one.lastId)
  for (const [place, { id }] of likely.slice(0, READ_AHEAD).entries())
    setTimeout(() => reader === personalKey('') && prefetchMessages(id, FRESH), 1_200 + 400 * place)
}

/** Rows are drawn again only for conversations that changed. */
function keepingSame(before: ChatBoot | undefined, boot: ChatBoot): ChatBoot {
  const known = new Map(before?.channels.map(channel => [channel.id, channel]))
  return {
    ...boot,
    channels: boot.channels.map(channel => {
      const was = known.get(channel.id)
      return was && JSON.stringify(was) === JSON.stringify(channel) ? was : channel
    }),
  }
}

export const onChatEvent = events.add

/** The conversation that somebody looks at; empty when none is. */
export function setActiveChannel(id: string) {
  active = id
}

/** The first message of the thread that somebody looks at; 0 when none is open. */
export function setActiveThread(root: number) {
  activeThread = root
}

export function patchChannel(id: string, fields: Partial<ChatChannel>) {
  const { boot } = chat
  if (!boot) return
  const channels = boot.channels.map(channel => (channel.id === id ? { ...channel, ...fields } : channel))
  show({ ...chat, boot: { ...boot, channels } })
}

/** How many conversations wait for their reader. */
export function waitingIn({ boot }: Chat) {
  if (!boot) return 0
  const waiting = boot.channels.filter(
    channel =>
      channel.member &&
      !channel.archived &&
      (channel.mentions || (channel.unread && channel.notify !== 'none')),
  ).length
  return waiting || boot.activity
}

function hear(event: LiveEvent) {
  // the service is there
  if (event.t === 'hello' || event.t === 'tick') sendLeft()
  if (event.t === 'hello') {
    // nobody told of what happened before the first stream was open
    const mayHaveMissed = event.missed || !isListening
    isListening = true
    if (!mayHaveMissed) return
    void reloadChat()
    return events.tell({ t: 'resync' })
  }
  if (!event.t.startsWith('chat.')) return
  const news = event as Exclude<ChatStreamEvent, { t: 'resync' }>
  if (news.t === 'chat.channels') void reloadChat()
  if (news.t === 'chat.members') patchChannel(news.channelId, { members: news.members })
  if (news.t === 'chat.message') hearMessage(news.message)
  if (news.t === 'chat.activity') hearAnswer(news)
  if (news.t === 'chat.update') {
    const channel = channelOf(news.channelId)
    if (channel?.lastId === news.message.id) patchChannel(channel.id, { last: messagePreview(news.message) })
  }
  if (news.t === 'chat.read') hearRead(news)
  if (news.t === 'chat.delete') {
    // an open conversation keeps its own again, without what was said there
    dropMessages(news.channelId)
    reloadSoon()
  }
  events.tell(news)
}

/** Read here, or on another device; what came since and is on screen is read in a moment. */
function hearRead({ channelId, upTo, unread, mentions, activity }: LiveEvents['chat.read']) {
  const isSeen = active === channelId && !document.hidden
  patchChannel(channelId, { lastRead: upTo, ...(isSeen ? { unread: 0, mentions: 0 } : { unread, mentions }) })
  if (chat.boot) show({ ...chat, boot: { ...chat.boot, activity } })
  // their answer may have been put together before it
  if (reloading) void reloadChat()
}

/** An answer that is on screen is marked as seen in a moment. */
function hearAnswer({ channelId, parentId }: LiveEvents['chat.activity']) {
  const isSeen = parentId ? activeThread === parentId : active === channelId
  if (!isSeen || document.hidden) void reloadChat()
}

const channelOf = (id: string) => chat.boot?.channels.find(channel => channel.id === id)

let soon: ReturnType<typeof setTimeout> | undefined

function reloadSoon() {
  clearTimeout(soon)
  soon = setTimeout(reloadChat, 800)
}

function hearMessage(message: ChatMessage) {
  const { boot } = chat
  const { channelId, id, kind } = message
  const channel = channelOf(channelId)
  if (!boot || !channel) return void reloadChat()
  const { isMine, isNews, isMentioned } = concernOf(message, boot.me.id)
  const inMain = isMain(message)
  if (reloading && inMain) meanwhile.push(message)
  if (inMain && active !== channelId) keepInCache(message)
  if (inMain && !isMine && kind !== 'system') noteDelivered(channel, id)
  const level = notifyLevelOf(channel)
  if (isNews && (level === 'all' || (level !== 'none' && isMentioned))) playDing()

  show({ ...chat, boot: withMessage(boot, message) })
}

/** Counts a message, unless it was read with the conversations: then it's among their numbers already. */
function withMessage(boot: ChatBoot, message: ChatMessage): ChatBoot {
  const { channelId, id } = message
  const channel = boot.channels.find(one => one.id === channelId)
  if (!channel) return boot
  const { isNews, isMentioned } = concernOf(message, boot.me.id)
  const inMain = isMain(message)
  const counts = isNews && !(inMain && id <= channel.lastId)
  // reading a conversation leaves unseen what was said in its threads
  const isUnseen = inMain ? counts : isNewInThread(message, boot.me.id)
  const activity = isUnseen && (isMentioned || channel.kind === 'dm') ? 1 : 0
  const channels = boot.channels.map(one =>
    one === channel
      ? {
          ...one,
          ...(inMain && { lastId: Math.max(one.lastId, id) }),
          ...(inMain && id >= one.lastId && { last: messagePreview(message) }),
          unread: one.unread + (counts && inMain ? 1 : 0),
          mentions: one.mentions + (counts && isMentioned ? 1 : 0),
        }
      : one,
  )
  return { ...boot, channels, activity: boot.activity + activity }
}

function concernOf({ channelId, authorId, kind, mentions, mentionAll }: ChatMessage, me: string) {
  const isMine = authorId === me
  const isSeen = active === channelId && !document.hidden
  return {
    isMine,
    isNews: !isMine && !isSeen && kind !== 'system',
    isMentioned: !isMine && (mentions.includes(me) || mentionAll),
  }
}

const isNewInThread = ({ authorId, parentId }: ChatMessage, me: string) =>
  authorId !== me && (activeThread !== parentId || document.hidden)

/** Stands in the conversation itself, not only in a thread. */
export const isMain = ({ parentId, alsoChannel }: ChatMessage) => !parentId || alsoChannel

/** So that it is there as soon as somebody opens the conversation. */
function keepInCache(message: ChatMessage) {
  const page = cachedMessages(message.channelId)
  if (!page || page.newer || page.messages.some(({ id }) => id === message.id)) return
  const messages = [...page.messages, message]
  const older = page.older || messages.length > CACHED
  storeMessages(message.channelId, { ...page, older, messages: messages.slice(-CACHED) })
}

const delivered = new Map<string, number>()
let telling: ReturnType<typeof setTimeout> | undefined

function noteDelivered({ id: channel, members }: ChatChannel, message: number) {
  if (members > MOST_WITH_RECEIPTS) return
  delivered.set(channel, Math.max(message, delivered.get(channel) ?? 0))
  clearTimeout(telling)
  telling = setTimeout(() => {
    const marks = [...delivered].map(([c, upTo]) => ({ c, upTo }))
    delivered.clear()
    rpc('chat.delivered', marks).catch(() => {})
  }, 300)
}
