/*
 * Shows a review over whichever page `usePageBeneath` gives for these props. Closing goes back to
 * that same page, and without an id only that page is drawn.
 */
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { PageBeneath, usePageBeneath } from '../../core/page-beneath'
import { ReviewDialog } from './review-dialog'

/** A review as notices open it. */
export function ReviewRoute(props: PageProps) {
  const { back } = useApp()
  const { id } = props.params
  const beneath = usePageBeneath(props)
  return (
    <>
      <PageBeneath page={beneath} />
      {id && <ReviewDialog id={id} onClose={() => back(beneath)} />}
    </>
  )
}
