/*
 * A button that opens the pinned messages of a channel and leads to the one that is chosen. The
 * open state lives in the outer component, so that choosing a message can close the popover; the
 * inner one loads and draws the list.
 */
import { Pin } from 'lucide-react'
import { useState } from 'react'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { NotLoaded } from '../../ui/not-loaded'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { messageDayLabel } from '../data/times'

interface PinnedButtonProps {
  channel: string
  onJump(message: number): void
}

export function PinnedButton({ channel, onJump }: PinnedButtonProps) {
  const [open, setOpen] = useState(false)
  // Closes the popover before it passes the message on, so it doesn't cover the place that the
  // list scrolls to.
  const jump = (message: number) => {
    setOpen(false)
    onJump(message)
  }
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger asChild>
        <Button variant="ghost" size="icon" aria-label="Pinned messages" title="Pinned">
          <Pin />
        </Button>
      </PopoverTrigger>
      <PopoverContent align="end" className="w-[340px] max-w-[calc(100vw-24px)] p-2">
        <PinnedMessages channel={channel} onJump={jump} />
      </PopoverContent>
    </Popover>
  )
}

function PinnedMessages({ channel, onJump }: PinnedButtonProps) {
  // The channel is part of the key, so the pins seen in one conversation aren't taken for those of
  // another.
  const { data, error, reload } = useLoaded(() => rpc('chat.pins', channel), [channel], {
    live: false,
    seenAs: `chat.pins.${channel}`,
  })
  // An empty list is still data, so "Nothing pinned yet" shows only after loading; until then, or
  // after an error, NotLoaded stands in. A message without text is described by what it carries:
  // files come first as "A file", then the title of its first card, and "A record" if that has
  // none.
  return (
    <>
      <h3 className="px-2 py-1 font-semibold text-sm">Pinned</h3>
      {!data ? (
        <NotLoaded error={error} retry={reload} rows={2} compact />
      ) : data.length ? (
        <ul className="quiet-scroll max-h-[360px] overflow-y-auto">
          {data.map(({ id, author, at, body, files, cards }) => (
            <li key={id}>
              <button
                type="button"
                onClick={() => onJump(id)}
                className="w-full rounded-md px-2 py-2 text-left hover:bg-hover"
              >
                <span className="flex gap-2 text-xs">
                  <span className="truncate font-medium">{author}</span>
                  <span className="ml-auto shrink-0 text-muted">{messageDayLabel(at)}</span>
                </span>
                <span className="line-clamp-2 text-compact text-muted">
                  {body || (files.length ? 'A file' : cards[0]?.title || 'A record')}
                </span>
              </button>
            </li>
          ))}
        </ul>
      ) : (
        <p className="px-2 pb-2 text-compact text-muted">
          Nothing pinned yet. Pin a message from its ⋯ menu so everyone can find it.
        </p>
      )}
    </>
  )
}
