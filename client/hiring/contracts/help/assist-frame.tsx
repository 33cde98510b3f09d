/*
 * Holds the parts the assistant's windows are built from: the frame, a footer, a progress view and
 * a failure view. The frame sets `open` and `ignoresEscape` after the spread props, so a caller
 * can't override them and a stray Escape doesn't throw away a running job. A window exists for as
 * long as its caller renders it.
 */
import { TriangleAlert } from 'lucide-react'
import type { ComponentProps, ReactNode } from 'react'
import type { AssistJob } from '../../../../model/hiring/contract-help'
import { Button } from '../../../ui/button'
import { FullScreenDialog } from '../../../ui/full-screen-dialog'
import { VexoMark } from '../../../ui/vexo-mark'

/** A window of the assistant over the editor; what lies in it brings its own footer. */
export const AssistFrame = (
  props: Pick<ComponentProps<typeof FullScreenDialog>, 'title' | 'onClose' | 'children'>,
) => <FullScreenDialog {...props} open ignoresEscape />

/**
 * Sticks to the bottom while the content scrolls. Its lower padding is 12px or `--sa-bottom`,
 * whichever is larger. On narrow screens the note takes a row of its own above the buttons.
 */
export const AssistFooter = ({ note, children }: { note: string; children: ReactNode }) => (
  <footer className="sticky bottom-0 z-10 shrink-0 border-line border-t bg-card px-4 pt-3 pb-[max(12px,var(--sa-bottom))] md:px-6">
    <div className="mx-auto flex max-w-[1240px] flex-wrap items-center justify-end gap-2.5 [&_button]:min-h-10">
      <p className="grow basis-full text-compact text-muted sm:basis-64">{note}</p>
      {children}
    </div>
  </footer>
)

/**
 * Only the two counters of a job are needed, so a caller can pass them before it has a full job.
 */
interface AssistProgressProps {
  title: string
  note: string
  job: Pick<AssistJob, 'done' | 'total'>
}

export function AssistProgress({ title, note, job: { done, total } }: AssistProgressProps) {
  // The bar never drops below 6%, so it is visible from the start: 0 of 4 gives 6, 1 of 4 gives
  // 25. A `total` of 0 also gives 6 instead of dividing by zero.
  const share = total ? Math.max(6, (done / total) * 100) : 6
  // `done` counts finished parts, so the one in progress is the next: 1 of 4 reads "Part 2 of 4".
  // The `Math.min` keeps 4 of 4 from reading "Part 5 of 4". A single part reads "Working".
  return (
    <div className="mx-auto grid max-w-[480px] justify-items-center gap-4 px-4 py-24 text-center">
      <VexoMark size={40} state="think" />
      <h2 className="font-semibold text-xl">{title}</h2>
      <p className="text-muted text-sm">{note}</p>
      <div className="h-1.5 w-full overflow-hidden rounded-full bg-line">
        <div
          className="h-full rounded-full bg-violet transition-[width] duration-500"
          style={{ width: `${share}%` }}
        />
      </div>
      <p role="status" className="num text-compact text-muted">
        {total > 1 ? `Part ${Math.min(done + 1, total)} of ${total}` : 'Working'}
      </p>
    </div>
  )
}

/**
 * The fixed line promises that the text is unchanged, so show this only where nothing has been put
 * into the contract yet.
 */
export const AssistFailure = ({ message, onBack }: { message: string; onBack(): void }) => (
  <div role="alert" className="mx-auto grid max-w-[480px] justify-items-center gap-3 px-4 py-24 text-center">
    <TriangleAlert aria-hidden="true" className="size-8 text-warn" />
    <p className="font-medium">{message}</p>
    <p className="text-muted text-sm">Your text is unchanged. You can keep editing it yourself.</p>
    <Button variant="outline" onClick={onBack}>
      Back to the editor
    </Button>
  </div>
)
