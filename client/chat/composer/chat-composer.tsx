/*
 * Takes in what somebody writes for one conversation or thread and passes the finished draft to
 * the parent through `onSend`. The text, files and cards live in the object from `useMessage`;
 * typing, pasting, dropping, recording, sharing and offered text all feed that one object. The
 * mention, growing and quote hooks share the `field` ref, so they act on the same textarea. While
 * a recording runs, the strip takes the place of the whole input row, so `field` is null then and
 * its users have to allow for that.
 */
import { Mic, SendHorizontal } from 'lucide-react'
import { type ClipboardEvent, type KeyboardEvent, useEffect, useId, useRef, useState } from 'react'
import type { ChatMessage } from '../../../model/chat/chat'
import { useAppEvent } from '../../core/app-events'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { typeInto } from '../../ui/type-into'
import { useDropping } from '../../ui/use-dropping'
import { useGrowingField } from '../../ui/use-growing-field'
import { DraftButton } from '../drafting/draft-button'
import { ComposerAddMenu } from './composer-add-menu'
import { Enclosures } from './enclosures'
import { MentionList, optionId } from './mention-list'
import type { MessageDraft } from './message-draft'
import { RecordingStrip } from './recording-strip'
import { SharePicker } from './share-picker'
import { type MayMention, useMentioning } from './use-mentioning'
import { useMessage } from './use-message'
import { canRecord, useVoiceRecorder } from './use-voice-recorder'

/**
 * In milliseconds, the time that has to pass before typing is signalled again.
 */
const TYPING_AGAIN = 3_000

/**
 * `MayMention` adds the props that decide who can be mentioned; they travel on untouched to
 * `useMentioning`.
 */
interface ChatComposerProps extends MayMention {
  /** `chat:` and a conversation, or `thread:` and the message that began it */
  target: string
  placeholder: string
  /** words that name the place to the assistant */
  where: string
  /**
   * The parent owns the quote. The composer only asks for its removal through `onQuoteClear` and
   * shows whatever comes back in this prop.
   */
  quote?: ChatMessage | undefined
  onQuoteClear?(): void
  onSend(draft: MessageDraft): void
  onTyping?(): void
  /** for the arrow up in an empty field */
  onEditLast?: (() => void) | undefined
  disabled?: boolean
  /** why nobody can write here, in place of the composer */
  disabledText?: string | undefined
  /** for threads */
  compact?: boolean
}

/** Where a message is written. What is finished goes to `onSend`, which shows and sends it. */
export const ChatComposer = (props: ChatComposerProps) =>
  props.disabled && props.disabledText ? (
    <p className="px-4 py-3 text-center text-muted text-sm">{props.disabledText}</p>
  ) : (
    <Composer key={props.target} {...props} />
  )

/**
 * Keyed by `target` above, so a change of conversation mounts a new one, and no ref, recording or
 * typing time carries over. `disabled` without a `disabledText` still gets here and shows the
 * field greyed out. The empty default for `onQuoteClear` lets it be called without a check. `may`
 * collects whatever isn't named here.
 */
