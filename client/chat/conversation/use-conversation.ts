/*
 * Holds the messages of one conversation for the screen and keeps them in step with the service.
 * It opens with a cached page or one that has the first new message, grows by pages in both
 * directions, and merges live events, messages being sent and what is read again after a break.
 * All of this meets in one `shown` state, whose isDetached flag means that the list stops short of
 * the newest message; while it is set, messages that arrive aren't added.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { ChatBoot, ChatChannel, ChatMessage, MessagePage } from '../../../model/chat/chat'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { type MessageDraft, optimisticMessage, resendDraft } from '../composer/message-draft'
import {
  type ChatStreamEvent,
  cachedMessages,
  isMain,
  loadMessages,
  onChatEvent,
  readMessages,
  storeMessages,
} from '../data/chat-store'
import { loadCards, mergeMessage, mergeRead } from '../data/merge-message'
import { chatOutbox } from '../data/outbox'
import { onPosting, postMessage, sendLeft, withPosting } from '../data/post-message'
import { applyReceipt, type ReceiptMarks, receiptMarks } from '../message/receipts'
import { changedBy } from './changed-by'
import { useFreshLeave } from './use-fresh-leave'
import { withChanges } from './with-changes'

/**
 * Also the number of messages that are cached. Requests don't send it; the far-back check and the
 * length of a catch-up count on it.
 */
const PAGE = 50
/** Pages that are read after a break in the line, before somebody asks for the rest. */
const MOST_MISSED = 5

interface Shown {
  /** nothing until the first page is there */
  messages?: ChatMessage[]
  older: boolean
  /** newer ones than these exist, and aren't here */
  isDetached: boolean
  members?: string[] | undefined
  receipts?: ReceiptMarks | undefined
  error: string
}

interface Asked {
  channel: ChatChannel
  boot: ChatBoot
  focusId?: number | undefined
  /** the last message that the reader knew, if there are newer ones */
  newAfter?: number | undefined
  /** a message of somebody else has arrived */
  onArrived(message: ChatMessage): void
}

