/*
 * Offers one button that creates a cash box with fixed details and then sorts the bank line as a
 * transfer to it; without the finance right, a sentence takes the button's place.
 */
import type { BankDecision } from '../../../model/money/bank-review'
import type { NewPlace } from '../../../model/money/place'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { useMoneyRights } from '../kit/money-section'

const CASH_BOX: NewPlace = {
  ...{ kind: 'cash', name: 'Cash box', currency: 'BDT' },
  ...{ bank: '', last4: '', holder_person_id: '' },
}

/** Where the first cash goes that somebody takes out of the bank. */
export function NewCashBox({ onDecide }: { onDecide(decision: BankDecision): void }) {
  const { busy, step } = useStep()
  if (!useMoneyRights().finance)
    return <p className="text-muted text-sm">Somebody with Finance adds one in Cash &amp; bank.</p>
  const add = () =>
    step('add', async () => {
      // The decision needs the id of the new place, so an add that fails never gets as far as
      // onDecide.
      const { id } = await rpc('acc.place.add', CASH_BOX)
      onDecide({ kind: 'transfer', place_id: id })
    })
  return (
    <Button disabled={Boolean(busy)} onClick={add}>
      {busy ? 'Adding…' : 'Add a cash box and move it there'}
    </Button>
  )
}
