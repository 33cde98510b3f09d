/*
 * Builds the actions a reader can take on a message, from reacting and editing to deciding on a
 * card. The hook keeps the newest setters and options in a ref, and the actions read them through
 * latest() when they run, so the returned object can outlive many renders. Most server calls go
 * through succeeds, which turns a failure into a toast and false. Changes to the list are
 * functions over the messages as they are at that moment.
 */
import { useLayoutEffect, useMemo, useRef } from 'react'
import { toast } from 'sonner'
import type { ChatMessage, MessageCard } from '../../../model/chat/chat'
import { type Go, useApp } from '../../core/app-context'
import { errorOrRetry } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useVexo, type Vexo } from '../../core/vexo'
import { ask } from '../../ui/ask'
import { undoToast } from '../../ui/undo-toast'
import type { MessageActions } from './message-actions'
import { messageAsAttachment } from './message-as-attachment'
import { withReaction } from './with-reaction'

/** Where the screen around a list of messages can lead; what it leaves out isn't offered. */
export interface MessageOptions {
  resend(message: ChatMessage): void
  openThread?: MessageActions['thread']
  quote?: MessageActions['quote']
  forward?: MessageActions['forward']
  jump?: MessageActions['jump']
  discard?: MessageActions['discard']
  info?: MessageActions['info']
}

/**
 * Takes a function and not a finished list, so an answer that arrives late doesn't overwrite
 * messages that came in meanwhile.
 */
type SetMessages = (change: (messages: ChatMessage[]) => ChatMessage[]) => void

interface Latest {
  setMessages: SetMessages
  options: MessageOptions
  go: Go
  vexo: Vexo | undefined
}

/**
 * Options whose presence decides whether an action is offered. A new one has to be added here too,
 * or leadsTo will never find it among the offered names.
 */
const OPTIONAL = ['openThread', 'quote', 'forward', 'jump', 'discard', 'info'] as const

/** The same set until something else is offered, so that no row is drawn again for it. */
export function useMessageActions(setMessages: SetMessages, options: MessageOptions): MessageActions {
  const { go } = useApp()
  const vexo = useVexo()
  const latest = useRef<Latest>({ setMessages, options, go, vexo })
  // Has no dependency list on purpose: it runs after each commit, before the browser paints, so no
  // click acts on the options of an earlier render.
  useLayoutEffect(() => {
    latest.current = { setMessages, options, go, vexo }
  })
  // Joined into a string because strings compare by value, while a new array would rebuild the set
  // on each render. With quote, jump and vexo present it reads 'quote,jump,task'.
  const offered = [...OPTIONAL.filter(name => options[name]), ...(vexo ? ['task'] : [])].join()
  return useMemo(() => messageActions(() => latest.current, offered.split(',')), [offered])
}

