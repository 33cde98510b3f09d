/*
 * Shows the time home page, with the deduction from the route's id over it if there is one.
 */
import type { PageProps } from '../../core/client-module'
import { TimeHome } from '../home/time-home'
import { DeductionDialog } from './deduction-dialog'

/** A deduction as notices open it. */
export function DeductionPage({ params: { id } }: PageProps) {
  return (
    <>
      <TimeHome />
      {id && <DeductionDialog id={id} />}
    </>
  )
}
