/*
 * Shows the time home with the review from the page's `id` on top, and goes back to `time.home` on
 * closing; without an id just the home remains.
 */
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { TimeHome } from '../home/time-home'
import { ReviewDialog } from './review-dialog'

/** A review as notices open it. */
export function ReviewPage({ params: { id } }: PageProps) {
  const { back } = useApp()
  return (
    <>
      <TimeHome />
      {id && <ReviewDialog id={id} onClose={() => back('time.home')} />}
    </>
  )
}
