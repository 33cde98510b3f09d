import { Tooltip as Primitive } from 'radix-ui'
import type { ComponentProps } from 'react'
import { mergeClasses } from './merge-classes'

export const TooltipProvider = Primitive.Provider
export const Tooltip = Primitive.Root

/** Whoever gets back to a button by closing what it opened, without a key, knows what it is. */
export const TooltipTrigger = (props: ComponentProps<typeof Primitive.Trigger>) => (
  <Primitive.Trigger
    onFocus={event => !event.currentTarget.matches(':focus-visible') && event.preventDefault()}
    {...props}
  />
)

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

/** The keys that do the same, one cap for each word. */
export const TooltipKeys = ({ keys = '' }: { keys?: string | undefined }) =>
  keys && (
    <span className="ml-2 inline-flex gap-1">
      {keys.split(' ').map(key => (
        <kbd key={key} className="rounded-sm border border-current/30 px-1 font-medium font-sans text-2xs">
          {key}
        </kbd>
      ))}
    </span>
  )
