import { X } from 'lucide-react'
import { Dialog as Primitive } from 'radix-ui'
import { askDiscard } from './ask'
import { useLayerHandle } from './back-layer'
import { mergeClasses } from './merge-classes'

export function CloseButton({ className }: { className?: string }) {
  return (
    <Primitive.Close
      className={mergeClasses(
        'hit absolute top-3 right-3 z-10 grid size-8 place-items-center rounded-full text-muted transition-colors hover:bg-hover hover:text-foreground max-sm:size-9',
        className,
      )}
    >
      <X className="size-4" aria-hidden="true" />
      <span className="sr-only">Close</span>
    </Primitive.Close>
  )
}

export function DragHandle({ className }: { className?: string }) {
  return (
    <span
      aria-hidden="true"
      className={mergeClasses(
        'absolute top-2 left-1/2 h-[5px] w-9 -translate-x-1/2 rounded-full bg-line-strong',
        className,
      )}
    />
  )
}

/** Closes the panel around it after a swipe, once typed text may go. */
export function useSwipedAway() {
  const handle = useLayerHandle()
  return {
    canSwipe: Boolean(handle),
    swipedAway: async () => {
      if (!handle?.dirty.current || (await askDiscard())) handle?.close()
    },
  }
}
