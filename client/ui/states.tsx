/*
 * Draws what takes the place of content: nothing there yet, a failure, or a wait with a preview of
 * the page. Each centres a picture over its words, and the first two drop the picture and some
 * padding when compact. Failures are an alert and waits a status, so a screen reader treats the
 * first as more urgent.
 */
import { TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from './button'
import { mergeClasses } from './merge-classes'
import { PagePreview } from './page-preview'
import { previewIdFor } from './preview-map'
import { touchWording } from './touch-wording'

interface StateProps {
  title?: string
  compact?: boolean
}

/** Where something will be, once there is something. */
export function EmptyState({
  title,
  body,
  action,
  compact = false,
}: StateProps & { body?: ReactNode; action?: ReactNode }) {
  // Only the body goes through touchWording; the title and the action are drawn as given.
  return (
    <div
      className={mergeClasses(
        'vkx-fade-in flex flex-col items-center rounded-lg border border-line-strong border-dashed px-6 text-center',
        compact ? 'py-8' : 'py-14',
      )}
    >
      {!compact && <PagePreview className="mb-4 w-[90%] max-w-[440px]" />}
      <p className="font-semibold text-reading">{title}</p>
      {body && <div className="mt-1 max-w-[42ch] text-muted text-sm">{touchWording(body)}</div>}
      {action && <div className="mt-4">{action}</div>}
    </div>
  )
}

/**
 * Both buttons depend on their handlers: without retry or back, that button isn't drawn.
 */
export function ErrorState({
  title = "This didn't load",
  error,
  retry,
  back,
  compact = false,
}: StateProps & {
  /**
   * Shown as it is under the title, so it should be text meant for people.
   */
  error?: string
  retry?(): void
  /** for what fills the window: nothing else leads away from it */
  back?(): void
}) {
  // The picture needs a preview id as well as room: without one, the warning sign on its corner
  // goes too. With neither button, the row that holds them is empty and hides, so its margin
  // leaves no gap at the end.
  return (
    <div
      role="alert"
      className={mergeClasses(
        'vkx-fade-in flex flex-col items-center px-6 text-center',
        compact ? 'py-8' : 'py-14',
      )}
    >
      {!compact && previewIdFor() && (
        <div className="relative mb-4">
          <PagePreview still className="w-[200px] opacity-60 grayscale" />
          <span className="absolute right-2 bottom-0 grid size-8 place-items-center rounded-md bg-warn-soft text-warn">
            <TriangleAlert className="size-4" aria-hidden="true" />
          </span>
        </div>
      )}
      <p className="font-semibold text-reading">{title}</p>
      {error && <p className="mt-1 max-w-[46ch] text-muted text-sm">{error}</p>}
      <div className="mt-4 flex gap-2 empty:hidden">
        {back && (
          <Button variant="ghost" onClick={back}>
            Back
          </Button>
        )}
        {retry && (
          <Button variant="outline" onClick={retry}>
            Try again
          </Button>
        )}
      </div>
    </div>
  )
}

/**
 * For a wait that has words of its own; the text is always visible here, unlike the label of a
 * skeleton.
 */
export function PreviewStatus({
  text,
  page,
  className,
}: {
  text: string
  /**
   * Handed on to PagePreview as it is, also when left out.
   */
  page?: string
  className?: string
}) {
  return (
    <div role="status" className={mergeClasses('flex flex-col items-center gap-3 text-center', className)}>
      <PagePreview page={page} className="w-[94%] max-w-[560px]" />
      <p className="text-compact text-muted">{text}</p>
    </div>
  )
}
