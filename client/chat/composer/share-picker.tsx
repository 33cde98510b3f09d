/*
 * Lets somebody search for a record and hand the chosen one to the composer as a card. What is
 * typed is trimmed and settled before it becomes the search text, and the server does the
 * matching, so the command list's own filter is off. An answer carries the text it was found for,
 * which tells a finished search from one that is still on its way. Choosing a row calls onPick;
 * closing the dialog is left to whoever holds `open`.
 */
import { useState } from 'react'
import type { MessageCard } from '../../../model/chat/chat'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { CommandDialog, CommandInput, CommandItem, CommandList } from '../../ui/command'
import { NotLoaded } from '../../ui/not-loaded'
import { useSettled } from '../../ui/use-settled'
import { CARD_ICONS } from '../message/record-card'

interface SharePickerProps {
  open: boolean
  onClose(): void
  onPick(card: MessageCard): void
}

/** Finds a record to share in a message. */
export const SharePicker = ({ open, onClose, onPick }: SharePickerProps) => (
  <CommandDialog
    open={open}
    onOpenChange={isOpen => !isOpen && onClose()}
    command={{ shouldFilter: false, loop: true, label: 'Find something to share' }}
  >
    <Shareable onPick={onPick} />
  </CommandDialog>
)

function Shareable({ onPick }: Pick<SharePickerProps, 'onPick'>) {
  const [typed, setTyped] = useState('')
  // Searching follows the settled text, not each key; spaces around it don't count towards its
  // length.
  const text = useSettled(typed.trim(), 220)
  // "a" is too short and shows the hint, "ab" is searched for.
  const isAsked = text.length > 1
  // The text goes into the result beside its cards. "Nothing matches" shows only when both texts
  // are equal, so an answer for "re" can't claim that "rep" has no matches. Too short a text gives
  // an empty list without a call.
  const { data, error, reload } = useLoaded(
    async () => ({ text, cards: isAsked ? await rpc('chat.share.find', text) : [] }),
    [text],
    { live: false },
  )
  return (
    <>
      <CommandInput
        aria-label="Find something to share"
        placeholder="Share from VexoKX: an item, document, leave…"
        value={typed}
        onValueChange={setTyped}
      />
      <CommandList>
        {!isAsked && (
          <p className="px-4 py-5 text-muted text-sm">
            Type a few letters. Everyone sees it as their own access allows: anyone who can't open it sees
            "Restricted item".
          </p>
        )}
        {isAsked && (error || !data?.text) && <NotLoaded error={error} retry={reload} rows={3} compact />}
        {isAsked && !error && data?.text === text && !data.cards.length && (
          <p role="status" className="px-4 py-5 text-muted text-sm">
            Nothing you can share matches “{text}”.
          </p>
        )}
        {isAsked && !error && (
          <div className="p-1 empty:hidden">
            {data?.cards.map(card => (
              <ShareableRow key={`${card.type}:${card.id}`} card={card} onPick={onPick} />
            ))}
          </div>
        )}
      </CommandList>
    </>
  )
}

/**
 * The value joins type and id because titles can repeat, and ids are told apart only together with
 * their type.
 */
function ShareableRow({ card, onPick }: { card: MessageCard; onPick(card: MessageCard): void }) {
  const Icon = CARD_ICONS[card.type]
  return (
    <CommandItem value={`${card.type}:${card.id}`} onSelect={() => onPick(card)}>
      <Icon aria-hidden="true" />
      <span className="min-w-0">
        <span className="block truncate">{card.title}</span>
        {card.sub && <span className="block truncate text-muted text-xs">{card.sub}</span>}
      </span>
    </CommandItem>
  )
}