/** The messages of one conversation: as many as somebody scrolled to, with what they sent and what others do. */
export function useConversation({ channel, boot, focusId, newAfter, onArrived }: Asked) {
  const { id } = channel
  const { me } = boot
  const [shown, setShown] = useState<Shown>(() => {
    const cached = focusId ? undefined : cachedMessages(id)
    // A cached page that starts after the first new message would make the reader skip some. With
    // newAfter at 190, a page that begins at 151 will do and one that begins at 192 won't, unless
    // nothing older exists.
    return fromPage(cached && holdsFirstNew(cached, newAfter) ? cached : undefined, id)
  })
  // A ref and not state, since a second scroll event can come before the next render and has to
  // find it set. A call made meanwhile is dropped, not queued.
  const paging = useRef(false)
  /** counts up whenever other messages take the place of those that are being read again */
  const catching = useRef(0)

  const setMessages = (change: (messages: ChatMessage[]) => ChatMessage[]) =>
    setShown(was => ({ ...was, messages: change(was.messages ?? []) }))
  /** Where later ones are missing, it stands behind them and is read with them. */
  const add = (message: ChatMessage, clientId = message.clientId) =>
    setShown(({ messages = [], ...was }) => ({
      ...was,
      messages: was.isDetached
        ? messages.filter(one => one.id > 0 || one.clientId !== clientId)
        : mergeMessage(messages, message, clientId),
    }))
  const resolveCards = (messages: ChatMessage[]) => void loadCards(messages, setMessages)
  const take = (page: MessagePage) => {
    setShown(fromPage(page, id))
    resolveCards(page.messages)
  }
  // Counting up stops a catch-up that is still running: its pages belong to the former list and
  // would be merged into this one.
  const takeInstead = (page: MessagePage) => {
    catching.current++
    take(page)
  }

  const open = async () => {
    try {
      // the newest page can't hold the first of so many
      const isFarBack = newAfter !== undefined && channel.unread > PAGE
      // If this page turns out not to hold the first new message, a second read replaces it. With
      // newAfter at 0 that read goes around id 1.
      const newest = focusId || isFarBack ? undefined : await loadMessages(id)
      if (newest && holdsFirstNew(newest, newAfter)) take(newest)
      else takeInstead(await readMessages(id, { around: focusId ?? Math.max(newAfter ?? 0, 1) }))
    } catch (error) {
      // Messages that are already there, such as those from the cache, stay next to the error.
      setShown(was => ({ ...was, error: errorOr(error, "This conversation didn't load.") }))
    }
    sendLeft()
  }
  // Runs once per mount, and the first state is made once as well, so showing another conversation
  // takes a new mount.
  const begin = useEffectEvent(open)
  useEffect(() => void begin(), [])

  const { messages, isDetached, older, members } = shown
  useEffect(() => {
    // A list that is detached or was opened at a certain message isn't cached, because the next
    // opening takes the cache for the newest page.
    if (!messages || isDetached || focusId) return
    const stored = messages.filter(({ id }) => id > 0)
    // Of 120 messages the last 50 are kept. `older` is then true even if the reader had reached
    // the beginning, since 70 were cut off.
    storeMessages(id, {
      messages: stored.slice(-PAGE),
      ...{ older: older || stored.length > PAGE, newer: false, members },
    })
  }, [id, focusId, messages, isDetached, older, members])

  /** One page at a time, whichever way somebody scrolls. */
  const page = async (where: { before: number } | { after: number }) => {
    if (paging.current) return
    paging.current = true
    try {
      const { messages: found, ...more } = await readMessages(id, where)
      setShown(was => {
        // Going back, messages already here are left out by id. Going forward, mergeRead gets the
        // whole page.
        const known = new Set(was.messages?.map(one => one.id))
        const fresh = found.filter(one => !known.has(one.id))
        return 'before' in where
          ? { ...was, older: more.older, messages: [...fresh, ...(was.messages ?? [])] }
          : { ...was, isDetached: more.newer, messages: mergeRead(was.messages ?? [], found) }
      })
      resolveCards(found)
    } catch (error) {
      toast.error(errorOr(error, "That didn't work."))
    } finally {
      paging.current = false
    }
  }

  // Replaces the list instead of adding to it, so no gap arises between the old messages and the
  // new ones. An empty `where` asks for the newest page.
  const jump = async (where: { around?: number }) => {
    try {
      takeInstead(await readMessages(id, where))
      return true
    } catch (error) {
      toast.error(errorOr(error, "That didn't work."))
      return false
    }
  }

  const send = async (draft: MessageDraft) => {
    // Not waited for: the message shows in the present list at once, and fromPage adds what the
    // outbox holds when the newest page comes.
    if (isDetached) void jump({})
    const local = optimisticMessage(draft, me, id)
    // An entry with the same clientId goes first, so that a message sent again doesn't stand there
    // twice.
    setMessages(list => [...list.filter(({ clientId }) => clientId !== local.clientId), local])
    await postMessage(id, local)
  }

  // While a message is marked local, it updates what is in the list; after that it is added like
  // one from the live stream.
  const hearPosting = useEffectEvent((message: ChatMessage) => {
    if (message.channelId !== id || !isMain(message)) return
    if (message.local) return setMessages(list => withPosting(list, message))
    add(message)
    resolveCards([message])
  })
  useEffect(() => onPosting(hearPosting), [])

  /** Reads again what is here, page by page, and then what was missed: nothing between them can be left out. */
  const catchUp = async () => {
    // Another catch-up or a page that replaces the list raises the counter, and this run then
    // stops at its next answer.
    const turn = ++catching.current
    const stored = messages?.filter(({ id }) => id > 0) ?? []
    const known = new Set(stored.map(({ id }) => id))
    // `after` leaves out the id it names, so it begins one below the first stored message: with 11
    // to 60 here, after 10. With nothing stored it begins after 0.
    let last = (stored[0]?.id ?? 1) - 1
    // Fifty messages make one page to read again and five for what was missed. A detached list
    // reads only about as much as it holds; the rest comes when somebody scrolls there.
    const most = Math.ceil(stored.length / PAGE) + (isDetached ? 0 : MOST_MISSED)
    for (let times = 1; times <= most; times++) {
      // Events can change a message after the service has put the page together, so the page goes
      // through upToDate before it is merged. A failed read ends the run quietly and keeps what
      // was merged until then.
      const found = await withChanges(readMessages(id, { after: last }), me.id).catch(() => undefined)
      if (!found || turn !== catching.current) return
      const read = { ...found.answer, messages: found.upToDate(found.answer.messages) }
      last = lastStored(read.messages) || last
      // The last page allowed still has newer ones after it. If reading stops at 300 and 451 has
      // come in live, 451 is taken out and the list becomes detached. Messages still being sent
      // stay, as their ids aren't above 0.
      const leavesGap = !isDetached && read.newer && times === most
      setShown(was => ({
        ...was,
        receipts: read.receipts ? receiptMarks(read.receipts) : was.receipts,
        // what came behind a gap is read again once somebody gets there
        messages: mergeRead(was.messages ?? [], read.messages).filter(one => !leavesGap || one.id <= last),
        isDetached: read.newer && (was.isDetached || leavesGap),
      }))
      resolveCards(read.messages.filter(one => !known.has(one.id)))
      if (!read.newer) return
    }
  }

  const hear = useEffectEvent((event: ChatStreamEvent) => {
    if (!messages) return
    if (event.t === 'resync') return void catchUp()
    // Receipts come along with messages, so a page of one is read just for them.
    if (event.t === 'chat.receipts-setting')
      return void rpc('chat.messages', id, { limit: 1 }).then(
        ({ receipts }) => setShown(was => ({ ...was, receipts: receipts && receiptMarks(receipts) })),
        () => {},
      )
    if (!('channelId' in event) || event.channelId !== id) return
    if (event.t === 'chat.receipt')
      return setShown(was => ({ ...was, receipts: applyReceipt(was.receipts, event) }))
    if (event.t === 'chat.members') {
      // Those who joined are taken out as well before they are put at the end, so nobody is listed
      // twice.
      const gone = [...event.left, ...event.joined]
      return setShown(was => ({
        ...was,
        members: was.members && [...was.members.filter(one => !gone.includes(one)), ...event.joined],
      }))
    }
    if (event.t !== 'chat.message') return setMessages(list => changedBy(list, event, me.id))
    const { message } = event
    if (!isMain(message)) return
    // Comes before the check of isDetached, so the screen hears of a message even where the list
    // doesn't take it.
    if (message.authorId !== me.id) onArrived(message)
    if (isDetached) return
    if (message.clientId) chatOutbox.done(message.clientId)
    add(message)
    resolveCards([message])
  })
  useEffect(() => onChatEvent(hear), [])
  useFreshLeave(messages, setMessages)

  return {
    ...shown,
    setMessages,
    retry: open,
    send,
    resend: (message: ChatMessage) => void send(resendDraft(message)),
    discard(message: ChatMessage) {
      // Left in the outbox, it would come back with the next newest page.
      chatOutbox.done(message.clientId)
      setMessages(list => list.filter(({ clientId }) => clientId !== message.clientId))
    },
    loadOlder() {
      // Messages being sent have no stored id that a page could be read before.
      const first = messages?.find(({ id }) => id > 0)
      if (older && first) return page({ before: first.id })
    },
    loadNewer() {
      const last = lastStored(messages)
      if (isDetached && last) return page({ after: last })
    },
    /** answers whether it is there now */
    jumpTo: (message: number) => jump({ around: message }),
    jumpToNewest: () => jump({}),
  }
}

/**
 * Messages from the outbox are added only to a page that reaches the end, since elsewhere they
 * would seem to follow messages they don't. Without a page `messages` stays undefined, which means
 * not loaded, as opposed to empty.
 */
const fromPage = (page: MessagePage | undefined, channel: string): Shown => ({
  ...{ older: page?.older ?? false, isDetached: page?.newer ?? false, error: '' },
  ...(page && {
    messages: page.newer ? page.messages : [...page.messages, ...chatOutbox.take(channel, page.messages)],
    members: page.members,
    receipts: page.receipts && receiptMarks(page.receipts),
  }),
})

/** Whoever was away for long begins where they stopped, not at the newest page. */
const holdsFirstNew = ({ messages, older }: MessagePage, newAfter = Number.MAX_SAFE_INTEGER) =>
  !older || !messages[0] || messages[0].id <= newAfter + 1

/**
 * Passes over messages still being sent at the end: ids 58, 59, 0 give 59. Without any stored
 * message it gives 0, which callers treat as nothing there.
 */
export const lastStored = (messages: ChatMessage[] = []) => messages.findLast(({ id }) => id > 0)?.id ?? 0
