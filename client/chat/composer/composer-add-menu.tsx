/*
 * Shows the plus button beside the field and its menu of things to add, and hands each choice to
 * the composer through a callback. Files, sharing and recording act as soon as they are chosen,
 * while a mention waits until the menu has closed.
 */
import { AtSign, Mic, Paperclip, Plus, SquareArrowOutUpRight } from 'lucide-react'
import { useRef } from 'react'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { FileInput } from '../../ui/form/file-input'
import { ICON_BUTTON } from '../../ui/toolbar'
import { canRecord } from './use-voice-recorder'

interface ComposerAddMenuProps {
  disabled: boolean
  onFiles(files: File[]): void
  onShare(): void
  onMention(): void
  onRecord(): void
}

export function ComposerAddMenu({ disabled, onFiles, onShare, onMention, onRecord }: ComposerAddMenuProps) {
  // The input sits outside the menu's content, so it stays mounted when the menu closes and can
  // still report the files picked in the browser's dialog.
  const files = useRef<HTMLInputElement>(null)
  // Carries the choice from `onSelect` to `onCloseAutoFocus`. Being a ref, it can be read there at
  // once, without a render in between.
  const isMentioning = useRef(false)
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger
          disabled={disabled}
          aria-label="Add files, a record, a mention or a voice message"
          title="Add"
          className={ICON_BUTTON}
        >
          <Plus />
        </DropdownMenuTrigger>
        <DropdownMenuContent
          side="top"
          align="start"
          className="w-56"
          onCloseAutoFocus={event => {
            // After any other choice, or none, the menu returns focus to its trigger as usual.
            if (!isMentioning.current) return
            // the names are offered where it's typed, and the menu would take the focus back
            isMentioning.current = false
            event.preventDefault()
            onMention()
          }}
        >
          <DropdownMenuItem onSelect={() => files.current?.click()}>
            <Paperclip />
            Files and photos
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={onShare}>
            <SquareArrowOutUpRight />
            Share from VexoKX
          </DropdownMenuItem>
          <DropdownMenuItem
            onSelect={() => {
              // Only noted here; calling `onMention` now would focus the field while the menu is
              // still open.
              isMentioning.current = true
            }}
          >
            <AtSign />
            Mention someone
          </DropdownMenuItem>
          {canRecord() && (
            <DropdownMenuItem onSelect={onRecord}>
              <Mic />
              Voice message
            </DropdownMenuItem>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
      <FileInput ref={files} multiple hidden onPick={onFiles} />
    </>
  )
}
