/*
 * Loads one deduction by its id and shows it as a card in a modal. The card's changes go straight
 * into the loaded data through setData, so title, buttons and status follow without loading again.
 */
import { shortDay } from '../../../model/dates'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { FormModal } from '../../ui/form/form-modal'
import { SectionSkeleton } from '../../ui/skeletons'
import { DeductionCard } from './deduction-card'

/** One deduction, over the page it is opened from. */
export function DeductionDialog({ id, beneath }: { id: string; beneath: string }) {
  // The modal is open for as long as it is mounted, so closing means navigating to the page
  // beneath.
  const { back } = useApp()
  // Loads again when the id changes, as the dialog may stay mounted between two deductions.
  const { data, error, setData } = useLoaded(() => rpc('time.deductions.get', id), [id])
  return (
    <FormModal
      open
      onClose={() => back(beneath)}
      title={data?.can.approve ? 'Approve a time deduction' : 'Time deduction'}
      desc={
        data && (
          <span className="flex items-center gap-2">
            <Avatar id={data.personId} name={data.name} size={22} />
            {data.name}, {shortDay(data.day, true)}
          </span>
        )
      }
    >
      {!data && error && <p className="py-6 text-center text-sm">{error}</p>}
      {!data && !error && <SectionSkeleton rows={2} />}
      {data && <DeductionCard deduction={data} onChanged={setData} />}
    </FormModal>
  )
}
