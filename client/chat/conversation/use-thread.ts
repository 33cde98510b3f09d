/*
 * Keeps one open thread in a single state, fed from three sides: readings of the service, events
 * of the chat stream, and the reader's own messages on their way out. A full reading happens on
 * mount, on `resync`, and when a hidden page is looked at again after an answer came. Each reading
 * is first brought up to the events heard meanwhile, then merged into what is shown, so neither
 * side wipes out the other. Local messages carry ids that aren't above zero, which is how they are
 * told from stored ones.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { ChatBoot, ChatChannel, ChatMessage, ThreadPage } from '../../../model/chat/chat'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { type MessageDraft, optimisticMessage, resendDraft } from '../composer/message-draft'
import { type ChatStreamEvent, onChatEvent, reloadChat, setActiveThread } from '../data/chat-store'
import { loadCards, mergeMessage, mergeRead } from '../data/merge-message'
import { chatOutbox } from '../data/outbox'
import { onPosting, postMessage, sendLeft, withPosting } from '../data/post-message'
import { changedBy } from './changed-by'
import { useFreshLeave } from './use-fresh-leave'
import { withChanges } from './with-changes'

interface Thread {
  first?: ChatMessage
  replies: ChatMessage[]
  /** there are answers before these */
  older: boolean
  error: string
  /** who can be mentioned; everybody without it */
  members?: string[] | undefined
}

interface Asked {
  root: number
  channel: ChatChannel
  me: ChatBoot['me']
  onClose(): void
}

