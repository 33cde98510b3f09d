import { Popover as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { withBackLayer } from './back-layer'
import { mergeClasses } from './merge-classes'
import { safeAreaPadding } from './safe-area'

export const Popover = withBackLayer(Primitive.Root, { name: 'Popover', touchOnly: true })
export const PopoverTrigger = Primitive.Trigger
export const PopoverClose = Primitive.Close

/** The look of everything that floats over the page. */
export const FLOATING =
  'vkx-pop quiet-scroll z-50 rounded-lg border border-line bg-card shadow-float outline-none'

export function PopoverContent({
  align = 'center',
  sideOffset = 4,
  className,
  ...rest
}: ComponentProps<typeof Primitive.Content>) {
  return (
    <Primitive.Portal>
      <Primitive.Content
        {...rest}
        align={align}
        sideOffset={sideOffset}
        collisionPadding={safeAreaPadding()}
        className={mergeClasses(
          FLOATING,
          'max-h-(--radix-popover-content-available-height) w-72 overflow-y-auto overscroll-contain p-4',
          className,
        )}
      />
    </Primitive.Portal>
  )
}
