import { toast } from 'sonner'
import { rpc } from '../../core/rpc'
import { useStep } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'

interface ConsentSwitchProps {
  place: string
  on: boolean
  onDone(): void
}

/** Whether the company may store the statements of somebody's own account; for them alone to say. */
export function ConsentSwitch({ place, on, onDone }: ConsentSwitchProps) {
  const { busy, step } = useStep()
  const agree = (statements: boolean) =>
    step('agree', async () => {
      await rpc('acc.place.consent', place, { statements })
      toast.success('Saved')
      onDone()
    })
  return (
    <ToggleRow
      label="Store my statements"
      hint="Colleagues who record money may add them too. Without it, only you can."
      on={busy ? !on : on}
      onChange={agree}
    />
  )
}
