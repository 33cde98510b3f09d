import { Popover as Primitive } from 'radix-ui'
import { type ReactNode, useRef } from 'react'
import { Popover, PopoverContent } from '../../ui/popover'

interface PointPopoverProps {
  /** where on the screen it hangs; closed without one */
  point: DOMRect | undefined
  label: string
  width?: number
  align?: 'start' | 'center' | 'end'
  onClose(): void
  children: ReactNode
}

/** A menu that hangs from a point, such as where the pointer was. The focus stays with whoever opened it by a key. */
export function PointPopover({
  point,
  label,
  width = 260,
  align = 'start',
  onClose,
  children,
}: PointPopoverProps) {
  const anchor = useRef({ getBoundingClientRect: () => new DOMRect() })
  if (point) anchor.current = { getBoundingClientRect: () => point }
  return (
    <Popover open={!!point} onOpenChange={open => !open && onClose()}>
      <Primitive.Anchor virtualRef={anchor} />
      <PopoverContent
        aria-label={label}
        align={align}
        className="p-0"
        style={{ width }}
        onCloseAutoFocus={event => event.preventDefault()}
      >
        {point && children}
      </PopoverContent>
    </Popover>
  )
}
