/*
 * Wraps the Radix popover so that its content has an accessible name and the shared floating look.
 * `Popover` makes one id and hands it down by context; the trigger takes it as its DOM id and the
 * content points `aria-labelledby` at it, so both have to stand inside the same `Popover`.
 */
import { Popover as Primitive } from 'radix-ui'
import { type ComponentProps, createContext, useContext, useId } from 'react'
import { withBackLayer } from './back-layer'
import { mergeClasses } from './merge-classes'
import { safeAreaPadding } from './safe-area'

const Root = withBackLayer(Primitive.Root, { name: 'Popover', touchOnly: true })
const TriggerId = createContext('')

export function Popover(props: ComponentProps<typeof Root>) {
  return (
    <TriggerId value={useId()}>
      <Root {...props} />
    </TriggerId>
  )
}

/**
 * Leave `id` to the context: one given in the props replaces it, and the content would then be
 * labelled by an id that no element has.
 */
export const PopoverTrigger = (props: ComponentProps<typeof Primitive.Trigger>) => (
  <Primitive.Trigger id={useContext(TriggerId)} {...props} />
)

/** The look of everything that floats over the page. */
export const FLOATING =
  'vkx-pop quiet-scroll z-50 rounded-lg border border-line bg-card shadow-float outline-none'

/** Read out under its own label, else by the name of the button that opened it. */
export function PopoverContent({
  align = 'center',
  sideOffset = 4,
  className,
  ...rest
}: ComponentProps<typeof Primitive.Content>) {
  // Context gets through the portal, as React follows the component tree and not the DOM.
  const trigger = useContext(TriggerId)
  return (
    <Primitive.Portal>
      <Primitive.Content
        aria-labelledby={rest['aria-label'] ? undefined : trigger}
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