function messageActions(latest: () => Latest, offered: string[]): MessageActions {
  // Messages with another id keep their identity, and an id that has left the list changes
  // nothing.
  const patch = (id: number, change: (message: ChatMessage) => Partial<ChatMessage>) =>
    latest().setMessages(messages =>
      messages.map(message => (message.id === id ? { ...message, ...change(message) } : message)),
    )
  const set = ({ id }: ChatMessage, fields: Partial<ChatMessage>) => patch(id, () => fields)
  // The same record may be shared in several messages, so each card with this type and id is
  // replaced, not just the one that was clicked.
  const renewCard = (card: MessageCard) => {
    const isSame = ({ type, id }: MessageCard) => type === card.type && id === card.id
    latest().setMessages(messages =>
      messages.map(message =>
        message.cards.some(isSame)
          ? { ...message, cards: message.cards.map(one => (isSame(one) ? card : one)) }
          : message,
      ),
    )
  }
  // Whether the action exists is settled when the set is built, but its handler is looked up at
  // each call.
  const leadsTo = (name: 'openThread' | 'quote' | 'forward' | 'discard' | 'info') =>
    offered.includes(name) ? (message: ChatMessage) => latest().options[name]?.(message) : undefined

  return {
    async react({ id }, emoji, on) {
      const turn = (way: boolean) =>
        patch(id, ({ reactions }) => ({ reactions: withReaction(reactions, emoji, way) }))
      // Shows the change before the server answers. A failure turns only this emoji back, on the
      // reactions as they then are, so other changes made in the meantime survive.
      turn(on)
      try {
        const reactions = await rpc('chat.react', id, emoji, on)
        // The server's list replaces the local guess.
        patch(id, () => ({ reactions }))
      } catch (error) {
        turn(!on)
        toast.error(errorOrRetry(error))
      }
    },
    edit: (message, text, mentions) =>
      succeeds(async () => {
        // The fields shown afterwards are the ones the server returns, not the text that was
        // typed.
        const { body, edited, mentions: named } = await rpc('chat.edit', message.id, text, mentions)
        set(message, { body, edited, mentions: named })
      }),
    async remove(message, mine) {
      const { id, author, deleted, body, files, cards } = message
      const hide = () => set(message, { deleted: true, body: '', files: [], cards: [] })
      // One's own message can be brought back, so its fields were read above, before hide empties
      // them. Somebody else's is asked about first and hidden only after the server has deleted
      // it.
      if (mine)
        return undoToast({
          done: 'Message deleted',
          hide,
          restore: () => set(message, { deleted, body, files, cards }),
          run: () => rpc('chat.delete', id),
        })
      const isSure = await ask({
        title: 'Delete this message?',
        body: `${author}'s message is taken down for everyone here. It shows as deleted.`,
        confirm: 'Delete',
        tone: 'danger',
      })
      if (isSure && (await succeeds(() => rpc('chat.delete', id)))) hide()
    },
    async pin(message) {
      const pinned = !message.pinned
      // Unlike a reaction, a pin shows only once the server has accepted it, so there is nothing
      // to turn back on failure.
      if (!(await succeeds(() => rpc('chat.pin', message.id, pinned)))) return
      set(message, { pinned })
      toast.success(pinned ? 'Pinned to the conversation.' : 'Unpinned.')
    },
    async save(message) {
      const saved = !message.saved
      if (!(await succeeds(() => rpc('chat.save', message.id, saved)))) return
      set(message, { saved })
      toast.success(saved ? 'Saved for later.' : 'Removed from Saved.')
    },
    retry: message => latest().options.resend(message),
    openCard: ({ link }) => link && latest().go(link.page, link.params),
    // When deciding fails, the card is fetched again without waiting for it, so the caller gets
    // false straight away. That second call fails silently, as succeeds has already shown a toast.
    async decide({ type, id, decidable }, choice, reason) {
      const isDecided = await succeeds(async () => {
        renewCard(await rpc('chat.card.decide', id, choice, reason, decidable?.rev ?? 0))
        toast.success(choice === 'approve' ? 'Approved.' : "Declined. They've been told why.")
      })
      // it may have been changed or answered elsewhere
      if (!isDecided)
        rpc('chat.cards', [{ type, id }]).then(
          cards => cards.forEach(renewCard),
          () => {},
        )
      return isDecided
    },
    thread: leadsTo('openThread'),
    quote: leadsTo('quote'),
    forward: leadsTo('forward'),
    discard: leadsTo('discard'),
    info: leadsTo('info'),
    task: offered.includes('task')
      ? message =>
          latest().vexo?.ask(itemRequest(message), { task: { ...messageAsAttachment(message), about: true } })
      : undefined,
    jump: offered.includes('jump') ? id => latest().options.jump?.(id) : undefined,
  }
}

const MOST_QUOTED = 600

/**
 * A message with an empty body leaves out the colon and the quotation; a longer one is cut after
 * MOST_QUOTED characters.
 */
const itemRequest = ({ author, body }: ChatMessage) =>
  `Make an item in Projects from this chat message by ${author}${body && `: "${body.slice(0, MOST_QUOTED)}"`}. Pick the team, assignee and due date from what it says, ask me if anything important is missing, and link back to the conversation.`

/** Says what went wrong, where something did. */
async function succeeds(work: () => Promise<unknown>) {
  // The await has to be inside the try, or a rejected promise would escape to the caller instead
  // of becoming false.
  try {
    await work()
    return true
  } catch (error) {
    toast.error(errorOrRetry(error))
    return false
  }
}
