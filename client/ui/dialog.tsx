/*
 * Builds the app's modal dialog on Radix's: a root wrapped in a Back layer, a content panel that
 * is centred or docked at the bottom of a phone, and the styled parts that go inside. Typing in
 * the panel bubbles up to its input handler, which marks the layer dirty. Escape, a press outside
 * and the X can all be led through one function, which then stops the plain close and takes the
 * swipe's way out. The footer sends its children through a filter that hides plain words of
 * refusal on narrow screens.
 */
import { Dialog as Primitive } from 'radix-ui'
import {
  Children,
  type ComponentProps,
  cloneElement,
  Fragment,
  isValidElement,
  type ReactNode,
  useState,
} from 'react'
import { useDirtyMarker, withBackLayer } from './back-layer'
import { DitherHalo } from './backdrop/dither-halo'
import { mergeClasses } from './merge-classes'
import {
  CloseButton,
  DragHandle,
  ignoreToasts,
  PanelFooter,
  PanelPortal,
  useFocusReturn,
  useSwipedAway,
} from './panel-parts'
import { useSwipeDismiss } from './use-swipe-dismiss'

export const Dialog = withBackLayer(Primitive.Root, { name: 'Dialog' })

interface DialogContentProps extends ComponentProps<typeof Primitive.Content> {
  /**
   * Left undefined it becomes violet; false draws no halo.
   */
  halo?: ComponentProps<typeof DitherHalo>['tone'] | false
  /** docks to the bottom edge on phones, or to the keyboard where that covers the page */
  sheet?: boolean
  /** typing keeps Back from closing it without a question */
  guard?: boolean
  /** its X, Escape and a press beside it ask as well, where much can be lost */
  asks?: boolean
  /** the classes of what dims the page behind it */
  scrim?: string
}

export function DialogContent({
  halo = 'violet',
  sheet = true,
  guard = true,
  asks = false,
  scrim,
  className,
  children,
  onInput,
  onCloseAutoFocus,
  ...rest
}: DialogContentProps) {
  // State and not a ref object: setting it renders again, so useSwipeDismiss gets the element
  // after first being handed null.
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  const markDirty = useDirtyMarker()
  const { canSwipe, swipedAway } = useSwipedAway()
  // The width is read while rendering, so turning a phone counts from the next render on.
  useSwipeDismiss(panel, {
    dir: 'down',
    enabled: sheet && canSwipe && innerWidth < 640,
    onDismiss: swipedAway,
  })

  // Without `asks`, or when somebody has prevented the event already, this does nothing and Radix
  // goes on by its own rules. Otherwise it stops the close and leaves it to swipedAway.
  const askFirst = (event: Pick<Event, 'defaultPrevented' | 'preventDefault'>) => {
    if (!asks || event.defaultPrevented) return
    event.preventDefault()
    void swipedAway()
  }

  // The order of props matters: `rest` comes after the Escape and outside handlers, so a caller's
  // own replace them and the asking with them. The ref, focus return, input handler and classes
  // come after `rest` and stand.
  return (
    <PanelPortal>
      <Primitive.Overlay className={mergeClasses('vkx-scrim fixed inset-0 z-50', scrim)} />
      <Primitive.Content
        onEscapeKeyDown={askFirst}
        onInteractOutside={event => {
          // Has to come first: askFirst skips an event that is already prevented, so a press
          // ignored here raises no question.
          ignoreToasts(event)
          askFirst(event)
        }}
        {...rest}
        ref={setPanel}
        onCloseAutoFocus={useFocusReturn(onCloseAutoFocus)}
        onInput={event => {
          // React bubbles input through portals, so typing in a dialog opened from this one
          // arrives here too; markDirty gets the event itself and not just a signal.
          if (guard) markDirty(event)
          onInput?.(event)
        }}
        className={mergeClasses(
          'quiet-scroll fixed isolate z-50 flex flex-col gap-4 overflow-y-auto overflow-x-clip overscroll-contain bg-card p-6 shadow-dialog outline-none',
          'sm:top-1/2 sm:left-1/2 sm:max-h-[calc(100dvh-24px-var(--sa-top)-var(--sa-bottom))] sm:w-full sm:max-w-lg sm:-translate-x-1/2 sm:-translate-y-1/2 sm:rounded-xl',
          sheet
            ? 'vkx-docks vkx-dialog max-sm:inset-x-0 max-sm:bottom-[var(--kb,0px)] max-sm:max-h-[min(calc(100dvh-16px-var(--sa-top)),calc(var(--vvh,100dvh)-8px-var(--sa-top)))] max-sm:rounded-t-[20px] max-sm:px-5 max-sm:pt-8'
            : 'vkx-dialog max-sm:top-1/2 max-sm:left-1/2 max-sm:w-[calc(100vw-24px)] max-sm:-translate-x-1/2 max-sm:-translate-y-1/2 max-sm:rounded-xl',
          className,
        )}
      >
        {halo && <DitherHalo tone={halo} />}
        {sheet && <DragHandle className="sm:hidden" />}
        {children}
        <CloseButton onClick={askFirst} />
      </Primitive.Content>
    </PanelPortal>
  )
}

export function DialogHeader({ className, ...rest }: ComponentProps<'div'>) {
  return <div {...rest} className={mergeClasses('flex flex-col gap-1.5 pr-8 text-left', className)} />
}

interface DialogFooterProps extends ComponentProps<'div'> {
  /** why the form can't go on; here it's seen, however long the form is */
  error?: string
}

export function DialogFooter({ error, children, ...rest }: DialogFooterProps) {
  return (
    <PanelFooter {...rest}>
      {error && (
        <p role="alert" className="min-w-0 grow self-center text-bad text-compact max-sm:order-last">
          {error}
        </p>
      )}
      {hideCancelOnPhone(children)}
    </PanelFooter>
  )
}

export function DialogTitle({ className, ...rest }: ComponentProps<typeof Primitive.Title>) {
  return (
    <Primitive.Title {...rest} className={mergeClasses('font-semibold text-lg leading-tight', className)} />
  )
}

export function DialogDescription({ className, ...rest }: ComponentProps<typeof Primitive.Description>) {
  return <Primitive.Description {...rest} className={mergeClasses('text-muted text-sm', className)} />
}

/** On phones a swipe or Back says "Cancel" already; other words stay, as they say more. */
export function hideCancelOnPhone(children: ReactNode): ReactNode {
  // Children.map flattens the arrays that the recursion returns, and gives their elements keys.
  return Children.map(children, child => {
    if (!isValidElement<{ children?: ReactNode; className?: string; 'data-cancel'?: string }>(child))
      return child
    // A fragment's own props hold no words, so its children are looked through instead. Other
    // components aren't opened: what counts is the child written directly in the element.
    if (child.type === Fragment) return hideCancelOnPhone(child.props.children)
    // A button with an icon beside its word has an array as children, so its text counts as empty
    // and it stays. ' Not now ' is trimmed and matches.
    const text = typeof child.props.children === 'string' ? child.props.children.trim() : ''
    return ['Cancel', 'Not now'].includes(text)
      ? cloneElement(child, {
          className: mergeClasses(child.props.className, 'max-sm:hidden'),
          'data-cancel': '',
        })
      : child
  })
}