/** A message with its answers, those that are still on their way among them. */
export function useThread({ root, channel, me, onClose }: Asked) {
  const { id } = channel
  // The outbox keeps unsent answers under this key, so `take` in `reload` and `postMessage` in
  // `send` have to use the same one.
  const place = `thread:${root}`
  const [thread, setThread] = useState<Thread>({ replies: [], older: false, error: '' })
  // A ref, since it changes at once: a second call before the next render must find it set.
  const isPaging = useRef(false)
  const setReplies = (change: (messages: ChatMessage[]) => ChatMessage[]) =>
    setThread(was => ({ ...was, replies: change(was.replies) }))
  const setFirst = (change: (messages: ChatMessage[]) => ChatMessage[]) =>
    setThread(was => {
      // The first message travels as a list of one, so that the helpers for replies serve it too.
      // An empty result leaves it as it was.
      const [first] = was.first ? change([was.first]) : []
      return first ? { ...was, first } : was
    })

  const reload = async () => {
    try {
      // Events are gathered from before the answer arrives until it is there; `upToDate` then
      // replays them over the messages, as the answer may have been put together before them.
      const { answer, upToDate } = await withChanges(
        Promise.all([
          readThread(root, thread.replies.find(({ id }) => id > 0)?.id),
          rpc('chat.messages', id, { limit: 1 }),
        ]),
        me.id,
      )
      const [read, { members }] = answer
      const [first = read.root, ...replies] = upToDate([read.root, ...read.replies])
      // deleted while the line was broken
      if (first.deleted && thread.first?.deleted === false) return onClose()
      // Given the stored replies, the outbox holds back what has arrived after all, by its
      // `clientId`, so it isn't shown twice.
      const unsent = chatOutbox.take(place, replies)
      // with what came while they were on their way
      setThread(was => ({
        first: was.first ? mergeRead([was.first], [first])[0] : first,
        ...{ error: '', members, older: read.older },
        replies: [
          ...mergeRead(
            was.replies.filter(({ id }) => id > 0),
            replies,
          ),
          ...unsent,
        ],
      }))
      // what concerned the reader in it is seen now
      void reloadChat()
      void loadCards([first], setFirst)
      void loadCards(replies, setReplies)
    } catch (error) {
      setThread(was => ({ ...was, error: errorOr(error, "That didn't work.") }))
    }
    // Runs after a failed reading too, but not when the thread was closed above.
    sendLeft()
  }
  const begin = useEffectEvent(reload)
  // Reads once for each mount. A changed `root` doesn't start a reading by itself, so another
  // thread needs a new mount or a call of `reload`.
  useEffect(() => void begin(), [])
  useEffect(() => {
    setActiveThread(root)
    return () => setActiveThread(0)
  }, [root])

  /** an answer came while somebody looked elsewhere */
  const isBehind = useRef(false)
  const comeBack = useEffectEvent(() => {
    if (document.hidden || !isBehind.current) return
    // Cleared before the reading starts, so an answer that comes to a hidden page during it sets
    // the mark again.
    isBehind.current = false
    void reload()
  })
  useEffect(() => {
    document.addEventListener('visibilitychange', comeBack)
    return () => document.removeEventListener('visibilitychange', comeBack)
  }, [])

  const loadOlder = async () => {
    // The oldest stored reply bounds the page; a local one has no id that the service could count
    // back from.
    const first = thread.replies.find(({ id }) => id > 0)
    if (!thread.older || !first || isPaging.current) return
    isPaging.current = true
    try {
      const { answer, upToDate } = await withChanges(rpc('chat.thread', root, { before: first.id }), me.id)
      const earlier = upToDate(answer.replies)
      setThread(was => ({ ...was, older: answer.older, replies: mergeRead(was.replies, earlier) }))
      void loadCards(earlier, setReplies)
    } catch (error) {
      toast.error(errorOr(error, "That didn't work."))
    } finally {
      isPaging.current = false
    }
  }

  const hear = useEffectEvent((event: ChatStreamEvent) => {
    if (event.t === 'resync') return void reload()
    if (!('channelId' in event) || event.channelId !== id) return
    if (event.t === 'chat.delete' && event.id === root) return onClose()
    if (event.t === 'chat.message') {
      const { message } = event
      if (message.parentId !== root) return
      // The stream can bring the reader's own answer before the call that posted it returns, so it
      // leaves the outbox here as well.
      if (message.clientId) chatOutbox.done(message.clientId)
      // Nobody sees it on a hidden page, so it isn't told as seen; the mark makes `comeBack` read
      // the thread later.
      if (document.hidden) isBehind.current = true
      else if (message.authorId !== me.id) tellSeen(root)
      setReplies(list => mergeMessage(list, message))
      return void loadCards([message], setReplies)
    }
    setReplies(list => changedBy(list, event, me.id))
    setFirst(list => changedBy(list, event, me.id))
  })
  useEffect(() => onChatEvent(hear), [])
  useFreshLeave(thread.first && [thread.first], setFirst)
  useFreshLeave(thread.replies, setReplies)

  const send = (draft: MessageDraft, isForAll: boolean) => {
    const local = optimisticMessage(draft, me, id, root, isForAll)
    // A message sent again keeps its `clientId`, so the failed copy goes and the new one stands at
    // the end.
    setReplies(list => [...list.filter(({ clientId }) => clientId !== local.clientId), local])
    return postMessage(place, local)
  }

  const hearPosting = useEffectEvent((message: ChatMessage) => {
    // Still local, it only changes how its sending stands; once stored, it replaces the local
    // copy.
    if (message.parentId === root)
      setReplies(list => (message.local ? withPosting(list, message) : mergeMessage(list, message)))
  })
  useEffect(() => onPosting(hearPosting), [])

  return {
    ...thread,
    ...{ setFirst, setReplies, reload, loadOlder, send },
    resend: (message: ChatMessage) => void send(resendDraft(message), message.alsoChannel),
    discard(message: ChatMessage) {
      chatOutbox.done(message.clientId)
      setReplies(list => list.filter(({ clientId }) => clientId !== message.clientId))
    },
  }
}

/** To read a thread, even none of its answers, is to have seen what concerns the reader in it. */
const tellSeen = (root: number) => void rpc('chat.thread', root, { before: root }).catch(() => {})

/** The newest answers, back to the first of those that are here: each may have changed. */
async function readThread(root: number, from = Number.MAX_SAFE_INTEGER): Promise<ThreadPage> {
  let page = await rpc('chat.thread', root)
  // With `from` 40 and a newest page that starts at 80, it asks for what is before 80, then before
  // 60 if that page starts there, and stops once the first id is 40 or less. Without `from` no id
  // is greater, so the newest page is enough.
  for (let [first] = page.replies; page.older && first && first.id > from; [first] = page.replies) {
    const { replies, older } = await rpc('chat.thread', root, { before: first.id })
    page = { ...page, older, replies: [...replies, ...page.replies] }
  }
  return page
}
