/*
 * Shows who got and read one message, in a modal that `DialogFor` fills while a message is passed
 * in. `Receipts` gets its data from `useReceipts`, which loads by message id and loads again
 * shortly after chat events that may have changed the answer. A `dm` with exactly one other person
 * is drawn as two lines, Read and Delivered, and any other channel as up to three lists of people.
 * While no data is there a spinner stands in its place, and an error offers a retry.
 */
import { type ReactNode, useEffect, useEffectEvent } from 'react'
import type { ChatBoot, ChatChannel, ChatMessage, MessageReceipts, Receipt } from '../../../model/chat/chat'
import { plainText } from '../../../model/chat/message-text'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { DialogFor } from '../../ui/dialog-for'
import { FormModal } from '../../ui/form/form-modal'
import { ScrollRegion } from '../../ui/scroll-region'
import { Spinner } from '../../ui/spinner'
import { ErrorState } from '../../ui/states'
import { useGrowingList } from '../../ui/use-growing-list'
import { onChatEvent } from '../data/chat-store'
import { messageDayLabel, messageTimeLabel } from '../data/times'
import type { TickState } from './message-actions'
import { Ticks } from './ticks'

interface MessageInfoDialogProps {
  /** closed without one */
  message: ChatMessage | undefined
  channel: ChatChannel
  boot: ChatBoot
  onClose(): void
}

/**
 * Counted in UTF-16 units of the plain text, before the quotation marks are put around it.
 */
const LONGEST_EXCERPT = 160

/** Who got and read one of the reader's messages. */
export const MessageInfoDialog = ({ message, channel, boot, onClose }: MessageInfoDialogProps) => (
  <DialogFor value={message}>
    {(shown, open) => (
      <FormModal
        open={open}
        onClose={onClose}
        title="Message info"
        desc={
          <span className="wrap-anywhere">
            {excerpt(shown)} · sent {chatTimeText(shown.at)}
          </span>
        }
      >
        <Receipts message={shown} channel={channel} knowsPeople={boot.people.length > 0} />
      </FormModal>
    )}
  </DialogFor>
)

/**
 * Takes the first of body text, first file's name and first card's title that isn't empty. `||` is
 * needed rather than `??`, since a message with only a file may have an empty text. The fallback
 * stands without quotation marks, as it quotes nothing.
 */
function excerpt({ body, files, cards }: ChatMessage) {
  const text = plainText(body) || files[0]?.name || cards[0]?.title
  return text ? `“${text.slice(0, LONGEST_EXCERPT)}”` : 'Your message'
}

/**
 * Leaves out the day when its label is exactly 'Today', so this depends on the wording that
 * `messageDayLabel` returns.
 */
function chatTimeText(at: string) {
  const day = messageDayLabel(at)
  return day === 'Today' ? messageTimeLabel(at) : `${day}, ${messageTimeLabel(at)}`
}

interface ReceiptsProps {
  message: ChatMessage
  channel: ChatChannel
  /**
   * True when the boot data lists at least one person; without any, the note about people under
   * Delivered is left out.
   */
  knowsPeople: boolean
}

function Receipts({ message: { id }, channel, knowsPeople }: ReceiptsProps) {
  const { data, error, reload } = useReceipts(id, channel.id)
  if (error) return <ErrorState compact error={error} retry={reload} />
  // A message with an id of zero or less loads as undefined, so it stays at this spinner too.
  if (!data)
    return (
      <p role="status" className="grid place-items-center py-8 text-muted">
        <Spinner />
        <span className="sr-only">Loading</span>
      </p>
    )
  // A `dm` with two or more others is shown as lists, because the two-line form has room for one
  // person's receipts only.
  const isBetweenTwo = channel.kind === 'dm' && channel.others.length === 1
  return (
    <div className="grid gap-4 text-sm">
      {isBetweenTwo ? (
        <PartnerReceipts {...data} />
      ) : (
        <ScrollRegion aria-label="Who got it" className="grid max-h-[55dvh] gap-4">
          <ReceiptList state="read" title="Read by" people={data.read} />
          <ReceiptList state="delivered" title="Delivered to" people={data.delivered} />
          <ReceiptList state="sent" title="Not delivered yet" people={data.waiting} />
        </ScrollRegion>
      )}
      {data.receipts ? (
        knowsPeople && !isBetweenTwo && <Note>Someone with read receipts off shows under Delivered.</Note>
      ) : (
        <Note>
          Your read receipts are off, so you don't see who has read your messages. Turn them on in Chat
          settings.
        </Note>
      )}
    </div>
  )
}

