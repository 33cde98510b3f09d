/*
 * Draws a record shared in a message as a card, with icon and tone looked up by the card's type. A
 * restricted card ends early as one line of text. Otherwise a button shows the record's details
 * and opens it, and CardAnswer follows below when the card is decidable and a handler was passed
 * in.
 */
import { CalendarDays, ChevronRight, CircleDot, FileText, UserRound } from 'lucide-react'
import type { CardField, CardType, MessageCard } from '../../../model/chat/chat'
import { peekLink } from '../../core/peek-link'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { TONES } from '../../ui/tones'
import { CardAnswer } from './card-answer'
import type { MessageActions } from './message-actions'

/**
 * The satisfies clause makes a new CardType fail to compile until it has an icon here, and the
 * same goes for the tones below.
 */
export const CARD_ICONS = {
  issue: CircleDot,
  leave: CalendarDays,
  document: FileText,
  person: UserRound,
} satisfies Record<CardType, unknown>
const CARD_TONES = {
  issue: TONES.violet,
  leave: TONES.info,
  document: TONES.warn,
  person: TONES.good,
} satisfies Record<CardType, string>

interface RecordCardProps {
  c: MessageCard
  onOpen(card: MessageCard): void
  /**
   * Without it a decidable card still shows, only with no way to answer it.
   */
  onDecide?: MessageActions['decide']
}

/** A record that somebody shared, as far as whoever reads may see it. */
export function RecordCard({ c, onOpen, onDecide }: RecordCardProps) {
  const { type, key, title, sub, fields = [], status, link, decidable, pending, restricted } = c
  const Icon = CARD_ICONS[type]
  // Returns before the button is built, so a restricted card never shows its key, sub, fields or
  // status, and can't be opened even if it carries a link.
  if (restricted)
    return (
      <p className="flex max-w-[420px] items-center gap-2 rounded-lg border border-line-strong border-dashed px-3 py-2.5 text-compact text-muted">
        <Icon className="size-4 shrink-0" aria-hidden="true" />
        {title === 'Restricted item' ? "Restricted item: you don't have access to this." : title}
      </p>
    )
  // CardAnswer is a sibling of the button and not inside it, because clicks within it would
  // otherwise bubble up and open the record too. The button is disabled without a link, so onOpen
  // only ever gets a card that leads somewhere.
  return (
    <div
      data-vexo-outside=""
      className="w-full max-w-[420px] overflow-hidden rounded-lg border border-line bg-card"
    >
      <button
        type="button"
        disabled={!link}
        onClick={() => onOpen(c)}
        {...(link && peekLink(link.page, link.params))}
        className="flex w-full items-center gap-3 p-3 text-left text-sm enabled:hover:bg-hover disabled:cursor-default"
      >
        <span
          className={mergeClasses('grid size-9 shrink-0 place-items-center rounded-md', CARD_TONES[type])}
        >
          <Icon className="size-4" aria-hidden="true" />
        </span>
        <span className="min-w-0 grow">
          <span className="flex gap-1.5 font-medium">
            {key && <span className="num shrink-0 text-muted">{key}</span>}
            <span className={status ? 'wrap-anywhere' : 'truncate'}>{pending ? 'Loading…' : title}</span>
          </span>
          {sub && (
            // nobody decides on what they can't read
            <span className={mergeClasses('block text-muted text-xs', status ? 'wrap-anywhere' : 'truncate')}>
              {sub}
            </span>
          )}
          {fields.length > 0 && (
            <span className="mt-1.5 flex flex-wrap items-center gap-x-3 gap-y-1 text-xs">
              {fields.map(field => (
                <Field key={field.k} {...field} />
              ))}
            </span>
          )}
          {status && (
            <Badge tone={status.tone} className="mt-1.5">
              {status.word}
            </Badge>
          )}
        </span>
        {link && <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />}
      </button>
      {decidable && onDecide && <CardAnswer card={c} onDecide={onDecide} />}
    </div>
  )
}

/**
 * A neutral field gets no class of its own and so looks like one without a tone.
 */
const FIELD_TONES = { bad: 'text-bad', warn: 'text-warn', info: 'text-info', neutral: '' }

/**
 * Only a field whose k is exactly 'Priority' and that has a tone becomes a badge, with k left to
 * screen readers. The same field without a tone falls through to the plain pair, where a tone
 * merely colours v.
 */
const Field = ({ k, v, tone }: CardField) =>
  k === 'Priority' && tone ? (
    <Badge tone={tone}>
      <span className="size-1.5 rounded-full bg-current" aria-hidden="true" />
      <span className="sr-only">{k}</span>
      {v}
    </Badge>
  ) : (
    <span>
      <span className="text-faint">{k}</span>{' '}
      <span className={mergeClasses('num', tone && FIELD_TONES[tone])}>{v}</span>
    </span>
  )
