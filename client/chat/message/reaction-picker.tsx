/*
 * Shows the emoji of REACTION_SET in a popover, opened by whatever button is passed in as
 * children. The open state lives here, and every change to it, from the popover itself or from a
 * pick, runs through one function that also tells the parent.
 */
import { type ReactNode, useState } from 'react'
import { REACTION_SET, type Reaction } from '../../../model/chat/chat'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'

interface ReactionPickerProps {
  onPick(emoji: Reaction): void
  onOpenChange?(open: boolean): void
  /** the button that opens it */
  children: ReactNode
}

export function ReactionPicker({ onPick, onOpenChange, children }: ReactionPickerProps) {
  const [isOpen, setOpen] = useState(false)
  const change = (open: boolean) => {
    setOpen(open)
    onOpenChange?.(open)
  }
  return (
    <Popover open={isOpen} onOpenChange={change}>
      <PopoverTrigger asChild>{children}</PopoverTrigger>
      <PopoverContent
        align="end"
        aria-label="Reactions"
        className="grid w-[248px] grid-cols-8 p-2 coarse:w-[min(344px,calc(100vw-24px))]"
      >
        {REACTION_SET.map(emoji => (
          <button
            key={emoji}
            type="button"
            onClick={() => {
              onPick(emoji)
              // Goes through change as well, since setting the state alone would leave the parent
              // believing the picker is still open.
              change(false)
            }}
            className="no-hit grid aspect-square place-items-center rounded-md text-lg hover:bg-hover"
          >
            {emoji}
          </button>
        ))}
      </PopoverContent>
    </Popover>
  )
}
