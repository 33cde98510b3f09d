/*
 * Builds panels that come from an edge of the screen on top of Radix's dialog. Sheet holds whether
 * one is open, and SheetContent draws the scrim and the panel inside it. The mounted panel element
 * is kept in state and handed to the swipe and to the flag on the root, while typing in it is
 * reported to the back layer.
 */
import { Dialog as Primitive } from 'radix-ui'
import { type ComponentProps, useState } from 'react'
import { useDirtyMarker, withBackLayer } from './back-layer'
import { DitherHalo } from './backdrop/dither-halo'
import { DialogHeader } from './dialog'
import { mergeClasses } from './merge-classes'
import {
  CloseButton,
  DragHandle,
  ignoreToasts,
  PanelPortal,
  useFocusReturn,
  useSwipedAway,
} from './panel-parts'
import { useRootFlag } from './use-root-flag'
import { useSwipeDismiss } from './use-swipe-dismiss'

export const Sheet = withBackLayer(Primitive.Root, { name: 'Sheet' })

/**
 * The bottom one grows with its content but stops 12px and the top inset short of the screen's
 * height. Its keys are also the values that side may take.
 */
const SIDES = {
  top: 'inset-x-0 top-0',
  bottom: 'inset-x-0 bottom-0 max-h-[calc(100dvh-12px-var(--sa-top))] rounded-t-[20px] pt-8',
  left: 'inset-y-0 left-0 w-3/4 sm:max-w-sm',
  right: 'inset-y-0 right-0 w-full sm:w-3/4 sm:max-w-sm',
}

interface SheetContentProps extends ComponentProps<typeof Primitive.Content> {
  side?: keyof typeof SIDES
  /**
   * Left out, panels at the right and the bottom get a violet one and the others none; false
   * leaves it out anywhere.
   */
  halo?: ComponentProps<typeof DitherHalo>['tone'] | false
  /** a finger can push it away */
  drag?: boolean
  /** typing keeps Back from closing it without a question */
  guard?: boolean
  /** slides the app behind aside on small screens, as for a page pushed over it */
  push?: boolean
  /** has a Close button of its own */
  closes?: boolean
}

export function SheetContent({
  side = 'right',
  halo = side === 'right' || side === 'bottom' ? 'violet' : false,
  drag = true,
  guard = true,
  push = false,
  closes = true,
  className,
  children,
  onInput,
  onCloseAutoFocus,
  ...rest
}: SheetContentProps) {
  // State and not a ref: the hooks below need another render once the element is there, and one
  // more when it goes.
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  const markDirty = useDirtyMarker()
  const { canSwipe, swipedAway } = useSwipedAway()
  // Only these two sides can be swiped away; at the top or the right, drag changes nothing.
  const swipes = side === 'bottom' || side === 'left'
  useSwipeDismiss(panel, {
    dir: side === 'left' ? 'left' : 'down',
    enabled: drag && swipes && canSwipe && matchMedia('(pointer: coarse)').matches,
    onDismiss: swipedAway,
  })
  // A sheet that isn't mounted has no panel, so push alone doesn't set the flag.
  useRootFlag('data-sheet-push', push && panel !== null)

  return (
    <PanelPortal>
      <Primitive.Overlay
        className={mergeClasses(
          'vkx-scrim fixed inset-0 z-50',
          push && 'bg-black/6 data-[state=open]:[animation-duration:380ms]',
        )}
      />
      <Primitive.Content
        onInteractOutside={ignoreToasts}
        {...rest}
        ref={setPanel}
        onCloseAutoFocus={useFocusReturn(onCloseAutoFocus)}
        data-side={side}
        onInput={event => {
          // onInput is taken out of the other props for this: both the mark and the caller's
          // handler run, the mark first.
          if (guard) markDirty(event)
          onInput?.(event)
        }}
        className={mergeClasses(
          'vkx-sheet quiet-scroll fixed isolate z-50 flex flex-col gap-4 overflow-y-auto overflow-x-clip overscroll-contain bg-card p-6 shadow-dialog outline-none',
          SIDES[side],
          className,
        )}
      >
        {halo && <DitherHalo tone={halo} panel />}
        {side === 'bottom' && drag && <DragHandle />}
        {children}
        {closes && <CloseButton />}
      </Primitive.Content>
    </PanelPortal>
  )
}

export function SheetHeader({ className, ...rest }: ComponentProps<typeof DialogHeader>) {
  return (
    <DialogHeader {...rest} className={mergeClasses('gap-2 max-sm:px-8 max-sm:text-center', className)} />
  )
}

export { DialogDescription as SheetDescription, DialogTitle as SheetTitle } from './dialog'
export { PanelFooter as SheetFooter } from './panel-parts'
