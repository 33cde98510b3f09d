import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { ChatBoot, ChatChannel, ChatMessage, MessagePage } from '../../../model/chat/chat'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { type MessageDraft, optimisticMessage, resendDraft, sendMessage } from '../composer/message-draft'
import {
  type ChatEvent,
  cachedMessages,
  loadMessages,
  onChatEvent,
  readMessages,
  storeMessages,
} from '../data/chat-store'
import { mergeMessage, refreshCards } from '../data/merge-message'
import { chatOutbox } from '../data/outbox'
import { applyReceipt, type ReceiptMarks, receiptMarks } from '../message/receipts'
import { changedBy } from './changed-by'

const CACHED = 50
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
    return fromPage(cached && holdsFirstNew(cached, newAfter) ? cached : undefined, id)
  })
  const paging = useRef(false)

  const setMessages = (change: (messages: ChatMessage[]) => ChatMessage[]) =>
    setShown(was => ({ ...was, messages: change(was.messages ?? []) }))
  const resolveCards = (messages: ChatMessage[]) => void refreshCards(messages, setMessages)
  const take = (page: MessagePage) => {
    setShown(fromPage(page, id))
    resolveCards(page.messages)
  }

  const open = async () => {
    try {
      const newest = focusId ? undefined : await loadMessages(id)
      if (newest && holdsFirstNew(newest, newAfter)) take(newest)
      else take(await readMessages(id, { around: focusId ?? Math.max(newAfter ?? 0, 1) }))
    } catch (error) {
      setShown(was => ({ ...was, error: errorOr(error, "This conversation didn't load.") }))
    }
  }
  const begin = useEffectEvent(open)
  useEffect(() => void begin(), [])

  const { messages, isDetached, older, members } = shown
  useEffect(() => {
    if (!messages || isDetached || focusId) return
    const stored = messages.filter(({ id }) => id > 0)
    storeMessages(id, {
      messages: stored.slice(-CACHED),
      ...{ older: older || stored.length > CACHED, newer: false, members },
    })
  }, [id, focusId, messages, isDetached, older, members])

  /** One page at a time, whichever way somebody scrolls. */
  const page = async (where: { before: number } | { after: number }) => {
    if (paging.current) return
    paging.current = true
    try {
      const { messages: found, ...more } = await readMessages(id, where)
      setShown(was => {
        const known = new Set(was.messages?.map(one => one.id))
        const fresh = found.filter(one => !known.has(one.id))
        return 'before' in where
          ? { ...was, older: more.older, messages: [...fresh, ...(was.messages ?? [])] }
          : { ...was, isDetached: more.newer, messages: [...(was.messages ?? []), ...fresh] }
      })
      resolveCards(found)
    } catch (error) {
      toast.error(errorOr(error, "That didn't work."))
    } finally {
      paging.current = false
    }
  }

  const jump = async (where: { around?: number }) => {
    try {
      take(await readMessages(id, where))
      return true
    } catch (error) {
      toast.error(errorOr(error, "That didn't work."))
      return false
    }
  }

  const send = async (draft: MessageDraft) => {
    if (isDetached) void jump({})
    const local = optimisticMessage(draft, me, id)
    chatOutbox.sending(id, local)
    setMessages(list => [...list.filter(({ clientId }) => clientId !== draft.clientId), local])
    try {
      const stored = await sendMessage(draft, id)
      chatOutbox.done(id, draft.clientId)
      setMessages(list => mergeMessage(list, stored, draft.clientId))
      resolveCards([stored])
    } catch {
      chatOutbox.failed(id, draft.clientId)
      setMessages(list =>
        list.map(one => (one.clientId === draft.clientId && one.id < 0 ? { ...one, local: 'failed' } : one)),
      )
    }
  }

  const catchUp = async () => {
    // one's own may have been stored after others that never came
    const others = messages?.filter(({ authorId }) => authorId !== me.id)
    let last = lastStored(others) || (messages?.find(({ id }) => id > 0)?.id ?? 0)
    for (let times = 0; times < MOST_MISSED; times++) {
      const missed = await readMessages(id, { after: last }).catch(() => undefined)
      if (!missed) return
      setShown(was => ({
        ...was,
        receipts: missed.receipts ? receiptMarks(missed.receipts) : was.receipts,
        messages: missed.messages.reduce((list, one) => mergeMessage(list, one), was.messages ?? []),
        isDetached: missed.newer && times === MOST_MISSED - 1,
      }))
      resolveCards(missed.messages)
      last = lastStored(missed.messages)
      if (!missed.newer) return
    }
  }

  const hear = useEffectEvent((event: ChatEvent) => {
    if (!messages) return
    if (event.t === 'resync') return void (isDetached || catchUp())
    if (event.t === 'chat.receipts-setting')
      return void rpc('chat.messages', id, { limit: 1 }).then(
        ({ receipts }) => setShown(was => ({ ...was, receipts: receipts && receiptMarks(receipts) })),
        () => {},
      )
    if (!('channelId' in event) || event.channelId !== id) return
    if (event.t === 'chat.receipt')
      return setShown(was => ({ ...was, receipts: applyReceipt(was.receipts, event) }))
    if (event.t !== 'chat.message') return setMessages(list => changedBy(list, event, me.id))
    const { message } = event
    if (message.parentId && !message.alsoChannel) return
    if (message.authorId !== me.id) onArrived(message)
    if (isDetached) return
    if (message.clientId) chatOutbox.done(id, message.clientId)
    setMessages(list => mergeMessage(list, message))
    resolveCards([message])
  })
  useEffect(() => onChatEvent(hear), [])

  return {
    ...shown,
    setMessages,
    retry: open,
    send,
    resend: (message: ChatMessage) => void send(resendDraft(message)),
    discard(message: ChatMessage) {
      chatOutbox.done(id, message.clientId)
      setMessages(list => list.filter(({ clientId }) => clientId !== message.clientId))
    },
    loadOlder() {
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

export const lastStored = (messages: ChatMessage[] = []) => messages.findLast(({ id }) => id > 0)?.id ?? 0
