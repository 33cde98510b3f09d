/*
 * Shows two consent switches for an account and saves both flags on each flip. During the call the
 * switches show what was asked for; otherwise they show the consent prop. A failed save therefore
 * falls back to the stored answer, and a successful one relies on onDone to bring a fresh prop.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { HolderConsent } from '../../../model/money/place'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useStep } from '../../ui/form/use-saving'
import { ToggleRow } from '../../ui/inputs/toggle-row'

interface ConsentSwitchesProps {
  place: string
  consent: HolderConsent
  onDone(): void
}

/** What the company may do with somebody's own account; for them alone to say. */
export function ConsentSwitches({ place, consent, onDone }: ConsentSwitchesProps) {
  const { busy, step } = useStep()
  const [asked, setAsked] = useState(consent)
  const shown = busy ? asked : consent
  const agree = (part: Partial<HolderConsent>) => {
    // The call carries both flags, so the untouched one is copied from the prop: with statements
    // on, turning descriptions on sends true for both.
    const next = { ...consent, ...part }
    setAsked(next)
    return step('agree', async () => {
      await rpc('acc.place.consent', place, next)
      toast.success(translate('holder.saved'))
      onDone()
    })
  }
  return (
    <div className="grid gap-3">
      <ToggleRow
        label={translate('holder.statements')}
        hint="Colleagues who record money may add them too. Without it, only you can."
        on={shown.statements}
        onChange={statements => agree({ statements })}
      />
      <ToggleRow
        label={translate('holder.descriptions')}
        hint="An AI model may suggest what its lines were, where the company lets it read bank descriptions."
        on={shown.descriptions}
        onChange={descriptions => agree({ descriptions })}
      />
    </div>
  )
}
