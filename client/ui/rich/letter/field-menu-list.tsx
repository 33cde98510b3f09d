/*
 * Draws the list of details at the typed brace from the state that useFieldMenu returns. The keys
 * are handled in that hook, and a click calls the suggestion's own `command`, which puts the
 * detail into the letter. Since the focus stays in the text, the current row is shown by `marked`
 * and aria-selected, not by focus.
 */
import { Popover } from 'radix-ui'
import { Fragment, type RefCallback } from 'react'
import { mergeClasses } from '../../merge-classes'
import { PopoverContent } from '../../popover'
import { keepsFocus } from '../tool'
import type { FieldMenu } from './use-field-menu'

/** The details that match what is typed behind a brace. The cursor stays in the letter. */
export function FieldMenuList({ open, offered, marked, close }: FieldMenu) {
  // With no match only the list goes; the suggestion stays open, so deleting a letter can bring
  // the list back.
  if (!open || !offered.length) return null
  return (
    <Popover.Root open onOpenChange={close}>
      <Popover.Anchor
        virtualRef={{ current: { getBoundingClientRect: () => placeBelow(open.clientRect?.()) } }}
      />
      <PopoverContent
        role="listbox"
        aria-label="Details"
        align="start"
        sideOffset={0}
        avoidCollisions={false}
        onOpenAutoFocus={keepsFocus}
        onCloseAutoFocus={keepsFocus}
        onMouseDown={keepsFocus}
        className="z-60 max-h-[264px] w-[264px] p-1"
      >
        {offered.map((item, index) => (
          <Fragment key={item.key}>
            {item.group !== offered[index - 1]?.group && (
              <p role="presentation" className="px-2 pt-2 pb-1 font-medium text-muted text-xs">
                {item.group}
              </p>
            )}
            <button
              type="button"
              role="option"
              tabIndex={-1}
              aria-selected={index === marked}
              ref={index === marked ? showIt : undefined}
              onClick={() => open.command(item)}
              className={mergeClasses(
                'no-hit flex w-full items-center justify-between gap-3 rounded-sm px-2 py-1.5 text-left text-sm hover:bg-hover max-sm:py-2.5',
                index === marked && 'bg-hover',
              )}
            >
              <span className="truncate">{item.label}</span>
              <span className="truncate text-faint text-xs">{item.hint}</span>
            </button>
          </Fragment>
        ))}
      </PopoverContent>
    </Popover.Root>
  )
}

/**
 * React calls this with the option that gets the mark, and with null for the one that loses it,
 * hence the `?.`.
 */
const showIt: RefCallback<HTMLElement> = option => option?.scrollIntoView({ block: 'nearest' })

/**
 * The list's largest side, 264px, and 16 to spare.
 */
const ROOM = 280

/** Below what is typed, as far as the window has room for the list. */
function placeBelow(typed?: DOMRect | null) {
  // The popover's own collision handling is off, so the clamping is done here. In a window of 1000
  // by 700, text at left 900 and bottom 500 gives min(900, 720) = 720 and min(506, 420) = 420.
  const { left = 0, bottom = 0 } = typed ?? {}
  return new DOMRect(Math.min(left, innerWidth - ROOM), Math.min(bottom + 6, innerHeight - ROOM))
}
