import { type KeyboardEvent, type ReactNode, useState } from 'react'
import { Command, CommandEmpty, CommandInput, CommandItem, CommandList } from '../../ui/command'
import { ChosenMark } from '../../ui/pickers/choice-list'

interface PickMenuProps {
  /** says what is chosen here, in the search field */
  placeholder: string
  text: string
  onText(text: string): void
  /** when nothing matches */
  empty?: ReactNode
  /** a digit pressed before anything is typed; true when it stood for a row */
  onDigit?(digit: number): boolean
  /** an Enter that isn't for the highlighted row */
  onEnter?(): boolean
  /** a Backspace with nothing typed */
  onBack?(): void
  /** false for a list too short to search */
  searches?: boolean
  /** what the arrow keys don't reach */
  foot?: ReactNode
  /** shows more rows before it scrolls */
  tall?: boolean
  children: ReactNode
}

/** A short list to choose from by mouse, arrows, typing or a digit. Who draws the rows says which of them match. */
export function PickMenu({
  placeholder,
  text,
  onText,
  empty,
  onDigit,
  onEnter,
  onBack,
  searches = true,
  foot,
  tall = false,
  children,
}: PickMenuProps) {
  // on a phone the keyboard would cover the list: it comes for whoever taps the field
  const [types, setTypes] = useState(() => !matchMedia('(pointer: coarse)').matches)
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.ctrlKey || event.metaKey || event.altKey || event.nativeEvent.isComposing) return
    if (event.key === 'Backspace' && !text && onBack) onBack()
    const isDigit = !text && /^\d$/.test(event.key)
    if ((isDigit && onDigit?.(Number(event.key))) || (event.key === 'Enter' && onEnter?.()))
      event.preventDefault()
  }
  return (
    <Command loop shouldFilter={false} label={placeholder}>
      <div className={searches ? undefined : 'sr-only'}>
        <CommandInput
          autoFocus
          inputMode={types ? 'text' : 'none'}
          onPointerDown={() => setTypes(true)}
          placeholder={placeholder}
          value={text}
          onValueChange={onText}
          onKeyDown={onKeyDown}
        />
      </div>
      <CommandList className={tall ? 'max-h-[420px] p-1' : 'p-1'}>
        {empty && <CommandEmpty>{empty}</CommandEmpty>}
        {children}
      </CommandList>
      {foot}
    </Command>
  )
}

interface PickRowProps {
  /** unlike that of every other row */
  id: string
  icon?: ReactNode
  /** stands in muted text at the end */
  aside?: ReactNode
  /** a second line */
  note?: ReactNode
  isChosen?: boolean
  disabled?: boolean
  onPick(): void
  children: ReactNode
}

export const PickRow = ({ id, icon, aside, note, isChosen, disabled, onPick, children }: PickRowProps) => (
  <CommandItem value={id} disabled={disabled} onSelect={onPick} className="coarse:min-h-11">
    {icon}
    <span className="min-w-0 grow">
      <span className="block truncate">{children}</span>
      {note && <span className="block truncate text-muted text-xs">{note}</span>}
    </span>
    {isChosen !== undefined && <ChosenMark on={isChosen} />}
    {isChosen && <span className="sr-only">Chosen</span>}
    {aside != null && <span className="num shrink-0 text-muted text-xs">{aside}</span>}
  </CommandItem>
)
