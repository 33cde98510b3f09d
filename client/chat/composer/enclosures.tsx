/*
 * Shows above the field whatever will go out along with the text, and lets each part be taken off
 * again. It keeps no state: the composer passes in the quote, files and cards, and a press on a
 * remove button goes back through a callback. Files and cards share one list of chips.
 */
import { File, Mic, Reply, X } from 'lucide-react'
import type { ReactNode } from 'react'
import type { ChatMessage, MessageCard } from '../../../model/chat/chat'
import { durationLabel } from '../../ui/files/duration-label'
import type { Attachment } from '../../ui/form/use-attachments'
import { Spinner } from '../../ui/spinner'
import { VexoMark } from '../../ui/vexo-mark'
import { CARD_ICONS } from '../message/record-card'

/**
 * Files are removed by their `key`, cards by the card itself, as that is what each callback
 * receives.
 */
interface EnclosuresProps {
  quote: ChatMessage | undefined
  onQuoteClear(): void
  files: Attachment[]
  onRemoveFile(key: string): void
  cards: MessageCard[]
  onRemoveCard(card: MessageCard): void
  /** the assistant wrote the text */
  isDrafted: boolean
}

/** What goes with the text: the message that it answers, files and shared records. */
export function Enclosures({
  quote,
  onQuoteClear,
  files,
  onRemoveFile,
  cards,
  onRemoveCard,
  isDrafted,
}: EnclosuresProps) {
  // Also keeps an empty list out of the page when there is only a quote or a drafted text.
  const hasChips = files.length > 0 || cards.length > 0
  // Without this, an empty wrapper would still add its padding above the field.
  if (!quote && !hasChips && !isDrafted) return null
  return (
    <div className="grid grid-cols-1 gap-2 px-2 pt-2">
      {quote && <QuoteBar quote={quote} onClear={onQuoteClear} />}
      {hasChips && (
        <ul className="flex flex-wrap gap-1.5">
          {files.map(file => (
            <Chip
              key={file.key}
              icon={<FileSign {...file} />}
              name={file.name}
              onRemove={() => onRemoveFile(file.key)}
            >
              {file.secs ? `Voice message · ${durationLabel(file.secs)}` : file.name}
              {file.busy && file.percent !== undefined && (
                <span className="num text-muted"> {file.percent}%</span>
              )}
            </Chip>
          ))}
          {cards.map(card => {
            // Has a capital letter because JSX would take a lowercase name for an HTML tag. The
            // key below joins type and id, so a card of another type with the same id stays
            // distinct.
            const Icon = CARD_ICONS[card.type]
            return (
              <Chip
                key={`${card.type}:${card.id}`}
                icon={<Icon />}
                name={card.title}
                onRemove={() => onRemoveCard(card)}
              >
                {card.title}
              </Chip>
            )
          })}
        </ul>
      )}
      {isDrafted && (
        <p role="status" className="flex items-center gap-1.5 px-1 text-muted text-xs">
          <VexoMark size={12} />
          Drafted with Vexo · edit it, then send
        </p>
      )}
    </div>
  )
}

/**
 * A quoted message without text, such as a lone photo, reads "a file" so that the second line
 * isn't blank.
 */
const QuoteBar = ({ quote, onClear }: { quote: ChatMessage; onClear(): void }) => (
  <div className="flex items-center gap-2 rounded-md bg-surface py-1 pr-1 pl-2.5 text-compact">
    <Reply className="size-4 shrink-0 text-violet-ink" aria-hidden="true" />
    <span className="min-w-0 flex-1">
      <span className="block truncate font-medium">Replying to {quote.author}</span>
      <span className="block truncate text-muted text-xs">{quote.body || 'a file'}</span>
    </span>
    <RemoveButton label="Don't quote" onClick={onClear} />
  </div>
)

/**
 * Being busy outranks the type, so a photo shows the spinner first and its picture afterwards.
 * After that `image/png` gives a thumbnail, `audio/webm` a microphone and `application/pdf` the
 * plain file icon.
 */
function FileSign({ busy, mime, url }: Attachment) {
  if (busy) return <Spinner className="size-3.5" />
  // The `alt` is empty since the chip shows the file's name right next to the picture.
  if (mime.startsWith('image/'))
    return <img src={url} alt="" className="-ml-1.5 size-12 shrink-0 rounded-sm object-cover" />
  return mime.startsWith('audio/') ? <Mic /> : <File />
}

/**
 * `name` labels the remove button and `children` is what is seen. They differ for a voice message,
 * which shows its length but is removed by its file name.
 */
interface ChipProps {
  icon: ReactNode
  name: string
  onRemove(): void
  children: ReactNode
}

const Chip = ({ icon, name, onRemove, children }: ChipProps) => (
  <li className="flex min-h-8 min-w-0 max-w-60 items-center gap-1.5 rounded-md bg-surface py-1 pr-1 pl-2.5 text-compact [&>svg]:size-3.5 [&>svg]:shrink-0 [&>svg]:text-muted">
    {icon}
    <span className="min-w-0 truncate">{children}</span>
    <RemoveButton label={`Remove ${name}`} onClick={onRemove} />
  </li>
)

/**
 * `type="button"` keeps a press from submitting a form around it. The icon has no text, so `label`
 * serves both screen readers and the tooltip.
 */
const RemoveButton = ({ label, onClick }: { label: string; onClick(): void }) => (
  <button
    type="button"
    aria-label={label}
    title={label}
    onClick={onClick}
    className="hit grid size-6 shrink-0 place-items-center rounded-sm text-muted transition-colors hover:bg-hover hover:text-foreground"
  >
    <X className="size-3.5" />
  </button>
)
