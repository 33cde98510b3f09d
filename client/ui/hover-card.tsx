/*
 * Gives Radix's hover card the app's floating look and renders its content in a portal, outside
 * the trigger's own container. The caller's props are spread first, so `collisionPadding` stays
 * the safe area's, while `className` is merged in.
 */
import { HoverCard as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { mergeClasses } from './merge-classes'
import { FLOATING } from './popover'
import { safeAreaPadding } from './safe-area'

export const HoverCard = Primitive.Root
export const HoverCardTrigger = Primitive.Trigger

export function HoverCardContent({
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
        className={mergeClasses(FLOATING, 'w-64 p-4', className)}
      />
    </Primitive.Portal>
  )
}