/**
 * Milliseconds without further news before the receipts are loaded again.
 */
const NEWS_SETTLE = 400

/**
 * Asks the server only for ids above zero; others resolve to undefined and don't listen to events
 * either.
 */
function useReceipts(message: number, channel: string) {
  const isStored = message > 0
  const loaded = useLoaded(
    () => (isStored ? rpc('chat.receipts', message) : Promise.resolve(undefined)),
    [message],
    { live: false },
  )
  // Gives the effect the newest `reload` without making it a dependency, so a render doesn't end
  // the subscription and start another.
  const reload = useEffectEvent(loaded.reload)
  useEffect(() => {
    if (!isStored) return
    let soon: ReturnType<typeof setTimeout> | undefined
    const stop = onChatEvent(event => {
      // A receipt counts if it is for this channel, whichever message it is about. A resync counts
      // for every channel, as it names nothing that could be compared here.
      const isNews = event.t === 'resync' || (event.t === 'chat.receipt' && event.channelId === channel)
      if (!isNews) return
      // Each event starts the wait anew, so a burst costs one request: events at 0, 300 and 600 ms
      // lead to a single reload at 1000 ms.
      clearTimeout(soon)
      soon = setTimeout(() => void reload(), NEWS_SETTLE)
    })
    // The timer has to go along with the subscription, or a reload could still run after the
    // dialog has closed.
    return () => {
      clearTimeout(soon)
      stop()
    }
  }, [isStored, channel])
  return loaded
}

/**
 * Takes the first entry of each list, which is enough because the channel has one other person.
 * Either may be undefined.
 */
function PartnerReceipts({ read: [read], delivered: [delivered], receipts }: MessageReceipts) {
  // Whoever has read the message must also have got it, so the read entry stands in when there is
  // no delivered one.
  const got = delivered ?? read
  // Without a read entry, `receipts` decides the wording: 'Not yet' when the reader may see reads,
  // 'Hidden' when their own read receipts are off.
  return (
    <dl className="grid gap-3">
      <ReceiptLine state="read" label="Read">
        {read ? timeOr('Yes', read) : receipts ? 'Not yet' : 'Hidden'}
      </ReceiptLine>
      <ReceiptLine state="delivered" label="Delivered">
        {got ? timeOr('Yes', got) : 'Not yet'}
      </ReceiptLine>
    </dl>
  )
}

/**
 * A receipt may come without a time; then the word alone says that it happened.
 */
const timeOr = (word: string, { at }: Receipt) => (at ? chatTimeText(at) : word)

const ReceiptLine = (props: { state: TickState; label: string; children: string }) => (
  <div className="flex items-center gap-2">
    <Ticks state={props.state} />
    <dt className="grow">{props.label}</dt>
    <dd className="text-muted">{props.children}</dd>
  </div>
)

/**
 * An empty group vanishes together with its heading, so a message that everybody has read shows
 * only 'Read by'.
 */
function ReceiptList({ state, title, people }: { state: TickState; title: string; people: Receipt[] }) {
  // Has to stay above the early return: hooks must run in the same order at each render, and
  // `people` can go from empty to filled after a reload.
  const { shown, end } = useGrowingList(people)
  if (!people.length) return null
  return (
    <section>
      <h3 className="mb-1.5 flex items-center gap-2 font-medium text-muted text-xs">
        <Ticks state={state} /> {title}
      </h3>
      <ul className="grid gap-1.5">
        {shown.map(({ id, name, at }) => (
          <li key={id} className="flex items-center gap-2.5">
            <Avatar id={id} name={name} size={28} />
            <span className="min-w-0 grow truncate">{name}</span>
            {at && <span className="num shrink-0 text-muted text-xs">{chatTimeText(at)}</span>}
          </li>
        ))}
      </ul>
      {end}
    </section>
  )
}

const Note = ({ children }: { children: ReactNode }) => <p className="text-muted text-xs">{children}</p>
