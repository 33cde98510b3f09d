/*
 * Wraps a native select whose own arrow is switched off and lays a chevron over it, which lets
 * presses through to the select.
 */
import { ChevronDown } from 'lucide-react'
import type { ComponentProps } from 'react'
import { ENTRY, FORM_TEXT } from './input'
import { mergeClasses } from './merge-classes'
import { openListByKeys } from './open-list-by-keys'

/** The browser's own select box, in the house style. */
export function SelectField({ className, style, ...rest }: ComponentProps<'select'>) {
  // The key handler comes before the caller's props, so an onKeyDown of theirs replaces it. A
  // background image in the style leaves the chevron out.
  return (
    <span className="relative block">
      <select
        onKeyDown={openListByKeys}
        {...rest}
        className={mergeClasses(ENTRY, FORM_TEXT, 'h-10 appearance-none truncate bg-card pr-8', className)}
        style={style}
      />
      {!style?.backgroundImage && (
        <ChevronDown
          className="pointer-events-none absolute top-1/2 right-2.5 size-4 -translate-y-1/2 text-faint"
          aria-hidden="true"
        />
      )}
    </span>
  )
}