function Composer({
  target,
  placeholder,
  where,
  quote,
  onQuoteClear = () => {},
  onSend,
  onTyping,
  onEditLast,
  disabled = false,
  compact = false,
  ...may
}: ChatComposerProps) {
  const field = useRef<HTMLTextAreaElement>(null)
  const mentionsId = useId()
  const [isSharing, setSharing] = useState(false)
  const message = useMessage(target, { quote, onQuoteClear, onSend })
  const { text, attachments, cards } = message
  const mentions = useMentioning(field, may, message.mention)
  // A recording ends up as an ordinary attachment, a list of one file, with its length beside it
  // so that it can be shown as a voice message.
  const recorder = useVoiceRecorder((note, secs) => void attachments.add([note], secs))
  const typing = useTypingSignal(onTyping)
  const dropping = useDropping(files => void attachments.add(files), disabled)
  useGrowingField(field, text)
  useFocusOnQuote(field, quote)
  // Other parts of the app can offer text to a composer. One for `thread:12` answers to
  // `thread:12` and `chat:*`; one for `chat:general` answers to `chat:general`, `chat:*` and
  // `chat:open`. The `false` that a thread puts in the list is no target, so it matches nothing.
  useAppEvent('vkx:chat-insert', offer => {
    const isForThis = [target, 'chat:*', target.startsWith('chat:') && 'chat:open'].includes(offer.target)
    if (!isForThis || disabled) return
    // Set on the offer itself, so whoever holds the same object can see that a composer accepted
    // it. A disabled composer returns before this and leaves the offer open.
    offer.taken = true
    message.take(offer.text)
    // Focus waits for the next frame, when React has had the chance to render the new text. The
    // field may be gone by then, hence the `?.`.
    requestAnimationFrame(() => field.current?.focus())
  })

  const press = (event: KeyboardEvent) => {
    const { key, ctrlKey, metaKey, shiftKey, altKey, nativeEvent } = event
    // The Enter that confirms a word in an input method must not send. The mention list comes
    // next: when it uses a key, such as an arrow or Escape, the same key must not also edit the
    // last message or drop the quote.
    if (nativeEvent.isComposing || mentions.press(event)) return
    // Plain Enter falls through to the last `else` and starts a new line, as `enterKeyHint`
    // promises. With Shift or Alt held as well, nothing is sent either.
    if (key === 'Enter' && (ctrlKey || metaKey) && !shiftKey && !altKey) message.send()
    else if (key === 'ArrowUp' && !text && onEditLast) onEditLast()
    else if (key === 'Escape' && quote) onQuoteClear()
    else return
    // Reached only when one of the branches above acted. All other keys have returned by now, so
    // the browser still handles them.
    event.preventDefault()
  }
  const paste = (event: ClipboardEvent) => {
    // A screenshot brings files and no plain text, so it is attached. If there is any plain text,
    // the browser pastes that as usual and the files are ignored.
    const { files } = event.clipboardData
    // cells of a spreadsheet come as a picture, too
    if (!files.length || event.clipboardData.getData('text/plain')) return
    event.preventDefault()
    void attachments.add(files)
  }
  // Starts a mention as if the @ had been typed at the caret. After `Hi` it types a space and an
  // @, after `Hi ` or in an empty field just the @, so that the sign never sticks to the word
  // before it.
  const mentionSomeone = () => {
    if (!field.current) return
    // Focus comes first, so that the caret is read from, and the text goes into, a field that is
    // active.
    field.current.focus()
    const before = text.slice(0, field.current.selectionStart)
    typeInto(field.current, /\S$/.test(before) ? ' @' : '@')
  }

  return (
    <div
      {...dropping.on}
      className={mergeClasses(
        'relative rounded-lg border border-line-strong bg-card transition-colors focus-within:border-violet',
        dropping.isOver && 'border-violet bg-violet-soft',
      )}
    >
      {mentions.found.length > 0 && (
        <MentionList
          id={mentionsId}
          people={mentions.found}
          marked={mentions.marked}
          onMark={mentions.mark}
          onPick={mentions.pick}
        />
      )}
      <Enclosures
        quote={quote}
        onQuoteClear={onQuoteClear}
        files={attachments.entries}
        onRemoveFile={attachments.remove}
        cards={cards}
        onRemoveCard={message.unshare}
        isDrafted={message.isDrafted}
      />
      {recorder.seconds !== undefined ? (
        <RecordingStrip seconds={recorder.seconds} onStop={recorder.stop} onDiscard={recorder.discard} />
      ) : (
        <div className="flex items-end gap-1 p-1">
          <ComposerAddMenu
            disabled={disabled}
            onFiles={files => void attachments.add(files)}
            onShare={() => setSharing(true)}
            onMention={mentionSomeone}
            onRecord={() => void recorder.start()}
          />
          <textarea
            ref={field}
            data-message-box=""
            rows={1}
            aria-label={placeholder}
            placeholder={placeholder}
            aria-autocomplete="list"
            aria-controls={mentions.found.length ? mentionsId : undefined}
            aria-activedescendant={mentions.found.length ? optionId(mentionsId, mentions.marked) : undefined}
            autoComplete="off"
            autoCapitalize="sentences"
            spellCheck
            enterKeyHint="enter"
            disabled={disabled}
            value={text}
            onChange={event => {
              message.type(event.target.value)
              // Runs for a change of text and, through `onSelect`, for a mere move of the caret,
              // since either can enter or leave a name that is being typed.
              mentions.look()
              // Emptying the field or entering only spaces tells nobody anything.
              if (event.target.value.trim()) typing()
            }}
            onSelect={mentions.look}
            onBlur={mentions.close}
            onKeyDown={press}
            onPaste={paste}
            className={mergeClasses(
              'quiet-scroll field-sizing-content min-w-0 flex-1 resize-none overflow-x-hidden overflow-y-auto bg-transparent px-1 py-1.5 text-base leading-6 text-ellipsis outline-none placeholder:truncate placeholder:text-faint sm:text-reading',
              compact ? 'max-h-[min(132px,26dvh)]' : 'max-h-[min(172px,32dvh)]',
            )}
          />
          <DraftButton target={target} where={where} text={text} />
          {message.isEmpty && canRecord() ? (
            <Button
              variant="ghost"
              size="icon"
              disabled={disabled}
              aria-label="Record a voice message"
              title="Voice message"
              className="text-muted"
              onClick={() => void recorder.start()}
            >
              <Mic />
            </Button>
          ) : (
            <Button
              size="icon"
              disabled={disabled || message.isEmpty}
              aria-label="Send"
              title="Send"
              // on phones the keyboard stays for the next message
              onMouseDown={event => event.preventDefault()}
              onClick={event => {
                // With the default of `onMouseDown` prevented, a mouse press doesn't move focus to
                // this button, so the check below holds for those who reached it with the
                // keyboard.
                message.send()
                // whoever pressed it with a key would find themselves recording next
                if (document.activeElement === event.currentTarget) field.current?.focus()
              }}
            >
              <SendHorizontal />
            </Button>
          )}
        </div>
      )}
      <SharePicker
        open={isSharing}
        onClose={() => setSharing(false)}
        onPick={card => {
          // The picker closes after one card; another one means opening it again.
          message.share(card)
          setSharing(false)
        }}
      />
    </div>
  )
}

/** Others hear that somebody writes now and then, not with each key. */
function useTypingSignal(onTyping?: () => void) {
  // A ref, because a new time needs no new render. It starts at 0, so the first key signals at
  // once. Told at 10,000, keys at 11,000 and 13,000 stay silent and one at 13,001 signals again.
  const toldAt = useRef(0)
  return () => {
    if (Date.now() - toldAt.current <= TYPING_AGAIN) return
    toldAt.current = Date.now()
    onTyping?.()
  }
}

function useFocusOnQuote(field: { current: HTMLTextAreaElement | null }, quote?: ChatMessage) {
  // The effect depends on the id and not on the object, so a new copy of the same quote doesn't
  // pull the focus back from elsewhere. Choosing another message focuses the field; clearing the
  // quote leaves focus alone.
  const id = quote?.id
  useEffect(() => {
    if (id) field.current?.focus()
  }, [id, field])
}
