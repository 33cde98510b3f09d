/*
 * Draws a search box whose text is kept by the caller: typing and the cross both report through
 * onChange, and what is shown changes only when a new value comes back. The cross is drawn only
 * while there is text, and it takes the place of the one WebKit browsers put into search inputs.
 */
import { Search, X } from 'lucide-react'
import { Input } from './input'
import { mergeClasses } from './merge-classes'

interface SearchFieldProps {
  label: string
  /**
   * Left out, the label shows here too; the label itself is only read out.
   */
  placeholder?: string
  value: string
  onChange(value: string): void
  className?: string
  /** the name a guided tour points at */
  tour?: string
  autoFocus?: boolean
  /**
   * The cross is an icon without text, so this is its whole name for a screen reader.
   */
  clearLabel?: string
}

/** Looks for something within a page. */
export function SearchField({
  label,
  placeholder = label,
  value,
  onChange,
  className,
  tour,
  autoFocus,
  clearLabel = 'Clear the search',
}: SearchFieldProps) {
  return (
    <div data-tour={tour} className={mergeClasses('relative max-w-md', className)}>
      <Search
        aria-hidden="true"
        className="pointer-events-none absolute top-1/2 left-3 size-4 -translate-y-1/2 text-faint"
      />
      <Input
        type="search"
        autoFocus={autoFocus}
        aria-label={label}
        placeholder={placeholder}
        enterKeyHint="search"
        // it has a cross of its own
        className="text-ellipsis px-9 max-sm:h-11 [&::-webkit-search-cancel-button]:hidden"
        value={value}
        onChange={event => onChange(event.target.value)}
      />
      {value && (
        <button
          type="button"
          aria-label={clearLabel}
          onClick={() => onChange('')}
          className="hit absolute top-1/2 right-1 grid size-7 -translate-y-1/2 place-items-center rounded-sm text-muted transition-colors hover:bg-hover hover:text-foreground"
        >
          <X className="size-4" />
        </button>
      )}
    </div>
  )
}
