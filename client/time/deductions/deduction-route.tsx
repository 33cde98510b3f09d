/*
 * Shows a deduction over the page it belongs on; the same beneath value draws that page and tells
 * the dialog where closing leads.
 */
import type { PageProps } from '../../core/client-module'
import { PageBeneath, usePageBeneath } from '../../core/page-beneath'
import { DeductionDialog } from './deduction-dialog'

/** A deduction as notices open it. */
export function DeductionRoute(props: PageProps) {
  const { id } = props.params
  const beneath = usePageBeneath(props)
  return (
    <>
      <PageBeneath page={beneath} />
      {id && <DeductionDialog id={id} beneath={beneath} />}
    </>
  )
}
