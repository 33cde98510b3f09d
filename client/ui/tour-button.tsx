/*
 * Shows a button that starts the open page's tour, or does what its caller wants instead. It
 * renders nothing where there is neither a tour nor a reason to show it anyway. The compact form
 * is an icon alone and gets its name from an aria-label.
 */
import { Route } from 'lucide-react'
import { type ComponentProps, useContext } from 'react'
import { InnerPage } from './entry-key'
import { mergeClasses } from './merge-classes'
import { startTour, useCurrentTour } from './tours'

interface TourButtonProps extends ComponentProps<'button'> {
  compact?: boolean
  /** also on a page without a tour */
  always?: boolean
}

/** Starts the open page's tour; not there when it has none. */
export function TourButton({
  onClick,
  compact = false,
  always = false,
  className,
  ...rest
}: TourButtonProps) {
  // An empty string is the context's value outside an inner page. Within one, the page's tour
  // doesn't count.
  const isInner = useContext(InnerPage) !== ''
  const hasTour = useCurrentTour() !== undefined && !isInner
  // An onClick of one's own is reason enough to show the button, as it takes the place of
  // startTour.
  if (!always && !onClick && !hasTour) return null
  const look = compact
    ? 'size-8 text-muted hover:text-foreground'
    : 'h-7 border border-line-strong px-2.5 text-muted text-xs hover:text-foreground'
  // The compact label and title come after the caller's props and win over them; the type and
  // data-tour come before and can be replaced.
  return (
    <button
      type="button"
      data-tour="page-tour"
      onClick={onClick ?? startTour}
      {...rest}
      {...(compact && { 'aria-label': 'Take the tour of this page', title: 'Tour this page' })}
      className={mergeClasses(
        'hit inline-flex shrink-0 items-center justify-center gap-1.5 rounded-full font-medium transition-colors hover:bg-hover',
        look,
        className,
      )}
    >
      <Route className="size-3.5" aria-hidden="true" />
      {!compact && 'Tour'}
    </button>
  )
}
