import { Tooltip as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { mergeClasses } from './merge-classes'

export const TooltipProvider = Primitive.Provider
export const Tooltip = Primitive.Root
export const TooltipTrigger = Primitive.Trigger

export function TooltipContent({
  className,
  sideOffset = 4,
  ...rest
}: ComponentProps<typeof Primitive.Content>) {
  return (
    <Primitive.Portal>
      <Primitive.Content
        {...rest}
        sideOffset={sideOffset}
        className={mergeClasses(
          'vkx-pop z-60 max-w-[min(280px,90vw)] rounded-md bg-primary px-2.5 py-1.5 text-on-primary text-xs shadow-float',
          className,
        )}
      />
    </Primitive.Portal>
  )
}
