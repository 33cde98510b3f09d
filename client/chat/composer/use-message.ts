/*
 * Holds the text, mentions, cards and files of one unsent message and turns them into a draft for
 * sending. Each change of text goes through `write`, which keeps the state and the stored draft in
 * step. Cards and files aren't part of that stored draft. Sending checks first, then empties the
 * composer, then hands the message on.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import {
  type ChatMessage,
  LONGEST_MESSAGE,
  type MessageCard,
  MOST_CARDS,
  MOST_FILES,
} from '../../../model/chat/chat'
import { isMentioned } from '../../../model/chat/message-text'
import { rpc } from '../../core/rpc'
import { uuid } from '../../core/uuid'
import { useAttachments } from '../../ui/form/use-attachments'
import { readDraft, writeDraft } from '../data/drafts'
import { type MessageDraft, quoteOf } from './message-draft'

interface Sending {
  quote: ChatMessage | undefined
  onQuoteClear(): void
  onSend(draft: MessageDraft): void
}

/** The message that is being written in one composer; its text is still there when people come back. */
export function useMessage(target: string, { quote, onQuoteClear, onSend }: Sending) {
  // `vexo` may be missing from a stored draft and then counts as false.
  const [{ text, mentions, vexo = false }, setDraft] = useState(() => readDraft(target))
  const [cards, setCards] = useState<MessageCard[]>([])
  const attachments = useAttachments(uploadToChat, MOST_FILES)
  // A file or a card is enough to send; spaces alone aren't.
  const isEmpty = !text.trim() && !attachments.any && !cards.length

  // What isn't passed stays as it was, so typing keeps the mentions and the assistant's mark.
  // Emptying the text drops that mark: what is typed next is the person's own.
  const write = (text: string, named = mentions, now = false, isDrafted = vexo) => {
    const draft = { text, mentions: named, vexo: isDrafted && Boolean(text) }
    setDraft(draft)
    writeDraft(target, draft, now)
  }
  const send = () => {
    const body = text.trim()
    if (isEmpty) return
    if (attachments.busy) return void toast('Wait for the file to finish uploading.')
    // Measured after trimming; a body of exactly the longest length still goes.
    if (body.length > LONGEST_MESSAGE)
      return void toast.error(
        `A message holds ${LONGEST_MESSAGE.toLocaleString('en')} characters. Send this in parts, or as a file.`,
      )
    // Clearing before onSend loses nothing: `text`, `mentions` and `cards` below are still the
    // values of this render.
    write('', {}, true)
    attachments.clear()
    setCards([])
    onQuoteClear()
    // Only what the message needs is passed on: files lose their local key, cards keep type, id
    // and title. People whose name was since removed from the text are filtered out of the
    // mentions.
    onSend({
      body,
      files: attachments.files.map(({ key: _, ...file }) => file),
      cards: cards.map(({ type, id, title }) => ({ type, id, title })),
      mentions: Object.keys(mentions).filter(id => isMentioned(text, mentions[id] ?? '')),
      quote: quote && quoteOf(quote),
      clientId: uuid(),
      ...(vexo && { vexo }),
    })
  }

  return {
    text,
    /** the assistant wrote it */
    isDrafted: vexo,
    isEmpty,
    attachments,
    cards,
    type: (text: string) => write(text),
    /** In place of all that stands there. */
    take: (drafted: string) => write(drafted, mentions, true, true),
    /** `called` is what was written for them behind the @. */
    mention: (text: string, id: string, called: string) => write(text, { ...mentions, [id]: called }, true),
    // Sharing a card twice leaves the list as it is. Once MOST_CARDS are there, the slice drops
    // the new card, not an earlier one.
    share: (card: MessageCard) =>
      setCards(now => (now.some(one => isSameCard(one, card)) ? now : [...now, card].slice(0, MOST_CARDS))),
    unshare: (card: MessageCard) => setCards(now => now.filter(one => !isSameCard(one, card))),
    send,
  }
}

const uploadToChat = (content: string, name: string, mime: string) => rpc('chat.upload', content, name, mime)

/**
 * Both have to agree, as records of different types may have the same id.
 */
const isSameCard = (one: MessageCard, other: MessageCard) => one.type === other.type && one.id === other.id
